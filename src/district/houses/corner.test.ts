/*
 * Builds the corner house and its mirror image into one group and compares them: colours, bounding
 * boxes and the points where boards hang. Both stand at the same corner, so one must reach towards
 * smaller z and the other towards larger z.
 */
import { Box3, Group, type Mesh, type MeshStandardMaterial } from 'three';
import { expect, test } from 'vitest';
import type { LitMaterial } from '../types';
import { buildCorner, CORNER } from './corner';

const colorsOf = (root: Group) =>
  root.children.map((m) => `#${((m as Mesh).material as MeshStandardMaterial).color.getHexString()}`);

test('the building and its mirror image', () => {
  const world = new Group();
  const lit: LitMaterial[] = [];
  const drawn = buildCorner({ world, x0: 10, z0: 5, lit });
  const mirrored = buildCorner({ world, x0: 10, z0: 5, fz: -1, lit });
  expect(lit).toHaveLength(2);
  expect(lit[0]).not.toBe(lit[1]);
  expect(drawn.root.children.length).toBeLessThanOrEqual(15);
  expect(colorsOf(drawn.root)).toContain('#2f6b4f');
  expect(colorsOf(mirrored.root)).toContain('#8c2f2c');

  const { min, max } = new Box3().setFromObject(drawn.root);
  const image = new Box3().setFromObject(mirrored.root);
  expect(max.x).toBeCloseTo(10 + CORNER.W, 1);
  expect(min.z).toBeCloseTo(5 - CORNER.D, 1);
  expect(image.min.x).toBeCloseTo(min.x);
  expect(image.max.z).toBeCloseTo(5 + CORNER.D, 1);

  expect(drawn.signs.street).toMatchObject({ x: 17.35, y: 3.98, z: 5.13, ry: 0 });
  expect(drawn.signs.canal).toMatchObject({ x: 9.87, ry: -Math.PI / 2 });
  // The board hangs 7.85 along the canal's front from the corner: 5 - 7.85 = -2.85 as drawn, 5 +
  // 7.85 = 12.85 in the mirror image.
  expect(drawn.signs.canal.z).toBeCloseTo(-2.85);
  expect(mirrored.signs.street).toMatchObject({ z: 4.87, ry: Math.PI });
  expect(mirrored.signs.canal.z).toBeCloseTo(12.85);
});
