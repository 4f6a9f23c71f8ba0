import { add, scale, subtract, type Vec3 } from '../../kit/vector';

export type Curve = number | readonly (readonly [at: number, value: number])[];

/** The curve's value at t: smooth through all its points, never beyond their values, level past the ends. */
export function along(curve: Curve, t: number): number {
  if (typeof curve === 'number') return curve;
  const last = curve.length - 1;
  if (t <= curve[0][0]) return curve[0][1];
  if (t >= curve[last][0]) return curve[last][1];
  const i = curve.findIndex(([at]) => at > t) - 1;
  const [t0, v0] = curve[i];
  const [t1, v1] = curve[i + 1];
  const width = t1 - t0;
  const [start, leave, end, arrive] = weights((t - t0) / width);
  return v0 * start + slope(curve, i) * width * leave + v1 * end + slope(curve, i + 1) * width * arrive;
}

/** How much two points and the ways out of the first and into the second count, part of the way between them. */
const weights = (t: number) => [
  2 * t ** 3 - 3 * t ** 2 + 1,
  t ** 3 - 2 * t ** 2 + t,
  3 * t ** 2 - 2 * t ** 3,
  t ** 3 - t ** 2,
];

function slope(curve: Exclude<Curve, number>, i: number): number {
  const steepness = (j: number) => (curve[j + 1][1] - curve[j][1]) / (curve[j + 1][0] - curve[j][0]);
  if (i === 0) return steepness(0);
  if (i === curve.length - 1) return steepness(i - 1);
  const before = steepness(i - 1);
  const after = steepness(i);
  return before * after <= 0 ? 0 : (2 * before * after) / (before + after);
}

export const highest = (curve: Curve) =>
  typeof curve === 'number' ? curve : Math.max(...curve.map(([, value]) => value));

/** A path rounded through its points, with the given number of pieces between two of them. */
export const curved = (path: readonly Vec3[], pieces: number): Vec3[] =>
  path.flatMap((p, i) => {
    if (i === path.length - 1) return [p];
    const next = path[i + 1];
    const leave = scale(subtract(next, path[i - 1] ?? p), 0.5);
    const arrive = scale(subtract(path[i + 2] ?? next, p), 0.5);
    return Array.from({ length: pieces }, (_, k) => {
      const shares = weights(k / pieces);
      return [p, leave, next, arrive].reduce<Vec3>(
        (sum, part, j) => add(sum, scale(part, shares[j])),
        [0, 0, 0],
      );
    });
  });
