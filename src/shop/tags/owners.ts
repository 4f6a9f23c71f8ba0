// Price tags belong to the furniture they stand on: they go where it is carried, and are gone when it is packed.
import { Matrix4, Vector3 } from 'three';
import type { PriceTag } from '../../core/sections';
import type { CarryApi } from '../../player/carry';
import { yawOf } from '../../player/carry/placing';
import { isTipped } from '../../player/carry/pose';
import { movableOf } from '../../player/carry/things';
import type { Movable } from '../../player/types';
import { topUnder } from './place';

/** Where a tag stands. */
interface Standing {
  /** None for the counter, which nobody carries. */
  owner: Movable | null;
  /** Where the owner was last seen. */
  at: Matrix4;
  /** In the owner's frame: place of the goods, of the card, and its turn. */
  c: Vector3;
  p: Vector3;
  ry: number;
}

const point = new Vector3();

export function createTagOwners(carry: Pick<CarryApi, 'surfaces' | 'held' | 'movables'>) {
  /** Another game brings its own tags. */
  const standings = new WeakMap<PriceTag, Standing>();

  const isMoving = (m: Movable) => m === carry.held || Boolean(m.flying);
  const stands = ({ id, obj }: Movable) =>
    carry.movables.get(id)?.obj === obj && obj.parent && !isTipped(obj);

  /** None while the furniture is not there yet. */
  function standingOf(tag: PriceTag): Standing | null {
    const known = standings.get(tag);
    if (known) return known;
    const top = topUnder(carry.surfaces, tag.c);
    const owner = movableOf(top);
    if (!top || (owner && isMoving(owner))) return null;
    const standing: Standing = { owner, at: new Matrix4(), c: new Vector3(), p: new Vector3(), ry: tag.ry };
    if (owner) {
      const { obj } = owner;
      standing.at.copy(obj.matrixWorld);
      obj.worldToLocal(standing.c.set(...tag.c));
      obj.worldToLocal(standing.p.set(...tag.p));
      standing.ry -= yawOf(obj);
    }
    standings.set(tag, standing);
    return standing;
  }

  function follow(tag: PriceTag, { at, c, p, ry }: Standing, { obj }: Movable) {
    obj.updateWorldMatrix(true, false);
    if (at.equals(obj.matrixWorld)) return;
    at.copy(obj.matrixWorld);
    tag.c = obj.localToWorld(point.copy(c)).toArray();
    tag.p = obj.localToWorld(point.copy(p)).toArray();
    tag.ry = ry + yawOf(obj);
  }

  /** The hall's tables come with its counter: until then a tag may hang where one will stand. */
  const isFurnished = () => carry.surfaces.some(({ opt }) => opt.name === 'lada');

  return {
    /** Is nothing under the tag? Games of older versions have such tags. */
    hangs: (tag: PriceTag) => !standingOf(tag) && isFurnished(),

    /** What has become of the tag's furniture. When it is `here`, the tag stands on it. */
    settle(tag: PriceTag): 'here' | 'carried' | 'gone' {
      const standing = standingOf(tag);
      if (!standing) return 'here';
      const { owner } = standing;
      if (!owner) return topUnder(carry.surfaces, tag.c) ? 'here' : 'gone';
      if (isMoving(owner)) return 'carried';
      if (!stands(owner)) return 'gone';
      follow(tag, standing, owner);
      return 'here';
    },
  };
}
