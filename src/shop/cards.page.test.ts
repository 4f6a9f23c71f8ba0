/*
 * Tests the shared card meshes by what the scene gets from them: the children of `root`, the calls
 * of `paint` and what a ray hits. All tests use one `cards` object, so each begins by showing an
 * empty list, which removes the meshes left by the test before.
 */
import {
  Box3,
  Group,
  Matrix4,
  type Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  Raycaster,
  Vector3,
} from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { type Card, createCards } from './cards';

/** On the hall's side of the wall. */
const HALL = 6;
const root = new Group();
const cards = createCards(
  {
    name: 'card',
    shape: new PlaneGeometry(0.1, 0.1),
    width: 8,
    height: 8,
    material: (map) => new MeshStandardMaterial({ map }),
  },
  root,
);
const paint = vi.fn();
const card = (id: number, text = ''): Card => ({
  id,
  text,
  place: new Matrix4().setPosition(id, 0, HALL),
  paint,
});
const many = (n: number) => Array.from({ length: n }, (_, id) => card(id));

// What is drawn is decided by where a mesh stands.
test('no mesh has cards on both sides of the wall to the grow room', () => {
  const at = (z: number) => new Matrix4().setPosition(1, 0, z);
  cards.show([card(1), card(2), { ...card(3), place: at(3) }]);
  expect(root.children.map((o) => o.position.z)).toEqual([HALL, 3]);
  // Card 2 changes sides and takes a free place on the sheet that card 3 leaves in the same call;
  // sheets are settled only afterwards, so that one survives.
  cards.show([card(1), { ...card(2), place: at(3.5) }]);
  // The mesh stays where it is.
  expect(root.children.map((o) => o.position.z)).toEqual([HALL, 3]);
});

/**
 * Nothing renders here, so the ray relies on the world matrix updated when a sheet is added.
 */
function hitAt(x: number) {
  const ray = new Raycaster(new Vector3(x, 0, HALL + 1), new Vector3(0, 0, -1));
  const [hit] = ray.intersectObjects(cards.meshes());
  return hit && cards.hit(hit);
}

beforeEach(() => {
  cards.show([]);
  paint.mockClear();
});

test('sixteen cards are one mesh; what was there is not painted again', () => {
  cards.show(many(16));
  expect([root.children.length, paint.mock.calls.length]).toEqual([1, 16]);
  cards.show(many(17));
  expect([root.children.length, paint.mock.calls.length]).toEqual([2, 17]);
  // Card 17's sheet goes, card 3 keeps its print, and only the new text is painted: 17 + 1.
  cards.show([card(3), card(5, 'dearer')]);
  expect([root.children.length, paint.mock.calls.length]).toEqual([1, 18]);
  cards.show([]);
  expect(root.children).toEqual([]);
});

test('a ray finds whose card it hits, and nothing where cards have been', () => {
  cards.show(many(20));
  expect([hitAt(0), hitAt(7), hitAt(18), hitAt(7.5)]).toEqual([0, 7, 18, undefined]);
  cards.show(many(20).filter(({ id }) => id > 6 && id < 9));
  expect([hitAt(0), hitAt(7), hitAt(18)]).toEqual([undefined, 7, undefined]);
  const box = new Box3().setFromObject(root.children[0] as Mesh);
  // Cards 7 and 8 reach 0.05 past their centres; emptied places shrink into card 7 and add
  // nothing.
  expect([box.min.x, box.max.x]).toEqual([expect.closeTo(6.95), expect.closeTo(8.05)]);
});

test('a card that has moved is found where it is now', () => {
  cards.show([card(1)]);
  cards.show([{ ...card(1), place: new Matrix4().setPosition(4, 0, HALL) }]);
  expect([hitAt(1), hitAt(4)]).toEqual([undefined, 1]);
  expect(paint).toHaveBeenCalledOnce();
});
