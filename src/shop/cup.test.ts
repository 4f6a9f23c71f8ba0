/*
 * Follows the cup from the jury's points to the prize: scoring a jar, drawing an edition's rivals,
 * sending a sample and judging it. `enter` opens a new game at a given clock and sends a sample
 * from its only jar; the tests then move `clk` and call `cupTick` themselves. The clock counts
 * days from 0 and an edition lasts 28, but texts count from 1: round 0 is "#1" and clock 28 is day
 * 29.
 */
import { expect, test } from 'vitest';
import type { JarRecord } from '../core/types';
import { cupBots, cupScore } from './laptop/cup';
import { game, openLaptop } from './laptop.fixture';

const PERFECT: JarRecord = {
  id: 7,
  name: 'Mazurska <Mgła>',
  strain: 1,
  g: 40,
  q: 1,
  thc: 28,
  terp: 1,
  cureQ: 1,
  rh: 60,
  mold: 0,
};

/**
 * Clock and jar must be set before the press, because the entry keeps the day and the score of
 * that moment.
 */
function enter(jar: Partial<JarRecord> = {}, day = 3) {
  const laptop = openLaptop();
  game().clk = day;
  game().inv.jars = [{ ...PERFECT, ...jar }];
  laptop.press('lpCup', { k: '7' });
  return laptop;
}

// Full mould takes 80 of 100 points. A jar without `terp` and `cureQ` loses 22 but still gets a
// number.
test.each([
  ['perfect', {}, 100],
  ['mouldy', { mold: 1 }, 20],
  ['without figures', { terp: undefined, cureQ: undefined }, 78],
  ['ordinary', { q: 0.5, thc: 13.5, terp: 0.5, cureQ: 0.5 }, 50],
])('the jury gives a jar that is %s its points', (_, jar, points) => {
  expect(cupScore({ ...PERFECT, ...jar } as JarRecord)).toBe(points);
});

test('an edition has the same seven rivals whenever it is asked, and others than the next', () => {
  const names = (round: number) => cupBots(round).map(([name]) => name);
  expect(cupBots(4)).toEqual(cupBots(4));
  expect(new Set(names(4)).size).toBe(7);
  // Names are sorted first, so only a different set of rivals counts as a new field, not another
  // order.
  const fields = new Set(Array.from({ length: 12 }, (_, round) => names(round).sort().join()));
  expect(fields.size).toBeGreaterThan(6);
  for (const [, score] of cupBots(0)) expect(score >= 52 && score <= 86).toBe(true);
  // Drawn from the seed 49297 by hand.
  expect(cupBots(0)).toContainEqual(['Zielony Janusz', 69]);
});

test('a sample of 5 g is sent once an edition, with the points of that day', () => {
  const { press, toasts, read } = enter({ g: 5 });
  const [jar] = game().inv.jars;
  expect(jar.g).toBe(0);
  expect(toasts.at(-1)).toBe(
    'Wysłano 5 g Mazurska &lt;Mgła&gt; na Valtrop Cup. Jury oceni próbkę na koniec edycji.',
  );
  // Mould that comes after sending must not lower the stored 100, and 30 g rules out weight as the
  // reason for the next refusal.
  jar.mold = 1;
  jar.g = 30;
  press('lpCup', { k: '7' });
  expect(toasts.at(-1)).toBe('W tej edycji już masz zgłoszoną próbkę.');
  // There is no jar 8. The answer is about the 5 g although an entry exists, so the jar is checked
  // before the entry.
  press('lpCup', { k: '8' });
  expect(toasts.at(-1)).toBe('Próbka na zawody to 5 g.');
  expect(jar.g).toBe(30);
  expect(game().cup?.entry).toMatchObject({ score: 100, day: 3 });
  expect(read('cup')).toContain('|Próbka jest u jury. Wyniki dnia 29 (za 25 dni).|');
});

test('the first step on day 28 judges the sample: money, ledger, medal and history', () => {
  const { laptop, toasts, read } = enter({}, 27.9);
  laptop.cupTick();
  expect(game().cup?.hist).toEqual([]);
  game().clk = 28;
  laptop.cupTick();
  // The second tick must find nothing to judge: 2500 + 1500 stays 4000.
  laptop.cupTick();
  expect(game().buds).toBe(4000);
  expect(game().fin.ledger).toMatchObject([
    { t: 'in', c: 'Nagrody', a: 1500, n: 'Valtrop Cup #1: 1. miejsce' },
  ]);
  expect(toasts.at(-1)?.replace(/\u00a0/g, ' ')).toBe(
    '🏆 Wyniki Valtrop Cup #1: Mazurska &lt;Mgła&gt; zajmuje 1. miejsce (100 pkt), nagroda 1500 zł. Szczegóły w laptopie.',
  );
  const page = read('cup');
  expect(page).toContain('|Valtrop Cup #2|');
  expect(page).toContain('|🥇#1 Mazurska &lt;Mgła&gt;|');
  expect(page).toContain('1. Ty (Mazurska &lt;Mgła&gt;) 100 · 2. ');
});

test('of equal scores the player stands last, and a late judgement takes the rivals of the sample’s own edition', () => {
  const { laptop } = enter();
  const entry = game().cup?.entry;
  const best = Math.max(...cupBots(0).map(([, score]) => score));
  if (entry) entry.score = best;
  // Clock 141 lies in round 5, four editions after the judgement was due. The medal still belongs
  // to round 0, stored as 1, and a tie with the best rival gives place 2.
  game().clk = 28 * 5 + 1;
  laptop.cupTick();
  expect(game().cup).toMatchObject({ round: 5, entry: null, medals: [{ round: 1, place: 2 }] });
  expect(game().cup?.hist[0].table).toHaveLength(8);
});

test('an edition without a sample passes unnoticed', () => {
  const { laptop, toasts } = openLaptop();
  laptop.cupTick();
  game().clk = 28;
  laptop.cupTick();
  expect(toasts).toEqual([]);
  expect(game().cup).toEqual({ round: 1, entry: null, hist: [], medals: [] });
});

test('a cup whose medals and history a damaged game has lost pays its prize once', () => {
  const { laptop } = enter({}, 27.9);
  // The lists vanish while the entry is open. If the first tick paid and then failed on them, the
  // second would pay again.
  Object.assign(game().cup ?? {}, { medals: undefined, hist: null });
  game().clk = 28;
  laptop.cupTick();
  laptop.cupTick();
  expect(game().buds).toBe(4000);
  expect(game().cup).toMatchObject({ round: 1, medals: [{ place: 1 }], hist: [{ place: 1 }] });
});
