// Draws by chance. `random` is asked once by each of them.
import type { Random } from './rng';

export const between = (from: number, to: number, random: Random = Math.random): number =>
  from + (to - from) * random();

export const oneOf = <T>(random: Random, list: readonly T[]): T =>
  list[Math.min(list.length - 1, Math.floor(random() * list.length))];

/** Each with the chance that its weight has in the sum; nothing only from an empty list. */
export function weighted<T>(random: Random, list: readonly T[], weight: (one: T) => number): T | undefined {
  let x = random() * list.reduce((sum, one) => sum + weight(one), 0);
  for (const one of list) {
    x -= weight(one);
    if (x <= 0) return one;
  }
  return list[0];
}
