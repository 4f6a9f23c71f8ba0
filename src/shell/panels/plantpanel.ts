// The right panel: one pot place, from the empty floor to the plant in it.
import { LAYOUT } from '../../core/layout';
import { G } from '../../core/state';
import type { SpotRecord } from '../../core/types';
import { byTouch, el, type PanelTab, view } from '../view';
import { act, button, choiceButtons, note, off } from './markup';
import { careTab } from './plantpanel/care';
import { emptyPlace } from './plantpanel/emptyplace';
import { geneticsTab } from './plantpanel/genetics';
import { healthTab } from './plantpanel/health';
import { overview } from './plantpanel/overview';
import { stateTab } from './plantpanel/state';
import { trainingTab } from './plantpanel/training';
import { write } from './write';

/**
 * A pot place that is known to hold a plant, so that the tabs need no check for null. isPlanted
 * narrows a place to this type.
 */
export interface Planted extends SpotRecord {
  plant: NonNullable<SpotRecord['plant']>;
}

/** A tab writes the plant of pot place `i`. */
const TABS: [key: PanelTab, name: string, html: (spot: Planted, i: number) => string][] = [
  ['stan', 'Stan', stateTab],
  ['zdrowie', 'Zdrowie', healthTab],
  ['opieka', 'Pielęgnacja', careTab],
  ['trening', 'Trening', trainingTab],
  ['genetyka', 'Genetyka', geneticsTab],
];

/**
 * Place, tab and planted state at the last drawing, joined into one string.
 */
let shown = '';

export function renderSide() {
  const { sel, tab } = view;
  write('side', sel === null ? room() : head(sel) + place(sel));
  // What is planted has tabs, at the top of the panel.
  const now = `${sel} ${tab} ${sel !== null && isPlanted(G.spots[sel])}`;
  // The parent is what scrolls. Sowing in place 0 turns "0 stan false" into "0 stan true" and goes
  // back to the top, while a redraw of the same view leaves the reader where they were.
  if (now !== shown) el('side').parentElement?.scrollTo(0, 0);
  shown = now;
}

const room = () =>
  `<h2>Pokój upraw <small>kliknij doniczkę</small></h2>${note(
    byTouch()
      ? 'Obracaj widok jednym palcem, przesuwaj i przybliżaj dwoma. Dotknij miejsca w pokoju albo w namiocie, żeby postawić doniczkę i posadzić nasiono. Regał po lewej to magazyn, stojak po prawej to suszarnia, biurko to sklep.'
      : 'Obracaj kamerę lewym przyciskiem, przesuwaj prawym, przybliżaj kółkiem. Kliknij miejsce w pokoju albo w namiocie, żeby postawić doniczkę i posadzić nasiono. Regał po lewej to magazyn, stojak po prawej to suszarnia, biurko to sklep.',
  )}${overview()}`;

function head(i: number) {
  const { label, zone } = LAYOUT.spots[i];
  const back = view.walk ? button('✕ Wróć do pokoju <kbd>E</kbd>', act('closeUI'), 'back') : '';
  const camera = view.closeUp
    ? note(
        'Kamera: przeciągnij myszą, żeby obejrzeć roślinę z każdej strony, kółko przybliża, prawy przycisk przesuwa.',
        'mouse',
      )
    : '';
  // With no plant in another place there is nowhere to step to, so both arrows are off. From an
  // empty place a single plant elsewhere keeps them on.
  const isAlone = !G.spots.some(({ plant }, k) => plant && k !== i);
  const step = (sign: string, d: number, name: string) =>
    button(sign, `${act('cycle', { d })} aria-label="${name}"${off(isAlone)}`);
  return `${back}${camera}<div class="head">${step('◀', -1, 'Poprzednia roślina')}<h2>${label} <small>${LAYOUT.zones[zone].name}</small></h2>${step('▶', 1, 'Następna roślina')}</div>`;
}

function place(i: number) {
  const spot = G.spots[i];
  if (!isPlanted(spot)) return emptyPlace(spot);
  // Only issues already found mark the tab, so a hidden one is not given away.
  const ill = spot.issues?.some(({ found }) => found);
  const tabs = TABS.map(([t, name]): [string, string, boolean] => [
    t === 'zdrowie' && ill ? `${name} ⚠` : name,
    act('tab', { t }),
    t === view.tab,
  ]);
  // A tab key that is not in the table falls back to the first tab.
  const open = TABS.find(([t]) => t === view.tab) ?? TABS[0];
  return `<div class="tabs">${choiceButtons(tabs)}</div>${open[2](spot, i)}`;
}

/**
 * An empty place holds null; undefined would pass as planted.
 */
const isPlanted = (spot: SpotRecord): spot is Planted => spot.plant !== null;
