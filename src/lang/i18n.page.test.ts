import { beforeAll, beforeEach, expect, it } from 'vitest';
import { compile, useLang } from './lookup';

const box = document.createElement('div');
/** Change records are handled before the next task. */
const shown = () => new Promise((resolve) => setTimeout(resolve));

const asked: unknown[][] = [];

/**
 * Only the type is imported here. A static import of the value would load the module, and fix its
 * language, before the storage is filled.
 */
let detectLang: typeof import('./i18n').detectLang;

beforeAll(async () => {
  document.title = 'Słoiki';
  document.body.innerHTML = '<p id="early" title="Nasiona">Słoiki</p>';
  // Must stand before `startLang`, which wraps whatever `prompt` it finds; `asked` therefore
  // receives the words after translation.
  window.prompt = (...words) => {
    asked.push(words);
    return 'Nasiona';
  };
  localStorage.setItem('vt3d-lang', 'en');
  const i18n = await import('./i18n');
  detectLang = i18n.detectLang;
  await i18n.startLang();
  localStorage.removeItem('vt3d-lang');
  document.body.append(box);
});
beforeEach(() => box.replaceChildren());

it('translates what the page holds, and its title once', async () => {
  const early = document.getElementById('early');
  expect([document.title, early?.textContent, early?.title]).toEqual(['Jars', 'Jars', 'Seeds']);
  // The observer watches the body alone, so a title set later stays as written.
  document.title = 'Nasiona';
  await shown();
  expect(document.title).toBe('Nasiona');
});

it('translates what is written later, before it is drawn', async () => {
  box.innerHTML =
    '<b>Słoiki</b> · <i title="Nasiona"><input type="button" value="Słoiki"></i><input value="Słoiki">';
  await shown();
  expect(box.innerHTML).toBe(
    '<b>Jars</b> · <i title="Seeds"><input type="button" value="Jars"></i><input value="Słoiki">',
  );
  // Changes the same text node instead of replacing it: the node is remembered with "Jars", and a
  // different text must still be translated.
  const text = box.querySelector('b')?.firstChild as Text;
  text.data = 'Nasiona';
  box.querySelector('i')?.setAttribute('title', 'Słoiki');
  await shown();
  expect([text.data, box.querySelector('i')?.title]).toEqual(['Seeds', 'Jars']);
});

it.each([
  '<code>Słoiki</code>',
  '<textarea>Słoiki</textarea>',
  '<div contenteditable="true"><b>Słoiki</b></div>',
  '<div data-noi18n=""><b>Słoiki</b></div>',
])('leaves %s alone', async (html) => {
  box.innerHTML = html;
  await shown();
  expect(box.innerHTML).toBe(html);
});

it('comes to rest when two entries map onto each other', async () => {
  // "noc" becomes "dzień", and that write brings another change record. Only the remembered result
  // keeps it from being turned back into "noc".
  compile({ dzień: 'noc', noc: 'dzień' });
  box.innerHTML = '<b title="dzień">noc</b>';
  await shown();
  await shown();
  expect(box.innerHTML).toBe('<b title="noc">dzień</b>');
  // `compile` replaced the whole dictionary, and the tests below need the English one.
  compile((await import('./en')).default);
});

it('translates what is drawn and measured on a canvas', () => {
  const draw = (text: string, lang: 'pl' | 'en') => {
    useLang(lang);
    const canvas = document.createElement('canvas');
    const g = canvas.getContext('2d') as CanvasRenderingContext2D;
    g.fillText(text, 5, 20);
    g.strokeText(text, 5, 50);
    return [canvas.toDataURL(), g.measureText(text).width];
  };
  const polish = draw('ZIEMIA', 'pl');
  // In Polish the hooks pass texts through, so this is the reference picture of the English word.
  const english = draw('SOIL', 'pl');
  // Being the last call, it also leaves English active, which the dialog test needs.
  expect(draw('ZIEMIA', 'en')).toEqual(english);
  expect(english).not.toEqual(polish);
});

it('translates the message of a dialog, and neither its answer nor the proposed one', () => {
  expect(window.prompt('Słoiki', 'Nasiona')).toBe('Nasiona');
  expect(asked).toEqual([['Jars', 'Nasiona']]);
});

it('detects the first language that the game speaks', () => {
  expect(detectLang({ languages: ['fr-FR', 'de-DE', 'en-US'] })).toBe('de');
  expect(detectLang({ languages: ['fr'] })).toBe('en');
  // An empty list falls back to the single language, whose case does not matter.
  expect(detectLang({ languages: [], language: 'PL' })).toBe('pl');
  expect(detectLang({})).toBe('en');
});
