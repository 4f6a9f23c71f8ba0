// How much of the room's light reaches its walls, floor and ceiling. The real-time light fills the room evenly; this
// gives it a lamp that one can see by, and corners that light hardly gets into.
import { Color, Vector3 } from 'three';
import { ROOM } from '../core/layout';
import { sstep } from '../core/rng';

/** Under the shade of the ceiling lamp. */
export const LAMP = new Vector3(0, 2.1, 1.5);
/** Metres at which half of its light is left. */
const HALF = 2.9;
const NEAR = new Color(1.72, 1.46, 1.13);
const FAR = new Color(0.47, 0.49, 0.54);
/** The lamp's shade keeps its light from what is above it; what is left there, and how wide the edge is by distance. */
const SHADE = { light: 0.74, soft: 0.1, spread: 0.24 };
const CORNER = { reach: 0.9, light: 0.6 };

/** Writes into `out` what a surface at this point of the room gets, as a factor of its colour. */
export function bounced(p: Vector3, out: Color): Color {
  const d = p.distanceTo(LAMP) / HALF;
  out.lerpColors(FAR, NEAR, 1 / (1 + d * d));
  const soft = SHADE.soft + SHADE.spread * Math.hypot(p.x - LAMP.x, p.z - LAMP.z);
  out.multiplyScalar(1 - (1 - SHADE.light) * sstep(-soft, soft, p.y - LAMP.y));
  // A point lies on one side of the room; what darkens it are the two other pairs of sides.
  const gaps = [ROOM.w / 2 - Math.abs(p.x), ROOM.d / 2 - Math.abs(p.z), Math.min(p.y, ROOM.h - p.y)];
  gaps.sort((a, b) => a - b);
  return out.multiplyScalar(inCorner(gaps[1]) * inCorner(gaps[2]));
}

const inCorner = (gap: number) => CORNER.light + (1 - CORNER.light) * Math.sqrt(sstep(0, CORNER.reach, gap));
