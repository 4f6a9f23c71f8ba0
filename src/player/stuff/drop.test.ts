import { expect, test } from 'vitest';
import type { BoxRecord, XYZ } from '../../core/types';
import { dropSpot, INDOORS } from './drop';

const PAVEMENT = {
  y: 0.12,
  spots: [15, 15.5].flatMap((z) => [1.6, 2.1, 2.6, 3.1].map((x) => [x, z] as const)),
};

/** Leaves cartons one after the other; "w" is a wide one. */
function deliver(kinds: string): XYZ[] {
  const boxes: BoxRecord[] = [];
  for (const kind of kinds) {
    const wide = kind === 'w';
    const p = dropSpot(boxes, PAVEMENT, wide);
    boxes.push({ id: boxes.length, cat: 'inne', p, ...(wide && { lamp: 'qb' }) });
  }
  return boxes.map(({ p }) => p as XYZ);
}

test('eight places on three levels, and whatever comes later on top of the first', () => {
  const places = deliver('c'.repeat(26));
  expect(places.slice(0, 8).map(([x, y, z]) => [x, y, z])).toEqual(
    PAVEMENT.spots.map(([x, z]) => [x, 0.12, z]),
  );
  expect(places[8]).toEqual([1.6, 0.46, 15]);
  expect(places[23]).toEqual([3.1, 0.8, 15.5]);
  expect(places[24]).toEqual([1.6, 1.14, 15]);
  expect(places[25]).toEqual(places[24]);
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

test('lamps stand side by side and then in stacks, none inside another', () => {
  const all = deliver('w'.repeat(16));
  const crowded = all.filter(([x, y, z], i) =>
    all.some((b, k) => k < i && b[0] === x && b[2] === z && Math.abs(b[1] - y) < 0.21),
  );
  expect(crowded).toEqual([]);
});

test('no carton is left in a piece of furniture', () => {
  const bin = { x0: -1.7, x1: -1.4, z0: 3.45, z1: 3.75 };
  expect(dropSpot([], INDOORS, false, [bin])).toEqual([-0.95, 0, 3.62]);
});
