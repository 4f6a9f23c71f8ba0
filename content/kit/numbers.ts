/** Numbers and places that more than one maker of content reckons with. */
export type Vec = [x: number, y: number, z: number];

export const clamp = (value: number, low = 0, high = 1) => Math.min(high, Math.max(low, value));
export const lerp = (from: number, to: number, share: number) => from + (to - from) * share;

/** 0 at `from`, 1 at `to`, with a soft start and end; `from` may be the larger one. */
export function smooth(from: number, to: number, value: number) {
  const t = clamp((value - from) / (to - from));
  return t * t * (3 - 2 * t);
}

/** 1 at the centre, fading to nothing at about twice the width. */
export const bump = (centre: number, width: number, value: number) =>
  Math.exp(-(((value - centre) / width) ** 2));

export function unit([x, y, z]: Readonly<Vec>): Vec {
  const length = Math.hypot(x, y, z) || 1;
  return [x / length, y / length, z / length];
}
export const dot = (a: Readonly<Vec>, b: Readonly<Vec>) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
export const cross = (a: Readonly<Vec>, b: Readonly<Vec>): Vec => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
