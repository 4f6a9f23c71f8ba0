/*
 * Checks the bookkeeping on the shared state `G`, which is replaced before every test so that
 * balance and lines start afresh, and also amounts as text, escaping, and messages when there is
 * no page.
 */
import { beforeEach, expect, test } from 'vitest';
import { book, esc, fmtB, spend, toast } from './ledger';
import { G, setG } from './state';
import { newState } from './state/newgame';

beforeEach(() => setG(newState()));

test('a line holds the calendar day and whole grosze', () => {
  G.day = 3.45678;
  book('in', 'Susz', 12.3456, 'Ochra Kush: 10 g', 10, 'Ochra Kush');
  book('out', 'Prąd', 5, 'Rachunek');
  expect(G.fin.ledger).toEqual([
    { d: 3.457, t: 'in', c: 'Susz', a: 12.35, n: 'Ochra Kush: 10 g', g: 10, s: 'Ochra Kush' },
    { d: 3.457, t: 'out', c: 'Prąd', a: 5, n: 'Rachunek' },
  ]);
  // `toEqual` ignores keys that are undefined, so only the serialised text shows that a line
  // without grams saves none.
  expect(JSON.stringify(G.fin.ledger[1])).not.toContain('"g"');
});

// 0.004 rounds to 0, and NaN is not greater than 0 either, so the same check turns all of these
// away.
test.each([0, -5, Number.NaN, 0.004, undefined as unknown as number])('%s zł is no movement', (amount) => {
  book('in', 'Test', amount, '');
  expect(G.fin.ledger).toEqual([]);
});

test('money is spent to the last zł, and never more', () => {
  G.buds = 1500;
  // The array is evaluated from left to right: balance and line count are read after the attempt
  // to pay.
  expect([spend(1501, 'Wyposażenie', 'Lada'), G.buds, G.fin.ledger.length]).toEqual([false, 1500, 0]);
  expect([spend(1500, 'Wyposażenie', 'Lada'), G.buds]).toEqual([true, 0]);
  expect(G.fin.ledger).toMatchObject([{ t: 'out', c: 'Wyposażenie', a: 1500, n: 'Lada' }]);
});

test('the newest 1500 lines are kept', () => {
  // Counting starts at 1 because an amount of 0 would not be booked; the last of the 1501 entries
  // pushes out the first.
  for (let i = 1; i <= 1501; i++) book('in', 'Test', i, '');
  expect(G.fin.ledger).toHaveLength(1500);
  expect([G.fin.ledger[0].a, G.fin.ledger[1499].a]).toEqual([2, 1501]);
});

test.each([
  [2500.4, '2500 zł'],
  [12_500, '12\u00a0500 zł'],
  [-0.4, '0 zł'],
  [-1234567, '−1\u00a0234\u00a0567 zł'],
])('%f reads %s', (amount, text) => {
  expect(fmtB(amount)).toBe(text);
});

test('names cannot become markup', () => {
  expect(esc(`<img src=x onerror="a()"> & 'co'`)).toBe(
    `&lt;img src=x onerror=&quot;a()&quot;&gt; &amp; 'co'`,
  );
  expect(esc(7)).toBe('7');
});

test('a message without a page is no trouble', () => {
  expect(() => toast('Cześć')).not.toThrow();
});
