import { expect, test } from 'vitest';
import type { XYZ } from '../../core/types';
import { cartonSize } from '../goods/cartons';
import type { Footprint } from '../types';
import { dropSpot, INDOORS, PAVEMENT, type Standing } from './drop';
import { around } from './poses';

/** Leaves cartons one after the other among what stands there; "w" is a wide one. */
function deliver(kinds: string, standing: readonly Standing[] = [], places = PAVEMENT): XYZ[] {
  const all = [...standing];
  return [...kinds].map((kind) => {
    const wide = kind === 'w';
    const p = dropSpot(all, places, wide);
    all.push(carton(p, wide));
    return p;
  });
}

function carton([x, y, z]: XYZ, wide = false): Standing {
  const size = cartonSize(wide);
  return { ...around(x, z, size), y0: y, y1: y + size.h, carries: true };
}

const wardrobe = (x: number, z: number, y = 0.12): Standing => ({
  ...around(x, z, { w: 0.5, d: 0.5 }),
  y0: y,
  y1: y + 1.9,
  carries: false,
});

const within = (a: Footprint, b: Footprint) =>
  Math.min(a.x1, b.x1) - Math.max(a.x0, b.x0) > 0.011 &&
  Math.min(a.z1, b.z1) - Math.max(a.z0, b.z0) > 0.011 &&
  Math.min(a.y1, b.y1) - Math.max(a.y0, b.y0) > 0.011;

test('eight places on one level after the other, and beside them when they are as high as the eyes', () => {
  const places = deliver('c'.repeat(49));
  expect(places.slice(0, 8)).toEqual(PAVEMENT.spots.map(([x, z]) => [x, 0.12, z]));
  expect(places[8]).toEqual([1.6, 0.46, 15]);
  expect(places[23]).toEqual([3.1, 0.8, 15.5]);
  expect(places[24]).toEqual([1.6, 1.14, 15]);
  expect(places[25]).toEqual([2.1, 1.14, 15]);
  expect(places[47]).toEqual([3.1, 1.82, 15.5]);
  expect(places[48]).toEqual([3.6, 0.12, 15]);
});

test('a lamp takes two neighbouring places', () => {
  expect(deliver('cwc')).toEqual([
    [1.6, 0.12, 15],
    [2.35, 0.12, 15],
    [3.1, 0.12, 15],
  ]);
});

test('without two free places on the ground a lamp lies on the first carton, and hangs nowhere', () => {
  expect(deliver('ccccccccw')[8]).toEqual([1.85, 0.46, 15]);
  // Nor does a carton hang over a lamp.
  expect(deliver('wwwwcccccc')[9][1]).toBeCloseTo(0.12 + 0.2108, 3);
});

test.each([
  ['cartons', 'c'.repeat(400), []],
  ['lamps', 'w'.repeat(200), []],
  ['both', 'wccwcwwccc'.repeat(30), []],
  ['both among furniture', 'wccwcwwccc'.repeat(20), PAVEMENT.spots.map(([x, z]) => wardrobe(x + 0.1, z))],
  [
    'both where furniture stands everywhere',
    'ccwcw'.repeat(10),
    [...PAVEMENT.spots, ...PAVEMENT.more].map(([x, z]) => wardrobe(x, z)),
  ],
])('%s without end: none inside another, and each on something', (_, kinds, standing) => {
  const all: Standing[] = [...standing];
  deliver(kinds, standing).forEach((p, i) => {
    const one = carton(p, kinds[i] === 'w');
    expect(all.filter((other) => within(one, other))).toEqual([]);
    const touches = all.some((o) => within({ ...one, y0: one.y0 - 0.03 }, o));
    expect(touches || p[1] === 0.12, `${p}`).toBe(true);
    all.push(one);
  });
});

test('no carton is left in a piece of furniture, nor hangs by an edge', () => {
  expect(dropSpot([wardrobe(-1.5, 3.6, 0)], INDOORS, false)).toEqual([-0.95, 0, 3.62]);
  // One was pushed halfway to the next place, and the others are taken.
  const [first, ...others] = PAVEMENT.spots.map(([x, z]) => carton([x, 0.12, z]));
  const pushed = { ...first, x0: first.x0 - 0.4, x1: first.x1 - 0.4 };
  expect(dropSpot([pushed, ...others], PAVEMENT, false)).toEqual([2.1, 0.46, 15]);
});
