// What belongs to the drying rack: a fan, a thermo-hygrometer and the table for trimming.
import type { Group } from 'three';
import { roundBox, tube } from '../models/shapes';
import { shade } from '../shade';
import type { Finish } from '../solid';
import { clipFan, hygro } from './devices';
import { PAINT } from './finishes';
import { Parts } from './parts';
import { whole } from './pictures';
import { scissors } from './scissors';
import { bud } from './shapes';

const WOOD: Finish = { color: '#6b5236', roughness: 0.6, print: whole('wood') };
const TRAY: Finish = { color: '#2b2c2e', roughness: 0.5, metalness: 0.4 };
const BUD: Finish = { color: '#7f9a4a', roughness: 0.9 };

/** Gives the blades of the fan. */
export function furnishDryingRack(dry: Group): Group {
  const s = new Parts();
  // The blades hang from `dry` at once, as they have to turn; the rest of the fan waits in `s` for
  // `joinTo`. The yaw points the fan towards -x, across the rack, and the tilt a little down.
  const blades = clipFan(s, dry, 0.82, 1.3, 0.08, -Math.PI / 2, 0.2);
  // The jaws around the post.
  s.add(roundBox(0.04, 0.05, 0.05, 0.006, 2), PAINT.dark, 0.805, 1.225, 0.006);
  // From inside the jaws to the fan's dark foot, whose middle comes to about (0.863, 1.237, 0.08)
  // after tilt and yaw. Move the fan and these points must move too.
  s.add(
    tube(
      [
        [0.81, 1.225, 0.02],
        [0.835, 1.228, 0.05],
        [0.85, 1.232, 0.08],
      ],
      0.01,
      8,
    ),
    PAINT.dark,
  );
  s.add(roundBox(0.03, 0.04, 0.012, 0.003, 2), PAINT.offwhite, -0.8, 1.45, 0.018);
  hygro(s, -0.8, 1.45, 0.03, 0);
  trimTable(s.in(-1.25, 0, 0.05));
  // Not one of the parts, so it is put under the table by hand: its x and z must match the frame
  // given to `trimTable`.
  const under = shade(0.55, 0.42);
  under.position.setX(-1.25).setZ(0.05);
  s.joinTo(dry);
  dry.add(under);
  return blades;
}

/** Its top is at 0.735. */
function trimTable(s: Parts) {
  s.add(roundBox(0.55, 0.03, 0.42, 0.004, 2), WOOD, 0, 0.72);
  for (const x of [-0.25, 0.25])
    for (const z of [-0.18, 0.18]) s.add(roundBox(0.03, 0.72, 0.03, 0.004, 2), PAINT.dark, x, 0.36, z);
  for (const z of [-0.18, 0.18]) s.add(roundBox(0.48, 0.03, 0.016, 0.003, 2), PAINT.dark, 0, 0.685, z);
  s.add(roundBox(0.4, 0.012, 0.3, 0.004, 2), TRAY, 0, 0.741);
  // The walls start at 0.735 like the tray's floor, and their outer faces are flush with its
  // edges.
  for (const side of [-1, 1]) {
    s.add(roundBox(0.4, 0.035, 0.006, 0.002, 2), TRAY, 0, 0.7525, side * 0.147);
    s.add(roundBox(0.006, 0.035, 0.3, 0.002, 2), TRAY, side * 0.197, 0.7525);
  }
  // Rows of four and three: k = 5 gives x = -0.05 and z = 0.04. The eighth place stays empty,
  // beside the scissors. The turns come from k, so the buds lie the same way each time.
  for (let k = 0; k < 7; k++) {
    const x = 0.07 * (k % 4) - 0.12;
    s.add(bud(0.018, k), BUD, x, 0.765, 0.1 * Math.floor(k / 4) - 0.06, 0.9 * Math.sin(3 * k), 1.7 * k, 1.2);
  }
  scissors(s.in(0.13, 0.75, 0.085, 0, -1.27), 0.07, [0.12, -0.12], PAINT.red);
}
