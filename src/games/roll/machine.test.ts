/*
 * Runs batches of the rolling machine against a real game state and a stubbed context, with time
 * passed in by hand. The one machine is built before the first test and asks for the game on each
 * call, so the fresh state set before each test is the one it works on. Each test starts a batch,
 * feeds it simulated seconds, then compares the pocket, the stock, the messages and the number of
 * change calls. Messages of failure are kept with a leading "! ".
 */
import { beforeEach, expect, test } from 'vitest';
import { accInit, accLeft } from '../../core/acc';
import { G, setG } from '../../core/state';
import { newState } from '../../core/state/newgame';
import type { RollChoice } from './choice';
import { createRollMachine } from './machine';

const said: string[] = [];
let changes = 0;
const machine = createRollMachine({
  G: () => G,
  toast: (text, ok = true) => said.push(ok ? text : `! ${text}`),
  esc: (value) => String(value).replaceAll('<', '&lt;'),
  trueQ: () => 0.61234,
  jarColor: () => '#123456',
  onChange: () => changes++,
});

beforeEach(() => {
  setG(newState(false, 'kariera'));
  G.inv.jars = [
    { id: 7, name: 'Kush <b>', strain: 4, g: 20, thc: 19, q: 0.7, terp: 0.8, rh: 60, mold: 0, cureQ: 0 },
  ];
  G.inv.acc = { papers: 1, papersBr: 1, cones: 1, filt6k: 1 };
  G.inv.accStart = 1;
  said.length = 0;
  changes = 0;
});

const start = (more: Partial<RollChoice> = {}) =>
  machine.start({ jar: 7, sku: 'papers', filt: 'filt6k', g: 0.7, n: 5, ...more });
const joints = () => accInit(G).joints;
/**
 * Half a step is taken off the limit so that rounding in the sum of `dt` can't add a tick: 1.9 s
 * at 0.1 is 19 ticks.
 */
function run(seconds: number, dt = 0.1) {
  for (let t = 0; t < seconds - dt / 2; t += dt) machine.tick(dt);
}

// The runs stop a little before or after each moment a joint is due, so float drift in the
// countdown doesn't matter.
test('a batch: the first joint after 2 s, then one every 5 s, each with its herb, paper and filter', () => {
  const { seq } = G;
  expect(start()).toBe(true);
  expect(said).toEqual([
    '⚙️ Automat skręca 5 szt. (Kush &lt;b>, 0,7 g). Jedna co ok. 5 s, jointy trafiają do kieszeni.',
  ]);
  run(1.9);
  expect(joints()).toHaveLength(0);
  run(0.3);
  expect(joints()).toHaveLength(1);
  run(4.7);
  expect(joints()).toHaveLength(1);
  run(0.4);
  expect(joints()).toHaveLength(2);
  run(16);
  expect(joints()).toHaveLength(5);
  expect(G.rollJob).toBeNull();
  expect(said.at(-1)).toBe('⚙️ Automat skończył. Jointów przy sobie: 5.');
  // Five joints took 5 papers of 32, 5 filters of 60 and 5 × 0.7 = 3.5 g of 20.
  expect([accLeft(G, 'papers'), accLeft(G, 'filt6k'), G.inv.jars[0].g, G.rolled, changes]).toEqual([
    27, 55, 16.5, 5, 5,
  ]);
  expect(joints()[0]).toEqual({
    id: seq,
    name: 'Kush <b>',
    strain: 4,
    thc: 19,
    g: 0.7,
    q: 0.612,
    roll: 0.78,
    kind: 'paper',
    pcol: '#f4f0e6',
    fcol: '#26231f',
    col: '#123456',
    auto: true,
  });
  expect(new Set(joints().map(({ id }) => id)).size).toBe(5);
});

test('cones are filled better than papers are rolled, and need no filter', () => {
  start({ sku: 'cones', filt: null });
  run(2.2);
  expect(joints()[0]).toMatchObject({ kind: 'cone', roll: 0.85, fcol: null });
  expect(accLeft(G, 'filt6k')).toBe(60);
});

// Each row takes something away after the start, when the batch is already accepted. With 1.5 g at
// 0.7 g each, two joints leave 0.1 g and the third stops the batch.
test.each([
  ['herb', () => (G.inv.jars[0].g = 1.5), 2, '! ⚙️ Automat stanął: skończył się susz w słoiku.'],
  ['the jar', () => (G.inv.jars = []), 0, '! ⚙️ Automat stanął: skończył się susz w słoiku.'],
  [
    'papers',
    () => Object.assign(G.inv, { acc: { filt6k: 1 }, accOpen: { papers: 1 } }),
    1,
    '! ⚙️ Automat stanął: brak (Bletki CBŚ King Size slim). Dokup w laptopie.',
  ],
  [
    'filters',
    () => Object.assign(G.inv, { acc: { papers: 1 }, accOpen: { filt6k: 3 } }),
    3,
    '! ⚙️ Automat stanął: skończyły się filterki.',
  ],
])('without %s the batch ends, and nothing more is used', (_, take, made, why) => {
  start();
  take();
  run(30);
  // `changes` equals the joints made because a halt doesn't call `onChange`.
  expect([joints().length, G.rollJob, said.at(-1), changes]).toEqual([made, null, why, made]);
  const used = accLeft(G, 'papers') + (G.inv.jars[0]?.g ?? 0);
  run(30);
  expect(accLeft(G, 'papers') + (G.inv.jars[0]?.g ?? 0)).toBe(used);
});

test('it stands while the game does, and a new batch takes the place of the old one', () => {
  start();
  run(1);
  for (let i = 0; i < 500; i++) machine.tick(0);
  expect(joints()).toHaveLength(0);
  start({ n: 20, g: 1 });
  // The countdown is back at 2, not at the 1 s the old batch had left.
  expect(G.rollJob).toMatchObject({ left: 20, g: 1, t: 2 });
  machine.stop();
  run(9);
  expect([joints().length, said.at(-1)]).toEqual([0, 'Automat zatrzymany.']);
  expect(start({ sku: null })).toBe(false);
  expect(start({ jar: 99 })).toBe(false);
  expect(G.rollJob).toBeNull();
});
