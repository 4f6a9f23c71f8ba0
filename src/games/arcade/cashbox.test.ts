/*
 * Checks the money rules of a machine's cash box: what emptying does to balance, tax and ledger,
 * how payments count, and how the list of best scores is kept. The emptying cases run from one
 * table through a helper with a stubbed context. The catalogue is imported for its effect alone,
 * since empty looks up the machine's name among the furniture.
 */
import { expect, it, vi } from 'vitest';
import type { FurnitureRecord, GameState, MachineCashBox } from '../../core/types';
import { addHi, boxOf, coinIn, empty, full, payOut } from './cashbox';
import './catalogue';

/**
 * Starts from a balance of 1000. Ledger calls are flattened to direction, category and amount; the
 * notes are left out.
 */
function emptied(box: Partial<MachineCashBox>) {
  const f: FurnitureRecord = { id: 1, type: 'slot' };
  Object.assign(boxOf(f), box);
  const g = { buds: 1000, day: 7 } as GameState;
  const book = vi.fn();
  const toast = vi.fn();
  empty({ G: () => g, toast, esc: String, book, save: async () => {}, onChange() {} }, f);
  const lines = book.mock.calls.map(([t, category, amount]) => `${t} ${category} ${amount}`);
  return { box: boxOf(f), balance: g.buds, lines, toast };
}

const TAXED = 'out Podatek od automatów (35%)';

// Name, box before, balance after, box after, ledger lines. In the first case 100 less 30 of the
// player's own leaves 70 to tax, so 24.5 is due and the balance ends at 1075.5.
it.each<[string, Partial<MachineCashBox>, number, Partial<MachineCashBox>, string[]]>([
  [
    "takes no tax from the player's own coins",
    { cash: 100, own: 30 },
    1075.5,
    { tax: 24.5, net: 75.5 },
    ['in Automaty 100', `${TAXED} 24.5`],
  ],
  [
    'sets an old loss against the profit',
    { cash: 40, carry: 50 },
    1040,
    { carry: 10, tax: 0 },
    ['in Automaty 40'],
  ],
  [
    'lets the player make good what the box owes',
    { cash: -120, tax: 5, net: 6 },
    880,
    { carry: 120, tax: 5, net: 6 },
    ['out Automaty: dopłata 120'],
  ],
  [
    'counts winnings of the player as nothing',
    { cash: 100, own: -40 },
    1065,
    { tax: 35, own: 0 },
    ['in Automaty 100', `${TAXED} 35`],
  ],
  ['does nothing with an empty box', { cash: 0.004, own: 3 }, 1000, { cash: 0.004, own: 3 }, []],
])('%s', (_, before, balance, after, lines) => {
  const done = emptied(before);
  expect(done.balance).toBeCloseTo(balance);
  // With no ledger lines the spread adds nothing, so an untouched box is not expected to be
  // cleared.
  expect(done.box).toMatchObject({ ...(lines.length && { cash: 0, own: 0 }), ...after });
  expect(done.lines).toEqual(lines);
});

it('takes the coin that fills the box, and pays out more than it holds', () => {
  const f: FurnitureRecord = { id: 1, type: 'slot' };
  coinIn(f, 2499, 'npc');
  expect(full(f)).toBe(false);
  coinIn(f, 5, 'gracz');
  expect(full(f)).toBe(true);
  // The box goes to 2504 - 2600 = -96, the player's share to 5 - 2600 = -2595.
  payOut(f, 2600, 'gracz');
  expect(boxOf(f)).toMatchObject({ cash: -96, own: -2595, inTot: 2504, outTot: 2600 });
});

it('counts as nothing what a damaged box lacks', () => {
  const f = { id: 1, type: 'slot', gm: { cash: 40 } } as FurnitureRecord;
  coinIn(f, 2, 'gracz');
  addHi(f, 'TY', 90);
  expect(f.gm).toMatchObject({ cash: 42, own: 2, carry: 0, inTot: 2, tax: 0, hi: [{ n: 'TY' }] });
});

it('keeps the eight best, and of equal ones the older', () => {
  const f: FurnitureRecord = { id: 1, type: 'arcade' };
  for (let s = 1; s <= 8; s++) addHi(f, 'OLA', 100 * s);
  // Equal to the lowest score but added later, so it sorts ninth and is cut off.
  addHi(f, 'LATE', 100);
  expect(boxOf(f).hi.map(({ n }) => n)).not.toContain('LATE');
  addHi(f, 'TY', 150);
  expect(boxOf(f).hi.at(-1)).toEqual({ n: 'TY', s: 150 });
  expect(boxOf(f).hi).toHaveLength(8);
});
