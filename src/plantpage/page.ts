// What the parts of the page share. It is never saved: every load starts over.
import type { Plant } from './plant';
import type { PotRig } from './pots';

export interface Page {
  readonly pots: readonly PotRig[];
  /** The pot that panels, camera and microscope show. */
  sel: number;
  mode: 'plant' | 'micro';
  /** Plant days per second. */
  speed: number;
  playing: boolean;
}

/** The plant in the selected pot, a harvested one too. */
export function cur(page: Page): Plant | null {
  return page.pots[page.sel].plant;
}

/** An element that the page's markup has. */
export function el<T extends HTMLElement = HTMLElement>(id: string): T {
  const found = document.getElementById(id);
  if (!found) throw new Error(`The page has no element "${id}".`);
  return found as T;
}

const written = new WeakMap<Element, string>();

/**
 * Fills an element with markup, and leaves it alone when it would not change: a pressed button stays the same one.
 * A control that had the focus has it again.
 */
export function write(element: Element, markup: string) {
  if (written.get(element) === markup) return;
  written.set(element, markup);
  const focused = controls(element).indexOf(document.activeElement as HTMLElement);
  element.innerHTML = markup;
  if (focused >= 0) controls(element)[focused]?.focus({ preventScroll: true });
}

function controls(element: Element) {
  return [...element.querySelectorAll<HTMLElement>('button, select')];
}

/** Highlights one button of a group. */
export function light(buttons: Iterable<Element>, which: (button: HTMLElement) => boolean) {
  for (const button of buttons) {
    const on = which(button as HTMLElement);
    button.classList.toggle('on', on);
    button.setAttribute('aria-pressed', String(on));
  }
}
