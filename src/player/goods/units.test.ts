/*
 * Checks by example how an order line becomes pieces: the key, name, weight and frag of one piece,
 * the number that the line holds, and the wrapped text and colour made from a name or an id.
 */
import { expect, test } from 'vitest';
import { ACC_SHOP } from '../../core/acc';
import type { OrderLine } from '../../core/types';
import { hashCol, piecesOf, type UnitLine, unitOf, wrap } from './units';

/**
 * Columns are line, key, name, kg and frag. Unknown ids still give a piece: the accessory keeps
 * its kind in the key and is named by its label less the ×4, while the drink falls back to
 * item:gone and its bare id.
 */
const UNITS: [UnitLine, string, string, number, number][] = [
  [{ kind: 'acc', id: 'bongM', label: 'x' }, 'acc:bongM', 'Bongo z lodołapem (35 cm)', 1.04, 2.8],
  [{ kind: 'acc', id: 'papers' }, 'acc:papers', 'Bletki CBŚ King Size slim', 0.02, 0],
  [{ kind: 'acc', id: 'gone', label: 'Popielniczka ×4' }, 'acc:gone', 'Popielniczka', 0.1, 0],
  [{ kind: 'drink', id: 'redbud' }, 'drink:redbud', 'Red Bud (puszka)', 0.35, 0],
  [{ kind: 'drink', id: 'gone' }, 'item:gone', 'gone', 0.2, 0],
  [{ kind: 'item', id: 'jarEmpty' }, 'item:jarEmpty', 'Pusty słoik 0,5 l', 0.35, 3.2],
  [{ kind: 'seed', id: 3, pk: 1, label: 'Kędzior · Fem ×3' }, 'seed:3:1', 'Kędzior · Fem', 0.02, 0],
  [{ kind: 'seed', id: 3 }, 'seed:3:', '3', 0.02, 0],
  [{ kind: 'pot', id: 'ceramic', label: 'Donica (11 l)' }, 'pot:ceramic', 'Donica', 4.5, 3],
  [{ kind: 'gadget', id: 'dehum' }, 'gadget:dehum', 'dehum', 11, 0],
  [{ kind: 'gadget', id: 'tent', label: 'Namiot 120×120' }, 'gadget:tent', 'Namiot 120×120', 9, 0],
  [{ kind: 'deco', id: 'lights' }, 'deco:lights', 'lights', 2, 3],
  [{ kind: 'item', id: 'grow', label: 'Nawóz (wzrost) 500 ml (1 szt.) ' }, 'item:grow', 'Nawóz', 0.6, 0],
  [{ kind: 'item', id: 'algae', label: 'Algi 250 ml' }, 'nut:algae', 'Algi 250 ml', 0.6, 0],
];

test.each(UNITS)('%o is a piece of its own', (line, key, name, kg, frag) => {
  expect(unitOf(line)).toMatchObject({ key, name, frag });
  // Closeness here means within 0.005 kg, so 0.024 would pass for 0.02.
  expect(unitOf(line).kg).toBeCloseTo(kg);
});

test('a line holds what is left, else packs times the size of a pack', () => {
  const count = (line: Partial<OrderLine>) => piecesOf({ kind: 'item', id: 'grow', ...line }, ACC_SHOP);
  expect(count({ kind: 'drink', id: 'redbud', qty: 2 })).toBe(48);
  expect(count({ kind: 'acc', id: 'lighter', qty: 2 })).toBe(20);
  expect(count({ kind: 'acc', id: 'gone' })).toBe(1);
  // Zero left is an answer, not a missing value; falling back to the packs would give 48 again.
  expect(count({ kind: 'drink', id: 'redbud', qty: 2, left: 0 })).toBe(0);
  expect(count({ qty: 3 })).toBe(3);
});

test('names wrap to three short lines', () => {
  expect(wrap('Młynek aluminiowy 4-częściowy (2 szt.)')).toBe('MŁYNEK\nALUMINIOWY\n4-CZĘŚCIOWY');
  // Two letters and their space fill a width of 3, and G, which would need a fourth line, is
  // dropped.
  expect(wrap('a b c d e f g', 3)).toBe('A B\nC D\nE F');
  expect(wrap('Nadzwyczajnie', 5)).toBe('NADZWYCZAJNIE');
});

test('an id has its colour, also when the sum passes 32 bits', () => {
  // Multiplying by 31 and adding each character code gives 3181587, whose remainder by 360 is the
  // hue 267.
  expect(hashCol('grow')).toBe('hsl(267, 38%, 42%)');
  expect(hashCol('wyciagzalg')).toBe('hsl(56, 38%, 42%)');
});
