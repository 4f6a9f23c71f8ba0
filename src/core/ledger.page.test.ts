/*
 * Sends messages to a column element under fake timers and reads back which cards are left in it.
 * Every test gets its own column and clock, both set up before the first message, because a card
 * schedules its own end at the moment it is shown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { toast } from './ledger';

let column: HTMLElement;
beforeEach(() => {
  vi.useFakeTimers();
  column = document.createElement('div');
  column.id = 'toast';
  column.style.cssText = '--moss: #8fae62; --rust: #c25f36';
  document.body.append(column);
});
afterEach(() => {
  vi.useRealTimers();
  column.remove();
});

const texts = () => [...column.children].map((card) => card.textContent);

test('the newest three cards show, the newest first, each for 5.2 s', () => {
  toast('1');
  vi.advanceTimersByTime(1000);
  // The fourth card pushes out the first. The other three are 5.1 s old at the next check and 5.3
  // s at the last.
  for (const text of ['2', '3', '<b>4</b>']) toast(text);
  expect(texts()).toEqual(['4', '3', '2']);
  vi.advanceTimersByTime(5100);
  expect(texts()).toEqual(['4', '3', '2']);
  vi.advanceTimersByTime(200);
  expect(texts()).toEqual([]);
});

test('what a newer card covers is seen after it, unless both say the same', () => {
  const style = document.createElement('style');
  style.textContent = '#toast :nth-child(n + 2) { display: none }';
  column.before(style);
  for (const text of ['Witaj.', 'M1: podlano.', 'M2: podlano.']) toast(text);
  // At 5.2 s the covered greeting gets another round, M1 goes because M2 says the same, and M2
  // goes because it was visible. The greeting, now on top, leaves at 10.4 s.
  vi.advanceTimersByTime(5300);
  expect(texts()).toEqual(['Witaj.']);
  vi.advanceTimersByTime(5300);
  expect(texts()).toEqual([]);
  style.remove();
});

test('the same news of many leaves room for other news', () => {
  toast('Enigma: zielona pleśń!', false);
  for (const name of ['B+', 'Ecuador', 'Mazatapec', 'Cambodian']) toast(`${name}: za sucho, zrosz 2×.`);
  expect(texts()).toEqual([
    'Cambodian: za sucho, zrosz 2×.',
    'Mazatapec: za sucho, zrosz 2×.',
    'Enigma: zielona pleśń!',
  ]);
  // This pushes out Mazatapec, which Cambodian repeats. After that no two cards agree, so the next
  // message costs the oldest, Enigma.
  toast('Zapisano grę.');
  toast('Lokal otwarty.');
  expect(texts()).toEqual(['Lokal otwarty.', 'Zapisano grę.', 'Cambodian: za sucho, zrosz 2×.']);
});

test('a message takes the place of the last one on its topic', () => {
  toast('Do koszyka: Perlit.', true, 'cart');
  toast('Zapisano grę.');
  toast('Do koszyka: Kokos.', true, 'cart');
  expect(texts()).toEqual(['Do koszyka: Kokos.', 'Zapisano grę.']);
});

test('a warning has another border', () => {
  toast('dobrze');
  toast('źle', false);
  const colours = [...column.children].map((card) => getComputedStyle(card).borderTopColor);
  expect(colours).toEqual(['rgb(194, 95, 54)', 'rgb(143, 174, 98)']);
});
