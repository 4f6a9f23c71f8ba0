/*
 * Builds a chair from simple solids gathered in one `Parts`, and hands back a group that holds
 * their mesh and its shade, standing on y = 0.
 */
import { Group } from 'three';
import { drum, lathe, roundBox } from '../models/shapes';
import { shade } from '../shade';
import type { Finish } from '../solid';
import { PAINT } from './finishes';
import { Parts } from './parts';
import { ball } from './shapes';

const FABRIC: Finish = { color: '#2d2f33', roughness: 0.85 };
const SEAM: Finish = { color: '#1f2023', roughness: 0.85 };

/** An office chair that faces −z. */
export function chair() {
  const s = new Parts();
  const { black, rubber, chrome } = PAINT;
  for (let k = 0; k < 5; k++) {
    const leg = s.in(0, 0, 0, 0, (2 * Math.PI * k) / 5);
    // Moved out by half its length, so the leg runs from the chair's axis to 0.28; the frame turns
    // by 72 degrees from leg to leg.
    leg.add(roundBox(0.28, 0.025, 0.035, 0.01, 3), black, 0.14, 0.06);
    leg.add(ball(0.022), rubber, 0.27, 0.022, 0.008).add(ball(0.022), rubber, 0.27, 0.022, -0.008);
  }
  s.add(drum(0.05, 0.055, 0.04, 0.008), black, 0, 0.07);
  // Reaches from 0.06 to 0.44, from inside the hub to the top of the plate under the seat, so
  // neither end shows.
  s.add(drum(0.022, 0.022, 0.38, 0.002), chrome, 0, 0.25);
  s.add(sleeve(), black, 0, 0.08);
  s.add(roundBox(0.24, 0.03, 0.2, 0.01, 2), black, 0, 0.425);
  s.add(roundBox(0.46, 0.07, 0.44, 0.033, 5), FABRIC, 0, 0.47);
  const back = s.in(0, 0.8, 0.22, -0.12);
  back.add(roundBox(0.44, 0.52, 0.06, 0.029, 5), FABRIC);
  // The back's front face lies at -0.03, so the seams stand out by 0.0015.
  for (const y of [-0.08, 0.09]) back.add(roundBox(0.4, 0.006, 0.004, 0.002, 2), SEAM, 0, y, -0.0295);
  back.add(roundBox(0.06, 0.3, 0.02, 0.008, 2), black, 0, -0.2, 0.036);
  s.add(roundBox(0.06, 0.02, 0.2, 0.008, 2), black, 0, 0.43, 0.19);
  for (const x of [-0.24, 0.24]) {
    s.add(roundBox(0.035, 0.18, 0.035, 0.01, 2), black, x, 0.58, 0.04);
    s.add(roundBox(0.05, 0.025, 0.24, 0.012, 3), black, x, 0.67);
  }
  const g = new Group();
  g.add(s.mesh(true), shade(0.5, 0.5));
  return g;
}

/** The lower end of the gas spring. */
const sleeve = () =>
  lathe(
    [
      [0.034, 0],
      [0.031, 0.16],
      [0.022, 0.17],
    ],
    24,
    0.002,
  );
