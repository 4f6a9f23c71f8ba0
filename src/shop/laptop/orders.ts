// What is paid and under way, and how it arrives: as cartons that the courier leaves behind.
import { counted } from '../../core/decimals';
import { DELIVERY } from '../../core/items';
import { esc } from '../../core/ledger';
import type { OrderRecord } from '../../core/types';
import { isEmptyBox, isGoods, lineText, listed } from '../../player/stuff/contents';
import { bar, count, money, note, notice } from './markup';
import type { LaptopContext } from './types';

/** Where an order seems to be when less than this share of its way is behind it, and how full its bar is. */
const STAGES: [before: number, text: string, shown: number][] = [
  [0.15, 'Przyjęte', 0.1],
  [0.45, 'Nadane', 0.35],
  [0.8, 'W sortowni', 0.6],
  [Number.POSITIVE_INFINITY, 'U kuriera, w drodze', 0.85],
];

/** Hands over what is due; called after every step of the simulation. */
export function arrivals(ctx: LaptopContext) {
  const g = ctx.G();
  const now = ctx.cal();
  const due = g.orders.filter(({ eta }) => eta <= now);
  if (!due.length) return;
  g.orders = g.orders.filter((order) => !due.includes(order));
  const n = due.reduce((sum, order) => sum + ctx.deliver(order), 0);
  const cartons = n === 1 ? 'karton' : `${n} ${counted(n, 'karton', 'kartony', 'kartonów')}`;
  ctx.toast(
    `📦 Kurier zostawił ${cartons} na chodniku przed coffee shopem. Podejdź, weź karton (E), wnieś gdzie chcesz i rozpakuj (X).`,
  );
}

export function createOrders(ctx: LaptopContext) {
  function orderRow({ id, items, day, eta, deliv, total }: OrderRecord) {
    const behind = (ctx.cal() - day) / Math.max(0.01, eta - day);
    const [, text, shown] = STAGES.find(([before]) => behind < before) ?? STAGES[STAGES.length - 1];
    return [
      `<div class="tr"><b>#${id} · ${esc(DELIVERY[deliv]?.name ?? deliv)}</b>${count(money(total))}`,
      `<small class="all">${listed(items.map(lineText))}</small>${bar(shown)}`,
      `<small>${text} · dostawa ${ctx.dayLabel(eta)}</small></div>`,
    ].join('');
  }

  return {
    html() {
      const { boxes, orders } = ctx.G();
      const waiting = boxes.filter((b) => isGoods(b) && b.lines?.length && !isEmptyBox(b)).length;
      if (!waiting && !orders.length) return note('Brak zamówień w drodze.');
      const left = waiting
        ? notice(
            'warn',
            `📦 Nierozpakowane kartony: ${waiting}`,
            'Leżą przy drzwiach albo tam, gdzie je postawiłeś. Podejdź, wciśnij X, żeby rozpakować, albo E, żeby przenieść.',
          )
        : '';
      return left + orders.map(orderRow).join('');
    },
  };
}
