// Weeks of a career: passers-by come in, choose, queue, pay, rest, buy again and write what they think.
import { expect, test } from 'vitest';
import { mulberry } from '../core/rng';
import type { JointRecord, PriceTag } from '../core/sections';
import type { CustomerOrder } from '../district/hooks';
import type { Customer } from './sales/customers';
import { game, openShop } from './sales.fixture';

const DAYS = 14;
const OPENS = 8 * 60;
const CLOSES = 24 * 60;
/** Minutes between two customers at the till, and that somebody rests. */
const SERVING = 40;
const REST = 21;

/** Small jars, so that some run out before those who wait for them have had their turn. */
const FULL = 12;
const STOCK = { joints: 40, cans: 60, tags: 20, lighters: 30, packs: 20 };

const joint = (id: number): JointRecord => ({
  ...{ id, name: 'Kush', strain: 11, thc: 20, g: 0.4, q: 0.7, roll: 0.8 },
  ...{ kind: 'paper', pcol: '', fcol: null, col: '' },
});
const tag = (id: number): PriceTag => ({
  ...{ id, key: 'acc:tray', name: 'Tacka', price: 28.5, base: 29 },
  ...{ c: [0, 1, 6], p: [0, 1, 6], ry: 0 },
});
const numbers = (n: number) => Array.from({ length: n }, (_, k) => k + 1);

function career(seed: number, days: number) {
  const random = mulberry(seed);
  const shop = openShop({ random });
  const { sales, jar, furniture, cans, tags } = shop;
  const g = game();
  const jars = g.inv.jars;
  furniture('accrack', [2, 0, 7]);
  const display = furniture('cbsdisp', [0, 0.95, 3.5], { packs: STOCK.packs }).rec;
  g.inv.acc = { lighter: STOCK.lighters };
  g.inv.joints = numbers(STOCK.joints).map(joint);
  cans.redbud = STOCK.cans;
  tags.push(...numbers(STOCK.tags).map(tag));

  /** The offer never runs dry for long. */
  function restock() {
    while (jars.filter((one) => one.g >= 1).length < 4) {
      const id = jars.length + 1;
      const strain = [1, 11, 12, 26, 41, 1001][id % 6];
      jar({ id, name: `Słoik ${id}`, strain, g: FULL, q: 0.5 + 0.4 * random(), cureQ: random() });
    }
  }

  const queue: { c: Customer; order: CustomerOrder }[] = [];
  const seated: { c: Customer; until: number }[] = [];
  const money = { start: g.buds, paid: 0 };
  let refused = 0;

  function choose(c: Customer) {
    const { order, why = 'nic' } = sales.decide(c);
    if (order) queue.push({ c, order });
    else sales.leave(c, why);
  }

  function serve(minute: number) {
    const next = queue.shift();
    if (!next) return;
    const { c, order } = next;
    if (sales.serve(c, order)?.ok) {
      money.paid += order.total;
      seated.push({ c, until: minute + REST });
      return;
    }
    refused++;
    sales.leave(c, 'brak towaru');
  }

  for (let day = 0; day < days; day++) {
    restock();
    for (let minute = OPENS; minute < CLOSES; minute++) {
      g.clk = day + minute / 1440;
      sales.tick(1);
      if (random() < sales.enterChance()) choose(sales.newCustomer());
      if (minute % SERVING === 0) serve(minute);
      while (seated[0]?.until === minute) {
        const [{ c }] = seated.splice(0, 1);
        if (sales.afterChill(c)) choose(c);
        else sales.leave(c, 'koniec');
      }
    }
    queue.length = seated.length = 0;
  }
  const left = { joints: g.inv.joints.length, cans: cans.redbud, tags: tags.length };
  return { sales, g, money, refused, left, packs: Number(display.packs), lighters: g.inv.acc.lighter };
}

test.each([1, 2, 3])('two weeks of sales add up (seed %i)', (seed) => {
  const { sales, g, money, refused, left, packs, lighters } = career(seed, DAYS);
  const { ledger } = g.fin;
  const { stats, reviews = [] } = g.shop;
  if (!stats) throw new Error('Nobody came.');

  // Money, to the grosz
  const booked = ledger.reduce((sum, { a }) => sum + a, 0);
  expect(g.buds - money.start).toBeCloseTo(booked, 3);
  expect(money.paid).toBeCloseTo(booked, 3);
  expect(stats.zl).toBeCloseTo(booked, 3);
  expect(ledger.every(({ t }) => t === 'in')).toBe(true);

  // Goods: every piece that is gone was paid for once
  const sold = (c: string) => ledger.filter((l) => l.c === c).length;
  expect(sold('Jointy')).toBe(STOCK.joints - left.joints);
  expect(sold('Napoje')).toBe(STOCK.cans - left.cans);
  expect(sold('Akcesoria')).toBe(STOCK.tags - left.tags + STOCK.packs - packs + STOCK.lighters - lighters);
  const grams = g.inv.jars.reduce((sum, jar) => sum + FULL - jar.g, 0);
  expect(g.sold).toBe(grams);
  expect(stats.g).toBe(grams);
  expect(ledger.reduce((sum, l) => sum + (l.g ?? 0), 0)).toBe(grams);
  for (const jar of g.inv.jars) expect(jar.g).toBeGreaterThanOrEqual(0);

  expect(refused).toBeGreaterThan(0);
  expect(stats.lost).toBeGreaterThanOrEqual(refused);

  // A small shop lives on it and is not rich at once: the rent is 180 zł a day.
  const perDay = booked / DAYS;
  expect(perDay).toBeGreaterThan(600);
  expect(perDay).toBeLessThan(2500);
  expect(stats.cust / DAYS).toBeLessThanOrEqual(26);
  expect(reviews.length).toBeGreaterThan(50);
  expect(sales.rep()).toBeGreaterThan(2.5);
});
