// The city's people and the shop's business together: passers-by come in, are served or not, and the money is right.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { mulberry } from '../core/rng';
import { lively } from '../district/life.fixture';
import { game, openShop } from './sales.fixture';

let now = 0;
beforeEach(() => {
  now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now * 1000);
  vi.spyOn(Math, 'random').mockImplementation(mulberry(1));
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('a day in the shop', () => {
  const { site, people } = lively(26);
  const district = { level: 5, inSala: () => true, queueLen: people.queueLen, setMenu() {} };
  const { sales, jar } = openShop({ district });
  site.ctx.sales = sales;
  const g = game();
  g.clk = 10 / 24;
  for (let id = 1; id <= 4; id++) jar({ id, strain: 10 + id });
  const { buds } = g;

  for (let i = 0; i < 12 * 600; i++) {
    now += 0.1;
    g.clk += 0.1 / 1440;
    people.updatePeds(0.1, now);
    sales.tick(0.1);
    // Then the till is left alone, and those in the queue lose patience.
    if (i % 100 === 0 && i < 9 * 600) people.serveAuto();
  }
  const { stats, pending = [], reviews = [] } = g.shop;
  const booked = g.fin.ledger.reduce((sum, { a }) => sum + a, 0);
  expect(stats?.cust).toBeGreaterThan(10);
  expect(booked).toBeGreaterThan(300);
  expect(g.buds - buds).toBeCloseTo(booked, 4);
  const texts = [...reviews, ...pending.map(({ r }) => r)].map(({ text }) => text);
  expect(texts).toContain('Za długo stałem w kolejce.');
  expect(texts.length).toBeLessThanOrEqual(Number(stats?.cust));
}, 60_000);
