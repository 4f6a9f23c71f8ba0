export { smooth as ramp } from '../../kit/numbers';

/** White noise on whole numbers, 0 to 1. */
export function speck(x: number, y: number, seed = 0): number {
  let h = Math.imul(x | 0, 374761393) ^ Math.imul(y | 0, 668265263) ^ Math.imul(seed | 0, 2147483647);
  h = Math.imul(h ^ (h >>> 13), 1274126177);
  return ((h ^ (h >>> 16)) >>> 0) / 4294967296;
}

/** Soft hills one unit apart, 0 to 1. */
export function hills(x: number, y: number, seed = 0): number {
  const i = Math.floor(x);
  const j = Math.floor(y);
  const u = x - i;
  const v = y - j;
  const a = u * u * (3 - 2 * u);
  const b = v * v * (3 - 2 * v);
  const top = speck(i, j, seed) * (1 - a) + speck(i + 1, j, seed) * a;
  const foot = speck(i, j + 1, seed) * (1 - a) + speck(i + 1, j + 1, seed) * a;
  return top * (1 - b) + foot * b;
}

/** Hills with smaller hills on them, 0 to 1. */
export function clouds(x: number, y: number, seed = 0, octaves = 4): number {
  let sum = 0;
  let weight = 0.5;
  let total = 0;
  for (let o = 0; o < octaves; o++) {
    sum += weight * hills(x, y, seed + o);
    total += weight;
    x *= 2.03;
    y *= 2.03;
    weight /= 2;
  }
  return sum / total;
}
