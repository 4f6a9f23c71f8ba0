// Reads the crosshair's hint: which of its keys the touch controls offer as buttons, in which words, and what is left
// to read.

export interface HintAction {
  code: string;
  /** The key's name as the hint shows it. */
  key: string;
  text: string;
  /** It does more the longer it is down. */
  held: boolean;
}

export interface HintActions {
  /** What E does here, in words for its button; empty when it does nothing. */
  use: string;
  /** The wheel changes a price. */
  price: boolean;
  /** The other keys, in the hint's order. */
  more: HintAction[];
  /** The hint without keys: its title, and every line that says more than the buttons do. */
  rest: DocumentFragment;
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
/** Signs that fit on the big button, and on a small one. */
const SHORT = 31;
const LONG = 26;
const BETWEEN = /\s· /;
/** No line begins with the dot. */
const JOINT = '\u00A0· ';

export function readHint(line: HTMLElement): HintActions {
  const found: HintActions = { use: '', price: false, more: [], rest: new DocumentFragment() };
  if (line.hidden || !line.hasChildNodes()) return found;
  const title = line.querySelector(':scope > b');
  if (title) found.rest.append(title.cloneNode(true));
  for (const row of line.querySelectorAll(':scope > span')) {
    const left = segments(row).filter((part) => !readAction(part, found));
    if (left.length) found.rest.append(joined(left));
  }
  return found;
}

/** Copies of a line's parts. */
function segments(row: Element): HTMLElement[] {
  const parts = [document.createElement('span')];
  for (const node of row.childNodes) {
    const [first, ...next] = node instanceof Text ? node.data.split(BETWEEN) : [node.cloneNode(true)];
    parts[parts.length - 1].append(first);
    for (const text of next) {
      const part = document.createElement('span');
      part.append(text);
      parts.push(part);
    }
  }
  return parts;
}

function joined(parts: HTMLElement[]) {
  const row = document.createElement('span');
  row.append(...parts.flatMap((part, i) => [...(i ? [JOINT] : []), ...part.childNodes]));
  return row;
}

/** Takes the keys out of a part of the hint. True when nothing is left to read: the buttons say it all. */
function readAction(part: HTMLElement, found: HintActions): boolean {
  const keys = takeKeys(part);
  if (!keys.length) return !part.textContent.trim();
  const text = part.textContent.replace(/\s+/g, ' ').trim().replace(/^\/ ?/, '');
  part.textContent = text;
  if (keys.some(({ use }) => use === 'wheel')) {
    found.price = true;
    return keys.length > 1;
  }
  const known = keys.find(({ name }) => Object.hasOwn(CODES, name));
  if (!known) return true;
  const { name: key, use } = known;
  const code = CODES[key];
  const short = text.replace(/\s*\(.*/, '');
  if (code === 'KeyE') {
    if (found.use) return true;
    found.use = shorten(short, SHORT);
    return found.use === text;
  }
  if (found.more.some((a) => a.code === code)) return true;
  const label = shorten(short, LONG);
  found.more.push({ code, key, text: label, held: use === 'hold' });
  return label === text;
}

/** With the stroke between two names of one key. */
function takeKeys(part: HTMLElement) {
  return [...part.querySelectorAll('kbd')].map((kbd) => {
    const { nextSibling: after } = kbd;
    if (after instanceof Text) after.data = after.data.replace(/^\/\u2060?/, '');
    kbd.remove();
    return { name: kbd.textContent.trim(), use: kbd.dataset.use };
  });
}

/** Never through the middle of a sign. */
function shorten(text: string, most: number): string {
  const signs = [...text];
  return signs.length > most ? `${signs.slice(0, most - 1).join('')}…` : text;
}
