// The laptop's tab for cacti: the shop, the player's own plants, and the collectors.
import { counted } from '../../core/decimals';
import { fmtB, grosze } from '../../core/ledger';
import { act as attributes, count, entry, group, note, button as plain } from '../../core/markup';
import type { LaptopTab } from '../../shop/laptop/types';
import type { CactiContext, CactusBench } from '../cactus';
import { sizeTxt } from './hint';
import { fits, offers } from './offers';
import { type CactusPlant, isTray, newPlant, takeNumber } from './plant';
import { price } from './price';
import { BY, RARITY, ROOTS } from './species';
import type { CactusState, Stock } from './state';

/**
 * Which optional fields count depends on `k`: seeds and items use `n`, plants use `age` or `L`.
 * Whatever a row leaves out is filled in by `buy`.
 */
interface CactusShopRow {
  k: 'seed' | 'plant' | 'item';
  /** A species, or a graft stock. */
  id: string;
  /** Pieces. */
  n?: number;
  /** Months, and cm. */
  age?: number;
  L?: number;
  /** zł. */
  price: number;
  label: string;
  /** Size of the coffee shop from which it is sold. */
  lv?: number;
}

// biome-ignore format: a table
export const SHOP: readonly CactusShopRow[] = [
  { k: 'seed', id: 'wil', n: 20, price: 25, label: 'Nasiona L. williamsii ×20' },
  { k: 'seed', id: 'cae', n: 20, price: 30, label: 'Nasiona L. caespitosa ×20' },
  { k: 'plant', id: 'wil', age: 12, price: 15, label: 'Pejotl williamsii, roczna siewka (ok. 1 cm)' },
  { k: 'plant', id: 'wil', age: 36, price: 85, label: 'Pejotl williamsii, 3 lata (ok. 3 cm, kwitnie po zimie)' },
  { k: 'plant', id: 'cae', age: 30, price: 70, label: 'L. caespitosa, 2,5 roku (ok. 2,5 cm)' },
  { k: 'plant', id: 'pach', L: 30, price: 50, label: 'San Pedro (T. pachanoi), ukorzeniona sadzonka 30 cm' },
  { k: 'seed', id: 'dif', n: 20, price: 55, label: 'Nasiona L. diffusa ×20', lv: 2 },
  { k: 'plant', id: 'dif', age: 24, price: 90, label: 'L. diffusa, 2 lata (ok. 2 cm)', lv: 2 },
  { k: 'plant', id: 'jou', age: 24, price: 100, label: 'L. „Jourdaniana”, 2 lata (ok. 2 cm)', lv: 2 },
  { k: 'plant', id: 'peru', L: 30, price: 85, label: 'Peruvian Torch, sadzonka 30 cm', lv: 2 },
  { k: 'plant', id: 'brid', L: 30, price: 100, label: 'Bolivian Torch, sadzonka 30 cm', lv: 2 },
  { k: 'item', id: 'pere', n: 5, price: 40, label: 'Podkładki Pereskiopsis ×5 (do siewek do 1,2 cm)' },
  { k: 'item', id: 'trich', n: 1, price: 25, label: 'Podkładka: pień Trichocereus (do roślin 1,2-4 cm)' },
];

const SIGNS = { seed: '🌰', item: '🌿', plant: '🌵' };
/**
 * Purchases and sales are both booked under this one category.
 */
const CATEGORY = 'Kaktusy';

type Page = 'shop' | 'mine' | 'coll';
/**
 * The buttons are built with these names, but `act` gets them back from the page as plain strings,
 * so a new one needs its own branch there.
 */
type Op = 'tab' | 'buy' | 'buyRare' | 'sell' | 'order';

/** A plant of the player's; `place` is its place on the rack. */
interface Owned {
  /**
   * The state's own object, not a copy: `sell` finds it in `stock` by identity.
   */
  P: CactusPlant;
  place?: number;
}

/**
 * Lists the stock first, then the rack. The index in this list is the `k` that the buttons of
 * "mine" carry and `sell` reads, so both must use this same order. With 2 plants in stock and a
 * plant, a tray and a plant on the rack, the rack plants get `k` 2 and 3 but keep the places 0 and
 * 2.
 */
function allPlants({ stock, slots }: CactusState): Owned[] {
  const onRack = slots.flatMap((P, place) => (P && !isTray(P) ? [{ P, place }] : []));
  return [...stock.map((P) => ({ P })), ...onRack];
}

/**
 * Gives the laptop a tab that `html` draws as text and `act` drives by the data attributes of its
 * buttons. Both ask `st()` anew on every call, as there may be no state yet.
 */
export function createTab(ctx: CactiContext, bench: CactusBench): LaptopTab {
  const { G, toast, esc, save, money } = ctx;
  const { st, build, week, mk } = bench;
  // Kept here and not in the saved state: the open page outlives each redraw, and a newly created
  // tab starts with the shop.
  let lst: Page = 'shop';

  // What it shows

  const button = (text: string, op: Op, data: Record<string, string | number>, kind = '') =>
    plain(text, attributes('lpCact', { op, ...data }), kind);
  const item = (sign: string, name: string, text: string, ...right: string[]) =>
    entry(sign, name, text, group(...right));
  const list = (rows: string[]) => `<div class="list scroll">${rows.join('')}</div>`;

  // Only plants of the group `lo` with more than one head get the head count. Death is looked at
  // before rooting, so a dead graft is not also called rooting.
  function desc(P: CactusPlant) {
    const clump =
      BY[P.s].g === 'lo' && P.heads > 1
        ? `, ${P.heads} ${counted(P.heads, 'główka', 'główki', 'główek')}`
        : '';
    const state = P.dead ? ' · martwy' : P.heal > 0 ? ' · ukorzenia się' : '';
    return `${esc(BY[P.s].name)} · ${sizeTxt(P)}${clump} · ${ROOTS[P.root].name}${state}`;
  }

  function html() {
    const state = st();
    if (!state) return '…';
    const pages: [Page, string][] = [
      ['shop', '🛒 Sklep'],
      ['mine', `🪴 Moje (${allPlants(state).length})`],
      ['coll', '🧐 Kolekcjonerzy'],
    ];
    const strip = pages.map(
      ([t, text]) =>
        `<button type="button"${t === lst ? ' class="on"' : ''} data-act="lpCact" data-op="tab" data-t="${t}">${text}</button>`,
    );
    const { seeds, items } = state;
    // Species whose count has dropped to 0 are left out; when none remain, the note says "brak".
    const kinds = Object.keys(seeds).filter((s) => seeds[s] > 0);
    const sown = kinds.map((s) => `${esc(BY[s].name)} ${seeds[s]}`).join(', ') || 'brak';
    return [
      `<div class="seg wrap">${strip.join('')}</div>`,
      note(
        `Rynek kaktusów w tym tygodniu: ×${mk().toFixed(2)}. 1 dzień gry = 1 miesiąc życia kaktusa. Regał w zapleczu (prawa ściana): 18 miejsc + 3 duże donice na San Pedro. Nasiona: ${sown} · podkładki: Pereskiopsis ${items.pere}, Trichocereus ${items.trich}.`,
      ),
      PAGES[lst](state),
    ].join('');
  }

  // `html` names this table above its declaration, which works because it is called only after
  // `createTab` has run to its end. The keys also serve `act` as the list of pages that may be
  // opened.
  const PAGES: Record<Page, (state: CactusState) => string> = {
    shop() {
      // With no game or no shop the level counts as 1, so the rows with `lv` 2 stay locked.
      const level = G()?.shop?.level ?? 1;
      // Locked rows are shown without a button and not filtered out: `i` has to remain the index
      // in `SHOP`, which `buy` gets. At level 1 the diffusa seeds, index 6, show only the level
      // they need.
      const rows = SHOP.map(({ k, label, price: zl, lv = 1 }, i) =>
        lv > level
          ? item(SIGNS[k], label, `od poziomu lokalu ${lv}`, count(`${zl} zł`))
          : item(SIGNS[k], label, '', count(`${zl} zł`), button('Kup', 'buy', { k: i })),
      );
      return (
        list(rows) +
        note(
          'Rośliny trafiają od razu do magazynu kaktusów. Postaw je na regale (E przy pustym miejscu). Rzadsze odmiany sprzedają kolekcjonerzy.',
        )
      );
    },

    mine(state) {
      const plants = allPlants(state);
      if (!plants.length) return note('Nie masz jeszcze kaktusów.');
      const { want, done } = offers(state, week());
      return list(
        plants.map(({ P, place }, k) => {
          // The full value. The wholesaler pays half of it, the collector `mult` times as much: a
          // plant worth 80 shows 40 on the first button, and 120 on the second if `mult` is 1.5.
          const value = price(P, mk());
          // The first order that is still open and that the plant fits; with -1 there is no
          // collector's button.
          const o = want.findIndex((order, i) => !done.includes(i) && fits(P, order));
          const sales: string[] = [];
          // The next plant moves up into this one's place: by its `id` a double click doesn't sell it as well.
          const { id } = P;
          if (!P.dead) sales.push(button(`Hurtownia ${fmtB(value / 2)}`, 'sell', { k, id }));
          if (o >= 0)
            sales.push(button(`Kolekcjoner ${fmtB(value * want[o].mult)}`, 'order', { k, o, id }, 'pri'));
          const where = place === undefined ? 'magazyn' : 'regał';
          return item('🌵', desc(P), `${where} · wartość ${fmtB(value)}`, ...sales);
        }),
      );
    },

    coll(state) {
      const { want, sell, done } = offers(state, week());
      // Filled orders stay in the list with a note, since `done` holds indexes into `want`.
      const orders = want.map(({ s, minL, minD, own, mult }, i) => {
        // An order with a `minL` is measured by length, one without it by diameter.
        const size = minL ? `od ${minL} cm długości` : `od ${minD} cm średnicy`;
        return item(
          '🧐',
          esc(BY[s].name),
          `${size}${own ? '<span>, tylko na własnych korzeniach</span>' : ''}`,
          count(`×${mult.toFixed(1)} ceny`),
          done.includes(i) ? count('zrealizowane') : '',
        );
      });
      // Bought offers stay too, so that `k` remains the index `buyRare` looks up.
      const rare = sell.map(({ P, cost, sold }, k) => {
        const { name, color } = RARITY[BY[P.s].rar];
        return item(
          '✨',
          desc(P),
          `<span style="color:${color}">${name}</span>`,
          count(fmtB(cost)),
          sold ? count('kupione') : button('Kup', 'buyRare', { k }),
        );
      });
      return [
        '<h2>Zlecenia kupna (do końca tygodnia)</h2>',
        list(orders),
        '<h2>Kolekcjonerzy sprzedają</h2>',
        list(rare),
        note('Rośliny z giełdy częściej mają wełnowce: przez pierwsze dni oglądaj je lupą (F).'),
      ].join('');
    },
  };

  // What its buttons do

  function pay(amount: number, what: string) {
    const paid = money.spend(amount, CATEGORY, what);
    if (!paid) toast('Za mało pieniędzy.', false);
    return paid;
  }

  // An index outside `SHOP` arrives as undefined and ends here. Payment is the last condition, so
  // nothing is charged for a purchase that doesn't happen.
  function buy({ stock, seeds, items }: CactusState, row: CactusShopRow | undefined) {
    if (!row || !pay(row.price, row.label)) return;
    // A San Pedro row gives only `L`, so its plant is 12 months old, and `bought` is 12 as well.
    const { k, id, n = 1, age = 12, L } = row;
    // A species bought for the first time has no count yet and starts from 0: two packets of 20
    // make 20, then 40.
    if (k === 'seed') seeds[id] = (seeds[id] ?? 0) + n;
    else if (k === 'item') items[id as Stock] += n;
    else stock.push(Object.assign(newPlant(id, { age, L, moist: 0 }, bench.random), { bought: age }));
    toast(`🌵 Kupione: ${esc(row.label)}.`);
    void save();
  }

  function buyRare(state: CactusState, k: number) {
    const offer = offers(state, week()).sell[k];
    if (!offer || offer.sold) return;
    const { name } = BY[offer.P.s];
    if (!pay(offer.cost, name)) return;
    // The check above turns down a second purchase by this flag, and "coll" shows "kupione" by it.
    offer.sold = true;
    // The clone carries the offer's own `id`, so a new one is written over it.
    const id = `${takeNumber()}-r`;
    // A deep copy: the nested records of the player's plant are not shared with the offer, which
    // stays on show.
    state.stock.push({ ...structuredClone(offer.P), id, bought: offer.P.age });
    toast(`🌵 Kupione od kolekcjonera: ${esc(name)}.`);
    void save();
  }

  /** To the wholesaler, or to the collector whose order `o` is. */
  function sell(state: CactusState, k: number, o?: number) {
    const owned = allPlants(state)[k];
    if (!owned) return;
    const { P, place } = owned;
    // Worked out anew at the moment of sale; the amount on the button is only what was shown.
    let v = price(P, mk());
    // All refusals in both branches come before the first change to the state, so a sale that
    // fails leaves plant, order and money as they were.
    if (o === undefined) {
      if (P.dead) return;
      v /= 2;
    } else {
      const { want, done } = offers(state, week());
      // The order is tested again here, since it may have been filled since the page was drawn.
      if (!want[o] || done.includes(o) || !fits(P, want[o])) return;
      v *= want[o].mult;
      done.push(o);
    }
    if (place === undefined) state.stock.splice(state.stock.indexOf(P), 1);
    else {
      // The slot is emptied, not cut out, because the other plants are known by their places. The
      // rack is then built again without this one.
      state.slots[place] = null;
      build();
    }
    v = grosze(v);
    const { name } = BY[P.s];
    money.earn(v, CATEGORY, `${name} (${o === undefined ? 'hurtownia' : 'kolekcjoner'})`);
    state.sold++;
    toast(`🌵 Sprzedano ${esc(name)} za ${fmtB(v)}.`);
    void save();
  }

  // The result says whether the click belonged to this tab, not whether anything came of it: a
  // refused purchase gives true as well.
  function act({ act: name, op, t, k, o }: DOMStringMap): boolean {
    if (name !== 'lpCact') return false;
    const state = st();
    if (!state) return true;
    // `hasOwn` lets through only the three pages; an inherited name such as "toString" would
    // otherwise be taken for a page.
    if (op === 'tab' && t && Object.hasOwn(PAGES, t)) lst = t as Page;
    // Data attributes are text, so "3" becomes 3. A missing one becomes NaN, which finds no row,
    // and `buy` returns.
    if (op === 'buy') buy(state, SHOP[Number(k)]);
    if (op === 'buyRare') buyRare(state, Number(k));
    if (op === 'sell') sell(state, Number(k));
    // A missing `o` becomes NaN here, not undefined, so it finds no order and is not mistaken for
    // a sale to the wholesaler.
    if (op === 'order') sell(state, Number(k), Number(o));
    return true;
  }

  return { k: 'cact', label: () => '🌵 Kaktusy', html, act };
}
