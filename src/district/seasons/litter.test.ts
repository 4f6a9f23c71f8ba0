import { Matrix4, PerspectiveCamera, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { seasonInfo } from '../../core/season';
import type { SeasonInfo } from '../../core/types';
import { CANAL } from '../canal';
import { CURB, OFF } from '../frame';
import { groundL } from '../ground';
import type { TreeSlot } from '../types';
import { createFallingLeaves } from './leaves';
import { createLitter } from './litter';

const STREET: TreeSlot = { x: 10, z: 10.5, k: 0, s: 0.85, y: CURB, mr: 2.3 };
const BANK: TreeSlot = { x: 38.6, z: -42, k: 1, s: 1, y: CURB, mr: 3.2 };
const AUTUMN: SeasonInfo = { ...seasonInfo(0), autumn: 0.9, leaves: 0.8, snow: 0 };

function places(trees: TreeSlot[]) {
  const { mesh, show } = createLitter(trees, true, groundL);
  show(1);
  const matrix = new Matrix4();
  return Array.from({ length: mesh.count }, (_, i) => {
    mesh.getMatrixAt(i, matrix);
    return new Vector3().setFromMatrixPosition(matrix);
  });
}

test('fallen leaves lie on the pavement, in the road and on the water, and the same in every game', () => {
  const leaves = places([STREET, BANK]);
  expect(leaves).toHaveLength(2 * 160);
  expect(places([STREET, BANK])).toEqual(leaves);
  const levels = new Set<number>();
  for (const { x, y, z } of leaves) {
    const ground = x > 39.6 ? CANAL.water : groundL(x, z);
    levels.add(ground);
    expect(y).toBeGreaterThan(ground + 0.005);
    expect(y).toBeLessThan(ground + 0.011);
  }
  expect([...levels].sort()).toEqual([CANAL.water, 0, CURB].sort());
});

function leavesNear(x: number, info: SeasonInfo, outdoors = true) {
  const camera = new PerspectiveCamera();
  camera.position.set(x, 1.7, 10 + OFF.z);
  const drifting = createFallingLeaves([STREET], true, groundL);
  let moved = false;
  for (let t = 0; t < 40; t += 0.05) {
    drifting.update(0.05, t, info, outdoors, camera);
    moved ||= drifting.leaves.some((leaf) => leaf.y > 1);
  }
  return { ...drifting, moved };
}

test('leaves fall from trees close by, and come to lie on what is under them', () => {
  const { leaves, mesh, moved } = leavesNear(5, AUTUMN);
  expect(moved).toBe(true);
  expect(mesh.visible).toBe(true);
  const lying = leaves.filter((leaf) => leaf.rest > 0 && leaf.y > -5);
  expect(lying.length).toBeGreaterThan(0);
  for (const { x, y, z } of lying) expect(y).toBeCloseTo(groundL(x, z) + 0.005, 2);
  expect(leavesNear(60, AUTUMN).moved).toBe(false);
});

test.each([
  ['indoors', AUTUMN, false],
  ['in snow', { ...AUTUMN, snow: 0.2 }, true],
  ['from bare trees', { ...AUTUMN, leaves: 0.05 }, true],
  ['in summer', { ...AUTUMN, autumn: 0.3 }, true],
])('none falls %s', (_, info, outdoors) => {
  const { mesh, moved } = leavesNear(5, info, outdoors);
  expect(mesh.visible).toBe(false);
  expect(moved).toBe(false);
});
