/*
 * Holds prices, wording, capacity and accepted orders of the drinks cooler to worked values.
 * Importing the machines module registers the cooler, so most tests just read the result, while
 * the last one loads the module afresh.
 */
import { expect, test, vi } from 'vitest';
import { DRINK_IDS, drinkCarton, MACHINES, plural, zl } from './machines';

test('cans are counted in good Polish', () => {
  const forms = { puszkę: [1], puszki: [2, 4, 22, 104], puszek: [0, 5, 11, 12, 13, 14, 21, 112] };
  for (const [form, numbers] of Object.entries(forms)) for (const n of numbers) expect(plural(n)).toBe(form);
});

test('grosze show only where there are any', () => {
  // Rounding comes before the check for a whole number, so 6.999 turns into 700 grosze and prints
  // as 7.
  expect([7, 7.5, 2.604, 6.999].map(zl)).toEqual(['7', '7,50', '2,60', '7']);
});

test('a carton costs its cans', () => {
  expect(DRINK_IDS.map(drinkCarton)).toEqual([62.4, 52.8, 81.6, 55.2]);
});

test('the cooler takes 120 cans of known drinks, from the lowest shelf on the left to the highest on the right', () => {
  const { lanes, cap, accepts } = MACHINES.drinkcooler;
  const line = { label: '', price: 0 };
  expect(lanes.length * cap).toBe(120);
  expect(lanes[0].p).toEqual([-0.25, 0.182, 0.19].map((v) => expect.closeTo(v)));
  expect(lanes[29].p).toEqual([0.25, 1.382, 0.19].map((v) => expect.closeTo(v)));
  expect(accepts({ ...line, kind: 'drink', id: 'redbud' })).toBe('redbud');
  expect(accepts({ ...line, kind: 'drink', id: 'water' })).toBeNull();
  expect(accepts({ ...line, kind: 'item', id: 'redbud' })).toBeNull();
});

test('a carton category for drinks that is there already stays', async () => {
  // Without this the module would come from the cache, its ??= would not run again, and the test
  // would prove nothing.
  vi.resetModules();
  const { BOX_CATS } = await import('./cartons');
  const row = { icon: '🧃', label: 'SOKI', col: '#ffffff' };
  BOX_CATS.napoje = row;
  await import('./machines');
  expect(BOX_CATS.napoje).toBe(row);
});
