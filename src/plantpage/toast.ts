import { el } from './page';

const SHOWN_MS = 4200;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Shows one message in place of the last one. */
export function toast(message: string, ok = true) {
  const card = document.createElement('div');
  card.className = ok ? 'card' : 'card bad';
  card.textContent = message;
  el('toast').replaceChildren(card);
  clearTimeout(timer);
  timer = setTimeout(() => card.remove(), SHOWN_MS);
}
