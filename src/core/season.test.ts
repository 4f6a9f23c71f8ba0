/*
 * Pins the season formulas to known values, from calendar day to month, from month to season, and
 * on to the figures that seasonInfo gathers. The functions keep nothing between calls; only
 * grassTint writes into an object of the caller's. The decimals are rounded results, so a changed
 * constant shows up here.
 */
import { describe, expect, test } from 'vitest';
import { dayFromSun, grassTint, monthF, seasonInfo, seasonKey, snowfall } from './season';

// A remainder keeps its sign: for -3, (-3 + 2) % 12 is -1, and adding 12 makes it 11.
test.each([
  [0, 2],
  [10, 0],
  [12, 2],
  [-3, 11],
])('calendar day %f is month %f', (calendar, m) => {
  expect(monthF(calendar)).toBe(m);
});

test('a lock holds its month; an unknown one is none', () => {
  expect(monthF(7, 'zima')).toBe(0.55);
  expect(monthF(7, 'auto')).toBe(9);
  // Objects inherit `constructor`, so a plain lookup in LOCKS would find a function; Object.hasOwn
  // prevents that, and 7 + 2 = 9 counts.
  expect(monthF(7, 'constructor')).toBe(9);
});

test('the seasons turn in March, June, September and December', () => {
  expect([1.99, 2, 4.99, 5, 8, 10.99, 11, 0].map(seasonKey)).toEqual([
    'zima',
    'wiosna',
    'wiosna',
    'lato',
    'jesien',
    'jesien',
    'zima',
    'zima',
  ]);
});

describe('the year at known moments', () => {
  test('1 March at noon', () => {
    const info = seasonInfo(0, null);
    expect(info).toMatchObject({
      month: 2,
      monthName: 'marzec',
      key: 'wiosna',
      emo: '🌱',
      leaves: 0,
      litter: 1,
    });
    expect(info.snow).toBeCloseTo(0.61, 2);
    expect(info.temp).toBeCloseTo(1.8, 1);
    // The day lasts about 10.76 hours around a noon of 12.2, without summer time yet: 12.2 - 5.38
    // = 6.82.
    expect(info.sun.rise).toBeCloseTo(6.82, 2);
    expect(info.sun.set).toBeCloseTo(17.58, 2);
  });

  test('locked seasons, whatever the calendar says', () => {
    const summer = seasonInfo(10, 'lato');
    expect(summer).toMatchObject({ snow: 0, leaves: 1, falling: 0 });
    expect(summer.temp).toBeCloseTo(23.3, 1);
    expect(summer.sun.len).toBeCloseTo(16.2, 1);
    expect(summer.sun.rise).toBeCloseTo(5.09, 2);
    const winter = seasonInfo(4, 'zima', 3);
    // A locked winter snows at a fixed 0.8, whatever the day and hour.
    expect(winter).toMatchObject({ snow: 1, leaves: 0, falling: 0.8 });
    const autumn = seasonInfo(4, 'jesien');
    expect([autumn.leaves, autumn.autumn, autumn.litter].map((x) => x.toFixed(2))).toEqual([
      '0.94',
      '1.00',
      '0.60',
    ]);
  });
});

test('it snows on about half of the winter days and never in summer', () => {
  const snowy = (m: number) => {
    let days = 0;
    for (let day = 0; day < 2000; day++) {
      // Showers come in waves of about 9 hours (2π / 0.7), so a snowy day may be dry at a single
      // hour.
      const hours = [0, 4, 8, 12, 16, 20].map((hour) => snowfall(day, m, hour));
      if (Math.max(...hours) > 0) days++;
    }
    return days / 2000;
  };
  expect(snowy(0.5)).toBeCloseTo(0.55, 1);
  expect(snowy(6)).toBe(0);
});

test('daylight is 0 at night and 1 at noon', () => {
  const sun = { rise: 6, set: 18, len: 12 };
  expect([3, 12, 22].map((hour) => dayFromSun(hour, sun))).toEqual([0, 1, 0]);
  // Dawn runs from 4.8 to 7.4, and 6.1 is its middle.
  expect(dayFromSun(6.1, sun)).toBeCloseTo(0.5);
});

test('the grass colour is written into what the caller brings', () => {
  const colour = { r: 5, g: 5, b: 5, name: 'grass' };
  expect(grassTint(5.5, colour)).toBe(colour);
  expect(colour).toEqual({ r: 1, g: 1, b: 1, name: 'grass' });
  // Halfway between the rows for 3.5 and 5.5: red is (0.96 + 1) / 2 = 0.98.
  const between = grassTint(4.5);
  expect([between.r, between.g, between.b].map((x) => x.toFixed(2))).toEqual(['0.98', '1.06', '0.91']);
  expect(grassTint(-1)).toEqual({ r: 1, g: 1, b: 1 });
});
