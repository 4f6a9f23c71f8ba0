// The till: goods leave the shop, money comes in.
import { ACC, dispTake } from '../../core/acc';
import { esc, grosze } from '../../core/ledger';
import type { GameState } from '../../core/types';
import type { CustomerOrder, OrderExtra, ServeResult } from '../../district/hooks';
import type { Accessories } from './accessories';
import { type Customer, TYPES } from './customers';
import type { DrinkGoods, ShelfGoods } from './extras';
import { cents, whole } from './format';
import type { OfferItem } from './offer';
import { trueQ } from './quality';
import { shopOf } from './section';

const CATEGORY: Record<OrderExtra['kind'], string> = {
  joint: 'Jointy',
  drink: 'Napoje',
  acc: 'Akcesoria',
  tag: 'Akcesoria',
};
/** Grams: rounding must not turn a customer away. */
const SLACK = 0.01;

interface TillContext {
  G: () => GameState;
  /** What is on show at this moment. */
  offer: () => readonly OfferItem[];
  accessories: Accessories;
  tags: ShelfGoods;
  drinks: () => DrinkGoods;
  earn: (amount: number) => void;
  book: (t: 'in' | 'out', c: string, amount: number, n: string, g?: number, s?: string) => void;
  chime: () => void;
  now: () => number;
  queueLen: () => number;
  /** Goods have gone. */
  sold: () => void;
}

/** Not markup. */
const orderText = ({ g, name, coffee, extra = [] }: CustomerOrder) =>
  [g && `${g} g ${name}`, coffee?.n, ...extra.map((one) => one.name)].filter(Boolean).join(' + ');

export function createTill(ctx: TillContext) {
  /** Takes an extra out of the world or the stock; false when it is gone. */
  function take(one: OrderExtra): boolean {
    const g = ctx.G();
    if (one.kind === 'tag') return ctx.tags.takeOne(one.id);
    if (one.kind === 'drink') return ctx.drinks().takeOne(one.id);
    if (one.kind === 'joint') {
      const { joints = [] } = g.inv;
      const at = joints.findIndex(({ id }) => id === one.id);
      if (at >= 0) joints.splice(at, 1);
      return at >= 0;
    }
    if (ACC[one.id]?.disp && dispTake(g, one.id, ctx.accessories.reachable())) return true;
    const { acc } = g.inv;
    if (!acc || !(acc[one.id] > 0)) return false;
    acc[one.id]--;
    return true;
  }

  function serve(c: Customer | undefined, order: CustomerOrder | undefined): ServeResult | null {
    if (!c || !order) return null;
    const g = ctx.G();
    const { stats } = shopOf(g);
    const who = TYPES[c.type].name;

    const jar = order.g > 0 ? ctx.offer().find(({ j }) => j.id === order.jarId)?.j : undefined;
    if (order.g > 0) {
      if (!jar || jar.g < order.g - SLACK) {
        stats.lost++;
        return { ok: false, leave: true, bubble: '😕 Już nie ma? Szkoda…' };
      }
      jar.g = Math.max(0, jar.g - order.g);
      g.sold += order.g;
      stats.g += order.g;
      c.boughtJ = trueQ(jar);
    }

    let booked = 0;
    for (const one of order.extra ?? []) {
      if (take(one)) {
        ctx.book('in', CATEGORY[one.kind], one.price, `${who}: ${one.name}`);
        stats.extra = (stats.extra ?? 0) + one.price;
        booked += one.price;
      } else order.total = grosze(order.total - one.price);
    }

    const { total } = order;
    ctx.earn(total);
    ctx.chime();
    ctx.book(
      'in',
      'Coffee shop',
      grosze(total - booked),
      `${who}: ${orderText(order)}`,
      jar && order.g,
      jar && String(jar.strain),
    );

    stats.zl += total;
    c.spent += total;
    c.buys++;
    c.waits.push(ctx.now() - c.t0);
    ctx.sold();
    return { ok: true, bubble: `💶 +${whole(total)} zł · dzięki!` };
  }

  return {
    serve,

    registerHint(c?: Customer, order?: CustomerOrder): string {
      const n = ctx.queueLen();
      if (!c || !order) {
        const line = n > 0 ? `w kolejce: ${n} (klient jeszcze idzie do kasy)` : 'nikt nie czeka';
        return `<b>Kasa</b><span>${line}</span>`;
      }
      const { icon, name } = TYPES[c.type];
      const queue = n > 1 ? ` · w kolejce: ${n}` : '';
      return `<b>${icon} ${name}: ${esc(orderText(order))}</b><span><kbd>E</kbd> obsłuż i pobierz ${cents(order.total)} zł${queue}</span>`;
    },
  };
}
