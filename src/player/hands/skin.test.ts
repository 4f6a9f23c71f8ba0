/*
 * Checks that `noiseNormal` makes a map that tiles, and that `poreHeight` digs the same pores on
 * each call, some of them running across the left and right edges.
 */
import { expect, test } from 'vitest';
import { noiseNormal } from './relief';
import { PORES, poreHeight } from './skin';

test('a normal map leans away from what is high, also over its edges', () => {
  const size = 8;
  const pixels = noiseNormal(size, (i, j) => (i === 0 && j === 0 ? 1 : 0));
  const at = (i: number, j: number) => [...pixels.slice(4 * (j * size + i), 4 * (j * size + i) + 4)];
  expect(at(4, 4)).toEqual([128, 128, 255, 255]);
  // Pixel 7 borders on the peak at 0 only by wrapping round.
  expect([at(1, 0)[0], at(7, 0)[0]]).toEqual([218, 37]);
  expect([at(0, 1)[1], at(0, 7)[1]]).toEqual([218, 37]);
});

test('the same pores every time, some of them across the edges', () => {
  const [a, b] = [poreHeight(), poreHeight()];
  // Repeats the wrinkles of `poreHeight`: without them only the pores are left.
  const wrinkle = (i: number, j: number) =>
    0.35 * Math.sin(0.21 * i + 3 * Math.sin(0.05 * j)) * Math.sin(0.09 * j);
  let across = 0;
  for (let j = 0; j < PORES; j++) {
    for (let i = 0; i < PORES; i += 5) expect(a(i, j)).toBe(b(i, j));
    const dug = (i: number) => a(i, j) - wrinkle(i, j) < -0.1;
    if (dug(0) && dug(PORES - 1)) across++;
  }
  expect(across).toBeGreaterThan(3);
});
