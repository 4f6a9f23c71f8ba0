// The edges of the pavements: where they border on a road there are kerb stones and a gutter of setts, rounded at the
// corners; elsewhere the slabs just end.
import type { Point, Side } from './area';
import type { WayPoint } from './faces';

/** Width of the kerb stones. */
export const KERB = 0.16;

/** Radius of a corner, and the pieces of its arc; a wide one has twice as many. */
export type Radius = (x: number, z: number) => number;
const ARC = 6;

export interface Edges {
  /** The slabs' outline without the kerb stones. */
  paved: Point[];
  /** Ways along the kerb's outer edge, the road on their right. */
  kerbs: WayPoint[][];
  /** Ways where the slabs end without a kerb. */
  plain: WayPoint[][];
  /** Squares of road that rounded corners lay open: x0, x1, z0, z1. */
  bare: [number, number, number, number][];
}

/** Takes one loop of an outline whose sides know whether a road lies beyond them. */
export function edgesOf(loop: readonly Side[], radius: Radius): Edges {
  const paved: Point[] = [];
  const kerbs: WayPoint[][] = [];
  const plain: WayPoint[][] = [];
  const bare: Edges['bare'] = [];
  let way: WayPoint[] = [];
  // Begins where a kerb does, so that none is cut in two.
  const start = Math.max(
    0,
    loop.findIndex((side, i) => side.beyond && !loop.at(i - 1)?.beyond),
  );
  for (let i = 0; i < loop.length; i++) {
    const side = loop[(start + i) % loop.length];
    const before = loop[(start + i - 1 + loop.length) % loop.length];
    const [x, z] = side.a;
    const left = before.out[0] * side.out[1] - before.out[1] * side.out[0] > 0;
    const inner = (p: WayPoint): Point => [p.x - KERB * p.rx, p.z - KERB * p.rz];
    if (side.beyond && before.beyond) {
      const arc = corner(x, z, before.out, side.out, left ? 1 : -1, radius(x, z));
      way.push(...arc);
      paved.push(...arc.map(inner));
      if (left) {
        const r = radius(x, z);
        const [cx, cz] = [x - r * (before.out[0] + side.out[0]), z - r * (before.out[1] + side.out[1])];
        bare.push([Math.min(x, cx), Math.max(x, cx), Math.min(z, cz), Math.max(z, cz)]);
      }
    } else if (side.beyond || before.beyond) {
      const end: WayPoint = { x, z, ...right(side.beyond ? side.out : before.out) };
      // Round a corner to the left the slabs go on from the kerb's inner edge.
      if (side.beyond) paved.push(...(left ? [inner(end)] : [[x, z] as Point, inner(end)]));
      else paved.push(...(left ? [inner(end)] : [inner(end), [x, z] as Point]));
      way.push(end);
      if (!side.beyond) {
        kerbs.push(way);
        way = [];
      }
    } else paved.push([x, z]);
    if (!side.beyond) plain.push([side.a, side.b].map(([px, pz]) => ({ x: px, z: pz, ...right(side.out) })));
  }
  // A kerb all round has no end.
  if (way.length) kerbs.push([...way, way[0]]);
  return { paved, kerbs, plain, bare };
}

const right = ([rx, rz]: Point) => ({ rx, rz });

/** An arc between two sides at right angles; `turn` is 1 round a corner of the pavement, -1 round one of the road. */
function corner(x: number, z: number, from: Point, to: Point, turn: 1 | -1, r: number): WayPoint[] {
  const cx = x - turn * r * (from[0] + to[0]);
  const cz = z - turn * r * (from[1] + to[1]);
  const pieces = r > 2 ? 2 * ARC : ARC;
  return Array.from({ length: pieces + 1 }, (_, i) => {
    const a = (i / pieces) * (Math.PI / 2);
    const rx = from[0] * Math.cos(a) + to[0] * Math.sin(a);
    const rz = from[1] * Math.cos(a) + to[1] * Math.sin(a);
    return { x: cx + turn * r * rx, z: cz + turn * r * rz, rx, rz };
  });
}
