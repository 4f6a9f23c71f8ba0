// A nail is a small plate of its own on the tip of a digit, so that its edge stays crisp.
import { skinAt } from './digit-net';
import { digitFields } from './digit-shape';
import { normalAt } from './field';
import { type Influence, type Mesh, triangulate } from './mesh';
import { Net } from './net';
import { boneIndex, digits } from './skeleton';
import { add, along, scale, unit, type Vec } from './vec';

// From the root to the free edge: place on the digit, half the opening angle in degrees,
// millimetres over the skin, how far the surface looks ahead.
const ROWS = [
  [2.38, 34, -0.3, -1.2],
  [2.44, 41, 0.5, -0.3],
  [2.7, 50, 0.6, 0],
  [2.98, 48, 0.7, 0.1],
  [3.07, 42, 0.7, 0.8],
  [3.09, 40, -0.5, 2],
];
// Across: side, and how far the surface looks to the thumb's side.
const COLUMNS = [
  [-1, 1.6],
  [-0.86, 0.5],
  [0, 0],
  [0.86, -0.5],
  [1, -1.6],
];

export function makeNail(digit: number): Mesh {
  const { x, y, z } = digits[digit][2];
  const net = new Net();
  const normals: Vec[] = [];
  const rows = ROWS.map(([place, opening, height, ahead], r) =>
    COLUMNS.map(([side, lean]) => {
      const curved = r < 2 ? 0.07 * (1 - side * side) : 0;
      const skin = skinAt(digit, place - curved, 90 + side * opening);
      const sunk = Math.abs(side) === 1 ? -0.5 : height;
      normals.push(unit(add(scale(z, -1), add(scale(x, lean), scale(y, ahead)))));
      return net.add(along(skin, normalAt(digitFields[digit], skin), Math.min(sunk, height)));
    }),
  );
  for (let r = 1; r < rows.length; r++)
    net.band(rows[r - 1], rows[r], (i, row) => [i / 3000, (r + row) / 3000], false);
  const bone: Influence = [boneIndex(`finger${digit + 1}-3`), 1];
  const influences = net.points.map(() => [bone]);
  return triangulate(net, normals, influences);
}
