// What a rolled joint is, however it was made.
import { ACC } from '../../core/acc';
import { clamp } from '../../core/rng';
import type { JointRecord } from '../../core/sections';
import type { GameState, JarRecord } from '../../core/types';

/** How a jar's herb is judged: its quality from 0 to 1, and its colour when the jar has none. */
export interface HerbContext {
  trueQ: (jar: JarRecord) => number;
  jarColor: (jar: JarRecord) => string;
}

/** A share from 0 to 1 as five characters: "★★★★☆". */
export function jointStars(q: number): string {
  const stars = clamp(Math.round(1 + 4 * q), 1, 5);
  return '★'.repeat(stars) + '☆'.repeat(5 - stars);
}

/** `sku` and `filt` are accessory ids. The joint has its number, but is in nobody's pocket yet. */
export function makeJoint(
  { trueQ, jarColor }: HerbContext,
  g: GameState,
  jar: JarRecord,
  grams: number,
  roll: number,
  kind: JointRecord['kind'],
  sku: string,
  filt: string | null,
): JointRecord {
  return {
    id: g.seq++,
    name: jar.name,
    strain: jar.strain,
    thc: jar.thc,
    g: grams,
    q: round3(trueQ(jar)),
    roll: round3(roll),
    kind,
    pcol: ACC[sku].col,
    fcol: filt ? ACC[filt].col : null,
    col: jar.col || jarColor(jar),
  };
}

/** Milligrams are the smallest amount of herb that is counted. */
export const round3 = (v: number) => Math.round(1000 * v) / 1000;

/** "0,7" */
export const decimal = (v: number, digits = 1) => v.toFixed(digits).replace('.', ',');
