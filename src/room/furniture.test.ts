/*
 * Checks the catalogue's prices and rows, and how `makeFurniture` picks a builder: its own first,
 * then one from `MODELS`, then a crate. The models are built and measured but never rendered.
 */
import { Box3, BoxGeometry, Mesh, MeshBasicMaterial, Vector3 } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { FURNITURE, furnPrice, MODELS, makeFurniture } from './furniture';

// `MODELS` is one object for the whole module, so a builder left in it would leak into the next
// test.
afterEach(() => {
  for (const type in MODELS) delete MODELS[type];
});

// A display is worth 6 zł for each pack left, and a missing count means a full one: 20 × 6 = 120.
// `toString` makes sure that names inherited from `Object` are not taken for rows.
test.each([
  [{ type: 'cbsdisp', packs: 7 }, 42],
  [{ type: 'cbsdisp', packs: 0 }, 0],
  [{ type: 'cbsdisp' }, 120],
  [{ type: 'sofa' }, 320],
  [{ type: 'gone' }, 0],
  [{ type: 'toString' }, 0],
  [undefined, 0],
])('%o is worth %i zł', (piece, value) => {
  expect(furnPrice(piece)).toBe(value);
});

test('the shop finds a price, a picture and words for every row', () => {
  const rows = Object.values(FURNITURE);
  expect(rows).toHaveLength(27);
  for (const row of rows) {
    expect(row.price).toBeGreaterThan(0);
    expect(row.emoji && row.name && row.note).toBeTruthy();
  }
  expect(rows.filter((row) => row.hidden)).toEqual([FURNITURE.cbsdisp]);
});

// `constructor` exists on every plain object, so a lookup without an own-property check would find
// it.
test.each(['gone', 'constructor'])('a piece of the unknown type "%s" is a crate', (type) => {
  const model = makeFurniture(type);
  const pick = model.children.at(-1) as Mesh;
  expect(pick.name).toBe('pick');
  const box = new Box3().setFromObject(pick);
  expect(box.getSize(new Vector3()).toArray().map(toMillimetres)).toEqual([400, 400, 400]);
  expect(box.getCenter(new Vector3()).toArray().map(toMillimetres)).toEqual([0, 200, 0]);
});

test('other modules give models to their own types only', () => {
  MODELS.chair = vi.fn();
  MODELS.aquarium = vi.fn((model) => {
    model.userData.surfY.push(0.6);
    model.add(new Mesh(new BoxGeometry(1, 0.6, 0.5).translate(0, 0.3, 0), new MeshBasicMaterial()));
  });
  // A built-in type wins over a builder registered under the same name.
  makeFurniture('chair');
  expect(MODELS.chair).not.toHaveBeenCalled();
  const tank = makeFurniture('aquarium');
  expect(tank.userData.surfY).toEqual([0.6]);
  // The added mesh keeps its empty name, and the pick box comes after it.
  expect(tank.children.map((part) => part.name)).toEqual(['', 'pick']);
  // Nobody's list of heights is somebody else's.
  expect(makeFurniture('chair').userData.surfY).toEqual([]);
});

const toMillimetres = (metres: number) => Math.round(1000 * metres);
