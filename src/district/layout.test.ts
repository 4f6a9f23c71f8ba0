/*
 * Checks the street tables and the tunnel geometry as plain numbers, without meshes. `tunAt` is
 * held against points worked out by hand, and then serves to test `tunLocal`, its inverse.
 */
import { expect, test } from 'vitest';
import { inR } from './frame';
import { METRO, ROADS, TUNNELS, tunAt, tunLocal, tunPts, WALKS } from './layout';

const { W, NE } = TUNNELS;

test.each([
  ['west, at its mouth', W, 0, 0, -48, 14, -Math.PI / 2],
  ['west, where the bend begins', W, 6, 0, -54, 14, -Math.PI / 2],
  ['west, where the bend ends', W, 6 + 8 * Math.PI, 0, -70, 30, 0],
  ['west, at its blind end', W, 999, 0, -70, 60, 0],
  ['west, on the side to which it bends', W, 0, 2, -48, 16, -Math.PI / 2],
  ['north-east, at its blind end, off the middle', NE, NE.L, -0.45, 99.45, 84.45, Math.PI / 2],
])('%s', (_, T, s, o, x, z, f) => {
  // Depth is clamped to the tunnel, so 999 gives the blind end.
  const p = tunAt(T, s, o);
  expect([p.x, p.z, p.f]).toEqual([x, z, f].map((v) => expect.closeTo(v, 9)));
});

test('points along a tunnel are spaced evenly and run either way', () => {
  expect(W.smp).toHaveLength(62);
  // 61.13 m in steps of 2 round to 31 gaps, hence 32 points; a stretch of no length still gives
  // two.
  expect(tunPts(W, 0, 0, W.L)).toHaveLength(32);
  expect(tunPts(NE, 0, 2, 40, 3)).toHaveLength(14);
  expect(tunPts(NE, 1, 5, 5)).toHaveLength(2);
  expect(tunPts(NE, 1, NE.L, 0)).toEqual(
    tunPts(NE, 1, 0, NE.L)
      .reverse()
      .map((p) => p.map((v) => expect.closeTo(v, 9))),
  );
});

test('a point in a tunnel is found again', () => {
  for (const T of [W, NE])
    for (const s of [1, 10, 25, 50])
      for (const o of [-5, 0, 4]) {
        const p = tunAt(T, s, o);
        const found = tunLocal(p.x, p.z);
        expect(found?.T).toBe(T);
        // Exact only because these depths are whole metres, where the samples lie.
        expect(found?.s).toBe(s);
        expect(found?.o).toBeCloseTo(o);
      }
  // At the mouth and beside it is street
  expect(tunLocal(-48, 14)).toBeNull();
  expect(tunLocal(0, 14)).toBeNull();
  // About 11 m from the middle line, inside the bend.
  expect(tunLocal(-55, 25)).toBeNull();
});

test('no walkway lies on a carriageway, and the metro opens in a walkway', () => {
  for (const [x0, x1, z0, z1] of WALKS)
    for (const road of ROADS) {
      // Negative where the two lie apart; they overlap only if both measures are positive.
      const wide = Math.min(x1, road.x1) - Math.max(x0, road.x0);
      const deep = Math.min(z1, road.z1) - Math.max(z0, road.z0);
      expect(Math.min(wide, deep)).toBeLessThanOrEqual(0.1);
    }
  expect(WALKS.some((r) => inR(r, METRO[0], METRO[2]) && inR(r, METRO[1], METRO[3]))).toBe(true);
});
