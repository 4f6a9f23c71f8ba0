/*
 * Pins the price rules with small tables: standard prices from an order line, wheel steps, and the
 * printed form.
 */
import { expect, test } from 'vitest';
import { basePrice, inZl, turned } from './price';

test.each([
  ['accessories and drinks cost what the catalogue says', { kind: 'acc', id: 'bongS', price: 1 }, 139],
  ['', { kind: 'drink', id: 'redbud', price: 1 }, 10],
  ['or a little when it lacks them', { kind: 'acc', id: 'gone', price: 90 }, 10],
  ['', { kind: 'drink', id: 'gone', price: 90 }, 7],
  ['other goods cost what they were bought for and more', { kind: 'pot', id: 'p11', price: 10 }, 16],
  ['', { kind: 'pot', id: 'p11' }, 13],
  ['', { kind: 'item', id: 'ties', price: 0.5 }, 3],
] as const)('%s (%o)', (_, line, price) => {
  // Markup is 1.6: 10 gives 16, a missing price counts as 8 and gives 12.8, so 13, and 0.5 is
  // raised to the least price of 3.
  expect(basePrice(line)).toBe(price);
});

test.each([
  [20, 1, false, 19],
  [100, 1, false, 95],
  [19.5, 1, false, 19],
  [10, 1, true, 5],
  [19.5, -1, false, 20],
  [1.5, 1, true, 1],
])('%d zł, wheel %d, Shift %s: %d zł', (price, d, big, next) => {
  // The price before the turn sets the step: 20 loses 1, but 19.5 only 0.5.
  expect(turned(price, d, big)).toBe(next);
});

test('grosze show only where there are any', () => {
  expect([12, 12.5].map(inZl)).toEqual(['12 zł', '12,50 zł']);
});
