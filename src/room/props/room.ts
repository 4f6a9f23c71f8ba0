// Equipment that stands in the room or hangs on its walls.
import { Group, type Object3D } from 'three';
import { band, cyl, drum, lathe, roundBox, tube } from '../models/shapes';
import { shade } from '../shade';
import type { Finish } from '../solid';
import { glow, PAINT, SCREEN } from './finishes';
import { Parts } from './parts';
import { whole } from './pictures';
import { powerStrip } from './powerstrip';
import { ball, disc, hoop } from './shapes';

const LOUVRE: Finish = { color: '#c7c9c8', roughness: 0.5 };
// The room's light hangs right above the lamp; gloss would turn the shade white.
const ENAMEL: Finish = { color: '#1f2a22', roughness: 0.85 };
/** In the light of the bulb. */
const LIT_ENAMEL = glow('#a8966a');
const CAN: Finish = { color: '#3f7a3a', roughness: 0.45, metalness: 0.3 };
const WATER: Finish = { color: '#16231f', roughness: 0.06 };
/**
 * A quarter turn. About x, its negative lays a shape that faces +z flat with its face up; about y,
 * it makes the shape face −x.
 */
const ACROSS = Math.PI / 2;

/** What is screwed to the walls; nobody runs into it. */
export function installations(W: number) {
  const s = new Parts();
  // Built facing +z, the unit is turned to face −x, away from the wall at W / 2, and its own +x
  // becomes the room's +z.
  airConditioner(s.in(W / 2 - 0.13, 2.3, -1, 0, -ACROSS));
  powerStrip(s);
  const g = new Group();
  g.userData.noCollide = true;
  g.add(s.mesh());
  return g;
}

function airConditioner(s: Parts) {
  const { white, offwhite } = PAINT;
  s.add(roundBox(0.9, 0.29, 0.22, 0.03, 4), white);
  s.add(roundBox(0.82, 0.004, 0.003, 0.001, 2), LOUVRE, 0, -0.055, 0.11);
  s.add(roundBox(0.82, 0.02, 0.05, 0.004, 2), LOUVRE, 0, -0.13, 0.1, 0.5);
  // Seven slats, from z −0.06 to 0.06, on the top face at half the height of 0.29.
  for (let k = -3; k < 4; k++) s.add(roundBox(0.8, 0.004, 0.008, 0.001, 2), LOUVRE, 0, 0.145, 0.02 * k);
  s.add(roundBox(0.05, 0.015, 0.002, 0.0008, 2), SCREEN, 0.33, 0.06, 0.111);
  // Just beside the poster that hangs below.
  const pipe = s.in(0.35, -1.15, -0.08);
  // The pipe's frame is set inside the unit's, so its middle comes out at x = W / 2 − 0.05, y =
  // 1.15, z = −0.65 in the room.
  pipe.add(cyl(0.012, 0.012, 2.1, 14), offwhite);
  for (const y of [-0.85, -0.1, 0.65])
    pipe.add(roundBox(0.036, 0.014, 0.05, 0.004, 2), offwhite, 0, y, -0.022);
}

/** Hangs from its own origin. It gives no light: that is the room's own. */
export function ceilingLamp() {
  const s = new Parts();
  s.add(drum(0.04, 0.045, 0.02, 0.004), PAINT.black, 0, -0.01);
  s.add(cyl(0.004, 0.004, 0.45, 8), PAINT.cable, 0, -0.225);
  const outside = lathe(
    [
      [0.2, -0.08],
      [0.03, 0.08],
      [0.018, 0.1],
      [0, 0.1],
    ],
    40,
    0.003,
  );
  s.add(outside, ENAMEL, 0, -0.5);
  // A separate shell because its finish differs. The profile runs from the axis down to the rim,
  // against the order of the outside, so that it faces the bulb; both shells share the point 0.2,
  // −0.08 and leave no gap.
  const inside = lathe(
    [
      [0, 0.085],
      [0.024, 0.075],
      [0.197, -0.08],
      [0.2, -0.08],
    ],
    40,
    0.002,
  );
  s.add(inside, LIT_ENAMEL, 0, -0.5);
  s.add(drum(0.02, 0.02, 0.05, 0.002, 20), PAINT.offwhite, 0, -0.5);
  // Reaches down to −0.605, so 0.025 of it shows below the rim at −0.58.
  s.add(ball(0.045, 20), glow('#fff4dc'), 0, -0.56);
  return s.mesh();
}

export function wateringCan() {
  const s = new Parts();
  s.add(
    lathe(
      [
        [0, 0],
        [0.12, 0],
        [0.12, 0.012],
        [0.116, 0.016],
        [0.1, 0.235],
        [0.1, 0.24],
        [0.096, 0.24],
        [0.112, 0.014],
        [0, 0.014],
      ],
      40,
      0.002,
    ),
    CAN,
  );
  // At this height the can's wall lies between about 0.102 and 0.106 from the axis. A radius of
  // 0.104 ends inside it: smaller would leave a gap, larger would show outside.
  s.add(disc(0.104), WATER, 0, 0.15, 0, -ACROSS);
  const spout: [number, number, number][] = [
    [0.09, 0.06, 0],
    [0.22, 0.16, 0],
    [0.32, 0.27, 0],
  ];
  s.add(tube(spout, 0.012, 20, 12), CAN);
  // Leaned to follow the spout's last stretch, which goes 0.10 out and 0.11 up.
  s.add(drum(0.03, 0.018, 0.03, 0.002, 24), CAN, 0.33, 0.28, 0, 0, 0, -0.8);
  s.add(hoop(0.09, 0.01, Math.PI), CAN, -0.02, 0.22);
  const g = new Group();
  // The patch lies just above the group's origin, so the can has to be placed by its base.
  g.add(s.mesh(true), shade(0.26, 0.26));
  return g;
}

export function extinguisher() {
  const s = new Parts();
  const { red, black, chrome } = PAINT;
  s.add(
    lathe(
      [
        [0, 0],
        [0.065, 0],
        [0.065, 0.36],
        [0.05, 0.405],
        [0.018, 0.42],
        [0, 0.42],
      ],
      36,
      0.006,
    ),
    red,
  );
  s.add(drum(0.069, 0.071, 0.024, 0.004, 32), PAINT.rubber, 0, 0.012);
  // Slightly wider than the body's 0.065, so that the two surfaces don't coincide and flicker.
  const label = band(0.0656, 0.16, 0.9, 16);
  s.add(label, { color: '#ffffff', roughness: 0.5, print: whole('warning') }, 0, 0.2, 0, 0, Math.PI);
  s.add(drum(0.02, 0.02, 0.06, 0.003, 20), black, 0, 0.45);
  s.add(roundBox(0.018, 0.007, 0.1, 0.002, 2), black, 0, 0.488, 0.02, 0.2);
  s.add(roundBox(0.018, 0.007, 0.09, 0.002, 2), black, 0, 0.468, 0.025);
  s.add(drum(0.012, 0.012, 0.008, 0.001, 16), chrome, 0.022, 0.45, 0, 0, 0, ACROSS);
  const hose: [number, number, number][] = [
    [0, 0.46, 0],
    [0.05, 0.48, 0.03],
    [0.07, 0.31, 0.06],
  ];
  // The hose ends at y 0.31, inside the nozzle, which covers 0.265 to 0.315.
  s.add(tube(hose, 0.007, 24), black);
  s.add(drum(0.008, 0.013, 0.05, 0.002, 16), black, 0.068, 0.29, 0.06);
  const g = new Group();
  g.add(s.mesh(true));
  return g;
}

/** Beside the door's opening, in the door's frame: it shows and hides with the door. */
export function lightSwitch(door: Object3D) {
  const s = new Parts().in(0.78, 1.1, 0.0145);
  s.add(roundBox(0.08, 0.12, 0.011, 0.003, 2), PAINT.offwhite);
  // The plate's face towards −z is at −0.0055; the rocker stands out beyond it on that side.
  s.add(roundBox(0.034, 0.06, 0.006, 0.002, 2), PAINT.white, 0, 0, -0.006, -0.06);
  // Merging ignores the transform of the mesh that it joins, so these places hold only while that
  // mesh sits untransformed in the door's group. The finishes stay plain in case it has textures.
  s.joinTo(door);
}
