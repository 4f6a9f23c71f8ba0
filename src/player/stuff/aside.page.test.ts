/*
 * Checks who gives way when a thing returns to a place that was filled meanwhile, and when
 * `makeWay` clears a piece of floor. The tests write records into `G`, call `sync` to get things
 * for them, act through `stuff`, and then compare footprints seen from above, positions and
 * records. The world is shared, so walls and things added by hand are taken out again by the test
 * that added them.
 */
import { BoxGeometry, Group, Mesh } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { tentFloor } from '../../core/layout';
import { G } from '../../core/state';
import type { XYZ } from '../../core/types';
import { jar, openWorld } from '../stuff.fixture';
import type { Movable } from '../types';

const w = openWorld();
const { stuff, thing } = w;

beforeEach(() => {
  w.play();
});

/**
 * Height is ignored: a jar on a table meets the table. Overlaps up to 0.011 pass as touching.
 */
const meet = (a: Movable, b: Movable) => {
  const [p, q] = [a, b].map(({ obj }) => stuff.carry.footprint(obj));
  return (
    Math.min(p.x1, q.x1) - Math.max(p.x0, q.x0) > 0.011 && Math.min(p.z1, q.z1) - Math.max(p.z0, q.z0) > 0.011
  );
};
const reaches = (a: string, b: string) => meet(thing(a), thing(b));

test('furniture comes back beside what has been put in its place meanwhile', () => {
  G.furn = [{ id: 7, type: 'sofa', p: [1, 0, 1], ry: 0 }];
  stuff.sync();
  stuff.take(thing('f7'));
  const stack = [0.002, 0.344].map((y, i) => ({ id: 8 + i, cat: 'inne', p: [1, y, 1] as XYZ, ry: 0 }));
  // The records are a copy, so that `stack` still holds the old values if `back` moves the
  // cartons.
  G.boxes = structuredClone(stack);
  stuff.sync();
  stuff.back();
  expect(reaches('f7', 'b8')).toBe(false);
  // The record must follow the thing to its new place, or the next `sync` would work from the old
  // one.
  expect(G.furn[0].p).toEqual(thing('f7').obj.position.toArray());
  expect(G.boxes).toEqual(stack);
});

test('and to its place when it fits nowhere else: then the other things make way', () => {
  G.furn = [{ id: 7, type: 'sofa', p: [1, 0, 1], ry: 0 }];
  stuff.sync();
  const { x0, x1, z0, z1 } = stuff.carry.footprint(thing('f7').obj);
  stuff.take(thing('f7'));
  G.boxes = [{ id: 8, cat: 'inne', p: [1, 0.002, 1], ry: 0 }];
  stuff.sync();
  // There is a strip before it, wide enough for the carton.
  const far = { x0: -9, x1: 9, z0: -9, z1: 9 };
  // Four walls enclose the sofa's footprint and leave 0.5 free only on the side of greater z. The
  // sofa cannot stand beside its place, but the carton can be moved into the strip.
  w.walls.push({ ...far, x1: x0 }, { ...far, x0: x1 }, { ...far, z1: z0 }, { ...far, z0: z1 + 0.5 });
  stuff.back();
  // Emptied before the expectations, so that a failing one cannot leave the walls standing.
  w.walls.length = 0;
  expect(thing('f7').obj.position.toArray()).toEqual([1, 0, 1]);
  expect(reaches('f7', 'b8')).toBe(false);
});

/** As the drying rack with its table is: much longer to one side of its origin. */
function longRack(ry: number): Movable {
  // The box is 2.6 long with its middle at -0.42, so it runs from -1.72 to 0.88 along x. Code that
  // takes the origin for the middle would misjudge the room it needs.
  const rack = new Group().add(new Mesh(new BoxGeometry(2.6, 1.9, 0.7).translate(-0.42, 0.95, 0.05)));
  rack.rotation.y = ry;
  w.scene.add(rack);
  rack.updateMatrixWorld(true);
  // The rack has no record in `G`; it exists only as a registered thing, and the type `fix` marks
  // it as equipment of the room.
  return Object.assign(stuff.carry.registerMovable(rack, { kind: 'furniture' }), { type: 'fix' });
}

test.each([0, 0.6, 1.57, 3.14, -1.57])('whatever its shape, and turned by %f', (ry) => {
  const rack = longRack(ry);
  const { x0, x1, z0, z1 } = stuff.carry.footprint(rack.obj);
  expect(stuff.take(rack)).toBe(true);
  // One thing stands in its place, and others all around, one of them small and in nobody's way.
  const can = w.equipment(x0 - 0.3, 0, (z0 + z1) / 2);
  G.boxes = [{ id: 8, cat: 'inne', p: [x1 - 0.3, 0.002, z0 + 0.3], ry: 0 }];
  G.furn = [
    { id: 6, type: 'stool', p: [x1 + 0.5, 0, 0], ry: 0 },
    { id: 7, type: 'stool', p: [0, 0, z1 + 0.5], ry: 0 },
  ];
  stuff.sync();
  w.look([0, 1.6, 3], [0, 0, 0]);
  stuff.back();
  const met = [can, ...['b8', 'f6', 'f7'].map(thing)].filter((m) => meet(m, rack));
  // Taken out before the expectation, so that they are gone for the next angle even if it fails.
  for (const m of [rack, can]) stuff.carry.unregister(m);
  expect(met.map(({ id }) => id)).toEqual([]);
});

test('but exactly to its place when it stood under a table there, or in a rack', () => {
  G.furn = [
    { id: 6, type: 'table', p: [1, 0, 1], ry: 0 },
    { id: 7, type: 'armchair', p: [1.4, 0, 1], ry: 0 },
    { id: 8, type: 'rack', p: [-1, 0, 1], ry: 0 },
    { id: 9, type: 'case4', p: [-1, 0.5, 1], ry: 0 },
  ];
  stuff.sync();
  // Makes sure that the armchair really overlaps the table in plan. Without that, its return to
  // the same spot would prove nothing.
  expect(reaches('f6', 'f7')).toBe(true);
  for (const [key, place] of [
    ['f7', [1.4, 0, 1]],
    ['f9', [-1, 0.5, 1]],
  ] as const) {
    stuff.take(thing(key));
    stuff.back();
    expect(thing(key).obj.position.toArray()).toEqual(place);
  }
});

test('a tent finds its place empty, and what stood on furniture there still does', () => {
  const at = tentFloor(2);
  const [x, z] = [(at.x0 + at.x1) / 2, (at.z0 + at.z1) / 2];
  G.furn = [{ id: 7, type: 'hightable', p: [x, 0, z], ry: 0 }];
  G.inv.jars = [jar(8, { at: { p: [x + 0.1, 1.06, z], ry: 0 } })];
  G.boxes = [
    { id: 9, cat: 'inne', p: [x + 0.5, 0.002, z], ry: 0 },
    { id: 10, cat: 'inne', p: [x + 0.5, 0.342, z], ry: 0 },
    { id: 11, cat: 'inne', p: [x + 3, 0.002, z], ry: 0 },
  ];
  stuff.sync();
  w.look([x, 1.6, z + 2], [x, 0, z]);
  stuff.makeWay(at);
  for (const key of ['f7', 'j8', 'b9', 'b10']) {
    const { x0, x1, z0, z1 } = stuff.carry.footprint(thing(key).obj);
    // Clear of the floor means beyond one of its four sides, with 0.02 of tolerance.
    expect(x1 < at.x0 + 0.02 || x0 > at.x1 - 0.02 || z1 < at.z0 + 0.02 || z0 > at.z1 - 0.02, key).toBe(true);
  }
  expect(reaches('f7', 'b9')).toBe(false);
  const away = (a: string, b: string) => thing(a).obj.position.clone().sub(thing(b).obj.position);
  // What stands on something moves by the same distance as its support: the jar keeps its 0.1
  // sideways, the upper carton its 0.34 above the lower.
  expect(away('j8', 'f7').x).toBeCloseTo(0.1);
  expect(away('b10', 'b9').y).toBeCloseTo(0.34);
  expect(G.boxes[2].p).toEqual([x + 3, 0.002, z]);
  expect(G.inv.jars[0].at?.p[1]).toBeCloseTo(1.06);
});

test('a stack on a table goes with it, also where it reaches out, and what lies upside down stays so', () => {
  const at = tentFloor(2);
  const z = (at.z0 + at.z1) / 2;
  G.furn = [{ id: 7, type: 'table', p: [at.x1, 0, z], ry: 0 }];
  stuff.sync();
  const { y1 } = stuff.carry.footprint(thing('f7').obj);
  // The first two cartons have their middle outside the cleared floor, 0.3 past its edge, and move
  // only because the table under them does. Their height comes from the table's measured top,
  // which is why the table is synced first.
  G.boxes = [
    { id: 8, cat: 'inne', p: [at.x1 + 0.3, y1, z], ry: 0 },
    { id: 9, cat: 'inne', p: [at.x1 + 0.3, y1 + 0.34, z], ry: 0 },
    { id: 10, cat: 'inne', p: [at.x0 + 0.4, 0.34, z], ry: 0, q: [1, 0, 0, 0] },
  ];
  stuff.sync();
  const above = thing('b9').obj.position.clone().sub(thing('f7').obj.position);
  w.look([at.x1, 1.6, z + 2], [at.x1, 0, z]);
  stuff.makeWay(at);
  expect(thing('b9').obj.position.clone().sub(thing('f7').obj.position).distanceTo(above)).toBeLessThan(
    0.002,
  );
  const { x0, x1, z0, z1, y0 } = stuff.carry.footprint(thing('b10').obj);
  expect(x1 < at.x0 + 0.02 || x0 > at.x1 - 0.02 || z1 < at.z0 + 0.02 || z0 > at.z1 - 0.02).toBe(true);
  // Lying on the ground is judged by the lowest point, since the origin of an overturned carton is
  // at its top.
  expect([y0, G.boxes[2].q]).toEqual([expect.closeTo(0), [1, 0, 0, 0]]);
  expect(reaches('f7', 'b10')).toBe(false);
});
