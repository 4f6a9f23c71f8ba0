// Pieces of markup that the laptop's tabs share.
import { decimals } from '../../core/decimals';
import { fmtB } from '../../core/ledger';
import { act } from '../../core/markup';

export { act, button, count, entry, group, itemCard, note, notice, off } from '../../core/markup';

/** One of a few, as buttons of one action: [key, text]. The key travels in the data attribute named `data`. */
export const choice = <K extends string | number>(
  name: string,
  data: string,
  options: readonly (readonly [key: K, text: string])[],
  now: K,
) =>
  `<div class="seg wrap">${options
    .map(
      ([key, text]) =>
        `<button type="button"${key === now ? ' class="on"' : ''}${act(name, { [data]: key })}>${text}</button>`,
    )
    .join('')}</div>`;

export const heading = (text: string, small = '') => `<h2>${text}${small && ` <small>${small}</small>`}</h2>`;

export const bar = (share: number, kind = '') =>
  `<div class="meter${kind && ` ${kind}`}"><i style="width:${Math.round(100 * share)}%"></i></div>`;

/** In columns where there is room, unless it is to be `one`. */
export const list = (rows: string[], one = '') =>
  rows.length ? `<div class="list scroll${one && ` ${one}`}">${rows.join('')}</div>` : '';

/** Whole zł. */
export const money = fmtB;

export const oneDecimal = (value: number) => decimals(value, 1);
