// The words beside a machine that the player stands at.
import { off } from '../../core/markup';
import type { FurnitureRecord } from '../../core/types';
import { boxOf, type HighScore, isEmpty } from './cashbox';
import { ARCADE_FURN } from './catalogue';
import { profit } from './finance';
import { fmtZ } from './money';
import { BOX_CAP, CREDIT } from './rates';
import type { MachineRuntime } from './runtime';
import { playing } from './session';
import { MAX_STAKE } from './slot';

type Esc = (value: unknown) => string;

/**
 * Puts its arguments into the markup unescaped, so give it only fixed text or ready attributes.
 * `data-a` is the name that the overlay looks up in its `acts`.
 */
const button = (act: string, text: string, kind = '', more = '') =>
  `<button type="button" class="btn${kind && ` ${kind}`}" data-a="${act}"${more}>${text}</button>`;
/**
 * Carries `data-h` in place of `data-a`: the overlay answers it on pointer down, not as a click.
 * The sign alone says little, hence the label.
 */
const hold = (key: string, sign: string, name: string) =>
  `<button type="button" class="btn hold" data-h="${key}" aria-label="${name}">${sign}</button>`;
/**
 * Each offer has its own span, which the style keeps from wrapping, so a line breaks only between
 * offers.
 */
const keys = (...offers: string[]) =>
  `<p class="note how">${offers.map((offer) => `<span>${offer}</span>`).join(' · ')}</p>`;

/**
 * Built once, when the module loads. The order of the blocks matters: the style has rules for
 * `.how`, `.pad` and `.acts` as neighbours. `data-v` is the step of the stake, -1 or 1.
 */
const CONTROLS = {
  arcade: [
    '<h3>Sterowanie</h3>',
    keys(
      '<kbd>A</kbd>/<kbd>D</kbd> lub <kbd>←</kbd>/<kbd>→</kbd> ster',
      '<kbd>Spacja</kbd> włośniki / start',
      `<kbd>C</kbd> wrzuć ${CREDIT} zł`,
      '<kbd>Esc</kbd> odejdź',
    ),
    `<div class="pad">${hold('l', '◀', 'W lewo')}${hold('fire', '●', 'Włośniki')}${hold('r', '▶', 'W prawo')}</div>`,
    `<div class="acts">${button('coin', `Wrzuć ${CREDIT} zł`)}${button('start', 'START', 'pri')}</div>`,
  ],
  slot: [
    '<h3>Gra</h3>',
    keys('<kbd>Spacja</kbd> zakręć', '<kbd>←</kbd>/<kbd>→</kbd> stawka', '<kbd>Esc</kbd> odejdź'),
    '<div class="acts">',
    button('bet', '− stawka', '', ' data-v="-1"'),
    button('bet', '+ stawka', '', ' data-v="1"'),
    button('max', `MAX ${MAX_STAKE} zł`),
    button('spin', '🎰 ZAKRĘĆ', 'pri spin'),
    '</div>',
  ],
};

/** Stays as it is while the machine is played: a held button must not vanish under the finger. */
export function controls(f: FurnitureRecord, esc: Esc): string {
  const { emoji, name, game } = ARCADE_FURN[f.type];
  return [`<h2>${emoji} ${esc(name)}</h2>`, ...CONTROLS[game === 'slot' ? 'slot' : 'arcade']].join('');
}

/**
 * The part that changes with play, next to the fixed `controls`.
 */
export function info(r: MachineRuntime, f: FurnitureRecord, balance: number, esc: Esc): string {
  const box = boxOf(f);
  // TypeScript narrows `r` through this constant, which is why `r.game.bet` and `r.credits`
  // type-check below. That holds only while `r` is never reassigned.
  const slot = r.k === 'slot';
  // Values go into the page unescaped, which is fine for numbers and `fmtZ` texts; a name added
  // here would need `esc`. The 35% is written out in the label and in the note below, so a change
  // of `TAX` must be made there too.
  const figures: [label: string, value: string | number][] = [
    ['W kasetce teraz', fmtZ(box.cash)],
    ['Pojemność', fmtZ(BOX_CAP)],
    ['Gier łącznie', box.plays],
    ['Wpłaty graczy', fmtZ(box.inTot)],
    ['Wygrane graczy', fmtZ(box.outTot)],
    ['Zysk automatu', fmtZ(profit(box))],
    ['Podatek dla miasta (35%)', fmtZ(box.tax)],
    ['Na Twoje konto', fmtZ(box.net)],
  ];
  const wins = slot ? ', a wygrane z niej wypadają' : '';
  // Parts that do not apply are empty strings and vanish in the join. `.now` has to stay directly
  // before the cash box heading, because the small phone style hides the two by that order.
  return [
    `<p class="now">${slot ? `Stawka: <b>${fmtZ(r.game.bet)}</b> · saldo ${fmtZ(balance)}` : credits(r.credits, playing(r))}</p>`,
    '<h3>Kasetka</h3><div class="acts">',
    button('empty', '💰 Opróżnij kasetkę', box.cash > 0 ? 'pri' : '', off(isEmpty(f), 'Kasetka jest pusta.')),
    button('x', '✕ Odejdź'),
    '</div><dl>',
    ...figures.map(([label, value]) => `<dt>${label}</dt><dd>${value}</dd>`),
    '</dl>',
    box.carry > 0 ? `<p class="note">Strata do odliczenia od następnego podatku: ${fmtZ(box.carry)}</p>` : '',
    '<p class="note">Przy opróżnieniu 35% zysku idzie do miasta jako podatek, reszta na konto.</p>',
    `<p class="note">Twój automat. Grasz za własne pieniądze, które wpadają do jego kasetki${wins}. Twoich wpłat nie liczymy do podatku.</p>`,
    slot ? PAYS : `<h3>Rekordy</h3>${table(box.hi, esc)}`,
  ].join('');
}

const credits = (n: number, on: boolean) => `Kredyty: <b>${n}</b> · ${on ? 'trwa gra' : 'naciśnij START'}`;

/**
 * Places are numbered by position, so the list must already run from best to worst. Names are
 * escaped, as they are data.
 */
const table = (hi: HighScore[], esc: Esc) =>
  hi.length
    ? `<ol>${hi.map(({ n, s }, i) => `<li><span>${i + 1}.</span><span>${esc(n)}</span><b>${s}</b></li>`).join('')}</ol>`
    : '<p class="note">jeszcze nikt nie grał</p>';

/**
 * Plain text that does not follow the slot's own pay table; both must be changed together. The
 * figures multiply the stake: three leaves at 2 zł are 500 zł.
 */
const PAYS = [
  '<h3>Wygrane (× stawka)</h3>',
  '<p class="note">3× liść 250 · 3× siódemka 80 · 3× BAR 30 · 3× dzwonek 18 · 3× śliwka 10 · 3× cytryna 8 · 3× wiśnie 5 · dwie wiśnie 2 · trzy dowolne owoce 1,5. Zwrot dla graczy ok. 87%.</p>',
].join('');
