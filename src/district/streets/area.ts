// Overlapping rectangles on the ground as one area: its cells, and its outline.
import type { Rect } from '../types';

export type Point = readonly [x: number, z: number];

/** A straight piece of an outline, from a to b with the area on its left (x to the right, z up). */
export interface Side {
  a: Point;
  b: Point;
  /** Unit vector out of the area. */
  out: Point;
  /** What the caller's question answered about the ground beyond it. */
  beyond: boolean;
}

/** The area covered by any of `add` and by none of `cut`. */
export function createArea(add: readonly Rect[], cut: readonly Rect[] = [], others: readonly Rect[] = []) {
  // Between two neighbouring lines nothing changes. The lines of `others` let `outline` ask about those.
  const all = [...add, ...cut, ...others];
  const xs = lines(all.flatMap((r) => r.slice(0, 2)));
  const zs = lines(all.flatMap((r) => r.slice(2)));
  const middle = (values: number[], i: number) => (values[i] + values[i + 1]) / 2;
  const within = (rects: readonly Rect[], x: number, z: number) =>
    rects.some(([x0, x1, z0, z1]) => x > x0 && x < x1 && z > z0 && z < z1);
  const covered = xs.map((_, i) =>
    zs.map((_, j) => {
      const [x, z] = [middle(xs, i), middle(zs, j)];
      return within(add, x, z) && !within(cut, x, z);
    }),
  );
  const has = (i: number, j: number) => covered[i]?.[j] ?? false;

  /** The area as rectangles that do not overlap; neighbours share whole edges. */
  function cells(): Rect[] {
    const out: Rect[] = [];
    for (let i = 0; i < xs.length - 1; i++)
      for (let j = 0; j < zs.length - 1; j++) if (has(i, j)) out.push([xs[i], xs[i + 1], zs[j], zs[j + 1]]);
    return out;
  }

  /** Closed loops of sides: outer edges turn left, holes turn right. Asks `question` about a point beyond each side. */
  function outline(question: (x: number, z: number) => boolean): Side[][] {
    const open = new Map<string, Side>();
    const side = (a: Point, b: Point, out: Point) => {
      const x = (a[0] + b[0]) / 2 + out[0] * 0.01;
      const z = (a[1] + b[1]) / 2 + out[1] * 0.01;
      open.set(String(a), { a, b, out, beyond: question(x, z) });
    };
    for (let i = 0; i < xs.length - 1; i++) {
      for (let j = 0; j < zs.length - 1; j++) {
        if (!has(i, j)) continue;
        const [x0, x1, z0, z1] = [xs[i], xs[i + 1], zs[j], zs[j + 1]];
        if (!has(i, j - 1)) side([x0, z0], [x1, z0], [0, -1]);
        if (!has(i + 1, j)) side([x1, z0], [x1, z1], [1, 0]);
        if (!has(i, j + 1)) side([x1, z1], [x0, z1], [0, 1]);
        if (!has(i - 1, j)) side([x0, z1], [x0, z0], [-1, 0]);
      }
    }
    const loops: Side[][] = [];
    for (const first of open.values()) {
      const loop: Side[] = [];
      for (let s: Side | undefined = first; s && open.delete(String(s.a)); s = open.get(String(s.b)))
        loop.push(s);
      if (loop.length) loops.push(joined(loop));
    }
    return loops;
  }

  return { cells, outline };
}

const lines = (values: number[]) => [...new Set(values)].sort((a, b) => a - b);

/** Straight neighbours of one kind become one side. */
function joined(loop: Side[]): Side[] {
  const same = (a: Side, b: Side) => a.beyond === b.beyond && a.out[0] === b.out[0] && a.out[1] === b.out[1];
  const start = loop.findIndex((s, i) => !same(loop.at(i - 1) ?? s, s));
  const out: Side[] = [];
  for (let i = 0; i < loop.length; i++) {
    const s = loop[(start + i) % loop.length];
    const last = out.at(-1);
    if (last && same(last, s)) last.b = s.b;
    else out.push({ ...s });
  }
  return out;
}
