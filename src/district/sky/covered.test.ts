/*
 * Goes along two passages in steps of 0.1 m and expects cover all the way, but none a metre before
 * the start or up at 14 m.
 */
import { expect, test } from 'vitest';
import { OFF } from '../frame';
import { covered } from './covered';

test.each([
  ['the passage to the footbridge', 28, 35],
  ['the passage on the far bank, which ends at a door', 52.5, 62],
])('it snows into neither end of %s', (_, x0, x1) => {
  const z = OFF.z - 22;
  for (let x = x0 + 0.05; x < x1; x += 0.1) expect(covered(x, 1.7, z), `at ${x.toFixed(2)}`).toBe(true);
  expect(covered(x0 - 1, 1.7, z)).toBe(false);
  // On the roofs over it, snow lies.
  expect(covered(x0 + 1, 14, z)).toBe(false);
});
