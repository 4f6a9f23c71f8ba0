// How the game is looked at just now, for everyone in the shell. Not saved.

export type PanelTab = 'stan' | 'zdrowie' | 'opieka' | 'trening' | 'genetyka';

export const view = {
  /** First-person walking. */
  walk: false,
  /** A new game in which nobody has walked yet. */
  untrodden: false,
  /** Orbiting one plant while walking. */
  closeUp: false,
  /** The plant panel was opened from walking. */
  plantUI: false,
  /** The room, or the microscope. */
  mode: 'room' as 'room' | 'micro',
  /** The pointer bends branches of the selected plant. */
  bendMode: false,
  /** Selected pot place. */
  sel: null as number | null,
  /** Zone shown in the zone panel. */
  selZone: 1,
  tab: 'stan' as PanelTab,
  /** The walker's obstacles have to be found anew. */
  collDirty: true,
  /** The menu's new game that has been pressed once: another press gives the running one up. */
  sure: '',
  /** The modal screen that is open; null when none is. */
  modal: null as string | null,
  /** A branch is being dragged. */
  dragging: false,
  /** A game is being started, planted or caught up. */
  starting: false,
};

/** The page element with this id; the page has all of them. */
export function el<T extends HTMLElement = HTMLElement>(id: string): T {
  const found = document.getElementById(id);
  if (!found) throw new Error(`The page has no element "${id}".`);
  return found as T;
}

/** The player has touch controls and no keys. */
export const byTouch = () => document.body.classList.contains('touch');

/** The player has to turn the phone before anything else. */
const turning = () => document.getElementById('tcRot')?.hidden === false;

/** Clocks and the walked world stand still while the pause card shows, or the wish that the phone be turned. */
export const paused = () => view.walk && (!el('pause').hidden || turning());

/** Walking, with nothing open over the stage but perhaps the pause card. */
export const onFoot = () =>
  view.walk && view.mode === 'room' && !view.closeUp && !view.plantUI && !view.modal;

/** The walking player looks around and acts. */
export const acting = () => onFoot() && !paused();
