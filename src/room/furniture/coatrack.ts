/*
 * Builds a coat stand with four hooks and hangs a denim jacket on one of them. The jacket is made
 * in a group of its own around its middle, then shifted and tilted until its loop meets the hook.
 * Pole, hooks and coat have no link but their numbers, so moving one means moving the others.
 */
import { Group } from 'three';
import { place } from '../models/kit';
import { drum, lathe, tube } from '../models/shapes';
import { board, sawn } from './shapes';
import { roundFoot } from './stands';
import { cushion } from './upholstery';
import { brass, cloth, dark, fitIn, wood } from './workshop';

export function coatrack(g: Group) {
  roundFoot(g, dark(), [0.18, 0.2, 0.024], 0.025);
  const oak = wood();
  const pole = lathe(
    [
      [0.025, 0.01],
      [0.021, 1.5],
      [0.02, 1.72],
      [0.026, 1.73],
      [0.024, 1.748],
      [0.012, 1.758],
      [0, 1.76],
    ],
    18,
    0.002,
  );
  place(g, sawn(pole, 1), oak);
  for (let k = 0; k < 4; k++) {
    const a = (k * Math.PI) / 2;
    const hook = lathe(
      [
        [0.01, -0.08],
        [0.0085, 0.06],
        [0.013, 0.068],
        [0.013, 0.076],
        [0, 0.08],
      ],
      12,
      0.002,
    ).rotateZ(-0.9);
    // The hook already leans towards +x; turning it by −a points it to (cos a, sin a) in x and z,
    // the direction of its offset. Its inner end stays buried in the pole.
    place(g, sawn(hook.rotateY(-a)), oak, 0.07 * Math.cos(a), 1.68, 0.07 * Math.sin(a));
  }
  const coat = jacket();
  // With the tilt below, this brings the loop's end from (0.045, 0.34, −0.06) to about (0.091,
  // 1.693, 0), on the hook that points along +x.
  coat.position.set(0.08, 1.35, 0.06);
  coat.rotation.z = 0.1;
  fitIn(g, coat);
}

/** A denim jacket as it hangs from its loop, 0.32 × 0.55 × 0.12 m around its middle. */
function jacket() {
  const g = new Group();
  const denim = cloth('#4a6fe3');
  const body = cushion(0.27, 0.5, 0.12, { round: 0.04, bulge: [0.004, 0, 0.014], cells: 8 });
  const { position } = body.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    // Shoulders fall away from the collar, the hem is open and a little wider.
    const fall = 0.1 * Math.max(0, (y + 0.02) / 0.27) * (Math.abs(x) / 0.135) ** 1.6;
    const flat = 1 - 0.4 * Math.max(0, (y - 0.1) / 0.15);
    // Folds begin below the middle and reach 4 mm at the hem; the next line gives them to the
    // front alone.
    const folds = 0.004 * Math.sin(60 * x) * Math.max(0, -y / 0.25);
    // Width goes from 0.9 at the top to 1.1 at the hem: an edge at 0.135 ends up at 0.1215 or
    // 0.1485.
    position.setXYZ(i, x * (1 - 0.1 * (y / 0.25)), y - fall, z * flat + (z > 0 ? folds : 0));
  }
  body.computeVertexNormals();
  place(g, body, denim, 0, -0.025, 0);
  for (const s of [-1, 1]) {
    const sleeve = tube(
      [
        [0.075 * s, 0.15, 0.002],
        [0.118 * s, 0.07, 0.01],
        [0.13 * s, -0.09, 0.022],
        [0.126 * s, -0.22, 0.026],
      ],
      0.031,
      9,
      10,
    );
    place(g, sleeve, denim);
    // The cuff spans −0.255 to −0.215 in height and so swallows the sleeve's end at −0.22.
    place(g, drum(0.034, 0.034, 0.04, 0.004, 14), denim, 0.126 * s, -0.235, 0.026);
    place(g, board(0.075, 0.035, 0.012, 0.004), denim, 0.036 * s, 0.205, 0.036, 0.45, 0, -0.75 * s);
    place(g, board(0.06, 0.055, 0.006, 0.002), denim, 0.062 * s, 0.03, 0.056, -0.06);
    place(g, drum(0.005, 0.005, 0.005, 0.001, 8), brass(), 0.062 * s, 0.015, 0.061, Math.PI / 2);
  }
  place(g, board(0.024, 0.42, 0.005, 0.002), denim, 0, -0.05, 0.058);
  for (let k = 0; k < 6; k++) {
    place(g, drum(0.006, 0.006, 0.005, 0.001, 10), brass(), 0, 0.13 - 0.074 * k, 0.061, Math.PI / 2);
  }
  const loop = tube(
    [
      [0.02, 0.2, -0.02],
      [0.035, 0.3, -0.045],
      [0.045, 0.34, -0.06],
    ],
    0.004,
    6,
    5,
  );
  place(g, loop, dark());
  return g;
}
