// Where fallen leaves come to lie.
import { CANAL } from '../canal';
import { inR } from '../frame';
import { KX0, KX1, ROADS, WALKS } from '../layout';
import type { Rect } from '../types';

export type GroundHeight = (x: number, z: number) => number;

/** Lawns and paths lie a little above the ground on which one walks. */
const LAID: readonly (readonly [Rect, number])[] = [
  [[-38, -26, 20, 34], 0.014],
  [[-9.6, -2.8, -21, -12.6], 0.05],
  [[1.45, 3.45, -14.5, -10.5], 0.045],
  [[-8, 8, -22.95, -11.45], 0.025],
];

const overWater = (x: number, z: number) =>
  x > KX0 &&
  x < KX1 &&
  !WALKS.some((r) => inR(r, x, z)) &&
  !ROADS.some(({ x0, x1, z0, z1 }) => inR([x0, x1, z0, z1], x, z));

/** Height of what a leaf falls on at (x, z), also off the kerb or in the canal; `foot` where nothing else is known. */
export function landing(x: number, z: number, foot: number, groundL?: GroundHeight): number {
  if (!groundL) return foot;
  if (overWater(x, z)) return CANAL.water;
  const laid = LAID.find(([r]) => inR(r, x, z));
  return groundL(x, z) + (laid?.[1] ?? 0);
}
