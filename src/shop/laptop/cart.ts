// The cart, the choice of a courier, and paying. What is paid for is on its way until `orders.ts` hands it over.
import { DELIVERY } from '../../core/items';
import { esc, grosze } from '../../core/ledger';
import { nextId } from '../../core/state';
import type { OrderKind } from '../../core/types';
import { actions } from './actions';
import { CAT_OF, line } from './lines';
import { act, button, count, entry, group, heading, list, money, note, off } from './markup';
import type { CartLine, LaptopContext, LaptopScreenState } from './types';

/** The courier comes between these hours. */
const FROM = 8;
/**
 * Added to the first hour, this puts the arrival between 8:00 and just before 16:00.
 */
const HOURS = 8;

export function createCart(ctx: LaptopContext, st: LaptopScreenState) {
  const sum = ({ price, qty }: CartLine) => price * qty;
  const cartSum = () => grosze(st.cart.reduce((total, l) => total + sum(l), 0));
  // The threshold is held against the goods alone, without the fee. A courier with no threshold is
  // never free, while a sum exactly on it already is.
  const isFree = ({ free }: { free?: number }) => free !== undefined && cartSum() >= free;

  // Needs `st.deliv` to be a key of DELIVERY, which `lpDeliv` checks before it stores a choice.
  function delivFee() {
    const courier = DELIVERY[st.deliv];
    return isFree(courier) ? 0 : courier.price;
  }

  function addCart(kind: OrderKind, id: string | number, pk?: number) {
    const more = line(kind, id, pk);
    // The comparison uses the id that `line` gave back, as that is the one stored in the cart.
    // Lines that differ only in `pk` stay apart.
    const same = st.cart.find((l) => l.kind === kind && l.id === more.id && l.pk === pk);
    if (same) same.qty++;
    else st.cart.push({ ...more, qty: 1 });
    // The ones before it would cover the sum.
    ctx.toast(`Do koszyka: ${esc(more.label)}.`, true, 'cart');
  }

  // The index comes from a button, so one without a line is ignored. A quantity that falls to 0
  // removes the line: 1 with a step of −1 leaves none, and the following lines move up by one.
  function change(index: number, by: number) {
    const l = st.cart[index];
    if (!l) return;
    l.qty += by;
    if (l.qty <= 0) st.cart.splice(index, 1);
  }

  const tooDear = (total: number) =>
    `Za mało pieniędzy: zamówienie kosztuje ${money(total)}, masz ${money(ctx.G().buds)}.`;

  // Nothing is changed until the money is known to suffice, so a refused order leaves cart, ledger
  // and balance as they were. The fee and the total are taken while the cart is still full, since
  // both are worked out from it.
  function checkout() {
    if (!st.cart.length) return;
    const g = ctx.G();
    const fee = delivFee();
    const total = grosze(cartSum() + fee);
    if (g.buds < total) {
      ctx.toast(tooDear(total), false);
      return;
    }
    // The ledger gets one entry for each category, not for each line: two lines of 40 and 60 zł in
    // the same category are booked as 100.
    const spent = new Map<string, number>();
    for (const l of st.cart) {
      const category = CAT_OF(l.kind, l.id);
      spent.set(category, (spent.get(category) ?? 0) + sum(l));
    }
    const id = nextId(g);
    const courier = DELIVERY[st.deliv];
    for (const [category, amount] of spent) ctx.book('out', category, amount, `Zamówienie #${id}`);
    ctx.book('out', 'Dostawa', fee, `${courier.name}, zamówienie #${id}`);
    g.buds -= total;

    const day = ctx.cal();
    // The hour of ordering doesn't count, only the day. Ordered on day 12.9 with a courier of 1
    // day and a draw of 0.5, the parcel is due at 12 + 1 + (8 + 4) / 24 = 13.5, which is noon of
    // the next day.
    const eta = Math.floor(day) + courier.days + (FROM + Math.random() * HOURS) / 24;
    g.orders.push({ id, items: st.cart, day, eta, deliv: st.deliv, total });
    // The order now holds the old array itself, so the cart must get a new one; emptying it in
    // place would empty the order too.
    st.cart = [];
    st.tab = 'orders';
    ctx.toast(`Zamówienie #${id} opłacone (${money(total)}). Kurier przyjedzie ${ctx.dayLabel(eta)}.`);
  }

  function lineRow(l: CartLine, k: number) {
    // With `of` a double click on the last one of a line isn't one on the line that moves up into its place.
    const of = `${l.kind} ${l.id} ${l.pk ?? ''}`;
    const step = (sign: string, d: number) => button(sign, act('lpQty', { k, d, of }), 'step');
    return entry(
      l.kind === 'seed' ? '🌱' : '📦',
      esc(l.label),
      `${money(l.price)} za sztukę · ${CAT_OF(l.kind, l.id)}`,
      group(step('−', -1), count(l.qty), step('+', 1), count(money(sum(l)))),
    );
  }

  // Each courier is tested against the present cart, so the choices show "gratis" as soon as the
  // goods reach their threshold, whether chosen or not.
  function courierChoice(key: string) {
    const courier = DELIVERY[key];
    const { name, days, free, price } = courier;
    const when = days === 1 ? 'jutro' : `za ${days} dni`;
    const from = free === undefined ? '' : ` · gratis od ${money(free)}`;
    const on = key === st.deliv ? ' checked' : '';
    return `<label class="opt"><input type="radio" name="dl"${on}${act('lpDeliv', { k: key })}><div>${name}<small>${when}, paczka pod drzwi pokoju${from} · dyskretne opakowanie</small></div>${count(isFree(courier) ? 'gratis' : money(price))}</label>`;
  }

  // The button is switched off by the same comparison of money and total that `checkout` makes
  // again for itself before it takes anything.
  function html() {
    if (!st.cart.length) return note('Koszyk jest pusty. Wybierz coś w sklepie.');
    const fee = delivFee();
    const { name } = DELIVERY[st.deliv];
    const total = cartSum() + fee;
    const short = ctx.G().buds < total;
    return [
      list(st.cart.map(lineRow), 'one'),
      heading('Dostawa'),
      ...Object.keys(DELIVERY).map(courierChoice),
      `<div class="sum"><span class="muted">Towar ${money(cartSum())} · dostawa (${name}) ${money(fee)}</span>`,
      group(
        `<b>Razem ${money(total)}</b>`,
        button('Zamawiam i płacę', act('lpPay') + off(short, tooDear(total)), 'pri'),
      ),
      short ? note(tooDear(total), 'ochre') : '',
      '</div>',
    ].join('');
  }

  return {
    html,
    act: actions({
      // Data attributes are text, so `pk` becomes a number for the strict comparison in `addCart`.
      // An absent one must stay undefined: Number would make it NaN, which equals nothing, and
      // each click would start a new line.
      lpAdd: ({ kind, id = '', pk }) =>
        addCart(kind as OrderKind, id, pk === undefined ? undefined : Number(pk)),
      lpQty: ({ k, d }) => change(Number(k), Number(d)),
      // An unknown key is ignored, as `delivFee` and `html` read the chosen courier without a
      // check.
      lpDeliv({ k = '' }) {
        if (Object.hasOwn(DELIVERY, k)) st.deliv = k;
      },
      lpPay: checkout,
    }),
  };
}
