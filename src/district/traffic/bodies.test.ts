/*
 * Scatters seeded random points around one car and one tram section in turn, checks their depth,
 * then steps along the way out and measures again.
 */
import { Group, Vector2 } from 'three';
import { expect, test } from 'vitest';
import { mulberry } from '../../core/rng';
import { HALF, isIn } from '../traffic.fixture';
import { deepIn } from './bodies';

test('whoever is in a car or the tram, however it is turned, gets out by the way to its side', () => {
  const r = mulberry(4);
  const [g, tram, section] = [new Group(), new Group(), new Group()];
  tram.add(section);
  const aside = new Vector2();
  for (const [o, half] of [
    [g, HALF.car],
    [section, HALF.tram],
  ] as const) {
    let within = 0;
    for (let i = 0; i < 500; i++) {
      g.visible = o === g;
      tram.visible = o === section;
      o.position.set(30 * r(), 0, 30 * r());
      o.rotation.y = 7 * r();
      const [x, z] = [o.position.x + 14 * (r() - 0.5), o.position.z + 14 * (r() - 0.5)];
      const deep = deepIn({ cars: [{ g }], tramCars: [section] }, x, z, 0.26, aside);
      if (isIn(o, x, z, half)) {
        within++;
        expect(deep).toBeGreaterThan(0.26);
      }
      // At depth 0 nothing was written to aside, which may still hold an earlier point's way.
      if (deep === 0) continue;
      const left = deepIn({ cars: [{ g }], tramCars: [section] }, x + aside.x, z + aside.y, 0.26);
      expect(left).toBeCloseTo(0);
      // The way out is at most half the width plus the radius: 1.15 + 0.26 = 1.41 for the tram.
      expect(aside.length()).toBeLessThan(1.5);
    }
    // With hardly any points inside, the depth check above would prove nothing.
    expect(within).toBeGreaterThan(10);
  }
});
