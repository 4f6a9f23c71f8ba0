import { radians, type Vec2 } from '../../kit/vector';

export const rectangle = (left: number, bottom: number, right: number, top: number): Vec2[] => [
  [left, bottom],
  [right, bottom],
  [right, top],
  [left, top],
];

/** Part of a circle, counter-clockwise; a whole one unless told otherwise. */
export const arc = (x: number, y: number, radius: number, segments: number, from = 0, to = 360): Vec2[] =>
  Array.from({ length: to - from < 360 ? segments + 1 : segments }, (_, i) => {
    const angle = radians(from + ((to - from) / segments) * i);
    return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)];
  });

/** Cuts every corner of an outline round. */
export function rounded(outline: readonly Vec2[], radius: number, steps = 2): Vec2[] {
  return outline.flatMap((p, i) => {
    const before = towards(p, outline[(i + outline.length - 1) % outline.length], radius);
    const after = towards(p, outline[(i + 1) % outline.length], radius);
    return Array.from({ length: steps + 1 }, (_, k): Vec2 => {
      const t = k / steps;
      const curve = (axis: 0 | 1) =>
        (1 - t) ** 2 * before[axis] + 2 * t * (1 - t) * p[axis] + t ** 2 * after[axis];
      return [curve(0), curve(1)];
    });
  });
}

const distance = (p: Vec2, q: Vec2) => Math.hypot(q[0] - p[0], q[1] - p[1]);

function towards(from: Vec2, to: Vec2, way: number): Vec2 {
  const share = Math.min(0.45, way / distance(from, to));
  return [from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share];
}

export const flipped = (outline: readonly Vec2[]): Vec2[] => outline.map(([x, y]): Vec2 => [-x, y]).reverse();

/** The outline moved inwards by the given distance. */
export function shrink(outline: readonly Vec2[], inset: number): Vec2[] {
  return outline.map((p, i) => {
    const before = outline[(i + outline.length - 1) % outline.length];
    const after = outline[(i + 1) % outline.length];
    const a = inwards(before, p);
    const b = inwards(p, after);
    const fit = inset / Math.max(0.3, 1 + a[0] * b[0] + a[1] * b[1]);
    return [p[0] + (a[0] + b[0]) * fit, p[1] + (a[1] + b[1]) * fit];
  });
}

function inwards(from: Vec2, to: Vec2): Vec2 {
  const size = distance(from, to) || 1;
  return [(from[1] - to[1]) / size, (to[0] - from[0]) / size];
}

/** Positive when the points go around counter-clockwise. */
export const area = (points: readonly Vec2[]) =>
  points.reduce((sum, [x, y], i) => {
    const [nextX, nextY] = points[(i + 1) % points.length];
    return sum + x * nextY - nextX * y;
  }, 0) / 2;

type Bounds = readonly [left: number, bottom: number, right: number, top: number];

export function bounds(points: readonly Vec2[]): Bounds {
  const xs = points.map((p) => p[0]);
  const ys = points.map((p) => p[1]);
  return [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)];
}

export const overlap = (a: Bounds, b: Bounds) => a[0] < b[2] && b[0] < a[2] && a[1] < b[3] && b[1] < a[3];

/** Whether the line from p to q runs along the outline. */
export const onOutline = (outline: readonly Vec2[], p: Vec2, q: Vec2) =>
  outline.some((a, i) => {
    const b = outline[(i + 1) % outline.length];
    const detour = (point: Vec2) => distance(a, point) + distance(point, b) - distance(a, b);
    return detour(p) < 1e-7 && detour(q) < 1e-7;
  });
