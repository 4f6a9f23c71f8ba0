import { axes, cross, dot, subtract, type Vec3 } from '../../kit/vector';

export type Triangle = readonly [Vec3, Vec3, Vec3];

/** A triangle as the rays want it: one corner, and the ways from there to the others. */
interface Target {
  corner: Vec3;
  ab: Vec3;
  ac: Vec3;
}

interface Branch {
  low: Vec3;
  high: Vec3;
  targets?: readonly Target[];
  branches?: readonly [Branch, Branch];
}

const LEAF = 4;

/** Sorts triangles into boxes within boxes, so that a ray meets few of them. */
export function tree(triangles: readonly Triangle[]): Branch {
  const points = triangles.flat();
  const low = extreme(points, Math.min);
  const high = extreme(points, Math.max);
  if (triangles.length <= LEAF) {
    return {
      low,
      high,
      targets: triangles.map(([a, b, c]) => ({ corner: a, ab: subtract(b, a), ac: subtract(c, a) })),
    };
  }
  const size = subtract(high, low);
  const axis = size.indexOf(Math.max(...size));
  const middle = (t: Triangle) => t[0][axis] + t[1][axis] + t[2][axis];
  const sorted = triangles.toSorted((a, b) => middle(a) - middle(b));
  const half = sorted.length >> 1;
  return { low, high, branches: [tree(sorted.slice(0, half)), tree(sorted.slice(half))] };
}

const extreme = (points: readonly Vec3[], pick: (a: number, b: number) => number) =>
  points.reduce((a, b) => axes((i) => pick(a[i], b[i])));

/** The distance to the first triangle that the ray meets within its reach, else the reach. */
export function meet({ low, high, targets, branches }: Branch, from: Vec3, ray: Vec3, reach: number): number {
  let enter = 0;
  let leave = reach;
  for (let i = 0; i < 3; i++) {
    const a = (low[i] - from[i]) / ray[i];
    const b = (high[i] - from[i]) / ray[i];
    enter = Math.max(enter, Math.min(a, b));
    leave = Math.min(leave, Math.max(a, b));
  }
  if (enter > leave + 1e-9) return reach;
  if (branches) return meet(branches[1], from, ray, meet(branches[0], from, ray, reach));
  let near = reach;
  for (const target of targets ?? []) near = Math.min(near, hit(target, from, ray));
  return near;
}

function hit({ corner, ab, ac }: Target, from: Vec3, ray: Vec3): number {
  const across = cross(ray, ac);
  const scale = dot(ab, across);
  if (Math.abs(scale) < 1e-14) return Infinity;
  const way = subtract(from, corner);
  const u = dot(way, across) / scale;
  if (u < 0 || u > 1) return Infinity;
  const turned = cross(way, ab);
  const v = dot(ray, turned) / scale;
  if (v < 0 || u + v > 1) return Infinity;
  const distance = dot(ac, turned) / scale;
  return distance > 0 ? distance : Infinity;
}
