// Pieces of markup that the laptop's tabs share.
import { esc, fmtB } from '../../core/ledger';

/** Attributes that an element carries to the dispatcher. */
export const act = (name: string, data: Record<string, string | number> = {}) =>
  ` data-act="${name}"${Object.entries(data)
    .map(([k, v]) => ` data-${k}="${esc(v)}"`)
    .join('')}`;

/** `more` holds further attributes, `data-act` first of all. */
export const button = (text: string, more: string, kind = '') =>
  `<button type="button" class="btn${kind && ` ${kind}`}"${more}>${text}</button>`;

/** Buttons that stay together. */
export const group = (...parts: string[]) => `<span class="grp">${parts.join('')}</span>`;

export const off = (when: boolean) => (when ? ' disabled' : '');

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

export const note = (text: string) => `<p class="note">${text}</p>`;

export const heading = (text: string, small = '') => `<h2>${text}${small && ` <small>${small}</small>`}</h2>`;

export const notice = (level: 'info' | 'warn' | 'crit', title: string, text: string) =>
  `<div class="dg ${level}"><b>${title}</b><p>${text}</p></div>`;

export const bar = (share: number, kind = '') =>
  `<div class="meter${kind && ` ${kind}`}"><i style="width:${Math.round(100 * share)}%"></i></div>`;

/** In columns where there is room, unless it is to be `one`. */
export const list = (rows: string[], one = '') =>
  rows.length ? `<div class="list scroll${one && ` ${one}`}">${rows.join('')}</div>` : '';

/** Goods with their picture, a small note under the name, and what can be done with them. */
export const goods = (picture: string, name: string, text: string, right = '') =>
  `<div class="item"><img src="${esc(picture)}" alt="" width="40" height="40">${words(name, text)}${right}</div>`;

/** The same with a sign in place of the picture. */
export const entry = (sign: string, name: string, text: string, right = '') =>
  `<div class="item"><span class="emo">${sign}</span>${words(name, text)}${right}</div>`;

const words = (name: string, text: string) => `<div><b>${name}</b><small>${text}</small></div>`;

export const count = (text: string | number) => `<span class="cnt">${text}</span>`;

/** Whole zł. */
export const money = fmtB;

const decimal = new Intl.NumberFormat('pl-PL', { minimumFractionDigits: 1, maximumFractionDigits: 1 });
export const oneDecimal = (value: number) => decimal.format(value);

/** Money in whole grosze, as the account book has it. */
export const grosze = (amount: number) => Math.round(100 * amount) / 100;
