// The sales' part of the saved game.
import type { ShopState } from '../../core/sections';
import type { GameState } from '../../core/types';

type Own = 'prices' | 'reviews' | 'pending' | 'stats';
export type SalesState = ShopState & Required<Pick<ShopState, Own>>;

/** The shop's section with whatever an older or a new game lacks. */
export function shopOf(g: GameState): SalesState {
  g.shop ??= { level: 1 };
  const { shop } = g;
  shop.prices ??= {};
  shop.reviews ??= [];
  shop.pending ??= [];
  shop.stats ??= { cust: 0, g: 0, zl: 0, lost: 0 };
  shop.level ||= 1;
  return shop as SalesState;
}
