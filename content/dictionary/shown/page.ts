// Stands in for the page, so that all parts of the game run in Node: it hears every text that a player would read. To be
// imported before them.
import { cutMarkup } from '../markup';

/** Text nodes and shown attributes as the translator gets them, and what is written on canvases. */
export const shown = new Set<string>();

/** Most of a screen is as it was: only the parts that are new are cut. */
const heard = new Set<string>();

export function hear(markup: string) {
  for (const part of markup.replace(/<style>.*?<\/style>/gs, '').split('</div>')) {
    if (heard.has(part)) continue;
    heard.add(part);
    for (const text of cutMarkup(part, new Set())) shown.add(text);
  }
}

/** Does nothing whatever is asked of it, and counts as 0. */
// biome-ignore lint/suspicious/noExplicitAny: it passes for anything
export const quiet: any = new Proxy(() => {}, {
  get: (_, key) =>
    key === Symbol.toPrimitive
      ? () => 0
      : key === Symbol.iterator
        ? function* () {}
        : key === 'then'
          ? undefined
          : quiet,
  apply: () => quiet,
});

/** What is given, and quiet for the rest. */
// biome-ignore lint/suspicious/noExplicitAny: the rest passes for anything
export const partly = (given: object): any =>
  new Proxy(given, { get: (own, key) => (key in own ? own[key as keyof typeof own] : quiet) });

const write = (text: string) => shown.add(text);
const pixels = (w: number, h: number) => ({ data: new Uint8ClampedArray(4 * w * h) });
const pen = partly({
  fillText: write,
  strokeText: write,
  measureText: () => ({ width: 9 }),
  createImageData: pixels,
  getImageData: (_x: number, _y: number, w: number, h: number) => pixels(w, h),
});

/** Markup that was written since the last look. */
export const written: string[] = [];

const listeners: ((event: unknown) => void)[] = [];

/** Those that don't ask what was clicked belong to a single button. */
function listen(kind: string, listener: (event: unknown) => void) {
  if (kind === 'click' && listener.length) listeners.push(listener);
}

class Clicked {}

/** A click on something with these data attributes: whoever listens decides whether it is meant. */
export function click(dataset: Record<string, string>) {
  const target = partly(Object.assign(new Clicked(), { dataset, closest: () => target }));
  const event = partly({ target });
  for (const listener of [...listeners]) listener(event);
}

const element = (kind?: string) =>
  new Proxy(partly({ getContext: () => pen, addEventListener: listen }), {
    set(_, key, value) {
      if (key === 'innerHTML') {
        hear(value);
        written.push(value);
      }
      if (key === 'textContent' && kind !== 'style') write(value);
      return true;
    },
  });

Object.assign(globalThis, {
  document: partly({ createElement: element, getElementById: () => element(), addEventListener: listen }),
  Element: Clicked,
  window: globalThis,
  navigator: { languages: ['pl'], userAgent: '' },
  localStorage: { getItem: () => null },
  location: { search: '', href: '', protocol: 'http:' },
  addEventListener() {},
  removeEventListener() {},
  requestAnimationFrame() {},
  matchMedia: () => quiet,
  devicePixelRatio: 1,
});
// The same chances in every run, also for those who start their own by the clock.
let chance = 1;
Math.random = () => {
  chance = (chance * 16807) % 2147483647;
  return chance / 2147483647;
};
Date.now = performance.now = () => 0;
