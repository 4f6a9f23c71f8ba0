// What has just entered the world goes straight into the hands.
import { gameOf, removeRecord, type Stuff } from './stuff-record';
import { sync } from './stuff-sync';
import type { Carton } from './types';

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
