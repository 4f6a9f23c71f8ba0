// Reads the crosshair's hint: which of its keys the touch controls offer as buttons, and in which words.

export interface HintAction {
  code: string;
  /** The key's name as the hint shows it. */
  key: string;
  text: string;
}

export interface HintActions {
  /** What E does here; empty when it does nothing. */
  use: string;
  /** The wheel changes a price. */
  price: boolean;
  /** The other keys, in the hint's order. */
  more: HintAction[];
}

/** The hint may be translated, so the mouse's buttons go by several names. */
const CODES: Record<string, string> = {
  B: 'KeyB',
  E: 'KeyE',
  F: 'KeyF',
  G: 'KeyG',
  R: 'KeyR',
  Q: 'KeyQ',
  X: 'KeyX',
  T: 'KeyT',
  L: 'KeyL',
  P: 'KeyP',
  PPM: 'KeyB',
  LPM: 'KeyE',
  RMB: 'KeyB',
  LMB: 'KeyE',
  RMT: 'KeyB',
  LMT: 'KeyE',
};
const WHEEL = /^(kółko|wheel|mausrad|rad)$/i;
const MOST = 26;

/** No text of the game holds this sign: it marks where a key's name begins and ends. */
const MARK = '\uE000';
const KEY = new RegExp(`${MARK}(.*?)${MARK}/?`, 'g');

export function readHint(line: HTMLElement): HintActions {
  const found: HintActions = { use: '', price: false, more: [] };
  if (line.hidden || !line.hasChildNodes()) return found;
  for (const row of line.querySelectorAll(':scope > span'))
    for (const part of marked(row).split(' · ')) readAction(part, found);
  if (!found.use && !line.querySelector('kbd')) found.use = 'Użyj';
  return found;
}

/** An element's text, with its keys marked. */
function marked(node: Node): string {
  if (node instanceof Text) return node.data;
  const inside = [...node.childNodes].map(marked).join('');
  return node.nodeName === 'KBD' ? MARK + inside + MARK : inside;
}

function readAction(part: string, found: HintActions) {
  const keys = [...part.matchAll(KEY)].map(([, name]) => name.trim());
  if (keys.some((name) => WHEEL.test(name))) {
    found.price = true;
    return;
  }
  const key = keys.find((name) => Object.hasOwn(CODES, name));
  if (!key) return;
  const code = CODES[key];
  const text = part.replace(KEY, '').replace(/\s+/g, ' ').trim().replace(/^\/ ?/, '');
  if (code === 'KeyE') found.use ||= text;
  else if (!found.more.some((a) => a.code === code))
    found.more.push({ code, key, text: shorten(text, MOST) });
}

/** Never through the middle of a sign. */
export function shorten(text: string, most: number): string {
  const signs = [...text];
  return signs.length > most ? `${signs.slice(0, most - 1).join('')}…` : text;
}
