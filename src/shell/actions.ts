// Every button, slider, tick box and choice list of the panels and screens carries the name of its action in
// `data-act`, and what it is about in further data attributes. Three listeners on the page carry them out, so the
// panels are free to be written anew at any time.
import { cheat } from '../core/harvest';
import { esc, toast } from '../core/ledger';
import { G } from '../core/state';
import { leaveScreen } from './camera';
import { ALONE, CLICKS, free } from './clicks';
import { openModal, renderModal } from './modals';
import { renderAll, renderTop } from './panels';
import { installPictures } from './panels/pictures';
import { CHANGES, INPUTS } from './panels/zonefields';
import { SHOWN } from './panels/zonepanel';
import { parts } from './parts';
import { el, view } from './view';

export function installActions() {
  document.addEventListener('click', onClick);
  document.addEventListener('input', onInput);
  document.addEventListener('change', onChange);
  document.addEventListener('pointerup', sayWhyNot);
  addEventListener('keydown', (e) => {
    if (e.key === 'F9' && !e.repeat && G && free()) cheat(10_000);
  });
  for (const [id, screen] of Object.entries(OPENERS))
    el(id).addEventListener('click', () => openModal(screen));
  closeOnBackdrop();
  installPictures();
}

const OPENERS = { menuBtn: 'menu', invBtn: 'storage', shopBtn: 'shop', dryBtn: 'drying' };

/** Handled on their own events: a click on them is no action. */
const isField = (element: Element) => /^(INPUT|SELECT|TEXTAREA)$/.test(element.tagName);

const find = ({ target }: Event) =>
  target instanceof Element ? target.closest<HTMLElement>('[data-act]') : null;

/** After a press with a finger or the mouse the keys belong to the game again; who works with keys keeps the place. */
function letGo(element: HTMLElement) {
  if (!element.matches(':focus-visible')) element.blur();
}

const own = <T>(table: Record<string, T>, name: string): T | undefined =>
  Object.hasOwn(table, name) ? table[name] : undefined;

function onClick(e: MouseEvent) {
  const element = find(e);
  if (!element || isField(element) || !G) return;
  const { dataset } = element;
  const name = dataset.act ?? '';
  letGo(element);
  if (name.startsWith('lp')) {
    if (!parts.laptop.act(dataset, element)) return;
    renderModal();
    renderTop();
    return;
  }
  own(ALONE, name)?.(dataset);
  const action = own(CLICKS, name);
  if (!action) return;
  action(dataset);
  renderAll();
}

/** A button that can't be pressed has its reason as a title, which no finger ever sees. */
function sayWhyNot({ target }: PointerEvent) {
  const button = target instanceof Element && target.closest<HTMLButtonElement>('button:disabled[title]');
  if (button) toast(esc(button.title), false);
}

function onInput(e: Event) {
  const element = find(e) as HTMLInputElement | null;
  if (!element || !G) return;
  const { dataset } = element;
  const name = dataset.act ?? '';
  const input = own(INPUTS, name);
  if (!input) {
    parts.laptop.input(dataset, element);
    return;
  }
  const value = Number(element.value);
  input(G.zones[view.selZone], value, dataset);
  const figure = element.closest('.ctl')?.querySelector('label b');
  if (figure) figure.textContent = SHOWN[name as keyof typeof SHOWN](value);
}

function onChange(e: Event) {
  const element = find(e) as HTMLInputElement | null;
  if (!element || !G) return;
  const { dataset } = element;
  const name = dataset.act ?? '';
  if (name === 'lpDeliv') {
    parts.laptop.act(dataset, element);
    renderModal();
  }
  const change = own(CHANGES, name);
  if (!change && !own(INPUTS, name)) return;
  letGo(element);
  change?.(G.zones[view.selZone], element, dataset);
  renderAll();
}

/** A click beside the card closes it, but not when a slider is let go there. */
function closeOnBackdrop() {
  const modal = el('modal');
  let inside = false;
  modal.addEventListener('pointerdown', ({ target }) => {
    inside = target !== modal;
  });
  modal.addEventListener('click', ({ target }) => {
    if (!inside && target === modal) leaveScreen();
  });
}
