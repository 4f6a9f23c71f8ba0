/*
 * Renders the sales' tabs inside a laptop and presses their buttons, then checks both the text
 * shown and the saved game behind it. The shop and the laptop come from separate fixtures that
 * have to share one state, which the common setup arranges before either test begins.
 */
import { expect, test } from 'vitest';
import { openLaptop } from '../laptop.fixture';
import { draws, game, openShop } from '../sales.fixture';

function open() {
  // A draw of 0.9 is above the 0.5 under which an apology brings an extra message.
  const shop = openShop({ random: draws(0.9) });
  // Must be taken before the laptop is opened, as that replaces the game.
  const state = game();
  const laptop = openLaptop('kariera', { getExt: () => shop.sales.ext, G: game });
  // The laptop's fixture begins a game of its own.
  Object.assign(game(), state);
  return { ...shop, ...laptop, said: shop.toasts };
}

test('the menu lists what is on show, and its buttons change the price', () => {
  const { read, press, jar, furniture, said } = open();
  expect(read('menu')).toContain('|Gabloty są puste. Przynieś słoik');
  furniture('case4', [0, 0.9, 5]);
  jar({ name: '<i>Kush', cureQ: 0.2 });
  jar({ id: 2, g: 0.4 });
  expect(read('menu')).toContain(
    '|Gablot w lokalu: 1|Miejsc: 4|Klientów: 0|Sprzedano: 0 g|Utarg: 0 zł|W gablotach|🫙|&lt;i&gt;Kush · 50 g|I · THC 20% · ★★★★ · świeży · sugerowana 38,00 zł/g|38,00 zł/g|−|+|',
  );
  expect(read('menu')).toContain('|Leśny Kush · 0 g (wyprzedane)|');
  press('lpSlP', { k: '1', d: '0.5' });
  // No jar has the id 9, so this press changes nothing.
  press('lpSlP', { k: '9', d: '0.5' });
  expect(game().shop.prices).toEqual({ 1: 38.5 });
  game().shop.prices = { 1: 1, 77: 5 };
  // 1 - 0.5 would be 0.5, but prices stop at 1; the entry 77, without a jar, stays.
  press('lpSlP', { k: '1', d: '-0.5' });
  expect(game().shop.prices).toEqual({ 1: 1, 77: 5 });
  expect(press('lpSlAll')).toBe(true);
  expect(game().shop.prices).toEqual({});
  expect(said).toEqual(['Wszystkie ceny ustawione na sugerowane.']);
});

test('reviews are listed newest first and answered once', () => {
  const { read, press, reviewed, laptop } = open();
  expect(laptop.html()).toContain('>⭐ Opinie<');
  // The 4 is the newest, at index 44. It lifts the weighted reputation to about 3.05, which still
  // prints as 3.0.
  reviewed(...Array(44).fill(3), 4);
  const g = game();
  expect(laptop.html()).toMatch(/>⭐ Opinie 3\.0</);
  const text = read('opinie');
  expect(text).toContain('|Reputacja: 3.0 ★★★☆☆|Recenzji: 45|Szansa wejścia: ');
  expect(text).toContain(
    '|🎒|★★★★☆ „Spoko.”|Student · Obsługa ★★★☆☆ · Klimat ★★★☆☆|Podziękuj|Przeproś (rabat)|',
  );
  // Forty listed reviews split the text into 41 pieces.
  expect(text.split('„Spoko.”')).toHaveLength(41);
  const { buds } = g;
  press('lpSlRe', { k: '44', r: 'rabat' });
  // The second apology meets a review already answered, so 10 is paid once.
  press('lpSlRe', { k: '44', r: 'rabat' });
  press('lpSlRe', { k: '43', r: 'dzięki' });
  press('lpSlRe', { k: '99', r: 'rabat' });
  expect(g.buds).toBe(buds - 10);
  expect(g.fin.ledger).toMatchObject([{ t: 'out', c: 'Coffee shop', a: 10, n: 'Rabat za recenzję' }]);
  expect(read('opinie')).toContain(' · odpowiedź: przeprosiny + rabat 10 zł|');
  expect(g.shop.reviews?.[43].reply).toBe('podziękowanie');
});
