// The collectors: every week three of them buy, and two rare plants are for sale. A week always brings the same.
import { mulberry } from '../../core/rng';
import { type CactusPlant, isTray, newPlant, type RackRecord, wholeLength } from './plant';
import { price } from './price';
import { CACTI } from './species';
import type { CactusState } from './state';

export interface BuyOrder {
  s: string;
  /** cm: the least length of a Trichocereus, the least diameter of a Lophophora. */
  minL?: number;
  minD?: number;
  /** No grafts. */
  own?: boolean;
  /** Times the plant's value. */
  mult: number;
}

export interface RareOffer {
  P: CactusPlant;
  /** zł. */
  cost: number;
  sold?: boolean;
}

export interface CollectorOffers {
  want: BuyOrder[];
  sell: RareOffer[];
  /** Fulfilled entries of `want`. */
  done: number[];
}

const WANTED = CACTI.filter(({ rar }) => rar <= 3);
const RARE = CACTI.filter(({ rar }) => rar >= 3);

/** The offers of the week; they are made when somebody looks. */
export function offers(state: CactusState, week: number): CollectorOffers {
  if (state.ordW === week && state.orders) return state.orders;
  const r = mulberry(131 * week + 7);
  const pick = <T>(list: readonly T[]) => list[Math.floor(r() * list.length)];

  // The order of the draws decides what a week brings.
  const want = Array.from({ length: 3 }, (): BuyOrder => {
    const { id: s, g } = pick(WANTED);
    const size =
      g === 'tr'
        ? { minL: 30 + 10 * Math.round(4 * r()) }
        : { minD: Math.round((1.5 + 4 * r()) * 2) / 2, own: r() < 0.6 };
    return { s, ...size, mult: 1.3 + Math.round(3 * r()) / 10 };
  });
  const sell = [0, 1].map((k): RareOffer => {
    const { id, g, rar } = pick(RARE);
    const seed = 31 * week + k;
    const P =
      g === 'tr'
        ? newPlant(id, { L: 20 + Math.round(20 * r()), seed })
        : newPlant(id, { age: 18 + Math.round(30 * r()), root: rar === 4 ? 'trich' : 'own', seed });
    P.src = 'gielda';
    return { P, cost: Math.round(price(P, 1.3)) };
  });
  state.orders = { want, sell, done: [] };
  state.ordW = week;
  return state.orders;
}

export function fits(P: RackRecord, { s, minL, minD, own }: BuyOrder): boolean {
  if (isTray(P) || P.dead || P.s !== s) return false;
  if (minL !== undefined) return wholeLength(P) >= minL;
  return P.d >= (minD ?? 0) && (!own || P.root === 'own' || P.root === 'degraft');
}
