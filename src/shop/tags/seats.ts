// Price tags belong to the furniture they stand on: they go where it is carried, and are gone when it is packed.
import { Matrix4, Vector3 } from 'three';
import type { PriceTag } from '../../core/sections';
import type { CarryApi } from '../../player/carry';
import { yawOf } from '../../player/carry/placing';
import { isTipped } from '../../player/carry/pose';
import { movableOf } from '../../player/carry/things';
import type { Movable } from '../../player/types';
import { topUnder } from './place';

interface Seat {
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

export function createTagSeats(carry: Pick<CarryApi, 'surfaces' | 'held' | 'movables'>) {
  /** Another game brings its own tags. */
  const seats = new WeakMap<PriceTag, Seat>();

  const isMoving = (m: Movable) => m === carry.held || Boolean(m.flying);
  const stands = ({ id, obj }: Movable) =>
    carry.movables.get(id)?.obj === obj && obj.parent && !isTipped(obj);

  /** None while the furniture is not there yet. */
  function seatOf(tag: PriceTag): Seat | null {
    const known = seats.get(tag);
    if (known) return known;
    const top = topUnder(carry.surfaces, tag.c);
    const owner = movableOf(top);
    if (!top || (owner && isMoving(owner))) return null;
    const seat: Seat = { owner, at: new Matrix4(), c: new Vector3(), p: new Vector3(), ry: tag.ry };
    if (owner) {
      const { obj } = owner;
      seat.at.copy(obj.matrixWorld);
      obj.worldToLocal(seat.c.set(...tag.c));
      obj.worldToLocal(seat.p.set(...tag.p));
      seat.ry -= yawOf(obj);
    }
    seats.set(tag, seat);
    return seat;
  }

  function follow(tag: PriceTag, { at, c, p, ry }: Seat, { obj }: Movable) {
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
    hangs: (tag: PriceTag) => !seatOf(tag) && isFurnished(),

    /** What has become of the tag's furniture. When it is `here`, the tag stands on it. */
    settle(tag: PriceTag): 'here' | 'carried' | 'gone' {
      const seat = seatOf(tag);
      if (!seat) return 'here';
      const { owner } = seat;
      if (!owner) return topUnder(carry.surfaces, tag.c) ? 'here' : 'gone';
      if (isMoving(owner)) return 'carried';
      if (!stands(owner)) return 'gone';
      follow(tag, seat, owner);
      return 'here';
    },
  };
}
