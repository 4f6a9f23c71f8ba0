// What a customer orders before the menu board.
import { oneOf } from '../../core/chance';
import { grosze } from '../../core/ledger';
import type { Random } from '../../core/rng';
import type { CustomerOrder, SaleDecision } from '../../district/hooks';
import { COFFEE, type Customer, ESPRESSO, TALK, TYPES } from './customers';
import type { OfferItem } from './offer';
import { isFresh } from './quality';
import type { Taste } from './taste';

type Coffee = CustomerOrder['coffee'];

/** Five grams cost this much less. */
export const BULK = 0.95;
/** Utility, in parts of what is needed to buy, above which a customer takes more, and above which it tries a gram. */
const THRILLED = 1.4;
const TEMPTED = 0.8;

/** zł that a customer has for the rest of the visit. */
export const moneyLeft = ({ budget, frac, spent }: Customer) => budget * frac - spent;

function order(item: OfferItem | null, g: number, ppg: number, coffee: Coffee): CustomerOrder {
  const total = grosze(grosze(g * ppg) + (coffee?.p ?? 0));
  return { jarId: item?.j.id ?? null, name: item?.j.name ?? '', g, ppg, coffee, total };
}

interface ChoiceContext {
  random: Random;
  taste: Taste;
  /** The offer of the moment. */
  offer: () => readonly OfferItem[];
  /** Time on the wait clock. */
  now: () => number;
  /** Somebody found the prices too high. */
  lost: () => void;
}

export function createChoice({ random, taste, offer, now, lost }: ChoiceContext) {
  const say = (pool: keyof typeof TALK) => oneOf(random, TALK[pool]);

  /** What the customer likes best, and how much. */
  function favourite(c: Customer, items: readonly OfferItem[]): [OfferItem, number] {
    let best = items[0];
    let u = taste.utility(c, best);
    for (const item of items.slice(1)) {
      const other = taste.utility(c, item);
      if (other > u) [best, u] = [item, other];
    }
    return [best, u];
  }

  return (c: Customer): SaleDecision => {
    const left = moneyLeft(c);
    const { th } = TYPES[c.type];
    const items = offer().filter(({ out, j }) => !out && j.g >= 1);
    c.t0 = now();
    c.noStock = !items.length;
    const coffee: Coffee = random() < 0.6 ? oneOf(random, COFFEE) : null;
    const coffeeOnly = (pool: keyof typeof TALK): SaleDecision => ({
      order: order(null, 0, 0, coffee ?? ESPRESSO),
      bubble: say(pool),
    });
    const canSip = left >= ESPRESSO.p;

    if (!items.length) {
      if (canSip && random() < 0.6) return coffeeOnly('empty');
      return { order: null, bubble: say('empty'), why: 'pusto' };
    }

    const [best, u] = favourite(c, items);
    c.uBest = u / th;

    if (u < th) {
      if (u > TEMPTED * th && left >= best.price && random() < 0.6)
        return { order: order(best, 1, best.price, coffee), bubble: say('meh') };
      const hay = c.type === 'koneser' && isFresh(best.j);
      if (canSip && random() < 0.5) return coffeeOnly(hay ? 'fresh' : 'coffee');
      lost();
      return { order: null, bubble: say(hay ? 'fresh' : 'no'), why: 'cena' };
    }

    const thrilled = u > THRILLED * th;
    // Without a coffee there is a little more for the rest.
    const purse = left + (coffee ? 0 : ESPRESSO.p);
    const priceFor = (g: number) => best.price * (g === 5 ? BULK : 1);
    const size = (thrilled ? [5, 3, 1] : [3, 1, 5]).find((g) => g * priceFor(g) <= purse && g <= best.j.g);
    if (size)
      return { order: order(best, size, priceFor(size), coffee), bubble: say(thrilled ? 'wow' : 'ok') };
    if (canSip) return coffeeOnly('coffee');
    return { order: null, bubble: '😕 Nie stać mnie…', why: 'budżet' };
  };
}
