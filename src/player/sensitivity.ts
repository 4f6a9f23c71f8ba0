// How far the view turns for the same way of a mouse or a finger; kept by the browser.
import { recall, remember } from '../core/browserstore';

/** Older than the choice for the mouse. */
const KEY = 'vt3d-touch-sens';

let chosen = 0;

export function sensitivity(): number {
  chosen ||= Number(recall(KEY)) || 1;
  return chosen;
}

/** As the slider says it. */
export function setSensitivity(value: string) {
  chosen = Number(value);
  remember(KEY, value);
}
