/*
 * Plays the panels and screens in a real browser page and checks what comes of it in the shared
 * state `G`, in the drawn text and in the toasts. The page is opened once, and a new game is set
 * up before each test. Actions start from `press` with a name and data, from `set` on a real
 * field, or from a click on a button found in the page. Many tests write to `G` directly; the page
 * shows that only after something draws it again, such as `renderAll`, `select` or `openModal`.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { DECOS } from '../core/items';
import { flowering, grow, sow } from '../core/plant.fixture';
import { holdSaves } from '../core/save';
import { G } from '../core/state';
import { newState } from '../core/state/newgame';
import { select } from './camera';
import { openModal } from './modals';
import { fake, newGameOnPage, openGamePage, press } from './page.fixture';
import { renderAll } from './panels';
import { parts } from './parts';
import { view } from './view';

beforeAll(openGamePage);
beforeEach(() => {
  newGameOnPage();
});

const modal = () => document.querySelector('#modal') as HTMLElement;
const toasts = () => document.querySelector('#toast')?.textContent ?? '';

/**
 * Puts a flowering plant in a filled pot on spot `i` and redraws. The object returned is the one
 * placed in `G`, so a test can go on reading from it what an action did to the plant.
 */
function plant(i = 0, days = 20) {
  const p = flowering(days);
  Object.assign(G.spots[i], { pot: 'plastic', soil: 'uni', plant: p });
  renderAll();
  return p;
}

/** Changes a field as the player does: moves it, then lets go. */
function set(selector: string, value: string | boolean) {
  const field = document.querySelector<HTMLInputElement>(selector);
  if (!field) throw new Error(`There is no ${selector}.`);
  // For a tick box the value only says that it is one: the click turns it over whichever way it
  // stood, so `true` on a ticked box unticks it. The browser then sends input and change by
  // itself.
  if (typeof value === 'boolean') {
    field.click();
    return field;
  }
  field.value = value;
  // Setting `value` from a script sends no events, so both are sent here in the browser's order.
  // They must bubble, because the listeners sit on the document.
  field.dispatchEvent(new Event('input', { bubbles: true }));
  field.dispatchEvent(new Event('change', { bubbles: true }));
  return field;
}

test('the way from the empty floor to a growing plant', () => {
  select(0);
  // Looks the button up anew for each click, since every action redraws the panel. A button that
  // is not found is passed over silently and shows only in the checks at the end.
  const click = (text: string) =>
    [...document.querySelectorAll<HTMLElement>('#side button')].find((b) => b.textContent === text)?.click();
  click('Postaw');
  click('Wsyp');
  click('Do ziemi');
  expect(G.spots[0]).toMatchObject({ pot: 'plastic', soil: 'cheap', plant: { name: 'Ochra Kush' } });
  expect(document.querySelector('#side .tabs .on')?.textContent).toBe('Stan');
});

test.each([
  ['speed', { v: 5 }, 'ogrod', 5],
  ['speed', { v: 5 }, 'kariera', 3],
  ['speed', { v: 0 }, 'kariera', 0],
] as const)('%s %o in %s gives speed %i', (act, data, mode, speed) => {
  // The speed asked for is capped by the mode: 5 stays 5 in `ogrod` but becomes 3 in `kariera`,
  // while 0 is kept.
  newGameOnPage(newState(false, mode));
  press(act, data);
  expect(G.speed).toBe(speed);
  expect(document.querySelector<HTMLElement>('#speed .on')?.dataset.v).toBe(String(speed));
});

test('the drying room keeps within its limits', () => {
  openModal('drying');
  // Both values start at their limits, so one step further up in temperature and two further down
  // in humidity must change nothing.
  G.dryRoom = { temp: 30, rh: 35 };
  press('dryRoom', { k: 'temp', v: 1 });
  press('dryRoom', { k: 'rh', v: -2 });
  expect(G.dryRoom).toEqual({ temp: 30, rh: 35 });
  expect(modal().textContent).toContain('za szybko, aromat ucieka');
});

test('an action that nobody knows redraws nothing', () => {
  const zones = document.querySelector('#zones') as HTMLElement;
  // The emptied list is the marker: it fills again only if something redraws. The known action at
  // the end proves that the marker works.
  zones.replaceChildren();
  // `constructor` and `toString` are found on every plain object through its prototype. A lookup
  // that did not ask for own properties would take them for actions and redraw.
  for (const act of ['', 'nobody', 'lpNobody', 'constructor', 'toString']) press(act);
  expect(zones.childElementCount).toBe(0);
  press('zone', { z: 2 });
  expect(zones.childElementCount).toBe(3);
});

test('the laptop gets its own actions, and its screen is drawn anew when it took them', () => {
  const taken: (string | undefined)[] = [];
  parts.laptop = {
    ...parts.laptop,
    html: () => `<i>${taken.length}</i>`,
    // `push` returns the new length, here at least 1, so the action counts as taken and the screen
    // is drawn again. The figure in `html` goes from 0 to 1 by that; `close` lacks the `lp` prefix
    // and does not get here.
    act: ({ act }) => taken.push(act) > 0,
  };
  openModal('shop');
  press('lpSlAll');
  press('close');
  expect(taken).toEqual(['lpSlAll']);
  expect(document.querySelector('#modalCard')?.innerHTML).toBe('<i>1</i>');
  expect(modal().hidden).toBe(true);
});

test('sliders act while they move and keep their figure; the panel follows when they are let go', () => {
  set('[data-act=dim]', '60');
  set('[data-act=mix][data-m=mixFlo][data-k=bloom]', '3');
  // No zone is chosen beforehand: in a new game the selected one has index 1, and the fields act
  // on that.
  expect(G.zones[1]).toMatchObject({ dim: 60, mixFlo: { bloom: 3 } });
  const panel = document.querySelector('#zoneSet')?.textContent;
  expect(panel).toContain('Ściemniacz 60%');
  expect(panel).toContain('EC mieszanki: 1,95 mS/cm');
});

test('a lamp is swapped with the storage', () => {
  G.inv.lamps.qb = 1;
  renderAll();
  set('[data-act=lamp]', 'qb');
  expect(G.zones[1].lamps).toEqual(['qb']);
  // The lamp that hung there goes into the storage as the new one leaves it, so no lamp is lost in
  // the swap.
  expect(G.inv.lamps).toMatchObject({ qb: 0, led150: 1 });
  set('[data-act=lamp]', '');
  expect(G.zones[1].lamps).toEqual([null]);
  expect(G.inv.lamps).toMatchObject({ qb: 1, led150: 1 });
});

test('the doser needs the drip, and comes down with it', () => {
  Object.assign(G.inv.gadgets, { drip: 1, doser: 1, tent: 1 });
  renderAll();
  // The box is ticked by the click and unticked again by the refusal, which is why the returned
  // field is read and not only the state.
  const doser = set('[data-act=gad][data-k=doser]', true);
  expect(doser.checked).toBe(false);
  expect(toasts()).toContain('Dozownik wymaga kroplownika w tej strefie.');
  set('[data-act=gad][data-k=drip]', true);
  set('[data-act=gad][data-k=doser]', true);
  expect(G.zones[1].gad).toMatchObject({ drip: true, doser: true });
  expect(G.inv.gadgets).toMatchObject({ drip: 0, doser: 0 });
  // This click unticks the drip. The doser cannot stay without it, so both return to the storage
  // and each count goes from 0 back to 1.
  set('[data-act=gad][data-k=drip]', true);
  expect(G.zones[1].gad).toMatchObject({ drip: false, doser: false });
  expect(G.inv.gadgets).toMatchObject({ drip: 1, doser: 1 });
  G.zones[1].lampY = 2.4;
  set('[data-act=gad][data-k=tent]', true);
  expect(G.zones[1].lampY).toBe(1.9);
});

test('broken branches are taped as far as the tape goes', () => {
  const p = plant();
  // Three broken branches and two pieces of tape: two are mended, one stays broken and the tape
  // ends at 0, not below.
  for (const b of p.branches.slice(0, 3)) b.broken = true;
  G.inv.items.tape = 2;
  select(0);
  press('tape');
  expect(p.branches.filter((b) => b.broken).length).toBe(1);
  expect(G.inv.items.tape).toBe(0);
  expect(toasts()).toContain('Zaklejono 2 gałęzie.');
});

test('a seedling that has nothing to hold by hand says so', () => {
  Object.assign(G.spots[0], { pot: 'plastic', soil: 'uni', plant: grow(sow(), 9) });
  select(0);
  press('bend');
  expect([view.bendMode, toasts()]).toEqual([false, expect.stringContaining('za krótka, żeby ją przygiąć')]);
});

test('a technique that is refused says why', () => {
  plant();
  select(0);
  press('train', { a: 'topping' });
  expect(toasts()).toContain('Za późno. Topping robi się w wegetacji');
  expect(fake.calls).toContain('build');
});

test('pollen from the bank gives regular seeds, too old pollen none', () => {
  const p = plant();
  const { g } = grow(sow(41), 1);
  // On day 70 the pollen of day 9 is 61 days old and refused, while that of day 10 is 60 days old
  // and still good.
  G.day = 70;
  G.inv.pollen = [
    { id: 1, name: 'Stary', gen: 'P', g, day: 9 },
    { id: 2, name: 'Świeży', gen: 'P', g, day: 10 },
  ];
  // The tab must be set before `select` draws the panel, or the list of donors would not be there
  // to find.
  view.tab = 'genetyka';
  select(0);
  const donor = document.querySelector('#donor') as HTMLSelectElement;
  donor.value = 'p1';
  press('cross');
  expect(p.pollinated).toBe(false);
  donor.value = 'p2';
  press('cross');
  expect(p).toMatchObject({ pollinated: true, pollenName: 'Świeży', pollFem: false, selfPoll: false });
  expect(toasts()).toContain('Rodzice niosą geny: Kacza stopa.');
});

test('a treated female gives feminised seeds, its own as well, and each takes one dose', () => {
  const p = plant();
  view.tab = 'genetyka';
  select(0);
  G.inv.items.sts = 0;
  // No donor is picked here, so the plant is crossed with itself. Without a dose the attempt must
  // leave it unpollinated.
  press('cross');
  expect([p.pollinated, toasts().includes('Brakuje srebra koloidalnego')]).toEqual([false, true]);
  G.inv.items.sts = 1;
  press('cross');
  expect(p).toMatchObject({ pollinated: true, pollFem: true, selfPoll: true });
  expect(G.inv.items.sts).toBe(0);
});

test('who presses a button that is off is told why', async () => {
  G.inv.pots = {};
  select(0);
  const off = document.querySelector('#side [data-act=placePot]:disabled');
  // A disabled button gets no click event, so the reason is shown on pointerup. That takes a real
  // pointer, and `force` skips the wait for the button to become enabled.
  await userEvent.click(off as HTMLElement, { force: true });
  expect(toasts()).toContain('Nie masz takiej doniczki w magazynie.');
});

test('from the harvest to a jar', () => {
  plant(0, 60);
  select(0);
  press('harvestAsk');
  expect(modal().textContent).toContain('Zbiór: Ochra Kush');
  document.querySelector<HTMLElement>('#modal [data-w="0"]')?.click();
  expect(modal().hidden).toBe(true);
  // Each screen is opened only after the step before it, because it draws what that step left in
  // the state.
  openModal('drying');
  document.querySelector<HTMLElement>('#modal [data-act=takeDown]')?.click();
  openModal('trim');
  document.querySelector<HTMLElement>('#modal [data-h=hand]')?.click();
  expect(G.inv.jars.length).toBeGreaterThan(0);
  expect(modal().textContent).toContain('Nic nie czeka na trymowanie.');
});

test('a category stays chosen when its last thing is gone', () => {
  G.inv.trim = 5;
  openModal('storage');
  press('invTab', { t: 'Susz' });
  const names = () => [...modal().querySelectorAll('.scroll b')].map((b) => b.textContent);
  expect(names()).toEqual(['Ścinki z trymowania']);
  G.inv.trim = 0;
  // The chosen category outlives its own tab button: the list must come out empty instead of
  // falling back to everything.
  openModal('storage');
  expect(names()).toEqual([]);
  expect(modal().querySelector('[data-act=invTab][data-t=Susz]')).toBeNull();
  press('invTab', { t: 'all' });
  expect(names().length).toBeGreaterThan(5);
});

test('a click beside a screen closes it, but not the start screen nor when a slider is let go there', () => {
  // Presses down on `from` and then clicks the backdrop. Starting from the card, this is what the
  // page sees when a slider is dragged out and let go beside it.
  const beside = (from: HTMLElement) => {
    from.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
    modal().click();
    return modal().hidden;
  };
  openModal('start');
  expect(beside(modal())).toBe(false);
  openModal('menu');
  expect(beside(document.querySelector('#modalCard') as HTMLElement)).toBe(false);
  view.walk = true;
  expect(beside(modal())).toBe(true);
  expect(fake.calls).toContain('lock');
});

test('a game that cannot be saved is not given up for another language', async () => {
  // While saves are held the game cannot be stored, so the page must stay and announce the
  // language for the next start.
  const release = holdSaves();
  press('lang', { v: 'auto' });
  // Loading the page again would end the test here.
  await vi.waitFor(() => expect(toasts()).toContain('nowy język pojawi się przy następnym uruchomieniu'));
  release();
});

test('a garden goes on as a career with its own due days', () => {
  G.day = 20.6;
  G.speed = 5;
  G.loan = { back: 100, due: 1 };
  G.orders = [{ id: 1, items: [], day: 20, eta: 40, deliv: 'std', total: 0 }];
  press('toKar');
  // The new due days ignore the old ones and count from day 20: rent and power fall 7 days on, at
  // 27, and the loan 14 on, at 34. The order, due at 40 before, now arrives 1.5 days after its day
  // 20.
  expect(G).toMatchObject({
    mode: 'kariera',
    speed: 1,
    clk: 20.6,
    fin: { rentDue: 27, powerDue: 27 },
    loan: { due: 34 },
    orders: [{ eta: 21.5 }],
  });
});

test('a decoration goes up and comes down', () => {
  G.inv.decos = ['pCat'];
  G.decos = [];
  press('deco', { k: 'pCat' });
  expect(G.decos).toEqual(['pCat']);
  // The same action works both ways: pressed for something that hangs, it takes it down.
  press('deco', { k: 'pCat' });
  expect(G.decos).toEqual([]);
});

test('a poster that is taken down leaves the others where they hang', () => {
  const hung = (x: number) => ({ p: [x, 1.5, 7] as [number, number, number], ry: 0 });
  const posters = Object.keys(DECOS).filter((id) => DECOS[id].slot === 'wall');
  G.decos = [posters[0], 'lava', posters[1], posters[2]];
  // Places belong to posters alone, so the two lists run out of step: `posters[1]` has index 2 in
  // `decos` but 1 in `decoPos`. Removing `lava` must leave the places alone, and removing
  // `posters[1]` must drop `hung(1)`, not `hung(2)`.
  G.decoPos = [hung(0), hung(1), hung(2)];
  press('deco', { k: 'lava' });
  press('deco', { k: posters[1] });
  expect(G.decos).toEqual([posters[0], posters[2]]);
  expect(G.decoPos?.slice(0, 2)).toMatchObject([hung(0), hung(2)]);
});
