// Vectors in millimetres, and places with axes of their own.
import { clamp, lerp, smooth } from '../kit/numbers';
import {
  add,
  cross,
  distance,
  dot,
  length,
  scale,
  subtract as sub,
  unit,
  type Vec3 as Vec,
} from '../kit/vector';

export { add, clamp, cross, distance, dot, length, lerp, scale, smooth, sub, unit, type Vec };

export const along = (from: Vec, direction: Vec, way: number): Vec => add(from, scale(direction, way));
export const between = (a: Vec, b: Vec, t: number): Vec => along(a, sub(b, a), t);

export const mean = (...points: Vec[]): Vec => scale(points.reduce(add), 1 / points.length);

/** A place with three axes at right angles; what is measured in it moves along when it is turned. */
export interface Frame {
  at: Vec;
  x: Vec;
  y: Vec;
  z: Vec;
}

/** The frame at `at` whose y is `forward` and whose z is as close to `inside` as it can be. */
export function frame(at: Vec, forward: Vec, inside: Vec): Frame {
  const y = unit(forward);
  const x = unit(cross(y, inside));
  return { at, x, y, z: cross(x, y) };
}

export const toWorld = (f: Frame, [x, y, z]: Vec): Vec =>
  add(f.at, add(add(scale(f.x, x), scale(f.y, y)), scale(f.z, z)));

export function toLocal(f: Frame, p: Vec): Vec {
  const d = sub(p, f.at);
  return [dot(d, f.x), dot(d, f.y), dot(d, f.z)];
}
