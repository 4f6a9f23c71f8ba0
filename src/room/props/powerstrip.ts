// The power strip at the back wall, between the second and the third tent.
import { ROOM } from '../../core/layout';
import { drum, roundBox, tube } from '../models/shapes';
import { LED, PAINT } from './finishes';
import type { Parts } from './parts';

const BACK = -ROOM.d / 2;
const Z = BACK + 0.12;
const SOCKETS = 5;

/** The middle of a socket's top, in the room. */
export const socketAt = (k: number): [number, number, number] => [0.075 * k - 0.15, 0.046, Z];

export function powerStrip(s: Parts) {
  s.add(roundBox(0.4, 0.04, 0.06, 0.008, 3), PAINT.white, 0, 0.02, Z);
  for (let k = 0; k < SOCKETS; k++) {
    const [x] = socketAt(k);
    s.add(roundBox(0.03, 0.01, 0.03, 0.003, 2), PAINT.dark, x, 0.042, Z);
  }
  s.add(roundBox(0.012, 0.012, 0.012, 0.003, 2), LED, 0.18, 0.045, Z);
  const cable: [number, number, number][] = [
    [0, 0.03, BACK + 0.09],
    [0, 0.03, BACK + 0.035],
    [0, 0.12, BACK + 0.028],
    [0, 0.3, BACK + 0.016],
  ];
  s.add(tube(cable, 0.006, 24, 6), PAINT.cable);
  s.add(roundBox(0.08, 0.08, 0.01, 0.003, 2), PAINT.offwhite, 0, 0.32, BACK + 0.006);
  s.add(drum(0.019, 0.019, 0.012, 0.003, 20), PAINT.black, 0, 0.32, BACK + 0.016, Math.PI / 2);
}
