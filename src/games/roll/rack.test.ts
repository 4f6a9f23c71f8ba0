/*
 * Checks how showStock hands the stocked kinds out over racks, and that every accessory model fits
 * its place. The helper rack builds a bare group with or without a child named 'disp', stock wraps
 * the counts in a minimal game state, and places reads positions back in whole millimetres. The
 * first test keeps changing one acc object and fills the same racks again, so its steps depend on
 * their order.
 */
import { Box3, Group } from 'three';
import { expect, test } from 'vitest';
import { ACC } from '../../core/acc';
import type { GameState } from '../../core/types';
import type { Movable } from '../../player/types';
import { goodsModel } from './goods';
import { showStock } from './rack';

function rack(display = true) {
  const obj = new Group();
  const disp = new Group();
  disp.name = 'disp';
  if (display) obj.add(disp);
  return { m: { obj } as unknown as Movable, disp };
}
const stock = (acc: Record<string, number>) => ({ inv: { acc, accStart: 1 } }) as unknown as GameState;
const places = ({ disp }: ReturnType<typeof rack>) =>
  disp.children.map(({ position: { x, y, z } }) => [x, y, z].map((v) => Math.round(1000 * v)));

test('nine kinds to a rack, three to a shelf; a rack without a display takes none', () => {
  const [first, none, second, third] = [rack(), rack(false), rack(), rack()];
  const racks = [first.m, none.m, second.m, third.m];
  // Twelve kinds give nine to the first rack and three to the second; the one without a display
  // uses none up.
  const kinds = Object.keys(ACC).slice(0, 12);
  const acc = Object.fromEntries(kinds.map((id) => [id, 3]));
  showStock(stock(acc), racks);
  expect(places(first)).toEqual(
    [63, 613, 1063].flatMap((y) => [
      [-320, y, 20],
      [0, y, 20],
      [320, y, 20],
    ]),
  );
  expect([second, third].map(({ disp }) => disp.children.length)).toEqual([3, 0]);

  // Fewer packs change nothing; without the last one the others move up.
  const before = [...first.disp.children];
  // The list of kinds is the same with one pack as with three, so the models already there are
  // kept.
  acc.papers = 1;
  showStock(stock(acc), racks);
  expect(first.disp.children).toEqual(before);
  acc.papers = 0;
  showStock(stock(acc), racks);
  expect([first, second].map(({ disp }) => disp.children.length)).toEqual([9, 2]);
  showStock(stock({}), racks);
  expect(first.disp.children).toHaveLength(0);
});

test.each(Object.keys(ACC))('%s stands on its shelf, under the next one and beside its neighbours', (id) => {
  const { min, max } = new Box3().setFromObject(goodsModel(id), true);
  expect(min.y).toBeGreaterThanOrEqual(-1e-6);
  expect(min.y).toBeLessThan(0.016);
  // The closest shelves are 1.063 - 0.613 = 0.45 apart.
  expect(max.y).toBeLessThan(0.424);
  expect(max.x - min.x).toBeLessThan(0.32);
});
