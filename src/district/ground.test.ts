/*
 * Pins down the height of the ground, the zones of the shop and the list of obstacles at chosen
 * points. Heights are asked in the district's frame and in the world's, while the shop's zones
 * take world points only. The hall's measures are one shared object, so the test that widens the
 * hall puts them back.
 */
import { Scene, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { CURB, OFF, SHOPG } from './frame';
import { groundL, groundY, hiddenAt, inSala, onLada, worldColliders } from './ground';
import { TUNNELS, tunAt } from './layout';
import { createSite } from './site';

test.each([
  ['pavement before the shop', 0, 9.5, CURB],
  ['road', 0, 12, 0],
  ['yard', 0, -15, 0],
  ['hall', 0, 4, 0],
  ['park', -32, 30, CURB],
  ['footbridge', 43, -22, CURB],
  ['top of the metro stairs', 8.51, 19, CURB - 0.0087],
  ['foot of the metro stairs', 11.65, 19, CURB - 2.7],
  ['pavement beside the stairs', 10, 17.5, CURB],
  ['corner that the tram cuts', 49.5, 17.5, 0],
])('%s', (_, x, z, y) => {
  expect(groundL(x, z)).toBeCloseTo(y, 4);
  expect(groundY(x + OFF.x, z + OFF.z)).toBeCloseTo(y, 4);
});

test('walks go on into both tunnels without a gap, and the road between them', () => {
  for (const T of [TUNNELS.W, TUNNELS.NE]) {
    for (let s = -1; s < 15; s += 0.13) {
      // The shift counts only before the mouth, where s is negative; from 0 on it is zero.
      const inward = { x: Math.min(s, 0) * Math.sin(T.phi), z: Math.min(s, 0) * Math.cos(T.phi) };
      // Points 1 m to either side of both road edges: walks outside, road between.
      for (const [o, y] of [
        [T.road[0] - 1, CURB],
        [T.road[0] + 1, 0],
        [T.road[1] - 1, 0],
        [T.road[1] + 1, CURB],
      ]) {
        const p = tunAt(T, s, o);
        expect(groundL(p.x + inward.x, p.z + inward.z), `${s} m in, ${o} m off`).toBe(y);
      }
    }
  }
});

test('hall, closed rooms and counter', () => {
  const at = (x: number, z: number, y = 1) => new Vector3(x, y, z).add(OFF);
  expect(inSala(at(0, 4))).toBe(true);
  expect(inSala(at(SHOPG.xL, 4))).toBe(false);
  expect(inSala(at(0, 1.5))).toBe(false);
  expect(hiddenAt(at(0, 4))).toBe(false);
  // A strip of 0.1 along each side wall counts as hidden: 2.65 lies beyond 2.7 - 0.1.
  expect(hiddenAt(at(SHOPG.xR - 0.05, 4))).toBe(true);
  expect(hiddenAt(at(5, 4))).toBe(true);
  expect(hiddenAt(at(6.2, 4))).toBe(false);
  // The counter takes x from 0.95 to 2.45 and heights between 0.9 and 1.6, so the default height
  // of 1 lies on it.
  expect(onLada(at(2, 1.2))).toBe(true);
  expect(onLada(at(0.5, 1.2))).toBe(false);
  expect(onLada(at(2, 1.2, 0.5))).toBe(false);
});

test('bought rooms are hall up to the wall behind the counter', () => {
  const hall = { ...SHOPG };
  const at = (x: number, z: number) => new Vector3(x, 0, z).add(OFF);
  const places = [at(-5, -1.5), at(5, 0), at(-6, 0), at(0, 0), at(5, -2)];
  expect(places.map(inSala)).toEqual([false, false, false, false, false]);
  Object.assign(SHOPG, { xL: -5.92, xR: 5.92 });
  // The last three still fail: -6 is beyond the new wall, the middle of the hall begins at z 1.6,
  // and -2 is behind the limit of -1.9.
  expect(places.map(inSala)).toEqual([true, true, false, false, false]);
  Object.assign(SHOPG, hall);
});

test('obstacles come as the same list until one is added or moved', () => {
  const site = createSite({ scene: new Scene() } as never);
  const colliders = worldColliders(site);
  site.colliders.push({ x0: 1, x1: 2, z0: 3, z1: 4 });
  const first = colliders();
  expect(first).toEqual([{ x0: 1, x1: 2, z0: 3 + OFF.z, z1: 4 + OFF.z }]);
  expect(colliders()).toBe(first);
  site.colliders[0].x1 = 5;
  // A collider changed in place leaves the list's length alone, so the change has to be announced;
  // the push below is noticed by length.
  site.moved();
  expect(colliders()[0].x1).toBe(5);
  site.colliders.push({ x0: 0, x1: 0, z0: 0, z1: 0 });
  expect(colliders()).toHaveLength(2);
});
