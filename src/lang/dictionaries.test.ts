/*
 * Checks the dictionaries as data and then in use. The first block compares the keys, placeholders
 * and wording of every dictionary with the rules by which `tr` looks texts up. The second sends
 * whole lines, glued together as components do it, through the English dictionary, so that exact
 * texts, patterns and pieces have to work together.
 */
import { describe, expect, it } from 'vitest';
import de from './de';
import en from './en';
import { compile, tr, useLang } from './lookup';

/**
 * The placeholders of a text as one string, sorted because a translation may put them in another
 * order: "{1} za {0}" and "{0} for {1}" both give "{0},{1}". Repeats count, and a text without
 * placeholders gives an empty string.
 */
const numbers = (text: string) => (text.match(/\{\d+\}/g) ?? []).sort().join();

describe.each(Object.entries({ en, de }))('dictionary %s', (_, dictionary) => {
  const pairs = Object.entries(dictionary);

  it('has the keys of the others in the same order', () => {
    expect(pairs.map(([key]) => key)).toEqual(Object.keys(en));
  });

  // An empty translation would wipe the text from the screen, and a placeholder missing from the
  // value would silently drop what was inserted there. The key is passed as the message, so a
  // failure names its entry.
  it('keeps every inserted value, and loses no translation', () => {
    for (const [key, value] of pairs) {
      expect(value.trim(), key).not.toBe('');
      expect(numbers(value), key).toBe(numbers(key));
    }
  });

  it('has keys that can be found', () => {
    for (const [key] of pairs) {
      // `tr` squeezes whitespace to single plain spaces before it compares, so a key with a double
      // or no-break space inside could never equal a text.
      expect(key, 'single plain spaces inside, none around').toBe(key.replace(/\s+/g, ' ').trim());
      // The lookup takes "·" off a text's ends before it compares; only keys without placeholders get a twin without it.
      if (/\{\d+\}/.test(key)) expect(key).not.toMatch(/^·|·$/);
    }
  });
});

// As components put them together. Each of them once stayed Polish in part.
it.each([
  [
    '🎒 Student: 3 g Leśny Kush + latte + Tacka do skręcania',
    '🎒 Student: 3 g Forest Kush + latte + Rolling tray',
  ],
  ['⛔ zawadza: karton Krzesło drewniane', '⛔ in the way: box (Wooden chair)'],
  ['wolny · w kasetce 5 zł · gier: 2', 'free · in the cash box 5 zł · games: 2'],
  ['Olej neem · 3 szt.', 'Neem oil · 3 pcs'],
  ['📦 Otwarty karton · 1 szt.', '📦 Open box · 1 pc'],
  ['🔫 Taser (strzelający): ', '🔫 Taser (ranged): '],
  ['razem: 1 klient', 'total: 1 customer'],
  ['razem: 22 słoiki', 'total: 22 jars'],
  ['Do koszyka: Spinacze roślinne (4 szt.).', 'Added to basket: Plant clips (4 pcs).'],
  ['📦 Krzesło drew', '📦 Wooden chair'],
  ['Leśny × Ochra S1', 'Forest × Ochre S1'],
  [
    '🌵 Lophophora diffusa: zgnił. Zostaje tylko wyrzucić (X).',
    '🌵 Lophophora diffusa: has rotted. All you can do is throw it away (X).',
  ],
  [
    '🌵 Regał w trybie sezonu: pełne światło i ciepło. Podlewaj, gdy podłoże wyschnie.',
    '🌵 Shelf in growing mode: full light and warmth. Water when the substrate has dried out.',
  ],
  [
    '🌵 L. williamsii „Kikko”: wełnowce w zagłębieniach; miękka, ciemna podstawa: gnicie; blizny: 2. Żeber 12, jeszcze za mały na kwiaty. Spoczynek tej zimy: 1.5 mies.',
    '🌵 L. williamsii “Kikko”: mealybugs in the hollows; soft, dark base: rot; scars: 2. Ribs: 12, still too small for flowers. Rest this winter: 1.5 mo.',
  ],
  [
    '60 cm + pędy 20/12 cm · 1.5 roku · własne korzenie · wartość ok. ',
    '60 cm + shoots 20/12 cm · 1.5 years · own roots · worth about ',
  ],
  [
    'Wzrost · rzut 1/4 · dalej za ok. 72 s · moc 2/5 · 20–26°C',
    'Growth · flush 1/4 · next stage in about 72 s · potency 2/5 · 20–26°C',
  ],
  [
    'Golden Teacher: zebrano ok. 60 g świeżych (≈ 6 g suszu), jakość ★★★★☆. Odpoczynek, potem rzut 2. Świeże grzyby w lodówce.',
    'Golden Teacher: picked about 60 g fresh (≈ 6 g dried), quality ★★★★☆. A rest, then flush 2. Fresh mushrooms in the fridge.',
  ],
  ['M3.1: Przesuszona, podlej, Niedobór azotu', 'M3.1: Dried out, water, Nitrogen deficiency'],
  ['★★★★☆ „W porządku, wrócę.”', "★★★★☆ “All good, I'll be back.”"],
  [
    'THC 17% · jakość 72 · aromat 90 · leżakowanie 75% · w słoiku 60% RH · szacunek jury: 74 pkt',
    'THC 17% · quality 72 · aroma 90 · curing 75% · in the jar 60% RH · jury estimate: 74 pts',
  ],
  ['1. Ty (Leśny Kush) 100 · 2. Babcia Hela 80', '1. You (Forest Kush) 100 · 2. Granny Hela 80'],
])('%s', (polish, english) => {
  // Language and tables belong to the lookup module, not to a case. Setting both anew, which also
  // empties the cache, makes each line independent of those before it.
  useLang('en');
  compile(en);
  expect(tr(polish)).toBe(english);
});
