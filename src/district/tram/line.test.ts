/*
 * Checks the tram line as a measured path: its ends, the places found by x on the main street,
 * even steps in its bends and the distance from it.
 */
import { expect, test } from 'vitest';
import { TRAM_PATH, tramAt, tramCurve, tramDist, tramS } from './line';

test('the line joins both blind ends', () => {
  expect(TRAM_PATH).toHaveLength(77);
  expect(tramCurve.L).toBeCloseTo(267.64, 1);
  // Lengths outside the line are clamped, so -5 gives the start and 999 the end.
  const ends = [tramAt(-5), tramAt(999)].map(({ x, z }) => [x, z]);
  expect(ends[0]).toEqual([expect.closeTo(-70), expect.closeTo(60)]);
  expect(ends[1]).toEqual([expect.closeTo(99.45), expect.closeTo(84.45)]);
});

test('along the main street it is found by x', () => {
  for (const x of [-48, -21, 12, 43]) {
    const p = tramAt(tramS(x));
    expect([p.x, p.z]).toEqual([expect.closeTo(x), expect.closeTo(14)]);
  }
});

test('a step along the line is a step in the world, also in its bends', () => {
  // In a bend the straight distance falls a little short of 0.5 m, hence 0.49.
  for (let s = 0; s < tramCurve.L - 1; s += 0.7)
    expect(tramAt(s).distanceTo(tramAt(s + 0.5))).toBeGreaterThan(0.49);
});

test('distance from the track', () => {
  expect(tramDist(0, 14)).toBeCloseTo(0);
  expect(tramDist(0, 11)).toBeCloseTo(3);
  expect(tramDist(50, 40)).toBeCloseTo(3);
});
