/*
 * Draws a light map with at most one made-up house or tree and reads single texels back, with
 * shadow heights turned into metres again and open sky into a share.
 */
import { expect, test } from 'vitest';
import { createDaylight } from './daylight';
import { AREA, HEIGHTS } from './daylight-shader';

/** Height of the shadow, open sky, crown and steps at a place of the city. */
function lookup(
  x: number,
  z: number,
  { ROOFS = [], TREES = [] }: Partial<Parameters<typeof createDaylight>[0]>,
) {
  const { image } = createDaylight({ ROOFS, TREES }).uDayMap.value;
  const { data, width, height } = image as { data: Uint8Array; width: number; height: number };
  const i = Math.floor(((x - AREA.x) / AREA.w) * width);
  const j = Math.floor(((z - AREA.z) / AREA.d) * height);
  // Four bytes a texel, row after row along x. A first byte of 0 stands for -2 m, one of 255 for
  // 18 m.
  const [shade, sky, crown, steps] = data.subarray(4 * (j * width + i), 4 * (j * width + i) + 4);
  return { shade: HEIGHTS.from + (HEIGHTS.span * shade) / 255, sky: sky / 255, crown, steps };
}

test('a house shades what is behind it as seen from the sun, and less of it the farther off', () => {
  const ROOFS = [{ x0: 14, x1: 34, z0: -4, z1: 8, top: 12 }];
  // The sun shines from the north-west, 22 m up for 26 m southwards.
  for (const far of [1, 5, 10]) {
    // -0.3 digits allow an error of 10^0.3 / 2, almost 1 m: 5 m behind the wall, about 7.8 m is
    // expected.
    expect(lookup(30, 8 + far, { ROOFS }).shade).toBeCloseTo(12 - (far * 22) / 26, -0.3);
  }
  expect(lookup(30, 24, { ROOFS }).shade).toBeLessThan(0);
  expect(lookup(24, -5, { ROOFS }).shade).toBe(HEIGHTS.from);
  // Its own roof lies in the sun.
  expect(lookup(30, 2, { ROOFS }).shade).toBeLessThan(12);
});

test('walls keep off more of the sky the nearer one stands', () => {
  const ROOFS = [{ x0: 14, x1: 34, z0: -4, z1: 8, top: 12 }];
  const open = [8.3, 9.5, 12, 19].map((z) => lookup(24, z, { ROOFS }).sky);
  expect(open).toEqual(open.toSorted((a, b) => a - b));
  expect(open[0]).toBeLessThan(0.6);
  // The widest blur reaches 9 m, and this place is 11 m from the wall.
  expect(open[3]).toBe(1);
});

test('crowns are overhead, and people tread the middle of pavements', () => {
  const TREES = [{ x: 10, z: 10.5, k: 0, s: 1, y: 0, mr: 2.3 }];
  expect(lookup(10, 10.5, { TREES }).crown).toBeGreaterThan(200);
  // The crown is drawn with a radius of 1.2 * 2.3 = 2.76 m, so nothing of it is left 4 m away.
  expect(lookup(14, 10.5, { TREES }).crown).toBe(0);
  expect(lookup(0, 9.4, {}).steps).toBeGreaterThan(200);
  expect(lookup(0, 14, {}).steps).toBe(0);
});
