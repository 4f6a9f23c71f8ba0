/*
 * Checks what drawMenu puts on the board by handing it hand-made objects in place of a canvas
 * context. Four tests go through `written`, which records each text with the fill colour set at
 * that moment, in drawing order. The last test records where texts end instead, because squeezing
 * shows only in widths.
 */
import { expect, test } from 'vitest';
import type { MenuRow } from '../hooks';
import { drawMenu } from './menuboard';

const row = (change: Partial<MenuRow> = {}): MenuRow => ({
  name: 'Blueberry',
  type: 'I',
  thc: 17,
  p1: '12',
  p5: '55',
  out: false,
  ...change,
});

/** What stands on the board, line by line, with its colour. */
function written(rows: MenuRow[]) {
  const texts: [string, string][] = [];
  const g = { fillStyle: '', fillRect() {}, fillText: (text: string) => texts.push([text, g.fillStyle]) };
  drawMenu(g as unknown as CanvasRenderingContext2D, rows);
  return texts;
}

test('an empty offer says so, below the coffee', () => {
  const texts = written([]).map(([text]) => text);
  expect(texts).toEqual(['MENU', 'Espresso / latte ............. 9 / 12 zł', 'Zioło: chwilowo brak']);
  expect(written([row()]).map(([text]) => text)).not.toContain('Zioło: chwilowo brak');
});

test('columns keep their places whatever the lengths', () => {
  const rows = [row(), row({ name: 'A name far too long for it', type: 'I/S', thc: '?' })];
  // The title and the coffee line come first, so a row's three texts start at index 2.
  const lines = written(rows).slice(2);
  expect(lines.map(([text]) => text)).toEqual([
    'Blueberry',
    '                  I      17%',
    '12 zł/g · 5 g 55 zł',
    'A name far too lo',
    '                  I/S     ?%',
    '12 zł/g · 5 g 55 zł',
  ]);
});

test('what is sold out is grey and has no price', () => {
  expect(written([row({ out: true })]).slice(2)).toEqual([
    ['Blueberry', '#8a8270'],
    ['                  I      17%', '#8a8270'],
    ['WYPRZEDANE', '#8a8270'],
  ]);
});

test('there is room for nine rows', () => {
  expect(written(Array.from({ length: 12 }, () => row()))).toHaveLength(2 + 9 * 3);
});

test('a long price is squeezed and does not cover the strength', () => {
  /** Pixels that a sign of the font takes. */
  const SIGN = 0.61 * 31;
  const ends: Record<string, number> = {};
  const g = {
    textAlign: '',
    fillRect() {},
    fillText(text: string, x: number, _y: number, most = Number.POSITIVE_INFINITY) {
      const width = Math.min(text.length * SIGN, most);
      // Later texts overwrite earlier ones, so `name` ends up holding the end of the strength.
      // That is 50 + 28 signs * 18.91, about 579. The price has 23 signs, about 435 wide, but is
      // held to 385 and so starts at 589; unsqueezed it would start at 539.
      ends[text.includes('zł/g') ? 'price' : 'name'] = g.textAlign === 'right' ? x - width : x + width;
    },
  };
  drawMenu(g as unknown as CanvasRenderingContext2D, [row({ thc: 17.5, p1: '38,50', p5: '183' })]);
  expect(ends.price).toBeGreaterThan(ends.name);
});
