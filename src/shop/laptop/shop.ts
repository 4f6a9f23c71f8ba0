// The catalogue from which the player fills the cart, and where stored equipment is sold back.
import { actions } from './actions';
import { accessories, decorations, drinks, furniture, gadgets, items, lamps, pots, soils } from './goods';
import { choice } from './markup';
import { createResale } from './resale';
import { isSeedFilter, seedBank } from './seedbank';
import type { LaptopContext, LaptopScreenState } from './types';

export function createShop(ctx: LaptopContext, st: LaptopScreenState) {
  // One resale serves two places: its packed furniture appears under the furniture on sale, and
  // its full page is a category of its own.
  const resale = createResale(ctx);

  // The bodies are functions, so only the open category is built, from the state of the game at
  // that moment.
  const categories: Record<string, [text: string, html: () => string]> = {
    seed: ['Seedbank', () => seedBank(ctx, st)],
    lamp: ['Lampy', lamps],
    pot: ['Doniczki', pots],
    soil: ['Ziemia', soils],
    gadget: ['Sprzęt', () => gadgets(ctx)],
    item: ['Nawozy i środki', items],
    furn: ['🪑 Meble', () => furniture(ctx) + resale.packed()],
    acc: ['🧪 Akcesoria', () => accessories(ctx)],
    drink: ['🥤 Napoje', () => drinks(ctx)],
    deco: ['Dekoracje', () => decorations(ctx)],
    resell: ['♻️ Sprzedaj sprzęt', resale.html],
  };
  const buttons = Object.entries(categories).map(([key, [text]]) => [key, text] as const);

  const own = actions({
    lpShop({ t = '' }) {
      // Unknown keys are ignored, which keeps the lookup by `st.shop` in `html` from failing.
      if (Object.hasOwn(categories, t)) st.shop = t;
    },
    lpSeedF({ t = '' }) {
      if (isSeedFilter(t)) st.seedF = t;
    },
  });

  return {
    html: () => choice('lpShop', 't', buttons, st.shop) + categories[st.shop][1](),
    // The shop's own actions come first, and resale is asked only when they decline. Cart buttons
    // send `lpAdd`, which neither of them handles, so that click is left to the caller.
    act: (d: DOMStringMap) => own(d) || resale.act(d),
  };
}
