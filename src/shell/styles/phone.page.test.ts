import { afterEach, expect, it } from 'vitest';
import { cdp, page } from 'vitest/browser';
import './page.css';

const touchScreen = (enabled: boolean) =>
  cdp().send('Emulation.setTouchEmulationEnabled', { enabled, maxTouchPoints: 5 });

afterEach(async () => {
  await touchScreen(false);
  document.body.className = '';
  document.body.replaceChildren();
});

it('a phone zooms in for no field', async () => {
  document.body.innerHTML =
    '<select></select><input type="text"><input type="search" class="search"><div class="panel"><div class="ctl"><select></select></div></div>';
  const sizes = () =>
    [...document.querySelectorAll('select, input')].map((field) => getComputedStyle(field).fontSize);
  expect(new Set(sizes())).toEqual(new Set(['14px']));
  await touchScreen(true);
  expect(new Set(sizes())).toEqual(new Set(['16px']));
});

/** The longest words that they have in any language. */
const TABS =
  '🛒 Shop,🧺 Warenkorb (12),📦 Bestellungen (12),💰 Finanzen,🤝 Markt,🏆 Wettbewerb,📚 Akademie,🎨 Schild,🏠 Laden ✓,🫙 Sortiment,⭐ Bewertungen 4.9,👥 Mitarbeiter 4,🌵 Kakteen';

async function showTabs(texts: string, width: number, height: number, phone: boolean) {
  await page.viewport(width, height);
  await touchScreen(phone);
  document.body.classList.toggle('m', phone);
  const tabs = texts.split(',').map((text) => `<button type="button">${text}</button>`);
  document.body.innerHTML = `<div id="modal"><div class="dialog" id="modalCard"><div class="lap"><div class="mh"><h2>Laptop</h2><button class="btn">✕</button></div><div class="tabs lt">${tabs.join('')}</div><div class="lbody"></div></div></div></div>`;
  await document.fonts.ready;
}

it.each([
  [390, 844, true],
  [568, 320, true],
  [667, 375, true],
  [780, 360, true],
  [960, 540, false],
  [1366, 625, false],
])('all tabs of the laptop are in sight with all of their words at %i × %i', async (width, height, phone) => {
  await showTabs(TABS, width, height, phone);
  const end = document.querySelector('.lt')?.getBoundingClientRect().bottom ?? 0;
  const cut = [...document.querySelectorAll('.lt button')].filter((button) => {
    const words = document.createRange();
    words.selectNodeContents(button);
    const inner = words.getBoundingClientRect();
    const outer = button.getBoundingClientRect();
    return outer.bottom > end + 1 || inner.bottom > outer.bottom + 1 || inner.right > outer.right + 1;
  });
  expect(cut.map((button) => button.textContent)).toEqual([]);
});

it.each([
  [390, 844],
  [780, 360],
])('and on phones the shortest word stands below its sign, too, at %i × %i', async (width, height) => {
  await showTabs('🛒 Shop,🎨 Sign,🌵 Cacti', width, height, true);
  const bottoms = [...document.querySelectorAll('.lt button')].map(({ firstChild }) =>
    [0, 3].map((at) => {
      const part = document.createRange();
      part.setStart(firstChild as Node, at);
      part.setEnd(firstChild as Node, at + 2);
      return part.getBoundingClientRect().bottom;
    }),
  );
  for (const [sign, word] of bottoms) expect(word).toBeGreaterThan(sign);
});
