/*
 * Pins the room's geometry to literal numbers: the shared constant is compared place by place, two
 * calls of the factory show that callers do not disturb each other, and soil heights follow from
 * the pot.
 */
import { expect, test } from 'vitest';
import { LAYOUT, layout, soilHeight } from './layout';

test('three places with four pots each, 0.3 m off their lamp', () => {
  expect(LAYOUT.zones.map((z) => [z.id, z.name, z.lampSlots.length])).toEqual([
    [0, 'Pokój', 0],
    [1, 'Miejsce 1', 1],
    [2, 'Miejsce 2', 1],
    [3, 'Miejsce 3', 1],
  ]);
  expect(LAYOUT.spots).toHaveLength(12);
  LAYOUT.spots.forEach((spot, i) => {
    expect(spot.id).toBe(i);
    expect(spot.label).toBe(`M${spot.zone}.${(i % 4) + 1}`);
    const lamp = LAYOUT.zones[spot.zone].lampSlots[spot.lamp];
    expect(Math.abs(spot.pos.x - lamp.x)).toBeCloseTo(0.3);
    expect(Math.abs(spot.pos.z - lamp.z)).toBeCloseTo(0.3);
  });
  // Back left, back right, front left, front right.
  expect(LAYOUT.spots.slice(4, 8).map(({ pos }) => [pos.x, pos.z])).toEqual([
    [-1.5, -3.45],
    [-0.9, -3.45],
    [-1.5, -2.85],
    [-0.9, -2.85],
  ]);
});

test('every caller gets a layout of its own', () => {
  // This copy is spoilt and dropped; with shared positions the next call would return 99 instead
  // of −3.6 − 0.3 = −3.9.
  layout().spots[0].pos.x = 99;
  expect(layout().spots[0].pos.x).toBe(-3.9);
});

test.each([
  [null, 0.24],
  ['plastic', 0.24],
  ['fabric', 0.266],
  ['airpot', 0.293],
  ['ceramic', 0.316],
])('the soil in a %s pot lies at %f m', (pot, height) => {
  // No pot counts as 11 litres, so the cube root of 11 / 11 leaves 0.24.
  expect(soilHeight(pot)).toBeCloseTo(height, 3);
});
