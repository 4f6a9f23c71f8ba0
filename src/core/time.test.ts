/*
 * Puts a game with chosen clocks into the shared state by `setG`, then reads the hour and the day
 * labels from it; `clockTime` alone needs no game.
 */
import { describe, expect, test } from 'vitest';
import { setG } from './state';
import { newState } from './state/newgame';
import { cal, clockTime, dayLabel, hourNow, isKar } from './time';

test('a garden has one clock, a career goes by the calendar', () => {
  setG({ ...newState(), day: 5.25, clk: 2.5 });
  expect([isKar(), cal(), hourNow()]).toEqual([false, 5.25, 6]);
  setG({ ...newState(false, 'kariera'), day: 5.25, clk: 2.5 });
  expect([isKar(), cal(), hourNow()]).toEqual([true, 2.5, 12]);
});

test('the hour is positive before day 0, too', () => {
  // Rounding down gives day -1, which leaves 0.75 of a day, or 18 hours.
  setG({ ...newState(), day: -0.25 });
  expect(hourNow()).toBe(18);
});

test.each([
  [6.995, '7:00'],
  [7.999, '8:00'],
  [5.5, '5:30'],
  [20.04, '20:02'],
])('%f h reads %s', (hour, text) => {
  expect(clockTime(hour)).toBe(text);
});

describe('day labels, on day 4 of the game', () => {
  // Distance counts midnights, not hours: from 3.6, day 3.1 is still today, and 4 + 10/24 is
  // tomorrow though under 24 hours away.
  test.each([
    [3.1, 'dnia 4 (dziś, ok. 02:00)'],
    [4 + 10 / 24, 'dnia 5 (jutro, ok. 10:00)'],
    [5.9, 'dnia 6 (za 2 dni)'],
    [1.5, 'dnia 2 (2 d temu)'],
  ])('%f', (d, label) => {
    setG({ ...newState(false, 'kariera'), clk: 3.6 });
    expect(dayLabel(d)).toBe(label);
    expect(dayLabel(d, true)).toBe(`dzień ${Math.floor(d) + 1}`);
  });
});
