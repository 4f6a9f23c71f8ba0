/*
 * Checks in two tables how the career clock is worded and how num rounds and writes figures.
 */
import { expect, test } from 'vitest';
import { setG } from '../../core/state';
import { newState } from '../../core/state/newgame';
import { clockText } from './header';
import { num } from './markup';

test.each([
  // Waking at 8:00 leaves the clock a hair below it.
  [1 + 8 / 24, false, 'Dzień 2 · 08:00 · zamknięte'],
  [0.5, undefined, 'Dzień 1 · 12:00 · otwarte'],
  [2.9999999, true, 'Dzień 4 · 00:00 · ⏸ zamknij lokal'],
  [2.9999999, false, 'Dzień 3 · 23:59 · zamknięte'],
])('the career clock at %f, open %s, reads %s', (clk, open, text) => {
  // clk counts days from 0, so 1 + 8 / 24 is eight o'clock on day 2. clockText reads G, so setG
  // must come first.
  const state = newState(false, 'kariera');
  state.clk = clk;
  state.shop.open = open;
  setG(state);
  expect(clockText()).toBe(text);
});

test.each([
  [-0.3, 0, '0'],
  [-0.04, 1, '0,0'],
  [Number.NaN, 1, '0,0'],
  [undefined, 0, '0'],
  [1234.56, 1, '1234,6'],
  [12_500, 0, '12\u00a0500'],
])('%f with %i decimals reads %s', (value, digits, text) => {
  expect(num(value, digits)).toBe(text);
});
