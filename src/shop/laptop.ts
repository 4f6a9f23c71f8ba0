// The laptop on the grow room's desk: the player's shop, bank and office. One screen with a row of tabs, its own and
// those that other components add.
import { give } from '../core/give';
import { esc } from '../core/ledger';
import { listed } from '../player/stuff/contents';
import { createAcademy } from './laptop/academy';
import { actions } from './laptop/actions';
import { createCart } from './laptop/cart';
import { createCup, cupScore } from './laptop/cup';
import { createFinances } from './laptop/finances';
import { createMarket } from './laptop/market';
import { act, button, count, money } from './laptop/markup';
import { arrivals, createOrders } from './laptop/orders';
import { createShop } from './laptop/shop';
import type { LaptopContext, LaptopPage, LaptopScreenState, LaptopTab } from './laptop/types';

export { CUP_EVERY } from './laptop/cup';
export { CAT_OF } from './laptop/lines';
export type { LaptopContext, LaptopTab } from './laptop/types';

/** Names in the message about unpacked cartons. */
const NAMED = 6;

export function createLaptop(ctx: LaptopContext) {
  const st: LaptopScreenState = {
    tab: 'shop',
    shop: 'seed',
    seedF: 'all',
    cart: [],
    deliv: 'std',
    fin: 30,
    ak: null,
    akQ: '',
    akKat: 'all',
    data: null,
    loading: false,
  };

  const cup = createCup(ctx);
  const academy = createAcademy(ctx, st);
  const own: LaptopTab[] = [
    tab('shop', () => '🛒 Sklep', createShop(ctx, st)),
    tab('cart', () => `🧺 Koszyk${inBrackets(piecesInCart())}`, createCart(ctx, st)),
    tab('orders', () => `📦 Zamówienia${inBrackets(underWay())}`, createOrders(ctx)),
    tab('fin', () => '💰 Finanse', createFinances(ctx, st)),
    tab('market', () => '🤝 Rynek', createMarket(ctx)),
    tab('cup', () => '🏆 Zawody', cup),
    tab('ak', () => '📚 Akademia', academy),
  ];
  const [shop] = own;

  const piecesInCart = () => st.cart.reduce((sum, { qty }) => sum + qty, 0);
  const underWay = () => ctx.G().orders.length + ctx.G().parcels.length;

  const openTab = actions({
    lpTab({ t = '' }) {
      st.tab = t;
      if (t === 'ak') void academy.load();
    },
  });

  const tick = () => arrivals(ctx);

  return {
    st,

    /** The whole screen. */
    html(): string {
      tick();
      const added = ctx.getExt();
      const isOpen = ({ k }: LaptopTab) => k === st.tab;
      const tabs = [...own, ...added].map(
        (t) =>
          `<button type="button"${isOpen(t) ? ' class="on"' : ''}${act('lpTab', { t: t.k })}>${esc(t.label())}</button>`,
      );
      const body = added.find(isOpen) ?? own.find(isOpen) ?? shop;
      return [
        '<div class="lap"><div class="mh"><h2>Valtrop · laptop</h2>',
        count(money(ctx.G().buds)),
        button('✕', `${act('close')} aria-label="Zamknij"`),
        `</div><div class="tabs lt">${tabs.join('')}</div><div class="lbody">${body.html()}</div></div>`,
      ].join('');
    },

    /** A click on an element of the screen; true when it was the laptop's. */
    act(d: DOMStringMap, el: HTMLElement): boolean {
      const before = place(st);
      const handled = [...ctx.getExt(), { act: openTab }, ...own].some((t) => t.act?.(d, el));
      if (place(st) !== before) el.closest('.lap')?.querySelector('.lbody')?.scrollTo(0, 0);
      return handled;
    },

    /** Something was typed into a field of the screen. */
    input: (d: DOMStringMap, el: HTMLElement): boolean =>
      [...ctx.getExt(), ...own].some((t) => t.input?.(d, el)),

    /** Orders that are due arrive. */
    tick,

    /** The growers' cup moves on. */
    cupTick: cup.tick,
    cupScore,

    /** Another game begins, in which nothing has been chosen yet. */
    emptyCart() {
      st.cart = [];
    },

    /** Everything in cartons goes into the storage, furniture and lamps apart. */
    unpack() {
      const names = ctx.unpackAll();
      if (!names.length) return;
      const more = names.length > NAMED ? '…' : '';
      ctx.toast(
        `Rozpakowano kartony: ${listed(names.slice(0, NAMED))}${more}. Wszystko leży na regale. Kartony z meblami trzeba rozpakować na miejscu (X).`,
      );
    },

    give,
  };
}
export type LaptopApi = ReturnType<typeof createLaptop>;

const tab = (k: string, label: () => string, page: LaptopPage): LaptopTab => ({ ...page, k, label });

const inBrackets = (n: number) => (n ? ` (${n})` : '');

/** Where the player is: another place is read from its top. */
const place = ({ tab, shop, ak }: LaptopScreenState) => [tab, shop, ak].join('/');
