// Draws that customers share.
import type { Random } from '../../core/rng';

export const oneOf = <T>(random: Random, list: readonly T[]): T =>
  list[Math.min(list.length - 1, Math.floor(random() * list.length))];

export const between = (random: Random, [from, to]: readonly [number, number]): number =>
  from + (to - from) * random();

/** Each with the chance that its weight has in the sum; nothing only from an empty list. */
export function weighted<T>(random: Random, list: readonly T[], weight: (one: T) => number): T | undefined {
  let x = random() * list.reduce((sum, one) => sum + weight(one), 0);
  for (const one of list) {
    x -= weight(one);
    if (x <= 0) return one;
  }
  return list[0];
}
