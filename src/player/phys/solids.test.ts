/*
 * Checks how walls and ground are cut into boxes, without a physics world. `wallParts` gets plain
 * rectangles as plates, `levels` gets a height function, and the tests compare the pieces that
 * come back. Areas and counts are compared where the exact cuts don't matter.
 */
import { expect, test } from 'vitest';
import { levels, wallParts } from './solids';

const plate = (x0: number, x1: number, z0: number, z1: number, y: number) => ({ x0, x1, z0, z1, y });
const wall = { x0: 0, x1: 3, z0: 0, z1: 0.6 };

test('a wall ends where things can be set down on it, and only there', () => {
  // A wall without `y1` gets a top of 30, which is shown as 'sky' here.
  const tops = (plates: Parameters<typeof wallParts>[1]) =>
    wallParts(wall, plates).map(({ x0, x1, top }) => [x0, x1, top > 10 ? 'sky' : top]);

  expect(tops([])).toEqual([[0, 3, 'sky']]);
  expect(tops([plate(5, 6, 0, 1, 1)])).toEqual([[0, 3, 'sky']]);
  // A counter whose plate is a little smaller than itself.
  expect(tops([plate(0.05, 2.95, 0.05, 0.55, 1.05)])).toEqual([[0, 3, 1.05]]);
  // Shelves are open above the lowest board.
  expect(tops([0.1, 0.6, 1.1].map((y) => plate(0, 3, 0.1, 0.5, y)))).toEqual([[0, 3, 0.1]]);
  // A table at one end of a rack.
  expect(tops([plate(0.1, 0.7, 0.1, 0.5, 0.75)])).toEqual([
    [0, 0.7, 0.75],
    [0.7, 3, 'sky'],
  ]);
});

test('the ground is cut along its kerbs', () => {
  const road = (x: number, z: number) => (x > 1.37 && x < 4.52 && z > -2 ? 0 : 0.12);
  const parts = levels({ x0: -6, x1: 6, z0: -6, z1: 6 }, road);
  expect(parts.length).toBeLessThan(12);
  const area = (list: typeof parts) => list.reduce((sum, p) => sum + (p.x1 - p.x0) * (p.z1 - p.z0), 0);
  expect(area(parts)).toBeCloseTo(144);
  // The road is 3.15 m by 8 m; a step is found only to about a centimetre, hence the coarse
  // comparison.
  expect(area(parts.filter(({ y }) => y === 0))).toBeCloseTo(3.15 * 8, 0);

  const roof = levels({ x0: -6, x1: 6, z0: -6, z1: 6 }, (x) => (x < 0 ? 2.7 : null));
  expect(area(roof)).toBeCloseTo(72, 0);
  // A slope becomes steps that follow it.
  const stairs = levels({ x0: 0, x1: 3, z0: 0, z1: 3 }, (x) => -x);
  // No step is narrower than 0.1 m, so 3 m give about 30 at most.
  expect(stairs.length).toBeLessThan(40);
  for (const { x0, x1, y } of stairs) expect(Math.abs(y + (x0 + x1) / 2)).toBeLessThan(0.11);
});
