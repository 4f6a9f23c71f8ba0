// Where the courier leaves cartons: side by side first, then in stacks.
import { round } from '../../core/rng';
import type { BoxRecord, XYZ } from '../../core/types';
import { BOX, cartonSize, FOLDED } from '../goods/cartons';
import type { Collider } from '../types';

export interface DropPlaces {
  /** Height of the ground. */
  y: number;
  spots: readonly (readonly [x: number, z: number])[];
}

/** Inside the grow room, near its door: for a game without a street. */
export const INDOORS: DropPlaces = {
  y: 0,
  spots: [3.62, 3.12].flatMap((z) => [-1.45, -0.95, -0.45, 0.05].map((x) => [x, z] as const)),
};

/** The pavement before the shop. */
export const PAVEMENT: DropPlaces = {
  y: 0.12,
  spots: [15, 15.5].flatMap((z) => [1.6, 2.1, 2.6, 3.1].map((x) => [x, z] as const)),
};

const LEVELS = 3;
/** A wide carton stands between two spots. */
const SHIFT = 0.25;
/** Cartons closer than this in z stand in each other's way; in x they may overlap a little, and in height less. */
const DEPTH = 0.3;
const SLACK = 0.03;
const PRESS = 0.02;
/** As far as this they may reach under the rim of a table. */
const BRUSH = 0.1;

/**
 * A place for a carton among those that stand already; `blocked` are the footprints of furniture. A carton comes down
 * onto what is below it, so that none hangs in the air above a flat one.
 */
export function dropSpot(
  boxes: readonly BoxRecord[],
  { y, spots }: DropPlaces,
  wide: boolean,
  blocked: readonly Collider[] = [],
): XYZ {
  const { w: width, h: height } = cartonSize(wide);
  const standing = boxes.flatMap(({ p, pocket, lamp, folded }) => {
    if (!p || pocket) return [];
    const { w, h } = cartonSize(lamp !== undefined);
    return [{ x: p[0], y: p[1], z: p[2], w, h, folded }];
  });
  const near = (x: number, z: number) =>
    standing.filter((b) => Math.abs(b.x - x) < (b.w + width) / 2 - SLACK && Math.abs(b.z - z) < DEPTH);
  const inWay = (c: Collider, x: number, z: number) =>
    x + width / 2 - BRUSH > c.x0 &&
    x - width / 2 + BRUSH < c.x1 &&
    z + BOX.d / 2 - BRUSH > c.z0 &&
    z - BOX.d / 2 + BRUSH < c.z1;
  const letDown = (x: number, bottom: number, z: number): XYZ => {
    const tops = near(x, z).map((b) => b.y + (b.folded ? FOLDED : b.h));
    const rest = Math.max(y, ...tops.filter((top) => top < bottom + PRESS));
    return [x, round(rest, 3), z];
  };

  for (let level = 0; level < LEVELS; level++) {
    const bottom = y + level * BOX.h;
    const top = bottom + height;
    for (const [spotX, z] of spots) {
      const x = spotX + (wide ? SHIFT : 0);
      const taken = near(x, z).some((b) => b.y < top - PRESS && b.y + b.h > bottom + PRESS);
      if (!taken && !blocked.some((c) => inWay(c, x, z))) return letDown(x, bottom, z);
    }
  }
  const [x, z] = spots[0];
  return letDown(x, y + LEVELS * BOX.h, z);
}
