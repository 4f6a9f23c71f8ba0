/*
 * Checks what plants are worth, how the market and the offers follow the week, and which plants a
 * collector accepts. Expected prices are plain numbers, so a changed factor in the catalogue or
 * the formula fails here.
 */
import { expect, test } from 'vitest';
import { fits, offers } from './offers';
import { type CactusPlant, newPlant, newTray } from './plant';
import { info, marketMult, price } from './price';
import { fresh } from './state';

/**
 * The fields are assigned again after `newPlant`, so the plant holds just what the row says.
 */
const plant = (s: string, more: Partial<CactusPlant>) => Object.assign(newPlant(s, more), more);

// Three heads at 3 cm: 12 × 3^1.5 × (1 + 0.35 × 2) = 106. A legend keeps 0.85 on a graft: 400 ×
// 0.85 = 340. Side branches count as length: 3 × (55 + 18 + 12) = 255. The last row would come to
// 0.70 and is raised to 1.
test.each<[string, Partial<CactusPlant>, number]>([
  ['wil', { d: 3 }, 62.35],
  ['wil', { d: 3, flower: 1 }, 71.71],
  ['wil', { d: 3, heads: 3 }, 106],
  ['wil', { d: 3, root: 'trich' }, 37.41],
  // It has no roots yet.
  ['wil', { d: 3, root: 'own', heal: 1, healKind: 'degraft' }, 37.41],
  ['wil', { d: 3, root: 'degraft' }, 56.12],
  ['var', { d: 1, root: 'pere' }, 340],
  ['pach', { L: 30 }, 45],
  ['brid', { L: 55, br: [18, 12] }, 255],
  ['mon', { L: 30, cond: 0.3 }, 30.825],
  ['wil', { d: 0.1 }, 1],
])('%s with %j is worth %d zł', (s, more, zl) => {
  expect(price(plant(s, more))).toBeCloseTo(zl, 1);
});

test('seedlings have no price', () => {
  expect(price(newTray('wil', 20))).toBe(0);
});

test('the market keeps within its limits, and to its week', () => {
  const weeks = Array.from({ length: 200 }, (_, week) => marketMult(week));
  expect(Math.min(...weeks)).toBeGreaterThanOrEqual(0.8);
  expect(Math.max(...weeks)).toBeLessThanOrEqual(1.25);
  expect(new Set(weeks).size).toBeGreaterThan(30);
  expect(marketMult(7)).toBe(weeks[7]);
});

test('troubles are named in their order', () => {
  // Rot this far is named as rot alone, not also as too wet. The root pest is there but unseen, so
  // it must stay out of the list.
  const P = plant('wil', { root: 'pere', d: 2, rot: 0.5, moist: 0, dry: 1, pest: { mb: 0.5, rm: 0.5 } });
  P.seen = { mb: true, rm: false };
  expect(info(P, { m: 0, cal: 0, temp: 1, light: 1, winter: true })).toMatchObject({
    probs: ['gnije', 'wełnowce', 'za duży na podkładkę', 'mróz'],
    moist: 'sucho od dawna',
  });
});

test('a week always brings the same offers', () => {
  const look = (week: number) => {
    const { want, sell } = offers(fresh(true), week);
    return [want, sell.map(({ P: { s, seed, root, d, L, src }, cost }) => [s, seed, root, d, L, src, cost])];
  };
  expect(look(5)).toEqual(look(5));
  expect(look(5)).not.toEqual(look(6));

  const state = fresh(true);
  const all = Array.from({ length: 300 }, (_, week) => offers(state, week));
  // Asked again for the week it holds, the state gives back the very same object.
  expect(offers(state, 299)).toBe(all[299]);
  const rare = all.flatMap(({ sell }) => sell);
  // 30 months on a trunk, and 18 months on its own roots.
  expect(rare.find(({ P }) => P.s === 'var' && P.age === 30)?.cost ?? 709).toBe(709);
  expect(rare.find(({ P }) => P.s === 'alb' && P.age === 18)?.cost ?? 114).toBe(114);
  for (const { minL, minD, mult } of all.flatMap(({ want }) => want)) {
    expect(minL ?? 30).toSatisfy((cm: number) => cm >= 30 && cm <= 70 && cm % 10 === 0);
    // Halves are exact in binary, so the remainder can be compared with 0.
    expect(minD ?? 2).toSatisfy((cm: number) => cm >= 1.5 && cm <= 5.5 && cm % 0.5 === 0);
    expect(mult).toSatisfy((times: number) => times >= 1.3 && times <= 1.61);
  }
});

// The limit itself is enough, and a plant back on its own roots counts as ungrafted.
test.each<[Partial<CactusPlant>, boolean]>([
  [{ d: 3 }, true],
  [{ d: 2.9 }, false],
  [{ d: 3, root: 'trich' }, false],
  [{ d: 3, root: 'degraft' }, true],
  [{ d: 3, dead: 'gnicie' }, false],
])('a collector takes %j: %s', (more, taken) => {
  expect(fits(plant('wil', more), { s: 'wil', minD: 3, own: true, mult: 1.3 })).toBe(taken);
});
