// How much a customer likes a jar at its price.
import { clamp } from '../../core/rng';
import type { JarRecord } from '../../core/types';
import { type Customer, type CustomerKind, TYPES } from './customers';
import type { OfferItem } from './offer';
import { isFresh, sativaOf, strength, trueQ } from './quality';

type Palate = Pick<Customer, 'type' | 'fair' | 'fav'>;

/** Strains with ids below the first are the oldest ones; from the others on they are new, then rare. */
const CLASSIC = 10;
const NEW = 21;
const RARE = 41;
/** Hour from which patients want something to sleep on. */
const AFTERNOON = 15;

interface Impression {
  /** True quality and strength, 0 to 1. */
  q: number;
  k: number;
  /** The shop's name, 0 to 1. */
  name: number;
  favourite: boolean;
}

/** Quality as a customer of each kind perceives it. */
const PERCEIVED: Record<CustomerKind, (i: Impression) => number> = {
  koneser: ({ q }) => q,
  turysta: ({ q, k, name }) => 0.7 * (0.6 * k + 0.4 * name) + 0.3 * q,
  student: ({ q, k }) => 0.7 * k + 0.3 * q,
  bywalec: ({ q, k, favourite }) => (favourite ? q : 0.5 * q + 0.5 * k),
  pacjent: ({ q, k }) => 0.5 * k + 0.5 * q,
};

/** Liking for the strain. */
const TASTE: Record<CustomerKind, (j: JarRecord, i: Impression, hour: number) => number> = {
  turysta: ({ strain }, { k }) => (strain < CLASSIC ? 1.15 : 1) * (0.9 + 0.2 * k),
  bywalec: (_, { favourite }) => (favourite ? 1.3 : 1),
  koneser: ({ strain }) => (strain >= RARE ? 1.3 : strain >= NEW ? 1.1 : 0.95),
  pacjent(j, _, hour) {
    const sativa = sativaOf(j);
    return (hour < AFTERNOON ? sativa > 0.5 : sativa < 0.5) ? 1.2 : 0.85;
  },
  student: () => 1,
};

export type Taste = ReturnType<typeof createTaste>;

export function createTaste({ rep, hour }: { rep: () => number; hour: () => number }) {
  function utility({ type, fair, fav }: Palate, { j, price, sugg }: OfferItem): number {
    const seen: Impression = {
      q: trueQ(j),
      k: strength(j),
      name: (rep() - 1) / 4,
      favourite: j.strain === fav,
    };
    const hay = isFresh(j) ? (type === 'koneser' ? 0.7 : 0.85) : 1;
    const liked = PERCEIVED[type](seen) * hay * TASTE[type](j, seen, hour());
    return liked / (price / (sugg * (1 + fair))) ** TYPES[type].e;
  }

  return {
    utility,

    /** Per cent of a kind who would buy. */
    buyers(type: CustomerKind, item: OfferItem): number {
      const u = utility({ type, fair: 0, fav: null }, item) / TYPES[type].th;
      return Math.round(100 * clamp(1 / (1 + Math.exp(-6 * (u - 1))), 0.02, 0.98));
    },
  };
}
