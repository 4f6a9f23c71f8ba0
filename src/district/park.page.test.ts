/*
 * Builds the park and the yard, planting before building, and then probes the ground: `free` asks
 * about single points, `runs` finds the open stretches along a line. The expected numbers follow
 * from colliders and seats, so moving a wall, bench or post means changing them here too.
 */
import { expect, test } from 'vitest';
import { createPark, plantPark } from './park';
import { built, runs } from './places.fixture';
import { createYard, DUMPSTERS, plantYard } from './yard';

test('the only way from the street into the park is its gate, and the fountain can be walked around', () => {
  const { site, free } = built((site, kit) => {
    plantPark(site);
    createPark(site, kit);
  });
  // The line runs along the fence. The posts' colliders leave -33.03 to -30.97 open; the expected
  // run is about 0.28 narrower at each side.
  const gate = runs(-38, -26, 0.05, (x) => free(x, 20.05));
  expect(gate).toHaveLength(1);
  expect(gate[0][0]).toBeCloseTo(-32.75, 1);
  expect(gate[0][1]).toBeCloseTo(-31.25, 1);
  // A square path 2.9 from the middle, half a metre outside the basin's collider, which reaches
  // 2.4.
  for (let at = -2.9; at <= 2.9; at += 0.1)
    for (const [x, z] of [[at, 2.9], [at, -2.9], [2.9, at], [-2.9, at]]) // biome-ignore format: sides
      expect(free(-32 + x, 27.4 + z)).toBe(true);
  expect(free(-32, 25.2)).toBe(false);
  expect(site.PSEATS.map(({ k }) => k)).toEqual(Array.from({ length: 10 }, (_, i) => `park${i}`));
  expect(site.TREES).toHaveLength(4);
});

test('the yard: containers within reach, a playground with one entrance, a swing to walk through', () => {
  const { site, free } = built((site, kit) => {
    plantYard(site);
    createYard(site, kit);
  });
  for (const { x, z } of DUMPSTERS) {
    expect(free(x, z - 0.25)).toBe(true);
    expect(free(x, z + 0.3)).toBe(false);
  }
  expect(runs(-21, -12.6, 0.1, (z) => free(-2.8, z))).toEqual([[-13.9, -12.6]]);
  expect(runs(-19.6, -17.5, 0.1, (z) => free(-8.55, z))).toHaveLength(1);
  // Nobody sits down in the yard
  expect(site.PSEATS).toEqual([]);
  expect(site.YSEATS).toHaveLength(6);
});
