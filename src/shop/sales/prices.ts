// What the shop's name is worth, and what a jar should and does cost.
import { clamp } from '../../core/rng';
import type { GameState, JarRecord } from '../../core/types';
import { shopOf } from './section';

/** The shop's prices are this many times the wholesaler's. */
export const RETAIL = 4;
const STEP = 0.5;
const LEAST = 1;
/** Reviews that still count. */
const RECENT = 30;

export const toStep = (price: number) => Math.round(price / STEP) * STEP;

interface PricesContext {
  G: () => GameState;
  /** zł per gram that the wholesaler reckons with. */
  jarPrice: (jar: JarRecord) => number;
  /** Prices have changed. */
  refresh: () => void;
}

export type Prices = ReturnType<typeof createPrices>;

export function createPrices({ G, jarPrice, refresh }: PricesContext) {
  /** Reputation, 1 to 5; the newest review weighs almost three times as much as the oldest. */
  function rep(): number {
    const recent = shopOf(G()).reviews.slice(-RECENT);
    if (!recent.length) return 3;
    let sum = 0;
    let weights = 0;
    recent.forEach(({ avg }, i) => {
      const weight = 0.5 + i / recent.length;
      sum += weight * avg;
      weights += weight;
    });
    return sum / weights;
  }

  function repMult(): number {
    const r = rep();
    return r < 3 ? 0.9 + 0.05 * (r - 1) : 1 + 0.075 * (r - 3);
  }

  /** Suggested price, zł per gram. */
  const sugg = (jar: JarRecord) => Math.max(2, toStep(jarPrice(jar) * RETAIL * repMult()));

  const priceOf = (jar: JarRecord) => shopOf(G()).prices[jar.id] ?? sugg(jar);

  function setPrice({ id }: JarRecord, price: number) {
    shopOf(G()).prices[id] = Math.max(LEAST, price);
    refresh();
  }

  /** Back to the suggested price: of one jar, or of all. */
  function resetPrice(jar?: JarRecord) {
    const shop = shopOf(G());
    if (jar) delete shop.prices[jar.id];
    else shop.prices = {};
    refresh();
  }

  return { rep, repMult, sugg, priceOf, setPrice, resetPrice };
}

/** How a price compares with the suggested one. */
export type Level = 'tanio' | 'w normie' | 'drogo';
export function levelOf(price: number, suggested: number): Level {
  const d = price / suggested;
  return d < 0.92 ? 'tanio' : d > 1.1 ? 'drogo' : 'w normie';
}

/** Price of a counter display's pack: none when it is the usual one. */
export function displayPrice(price: number, usual: number): number | undefined {
  const set = clamp(toStep(price), LEAST, 4 * usual);
  return set === usual ? undefined : set;
}
