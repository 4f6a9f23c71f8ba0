import { lerp } from '../../kit/vector';

const hash = (x: number, y: number, seed: number) => {
  const sum = Math.imul(x, 374761393) + Math.imul(y, 668265263) + Math.imul(seed, 982451653);
  const mixed = Math.imul(sum | 0, 1274126177);
  return (Math.imul(mixed ^ (mixed >>> 15), 2246822519) >>> 8) / 2 ** 24;
};

const ease = (t: number) => t * t * (3 - 2 * t);

/** Smooth values from 0 to 1 that repeat after the given numbers of waves: x and y run from 0 to 1. */
export function noise(x: number, y: number, across: number, up: number, seed: number): number {
  const [column, row] = [Math.floor(x * across), Math.floor(y * up)];
  const [s, t] = [ease(x * across - column), ease(y * up - row)];
  const value = (i: number, j: number) => hash((column + i + across) % across, (row + j + up) % up, seed);
  return lerp(lerp(value(0, 0), value(1, 0), s), lerp(value(0, 1), value(1, 1), s), t);
}

/** Coarse noise with finer noise on it. */
export function rough(x: number, y: number, across: number, up: number, seed: number, octaves = 4): number {
  let value = 0;
  let share = 0.5;
  for (let i = 0; i < octaves; i++) {
    value += noise(x, y, across * 2 ** i, up * 2 ** i, seed + i) * share;
    share /= 2;
  }
  return value / (1 - share * 2);
}
