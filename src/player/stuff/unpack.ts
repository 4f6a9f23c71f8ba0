// What has just entered the world goes straight into the hands.
import type { Carton } from '../types';
import { gameOf, removeRecord, type Stuff } from './record';
import { sync } from './sync';

/**
 * Takes a thing whose record is new into the hands. The carton that it came out of goes only then, so that what stood
 * on it comes down onto the ground and not onto the thing.
 */
export function intoHands(s: Stuff, key: string, carton?: Carton) {
  const { carry } = s;
  if (carry.held === carton) carry.cancel();
  sync(s);
  const m = s.objs.get(key);
  if (m && carry.pick(m) !== true) carry.hold(m);
  if (!carton) return;
  removeRecord(gameOf(s).boxes, carton.rec);
  sync(s);
}
