/*
 * Builds the canal and measures the outcome rather than its single parts. The first two tests scan
 * `free` in steps of 0.1 with `runs`, which gives the walkable stretches as intervals. The third
 * goes through the mesh triangles in world space, and the last checks the table of planters
 * without building anything.
 */
import { Box3, Mesh, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { createCanal } from './canal';
import { PLANTERS } from './canal/planters';
import { KX0, KX1 } from './layout';
import { built, runs } from './places.fixture';

test('the canal is crossed on its two bridges and nowhere else', () => {
  const { free } = built(createCanal);
  // Samples x from 38 to 49.8. A blocked point west of 39 is forgiven where x 38 is free at the
  // same z.
  const across = (z: number) =>
    Array.from({ length: 60 }, (_, i) => 38 + i * 0.2).every((x) => free(x, z) || (x < 39 && free(38, z)));
  const ways = runs(-52, 62, 0.1, across);
  expect(ways).toHaveLength(2);
  const [foot, road] = ways;
  expect(foot[0]).toBeCloseTo(-23, 0);
  expect(foot[1]).toBeCloseTo(-21, 0);
  expect(road[0]).toBeCloseTo(8.6, 0);
  expect(road[1]).toBeCloseTo(19.4, 0);
});

test('nobody walks out of the city along the water', () => {
  const { free } = built(createCanal);
  for (const [from, to, z] of [
    [35, 39.4, -51.5],
    [48.1, 52.5, -51.5],
    [35, 39.4, 61.5],
  ]) {
    // biome-ignore format: walks
    expect(runs(from, to, 0.1, (x) => free(x, z))).toEqual([]);
    // One metre further in, as at z -50.5 for -51.5, the walk must be open; else a walk blocked
    // along its whole length would pass, too.
    expect(free((from + to) / 2, z - Math.sign(z))).toBe(true);
  }
});

test('nothing lies on the carriageway, the track and the pavements of the road bridge', () => {
  const { site } = built(createCanal);
  // The bottom at -0.015 lies just above the deck's -0.02, so the deck itself does not count as an
  // obstacle.
  const way = new Box3(new Vector3(KX0 - 2, -0.015, 8.6), new Vector3(KX1 + 2, 3, 19.4));
  const a = new Vector3();
  site.world.traverse((part) => {
    if (!(part instanceof Mesh) || 'isInstancedMesh' in part) return;
    const { index, attributes } = part.geometry;
    for (let i = 0; i < index.count; i += 3) {
      const triangle = new Box3();
      for (let k = 0; k < 3; k++)
        triangle.expandByPoint(
          a.fromBufferAttribute(attributes.position, index.getX(i + k)).applyMatrix4(part.matrixWorld),
        );
      if (way.intersectsBox(triangle))
        throw new Error(`${triangle.min.toArray()} to ${triangle.max.toArray()}`);
    }
  });
});

test('planters stand on both walks, none before the footbridge', () => {
  const on = (bank: number) => PLANTERS.filter(([x]) => x === bank).map(([, z]) => z);
  expect(on(38.85)).toEqual([-46, -34.2, -7, 22.8, 39, 52]);
  expect(on(48.65)).toEqual([-40, -29.5, -1, 32, 45, 58]);
});
