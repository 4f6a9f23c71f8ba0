/** Vectors in a plane and in space that are never changed in place. */
import { clamp, cross, dot, lerp } from './numbers';

export { clamp, cross, dot, lerp };

export type Vec2 = readonly [number, number];
export type Vec3 = readonly [number, number, number];

export const UP: Vec3 = [0, 1, 0];

/** A vector made from a value for each axis. */
export const axes = (value: (axis: number) => number): Vec3 => [value(0), value(1), value(2)];

export const add = (a: Vec3, b: Vec3): Vec3 => [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
export const subtract = (a: Vec3, b: Vec3): Vec3 => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
export const scale = (a: Vec3, k: number): Vec3 => [a[0] * k, a[1] * k, a[2] * k];
export const multiply = (a: Vec3, b: Vec3): Vec3 => [a[0] * b[0], a[1] * b[1], a[2] * b[2]];
export const length = (a: Vec3) => Math.hypot(a[0], a[1], a[2]);
export const distance = (a: Vec3, b: Vec3) => length(subtract(a, b));
export const sum = (...vectors: readonly Vec3[]): Vec3 => vectors.reduce(add, [0, 0, 0]);
export const centre = (points: readonly Vec3[]): Vec3 => scale(sum(...points), 1 / points.length);
export const blend = (a: Vec3, b: Vec3, t: number): Vec3 => axes((i) => lerp(a[i], b[i], t));

/** What has no length points up. */
export function unit(a: Vec3): Vec3 {
  const size = length(a);
  return size > 1e-12 ? [a[0] / size, a[1] / size, a[2] / size] : UP;
}

export const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** A direction on the level: 0 points along x, 90 degrees along z. */
export const bearing = (degrees: number): Vec3 => [Math.cos(radians(degrees)), 0, Math.sin(radians(degrees))];

/** What is left of a when all that goes along b is taken away, as a unit vector. */
export const upright = (a: Vec3, b: Vec3) => unit(subtract(a, scale(b, dot(a, b))));

const GRAIN = 1e5;
/** Points closer than a hundredth of a millimetre share a key. */
export const key = (p: Vec3) =>
  `${Math.round(p[0] * GRAIN)},${Math.round(p[1] * GRAIN)},${Math.round(p[2] * GRAIN)}`;
