// The card that covers the page while something long is going on.
import { esc, toast } from '../core/ledger';
import { hasUnread } from '../core/save';
import { parts } from './parts';
import { el, view } from './view';

let last = '';

/** Plain text; rewrites the card when it shows already. */
export function showProgress(title: string, line = '') {
  const markup = `<div class="card"><h2>${esc(title)}</h2><p>${esc(line)}</p></div>`;
  const overlay = el('overlay');
  if (markup !== last) overlay.innerHTML = markup;
  last = markup;
  overlay.hidden = false;
}

export function hideProgress() {
  el('overlay').hidden = true;
  last = '';
}

/** Nothing else may replace the game while the card shows. */
export const inProgress = () => !el('overlay').hidden;

/** True while the city is being built; the player is told. */
export function lacksCity() {
  if (parts.city !== 'building') return false;
  toast('Wczytywanie gry…');
  return true;
}

/**
 * No key reaches the game behind this card or the start screen, where nobody sees what it does. Escape alone goes on with
 * the garden there, unless that would take the place of a game that could not be read.
 */
export function installProgress() {
  const keep = (e: KeyboardEvent) => {
    const choosing = view.modal === 'start' && (hasUnread() || e.key !== 'Escape');
    if (inProgress() || choosing) e.stopImmediatePropagation();
  };
  addEventListener('keydown', keep, true);
}
