/*
 * Plays the grafting game through DOM events and checks what it does to the plant, the items and
 * the screen. Before each test a plant with d = 1 goes into slot 0 beside two pere stocks;
 * pressing G there opens a canvas, and pointer events given in picture units move the scion or
 * cut. Scoring and labels are tested as plain functions. Test and game share the plant object,
 * which is changed in place, so the checks read it directly.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openCacti } from '../cactus.fixture';
import { graftLabel } from './care';
import { scoreGraft } from './graft';
import type { Spot } from './graftpicture';
import { type CactusPlant, newPlant } from './plant';
import { fresh } from './state';

let w: ReturnType<typeof openCacti>;
let P: CactusPlant;

beforeEach(() => {
  w = openCacti('kariera');
  P = newPlant('wil', { d: 1 });
  w.state.slots[0] = P;
  w.state.items.pere = 2;
  w.cacti.rebuild();
});
// A game left open by a failed check would keep its key listener on the window and swallow keys in
// later tests.
afterEach(() => dispatchEvent(new KeyboardEvent('keydown', { code: 'Escape' })));

const canvas = () => document.querySelector<HTMLCanvasElement>('#graft canvas');

function pointer(type: string, { x, y }: Spot, pointerType = 'mouse') {
  const c = canvas();
  if (!c) throw new Error('The game is not open.');
  const { left, top, width } = c.getBoundingClientRect();
  // The inverse of the game's own conversion: the picture is 420 units wide, so x = 210 hits the
  // middle at whatever size the canvas is shown.
  const at = { clientX: left + (x * width) / 420, clientY: top + (y * width) / 420 };
  c.dispatchEvent(
    new PointerEvent(type, { ...at, pointerType, pointerId: 1, isPrimary: true, bubbles: true }),
  );
}

// Overlap reaches 0 at 0.9 of the scion's ring radius. For trich that is 37.8, so 18.9 off gives
// 0.5 and a chance of 0.35 + 0.6 × 0.5 = 0.65.
test.each([
  ['pere', 0, 1, 0.95],
  ['pere', 31, 0, 0.35],
  ['trich', 38, 0, 0.35],
  ['trich', 18.9, 0.5, 0.65],
] as const)('on %s, %d off: %d overlap, chance %d', (kind, off, overlap, chance) => {
  const score = scoreGraft({ x: 200 + off, y: 200 }, { x: 200, y: 200 }, kind);
  expect([score.overlap, score.chance]).toEqual([expect.closeTo(overlap), expect.closeTo(chance)]);
});

test('a click on the stock grafts, and uses one stock', () => {
  w.press(0, 'G');
  expect(w.screens).toEqual([true]);
  // With this chance the stock lies in the middle.
  pointer('pointermove', { x: 210, y: 210 });
  pointer('click', { x: 210, y: 210 });
  expect(w.said.join()).toContain('zaszczepione (100% pokrycia pierścieni, szansa przyjęcia ok. 95%)');
  expect(P).toMatchObject({ root: 'pere', heal: 1, healKind: 'graft', graftOk: true, moist: 0.4 });
  expect([w.state.items.pere, w.screens, canvas()]).toEqual([1, [true, false], null]);
});

test('Escape leaves everything as it was, and no key reaches the game', () => {
  const before = structuredClone(P);
  w.press(0, 'G');
  const heard: string[] = [];
  const listen = (e: KeyboardEvent) => heard.push(e.code);
  document.addEventListener('keydown', listen);
  for (const code of ['KeyX', 'Escape'])
    document.body.dispatchEvent(new KeyboardEvent('keydown', { code, bubbles: true }));
  document.removeEventListener('keydown', listen);
  expect([heard, canvas(), P, w.state.items.pere]).toEqual([[], null, before, 2]);
});

test('a finger brings the scion, pushes it, and grafts with a tap on it', () => {
  w.press(0, 'G');
  const tap = (at: Spot) => {
    pointer('pointerdown', at, 'touch');
    pointer('pointerup', at, 'touch');
    pointer('click', at, 'touch');
  };
  // The scion starts at (80, 80), farther away than its radius of 62, so this tap only brings it
  // here.
  tap({ x: 230, y: 210 });
  expect(canvas()).not.toBeNull();
  pointer('pointerdown', { x: 300, y: 350 }, 'touch');
  // A finger moves the scion by its own travel, not to its position: 230 − 50 + 30 = 210, the
  // middle.
  pointer('pointermove', { x: 250, y: 350 }, 'touch');
  pointer('pointermove', { x: 280, y: 350 }, 'touch');
  pointer('pointerup', { x: 280, y: 350 }, 'touch');
  expect(canvas()).not.toBeNull();
  // About 42 units from the scion's centre, hence on it, so this tap cuts.
  tap({ x: 240, y: 240 });
  expect(w.said.join()).toMatch(/(9[5-9]|100)% pokrycia/);
});

test('nothing is grafted once another game is loaded', () => {
  w.press(0, 'G');
  // Taken before the load, so that the check sees whether the old game lost a stock.
  const { items } = w.state;
  w.world.game = { ...w.world.game, cact: fresh(true) };
  pointer('click', { x: 210, y: 210 });
  expect([P.root, items.pere, canvas()]).toEqual(['own', 2, null]);
});

test.each<[Partial<CactusPlant>, number, number, string]>([
  [{ d: 1.2 }, 1, 1, 'zaszczep na Pereskiopsis (1 szt.)'],
  [{ d: 1.2 }, 0, 1, ''],
  [{ d: 1.21 }, 1, 1, 'zaszczep na pień Trichocereus (1 szt.)'],
  [{ d: 4 }, 1, 1, ''],
  [{ d: 1.5, root: 'pere' }, 0, 1, 'przeszczep na Trichocereus'],
  [{ d: 1.5, root: 'pere' }, 0, 0, 'odszczep (ukorzeni się sam)'],
  [{ d: 1.3, root: 'trich' }, 1, 1, ''],
  [{ d: 2, root: 'trich' }, 1, 1, 'odszczep (ukorzeni się sam)'],
  [{ d: 2, root: 'degraft' }, 1, 1, ''],
  [{ d: 1, heal: 1 }, 1, 1, ''],
])('%j with %i and %i stocks: "%s"', (more, pere, trich, label) => {
  const state = { ...fresh(true), items: { pere, trich } };
  expect(graftLabel(Object.assign(newPlant('wil'), more), state)).toBe(label);
});

test('a plant off its stock roots on its own', () => {
  Object.assign(P, { root: 'trich', d: 2 });
  expect(w.press(0, 'G')).toContain('odcięty od podkładki');
  expect([P.root, canvas()]).toEqual(['own', null]);
  w.pass(2.6);
  expect(P.root).toBe('degraft');
});
