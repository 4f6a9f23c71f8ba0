/*
 * Builds two appliances from boards, plates and drums, set at fixed places in the group that the
 * caller hands in. Both stand on y = 0 with their fronts towards +z. Positions are plain numbers
 * that make neighbouring parts touch or overlap, so a new size for one part means new places for
 * those around it. The fridge also leaves the measurements of its top in `userData`.
 */
import type { Group } from 'three';
import { place } from '../models/kit';
import { drum } from '../models/shapes';
import { board, cutOut, plate, roundedRectangle } from './shapes';
import { chrome, dark, glow, paint, placeThin } from './workshop';

/** The mini fridge; its top is a shelf. */
export function fridge(g: Group) {
  // The body is 0.82 high around y = 0.43, so its top lies at 0.43 + 0.41 = 0.84; `surfY` has to
  // follow when either number changes.
  Object.assign(g.userData, { surfY: [0.84], surfW: 0.48, surfD: 0.46 });
  const white = paint('#f1f0ec');
  const grey = paint('#9a9c9d', 0.6);
  place(g, board(0.5, 0.82, 0.5, 0.008), white, 0, 0.43, -0.01);
  const door = cutOut(roundedRectangle(0.49, 0.8, 0.014), 0.03, 0.006, 3);
  place(g, door, white, 0, 0.43, 0.255);
  for (const y of [0.825, 0.04]) place(g, board(0.46, 0.008, 0.016, 0.001), grey, 0, y, 0.243);
  const handle = cutOut(roundedRectangle(0.022, 0.32, 0.011), 0.014, 0.004, 4);
  place(g, handle, chrome(), 0.2, 0.5, 0.293);
  // The two mounts bridge the gap between the door's front at z = 0.27 and the back of the handle
  // at 0.286.
  for (const y of [0.37, 0.63]) place(g, board(0.014, 0.03, 0.018, 0.002), chrome(), 0.2, y, 0.278);
  for (const x of [-0.2, 0.2]) {
    for (const z of [-0.21, 0.19]) place(g, drum(0.018, 0.022, 0.022, 0.002, 14), dark(), x, 0.011, z);
  }
  placeThin(g, board(0.08, 0.03, 0.004, 0.001), paint('#3f6fb0', 0.4, 0.2), -0.15, 0.78, 0.271);
}

/** The machine that rolls joints by itself. */
export function rollmachine(g: Group) {
  const steel = paint('#2f3a44', 0.5, 0.6);
  const light = paint('#d9dde0', 0.5, 0.2);
  const red = paint('#b3423a', 0.5);
  place(g, plate(0.34, 0.15, 0.24, 0.018, 0.006), steel, 0, 0.085, 0);
  for (const x of [-0.14, 0.14]) {
    for (const z of [-0.09, 0.09]) place(g, drum(0.014, 0.016, 0.012, 0.002, 12), dark(), x, 0.006, z);
  }
  place(g, plate(0.3, 0.06, 0.2, 0.014, 0.008), light, 0, 0.19, 0);
  place(g, board(0.27, 0.004, 0.13, 0.001), dark(), 0, 0.2205, 0);
  for (const z of [-0.04, 0.04]) {
    place(g, drum(0.025, 0.025, 0.26, 0.003, 24), red, 0, 0.235, z, 0, 0, Math.PI / 2);
    place(g, drum(0.008, 0.008, 0.288, 0.001, 10), chrome(), 0, 0.235, z, 0, 0, Math.PI / 2);
    for (const x of [-0.127, 0.127]) {
      // 0.2 mm more in radius than the roller, so that the two surfaces don't coincide and
      // flicker.
      place(g, drum(0.0252, 0.0252, 0.0075, 0.002, 24), chrome(), x, 0.235, z, 0, 0, Math.PI / 2);
    }
  }
  for (const x of [-0.14, 0.14]) place(g, board(0.01, 0.036, 0.15, 0.004), chrome(), x, 0.228, 0);
  // The apron that rolls the paper runs over both.
  place(g, board(0.2, 0.002, 0.08, 0), paint('#e9dcc0'), 0, 0.2595, 0);
  place(g, board(0.094, 0.062, 0.006, 0.002), dark(), 0.09, 0.09, 0.119);
  placeThin(g, board(0.08, 0.05, 0.003, 0.0005), glow('#59c27a', '#59c27a', 1.2), 0.09, 0.09, 0.1215);
  // The centres differ so that the bars share a left edge: 0.075 − 0.036 / 2 and 0.082 − 0.05 / 2
  // both give 0.057.
  for (const [x, y, width] of [
    [0.075, 0.102, 0.036],
    [0.082, 0.09, 0.05],
    [0.068, 0.078, 0.022],
  ]) {
    placeThin(g, board(width, 0.006, 0.001, 0), dark(), x, y, 0.1235);
  }
  place(g, drum(0.018, 0.018, 0.006, 0.001, 18), chrome(), -0.1, 0.09, 0.1215, Math.PI / 2);
  place(g, drum(0.01, 0.012, 0.012, 0.002, 16), red, -0.1, 0.09, 0.128, Math.PI / 2);
  // Where the finished joints come out.
  place(g, board(0.16, 0.02, 0.006, 0.002), dark(), -0.01, 0.038, 0.119);
}
