/*
 * Steps a fresh game over or onto a due day and then reads the ledger, the balance and the meters.
 * The cases cover the order of the bills, the rounding of small sums, the limits of interest and
 * what the meters count. Balances are in złoty while `booked()` counts in hundredths, hence the
 * divisions by 100.
 */
import { beforeEach, expect, test } from 'vitest';
import { advance, resetAcc, stepAll } from './clock';
import { begin, booked } from './garden.fixture';
import { G } from './state';
import { powerADay } from './time';

beforeEach(() => {
  resetAcc();
  begin();
});

const lines = () => G.fin.ledger.map(({ c, a }) => [c, a]);

test('bills fall due in one step, each once', () => {
  begin('kariera');
  Object.assign(G, { clk: 7, _lastDebtC: 6.99, buds: 4000, loan: { back: 5500, due: 7 } });
  Object.assign(G.fin, { powerAcc: 612.3, kwhAcc: 680.4 });
  stepAll(0.1);
  // Must book nothing: both due days have moved on to 14 and the loan is gone.
  stepAll(0.1);
  // Interest is taken last, on what the other bills leave: 2% of 3373 is 67.46, rounded up to 68.
  const debt = 4000 - 613 - 1260 - 5500;
  expect(lines()).toEqual([
    ['Prąd', 613],
    ['Wynajem', 1260],
    ['Pożyczka', 5500],
    ['Odsetki', Math.ceil(-debt / 50)],
  ]);
  expect(G.fin.ledger.map(({ n }) => n)).toEqual([
    'Rachunek za prąd: 681 kWh',
    'Wynajem lokalu (tydzień)',
    'Spłata pożyczki z laptopa',
    'Odsetki za debet (2% tygodniowo)',
  ]);
  expect(G).toMatchObject({ loan: null, buds: 4000 + booked() / 100, fin: { powerDue: 14, rentDue: 14 } });
});

// The bill rounds to 0, so no line is booked, yet the meter is cleared and the due day moves on.
test('a power bill of less than half a złoty is not sent', () => {
  G.zones[1].lamps = [null];
  G.day = 6.95;
  stepAll(0.1);
  expect(lines()).toEqual([['Wynajem', 70]]);
  expect(G.fin).toMatchObject({ powerDue: 14, powerAcc: 0 });
});

// From 13.95 a step of 0.1 crosses the end of a week, from 12.95 it does not. The 1e-6 in
// `payBills` keeps a debt of 1000.00000001 from costing 21.
test.each([
  { buds: -1000, day: 13.95, interest: 20 },
  { buds: -1000.00000001, day: 13.95, interest: 20 },
  { buds: -1001, day: 13.95, interest: 21 },
  { buds: -1000, day: 12.95, interest: 0 },
  { buds: 0, day: 13.95, interest: 0 },
  { buds: -5000, day: 13.95, interest: 100 },
  { buds: -18_000_000, day: 13.95, interest: 100 },
])('a balance of $buds costs $interest zł on day $day', ({ buds, day, interest }) => {
  Object.assign(G, { buds, day });
  Object.assign(G.fin, { powerDue: 99, rentDue: 99 });
  stepAll(0.1);
  expect(buds - G.buds).toBeCloseTo(interest);
  expect(-booked() / 100).toBeCloseTo(interest);
});

test('the meters count lamps for their hours and gadgets for the whole day', () => {
  Object.assign(G.zones[1], { dim: 50, photo: 12, gad: { carbon: true, drip: true, tent: true } });
  G.zones[0].gad = { dehum: true };
  stepAll(0.1);
  // The tent draws no power, and the dehumidifier counts although it stands in another zone.
  const kwh = (75 * 12 + (40 + 5 + 250) * 24) / 1000;
  expect(G.kwhDay).toBeCloseTo(kwh);
  expect(G.fin.powerAcc).toBeCloseTo(kwh * 0.1 * 0.9);
});

test.each(['ogrod', 'kariera'] as const)('a day of power costs what is told, in the mode %s', (mode) => {
  begin(mode);
  G.speed = 3;
  const { clk } = G;
  while (G.clk < clk + 1) advance(0.1);
  expect(G.fin.powerAcc / powerADay(G)).toBeCloseTo(1, 1);
});
