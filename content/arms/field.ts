// Solid shapes as distance fields: how far a point lies from the surface, negative inside.
import { add, clamp, dot, type Frame, length, lerp, scale, sub, toLocal, unit, type Vec } from './vec';

export type Field = (p: Vec) => number;

/** Joins two distances; within `soft` of each other the shapes flow together. */
export function join(a: number, b: number, soft: number) {
  const h = Math.max(0, soft - Math.abs(a - b));
  return Math.min(a, b) - (h * h) / (4 * soft);
}
export const cut = (body: number, tool: number, soft: number) => -join(-body, tool, soft);

/** A rounded stick that may grow thinner from one end to the other. */
export function cord(from: Vec, to: Vec, start: number, end = start): Field {
  const way = sub(to, from);
  const size = dot(way, way);
  return (p) => {
    const d = sub(p, from);
    const t = clamp(dot(d, way) / size);
    return length(sub(d, scale(way, t))) - lerp(start, end, t);
  };
}

function ellipsoid([x, y, z]: Vec, [a, b, c]: Vec) {
  const k = Math.hypot(x / a, y / b, z / c);
  if (k < 1e-3) return -Math.min(a, b, c);
  return (k * (k - 1)) / Math.hypot(x / a / a, y / b / b, z / c / c);
}

export const egg =
  (at: Frame, radii: Vec): Field =>
  (p) =>
    ellipsoid(toLocal(at, p), radii);

/** Half the width, then how far it reaches to the back (-z) and to the front (+z). */
export type Slice = Vec;

/** A limb along its frame's y, of oval slices, closed by round ends. */
export function limb(at: Frame, [from, to]: [number, number], slice: (y: number) => Slice): Field {
  return (p) => {
    const [x, y, z] = toLocal(at, p);
    const inside = clamp(y, from, to);
    const [side, back, front] = slice(inside);
    const depth = z < 0 ? back : front;
    return ellipsoid([x, y - inside, z], [side, 0.72 * side, depth]);
  };
}

/** A smooth curve through rows of [position, ...values]. */
export function curve<T extends readonly number[]>(rows: number[][]): (at: number) => T {
  const slope = (i: number, c: number) => {
    const [a, b] = [rows[Math.max(0, i - 1)], rows[Math.min(rows.length - 1, i + 1)]];
    return (b[c] - a[c]) / (b[0] - a[0]);
  };
  return (at) => {
    const next = rows.findIndex((row, i) => i > 0 && at <= row[0]);
    const i = next < 0 ? rows.length - 2 : next - 1;
    const [a, b] = [rows[i], rows[i + 1]];
    const step = b[0] - a[0];
    const t = clamp((at - a[0]) / step);
    const values: readonly number[] = a.slice(1).map((v, k) => {
      const c = k + 1;
      const bend = (1 - t) * slope(i, c) * step - t * slope(i + 1, c) * step;
      return lerp(v, b[c], t * t * (3 - 2 * t)) + t * (1 - t) * bend;
    });
    return values as T;
  };
}

/** Which way the surface looks at (or near) a point. */
export function normalAt(field: Field, p: Vec, reach = 0.7): Vec {
  const slope = (d: Vec) => field(add(p, d)) - field(sub(p, d));
  return unit([slope([reach, 0, 0]), slope([0, reach, 0]), slope([0, 0, reach])]);
}
