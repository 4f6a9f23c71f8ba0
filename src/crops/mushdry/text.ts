// Words and numbers of the dehydrator and the fridge.
import { starsOf } from '../mushroom/care';
import { starRow } from '../mushroom/hint';
import { M_DONE } from './drying';

/** Real seconds of a game day, as the career's clock runs. */
const DAY = 36;

export const comma = (x: number, digits = 1) => x.toFixed(digits).replace('.', ',');

/** Quality, 0 to 1. */
export const stars = (q: number) => starRow(starsOf(q));

export function stateWord(m: number): [word: string, description: string] {
  if (m > 0.6) return ['mokre', 'świeże, pełne wody'];
  if (m > 0.3) return ['gumowate', 'kurczą się, wciąż miękkie'];
  if (m > M_DONE) return ['skórzaste', 'prawie, jeszcze się zginają'];
  return ['chrupkie', 'łamią się z trzaskiem: gotowe'];
}

/** Game hours. */
export function hrs(h: number): string {
  if (h < 1) return `${Math.max(1, Math.round(h * 60))} min`;
  return `${comma(h, h < 10 ? 1 : 0)} h`;
}

/** What game hours take on the player's own clock. */
export function real(h: number): string {
  const s = (h / 24) * DAY;
  return s < 90 ? `${Math.round(s)} s` : `${comma(s / 60)} min`;
}
