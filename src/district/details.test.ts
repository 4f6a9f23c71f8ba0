/*
 * Checks where createDetails() puts what grows, stones and litter by reading the places back out
 * of the instanced meshes. One full layout is built before the tests and shared by them; two tests
 * build another to compare, once the same and once for a phone. The split into kinds rests on the
 * order in which the meshes join the world.
 */
import { type Group, type InstancedMesh, Matrix4, Object3D, Vector3 } from 'three';
import { beforeAll, expect, test } from 'vitest';
import { createDetails, type DetailsApi } from './details';
import { CURB } from './frame';
import { groundL } from './ground';
import { PARK, ROADS } from './layout';
import { placeTrees } from './trees/slots';
import type { TreeSlot } from './types';

const TREES: TreeSlot[] = [{ x: -35.6, z: 22.6, k: 0, s: 0.85, y: CURB, mr: 1.9 }];
placeTrees({ TREES, colliders: [] } as never);
TREES.push({ x: 6, z: -18, k: 2, s: 0.8, y: 0, mr: 2.4 });

async function laidOut(lite = false) {
  const world = new Object3D() as Group;
  const details = await createDetails({ world, TREES }, lite);
  return { details, meshes: world.children as InstancedMesh[] };
}

const at = new Matrix4();
/**
 * Goes by `count`, not by the length of the matrix array, since a mesh from batch() has one slot
 * even for an empty list. `at` is overwritten for each instance, so the place is copied out of it
 * at once.
 */
const points = (mesh: InstancedMesh) =>
  Array.from({ length: mesh.count }, (_, i) => {
    mesh.getMatrixAt(i, at);
    return new Vector3().setFromMatrixPosition(at);
  });

let meshes: InstancedMesh[];
let details: DetailsApi;
let grass: InstancedMesh[];
let stems: InstancedMesh;
let stones: InstancedMesh;
let litter: InstancedMesh[];
beforeAll(async () => {
  ({ meshes, details } = await laidOut());
  const cells = details.stats().grassCells;
  grass = meshes.slice(0, cells);
  // Grass cells come first, then four other meshes, of which the second and third are skipped,
  // then litter. A new mesh before the litter would shift these names, and the grassCells + 4 of
  // the last test with them.
  [stems, , , stones, ...litter] = meshes.slice(cells);
});

test('the ground looks the same in every game', async () => {
  const again = (await laidOut()).meshes;
  expect(again).toHaveLength(meshes.length);
  for (const [i, mesh] of meshes.entries())
    expect(again[i].instanceMatrix.array).toEqual(mesh.instanceMatrix.array);
});

test('nothing grows or lies on paths, playground and fountain, and nothing grows in a trunk', () => {
  const { gx, cz } = PARK;
  const growing = [...grass, stems].flatMap(points);
  for (const p of [...growing, ...points(stones)]) {
    const { x, z } = p;
    if (z > 0) {
      // The thousandth short of 4.3 leaves room for rounding, as places come back from 32-bit
      // floats.
      expect(Math.hypot(x - gx, z - cz)).toBeGreaterThanOrEqual(4.299);
      expect(Math.abs(x - gx) < 1.199 && z < cz).toBe(false);
      expect(Math.abs(z - cz - 4.6)).toBeGreaterThanOrEqual(1.079);
    } else {
      expect(x > -9.699 && x < -2.701 && z > -21.099 && z < -12.501).toBe(false);
      expect(Math.abs(x - 2.45) < 1.079 && z > -14.599).toBe(false);
    }
  }
  // Stones are left out here: only what grows has to keep clear of trunks.
  for (const tree of TREES)
    for (const { x, z } of growing) expect(Math.hypot(x - tree.x, z - tree.z)).toBeGreaterThan(0.36);
});

test('litter lies on the ground under it: along kerbs in the road, on pavements, not over the stairs', () => {
  const all = litter.flatMap(points);
  expect(all.length).toBeGreaterThan(2900);
  let inRoad = 0;
  for (const { x, y, z } of all) {
    const ground = groundL(x, z);
    expect(y - ground, `${x}, ${z}`).toBeGreaterThanOrEqual(0.001);
    expect(y - ground, `${x}, ${z}`).toBeLessThan(0.045);
    expect(x > 8.2 && x < 11.9 && z > 18.05 && z < 20.15).toBe(false);
    // Behind the shop the ground is low too, but no road.
    if (ground || (Math.abs(x) < 10 && z < -6 && z > -24)) continue;
    inRoad++;
    // A road longer in x has its kerbs along z, and the other way round. Distances count inwards
    // from each kerb, so beyond a kerb they are negative and cannot pass: in a road from z 10 to
    // 16, a point at 10.2 gives 0.2 and 5.8, and the 0.2 passes.
    const off = ROADS.flatMap((r) =>
      r.x1 - r.x0 > r.z1 - r.z0 ? [z - r.z0, r.z1 - z] : [x - r.x0, r.x1 - x],
    );
    expect(off.some((d) => d > 0.059 && d < 0.361)).toBe(true);
  }
  // Without this the check above could pass with nothing in the road at all.
  expect(inRoad).toBeGreaterThan(300);
});

test('grass is drawn when it is near, also while the game stands still', () => {
  const [cell] = grass;
  const [x, z] = ['x', 'z'].map((axis) => {
    const list = points(cell);
    return list.reduce((sum, p) => sum + p[axis as 'x' | 'z'], 0) / list.length;
  });
  const seen = (d: number, dt: number) => {
    details.update(dt, new Vector3(x, 1.7, z - d));
    return cell.visible;
  };
  expect(seen(40.1, 0.016)).toBe(false);
  expect(seen(39.9, 0.25)).toBe(true);
  // No time passes with a dt of 0, yet the cell has to follow the eye.
  expect(seen(45, 0)).toBe(false);
  expect(seen(20, 0)).toBe(true);
});

test('a phone gets less of everything', async () => {
  const lite = await laidOut(true);
  const full = details.stats();
  const { tufts, flowers, grassCells } = lite.details.stats();
  // One digit means within 0.05, so from about 0.40 to 0.50.
  expect(tufts / full.tufts).toBeCloseTo(10 / 22, 1);
  expect(flowers).toBeLessThan(0.75 * full.flowers);
  const litterCount = lite.meshes.slice(grassCells + 4).reduce((sum, m) => sum + m.count, 0);
  const fullCount = litter.reduce((sum, m) => sum + m.count, 0);
  expect(litterCount / fullCount).toBeCloseTo(0.5, 1);
});
