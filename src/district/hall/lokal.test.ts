import { beforeEach, expect, test } from 'vitest';
import { openHall } from '../hall.fixture';
import { DEFAULT } from '../signs/config';

const { hall, load, goIn, pass, press } = openHall();
const { lokal } = hall;

beforeEach(() => load());

/** The texts of all elements that match, in order, without markup. */
const texts = (pattern: RegExp) =>
  [...lokal.html().matchAll(pattern)].map(([, text]) => text.replace(/<[^>]+>/g, ' ').trim());
const front = () => texts(/<div style="flex:[^>]+>(.*?)<\/div>/g);
const buttons = () => texts(/(<button.*?<\/button>)/g);
const notes = () => texts(/<\/b><small>([^<]* · .*?|[^<]{20,}.*?)<\/small>/g);

test('a new shop can grow to the right', () => {
  expect(texts(/<div class="stat">(.*?)<\/div>/g)).toEqual([
    'Poziom lokalu: 1/5',
    'Sala: ok. 51 m²',
    'Lada: Mała lada ze sklejki',
  ]);
  expect(front().map((text) => text.replace(/ {2,}/g, '|'))).toEqual([
    'sąsiad|poziom 5',
    'sąsiad|poziom 3',
    'Valtrop|start',
    'do kupienia|poziom 2',
    'sąsiad|poziom 4',
  ]);
  const later = [2, 3, 4].map((level) => `najpierw poziom ${level}`);
  expect(buttons()).toEqual(['Kup', ...later, 'Kup i ustaw', 'Kup i ustaw', 'Kup i ustaw']);
  expect(lokal.html().match(/ disabled/g)).toHaveLength(3);
  expect(notes()[0]).toBe('pusty lokal „do wynajęcia” · sala 51 → 68 m²');
  expect(notes()[5]).toMatch(/display · klimat \+3$/);
  expect(lokal.html()).toContain('<b>Lada dębowa · 2,2 m</b>');
});

test('a shop with another name is not called Valtrop', () => {
  expect(lokal.html()).toContain('w okno Valtropa.');
  load({ banner: { ...DEFAULT, name: 'Pod Lipą' } });
  expect(lokal.html()).toContain('w okno twojego lokalu.');
  expect(lokal.html()).not.toContain('Valtrop');
});

test('a bought level is marked until the crew is done', () => {
  load({}, 1500);
  expect(press('lpExpBuy', 2)).toBe(true);
  const waits = () => [
    front()[3].startsWith('🧱 remont'),
    notes()[0].endsWith('czeka na ekipę: wejdź do sali'),
  ];
  expect(waits()).toEqual([true, true]);
  expect(buttons()[0]).toBe('Kup');
  goIn();
  pass(3);
  expect(waits()).toEqual([true, true]);
  pass(4);
  expect(waits()).toEqual([false, false]);
  expect(front()[3]).toMatch(/^✓ twój/);
});

test('when all is bought, the tab says so', () => {
  expect(lokal.label()).toBe('🏠 Lokal');
  load({ level: 5, lada: 'bar', ladyOwned: ['maly', 'bar'] });
  expect(lokal.label()).toBe('🏠 Lokal ✓');
  expect(texts(/<span class="cnt">(.*?)<\/span>/g)).toEqual([
    ...Array(4).fill('✓ twój'),
    '1600 zł',
    '3900 zł',
    'stoi w lokalu',
  ]);
  expect(buttons()).toEqual(['Ustaw', 'Kup i ustaw', 'Kup i ustaw']);
});

test('other tabs’ actions are not its own', () => {
  expect(press('lpTab', 'lokal')).toBe(false);
});
