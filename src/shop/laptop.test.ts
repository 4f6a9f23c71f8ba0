/*
 * Plays the laptop through its buttons: cart, orders, deliveries, added tabs, resale, loan,
 * finances and escaping. `press` sends an action with its data attributes, `read` gives a tab's
 * visible text with `|` for each run of tags, and `game()` returns the state behind both. Each
 * `openLaptop` replaces the global game, so `game()` has to be taken after it. A career begins
 * with 2500 zł and the garden mode with 800 zł, which the expected balances build on.
 */
import { expect, test, vi } from 'vitest';
import { book } from '../core/ledger';
import { STRAINS, strainTags } from '../core/strains';
import type { OrderRecord } from '../core/types';
import { game, openLaptop } from './laptop.fixture';
import { openShop } from './sales.fixture';

/**
 * Data attributes hold strings, so numbers are converted as the page would do it, and `pk` is left
 * out altogether for goods without packs.
 */
const buy = (kind: string, id: string | number, pk?: number) => ({
  kind,
  id: String(id),
  ...(pk !== undefined && { pk: String(pk) }),
});

test('the same goods share a line of the cart, and a line at 0 goes', () => {
  const { laptop, press, toasts } = openLaptop();
  // The pack is part of what makes a line: pack 0 gets its own, and the two presses with pack 3
  // share one of quantity 2.
  for (const pk of [0, 3, 3]) press('lpAdd', buy('seed', 33, pk));
  press('lpAdd', buy('soil', 'uni'));
  expect(laptop.st.cart).toMatchObject([
    { label: 'Fioletowy Ekspres Auto · feminizowane ×1', id: 33, price: 45, qty: 1 },
    { label: 'Fioletowy Ekspres Auto · regularne ×5', id: 33, price: 99, qty: 2 },
    { label: 'Ziemia uniwersalna Plus (3 worki)', price: 30, qty: 1 },
  ]);
  expect(toasts.at(-1)).toBe('Do koszyka: Ziemia uniwersalna Plus (3 worki).');
  // The basket counts pieces, not lines: 1 + 2 + 1.
  expect(laptop.html()).toContain('🧺 Koszyk (4)');
  press('lpQty', { k: '0', d: '-1' });
  // No line has index 7, so this press must change nothing. The one before takes the first line
  // from 1 to 0 and removes it.
  press('lpQty', { k: '7', d: '-1' });
  expect(laptop.st.cart.map(({ qty }) => qty)).toEqual([2, 1]);
});

// Standard delivery is free from exactly 300 zł: 299 + 19 = 318, but 300 stays 300. The express
// courier still adds 39 at that sum.
test.each([
  [299, 'std', 318, '|19 zł|'],
  [300, 'std', 300, '|gratis|'],
  [300, 'exp', 339, '|39 zł|'],
])('goods of %i zł with the courier "%s" cost %i zł', (price, courier, total, fee) => {
  const { laptop, press, read } = openLaptop();
  press('lpAdd', buy('gadget', 'tent'));
  // The price is overwritten so that the goods land exactly on either side of the limit, whatever
  // the tent costs.
  laptop.st.cart[0].price = price;
  press('lpDeliv', { k: courier });
  const text = read('cart');
  expect(text).toContain(fee);
  expect(text).toContain(`Razem ${total} zł`);
  press('lpPay');
  expect(game().buds).toBe(2500 - total);
  expect(game().orders[0].total).toBe(total);
});

test('an order is paid, booked by category, and comes in working hours', () => {
  // A value just below 1 picks the late end of the random delivery time, so `eta` can be held
  // between narrow bounds.
  vi.spyOn(Math, 'random').mockReturnValue(0.999);
  const { laptop, press, read, toasts } = openLaptop();
  // The clock is in days, so this is 23:00 on day 3. The parcel comes just before 16:00 on day 4,
  // which the message counts from 1 and calls day 5.
  game().clk = 3 + 23 / 24;
  for (const line of [buy('drink', 'redbud'), buy('item', 'grow'), buy('item', 'neem'), buy('item', 'bloom')])
    press('lpAdd', line);
  press('lpDeliv', { k: 'exp' });
  const id = game().seq;
  press('lpPay');
  // Four goods make three entries because two of them share a category; delivery is booked apart.
  // 81.6 + 85 + 25 + 39 = 230.6 is what leaves the account, while the message rounds it to 231.
  expect(game().fin.ledger.map(({ c, a, n }) => [c, a, n])).toEqual([
    ['Napoje', 81.6, `Zamówienie #${id}`],
    ['Nawozy', 85, `Zamówienie #${id}`],
    ['Środki ochrony', 25, `Zamówienie #${id}`],
    ['Dostawa', 39, `Kurier ekspres, zamówienie #${id}`],
  ]);
  expect(game().buds).toBeCloseTo(2500 - 230.6, 6);
  const [{ eta, items }] = game().orders;
  expect(eta).toBeGreaterThan(4 + 15.9 / 24);
  expect(eta).toBeLessThan(4 + 16 / 24);
  expect(items).toHaveLength(4);
  expect(laptop.st).toMatchObject({ cart: [], tab: 'orders' });
  expect(toasts.at(-1)).toBe(
    `Zamówienie #${id} opłacone (231 zł). Kurier przyjedzie dnia 5 (jutro, ok. 15:00).`,
  );
  expect(read('orders')).toContain(`|#${id} · Kurier ekspres|231 zł|Red Bud · karton 24 puszek|,|Grow (N)`);
  vi.restoreAllMocks();
});

test('without the money nothing is ordered', () => {
  const { laptop, press, read, toasts } = openLaptop('ogrod');
  press('lpAdd', buy('lamp', 'pro'));
  expect(read('cart')).toContain('Zamawiam');
  expect(laptop.html()).toMatch(/data-act="lpPay" disabled/);
  const why = 'Za mało pieniędzy: zamówienie kosztuje 1600 zł, masz 800 zł.';
  expect(read('cart')).toContain(why);
  // `press` calls the action directly and so gets past the disabled button. The action has to
  // check the money itself, and the cart must survive the refusal.
  press('lpPay');
  expect(toasts.at(-1)).toBe(why);
  expect(game()).toMatchObject({ buds: 800, orders: [], fin: { ledger: [] } });
  expect(laptop.st.cart).toHaveLength(1);
});

// The cartons of all orders that are due add up in one message, 1 + 3 = 4 and 2 + 3 = 5. The three
// rows cover the three Polish plural forms.
test.each([
  [[1], 'karton na'],
  [[1, 3], '4 kartony na'],
  [[2, 3], '5 kartonów na'],
])('orders with %j cartons arrive when the laptop is drawn, once', (cartons, text) => {
  const came: number[] = [];
  const { laptop, toasts } = openLaptop('kariera', {
    deliver({ id }) {
      came.push(id);
      // A delivery that looks at the laptop must not bring the others again.
      laptop.tick();
      return cartons[id];
    },
  });
  const order = (id: number, eta: number): OrderRecord => ({
    id,
    items: [],
    day: 0,
    eta,
    deliv: 'std',
    total: 0,
  });
  // The last order is not due until day 2 and has to stay in the list when the others are taken
  // out.
  game().orders = [...cartons.map((_, id) => order(id, 0.2)), order(9, 2)];
  for (let i = 0; i < 2; i++) laptop.html();
  expect(came).toEqual(cartons.map((_, id) => id));
  expect(game().orders.map(({ id }) => id)).toEqual([9]);
  expect(toasts).toEqual([expect.stringContaining(`📦 Kurier zostawił ${text} chodniku`)]);
});

test('added tabs come first with their actions, and the shop shows in place of one that is gone', () => {
  const seen: string[] = [];
  const added = {
    k: 'x',
    label: () => 'A & B',
    html: () => 'the added tab',
    // `push` returns the new length, which is above 0, so each action is recorded but only
    // `lpLoan` is claimed. The rest falls through to the laptop.
    act: ({ act = '' }: DOMStringMap) => seen.push(act) > 0 && act === 'lpLoan',
    input: () => true,
  };
  const ext = [added];
  const { laptop, press } = openLaptop('kariera', { getExt: () => ext });
  expect(press('lpTab', { t: 'x' })).toBe(true);
  expect(laptop.html()).toMatch(/class="on" data-act="lpTab" data-t="x">A &amp; B<.*the added tab/);
  expect(press('lpLoan')).toBe(true);
  // The added tab claimed the action first, so the laptop's own loan must not have been taken.
  expect(game().loan).toBeUndefined();
  expect(press('lpNobody')).toBe(false);
  expect(seen).toEqual(['lpTab', 'lpLoan', 'lpNobody']);
  // The same array is emptied while the laptop's state still names tab x. The next drawing asks
  // `getExt` again and has to fall back to the shop.
  ext.length = 0;
  expect(laptop.html()).toContain('Nasiona feminizowane');
  expect(laptop.html()).not.toMatch(/class="on" data-act="lpTab"/);
});

test('the seed bank sorts its strains', () => {
  const { laptop, press } = openLaptop();
  const shown = (filter: string) => {
    press('lpSeedF', { t: filter });
    const html = laptop.html();
    return STRAINS.filter(({ name }) => html.includes(`<b>${name}</b>`));
  };
  expect(shown('all')).toHaveLength(29);
  expect(shown('mut').map(({ id }) => id)).toEqual(
    STRAINS.filter(({ g }) => strainTags(g).vis.length).map(({ id }) => id),
  );
  // Auto and foto together make up all 29 strains, and so do the three filters below; a new strain
  // that fits no filter would break the sum.
  expect(shown('auto').length + shown('foto').length).toBe(29);
  expect(shown('ind').length + shown('sat').length + shown('hyb').length).toBe(29);
});

test('what is stored sells for half its price; decorations only when none of their kind is up', () => {
  const { press, read, toasts } = openLaptop();
  const g = game();
  g.inv.lamps.led150 = 1;
  g.inv.decos = ['pCat', 'pCat', 'pSun'];
  // One `pCat` is up, so its two stored copies are neither listed nor sold when pressed. `pSun`
  // hangs nowhere and can go.
  g.decos = ['pCat'];
  const text = read('shop', { shop: 'resell' });
  expect(text).toContain('|LED 150 W|w magazynie: 1 · odkup za 50% ceny|110 zł|Sprzedaj 1|');
  expect(text).toContain('|Plakat „Retro słońce”|w magazynie: 1');
  expect(text).not.toContain('Kosmonauta');
  // The second press finds no lamp left and must not pay: the balance grows by 110 only once.
  for (let i = 0; i < 2; i++) press('lpResell', { kind: 'lamp', id: 'led150' });
  press('lpResell', { kind: 'deco', id: 'pCat' });
  press('lpResell', { kind: 'deco', id: 'pSun' });
  expect(g.inv).toMatchObject({ lamps: { led150: 0 }, decos: ['pCat', 'pCat'] });
  expect(g.buds).toBe(2500 + 110 + 20);
  expect(toasts).toEqual(['Sprzedano: LED 150 W za 110 zł.', 'Sprzedano: Plakat „Retro słońce” za 20 zł.']);
});

test('packed furniture sells with its carton, a display for the packs that are left', () => {
  // The stub pays only for carton 901. For 902 it returns 0, which must lead to no message and no
  // ledger entry.
  const { press, read, toasts } = openLaptop('kariera', { sellFurn: (id) => (id === 901 ? 36 : 0) });
  const g = game();
  g.furn = [{ id: 900, type: 'cbsdisp', packed: true, packs: 12 }];
  g.boxes = [
    { id: 901, cat: 'akcesoria', furn: 900, p: [-4.6, 1, 0] },
    { id: 902, cat: 'mebel', furn: 999, p: null },
  ];
  const row = '|Display CBŚ na ladę (w kartonie)|stoi na regale · odkup za 50% ceny|36 zł|Sprzedaj|';
  for (const shop of ['furn', 'resell']) expect(read('shop', { shop })).toContain(row);
  press('lpSellFurn', { id: '902' });
  press('lpSellFurn', { id: '901' });
  expect(toasts).toEqual(['Sprzedano: Display CBŚ na ladę za 36 zł. Kurier zabierze karton.']);
  expect(g.fin.ledger).toMatchObject([{ t: 'in', c: 'Odsprzedaż mebli', a: 36, n: 'Display CBŚ na ladę' }]);
});

test('a loan costs its fee, and only one is open at a time', () => {
  const { press, read } = openLaptop();
  const g = game();
  g.clk = 6.9;
  expect(read('fin')).toContain(
    '|Pożyczka 5000 zł|oddajesz 5500 zł w ciągu 14 dni, pobierze się sama|Weź pożyczkę|',
  );
  for (let i = 0; i < 2; i++) press('lpLoan');
  // The second press is ignored, so 5000 is added once. The due time 20.4 falls on day 20,
  // fourteen days after day 6, and not at 20.9, a full 14 days after the press.
  expect(g).toMatchObject({ buds: 7500, loan: { back: 5500, due: 20.4 } });
  // One złoty short of the 5500 owed: the repayment is refused whole and the loan stays open.
  g.buds = 5499;
  press('lpRepay');
  expect(g.loan).toBeTruthy();
  g.buds = 7500;
  press('lpRepay');
  expect(g).toMatchObject({ buds: 2000, loan: null });
  const text = read('fin');
  expect(text).toContain('|Wydatki|5500 zł|Pożyczka|5500 zł|');
  expect(text).toContain('|Przychody|5000 zł|Pożyczka|5000 zł|');
  // Repaying 5500 for 5000 borrowed leaves the fee as the balance.
  expect(text).toContain('|Bilans|−500 zł|');
  expect(openLaptop('ogrod').read('fin')).not.toContain('Pożyczka');
});

test('the finances keep to their period and tell what each kind of goods brought', () => {
  const { press, read } = openLaptop();
  const g = game();
  g.clk = 10;
  g.fin.ledger = [
    { d: 2.5, t: 'in', c: 'Susz', a: 168, n: '', g: 40, s: 'Ochra Kush' },
    { d: 9, t: 'in', c: 'Coffee shop', a: 30, n: '' },
    { d: 9, t: 'in', c: 'Ścinki', a: 6, n: '', g: 10 },
    { d: 9, t: 'out', c: 'Prąd', a: 36, n: '' },
  ];
  // Seven days back from 10 reach to day 3, so the sale at 2.5 drops out; `v` 0 sets no limit.
  // Income is 30 + 6 = 36 against 36 spent. The coffee shop entry has no grams and stays out of
  // the list of goods.
  press('lpFin', { v: '7' });
  const week = read('fin');
  expect(week).toContain('|Przychody|+36 zł|Wydatki|−36 zł|Bilans|+0 zł|');
  expect(week).toContain('|Sprzedaż według towaru|Ścinki (trim)|10 g · 6 zł · 0,6 zł/g|Historia operacji|');
  press('lpFin', { v: '0' });
  expect(read('fin')).toContain(
    '|Sprzedaż według towaru|Ochra Kush|40 g · 168 zł · 4,2 zł/g|Ścinki (trim)|10 g · 6 zł · 0,6 zł/g|',
  );
});

test('bud is counted at the wholesaler, at the till and in the street, without what went with it', () => {
  const { read } = openLaptop();
  const { sales, jar, customer } = openShop();
  const { rec } = jar({ name: 'Ochra × Mglisty', strain: 1044 });
  sales.tick(1);
  const order = { jarId: rec.id, name: rec.name, g: 3, ppg: 40 };
  sales.serve(customer('student'), { ...order, coffee: null, total: 120 });
  const extra = [{ kind: 'drink' as const, id: 'redbud', name: 'Red Bud', price: 10 }];
  sales.serve(customer('student'), { ...order, coffee: { n: 'latte', p: 12 }, total: 142, extra });
  sales.serve(customer('student'), { ...order, jarId: null, g: 0, coffee: { n: 'latte', p: 12 }, total: 12 });
  book('in', 'Ulica', 80, `Turysta: 2 g ${rec.name}`, 2, '1044');
  book('in', 'Ulica', 20, `Turysta: joint ${rec.name}`);
  book('in', 'Susz', 20, '', 2, rec.name);
  // Grams are 3 + 3 + 2 + 2 = 10 and money 120 + 120 + 80 + 20 = 340. The coffee and the can are
  // taken off the 142, and the joint, booked without grams, does not count. Entries under the
  // strain's number and under its name meet in one line.
  expect(read('fin')).toContain(
    '|Sprzedaż według towaru|Ochra × Mglisty|10 g · 340 zł · 34,0 zł/g|Historia operacji|',
  );
});

test('trimmings are sold by the whole gram', () => {
  const { press, read, toasts } = openLaptop();
  const g = game();
  g.inv.trim = 2.7;
  // Of 2.7 g only 2 are sold, at 0.6 zł each. The second press finds 0.7 g, less than a whole
  // gram, and does nothing.
  for (let i = 0; i < 2; i++) press('lpTrim');
  expect(g.inv.trim).toBeCloseTo(0.7);
  expect(g.buds).toBeCloseTo(2501.2);
  expect(g.fin.ledger).toMatchObject([{ c: 'Ścinki', a: 1.2, n: 'Ścinki 2 g', g: 2 }]);
  expect(toasts).toEqual(['Sprzedano 2 g ścinek za 1 zł.']);
  g.whole = { d: 0, g: 75 };
  expect(read('market')).toContain('najwyżej 80 g dziennie (dziś sprzedane: 75 g). Hurtownik');
  // `whole` holds the grams of day `d` only, so on the next day the old 75 must read as 0.
  g.clk++;
  expect(read('market')).toContain('(dziś sprzedane: 0 g)');
});

test('no text of the game becomes markup', () => {
  const { laptop, press } = openLaptop('kariera', { unpackAll: () => ['<i>'] });
  const g = game();
  // The text carries a tag, a quote and an ampersand, so it would show up unescaped both between
  // tags and inside an attribute.
  const evil = '<i>"&';
  g.inv.jars[0].name = evil;
  g.fin.ledger = [{ d: 0, t: 'in', c: 'Susz', a: 1, n: evil, g: 1, s: evil }];
  g.orders = [
    {
      id: 1,
      items: [{ kind: 'item', id: 'x', label: evil, price: 1 }],
      day: 0,
      eta: 9,
      deliv: 'std',
      total: 1,
    },
  ];
  for (const t of ['fin', 'market', 'orders']) {
    press('lpTab', { t });
    const html = laptop.html();
    expect(html).toContain('&lt;i&gt;&quot;&amp;');
    expect(html).not.toContain('<i>"');
  }
});

// Pictures of cans are painted, which needs a page.
vi.mock('../player/goods/can', async (can) => ({ ...(await can<object>()), drinkThumb: (id: string) => id }));

test('whatever a tab offers to press is the laptop’s or the game’s', () => {
  const { laptop, press } = openLaptop();
  const g = game();
  // Some buttons are drawn only when there is something to act on, so a loan, a stored lamp and a
  // cart line are set up before looking.
  Object.assign(g, { loan: { back: 5500, due: 9 } });
  g.inv.lamps.cheap = 1;
  press('lpAdd', buy('lamp', 'pro'));
  const names = new Set<string>();
  const look = () => {
    for (const [, name] of laptop.html().matchAll(/data-act="(\w+)"/g)) names.add(name);
  };
  // The keys are read from the markup itself, so a tab or shop section added later is visited
  // without a change here. The spread takes the whole list before the loop's presses redraw
  // anything.
  const keys = (name: string) => [...laptop.html().matchAll(new RegExp(`"${name}" data-t="(\\w+)"`, 'g'))];
  for (const [, t] of keys('lpShop')) {
    press('lpShop', { t });
    look();
  }
  for (const [, t] of keys('lpTab')) {
    press('lpTab', { t });
    look();
  }
  // These two names belong to the game outside the laptop. Another name without the `lp` prefix
  // would be a button the laptop does not own.
  expect([...names].filter((name) => !/^lp/.test(name)).sort()).toEqual(['close', 'sell']);
  expect(names.size).toBeGreaterThan(12);
  // One set of values serves all actions, each reading what it needs. The answer must be true even
  // where there is nothing left to do, since false means that the action is unknown.
  const data = { t: 'shop', kind: 'lamp', id: 'cheap', k: '0', d: '1', v: '7' };
  for (const name of names) if (/^lp/.test(name)) expect(press(name, data), name).toBe(true);
});
