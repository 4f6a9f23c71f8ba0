// Who of the passers-by comes in, and with how much money.
import { between, oneOf } from '../../core/chance';
import { atMidnight } from '../../core/clock';
import { clamp, type Random } from '../../core/rng';
import { STRAINS } from '../../core/strains';
import { cal, isKar, KAR } from '../../core/time';
import type { GameState } from '../../core/types';
import { type Customer, KINDS, TYPES } from './customers';
import { shopOf } from './section';

/** Customers in a day at each size of the hall, for a shop of middling name. */
const PER_DAY = [16, 28, 42, 56, 72];
/** The regulars' favourite is one of the strains with ids below this. */
const FAVOURITES = STRAINS.filter(({ id }) => id < 30);

interface ArrivalsContext {
  G: () => GameState;
  random: Random;
  hour: () => number;
  rep: () => number;
  hallLevel: () => number;
  anythingLeft: () => boolean;
}

export function createArrivals({ G, random, hour, rep, hallLevel, anythingLeft }: ArrivalsContext) {
  function daily() {
    const shop = shopOf(G());
    const d = Math.floor(cal());
    if (shop.daily?.d !== d) shop.daily = { d, n: 0 };
    return shop.daily;
  }

  function dayCap(): number {
    const r = rep();
    const name = r <= 3 ? 0.5 + 0.25 * (r - 1) : 1 + 0.3 * (r - 3);
    return Math.round(PER_DAY[clamp(hallLevel(), 1, PER_DAY.length) - 1] * name);
  }

  /** How many more of a career's customers may have come by this hour; they are spread over the shop's day. */
  const due = () => dayCap() * Math.min(1, (hour() - KAR.first) / (KAR.close - KAR.first)) - daily().n;

  /** What the hour does to the chance; in a career the day's customers are numbered. */
  function hourly(): number {
    const h = hour();
    if (!isKar()) return h < 8 || h > 23 ? 0.4 : 1;
    if (due() <= 0) return 0;
    return h >= KAR.close ? 0.5 : 1;
  }

  return {
    /** Customers whom a career's open shop should have had by now, and who did not happen to pass. */
    missing(): number {
      if (!isKar() || shopOf(G()).open === false || hour() >= KAR.close || !anythingLeft()) return 0;
      return Math.max(0, due());
    },

    /** For each passer-by. While an open shop holds the calendar at midnight, its day is over: nobody new comes. */
    enterChance(): number {
      if (shopOf(G()).open === false || atMidnight()) return 0;
      const name = 0.1 + ((rep() - 1) / 4) * 0.25;
      return name * (anythingLeft() ? 1 : 0.35) * hourly() * (hallLevel() >= 2 ? 1.15 : 1);
    },

    newCustomer(): Customer {
      const shop = shopOf(G());
      if (isKar()) daily().n++;
      let x = random();
      const type =
        KINDS.find((kind) => {
          x -= TYPES[kind].share;
          return x <= 0;
        }) ?? 'turysta';
      shop.stats.cust++;
      // All regulars of a game like the same strain.
      if (type === 'bywalec') shop.fav ??= oneOf(random, FAVOURITES).id;
      return {
        type,
        budget: Math.round(between(...TYPES[type].budget, random)),
        frac: between(0.3, 0.6, random),
        spent: 0,
        fair: between(-0.1, 0.1, random),
        fav: type === 'bywalec' ? shop.fav : null,
        buys: 0,
        waits: [],
        uBest: 0,
        t0: 0,
        rebuys: 0,
      };
    },
  };
}
