/*
 * Works out by hand what `tropTo` and `lightAt` should give for a lamp, a plant's height and a
 * net, and compares it with plants from `sow`.
 */
import { expect, test } from 'vitest';
import { sow } from '../plant.fixture';
import { vec } from '../rng';

const UP = vec(0, 1, 0);

test('shoots grow straight up without a lamp and right under one, and lean towards a lamp to the side', () => {
  expect(sow(1).tropTo(vec(0.1, 0.2, 0))).toEqual(UP);
  expect(sow(1, { lampH: 1, lampDX: 0, lampDZ: 0 }).tropTo(vec(0.1, 0.2, 0))).toEqual(UP);
  const t = sow(1, { lampH: 1, lampDX: 1, lampDZ: 0 }).tropTo();
  const side = 0.3 * Math.SQRT1_2;
  const up = 0.7 + 0.3 * Math.SQRT1_2;
  expect(t.x).toBeCloseTo(side / Math.hypot(side, up), 9);
  expect(t.z).toBe(0);
  expect(Math.hypot(t.x, t.y, t.z)).toBeCloseTo(1, 9);
});

test('a point nearer the lamp gets more light, one farther off less, both within limits', () => {
  const p = sow(1, { lampH: 1, lampDX: 0.2, lampDZ: 0 });
  p.top = 0.4;
  // The canopy's reference lies at three quarters of the height, on the plant's axis.
  expect(p.lightAt(vec(0, 0.3, 0))).toBeCloseTo(1, 9);
  // The lamp hangs 1 − 0.4 = 0.6 above the point and 1 − 0.75 × 0.4 = 0.7 above the reference;
  // sideways it is 0.1 and 0.2 away.
  const h = 0.6;
  const lat = (h * h) / (h * h + 0.1 ** 2) / (0.7 ** 2 / (0.7 ** 2 + 0.2 ** 2));
  expect(p.lightAt(vec(0.1, 0.4, 0))).toBeCloseTo(lat ** 0.6 * (0.7 / h) ** 0.35, 9);
  // Only 0.05 below the lamp, the point counts as 0.12 below it, and the result is cut to the
  // upper limit.
  expect(p.lightAt(vec(0.2, 0.95, 0))).toBe(1.3);
  expect(p.lightAt(vec(-2, 0, 0))).toBe(0.75);
});

test('under a net there is less light; without a net nothing lies under it', () => {
  const p = sow(1, { scrog: 0.3 });
  expect([p.lightAt(vec(0, 0.27, 0)), p.lightAt(vec(0, 0.29, 0))]).toEqual([0.78, 1]);
  // If a height of 0 counted as a net, −0.05 would lie below 0 − 0.02 and be dimmed.
  p.env.scrog = 0;
  expect(p.lightAt(vec(0.3, -0.05, 0))).toBe(1);
});
