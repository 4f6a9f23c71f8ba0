// Quick actions under the selected plant.
import { G } from '../../core/state';
import { el, view } from '../view';
import { act } from './markup';
import { write } from './write';

type Quick = [emoji: string, word: string, tip: string, attributes: string];

/**
 * Built once when the module loads, so the attributes cannot carry anything about the selected
 * plant.
 */
const ALWAYS: Quick[] = [
  ['💧', 'Woda', 'Podlej czystą wodą', act('water', { n: 0 })],
  ['🧪', 'Nawóz', 'Podlej mieszanką nawozów', act('water', { n: 1 })],
  ['🔍', 'Obejrzyj', 'Obejrzyj liście', act('inspect')],
  ['🧴', 'Leczenie', 'Opryski i leczenie', act('qtab', { t: 'zdrowie' })],
  ['✋', 'LST', 'Ręczne LST', act('bend')],
];
const IN_FLOWER: Quick = ['✂️', 'Zbierz', 'Zbierz', act('harvestAsk')];

export function renderQbar() {
  // Compared with null because 0 is a valid spot.
  const plant = view.sel === null ? null : G.spots[view.sel].plant;
  const show = Boolean(plant && !plant.harvested && view.mode === 'room' && !view.walk);
  el('qbar').hidden = !show;
  el('stage').classList.toggle('q', show);
  // The bar is already hidden at this point; its old buttons stay in place until it is shown
  // again.
  if (!plant || !show) return;
  // Harvesting is added only in flower. The bending highlight finds its button by the word LST, so
  // renaming that entry would lose it.
  const buttons = (plant.fDay >= 0 ? [...ALWAYS, IN_FLOWER] : ALWAYS).map(
    ([emoji, word, tip, attributes]) =>
      `<button type="button" title="${tip}"${attributes}${view.bendMode && word === 'LST' ? ' class="on"' : ''}><b>${emoji}</b>${word}</button>`,
  );
  write('qbar', buttons.join(''));
}
