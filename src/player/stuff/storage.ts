// The storage shelf's board for jars. Full ones that have no place of their own stand there, and empty ones after them,
// around whatever the player has put between them.
import { Box3, Matrix4, Vector3 } from 'three';
import type { XYZ } from '../../core/types';
import type { WorldApi } from '../../room/types';
import { movableOf } from '../carry/things';
import { emptyJars } from '../goods/jar';
import type { Movable } from '../types';
import { pose } from './poses';
import type { Stuff } from './record';

type Shelf = Pick<WorldApi, 'shelf' | 'SH'>;

const PLACES = 40;
const COLUMNS = 20;
/** The board for jars, counted from below. */
const BOARD = 2;
/** Half the width of a jar's lid, and its height. */
const JAR = { r: 0.053, h: 0.172 };
/** Things may overlap by this much. */
const TOUCH = 0.01;

/** It stands in the storage: the player has not put it anywhere. */
export const isStored = ({ type, rec }: Movable) => type === 'jar' && !rec.at;

const place = new Vector3();

/** In the shelf's frame. */
function placeOf({ SH: { w, levels } }: Shelf, k: number, out = place): Vector3 {
  const x = -w / 2 + 0.08 + 0.115 * (k % COLUMNS);
  return out.set(x, levels[BOARD] + 0.011, k < COLUMNS ? -0.09 : 0.1);
}

const roomOf = (W: Shelf, k: number): Box3 => {
  const { x, y, z } = placeOf(W, k);
  const { r, h } = JAR;
  return new Box3(new Vector3(x - r, y, z - r), new Vector3(x + r, y + h, z + r));
};

/** There is no room for more jars than places: the others stand where the first ones do. */
export function store(s: Stuff, jars: readonly Movable[], empties: number) {
  const { W } = s.ctx;
  const { shelf } = W;
  shelf.updateWorldMatrix(true, false);
  const free = freePlaces(s);
  jars.forEach((m, k) => {
    const at = shelf.localToWorld(placeOf(W, free[k] ?? k % PLACES));
    pose(s, m, at.toArray() as XYZ, shelf.rotation.y);
  });
  s.showEmpties(free.slice(jars.length, jars.length + empties));
}

function freePlaces(s: Stuff): number[] {
  const { W } = s.ctx;
  const all = Array.from({ length: PLACES }, (_, k) => k);
  const things = onShelf(s);
  if (!things.length) return all;
  return all.filter((k) => {
    const room = roomOf(W, k).applyMatrix4(W.shelf.matrixWorld).expandByScalar(-TOUCH);
    return !things.some((thing) => thing.intersectsBox(room));
  });
}

/** Nothing farther from the shelf's middle than this reaches into it. */
const REACH = 2.5;

/** Bounds in the world of what the player has put on the shelf, or so near that it reaches into it. */
export function onShelf({ carry, ctx }: Stuff): Box3[] {
  const { shelf, SH } = ctx.W;
  const self = movableOf(shelf);
  if (self && self === carry.held) return [];
  const [, , , top] = SH.levels;
  const whole = new Box3(new Vector3(-SH.w / 2, 0, -SH.d / 2), new Vector3(SH.w / 2, top + 0.5, SH.d / 2));
  whole.applyMatrix4(shelf.matrixWorld);
  const all: Box3[] = [];
  for (const m of carry.movables.values()) {
    const { obj } = m;
    if (m === self || m === carry.held || m.flying || !obj.parent || isStored(m)) continue;
    if (place.setFromMatrixPosition(obj.matrixWorld).distanceTo(shelf.position) > REACH) continue;
    const { x0, x1, y0, y1, z0, z1 } = carry.footprint(obj);
    const room = new Box3(new Vector3(x0, y0, z0), new Vector3(x1, y1, z1));
    if (room.intersectsBox(whole)) all.push(room);
  }
  return all;
}

/** The empty jars. They hang under the shelf, so they go where it goes; things are set down beside them. */
export function makeEmpties(W: Shelf) {
  const jars = emptyJars(PLACES);
  W.shelf.add(jars.group);
  // The aim finds the shelf behind them.
  for (const part of jars.group.children) part.raycast = () => {};
  const rooms: Box3[] = [];
  let last = '';
  return {
    clutter: { on: W.shelf, rooms },
    show(places: readonly number[]) {
      const key = places.join();
      if (key === last) return;
      last = key;
      jars.show(places.map((k) => new Matrix4().setPosition(placeOf(W, k))));
      rooms.splice(0, rooms.length, ...places.map((k) => roomOf(W, k)));
    },
  };
}
