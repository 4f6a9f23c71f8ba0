import { lerp } from '../../kit/vector';

/** Points that a value passes through; level beyond the ends. */
export type Curve = readonly (readonly [at: number, value: number])[];

export function along(curve: Curve, at: number): number {
  const next = curve.findIndex(([point]) => point > at);
  if (next === 0) return curve[0][1];
  if (next < 0) return curve[curve.length - 1][1];
  const [from, start] = curve[next - 1];
  const [to, end] = curve[next];
  const t = (at - from) / (to - from);
  return lerp(start, end, t * t * (3 - 2 * t));
}
