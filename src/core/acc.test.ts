/*
 * Checks the accessory stock against a fresh game state: what the starter stock holds, which pack
 * is opened next, and when a use is refused. The tests call the functions on the shared `g`, which
 * is made anew before each of them, and then read the inventory and the display records that were
 * changed in place.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { ACC, ACC_SHOP, accInit, accLeft, accOf, accPrice, accUse, dispTake } from './acc';
import { newState } from './state/newgame';
import type { FurnitureRecord, GameState } from './types';

let g: GameState;
beforeEach(() => {
  g = newState();
});

function addDisplay(packs: number, more: Partial<FurnitureRecord> = {}) {
  const display: FurnitureRecord = { id: g.seq++, type: 'cbsdisp', packed: false, packs, ...more };
  g.furn.push(display);
  return display;
}

test('the starter stock comes once, with the first count', () => {
  const counts = () => ['papers', 'cones', 'filt6k', 'papersBr', 'lighter'].map((id) => accLeft(g, id));
  // Packs times pieces: 2 × 32 papers, 1 × 6 cones and 1 × 60 filters. The second count must not
  // add the starter stock again.
  expect(counts()).toEqual([64, 6, 60, 0, 0]);
  expect(g.inv.accStart).toBe(1);
  expect(counts()).toEqual([64, 6, 60, 0, 0]);
});

describe('using pieces', () => {
  test('opens a pack of the stock before one of a display, and the emptiest display first', () => {
    const full = addDisplay(5);
    const low = addDisplay(3);
    const boxed = addDisplay(1, { packed: true });
    accInit(g).acc.papers = 1;
    // The display still in its carton is not counted, which leaves 288 papers.
    expect(accLeft(g, 'papers')).toBe((1 + 5 + 3) * 32);

    expect(accUse(g, 'papers')).toBe(true);
    expect(g.inv.acc?.papers).toBe(0);
    // The pack opened above has 31 papers left. These 32 uses finish it and open one from the
    // display with 3, which leaves 31 again.
    for (let i = 0; i < 32; i++) expect(accUse(g, 'papers')).toBe(true);
    expect([full.packs, low.packs, boxed.packs]).toEqual([5, 2, 1]);
    expect(g.inv.accOpen?.papers).toBe(31);
  });

  test('changes nothing when no pack is left, or when the goods have no pieces', () => {
    // accInit has already given the starter stock here, so replacing `acc` keeps papers at 0 in
    // the later calls.
    accInit(g).acc = { papers: 0, lighter: 4 };
    const before = structuredClone(g.inv);
    for (const id of ['papers', 'papersBr', 'lighter', 'bongL', 'unknown']) expect(accUse(g, id)).toBe(false);
    expect(g.inv).toEqual(before);
    expect(accLeft(g, 'lighter')).toBe(4);
  });
});

test('a display is chosen only where the caller accepts it', () => {
  expect(dispTake(g, 'papers')).toBe(false);
  const empty = addDisplay(0);
  const far = addDisplay(2);
  const near = addDisplay(4);
  // The display with 2 packs would come first, but it is refused, so the one with 4 gives the
  // pack.
  expect(dispTake(g, 'papers', (f) => f !== far)).toBe(true);
  expect([empty.packs, far.packs, near.packs]).toEqual([0, 2, 3]);
  expect(dispTake(g, 'papers', (f) => f === empty)).toBe(false);
});

test('roles and set prices', () => {
  expect(accOf('filt')).toEqual(['filt6k', 'filt6p', 'filt8g', 'filt8b']);
  expect(ACC_SHOP.map((set) => set.id)).toEqual(Object.keys(ACC));
  // 20 packs at 6 zł; the last set is one bong at 260 zł.
  expect(accPrice(ACC_SHOP[0])).toBe(120);
  expect(accPrice(ACC_SHOP[13])).toBe(260);
});
