// What is in a jar, as a customer finds it.
import { clamp } from '../../core/rng';
import { STRAINS, strainTags } from '../../core/strains';
import type { JarRecord } from '../../core/types';

/** 0 to 1. */
export function trueQ(jar: JarRecord): number {
  if (jar.mold >= 1) return 0.05;
  const { q = 0.6, terp = 0.85, cureQ = 0 } = jar;
  return clamp(0.6 * q + 0.2 * terp + 0.2 * cureQ, 0, 1);
}

/** 1 to 5. */
export const starsOf = (jar: JarRecord) => clamp(Math.round(1 + 4 * trueQ(jar)), 1, 5);

/** Less than a week in the jar still smells of hay. */
export const isFresh = (jar: JarRecord) => (jar.cureQ ?? 0) < 7 / 24;

/** Strength, 0 to 1. */
export const strength = ({ thc = 15 }: JarRecord) => clamp((thc - 10) / 18, 0, 1);

const tags = new Map(STRAINS.map(({ id, g }) => [id, strainTags(g)]));

/** Share of sativa; a strain that the player bred counts as balanced. */
export const sativaOf = ({ strain }: JarRecord) => tags.get(strain)?.sat ?? 0.5;

/** Sativa, indica or hybrid, and whether it flowers by itself: "S", "IA". */
export function typeOf({ strain }: JarRecord): string {
  const found = tags.get(strain);
  if (!found) return 'H';
  const { sat, auto } = found;
  return (sat > 0.65 ? 'S' : sat < 0.35 ? 'I' : 'H') + (auto ? 'A' : '');
}
