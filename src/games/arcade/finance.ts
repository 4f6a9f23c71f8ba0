// The machines' section in the laptop's finances.
import type { FurnitureRecord, MachineCashBox } from '../../core/types';
import { boxOf } from './cashbox';
import { ARCADE_FURN, isGame } from './catalogue';
import { fmtZ } from './money';
import { TAX } from './rates';

/**
 * Whole percent for the labels; the sums use TAX itself.
 */
const RATE = Math.round(100 * TAX);

/** Every machine that the player owns, also those in their cartons; nothing without any. */
export function finHtml(furniture: FurnitureRecord[], esc: (value: unknown) => string): string {
  const owned = furniture.filter(({ type }) => isGame(type));
  if (!owned.length) return '';
  // Going through boxOf gives older records the figures they lack, so that no sum turns into NaN.
  const boxes = owned.map(boxOf);
  const sum = (pick: (box: MachineCashBox) => number) => boxes.reduce((all, box) => all + pick(box), 0);
  const cash = sum((box) => box.cash);
  // A rough figure: the cash of all boxes is added up first, so an overdrawn one lowers the total,
  // and neither the player's own coins nor earlier losses are counted. Boxes with 100 and -40 are
  // taken as 60.
  const estimate = Math.max(0, cash) * TAX;
  const items = owned.map((f) => item(f, esc));
  return [
    `<h2>Automaty <small>podatek ${RATE}% od zysku dla miasta</small></h2>`,
    '<div class="stats fin3">',
    stat('Zysk automatów', fmtZ(sum(profit))),
    stat(`Podatek dla miasta (${RATE}%)`, `−${fmtZ(sum(({ tax }) => tax))}`),
    stat('Dla Ciebie', `+${fmtZ(sum(({ net }) => net))}`),
    stat('W kasetkach', fmtZ(cash)),
    '</div>',
    `<p class="note">Pieniądze leżą w kasetkach, dopóki ich nie opróżnisz (F przy automacie). Przy opróżnieniu ${RATE}% zysku idzie do miasta, reszta trafia na konto. Z tego, co jest teraz w kasetkach, podatek wyniesie ok. ${fmtZ(estimate)}. Twoje własne wpłaty nie są opodatkowane.</p>`,
    `<div class="list scroll one">${items.join('')}</div>`,
  ].join('');
}

/**
 * Over the machine's whole life: emptying the box leaves both totals alone, so this does not drop
 * back to zero. The player's own coins and winnings are part of it.
 */
export const profit = ({ inTot, outTot }: MachineCashBox) => inTot - outTot;

const stat = (label: string, value: string) =>
  `<div class="stat"><small>${label}</small><b>${value}</b></div>`;

/**
 * Relies on finHtml having filtered the list, as a type missing from ARCADE_FURN could not be
 * taken apart here.
 */
function item(f: FurnitureRecord, esc: (value: unknown) => string) {
  const { emoji, name } = ARCADE_FURN[f.type];
  const box = boxOf(f);
  const { plays, inTot, outTot, tax, net } = box;
  return [
    `<div class="item"><span class="emo">${emoji}</span><div>`,
    `<b>${esc(name)}${f.packed ? ' (w kartonie)' : ''}</b>`,
    `<small>gier: ${plays} · wpłaty ${fmtZ(inTot)} · wygrane graczy ${fmtZ(outTot)} · zysk ${fmtZ(profit(box))} · podatek ${fmtZ(tax)} · na konto ${fmtZ(net)}</small></div>`,
    `<div class="due"><span class="cnt">${fmtZ(box.cash)}</span><br>w kasetce</div></div>`,
  ].join('');
}
