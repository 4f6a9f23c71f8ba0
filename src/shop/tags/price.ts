// What a piece of goods costs in the shop, and how the wheel changes that.
import { ACC } from '../../core/acc';
import type { OrderLine } from '../../core/types';
import { DRINKS, zl } from '../../player/goods/machines';

/** zł that accessories and drinks without a catalogue row cost, and what other goods without a price cost the shop. */
const UNKNOWN = { acc: 10, drink: 7, bought: 8 };
const MARKUP = 1.6;
const LEAST = { standard: 3, price: 1 };

/** The standard price of one piece, by the order line that it came from. */
export function basePrice({ kind, id, price }: Pick<OrderLine, 'kind' | 'id'> & { price?: number }): number {
  if (kind === 'acc') return ACC[id]?.sell ?? UNKNOWN.acc;
  if (kind === 'drink') return DRINKS[id]?.sell ?? UNKNOWN.drink;
  return Math.max(LEAST.standard, Math.round(MARKUP * (price ?? UNKNOWN.bought)));
}

/** One notch of the wheel; `d` is 1 when it is turned down, which makes the goods cheaper. */
export function turned(price: number, d: number, big: boolean): number {
  const step = (price < 20 ? 0.5 : price < 100 ? 1 : 5) * (big ? 10 : 1);
  return Math.max(LEAST.price, Math.round(2 * (price - d * step)) / 2);
}

export const inZl = (price: number) => `${zl(price)} zł`;
