/*
 * Checks the painted rectangles as plain lists of middle and extent, before any mesh is made of
 * them.
 */
import { expect, test } from 'vitest';
import { tramDist } from '../tram/line';
import { dashes, nearZ, stripes, trackLines } from './marks';

test('stripes keep off the track', () => {
  // Five crossings keep six stripes each, the three over the main street four: 30 + 12.
  expect(stripes()).toHaveLength(42);
  for (const [x, z, w, d] of stripes())
    for (const end of [-0.5, 0.5]) expect(tramDist(x + end * w, z + end * d)).toBeGreaterThan(1.1);
});

test('the south street has two dashes, the others five', () => {
  const at = (x: number) => dashes().filter((d) => d[0] === x);
  expect([at(-22), at(22)].map((d) => d.length)).toEqual([5, 5]);
  // Those at 2.5 and 11.5 fall within 2.6 of the crossings at 0 and 13.
  expect(
    dashes()
      .filter((d) => d[1] === -40)
      .map((d) => d[0]),
  ).toEqual([-15.5, -6.5]);
});

test('the lines beside the track stop at crossings and break at junctions', () => {
  const lines = trackLines().filter(([, z]) => z < 14);
  expect(lines).toHaveLength(67);
  expect(lines.some(([x, z]) => nearZ(x, z, 2.3))).toBe(false);
  const near = (from: number, to: number) => lines.filter(([x]) => x > from && x < to).map(([x]) => x);
  expect(near(-25.5, -18.5)).toEqual([-23.5, -20.5]);
  // The crossing at 0 drops 1.5, being nearer than 2.3.
  expect(near(2.4, 6)).toEqual([2.5, 3.5, 4.5, 5.5]);
});
