import { beforeEach, expect, test } from 'vitest';
import { tentFloor } from '../../core/layout';
import { G } from '../../core/state';
import { jar, openWorld } from '../stuff.fixture';

const w = openWorld();
const { stuff, thing } = w;

beforeEach(() => {
  w.play();
});

const reaches = (a: string, b: string) => {
  const [p, q] = [a, b].map((key) => stuff.carry.footprint(thing(key).obj));
  return (
    Math.min(p.x1, q.x1) - Math.max(p.x0, q.x0) > 0.011 && Math.min(p.z1, q.z1) - Math.max(p.z0, q.z0) > 0.011
  );
};

test('furniture comes back beside what has been put in its place meanwhile', () => {
  G.furn = [{ id: 7, type: 'sofa', p: [1, 0, 1], ry: 0 }];
  stuff.sync();
  stuff.take(thing('f7'));
  G.boxes = [{ id: 8, cat: 'inne', p: [1, 0.002, 1], ry: 0 }];
  stuff.sync();
  stuff.back();
  expect(reaches('f7', 'b8')).toBe(false);
  expect(G.furn[0].p).toEqual(thing('f7').obj.position.toArray());
});

test('but exactly to its place when it stood under a table there, or in a rack', () => {
  G.furn = [
    { id: 6, type: 'table', p: [1, 0, 1], ry: 0 },
    { id: 7, type: 'armchair', p: [1.4, 0, 1], ry: 0 },
    { id: 8, type: 'rack', p: [-1, 0, 1], ry: 0 },
    { id: 9, type: 'case4', p: [-1, 0.5, 1], ry: 0 },
  ];
  stuff.sync();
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
    expect(x1 < at.x0 + 0.02 || x0 > at.x1 - 0.02 || z1 < at.z0 + 0.02 || z0 > at.z1 - 0.02, key).toBe(true);
  }
  expect(reaches('f7', 'b9')).toBe(false);
  const away = (a: string, b: string) => thing(a).obj.position.clone().sub(thing(b).obj.position);
  expect(away('j8', 'f7').x).toBeCloseTo(0.1);
  expect(away('b10', 'b9').y).toBeCloseTo(0.34);
  expect(G.boxes[2].p).toEqual([x + 3, 0.002, z]);
  expect(G.inv.jars[0].at?.p[1]).toBeCloseTo(1.06);
});
