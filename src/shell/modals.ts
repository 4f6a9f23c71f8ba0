// One card over the page at a time. `view.modal` says which.
import { holdSaves } from '../core/save';
import { write } from './panels/write';
import { parts } from './parts';
import { dryingScreen, trimScreen } from './screens/drying';
import { menuScreen } from './screens/menu';
import { harvestScreen, trashScreen } from './screens/questions';
import { startScreen } from './screens/start';
import { storageScreen } from './screens/storage';
import { el, view } from './view';

/** A screen without markup has lost what it was about, and closes. */
const SCREENS: Record<string, () => string> = {
  storage: storageScreen,
  shop: () => parts.laptop.html(),
  drying: dryingScreen,
  trim: trimScreen,
  harvest: harvestScreen,
  trash: trashScreen,
  start: startScreen,
  menu: menuScreen,
};

/** The garden behind the start screen is nobody's choice yet: it must not take a saved game's place. */
let releaseSaves: (() => void) | null = null;
let afterStart: (() => void) | undefined;

/** `closed` is called when the start screen goes, whatever the player chose. */
export function openModal(kind: string, closed?: () => void) {
  if (!Object.hasOwn(SCREENS, kind)) return;
  view.modal = kind;
  view.sure = '';
  if (kind === 'start') {
    releaseSaves ??= holdSaves();
    afterStart = closed;
  }
  el('modal').hidden = false;
  shutPage(true);
  renderModal();
  const card = el('modalCard');
  card.scrollTop = 0;
  // The laptop opens where it was left: on a low screen that tab may be far down the row.
  card.querySelector('.lt .on')?.scrollIntoView({ block: 'nearest' });
}

export function closeModal() {
  view.modal = null;
  el('modal').hidden = true;
  shutPage(false);
  releaseSaves?.();
  releaseSaves = null;
  afterStart?.();
  afterStart = undefined;
}

/** What lies behind the card can't be reached by the Tab key either. */
function shutPage(shut: boolean) {
  for (const part of document.querySelectorAll<HTMLElement>('.top, .panel, #mtabs')) part.inert = shut;
}

export function renderModal() {
  if (!view.modal) return;
  const markup = SCREENS[view.modal]();
  if (markup) write('modalCard', markup);
  else closeModal();
}
