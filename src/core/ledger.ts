/** The account book, the message cards, and the text helpers that go with both. */

import { decimals } from './decimals';
import { round } from './rng';
import { G } from './state';
import { cal } from './time';

export { esc } from './escape';

const LINES = 1500;

/** An amount in zł, rounded to whole grosze: what is paid must not drift away from what is booked. */
export const grosze = (amount: number): number => round(amount, 2);

/** Writes a movement of money down; the balance itself is the caller's. Sales of bud add the grams and the strain. */
export function book(t: 'in' | 'out', c: string, amount: number, n: string, g?: number, s?: string): void {
  const a = grosze(amount);
  if (!(a > 0)) return;
  const { ledger } = G.fin;
  ledger.push({ d: round(cal(), 3), t, c, a, n, g, s });
  if (ledger.length > LINES) ledger.splice(0, ledger.length - LINES);
}

export function earn(amount: number, category: string, note: string): void {
  G.buds += amount;
  book('in', category, amount, note);
}

/** Pays whatever the balance is: it may go below zero. */
export function pay(amount: number, category: string, note: string): void {
  G.buds -= amount;
  book('out', category, amount, note);
}

/** Pays if the balance is enough; false when it is short. */
export function spend(amount: number, category: string, note: string): boolean {
  if (G.buds < amount) return false;
  pay(amount, category, note);
  return true;
}

const CARDS = 3;
const CARD_MS = 5200;

/** How many wait for the page to be seen, and the messages that wait with them. */
let holds = 0;
const waiting: [markup: string, ok: boolean, topic: string][] = [];

/** Until the returned function is called, messages wait: something covers the page. */
export function holdToasts(): () => void {
  holds++;
  return () => {
    holds--;
    if (!holds) for (const message of waiting.splice(0)) toast(...message);
  };
}

/** News that is not urgent waits for this to end: the player is reading. */
export const isTelling = () => waiting.length > 0 || document.querySelector('#toast .card') !== null;

/**
 * Shows a message card. The text is markup: every name and every error text in it has to go through `esc`.
 * Without a page nothing happens. With a `topic`, the message takes the place of the last one on it.
 */
export function toast(markup: string, ok = true, topic = ''): void {
  const column = typeof document === 'undefined' ? null : document.getElementById('toast');
  if (!column) return;
  if (holds) {
    waiting.push([markup, ok, topic]);
    return;
  }
  const card = document.createElement('div');
  card.className = 'card';
  card.style.borderColor = ok ? 'var(--moss)' : 'var(--rust)';
  card.innerHTML = markup;
  card.dataset.says = sense(markup);
  if (topic) column.querySelector(`[data-topic="${topic}"]`)?.remove();
  card.dataset.topic = topic;
  column.prepend(card);
  while (column.children.length > CARDS) surplus(column)?.remove();
  setTimeout(leave, CARD_MS, card);
}

/** A phone shows only the newest card: other news that it covered has its time afterwards. */
function leave(card: HTMLElement) {
  const others = [...(card.parentElement?.children ?? [])] as HTMLElement[];
  const told = others.some((other) => other !== card && other.dataset.says === card.dataset.says);
  if (!card.isConnected || card.checkVisibility() || told) card.remove();
  else setTimeout(leave, CARD_MS, card);
}

/** What a message says, whoever it names at its beginning and whatever the figures. */
const sense = (markup: string) => markup.slice(markup.indexOf(': ') + 1).replace(/\d+/g, '');

/**
 * The card that goes: the oldest. But when a whole rack is dry at once, its twelve messages make room for each other
 * before they push out the one about something else.
 */
function surplus(column: HTMLElement): Element | undefined {
  const cards = [...column.children] as HTMLElement[];
  const said = cards.map(({ dataset }) => dataset.says);
  return cards.findLast((_, i) => said.indexOf(said[i]) < i) ?? cards.at(-1);
}

/** Whole zł, as Polish writes them: 2500 zł, 12 500 zł. */
export function fmtB(amount: number): string {
  // Adding 0 turns −0 into 0.
  return `${decimals(Math.round(amount) + 0, 0)} zł`;
}
