/*
 * Drives the dehydrator and the fridge as a player would, by keys, clicks and ticks, and reads the
 * results from the page, the hints and the game. One world and one `api` serve all the tests,
 * while `beforeEach` puts in a fresh game with both machines. Time passes only when a test moves
 * `G.day` or calls `tick`. Because a redraw replaces the buttons, `buttons` looks them up anew on
 * each call.
 */
import type { Group, Mesh } from 'three';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { esc } from '../core/ledger';
import { G } from '../core/state';
import type { DehydratorState, FurnitureRecord } from '../core/types';
import { emptyGame, openWorld, type TestWorld } from '../player/stuff.fixture';
import type { Furniture } from '../player/types';
import { createMushDry, type MushDryApi } from './mushdry';

/**
 * There is no `touch` here, so closing the panel is expected to lock the pointer again.
 */
const fps = { lock: vi.fn(), unlock: vi.fn() };
const save = vi.fn();
const onChange = vi.fn();
const BM = { id: 'bm', name: 'Blue Meanie' };
let w: TestWorld;
let api: MushDryApi;
let dryer: FurnitureRecord;

// Done once, since the panel puts its page into the document and its listeners on the window and
// never takes them away.
beforeAll(() => {
  w = openWorld();
  api = createMushDry({
    // A function and not the value: after `w.play` the same `api` has to see the new game.
    G: () => G,
    stuff: w.stuff,
    toast: (text) => w.said.push(text),
    esc,
    fps,
    save,
    onChange,
  });
});

beforeEach(() => {
  // Closing comes first, because a panel left open by the last test would save and lock; the mocks
  // are cleared at the end so that those calls aren't counted.
  api.close();
  const g = emptyGame();
  dryer = { id: 1, type: 'mushdry', p: [0, 0, 1], ry: 0 };
  g.furn = [dryer, { id: 2, type: 'fridge', p: [2, 0, 1], ry: 0 }];
  w.play(g);
  api.tick(0, 1);
  for (const called of [fps.lock, fps.unlock, save, onChange]) called.mockClear();
});

/**
 * The keys are "f" and the furniture's id: "f1" is the dehydrator, "f2" the fridge.
 */
const machine = (key: string) => w.thing(key) as Furniture;
const page = () => document.getElementById('mdry') as HTMLElement;
/**
 * Sent from the body, so the event passes the window on its way down, where the panel catches it.
 */
const press = (code: string, more: KeyboardEventInit = {}) =>
  document.body.dispatchEvent(new KeyboardEvent('keydown', { code, bubbles: true, ...more }));
const buttons = (a: string) => [...page().querySelectorAll<HTMLButtonElement>(`[data-a="${a}"]`)];
const state = () => dryer.dry as DehydratorState;

test('F opens the dehydrator; until it is closed no key reaches the game', () => {
  const heard = vi.fn();
  addEventListener('keydown', heard);
  const m = machine('f1');
  // KeyE isn't taken by the dehydrator, so false leaves it to the caller.
  expect(api.furnKey(m, 'KeyE')).toBe(false);
  expect(api.furnKey(m, 'KeyF')).toBe(true);
  expect([api.isOpen, page().hidden]).toEqual([true, false]);
  expect(fps.unlock).toHaveBeenCalled();
  press('KeyW');
  // The finger is still on the key that has opened it.
  press('KeyF', { repeat: true });
  expect(api.isOpen).toBe(true);
  expect(heard).not.toHaveBeenCalled();
  press('KeyF');
  expect(api.isOpen).toBe(false);
  expect(fps.lock).toHaveBeenCalled();
  expect(save).toHaveBeenCalled();
  press('KeyW');
  // Once, for the last KeyW alone: the KeyF that closed the panel didn't get through either.
  expect(heard).toHaveBeenCalledOnce();
  removeEventListener('keydown', heard);
});

test('a harvest goes through the dehydrator into a jar', () => {
  api.addFresh(BM, { fresh: 60, q: 1 });
  const m = machine('f1');
  expect(api.furnHint(m)).toContain('<span>wyłączona · tacki 0/5 · świeże czekają: 60 g</span>');
  api.open(m);
  buttons('load')[0].click();
  buttons('pow')[0].click();
  expect(api.furnHint(m)).toContain('<span>pracuje · 45 °C · tacki 1/5</span>');
  expect(page().textContent).toContain(
    'dobrze: susz bez strat mocy · pełne suszenie przy 45 °C ok. 8,8 h gry (13 s na zegarze)',
  );
  // Wet mushrooms can't be taken. The click on the disabled button does nothing, and the tray is
  // still there afterwards.
  expect(buttons('take')[0].disabled).toBe(true);
  buttons('take')[0].click();
  expect(state().trays[0]?.name).toBe('Blue Meanie');
  expect(api.furnKey(m, 'KeyX')).toBe(true);
  expect(w.last).toBe('Najpierw zdejmij grzyby z tacek, potem spakujesz suszarkę.');
  // Four steps of 0.1 day are 9.6 hours, just over the 8.8 that the panel has promised.
  for (let i = 0; i < 4; i++) {
    G.day += 0.1;
    api.tick(0, 0.5);
  }
  expect(api.furnHint(m)).toContain('<b style="color:#8fae62">1 gotowa</b>');
  buttons('all')[0].click();
  expect(G.mushDry?.[0]).toMatchObject({ s: 'bm', g: 6.43, q: 1 });
  expect(page().textContent).toContain('moc 5/5 · w detalu ok. 70 zł/g (450 zł)');
  expect(api.furnKey(m, 'KeyX')).toBe(false);
  // Three for loading, switching on and taking all; the click on the disabled button isn't among
  // them.
  expect(onChange).toHaveBeenCalledTimes(3);
});

test('temperature and timer stay within their limits', () => {
  api.open(machine('f1'));
  // More clicks than the range needs, so the last ones have to be stopped by the limit. The second
  // button raises the value, the first lowers it.
  for (let i = 0; i < 9; i++) buttons('t')[1].click();
  for (let i = 0; i < 14; i++) buttons('tm')[1].click();
  expect(state()).toMatchObject({ temp: 70, timer: 24 });
  expect(page().textContent).toContain('za gorąco: szybciej, ale grzyby tracą moc');
  for (let i = 0; i < 9; i++) buttons('t')[0].click();
  for (let i = 0; i < 14; i++) buttons('tm')[0].click();
  expect(state()).toMatchObject({ temp: 30, timer: 0 });
});

test('the fridge keeps seeds and mushrooms, each under its heading', () => {
  api.addFresh(BM, { fresh: 60, q: 1 });
  const m = machine('f2');
  api.open(m);
  expect([...page().querySelectorAll('h3')].map((h) => h.textContent)).toEqual(['Nasiona', 'Świeże grzyby']);
  // Trays are loaded at the dehydrator, so the fridge has no button for it.
  expect(buttons('load')).toEqual([]);
  buttons('cold')[0].click();
  expect(w.last).toBe('Blue Meanie: wyjęte z lodówki.');
  expect(api.furnHint(m)).toContain('<span>pusta · 4 °C</span>');
  buttons('seeds.all')[0].click();
  // With every packet in the cold there is nothing left to move, and the button goes.
  expect(buttons('seeds.all')).toEqual([]);
  const n = G.inv.seeds.reduce((sum, pack) => sum + pack.n, 0);
  expect(api.furnHint(m)).toContain(`<span>nasiona ${n} szt. · 4 °C</span>`);
  buttons('toss')[0].click();
  expect(page().textContent).toContain('Brak świeżych grzybów.');
});

test('a button under a finger stays where it is while the panel follows the game', () => {
  api.addFresh(BM, { fresh: 60, q: 1 });
  api.open(machine('f1'));
  const [toss] = buttons('toss');
  toss.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  // Four days change the text about the mushrooms, so a redraw would have something new to write.
  G.day += 4;
  // 0.6 is longer than the panel's period of 0.5: only the finger holds the redraw back.
  api.tick(0, 0.6);
  expect(toss.isConnected).toBe(true);
  toss.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }));
  api.tick(0, 0.6);
  // The redraw after the release has replaced the old button, which proves that it had been put
  // off and not dropped.
  expect(toss.isConnected).toBe(false);
  expect(page().textContent).toContain('ciemnieją');
});

test('a press that began on the card closes nothing when it ends beside it', () => {
  api.open(machine('f1'));
  // The click goes to what lies under both ends.
  for (const [began, open] of [
    [page().firstElementChild as Element, true],
    [page(), false],
  ] as const) {
    began.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
    page().click();
    expect(api.isOpen).toBe(open);
  }
});

test('another game closes the panel of the last one', () => {
  api.open(machine('f1'));
  w.play();
  // Much shorter than the period between redraws, so the panel has to close at once and not with
  // the next one.
  api.tick(0, 0.1);
  expect(api.isOpen).toBe(false);
});

test('trays are shown where they lie', () => {
  api.addFresh(BM, { fresh: 80, q: 1 });
  const m = machine('f1');
  api.open(m);
  buttons('load')[0].click();
  api.tick(0, 0.01);
  const tray = (i: number) => m.obj.getObjectByName(`tray${i}`) as Group;
  const display = () => (m.obj.getObjectByName('disp') as Mesh).material;
  const [shown] = tray(0).children;
  expect(shown).toBeDefined();
  // Too little time for a visible change: the tray must keep the very same object.
  G.day += 0.001;
  api.tick(0, 1);
  expect(tray(0).children[0]).toBe(shown);
  const off = display();
  buttons('flip')[0].click();
  buttons('pow')[0].click();
  api.tick(0, 0.01);
  // Turning the stack round takes the load from place 0 to place 4.
  expect([tray(0), tray(4)].map(({ children }) => children.length)).toEqual([0, 1]);
  expect(display()).not.toBe(off);
});
