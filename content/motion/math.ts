// Vectors, quaternions and a few easing helpers. Angles in tables are degrees.
import { unit } from '../kit/numbers';
import {
  add,
  clamp,
  cross,
  distance,
  dot,
  length,
  radians as rad,
  scale,
  subtract as sub,
  UP,
  type Vec3 as Vec,
} from '../kit/vector';

export { add, clamp, cross, distance, dot, length, rad, scale, sub, UP, unit, type Vec };

export type Quat = readonly [x: number, y: number, z: number, w: number];

/** How far a part bows forward, turns to its left and tilts to its left, in degrees. */
export type Turn = readonly [bow: number, turn: number, tilt: number];

export const ZERO: Vec = [0, 0, 0];
export const DOWN: Vec = [0, -1, 0];
export const AHEAD: Vec = [0, 0, 1];
export const STILL: Quat = [0, 0, 0, 1];

export const deg = (radians: number) => (radians * 180) / Math.PI;
/** 0 at `from`, 1 at `to`, starting and stopping as gently as muscles do. */
export const smooth = (x: number, from = 0, to = 1) => {
  const t = clamp((x - from) / (to - from));
  return t * t * t * (t * (6 * t - 15) + 10);
};

export const mix = (a: Vec, b: Vec, t: number): Vec => add(scale(a, 1 - t), scale(b, t));
/** What is left of a once its part along the unit vector n is gone. */
export const across = (a: Vec, n: Vec): Vec => sub(a, scale(n, dot(a, n)));

/** a after b, as matrices are written: (a*b) v = a (b v). */
export const mul = (a: Quat, b: Quat): Quat => [
  a[3] * b[0] + a[0] * b[3] + a[1] * b[2] - a[2] * b[1],
  a[3] * b[1] - a[0] * b[2] + a[1] * b[3] + a[2] * b[0],
  a[3] * b[2] + a[0] * b[1] - a[1] * b[0] + a[2] * b[3],
  a[3] * b[3] - a[0] * b[0] - a[1] * b[1] - a[2] * b[2],
];
export const inverse = (q: Quat): Quat => [-q[0], -q[1], -q[2], q[3]];
export const rotate = (q: Quat, v: Vec): Vec => {
  const t = scale(cross([q[0], q[1], q[2]], v), 2);
  return add(add(v, scale(t, q[3])), cross([q[0], q[1], q[2]], t));
};
export const spin = (axis: Vec, degrees: number): Quat => {
  const s = Math.sin(rad(degrees) / 2);
  return [axis[0] * s, axis[1] * s, axis[2] * s, Math.cos(rad(degrees) / 2)];
};
export const turned = ([bow, turn, tilt]: Turn): Quat =>
  mul(spin([0, 1, 0], turn), mul(spin([1, 0, 0], bow), spin([0, 0, 1], -tilt)));

/** Weighted mean of rotations that lie near each other. */
export function blendQuats(items: readonly (readonly [Quat, number])[]): Quat {
  let [x, y, z, w] = [0, 0, 0, 0];
  const first = items[0][0];
  for (const [q, weight] of items) {
    const near = q[0] * first[0] + q[1] * first[1] + q[2] * first[2] + q[3] * first[3] < 0 ? -weight : weight;
    x += q[0] * near;
    y += q[1] * near;
    z += q[2] * near;
    w += q[3] * near;
  }
  const size = Math.hypot(x, y, z, w) || 1;
  return [x / size, y / size, z / size, w / size];
}

export function slerp(a: Quat, b: Quat, t: number): Quat {
  let cos = a[0] * b[0] + a[1] * b[1] + a[2] * b[2] + a[3] * b[3];
  const sign = cos < 0 ? -1 : 1;
  cos = Math.min(1, cos * sign);
  const angle = Math.acos(cos);
  const [p, r] =
    angle < 1e-4
      ? [1 - t, t]
      : [Math.sin((1 - t) * angle) / Math.sin(angle), Math.sin(t * angle) / Math.sin(angle)];
  return [
    a[0] * p + b[0] * r * sign,
    a[1] * p + b[1] * r * sign,
    a[2] * p + b[2] * r * sign,
    a[3] * p + b[3] * r * sign,
  ];
}

/** The rotation that brings the directions (main, side) of one frame onto those of another. */
export function align(main: Vec, side: Vec, toMain: Vec, toSide: Vec): Quat {
  const from = frame(main, side),
    to = frame(toMain, toSide);
  // m = to * transpose(from)
  const m = (r: number, c: number) => to[0][r] * from[0][c] + to[1][r] * from[1][c] + to[2][r] * from[2][c];
  const trace = m(0, 0) + m(1, 1) + m(2, 2);
  let q: Quat;
  if (trace > 0) {
    const s = Math.sqrt(trace + 1) * 2;
    q = [(m(2, 1) - m(1, 2)) / s, (m(0, 2) - m(2, 0)) / s, (m(1, 0) - m(0, 1)) / s, s / 4];
  } else if (m(0, 0) > m(1, 1) && m(0, 0) > m(2, 2)) {
    const s = Math.sqrt(1 + m(0, 0) - m(1, 1) - m(2, 2)) * 2;
    q = [s / 4, (m(0, 1) + m(1, 0)) / s, (m(0, 2) + m(2, 0)) / s, (m(2, 1) - m(1, 2)) / s];
  } else if (m(1, 1) > m(2, 2)) {
    const s = Math.sqrt(1 + m(1, 1) - m(0, 0) - m(2, 2)) * 2;
    q = [(m(0, 1) + m(1, 0)) / s, s / 4, (m(1, 2) + m(2, 1)) / s, (m(0, 2) - m(2, 0)) / s];
  } else {
    const s = Math.sqrt(1 + m(2, 2) - m(0, 0) - m(1, 1)) * 2;
    q = [(m(0, 2) + m(2, 0)) / s, (m(1, 2) + m(2, 1)) / s, s / 4, (m(1, 0) - m(0, 1)) / s];
  }
  return q;
}
function frame(main: Vec, side: Vec): [Vec, Vec, Vec] {
  const a = unit(main),
    b = unit(across(side, a));
  return [a, b, cross(a, b)];
}
