/*
 * Opens the game page once, starts a new game before each test and checks what the panels, screens
 * and bubbles then put into the document. The tests change G, the view or a single plant directly,
 * redraw through select, renderAll or updateHud, and read the result from the DOM. Three broad
 * tests fill a game with fullGame and walk through it with everywhere; the others set up just the
 * few fields they need. A change to G shows only after a redraw, so the order of changing, drawing
 * and reading matters.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { statusIcons } from '../core/care';
import { flowering, grow, sow } from '../core/plant.fixture';
import { G } from '../core/state';
import type { GameState } from '../core/types';
import { select } from './camera';
import { ALONE, CLICKS } from './clicks';
import { closeModal, openModal } from './modals';
import { newGameOnPage, openGamePage } from './page.fixture';
import { renderAll } from './panels';
import { updateHud } from './panels/hud';
import { CHANGES, INPUTS } from './panels/zonefields';
import { parts } from './parts';
import { type PanelTab, view } from './view';

const TABS: PanelTab[] = ['stan', 'zdrowie', 'opieka', 'trening', 'genetyka'];
/**
 * A screen that is missing from this list is not looked at by the tests that use everywhere.
 */
const SCREENS = ['storage', 'drying', 'trim', 'harvest', 'trash', 'start', 'menu', 'shop'];
/**
 * Written into markup unescaped, this adds an element of class evil, and its quotes would end an
 * attribute too early. Escaped, it reads back unchanged from textContent.
 */
const NASTY = 'A & B<b class="evil">"';

const side = () => document.querySelector('#side') as HTMLElement;
/**
 * Bubbles are made in the order of LAYOUT.spots, so the index is that of the pot place. They come
 * into being with the first updateHud.
 */
const bubble = (i: number) => document.querySelectorAll<HTMLElement>('.hb')[i];

/** A game in which everything that can be shown is there at least once. */
function fullGame() {
  const state = newGameOnPage();
  const plant = flowering(20);
  Object.assign(plant, { name: NASTY, hermKnown: true, herm: true, sexKnown: true });
  plant.branches[0].tied = true;
  plant.branches[1].broken = true;
  const male = flowering(9);
  Object.assign(male, { name: NASTY, sex: 'M', sexKnown: true });
  const dud = grow(sow(4), 5);
  dud.dud = true;
  const seeded = flowering(20);
  Object.assign(seeded, { pollinated: true, pollenName: NASTY });
  // Indexes 0 to 3 get a plant, 4 a pot with soil and 5 a pot without soil. everywhere also
  // selects 6, which stays as the new game left it.
  const [one, two, three, four, five, six] = state.spots;
  Object.assign(one, { pot: 'plastic', soil: 'uni', plant });
  Object.assign(two, { pot: 'plastic', soil: 'uni', plant: male });
  Object.assign(three, { pot: 'fabric', soil: 'uni', plant: dud });
  Object.assign(four, { pot: 'fabric', soil: 'uni', plant: seeded });
  Object.assign(five, { pot: 'fabric', soil: 'uni' });
  Object.assign(six, { pot: 'fabric' });
  // An issue that is found puts the warning sign on the health tab.
  one.issues = [{ t: 'mites', sev: 0.6, found: true, treated: 2 }];
  one.npk = { N: 'niski', P: 'dobry', K: 'dobry', CaMg: 'wysoki', day: 30 };
  const { inv } = state;
  const seed = { ...structuredClone(inv.seeds[0].seed), id: 1500, name: NASTY };
  const { g = plant.g } = seed;
  // This stack has parents but no g of its own, while the clones and sprouts below use sown, which
  // has one.
  inv.seeds.push({ seed: { ...seed, g: undefined, parents: [g, g] }, n: 2 });
  const sown = { ...seed, g };
  // One clone still roots and one is ready, so the planting button is drawn both disabled, with 2
  // days left, and enabled.
  inv.clones = [
    { id: 1, seed: sown, ready: state.day + 2 },
    { id: 2, seed: sown, ready: 0 },
  ];
  inv.pollen = [{ id: 3, name: NASTY, gen: 'P', g, day: state.day }];
  inv.trim = 20;
  inv.jars = [
    { id: 5, name: NASTY, strain: 1, g: 50, thc: 20, q: 0.8, terp: 1, rh: 68, mold: 0, cureQ: 0 },
    { id: 6, name: NASTY, strain: 1, g: 50, thc: 20, q: 0.8, terp: 1, rh: 68, mold: 1, cureQ: 0 },
  ];
  // One sprout still germinates, one is ready and one has failed. Only the second may be offered
  // for planting in an empty pot.
  state.germ = [
    { id: 7, seed: sown, start: 0, ready: 9, ok: true, done: false },
    { id: 8, seed: sown, start: 0, ready: 0, ok: true, done: true },
    { id: 9, seed: sown, start: 0, ready: 0, ok: false, done: true },
  ];
  const batch = { name: NASTY, strain: 1, col: '#7f9a4c', g: 40, thc: 20, q: 0.8, progress: 0.5, terp: 1 };
  state.drying = [{ id: 10, moist: 0.3, mold: 0.4, ...batch }];
  state.toTrim = [{ id: 11, moist: 0.1, mold: 0, ...batch }];
  return state;
}

/** Shows every pot place in every tab and every screen, with a look at the page each time. */
function everywhere(look: (where: string) => void) {
  for (let i = 0; i < 7; i++) {
    select(i);
    for (const tab of TABS) {
      view.tab = tab;
      renderAll();
      look(`${i} ${tab}`);
    }
  }
  select(0);
  for (const screen of SCREENS) {
    openModal(screen);
    look(screen);
  }
}

beforeAll(openGamePage);
beforeEach(() => {
  newGameOnPage();
});

test('no name gets into the markup, and every name is shown as it is', () => {
  fullGame();
  const shown = new Set<string>();
  everywhere((where) => {
    expect(document.querySelectorAll('.evil').length, where).toBe(0);
    // textContent gives entities back as characters, so an escaped name equals NASTY again. Some
    // places show no name, so they are gathered first and only the ones listed below are required.
    if (document.body.textContent?.includes(NASTY)) shown.add(where);
  });
  for (const where of ['0 stan', '3 genetyka', '4 stan', 'storage', 'drying', 'trim', 'harvest'])
    expect([...shown]).toContain(where);
});

test('whatever can be pressed, moved or chosen has its action', () => {
  fullGame();
  everywhere((where) => {
    // Looked up anew at each stop, because a redraw may replace the elements.
    for (const element of document.querySelectorAll<HTMLElement>('[data-act]')) {
      const { act = '' } = element.dataset;
      // The laptop's own.
      if (act.startsWith('lp')) continue;
      // Fields answer through INPUTS or CHANGES, everything else through CLICKS or ALONE. A button
      // whose action stands only in INPUTS therefore fails.
      const tables = /^(INPUT|SELECT)$/.test(element.tagName) ? [INPUTS, CHANGES] : [CLICKS, ALONE];
      // Only a table's own keys count, so an action named like an inherited method does not pass
      // by accident.
      expect(
        tables.some((table) => Object.hasOwn(table, act)),
        `${where}: ${act}`,
      ).toBe(true);
    }
  });
});

test('nothing shown lacks a value', () => {
  fullGame();
  // With this figure missing, whatever is worked out from it must still read as a number.
  G.kwhDay = undefined;
  everywhere((where) => {
    // The last pattern finds a rounded negative zero. It also matches "-0,5", since the comma ends
    // the word.
    expect(document.body.textContent, where).not.toMatch(/NaN|undefined|null|\[object|-0\b/);
  });
});

/**
 * Puts a flowering plant into place 0 and draws nothing; the caller still has to select or redraw.
 */
const planted = (state: GameState) => {
  const plant = flowering(20);
  Object.assign(state.spots[0], { pot: 'plastic', soil: 'uni', plant });
  return plant;
};

test('a male tells when it sheds pollen, and gives it from its tenth day in flower', () => {
  const male = planted(G);
  Object.assign(male, { sex: 'M', sexKnown: true, fDay: 9 });
  select(0);
  expect(side().textContent).toContain('(za ok. 5 dni kwitnienia)');
  // Found again on each call, since renderAll may replace the button. A missing button gives
  // undefined, which fails both checks.
  const collect = () => side().querySelector<HTMLButtonElement>('[data-act=pollen]');
  expect(collect()?.disabled).toBe(true);
  // Day 9 plus the 5 days announced above.
  male.fDay = 14;
  renderAll();
  expect(side().textContent).toContain('(już pyli!)');
  expect(collect()?.disabled).toBe(false);
});

test('a flowering female may pollinate itself, and its chosen donor stays chosen', () => {
  planted(G);
  G.inv.pollen = [{ id: 3, name: 'Samiec', gen: 'P', g: G.spots[0].plant?.g as never, day: 0 }];
  view.tab = 'genetyka';
  select(0);
  const donor = side().querySelector('select') as HTMLSelectElement;
  // p3 is the pollen with id 3, and s0 the plant in place 0 as its own donor.
  expect([...donor.options].map(({ value }) => value)).toEqual(['p3', 's0']);
  expect(donor.options[1].text).toBe('STS: M1.1 · Ochra Kush (samozapylenie S1)');
  donor.value = 's0';
  // A later day may change the tab's text and have the select built again. If the choice were not
  // carried over, it would fall back to the first option, p3.
  G.day += 3;
  renderAll();
  expect(side().querySelector('select')?.value).toBe('s0');
});

test('the keys reach nothing behind an open screen, and everything again when it has closed', () => {
  // focus() has no effect on an element that is hidden or inert, so the active element tells
  // whether the keys can reach the button.
  const reached = () => {
    const button = document.querySelector('#invBtn') as HTMLElement;
    button.focus();
    return document.activeElement === button;
  };
  openModal('menu');
  expect(reached()).toBe(false);
  closeModal();
  expect(reached()).toBe(true);
});

test('the open tab stays when an empty place comes between two plants', () => {
  planted(G);
  view.tab = 'genetyka';
  // Place 1 has no plant and so draws no tabs, but view.tab must outlast it.
  select(1);
  expect(side().textContent).toContain('Wolne miejsce. Postaw doniczkę z magazynu.');
  select(0);
  expect(side().querySelector('.tabs .on')?.textContent).toBe('Genetyka');
});

test('after planting, however far down the list the seed stood, the panel begins at its tabs', () => {
  const [spot] = newGameOnPage().spots;
  Object.assign(spot, { pot: 'plastic', soil: 'uni' });
  const panel = side().parentElement as HTMLElement;
  // scrollTop takes a value only when the content overflows, hence the small fixed height.
  panel.style.cssText = 'height: 100px; overflow: auto';
  select(0);
  panel.scrollTop = 50;
  // Place, tab and planted state are the same as before, so the scroll position must stay.
  renderAll();
  expect(panel.scrollTop).toBe(50);
  // Planting alone changes what renderSide compares, though place and tab remain, and that sends
  // the panel back to its top.
  spot.plant = sow(4);
  renderAll();
  expect(panel.scrollTop).toBe(0);
  // The page is shared by all the tests, so the style must not stay behind.
  panel.style.cssText = '';
});

test('lamps can be chosen that hang there or lie in the storage, up to the height that the tent leaves', () => {
  // The two lamps in store are offered with their count, and the kind with a count of 0 is left
  // out.
  Object.assign(G.inv.lamps, { qb: 2, pro: 0 });
  G.zones[1].lampAuto = false;
  renderAll();
  const zone = document.querySelector('#zoneSet') as HTMLElement;
  const names = [...(zone.querySelector('select')?.options ?? [])].map(({ text }) => text);
  expect(names).toEqual(['— brak —', 'LED 150 W', 'Quantum Board 300 W (magazyn: 2)']);
  // The same element is read again after the next redraw, so renderAll has to update this field in
  // place: a replaced one would leave the old 2.5 here.
  const height = zone.querySelector<HTMLInputElement>('[data-act=lampY]');
  expect(height?.max).toBe('2.5');
  G.zones[1].gad.tent = true;
  renderAll();
  expect(height?.max).toBe('1.9');
});

test('a bubble tells of a plant, and while walking appears nearer than it goes', () => {
  const plant = planted(G);
  const spot = G.spots[0];
  plant.water = 0.1;
  // updateHud only draws the icons it finds on the place, so they are worked out by hand here.
  spot._icons = statusIcons(spot);
  updateHud();
  expect(bubble(0).className).toBe('hb crit');
  expect(bubble(0).title).toBe('M1.1: Przesuszona, podlej');
  expect([...document.querySelectorAll<HTMLElement>('.hb')].filter((b) => !b.hidden)).toEqual([bubble(0)]);

  view.walk = true;
  const { camera, spots } = parts.W;
  const seenFrom = (distance: number) => {
    // The camera stands off along z and looks level at a point above the plant, so the distance to
    // the bubble is close to the number given.
    camera.position.set(spots[0].pos.x, plant.top + 0.34, spots[0].pos.z + distance);
    camera.lookAt(spots[0].pos.x, plant.top + 0.34, spots[0].pos.z);
    // Projection uses the inverse of the camera's world matrix, which position and lookAt alone do
    // not refresh.
    camera.updateMatrixWorld();
    updateHud();
    return !bubble(0).hidden;
  };
  // A hidden bubble appears within 4 and a shown one stays up to 4.4. So 4.2 gives false after 5,
  // true after 3.9, and false again after 4.5.
  expect([5, 4.2, 3.9, 4.2, 4.5, 4.2].map(seenFrom)).toEqual([false, false, true, true, false, false]);
  // From the yard it would float on the wall.
  expect(seenFrom(-2)).toBe(false);
});

test('a click on a bubble opens the health tab for any pest, seen or not', () => {
  planted(G);
  // The pest is not found yet, so the tab itself bears no sign; the click goes by the presence of
  // an issue alone.
  G.spots[0].issues = [{ t: 'mites', sev: 0.4, found: false, treated: 0 }];
  G.spots[0]._icons = statusIcons(G.spots[0]);
  updateHud();
  bubble(0).click();
  expect([view.sel, view.tab]).toEqual([0, 'zdrowie']);
});
