// The net over the palm and the back of the hand: rows from the wrist up to the fingers.
import { axisAt, outward, rootPoint } from './digit-net';
import { hand } from './hand-shape';
import { type Corner, type Net, surfaceFrom, TEXTURE } from './net';
import { add, along, between, distance, frame, unit, type Vec } from './vec';

// A row runs around the hand: the thumb's side, 17 columns over the back from the index to the
// little finger, the little finger's side, and the 17 columns back through the palm.
export const COLUMNS = 17;
const ROUND = 2 * COLUMNS + 2;
const LITTLE_SIDE = COLUMNS + 1;
const ROWS = 14;
const onBack = (column: number) => 1 + column;
export const inPalm = (column: number) => ROUND - 1 - column;

// The thumb grows out of a gap in the net, four faces high and two wide.
const GAP = 4;
const inGap = (row: number, i: number) => row >= GAP && row < GAP + 4 && (i === 0 || i === ROUND - 1);

/**
 * Spans the rows evenly between wrist and fingers; they still have to settle on the skin. Until
 * `unrollPalm`, the faces' texture places are just [place in the row, row].
 */
export function layPalm(net: Net) {
  const first = armRing(0);
  const { row: last, webs } = fingerRoots();
  const rows = Array.from({ length: ROWS + 1 }, (_, r) =>
    first.map((p, i) => net.add(between(p, last[i], r / ROWS))),
  );
  for (let r = 0; r < ROWS; r++) net.band(rows[r], rows[r + 1], (i, up) => [i, r + up]);
  net.faces = net.faces.filter((_, i) => !inGap(Math.floor(i / ROUND), i % ROUND));
  return { rows, faces: [...net.faces], webs: webs.map((p) => net.add(p)) };
}

/** Points around the wrist or the forearm. */
export function armRing(y: number, count = ROUND) {
  const axis = frame([0, y, 0], [0, 1, 0], [0, 0, 1]);
  const steps = Array.from({ length: count }, (_, i) => (i * 360) / count);
  return steps.map((degrees) => surfaceFrom(hand, axis.at, outward(axis, degrees)));
}

/** The last row, where the fingers begin, and the points in the webs between them. */
function fingerRoots() {
  const row: Vec[] = [];
  row[0] = rootPoint(1, 0);
  row[LITTLE_SIDE] = rootPoint(4, 6);
  for (let finger = 1; finger <= 4; finger++)
    for (let i = 0; i <= 4; i++) {
      row[onBack((finger - 1) * 4 + i)] = rootPoint(finger, 1 + i);
      row[inPalm((finger - 1) * 4 + i)] = rootPoint(finger, 11 - i);
    }
  const webs = [1, 2, 3].map((finger) => {
    const [a, b] = [axisAt(finger, 0.2), axisAt(finger + 1, 0.2)];
    const from = between(a.at, b.at, 0.5);
    const ahead = unit(add(a.y, b.y));
    const inside = unit(add(a.z, b.z));
    row[onBack(finger * 4)] = surfaceFrom(hand, from, unit(along(ahead, inside, -0.9)));
    row[inPalm(finger * 4)] = surfaceFrom(hand, from, unit(along(ahead, inside, 0.9)));
    return surfaceFrom(hand, from, ahead);
  });
  return { row, webs };
}

/** The ring of points at the root of each digit, thumb first. */
export function digitRoots(rows: number[][], webs: number[]) {
  const side = (i: number, ...steps: number[]) => steps.map((step) => rows[GAP + step][i]);
  const thumb = [
    ...side(inPalm(0), 2, 1, 0),
    ...side(0, 0),
    ...side(onBack(0), 0, 1, 2, 3, 4),
    ...side(0, 4),
    ...side(inPalm(0), 4, 3),
  ];
  const last = rows[ROWS];
  const fingers = [0, 1, 2, 3].map((finger) => {
    const columns = [0, 1, 2, 3, 4].map((i) => finger * 4 + i);
    return [
      webs[finger - 1] ?? last[0],
      ...columns.map((column) => last[onBack(column)]),
      webs[finger] ?? last[LITTLE_SIDE],
      ...columns.reverse().map((column) => last[inPalm(column)]),
    ];
  });
  return [thumb, ...fingers];
}

/** Measures the faces' texture places over the skin, back and palm each from its own middle. */
export function unrollPalm(net: Net, rows: number[][], faces: Corner[][]) {
  const across = rows.map((row) => waysAlong(net, [...row, row[0]]));
  const up = rows[0].map((_, i) =>
    waysAlong(
      net,
      rows.map((row) => row[i]),
    ),
  );
  for (const face of faces) {
    const isPalm = face.some(({ uv }) => uv[0] > LITTLE_SIDE);
    const middle = (isPalm ? inPalm : onBack)(COLUMNS >> 1);
    for (const corner of face) {
      const [i, row] = corner.uv;
      corner.uv = [(across[row][i] - across[row][middle]) / TEXTURE, up[i % ROUND][row] / TEXTURE];
    }
  }
}

/** How far each point of a chain lies from its first. */
function waysAlong(net: Net, chain: number[]) {
  const ways = [0];
  for (let i = 1; i < chain.length; i++)
    ways.push(ways[i - 1] + distance(net.points[chain[i - 1]], net.points[chain[i]]));
  return ways;
}
