import { length, unit, type Vec3 } from './vector';

/** Gives a number from `from` up to, but not including, `to`. */
export type Dice = (from?: number, to?: number) => number;

/** The same seed gives the same picture. */
export function dice(seed: number): Dice {
  let state = seed >>> 0;
  return (from = 0, to = 1) => {
    state = (state + 0x6d2b79f5) >>> 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return from + (((t ^ (t >>> 14)) >>> 0) / 4294967296) * (to - from);
  };
}

/** Evenly spread over all directions in space. */
export function direction(chance: Dice): Vec3 {
  const point: Vec3 = [chance(-1, 1), chance(-1, 1), chance(-1, 1)];
  return length(point) > 1 ? direction(chance) : unit(point);
}
