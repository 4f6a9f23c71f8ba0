// The markup of the sign editor.
import { esc } from '../../core/ledger';
import { act, note, button as plain } from '../../core/markup';
import type { SignConfig } from '../../core/sections';
import { COLORS, EMOJIS, LEAF, NAME_MAX, SUB_MAX } from './config';
import { FONTS } from './fonts';
import { FRAMES } from './frames';
import { BGS } from './grounds';
import { LEAF_GREEN, leafIcon, start } from './pen';

/** The whole tab over a working copy. `kar` is the career, where a closed shop ends the day. */
export const editorPage = (cfg: SignConfig, open: boolean, kar: boolean) =>
  [
    '<div class="stats bnState">',
    `<div class="stat">Lokal: ${open ? '🟢 otwarty' : '🔴 zamknięty'}</div>`,
    `<div class="stat">${open ? button('Zamknij lokal', 'lpBnOpen') : button('Otwórz lokal', 'lpBnOpen', {}, true)}</div></div>`,
    note(
      `Plakietkę OPEN / CLOSED możesz też odwrócić na oknie przy drzwiach (E).${kar ? ' W Karierze o północy czas staje, dopóki nie zamkniesz lokalu: dopiero wtedy zaczyna się kolejny dzień.' : ''}`,
    ),

    '<h2>Szyld nad wejściem</h2>',
    '<canvas id="bnPrev" width="1024" height="256"></canvas>',
    '<div class="row bnBrass"><canvas id="bnPlq" width="1024" height="560"></canvas>',
    note(
      'Tabliczka przy drzwiach dostaje tę samą nazwę i czcionkę. Zmiany zobaczysz na ulicy po kliknięciu „Zapisz szyld”.',
    ),
    '</div>',
    textField('Nazwa lokalu', 'name', cfg.name, NAME_MAX),
    textField('Podpis pod nazwą (opcjonalnie)', 'sub', cfg.sub, SUB_MAX, 'np. coffeeshop · since 2026'),

    '<h2>Czcionka</h2>',
    choices('lpBnFont', FONTS, cfg.font, ({ w, fam }) => `font:${w} 17px ${fam}`),
    '<h2>Tło</h2>',
    choices('lpBnBg', BGS, cfg.bg),
    '<h2>Kolor napisu</h2>',
    swatches('fg', cfg.fg),
    '<h2>Ramka</h2>',
    choices('lpBnFrame', FRAMES, cfg.frame),

    '<h2>Znaczki przy nazwie</h2>',
    note('Przed nazwą (✕ brak usuwa znaczek):'),
    icons('L', cfg.emoL),
    note('Za nazwą:'),
    icons('R', cfg.emoR),

    '<h2>Efekty</h2>',
    slider('Cień', 'shadow', cfg.shadow, [0, 3, 1]),
    slider('Obrys', 'outline', cfg.outline, [0, 3, 1]),
    `<div class="row wrap">${note('kolor obrysu:')}${swatches('outlineC', cfg.outlineC)}</div>`,
    `<label class="chk"><input type="checkbox"${act('lpBnChk', { k: 'glow' })}${cfg.glow ? ' checked' : ''}>poświata (neon, ładnie świeci wieczorem)</label>`,
    slider('Wielkość napisu', 'size', cfg.size, [60, 130, 5], '%'),
    slider('Odstęp liter', 'spacing', cfg.spacing, [0, 30, 2]),

    '<div class="row wrap">',
    button('💾 Zapisz szyld', 'lpBnSave', {}, true),
    button('Cofnij zmiany', 'lpBnReset'),
    button('Domyślny Valtrop', 'lpBnDef'),
    '</div>',
  ].join('');

/**
 * `more` is appended right after the other attributes, so it has to bring its own leading space.
 * `text` may be markup, as with the leaf's picture. `chosen` marks the current option, and also a
 * main action such as saving.
 */
const button = (text: string, name: string, data: Record<string, string> = {}, chosen = false, more = '') =>
  plain(text, act(name, data) + more, chosen ? 'pri' : '');

/** A button for each row of a table. */
function choices<T extends { n: string }>(
  name: string,
  table: Record<string, T>,
  now: string,
  style?: (row: T) => string,
) {
  // The row's key travels as `data-k` and is what the config stores; `n` is only the caption. The
  // style must be escaped because font families hold double quotes, such as those of "Bebas Neue",
  // which would end the attribute. Without a `style` the argument is undefined and `more` falls
  // back to its default.
  const buttons = Object.entries(table).map(([k, row]) =>
    button(row.n, name, { k }, k === now, style && ` style="${esc(style(row))}"`),
  );
  return `<div class="row wrap">${buttons.join('')}</div>`;
}

/**
 * Both sides offer the same icons under the same action, so `data-s` alone tells whether a click
 * sets `emoL` or `emoR`.
 */
function icons(s: 'L' | 'R', now: string) {
  const buttons = EMOJIS.map((k) => {
    const [face, title] = faceOf(k);
    return button(face, 'lpBnEmo', { k, s }, k === now, title && ` title="${title}"`);
  });
  return `<div class="row wrap bnIcons">${buttons.join('')}</div>`;
}

/**
 * The face is markup or plain text. A title comes along only for the leaf and for no icon; other
 * emojis are their own face.
 */
function faceOf(icon: string): [face: string, title?: string] {
  if (icon === LEAF) return [`<img src="${leafPicture()}" alt="liść" width="24" height="24">`, 'liść konopi'];
  return icon ? [icon] : ['✕ brak', 'bez znaczka'];
}

/**
 * The leaf as a data URL, kept for the life of the module, because the markup is built anew at
 * every redraw and asks for it on both sides.
 */
let leaf = '';

function leafPicture() {
  if (!leaf) {
    const canvas = document.createElement('canvas');
    // Twice the 24 pixels at which the button shows it, which keeps it sharp on dense screens.
    canvas.width = canvas.height = 48;
    // Without a width, `start` counts in pixels. The middle leaflet reaches about 0.96 × 33 ≈ 32
    // above y = 34 and the stem 0.32 × 33 ≈ 11 below, so the leaf spans roughly 2 to 45 of the 48.
    leafIcon(start(canvas), 24, 34, 33, LEAF_GREEN);
    leaf = canvas.toDataURL();
  }
  return leaf;
}

/**
 * A colour outside the table lights no dot, but the picker still shows it. The dots are clicks and
 * carry the colour in `data-k`; the picker is a live edit with only `data-f`, which is why the
 * editor's refresh falls back on `f` for its key.
 */
function swatches(f: 'fg' | 'outlineC', now: string) {
  const buttons = COLORS.map(
    (k) =>
      `<button type="button" class="bnDot${k === now ? ' on' : ''}"${act('lpBnCol', { f, k })} title="${k}" style="background:${k}"></button>`,
  );
  const picker = `<input type="color"${act('lpBnColIn', { f })} value="${esc(now)}">`;
  return `<div class="row wrap bnDots">${buttons.join('')}${picker}</div>`;
}

/**
 * `k` is the config's key and also makes the id that ties the label to its field. The value is the
 * player's own text, so it is escaped: a quote in it would otherwise cut the attribute short.
 */
const textField = (caption: string, k: string, value: string, most: number, placeholder = '') =>
  `<div class="ctl"><label for="bn-${k}">${caption}</label><input type="text" id="bn-${k}" maxlength="${most}" autocomplete="off"${act('lpBnTxt', { k })} value="${esc(value)}"${placeholder && ` placeholder="${placeholder}"`}></div>`;

/**
 * The `bnv-` element is the readout that the editor rewrites while the slider moves, so its id
 * must keep this form. The unit goes along as `data-u`: at 130 with "%" the readout becomes
 * "130%", while the config gets the plain number 130.
 */
const slider = (
  caption: string,
  k: string,
  value: number,
  [min, max, step]: [min: number, max: number, step: number],
  u = '',
) =>
  `<div class="ctl"><label for="bn-${k}">${caption} <b id="bnv-${k}">${esc(value)}${u}</b></label><input type="range" id="bn-${k}" min="${min}" max="${max}" step="${step}"${act('lpBnR', { k, u })} value="${esc(value)}"></div>`;
