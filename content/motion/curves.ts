// Two kinds of curves: waves for what repeats with every stride, and weights for moving between key poses.
import type { Blend } from './body';
import { clamp } from './math';

export type Wave = (phase: number) => number;

/** A smooth periodic curve through evenly spaced values: their Fourier series, up to a harmonic. */
export function wave(values: readonly number[], harmonics = Math.floor((values.length - 1) / 2)): Wave {
  const n = values.length;
  const terms = Array.from({ length: harmonics + 1 }, (_, k) => {
    let cos = 0,
      sin = 0;
    values.forEach((value, i) => {
      cos += (value * Math.cos((2 * Math.PI * k * i) / n) * (k ? 2 : 1)) / n;
      sin += (value * Math.sin((2 * Math.PI * k * i) / n) * 2) / n;
    });
    return [cos, sin] as const;
  });
  return (phase) =>
    terms.reduce(
      (sum, [cos, sin], k) =>
        sum + cos * Math.cos(2 * Math.PI * k * phase) + sin * Math.sin(2 * Math.PI * k * phase),
      0,
    );
}

/** A cosine that peaks at a phase. */
export const swing =
  (size: number, peak: number, times = 1): Wave =>
  (phase) =>
    size * Math.cos(2 * Math.PI * times * (phase - peak));

/** Slow wandering between about -1 and 1 that repeats after phase 1. */
export const drift =
  (seed: number): Wave =>
  (phase) => {
    let sum = 0;
    for (const [k, size] of [
      [1, 0.55],
      [2, 0.35],
      [3, 0.2],
    ])
      sum += size * Math.sin(2 * Math.PI * (k * phase + ((seed * 0.6180339887 * k) % 1) + seed * 0.137));
    return sum;
  };

export interface Key<T> {
  at: number;
  pose: T /** 0 comes to rest in the pose, 1 passes through it. */;
  flow: number;
}

/**
 * The key poses that count at a moment, and how much. Between two rests a weight follows
 * the minimum-jerk path of a hand that reaches; through a flowing key it keeps its speed.
 */
export function between<T>(keys: readonly Key<T>[], time: number, loop: number | null): Blend<T> {
  const count = keys.length;
  if (count === 1) return [[keys[0].pose, 1]];
  const key = (i: number): Key<T> => {
    if (!loop) return keys[clamp(i, 0, count - 1)];
    const lap = Math.floor(i / count),
      it = keys[i - lap * count];
    return { ...it, at: it.at + lap * loop };
  };
  if (loop) time = keys[0].at + ((((time - keys[0].at) % loop) + loop) % loop);
  else time = clamp(time, keys[0].at, keys[count - 1].at);
  let i = 0;
  while (i < (loop ? count - 1 : count - 2) && key(i + 1).at <= time) i++;
  const [before, from, to, after] = [key(i - 1), key(i), key(i + 1), key(i + 2)];
  const span = to.at - from.at,
    u = clamp((time - from.at) / span);
  const u3 = u * u * u,
    end = u3 * (10 - 15 * u + 6 * u * u);
  const leave = (u - u3 * (6 - 8 * u + 3 * u * u)) * span * (from.at > before.at ? from.flow : 0);
  const arrive = u3 * (-4 + 7 * u - 3 * u * u) * span * (after.at > to.at ? to.flow : 0);
  const out = leave / (to.at - before.at || 1),
    into = arrive / (after.at - from.at || 1);
  const blend: [T, number][] = [
    [before.pose, -out],
    [from.pose, 1 - end - into],
    [to.pose, end + out],
    [after.pose, into],
  ];
  return blend.filter(([, weight]) => weight !== 0);
}

/** The same, seen through slow muscles: a short average over time that rounds off the corners of a path. */
export function flowing<T>(
  keys: readonly Key<T>[],
  time: number,
  loop: number | null,
  slow = 0.045,
): Blend<T> {
  const sum = new Map<T, number>();
  for (let i = -3; i <= 3; i++) {
    const share = [0.3125, 0.234375, 0.09375, 0.015625][Math.abs(i)];
    for (const [pose, weight] of between(keys, time + i * slow, loop))
      sum.set(pose, (sum.get(pose) ?? 0) + weight * share);
  }
  return [...sum].filter(([, weight]) => Math.abs(weight) > 1e-6);
}
