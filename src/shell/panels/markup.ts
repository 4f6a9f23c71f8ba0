// Pieces of markup that panels and screens share, and the way in which they write numbers.
import { decimals } from '../../core/decimals';
import { IMG } from '../../core/items';
import { act, button } from '../../core/markup';

export { act, button, count, itemCard, note, notice, off } from '../../core/markup';

/** A figure with up to two decimals. What is missing counts as 0, and nothing is ever "-0". */
export function num(value: number | null | undefined, digits = 0): string {
  const k = 10 ** digits;
  return decimals(Math.round((value || 0) * k) / k + 0, digits);
}

/** A share from 0 to 1 in whole percent, without the sign. */
export const percent = (share: number | null | undefined) => num((share ?? 0) * 100);

/** One of a few: [text, attributes, whether it is the present choice]. */
export const choice = (options: [text: string, more: string, on: boolean][], kind = '') =>
  `<div class="seg${kind && ` ${kind}`}">${choiceButtons(options)}</div>`;

export const choiceButtons = (options: [text: string, more: string, on: boolean][]) =>
  options
    .map(([text, more, on]) => `<button type="button"${on ? ' class="on"' : ''}${more}>${text}</button>`)
    .join('');

/** A figure under its small label. */
export const stat = (label: string, value: string) =>
  `<div class="stat"><small>${label}</small><b>${value}</b></div>`;

export const stats = (figures: [label: string, value: string][]) =>
  `<div class="stats">${figures.map(([label, value]) => stat(label, value)).join('')}</div>`;

export const heading = (text: string, small = '') => `<h3>${text}${small && ` <small>${small}</small>`}</h3>`;

export const row = (...buttons: string[]) => `<div class="row wrap">${buttons.join('')}</div>`;

export const list = (rows: string[]) => (rows.length ? `<div class="list">${rows.join('')}</div>` : '');

/** The head of a screen; it stays in sight while the screen scrolls. */
export const titleRow = (title: string) =>
  `<div class="mh"><h2>${title}</h2>${button('✕', `${act('close')} aria-label="Zamknij"`)}</div>`;

/** A small tag; `kind` is a class of the strain tags. */
export const tag = (text: string, kind = '') => `<span class="tag${kind && ` ${kind}`}">${text}</span>`;

export const bar = (share: number, kind = '') =>
  `<div class="meter${kind && ` ${kind}`}"><i style="width:${Math.round(Math.min(1, Math.max(0, share)) * 100)}%"></i></div>`;

/** A picture for things that have no file of their own. */
export const emojiImg = (emoji: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><text x="32" y="44" font-size="40" text-anchor="middle">${emoji}</text></svg>`,
  )}`;

export const icon = (file: string) => IMG + file;
