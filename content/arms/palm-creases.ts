// The lines of the palm. A crease costs no faces: two neighbouring points are drawn together
// across it, and their surfaces lean towards each other.
import type { Net } from './net';
import { COLUMNS, inPalm } from './palm-net';
import { add, between, scale, sub, unit, type Vec } from './vec';

// Each lies between two neighbouring lines of points: across the palm between a row and the next,
// up the palm between a column and the next. It has faded out at `from` and `to`; where these lie
// beyond the palm, it runs over the edge.
const CREASES = [
  { across: true, line: 11, from: 3, to: 19 },
  { across: true, line: 9, from: -3, to: 11 },
  { across: false, line: 6, from: -1, to: 9 },
];
const DEPTH = 0.45;

/** Folds the palm; returns how far the surface leans over at the points beside the creases. */
export function foldPalm(net: Net, rows: number[][]) {
  const leans = new Map<number, Vec>();

  function fold(a: number, b: number, strength: number) {
    const [pa, pb] = [net.points[a], net.points[b]];
    const lean = scale(unit(sub(pb, pa)), DEPTH * strength);
    net.points[a] = between(pa, pb, 0.3 * strength);
    net.points[b] = between(pb, pa, 0.3 * strength);
    leans.set(a, add(leans.get(a) ?? [0, 0, 0], lean));
    leans.set(b, sub(leans.get(b) ?? [0, 0, 0], lean));
  }

  for (const { across, line, from, to } of CREASES)
    for (let i = Math.max(0, from); i <= Math.min(to, COLUMNS - 1); i++) {
      const strength = Math.min(1, (i - from) / 3, (to - i) / 3);
      if (across) fold(rows[line][inPalm(i)], rows[line + 1][inPalm(i)], strength);
      else fold(rows[i][inPalm(line)], rows[i][inPalm(line + 1)], strength);
    }
  return leans;
}
