/*
 * Holds `tr` to its order of search: exact text, patterns, then the pieces of a glued line. Most
 * tests enter a tiny dictionary through `speak` in which two rules compete, and the expected text
 * shows which one won. Language, tables and cache are shared by the module, so each test sets up
 * what it needs before it translates.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import en from './en';
import { compile, type Dictionary, tr, useLang } from './lookup';

function speak(dictionary: Dictionary) {
  useLang('en');
  compile(dictionary);
}

describe('with the pairs of the English dictionary', () => {
  beforeEach(() => speak(en));

  // The two brackets end in different steps. "Słoiki (3 szt.)" is cut as a text with a count;
  // "Jars" leaves no Polish letters, so the search ends and the bracket stays. Without a digit the
  // text reaches the fine cut, where "szt." is a piece of its own.
  it.each([
    // Nothing to translate.
    ['12:30', '12:30'],
    ['5 %', '5 %'],
    ['—', '—'],
    ['🌱', '🌱'],
    ['5 zł', '5 zł'],
    ['Nieznany tekst', 'Nieznany tekst'],
    // What stands around a text stays; spaces inside become single ones only when something was translated.
    [' chodzenie · ', ' walk · '],
    ['\n  Słoiki\t', '\n  Jars\t'],
    ['Słoiki  i  nasiona', 'Słoiki  i  nasiona'],
    ['Nasiona   5\u00a0szt.', 'Seeds 5 pcs'],
    // Endings.
    ['Słoiki!', 'Jars!'],
    ['Słoiki?!…', 'Jars?!…'],
    ['Słoiki.', 'Jars.'],
    ['Słoiki ×3', 'Jars ×3'],
    ['Słoiki (3 szt.)', 'Jars (3 szt.)'],
    ['Słoiki (szt.)', 'Jars (pcs)'],
    // Inserted values and glued pieces.
    ['Nasiona 5 szt.', 'Seeds 5 pcs'],
    ['1 dzień', '1 day'],
    // No unit: s and g are only how the words begin.
    ['5 słoików', '5 jars'],
    ['2.5 cm, 3 główki', '2.5 cm, 3 heads'],
    ['Słoiki · 3 · Nasiona', 'Jars · 3 · Seeds'],
    ['🫙 Słoiki', '🫙 Jars'],
    ['Słoiki/Nasiona', 'Jars/Seeds'],
    ['PPM - kółko', 'RMB - wheel'],
    ['constructor', 'constructor'],
  ])('%j becomes %j', (polish, english) => {
    expect(tr(polish)).toBe(english);
    expect(tr(polish), 'from the cache').toBe(english);
  });

  it('hands absent texts back and turns others into text', () => {
    expect(tr(undefined)).toBe(undefined);
    expect(tr(null)).toBe(null);
    expect(tr(12)).toBe('12');
  });

  it('leaves everything alone in Polish', () => {
    useLang('pl');
    // Polish is checked before anything is made into text, so here 12 stays a number.
    for (const value of ['Słoiki', '', null, undefined, 12]) expect(tr(value)).toBe(value);
  });

  it('gives the same results after the cache ran over', () => {
    // More different texts than the cache holds: it is emptied on the way, and "Słoiki ×1" has to
    // be worked out again.
    for (let i = 0; i < 30_010; i++) tr(`Słoiki ×${i}`);
    expect(tr('Słoiki ×1')).toBe('Jars ×1');
  });
});

describe('patterns', () => {
  it('give each placeholder the shortest text that lets the rest match', () => {
    speak({ 'od {0} do {1} razem': '<{0}|{1}>' });
    expect(tr('od 1 do 2 do 3 razem')).toBe('<1|2 do 3>');
    // The text is first squeezed to "od do razem". "od " uses up the space at index 2, so the
    // search for " do " starts at 3 and finds nothing.
    expect(tr('od  do  razem'), 'one space cannot serve two pieces').toBe('od  do  razem');
    expect(tr('od 1 do 2 razem i więcej')).toBe('od 1 do 2 razem i więcej');
  });

  it('may change the order of their values and leave some out', () => {
    // Values go by number, not by place: {3} is "lampę", {1} is "5", and {7}, which the key lacks,
    // becomes empty.
    speak({ 'Kup {3} za {1} zł': 'For {1} zł: {3}{7}' });
    expect(tr('Kup lampę za 5 zł')).toBe('For 5 zł: lampę');
  });

  it('take special characters as they are', () => {
    speak({ 'Cena (netto)? {0}+': '$& price {0}+', 'Ma.o {0}': 'wrong {0}' });
    expect(tr('Cena (netto)? 5+')).toBe('$& price 5+');
    expect(tr('Mało 5')).toBe('Mało 5');
  });

  it('with the fewest Polish letters left win, "zł" not counted; of equals the longest text', () => {
    speak({ 'Masz {0}': 'Żółw {0}', 'Masz {0} zł': 'You have {0} zł', '{0} zł': 'wrong {0}' });
    expect(tr('Masz 5 zł')).toBe('You have 5 zł');
    speak({ 'Woda {0}': 'short {0}', 'Woda dla {0}': 'long {0}' });
    expect(tr('Woda dla 3')).toBe('long 3');
    // The longer key is tried first and gives "Wóda 3", with one Polish letter left; "Water w 3"
    // has none and replaces it.
    speak({ 'Woda w {0}': 'Wóda {0}', 'Woda {0}': 'Water {0}' });
    expect(tr('Woda w 3'), 'a clean result before an unclean longer one').toBe('Water w 3');
  });

  it('with touching placeholders come after the pieces', () => {
    // "Lampa · nowa" is solved by its pieces before the touching placeholders get a turn. For
    // "Lampa7" nothing else fits: {0} takes the empty text and {1} the 7.
    speak({ 'Lampa{0}{1}': 'Lamp{0}{1}', Lampa: 'Light', nowa: 'new' });
    expect(tr('Lampa · nowa')).toBe('Light · new');
    expect(tr('Lampa7')).toBe('Lamp7');
  });

  it('without words of their own match nothing', () => {
    // The first key has only a colon and a space of its own, so it is never entered as a pattern;
    // the line is cut at the colon instead.
    speak({ '{0}: {1}': 'wrong', Słoiki: 'Jars' });
    expect(tr('Słoiki: coś')).toBe('Jars: coś');
  });

  it('translate their values down to the third level', () => {
    speak({ 'pod {0}': 'under {0}', dnem: 'bottom' });
    expect(tr('pod pod pod dnem')).toBe('under under under bottom');
    // The fourth "pod" is matched at depth 3, where values are inserted untranslated, so "dnem"
    // stays.
    expect(tr('pod pod pod pod dnem')).toBe('under under under under dnem');
  });
});

describe('glued pieces', () => {
  it('are found without the joints that their key has', () => {
    // "· otwarte" and "Za nazwą:" are also entered without their joints. "Kup:" is not, because
    // "Kup" has its own entry.
    speak({ '· otwarte': '· open', 'Za nazwą:': 'After the name:', 'Kup:': 'Buy now:', Kup: 'Buy' });
    expect(tr('dziś otwarte'), 'only whole pieces').toBe('dziś otwarte');
    expect(tr('Dzień 3 · 10:00 · otwarte')).toBe('Dzień 3 · 10:00 · open');
    expect(tr('Za nazwą')).toBe('After the name');
    expect(tr('Kup'), 'a key of its own wins').toBe('Buy');
  });

  it.each([
    ['Woda 5 ml', 'Water 5 ml'],
    ['Woda, Woda', 'Water, Water'],
    ['Woda: 5,5 (Woda)', 'Water: 5,5 (Water)'],
    ['Woda-Woda', 'Woda-Woda'],
    ['2× Woda (5 szt.)', '2× Water (5 pcs)'],
    ['☀️ Woda ☀️ 21 °C', '☀️ Water ☀️ 21 °C'],
    ['„Woda” −3 szt.', '„Water” −3 szt.'],
    ['Woda 4 m²', 'Water 4 m²'],
  ])('%j becomes %j', (polish, english) => {
    // The second key shows that "2× " is taken off first: the rest is then an exact text, bracket
    // included. Elsewhere a number with its unit is a separator and stays, as in "−3 szt.".
    speak({ Woda: 'Water', 'Woda (5 szt.)': 'Water (5 pcs)' });
    expect(tr(polish)).toBe(english);
  });
});
