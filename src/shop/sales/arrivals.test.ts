import { expect, test } from 'vitest';
import { mulberry } from '../../core/rng';
import type { GameMode } from '../../core/types';
import { draws, game, openShop } from '../sales.fixture';
import { TYPES } from './customers';

interface Case {
  mode?: GameMode;
  hour?: number;
  marks?: number[];
  /** Grams in the only jar. */
  g?: number;
  open?: boolean;
  level?: number;
  /** Customers counted today. */
  n?: number;
}

/** A garden at noon has nothing that changes the chance. */
function shop({ mode = 'ogrod', hour = 12, marks = [], g = 50, open, level, n = 0 }: Case) {
  const district = { level, queueLen: () => 0, setMenu() {} };
  const { sales, jar, reviewed } = openShop({ mode, hour: () => hour, district });
  reviewed(...marks);
  jar({ g });
  Object.assign(game(), { clk: hour / 24, day: hour / 24 });
  Object.assign(game().shop, { open, daily: { d: 0, n } });
  sales.tick(1);
  return sales;
}

test.each<[string, Case, number]>([
  ['nobody knows the shop', {}, 0.225],
  ['a bad name', { marks: [1] }, 0.1],
  ['the best name', { marks: [5, 5] }, 0.35],
  ['sold out', { g: 0.9 }, 0.225 * 0.35],
  ['closed', { open: false }, 0],
  ['the card says open', { open: true }, 0.225],
  ['a garden by night', { hour: 7 }, 0.09],
  ['a larger hall', { level: 2 }, 0.225 * 1.15],
  ['a career before half past eight', { mode: 'kariera', hour: 8.4 }, 0],
  ['a career at noon', { mode: 'kariera' }, 0.225],
  ['more than are due by noon', { mode: 'kariera', n: 5 }, 0],
  ['late', { mode: 'kariera', hour: 22.5, n: 15 }, 0.1125],
  ['the day is full', { mode: 'kariera', hour: 22.5, n: 16 }, 0],
  ['an open shop holds the calendar at midnight', { mode: 'kariera', hour: 23.9999 }, 0],
  ['a garden at midnight', { hour: 23.9999 }, 0.09],
  ['a good name draws more', { mode: 'kariera', hour: 21.99, n: 24, marks: [5] }, 0.35],
])('the chance to enter: %s', (_, given, expected) => {
  expect(shop(given).enterChance()).toBeCloseTo(expected, 6);
});

test.each<[string, Case, number]>([
  ['a garden', {}, 0],
  ['a career before half past eight', { hour: 8.4 }, 0],
  ['a career at half of its day', { hour: 15.25 }, 36],
  ['some have come', { hour: 15.25, n: 30 }, 6],
  ['more have come than were due', { hour: 15.25, n: 40 }, 0],
  ['closed', { hour: 15.25, open: false }, 0],
  ['sold out', { hour: 15.25, g: 0.9 }, 0],
  ['late', { hour: 22 }, 0],
])('customers whom a large hall lacks: %s', (name, given, expected) => {
  const mode = name === 'a garden' ? 'ogrod' : 'kariera';
  expect(shop({ mode, level: 5, ...given }).missing()).toBeCloseTo(expected, 6);
});

test('customers come in their shares, and regulars share a favourite', () => {
  const { sales } = openShop({ random: mulberry(5) });
  const all = Array.from({ length: 4000 }, sales.newCustomer);
  for (const [type, { share, budget }] of Object.entries(TYPES)) {
    const some = all.filter((c) => c.type === type);
    expect(some.length / all.length).toBeCloseTo(share, 1);
    const money = some.map((c) => c.budget);
    expect(Math.min(...money)).toBeGreaterThanOrEqual(budget[0]);
    expect(Math.max(...money)).toBeLessThanOrEqual(budget[1]);
  }
  const favourites = new Set(all.map(({ type, fav }) => `${type === 'bywalec'} ${fav}`));
  expect([...favourites].sort()).toEqual(['false null', `true ${game().shop.fav}`]);
  expect(game().shop).toMatchObject({ stats: { cust: 4000 }, daily: { d: 0, n: 4000 } });
  game().clk = 1.5;
  sales.newCustomer();
  expect(game().shop.daily).toEqual({ d: 1, n: 1 });
});

test('the draws of a regular, in order: type, favourite, budget, share, bias', () => {
  const { sales } = openShop({ random: draws(0.61, 0, 0.5, 0, 1) });
  expect(sales.newCustomer()).toMatchObject({ type: 'bywalec', fav: 1, budget: 85, frac: 0.3, fair: 0.1 });
});
