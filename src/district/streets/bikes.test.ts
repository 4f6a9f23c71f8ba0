/*
 * Runs small made-up lists through `placeBikes` by way of `parked`, which gives each call its own
 * world and collider array, and checks the city's list from `bikePlaces` for repeatability, ground
 * height, lean and overlap. Results are read back from instance matrices and colours, so the order
 * of the group's children matters: frames are child 0, baskets child 2.
 */
import { Color, Group, type InstancedMesh, Matrix4, Vector3 } from 'three';
import { expect, test } from 'vitest';
import type { Collider } from '../../player/types';
import { inR } from '../frame';
import { WALKS } from '../layout';
import { type Bike, placeBikes } from './bikes';
import { bikePlaces } from './bikes-places';

function parked(list: Bike[], racks: Bike[] = []) {
  const world = new Group();
  const colliders: Collider[] = [];
  const group = placeBikes({ world, colliders, list, racks });
  return { world, colliders, group, meshes: (group?.children ?? []) as InstancedMesh[] };
}

/**
 * Rounded to millimetres, since `toEqual` would reject the floating-point residue of subtracting
 * the edges.
 */
const size = ({ x0, x1, z0, z1 }: Collider) => [x1 - x0, z1 - z0].map((v) => Number(v.toFixed(3)));

test('bicycles block their length the way they are turned, stands a spot', () => {
  const { colliders } = parked(
    [
      { x: 1, z: 2 },
      { x: 5, z: 2, ry: Math.PI / 2 },
    ],
    [{ x: 8, z: 8 }],
  );
  // A quarter turn makes the cosine 0, which swaps the half sizes: 2 * 0.3 along x, 2 * 0.85 along
  // z.
  expect(colliders.map(size)).toEqual([
    [1.7, 0.6],
    [0.6, 1.7],
    [0.2, 0.2],
  ]);
});

test('without bicycles nothing is added, stands neither', () => {
  const { world, colliders, group } = parked([], [{ x: 1, z: 1 }]);
  expect([group, world.children.length, colliders.length]).toEqual([null, 0, 0]);
});

test('only bicycles with a basket have one', () => {
  const some = parked([
    { x: 1, z: 2 },
    { x: 5, z: 2, basket: true },
  ]).meshes[2];
  const at = new Matrix4();
  some.getMatrixAt(0, at);
  // Element 12 is the x of the translation: the one basket sits on the second bicycle, at 5.
  expect([some.count, at.elements[12]]).toEqual([1, 5]);
  // The mesh exists even without baskets, holding one spare matrix; only its count of 0 keeps that
  // from being drawn.
  expect(parked([{ x: 1, z: 2 }]).meshes[2].count).toBe(0);
});

test('a bicycle is turned first and then rolls about its own length', () => {
  const [frame] = parked([{ x: 0, z: 0, ry: Math.PI / 2, lean: 0.2 }]).meshes;
  const at = new Matrix4();
  frame.getMatrixAt(0, at);
  const front = new Vector3(1, 0, 0).applyMatrix4(at);
  const saddle = new Vector3(0, 1, 0).applyMatrix4(at);
  expect(front.z).toBeCloseTo(-1);
  // Rolling before turning would leave this at 0 and tip the saddle along z instead.
  expect(saddle.x).toBeCloseTo(Math.sin(0.2));
});

test('the city has the same bicycles in every game, in the same colours', () => {
  const { list, racks } = bikePlaces();
  expect(list[0]).toMatchObject({ z: 10.4, ry: 0, lean: 0.05, basket: false });
  expect(list[0].x).toBeCloseTo(-31.264, 3);
  expect(racks).toHaveLength(18);
  const colors = () => Array.from(parked(list).meshes[0].instanceColor?.array ?? []);
  expect(colors()).toEqual(colors());
  // Three floats a bicycle, so the i-th colour starts at 3 * i.
  expect(new Set(list.map((_, i) => new Color().fromArray(colors(), 3 * i).getHex())).size).toBeGreaterThan(
    5,
  );
});

test('they stand on the ground under them, and lean on their railing', () => {
  for (const { x, z, y, ry = 0, lean = 0 } of bikePlaces().list) {
    expect(y ?? 0, `${x}, ${z}`).toBe(WALKS.some((r) => inR(r, x, z)) ? 0.12 : 0);
    // Sine of heading times sine of lean is how far the top shifts along x.
    if (x < 39 || x > 49) continue;
    // The top goes towards the water.
    expect(Math.sign(Math.sin(ry) * Math.sin(lean))).toBe(x < 43 ? 1 : -1);
  }
});

test('none stands in another one', () => {
  const { list } = bikePlaces();
  for (const [i, a] of list.entries()) {
    const alongX = Math.abs(Math.cos(a.ry ?? 0)) > 0.5;
    for (const b of list.slice(0, i)) {
      const [dx, dz] = [Math.abs(a.x - b.x), Math.abs(a.z - b.z)];
      const [along, beside] = alongX ? [dx, dz] : [dz, dx];
      // Along their length 1.8 clears the 1.7 that one blocks; side by side, 0.3 is enough
      // although their colliders then overlap.
      expect(along > 1.8 || beside > 0.3, `${a.x}, ${a.z}`).toBe(true);
    }
  }
});
