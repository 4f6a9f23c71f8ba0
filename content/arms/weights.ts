// Which bones move a point of the skin, and how much.
import type { Places } from './digit-net';
import type { Influence } from './mesh';
import type { Net } from './net';
import { boneIndex, boneLengths, digits } from './skeleton';
import { clamp, smooth, toLocal, type Vec } from './vec';

/** Bones by name with their parts in a point's movement. */
export type Shares = Map<string, number>;

export function skinInfluences(net: Net, places: Places): Influence[][] {
  const shares = net.points.map((p, i) => {
    const on = places.get(i);
    return on ? onDigit(on.digit, on.place, on.back) : onPalm(p);
  });
  const around = net.neighbours();
  const palm = net.points.flatMap((_, i) => (places.has(i) || !around[i].length ? [] : i));
  for (let round = 0; round < 3; round++) blend(shares, around, palm);
  return shares.map(strongest);
}

/** The four strongest, summing to 1. */
export function strongest(shares: Shares): Influence[] {
  const four = [...shares].sort((a, b) => b[1] - a[1]).slice(0, 4);
  const kept = four.filter(([, share]) => share > 0.004);
  const total = kept.reduce((sum, [, share]) => sum + share, 0);
  return kept.map(([name, share]) => [boneIndex(name), share / total]);
}

function onDigit(digit: number, place: number, back: number): Shares {
  const sizes = boneLengths[digit];
  // A joint bends sharply over the knuckle and softly in the flesh under it.
  const reach = 4.5 - 1.2 * back;
  const past = (joint: number) => {
    const way = (place - joint) * sizes[place < joint ? joint - 1 : joint];
    return smooth(-reach, reach, way);
  };
  const [second, third] = [past(1), past(2)];
  const name = `finger${digit + 1}`;
  return new Map([
    [`${name}-1`, 1 - second],
    [`${name}-2`, second * (1 - third)],
    [`${name}-3`, second * third],
  ]);
}

/** The palm follows the fingers near the knuckles, the thumb over its ball, the forearm at the wrist. */
function onPalm(p: Vec): Shares {
  const [x, y, z] = toLocal(digits[0][0], p);
  const fromThumb = Math.hypot(x, y - clamp(y, 14, 45), z);
  const thumb = smooth(34, 13, fromThumb) * smooth(-4, 24, y);

  const forearm = smooth(14, -24, p[1]);
  const root = smooth(40, 10, p[1]);
  const shares: Shares = new Map([
    ['finger1-1', thumb],
    ['wrist', 0],
    ['lowerarm02', 0],
  ]);
  const give = (name: string, share: number) => shares.set(name, (shares.get(name) ?? 0) + share);

  const fingers = digits.slice(1).map(([first]) => toLocal(first, p));
  const nearness = fingers.map(([aside]) => Math.exp(-((aside / 9) ** 2)) + 1e-6);
  const total = nearness.reduce((a, b) => a + b);
  fingers.forEach(([, ahead], i) => {
    const share = ((1 - thumb) * nearness[i]) / total;
    const bent = smooth(-15, 13, ahead);
    const still = share * (1 - bent);
    give(`finger${i + 2}-1`, share * bent);
    give(`metacarpal${i + 1}`, still * (1 - forearm) * (1 - root));
    give('wrist', still * (1 - forearm) * root);
    give('lowerarm02', still * forearm);
  });
  return shares;
}

/** Evens the shares out between neighbours, so that nothing breaks where two rules meet. */
function blend(shares: Shares[], around: number[][], points: number[]) {
  const before = shares.slice();
  for (const i of points) {
    const mixed: Shares = new Map();
    const mixIn = (from: Shares, part: number) => {
      for (const [name, share] of from) mixed.set(name, (mixed.get(name) ?? 0) + share * part);
    };
    mixIn(before[i], 0.5);
    for (const other of around[i]) mixIn(before[other], 0.5 / around[i].length);
    shares[i] = mixed;
  }
}
