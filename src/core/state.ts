/** The game in play, and what changed in it since it was drawn. */
import type { Counts, Feed, GameState } from './types';

/**
 * The game in play; not there yet while the page starts. A new game and a load replace the whole record, so keep
 * neither it nor a record of it across frames.
 */
export let G: GameState;

export function setG(g: GameState): void {
  G = g;
}

/** The next record id. */
export function nextId(g = G): number {
  return g.seq++;
}

/** Adds to a count of the inventory, which older games may lack. */
export function add(counts: Counts, key: string, n = 1): void {
  counts[key] = (counts[key] ?? 0) + n;
}

/** Gives a record of an older or a damaged game what it lacks. */
export function fill<T extends object>(target: T, fresh: Partial<T>): void {
  for (const key of Object.keys(fresh) as (keyof T)[]) target[key] ??= fresh[key] as T[keyof T];
}

/** Takes one out of the storage; false when there is none. */
export function takeOne(counts: Counts, key: string): boolean {
  if (!(counts[key] > 0)) return false;
  counts[key]--;
  flags.shelvesDirty = true;
  return true;
}

/** What plain water leaves in a pot. */
export const plainFeed = (): Feed => ({ ec: 0.3, pk: 0, cm: 0 });

/** What changed since it was drawn last. Whoever changes it sets the flag; the frame loop redraws and clears it. */
export const flags = {
  /** The storage: rebuilds the shelves and the world's things. */
  shelvesDirty: true,
  /** The drying rack. */
  dryDirty: true,
  decoDirty: true,
  /** Lamp types and heights. */
  lampsDirty: true,
};
