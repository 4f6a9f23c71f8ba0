// What a cactus is worth, and how it is doing in a few words.
import { clamp, mulberry, round } from '../../core/rng';
import { FROST, isTooLarge, ROT_SHOWS } from './growth';
import { type CactusEnv, type CactusPlant, isTray, type RackRecord, wholeLength } from './plant';
import { BY, ROOTS } from './species';

/** The market of cacti goes up and down: a factor for each week. */
export function marketMult(week: number): number {
  return round(0.8 + 0.45 * mulberry(7919 * week + 13)(), 2);
}

/** Collectors forgive legends their graft. A plant that was cut off its stock counts as grafted until it has roots. */
function legendRoot({ s, root, heal, healKind }: CactusPlant) {
  const rooting = heal > 0 && healKind === 'degraft';
  const grafted = rooting || root === 'pere' || root === 'trich';
  if (!grafted) return ROOTS[root].price;
  return BY[s].rar === 4 ? 0.85 : ROOTS.trich.price;
}

/** zł. */
export function price(P: RackRecord, market = 1): number {
  if (isTray(P)) return 0;
  const { g, B, look } = BY[P.s];
  if (g === 'tr') {
    const base = (B * wholeLength(P)) / (look.shape === 'monst' ? 10 : 1);
    return Math.max(1, base * (0.55 + 0.45 * P.cond) * market);
  }
  const clump = 1 + 0.35 * (P.heads - 1) * clamp(P.d / 1.5, 0, 1);
  const inBloom = P.flower > 0 ? 1.15 : 1;
  const base = B * Math.max(P.d, 0.15) ** 1.5 * clamp(P.cond, 0.3, 1.1);
  return Math.max(1, base * legendRoot(P) * clump * inBloom * market);
}

export function info(P: CactusPlant, { temp }: CactusEnv, market = 1) {
  const S = BY[P.s];
  const troubles: [string, boolean][] = [
    ['gnije', P.rot > ROT_SHOWS],
    ['za mokro', P.rot > 0.2 && P.rot <= ROT_SHOWS],
    ['wełnowce', P.pest.mb > 0 && P.seen.mb],
    ['wełnowce korzeniowe', P.pest.rm > 0 && P.seen.rm],
    ['za duży na podkładkę', isTooLarge(P, S)],
    ['mróz', temp < FROST],
  ];
  return {
    S,
    probs: troubles.filter(([, there]) => there).map(([word]) => word),
    moist: moisture(P),
    price: price(P, market),
  };
}

function moisture({ moist, dry }: CactusPlant) {
  if (moist === 0) return dry > 0.6 ? 'sucho od dawna' : 'sucho';
  return moist < 0.4 ? 'przesycha' : 'mokro';
}
