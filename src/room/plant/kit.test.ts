/*
 * Checks the axes and matrices that place a plant's parts, and the outline of a leaflet.
 */
import { Vector3 } from 'three';
import { expect, it } from 'vitest';
import { basis, frame, leafHW } from './kit';

it.each([
  [new Vector3(0, 1, 0), 0],
  [new Vector3(0, -1, 0), 1],
  [new Vector3(1, 0, 0), 0],
  [new Vector3(0.3, 0.9, -0.2).normalize(), 2.5],
])('frame(%o, %d) is a right-handed set of unit axes', (Y, turn) => {
  const [X, Z] = frame(Y, turn);
  expect(X.length()).toBeCloseTo(1);
  expect(X.dot(Y)).toBeCloseTo(0);
  expect(X.clone().cross(Y).distanceTo(Z)).toBeCloseTo(0);
  // `angleTo` gives 0 to π, so a turn in the table must stay within that.
  expect(X.angleTo(frame(Y)[0])).toBeCloseTo(turn);
});

it('basis puts scaled axes and the point into one matrix', () => {
  const m = basis(
    { x: 7, y: 8, z: 9 },
    new Vector3(1, 0, 0),
    new Vector3(0, 0, 1),
    new Vector3(0, -1, 0),
    2,
    3,
    4,
  );
  // Columns come one after the other: X times 2, Y times 3, Z times 4, then the point. `toEqual`
  // tells -0 from 0, hence the `|| 0`.
  expect(m.elements.map((v) => v || 0)).toEqual([2, 0, 0, 0, 0, 0, 3, 0, 0, -4, 0, 0, 7, 8, 9, 1]);
});

it('a leaflet is pointed at both ends, widest below the middle, and has teeth', () => {
  expect(leafHW(0)).toBeCloseTo(0);
  expect(leafHW(1)).toBeCloseTo(0);
  expect(leafHW(0.4)).toBeGreaterThan(leafHW(0.7));
  // A tooth ends at every fifteenth of the length.
  for (let k = 4; k < 12; k++) expect(leafHW(k / 15 - 0.002)).toBeGreaterThan(leafHW(k / 15 + 0.002) + 0.03);
});
