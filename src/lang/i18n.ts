// The page in the player's language: chooses it, loads its dictionary before the game starts, and catches every text
// on its way to the screen. Components write Polish and know nothing of this.
import { compile, type Dictionary, hasWord, type Lang, tr, useLang } from './lookup';

export const LANGS: Record<Lang, string> = { pl: 'Polski', en: 'English', de: 'Deutsch' };
const STORED = 'vt3d-lang';
const DICTIONARIES: Record<Exclude<Lang, 'pl'>, () => Promise<{ default: Dictionary }>> = {
  en: () => import('./en'),
  de: () => import('./de'),
};

/** Elements whose own text is not for reading, or belongs to the player. */
const SKIP = new Set(['script', 'style', 'textarea', 'code']);
const ATTRS = ['title', 'placeholder', 'aria-label'];

/** The player's choice: a language, or "auto". */
export const langPref = readPref();
/** The language of this page. It never changes: a new choice applies from the next page load. */
export const lang: Lang = isLang(langPref) ? langPref : detectLang();

declare global {
  interface Window {
    valtropI18n?: { lang: Lang; tr: typeof tr; missing: () => void };
  }
}

/** Runs first of all and is awaited: whatever is written or drawn afterwards appears in the player's language. */
export async function startLang() {
  document.documentElement.lang = lang;
  if (lang !== 'pl') {
    useLang(lang);
    try {
      compile((await DICTIONARIES[lang]()).default);
    } catch (error) {
      console.warn('i18n: brak słownika', lang, error);
    }
    hookCanvas();
    hookDialogs();
    if (document.body) translatePage();
    else document.addEventListener('DOMContentLoaded', translatePage);
  }
  window.valtropI18n = { lang, tr, missing: () => {} };
}

/** The first of the browser's languages that the game speaks. */
export function detectLang(browser: Partial<Pick<Navigator, 'languages' | 'language'>> = navigator): Lang {
  const wanted = browser.languages?.length ? browser.languages : [browser.language ?? 'en'];
  return wanted.map((l) => l.slice(0, 2).toLowerCase()).find(isLang) ?? 'en';
}

/** Keeps the player's choice for the next page load. */
export function setLang(choice: Lang | 'auto') {
  try {
    if (choice === 'auto') localStorage.removeItem(STORED);
    else localStorage.setItem(STORED, choice);
  } catch {
    // A forbidden store: the last choice holds.
  }
}

/** The row of language buttons; `act` is the action that they carry. */
export function langMenuHtml(act = 'lang') {
  const choices = [['auto', `${tr('Automatycznie')} (${LANGS[detectLang()]})`], ...Object.entries(LANGS)];
  const buttons = choices.map(
    ([value, name]) =>
      `<button data-act="${act}" data-v="${value}"${value === langPref ? ' class="on"' : ''}>${name}</button>`,
  );
  return `<div class="seg wrap" data-noi18n>${buttons.join('')}</div>`;
}

function isLang(text: string): text is Lang {
  return Object.hasOwn(LANGS, text);
}

function readPref() {
  try {
    return localStorage.getItem(STORED) || 'auto';
  } catch {
    return 'auto';
  }
}

/** Measuring is translated as well: a layout must measure the text that is then drawn. */
function hookCanvas() {
  const contexts = [CanvasRenderingContext2D.prototype];
  if (typeof OffscreenCanvasRenderingContext2D !== 'undefined')
    contexts.push(OffscreenCanvasRenderingContext2D.prototype as unknown as CanvasRenderingContext2D);
  for (const context of contexts)
    for (const method of ['fillText', 'strokeText', 'measureText']) translateArgument(context, method);
}

function hookDialogs() {
  for (const dialog of ['alert', 'confirm', 'prompt']) translateArgument(window, dialog);
}

/** Makes a method translate its first argument. */
function translateArgument(owner: object, method: string) {
  const methods = owner as Record<string, (...args: unknown[]) => unknown>;
  const original = methods[method];
  methods[method] = function (this: unknown, ...args: unknown[]) {
    if (args.length) args[0] = tr(args[0]);
    return original.apply(this, args);
  };
}

function translatePage() {
  document.title = tr(document.title);
  translateTree(document.body);
  new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes)
      if (type === 'characterData') translateText(target as Text);
      else if (type === 'attributes') translateAttributes(target as Element);
      else addedNodes.forEach(translateTree);
  }).observe(document.body, {
    subtree: true,
    characterData: true,
    childList: true,
    attributes: true,
    attributeFilter: ATTRS,
  });
}

function translateTree(root: Node) {
  if (root instanceof Text) translateText(root);
  if (!(root instanceof Element) || SKIP.has(root.localName) || root.closest('[data-noi18n]')) return;
  translateAttributes(root);
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode(); node; node = walker.nextNode())
    if (node instanceof Element) translateAttributes(node);
    else translateText(node as Text);
}

// What was last seen or written: a write brings one more change record, and a translation must not be translated
// again, or two entries that map onto each other would go on for ever.
const doneTexts = new WeakMap<Text, string>();
const doneAttributes = new WeakMap<Element, Map<string, string>>();

function translateText(node: Text) {
  const text = node.data;
  if (doneTexts.get(node) === text) return;
  const result = tr(text);
  if (result !== text && !isForReading(node.parentElement)) return;
  doneTexts.set(node, result);
  if (result !== text) node.data = result;
}

function isForReading(parent: HTMLElement | null) {
  return (
    parent && !SKIP.has(parent.localName) && !parent.isContentEditable && !parent.closest('[data-noi18n]')
  );
}

function translateAttributes(element: Element) {
  for (const name of ATTRS) {
    const value = element.getAttribute(name);
    if (value) translateOnce(element, name, value, (result) => element.setAttribute(name, result));
  }
  if (element instanceof HTMLInputElement && /^(button|submit)$/.test(element.type))
    translateOnce(element, 'value', element.value, (result) => {
      element.value = result;
    });
}

function translateOnce(element: Element, name: string, value: string, write: (result: string) => void) {
  if (!hasWord(value)) return;
  const done = doneAttributes.get(element) ?? new Map<string, string>();
  if (done.get(name) === value) return;
  const result = tr(value);
  doneAttributes.set(element, done.set(name, result));
  if (result !== value) write(result);
}
