// Pieces of markup that every screen shares. Texts are markup themselves: names in them have to go through `esc`.
import { esc } from './ledger';

/** Attributes that an element carries to the dispatcher. */
export const act = (name: string, data: Record<string, string | number> = {}) =>
  ` data-act="${name}"${Object.entries(data)
    .map(([k, v]) => ` data-${k}="${esc(v)}"`)
    .join('')}`;

/** `more` holds further attributes, `data-act` first of all. */
export const button = (text: string, more: string, kind = '') =>
  `<button type="button" class="btn${kind && ` ${kind}`}"${more}>${text}</button>`;

/** Nothing to press `when`, with a word why. The page shows the word also to a finger that tries. */
export const off = (when: boolean, why = '') => (when ? ` disabled${why && ` title="${esc(why)}"`}` : '');

export const note = (text: string, kind = '') => `<p class="note${kind && ` ${kind}`}">${text}</p>`;

export const notice = (level: string, title: string, text: string, more = '') =>
  `<div class="dg ${level}"><b>${title}</b><p>${text}</p>${more}</div>`;

/** One thing with its picture, a note under its name, and on the right what it counts or can do. */
export const itemCard = (picture: string, name: string, text: string, right = '') =>
  `<div class="item"><img src="${esc(picture)}" alt="" width="40" height="40">${words(name, text)}${right}</div>`;

/** The same with a sign in place of the picture. */
export const entry = (sign: string, name: string, text: string, right = '') =>
  `<div class="item"><span class="emo">${sign}</span>${words(name, text)}${right}</div>`;

const words = (name: string, text: string) => `<div><b>${name}</b><small>${text}</small></div>`;

export const count = (text: string | number) => `<span class="cnt">${text}</span>`;

/** Buttons that stay together. */
export const group = (...parts: string[]) => `<span class="grp">${parts.join('')}</span>`;
