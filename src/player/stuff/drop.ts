// Where the courier leaves cartons: side by side first, then in stacks.
import type { XYZ } from '../../core/types';
import { rounded } from '../carry/pose';
import { BOX, cartonSize } from '../goods/cartons';
import type { Collider, Footprint } from '../types';
import { around, overlap } from './poses';

type Spot = readonly [x: number, z: number];

export interface DropPlaces {
  /** Height of the ground. */
  y: number;
  spots: readonly Spot[];
  /** For what finds no place there. */
  more: readonly Spot[];
}

const grid = (xs: readonly number[], zs: readonly number[]): Spot[] =>
  zs.flatMap((z) => xs.map((x) => [x, z] as const));

const BY_DOOR = [-1.45, -0.95, -0.45, 0.05];
/** Inside the grow room, near its door: for a game without a street. */
export const INDOORS: DropPlaces = {
  y: 0,
  spots: grid(BY_DOOR, [3.62, 3.12]),
  more: grid(BY_DOOR, [2.62, 2.12, 1.62, 1.12, 0.62, 0.12]),
};

const BY_WALL = [15, 15.5];
/** The pavement before the shop, and before the house next to it. */
export const PAVEMENT: DropPlaces = {
  y: 0.12,
  spots: grid([1.6, 2.1, 2.6, 3.1], BY_WALL),
  more: grid([3.6, 4.1, 4.6, 5.1, 5.6], BY_WALL),
};

/** Something that stands there already. */
export interface Standing extends Footprint {
  /** A carton may be put on it. */
  carries: boolean;
}

/** A wide carton stands between two spots. */
const SHIFT = 0.25;
/** No stack grows higher while there is room beside it: its topmost carton stands at eye level. */
const HIGHEST = 5.5 * BOX.h;
/** Tops that differ by less are level. */
const LEVEL = 0.01;

/** A carton's place on top of all that stands at a spot. */
interface Column {
  p: XYZ;
  /** It would not lie there by an edge. */
  holds: boolean;
  /** The courier would put it there. */
  fit: boolean;
}

/** A place for one more carton, in none of the things that stand already. */
export function dropSpot(standing: readonly Standing[], { y, spots, more }: DropPlaces, wide: boolean): XYZ {
  const size = cartonSize(wide);
  const column = ([spotX, z]: Spot): Column => {
    const x = spotX + (wide ? SHIFT : 0);
    const at = around(x, z, size);
    const below = standing.filter((c) => overlap(at, c));
    const top = rounded(Math.max(y, ...below.map(({ y1 }) => y1)));
    const highest = below.filter(({ y1 }) => y1 > top - LEVEL);
    const holds = top < y + LEVEL || isOver(highest, x, z);
    return { p: [x, top, z], holds, fit: holds && top < y + HIGHEST && below.every((c) => c.carries) };
  };
  const near = spots.map(column);
  const all = [...near, ...more.map(column)];
  return (
    lowest(near.filter(({ fit }) => fit)) ??
    lowest(all.filter(({ fit }) => fit)) ??
    // All stacks are high, or furniture stands everywhere: on top, then.
    lowest(all.filter(({ holds }) => holds)) ??
    all[0].p
  );
}

/** Is the point between things that may carry together? */
const isOver = (things: readonly Collider[], x: number, z: number) =>
  things.some((c) => x > c.x0) &&
  things.some((c) => x < c.x1) &&
  things.some((c) => z > c.z0) &&
  things.some((c) => z < c.z1);

/** The first of those that are level. */
function lowest(columns: readonly Column[]): XYZ | undefined {
  let best: XYZ | undefined;
  for (const { p } of columns) if (!best || p[1] < best[1] - LEVEL) best = p;
  return best;
}
