// What comes back to a place that is taken by now, or stands where something goes up, is set down on the floor beside it.
import { Vector3 } from 'three';
import { isTipped } from '../carry/pose';
import { lowest } from '../phys/shapes';
import type { Collider, Movable } from '../types';
import { floorFor, isFlat, overlap, shift } from './poses';
import type { Stuff } from './record';
import { isStored } from './storage';

/** Things may overlap by this much. */
const TOUCH = 0.01;

/**
 * Everything that a thing's body reaches into, but for what it stands on or in. The storage's jars make way by
 * themselves.
 */
export function reachedBy({ carry }: Stuff, m: Movable): Movable[] {
  const at = carry.footprint(m.obj);
  return [...carry.movables.values()].filter((other) => {
    if (other === m || other.flying || !other.obj.parent || isStored(other)) return false;
    const print = carry.footprint(other.obj);
    const high = Math.min(at.y1, print.y1) - Math.max(at.y0, print.y0);
    return high > TOUCH && overlap(at, print) && !carry.onTop(other).includes(m);
  });
}

const way = new Vector3();

/** Onto free floor, with what is `riding` on it; `taken` are places that don't count as free. */
export function setAside(
  s: Stuff,
  m: Movable,
  riding: readonly Movable[] = ridersOf(s, m),
  taken: readonly Collider[] = [],
) {
  const { obj } = m;
  const [x, y, z] = floorFor(s, m, { print: s.carry.footprint(obj), riding, coming: taken });
  obj.getWorldPosition(way);
  way.set(x - way.x, y - way.y - (isTipped(obj) ? lowest(obj) : 0), z - way.z);
  shift(s, [m, ...riding], way);
}

/** All that stands on a thing, and on that. */
function ridersOf({ carry }: Stuff, m: Movable): Movable[] {
  const all = new Set(carry.onTop(m));
  for (const one of all) for (const other of carry.onTop(one)) all.add(other);
  return [...all];
}

/** Clears a part of the floor. */
export function makeWay(s: Stuff, at: Collider) {
  const { carry } = s;
  const inWay = (m: Movable) => {
    if (m === carry.held || m.flying || !m.obj.parent || isStored(m)) return false;
    const print = carry.footprint(m.obj);
    return !isFlat(print) && overlap(print, at);
  };
  // From the floor up: what stands on a thing goes with it.
  const things = [...carry.movables.values()].filter(inWay);
  things.sort((a, b) => a.obj.matrixWorld.elements[13] - b.obj.matrixWorld.elements[13]);
  for (const m of things) if (inWay(m)) setAside(s, m, ridersOf(s, m), [at]);
}
