// Benches in park and yard, and who may sit on them.
import { Matrix4 } from 'three';
import { board } from '../../room/furniture/shapes';
import type { Works } from '../building/works';
import { groundL } from '../ground';
import { within } from '../placed';
import type { Site } from '../site';
import type { SeatSpot } from '../types';

const SLAT = { color: '#b07c4c', roughness: 0.75 };
/** What blocks: its middle before the bench's, its depth and its height. */
const SEAT = { ahead: 0, deep: 0.7, high: 0.47 };
const BACK = { ahead: -0.28, deep: 0.14, high: 0.88 };
const IRON = { color: '#1f2320', roughness: 0.5, metalness: 0.5 };

/** Adds a bench that looks along the heading `ry`, what keeps walkers out of it, and its two seats. */
export function bench(
  site: Pick<Site, 'colliders' | 'PSEATS'>,
  works: Works,
  x: number,
  z: number,
  ry: number,
  seats: SeatSpot[] = site.PSEATS,
  key = 'park',
) {
  const ground = groundL(x, z);
  within(works, new Matrix4().makeRotationY(ry).setPosition(x, ground, z), () => {
    for (const depth of [-0.17, -0.03, 0.11]) works.wood(1.6, 0.04, 0.12, 0, 0.43, depth, SLAT, 0.01);
    for (const y of [0.62, 0.77])
      works.wooden(board(1.6, 0.11, 0.035, 0.01).rotateX(-0.18), SLAT, 0, y, -0.28);
    for (const side of [-0.7, 0.7]) {
      works.box(0.06, 0.43, 0.05, side, 0, 0.14, IRON, 0.01);
      works.box(0.06, 0.88, 0.05, side, 0, -0.27, IRON, 0.01);
      works.box(0.06, 0.05, 0.48, side, 0.38, -0.05, IRON, 0.01);
    }
  });

  const [cos, sin] = [Math.cos(ry), Math.sin(ry)];
  for (const { ahead, deep, high } of [SEAT, BACK]) {
    const [w, d] = Math.abs(cos) > 0.5 ? [1.7, deep] : [deep, 1.7];
    const [mx, mz] = [x + ahead * sin, z + ahead * cos];
    site.colliders.push({
      x0: mx - w / 2,
      x1: mx + w / 2,
      z0: mz - d / 2,
      z1: mz + d / 2,
      y1: ground + high,
    });
  }
  for (const o of [-0.4, 0.4])
    seats.push({ k: `${key}${seats.length}`, x: x + o * cos + 0.06 * sin, z: z - o * sin + 0.06 * cos, ry });
}
