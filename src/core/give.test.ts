/*
 * Unpacks single order lines with `give` into a fresh game, then reads the global `G` and the
 * dirty flags. A line's `qty` counts packs, so the expected numbers are pack size times quantity:
 * two cartons of 24 cans make 48, two bottles of 250 ml make 500.
 */
import { beforeEach, expect, test } from 'vitest';
import { give } from './give';
import { flags, G, setG } from './state';
import { newState } from './state/newgame';
import { STRAINS } from './strains';
import type { OrderLine } from './types';

beforeEach(() => setG(newState()));

const line = (kind: OrderLine['kind'], id: OrderLine['id'], more: Partial<OrderLine> = {}): OrderLine => ({
  kind,
  id,
  label: '',
  price: 1,
  ...more,
});

test.each<[OrderLine, () => number | undefined, number]>([
  [line('drink', 'redbud', { qty: 2 }), () => G.inv.drinks?.redbud, 48],
  [line('acc', 'lighter', { qty: 2 }), () => G.inv.acc?.lighter, 20],
  [line('pot', 'airpot'), () => G.inv.pots.airpot, 1],
  [line('soil', 'super', { qty: 3 }), () => G.inv.soil.super, 6],
  [line('lamp', 'pro', { qty: 2 }), () => G.inv.lamps.pro, 2],
  [line('gadget', 'scrog'), () => G.inv.gadgets.scrog, 1],
  [line('item', 'phdown', { qty: 2 }), () => G.inv.nut.phdown, 500],
  [line('item', 'jarEmpty'), () => G.inv.items.jarEmpty, 6],
])('%o adds to the stock', (ordered, stock, n) => {
  // A stock such as the drinks may be absent before its first delivery, which counts as zero here.
  const before = stock() ?? 0;
  // Cleared first, so that the true value below can only come from `give`.
  flags.shelvesDirty = false;
  give(ordered);
  expect(stock()).toBe(before + n);
  expect(flags.shelvesDirty).toBe(true);
});

test('a pack of seeds joins the stack of its kind, feminised and regular ones apart', () => {
  const { id } = STRAINS[3];
  const stacks = () => G.inv.seeds.filter(({ seed }) => seed.id === id).map(({ seed, n }) => [seed.viab, n]);
  G.inv.seeds = [];
  give(line('seed', id, { pk: 2 }));
  give(line('seed', id, { pk: 1, qty: 2 }));
  give(line('seed', id, { pk: 3 }));
  expect(stacks()).toEqual([
    [0.94, 11],
    [0.9, 5],
  ]);
  // The strain isn't marked as regular itself, so the stack with 0.9 shows that the pack decides
  // on `fem` and viability.
  expect(STRAINS[3].fem).not.toBe(false);
});

test('a decoration is owned and put up', () => {
  flags.decoDirty = false;
  give(line('deco', 'lava', { qty: 2 }));
  expect(G.inv.decos.filter((id) => id === 'lava')).toHaveLength(2);
  expect(G.decos.filter((id) => id === 'lava')).toHaveLength(2);
  expect(flags.decoDirty).toBe(true);
});
