// What the saved game holds of the cacti, and what a new game begins with.
import type { CollectorOffers } from './offers';
import { type CactusPlant, newPlant, type RackRecord } from './plant';

export interface CactusState {
  v: number;
  /** The calendar day up to which the rack has lived; none before its first frame. */
  last: number | null;
  /** The rack is in winter mode. */
  winter: boolean;
  /** By place. */
  slots: (RackRecord | null)[];
  /** Plants here stand still: they neither grow nor age. */
  stock: CactusPlant[];
  /** Seeds by species. */
  seeds: Record<string, number>;
  /** Graft stocks. */
  items: Record<Stock, number>;
  /** Of the week `ordW`. */
  orders: CollectorOffers | null;
  ordW: number;
  /** Cacti sold. */
  sold: number;
  /** Reminders: notices of dry pots so far, and the rest years of the last ones about winter and spring. */
  tip: { dry?: number; win?: number; spr?: number };
}

export type Stock = 'pere' | 'trich';

const PLACES = 21;

type Start = [s: string, age: number, options?: Parameters<typeof newPlant>[1]];

/** A garden has one of every kind, in all ages, by place. */
const SHOW: Record<number, Start> = {
  0: ['wil', 6],
  1: ['wil', 36],
  2: ['cae', 60, { heads: 4 }],
  3: ['dif', 48],
  4: ['jou', 40],
  5: ['fri', 50],
  6: ['koe', 40, { heads: 3 }],
  7: ['alb', 30],
  8: ['kik', 50],
  9: ['cri', 40],
  10: ['var', 30, { root: 'trich' }],
  11: ['wil', 8, { root: 'pere', d: 1.1 }],
  12: ['wil', 120],
  13: ['wil', 70, { heads: 3 }],
  14: ['jou', 90],
  18: ['pach', 0, { L: 120 }],
  19: ['peru', 0, { L: 80 }],
  20: ['brid', 0, { L: 55, br: [18, 12] }],
};

export function fresh(career: boolean): CactusState {
  const state: CactusState = {
    v: 1,
    last: null,
    winter: false,
    slots: Array(PLACES).fill(null),
    stock: [],
    seeds: {},
    items: { pere: 0, trich: 0 },
    orders: null,
    ordW: -1,
    sold: 0,
    tip: {},
  };
  if (career) {
    state.stock.push(
      newPlant('wil', { age: 12, moist: 0 }),
      newPlant('wil', { age: 14, moist: 0 }),
      newPlant('pach', { L: 30 }),
    );
    return state;
  }
  for (const [place, [s, age, options]] of Object.entries(SHOW))
    state.slots[Number(place)] = newPlant(s, { age, moist: 0, ...options });
  state.seeds.wil = 20;
  state.items.pere = 5;
  return state;
}
