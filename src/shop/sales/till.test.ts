import { expect, test } from 'vitest';
import { ACC } from '../../core/acc';
import type { JointRecord, PriceTag } from '../../core/sections';
import type { CustomerOrder } from '../../district/hooks';
import { draws, game, openShop } from '../sales.fixture';

const ORDER: CustomerOrder = {
  jarId: 1,
  name: 'Leśny Kush',
  g: 3,
  ppg: 41.5,
  coffee: { n: 'latte', p: 12 },
  total: 136.5,
};
const COFFEE: CustomerOrder = {
  jarId: null,
  name: '',
  g: 0,
  ppg: 0,
  coffee: { n: 'espresso', p: 9 },
  total: 9,
};

const joint = (more: Partial<JointRecord> = {}): JointRecord => ({
  ...{ id: 7, name: 'Kush', strain: 11, thc: 20, g: 0.5, q: 0.8, roll: 1 },
  ...{ kind: 'cone', pcol: '', fcol: null, col: '', ...more },
});
const tag: PriceTag = {
  ...{ id: 3, key: 'acc:tray', name: 'Tacka', price: 29, base: 29 },
  ...{ c: [0, 1, 6], p: [0, 1, 6], ry: 0 },
};

const lines = () => game().fin.ledger.map(({ t, c, a, n, g, s }) => [t, c, a, n, g, s]);

test('an order is taken from the shelves, paid and booked by category', () => {
  const shop = openShop();
  const { sales, customer, cans, tags, onSold } = shop;
  const g = game();
  const { rec } = shop.jar();
  cans.redbud = 1;
  tags.push(tag);
  g.inv.joints = [joint()];
  const before = g.buds;
  const c = customer('student');
  // Waiting goes by what customers live through, not by the calendar.
  g.speed = 2;
  sales.tick(12.5);
  g.clk += 3;
  sales.tick(0);
  const order: CustomerOrder = {
    ...ORDER,
    total: 136.5 + 20 + 10 + 29,
    extra: [
      { kind: 'joint', id: 7, name: 'cone Kush', price: 20 },
      { kind: 'drink', id: 'redbud', name: 'Red Bud', price: 10 },
      { kind: 'tag', id: 3, name: 'Tacka', price: 29 },
    ],
  };
  expect(sales.registerHint(c, order)).toBe(
    '<b>🎒 Student: 3 g Leśny Kush + latte + cone Kush + Red Bud + Tacka</b><span><kbd>E</kbd> obsłuż i pobierz 195,50 zł</span>',
  );
  expect(sales.serve(c, order)).toEqual({ ok: true, bubble: '💶 +196 zł · dzięki!' });
  expect(lines()).toEqual([
    ['in', 'Jointy', 20, 'Student: cone Kush', undefined, undefined],
    ['in', 'Napoje', 10, 'Student: Red Bud', undefined, undefined],
    ['in', 'Akcesoria', 29, 'Student: Tacka', undefined, undefined],
    ['in', 'Coffee shop', 136.5, expect.stringMatching(/^Student: 3 g Leśny Kush \+ latte \+ cone/), 3, '11'],
  ]);
  expect(g.buds).toBe(before + 195.5);
  expect(rec.g).toBe(47);
  expect(g.shop.stats).toEqual({ cust: 0, g: 3, zl: 195.5, lost: 0, extra: 59 });
  expect(c).toMatchObject({ spent: 195.5, buys: 1, boughtJ: sales.trueQ(rec) });
  expect(c.waits[0]).toBeCloseTo(25, 6);
  expect(onSold).toHaveBeenCalledTimes(1);

  // Everything but the jar is gone: the next customer pays for the jar alone, and still asks for the rest.
  const again = { ...order, total: 195.5 };
  expect(sales.serve(c, again)?.ok).toBe(true);
  expect(g.buds).toBe(before + 195.5 + 136.5);
  expect(lines().slice(4)).toEqual([
    ['in', 'Coffee shop', 136.5, 'Student: 3 g Leśny Kush + latte + cone Kush + Red Bud + Tacka', 3, '11'],
  ]);
});

test.each([
  ['taken away', (m: ReturnType<ReturnType<typeof openShop>['jar']>) => m.obj.removeFromParent()],
  ['emptied', (m: ReturnType<ReturnType<typeof openShop>['jar']>) => (m.rec.g = 2.9)],
])('nothing is sold from a jar that was %s since the order', (_, change) => {
  const { sales, jar, customer } = openShop();
  const m = jar();
  sales.tick(1);
  change(m);
  const { buds } = game();
  game().inv.joints = [joint()];
  const extra = [{ kind: 'joint' as const, id: 7, name: 'cone Kush', price: 20 }];
  expect(sales.serve(customer('student'), { ...ORDER, extra })).toEqual({
    ...{ ok: false, leave: true, bubble: '😕 Już nie ma? Szkoda…' },
  });
  expect(game()).toMatchObject({ buds, sold: 0, inv: { joints: [{ id: 7 }] }, fin: { ledger: [] } });
  expect(game().shop.stats?.lost).toBe(1);
});

test('a coffee is one line without grams', () => {
  const { sales, customer } = openShop();
  sales.serve(customer('pacjent'), { ...COFFEE });
  expect(lines()).toEqual([['in', 'Coffee shop', 9, 'Pacjent: espresso', undefined, undefined]]);
});

test('nobody at the till', () => {
  const district = (n: number) => ({ queueLen: () => n, setMenu() {} });
  const hint = (n: number) => openShop({ district: district(n) }).sales.registerHint();
  expect(hint(0)).toBe('<b>Kasa</b><span>nikt nie czeka</span>');
  expect(hint(2)).toBe('<b>Kasa</b><span>w kolejce: 2 (klient jeszcze idzie do kasy)</span>');
  expect(openShop().sales.serve(undefined, ORDER)).toBeNull();
});

test.each([
  [{ g: 0.25, q: 0.1, roll: 1 }, [5], 6],
  [{ g: 0.5, q: 0.1, roll: 1 }, [5], 11],
])('a joint of %j costs', (more, marks, price) => {
  const { sales, reviewed } = openShop();
  reviewed(...marks);
  expect(sales.jointPrice(joint(more))).toBe(price);
});

test('papers sell from the emptiest display at the lowest price, then from the rack', () => {
  // No coffee, what is said, an accessory, the first one, at up to this share of the price between 0.85 and 1.6
  const wish = (share: number) => [0.9, 0, 0, 0, share];
  const random = draws(...wish(0.1), ...wish(0.5));
  const { sales, jar, furniture, customer } = openShop({ random });
  const g = game();
  const full = furniture('cbsdisp', [0, 0.95, 3.5], { packs: 5 }).rec;
  const low = furniture('cbsdisp', [1, 0.75, 6], { packs: 2, price: 10 }).rec;
  furniture('cbsdisp', [1, 0.75, -2], { packs: 1, price: 1 });
  g.inv.acc = { papers: 3, grinder: 2 };
  jar();
  sales.tick(1);
  expect([sales.dispShown(), sales.accShown(), sales.accRacks()]).toEqual([['papers'], ['papers'], 0]);
  const { order } = sales.decide(customer('turysta'));
  expect(order?.extra).toEqual([{ kind: 'acc', id: 'papers', name: 'Bletki CBŚ King Size slim', price: 10 }]);
  sales.serve(customer('turysta'), order ?? undefined);
  expect([full.packs, low.packs, g.inv.acc.papers]).toEqual([5, 1, 3]);

  full.packs = low.packs = 0;
  furniture('accrack', [2, 0, 7]);
  expect([sales.dispShown(), sales.accShown()]).toEqual([[], ['papers', 'grinder']]);
  const later = sales.decide(customer('turysta')).order;
  expect(later?.extra).toMatchObject([{ id: 'papers', price: 12 }]);
  sales.serve(customer('turysta'), later ?? undefined);
  expect(g.inv.acc.papers).toBe(2);
});

test.each([
  [0.086, 'acc:bongL', 1, []],
  [0.087, 'acc:bongL', 1, ['bongL']],
  [0.087, 'acc:bongL', 0, [3]],
  [0.087, 'pot:glass', 0, []],
])('a student with a price bias of %d, a tag %s and %d bongs on the rack buys %j', (fair, key, n, bought) => {
  // A coffee, for want of jars; the bong on the rack at up to 1.2 times its price, the one at the tag below its price
  const random = draws(0, 0, 0, 0, 0, 0, 0.5, 0);
  const { sales, furniture, tags, customer } = openShop({ random });
  furniture('accrack', [2, 0, 7]);
  game().inv.acc = { bongL: n };
  tags.push({ ...tag, key, price: 579 * 0.8, base: 579 });
  const { order } = sales.decide(customer('student', { budget: 30, fair }));
  expect(order?.extra?.map(({ id }) => id) ?? []).toEqual(bought);
});

test('among all other accessories, each bong sells to one customer in some hundreds', () => {
  const { sales, jar, furniture } = openShop();
  jar();
  furniture('accrack', [2, 0, 7]);
  furniture('accrack', [3, 0, 7]);
  game().inv.acc = Object.fromEntries(Object.keys(ACC).map((id) => [id, 1]));
  sales.tick(1);
  const sold = { bongS: 0, bongM: 0, bongL: 0, papers: 0 };
  for (let i = 0; i < 6000; i++) {
    const { order } = sales.decide(sales.newCustomer());
    for (const { id } of order?.extra ?? []) if (id in sold) sold[id as keyof typeof sold]++;
  }
  const { papers, ...bongs } = sold;
  for (const n of Object.values(bongs)) expect(6000 / n).toBeGreaterThan(200);
  for (const n of Object.values(bongs)) expect(6000 / n).toBeLessThan(700);
  expect(papers).toBeGreaterThan(200);
});

test('what an extra costs is not there for the next one', () => {
  const { sales, cans, customer } = openShop({ random: draws(0.9, 0) });
  game().inv.joints = [joint({ id: 1, q: 0.2 }), joint()];
  const price = sales.jointPrice(joint());
  cans.redbud = 1;
  const order = (left: number) => sales.decide(customer('student', { budget: left, frac: 1 })).order;
  // An espresso alone, and 15 zł more than was left
  expect(order(price + 9 - 15 + 9)?.extra?.map(({ id }) => id)).toEqual([7]);
  expect(order(price + 9 - 15 + 10)).toMatchObject({
    total: 9 + price + 10,
    extra: [{ id: 7 }, { id: 'redbud' }],
  });
});
