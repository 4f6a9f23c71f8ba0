import { expect, test } from 'vitest';
import type { JarRecord } from '../../core/types';
import { CUSTOMER, draws, game, openShop } from '../sales.fixture';
import { type Customer, TALK } from './customers';

/** One jar on a table, a customer before the board. */
function choose(jar: Partial<JarRecord> | null, c: Partial<Customer>, random: number[], price?: number) {
  const shop = openShop({ random: draws(...random) });
  if (jar) shop.jar(jar);
  if (price) game().shop.prices = { 1: price };
  shop.sales.tick(1);
  const customer = shop.customer(c.type ?? 'turysta', c);
  return { ...shop.sales.decide(customer), customer };
}

const NO_COFFEE = 0.9;
const LATTE = [0.1, 0.9];

test('a thrilled tourist takes what the purse allows', () => {
  const { order, bubble, customer } = choose({}, {}, [NO_COFFEE]);
  expect(order).toEqual({ jarId: 1, name: 'Leśny Kush', g: 1, ppg: 41.5, coffee: null, total: 41.5 });
  expect(TALK.wow).toContain(bubble);
  expect(customer.uBest).toBeCloseTo(1.45, 2);
  expect(customer.noStock).toBe(false);
});

test.each<[string, Partial<JarRecord>, Partial<Customer>, number[], object]>([
  ['five grams cost less', {}, { budget: 900 }, [NO_COFFEE], { g: 5, ppg: 39.425, total: 197.13 }],
  ['a jar with 2 g gives one', { g: 2 }, { budget: 900 }, [NO_COFFEE], { g: 1, total: 41.5 }],
  ['a coffee adds to it', {}, {}, LATTE, { g: 1, coffee: { n: 'latte', p: 12 }, total: 53.5 }],
  ['without a coffee 9 zł more', {}, { budget: 66 }, [NO_COFFEE], { g: 1 }],
  ['with one there is none for the jar', {}, { budget: 66 }, LATTE, { g: 0, jarId: null, total: 12 }],
])('%s', (_, jar, c, random, expected) => {
  expect(choose(jar, c, random).order).toMatchObject(expected);
});

test.each<[string, Parameters<typeof choose>, string, keyof typeof TALK | null]>([
  ['empty jars', [{ g: 0.9 }, {}, [NO_COFFEE, 0.7]], 'pusto', 'empty'],
  ['no jars', [null, { budget: 10 }, [NO_COFFEE, 0.1]], 'pusto', 'empty'],
  ['far too dear', [{}, {}, [NO_COFFEE, 0.9], 300], 'cena', 'no'],
  ['hay for a connoisseur', [{ cureQ: 0 }, { type: 'koneser' }, [NO_COFFEE, 0.9], 90], 'cena', 'fresh'],
  ['8 zł left', [{}, { budget: 16 }, [NO_COFFEE]], 'budżet', null],
])('nothing is bought: %s', (_, given, why, pool) => {
  const decision = choose(...given);
  expect(decision).toMatchObject({ order: null, why });
  if (pool) expect(TALK[pool]).toContain(decision.bubble);
  else expect(decision.bubble).toBe('😕 Nie stać mnie…');
  expect(game().shop.stats?.lost).toBe(why === 'cena' ? 1 : 0);
});

test('too dear by a little: a gram to try, or a coffee', () => {
  const price = 80;
  const tried = choose({}, {}, [NO_COFFEE, 0.5], price);
  expect(tried.customer.uBest).toBeGreaterThan(0.8);
  expect(tried.customer.uBest).toBeLessThan(1);
  expect(tried.order).toMatchObject({ g: 1, ppg: price, coffee: null });
  expect(TALK.meh).toContain(tried.bubble);
  const sipped = choose({}, {}, [NO_COFFEE, 0.7, 0.4], price);
  expect(sipped.order).toEqual({
    ...{ jarId: null, name: '', g: 0, ppg: 0 },
    ...{ coffee: { n: 'espresso', p: 9 }, total: 9 },
  });
  expect(TALK.coffee).toContain(sipped.bubble);
});

test('of two equal jars the first is taken, of others the better one', () => {
  const shop = openShop({ random: draws(NO_COFFEE) });
  shop.jar({ id: 1, q: 0.5, thc: 12 });
  shop.jar({ id: 2 });
  shop.jar({ id: 3 });
  shop.sales.tick(1);
  expect(shop.sales.decide({ ...CUSTOMER }).order?.jarId).toBe(2);
});

test.each([
  [10, 12, 1.2],
  [16, 12, 0.85],
  [10, 11, 0.85],
  [16, 11, 1.2],
  [10, 13, 0.85],
  [16, 13, 0.85],
  [16, 1001, 0.85],
])('at %i:00 a patient likes strain %i by %f', (hour, strain, taste) => {
  const shop = openShop({ random: draws(NO_COFFEE), hour: () => hour });
  shop.jar({ strain });
  shop.sales.tick(1);
  const c = shop.customer('pacjent');
  shop.sales.decide(c);
  expect(c.uBest).toBeCloseTo((((0.556 + 0.76) / 2) * taste) / 0.42, 2);
});

test('only from a case is a jar taken off a case', () => {
  const { sales, jar, furniture } = openShop();
  furniture('case4', [0, 0.9, 5]);
  const inside = jar({ id: 1 }, [0, 0.93, 5]);
  const onTable = jar({ id: 2 });
  sales.tick(1);
  expect(sales.jarHint(inside)).toMatch(/ zdejmij z gabloty</);
  expect(sales.jarHint(onTable)).toMatch(/ zdejmij</);
});

test('the hint tells how many of a kind would buy', () => {
  const { sales, jar } = openShop();
  const m = jar({ name: '<b>Kush', cureQ: 0.2 });
  sales.tick(1);
  expect(sales.jarHint(m)).toMatch(
    /^<b>&lt;b&gt;Kush · 50 g · ★★★★ · świeży<\/b><span>cena <b>38,00 zł\/g<\/b>/,
  );
  jar({ id: 2 });
  sales.tick(1);
  const other = sales.offer[1].m;
  expect(sales.jarHint(other)).toContain(
    '(sugerowana 41,50, w normie) · kupi ok. 98% studentów, 87% koneserów</span>',
  );
});
