/*
 * Checks the item tables against each other and the lookup `itemInfo`, so that a new row can't
 * break the shop unnoticed.
 */
import { expect, test } from 'vitest';
import { GADGETS, itemInfo, SHOP_ITEMS, SOILS } from './items';

test.each([
  ['grow', 'ml', 'Nawozy'],
  ['neem', 'szt.', 'Środki ochrony'],
  ['phdown', 'ml', 'Akcesoria'],
  ['wire', 'szt.', 'Akcesoria'],
])('%s is listed in %s under %s', (id, unit, cat) => {
  expect(itemInfo(id)).toMatchObject({ unit, cat });
});

// `constructor` exists on every plain object, so it passes only because the lookup asks for own
// keys.
test.each(['tent', 'plastic', 'nothing', 'constructor'])('%s is no consumable', (id) => {
  expect(itemInfo(id)).toBeNull();
});

test('callers may change what they get', () => {
  const info = itemInfo('neem');
  // Changes the returned object; the second lookup must still find the table's name.
  if (info) info.name = 'changed';
  expect(itemInfo('neem')?.name).toBe('Olej neem');
});

test('every shop line sells a known consumable, by its own unit', () => {
  expect(SHOP_ITEMS).toHaveLength(18);
  for (const line of SHOP_ITEMS) {
    expect(itemInfo(line.id)?.unit, line.id).toBe(line.ml ? 'ml' : 'szt.');
    // Exactly one of `ml` and `n` has to be set, as `give` picks the stock by it.
    expect(Boolean(line.ml) !== Boolean(line.n), line.id).toBe(true);
  }
});

test('only the doser needs another gadget, and only super soil comes in twos', () => {
  expect(Object.keys(GADGETS).filter((key) => GADGETS[key].needs)).toEqual(['doser']);
  expect(GADGETS.doser.needs).toBe('drip');
  expect(Object.values(SOILS).map((soil) => soil.pack)).toEqual([3, 3, 3, 2]);
});
