import { BoxGeometry, Group, Mesh, MeshBasicMaterial, Sprite, Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { G } from '../core/state';
import { boxTarget } from '../room/targets';
import { createFixtures } from './fixtures';
import { emptyGame, jar, openWorld } from './stuff.fixture';
import type { Movable } from './types';

const solid = (w: number, h: number, d: number) => {
  const m = new Mesh(new BoxGeometry(w, h, d), new MeshBasicMaterial());
  m.position.y = h / 2;
  return new Group().add(m);
};

const world = openWorld();
const { scene, shelf, stuff } = world;
shelf.add(solid(2.4, 1.9, 0.45));
const storage = boxTarget('storage', shelf, [2.4, 1.9, 0.55], [0, 0.95, 0]);
const [dry, desk, laptop, chair, rug, fan, can, ext] = [
  solid(1.6, 1.9, 0.4),
  solid(1.4, 0.77, 0.7),
  solid(0.34, 0.24, 0.24),
  solid(0.5, 1, 0.5),
  solid(2, 0.004, 1.5),
  solid(0.4, 1.2, 0.4),
  solid(0.3, 0.3, 0.2),
  solid(0.15, 0.5, 0.15),
];
dry.position.set(4, 0, 2);
const drying = boxTarget('drying', dry, [1.7, 1.9, 0.4], [0, 0.95, 0]);
const trim = boxTarget('trim', dry, [0.95, 0.95, 0.7], [-1.25, 0.48, 0.05]);
// Like the room's own: its front turned to the middle, and what belongs to it built in its frame.
desk.position.set(-2.6, 0, 3.45);
desk.rotation.y = Math.PI;
const shop = boxTarget('shop', desk, [1.4, 1.1, 0.8], [0, 0.55, 0]);
const label = new Sprite();
desk.add(label, laptop, chair, rug);
laptop.position.set(0, 0.77, 0.06);
chair.position.set(-0.05, 0, 0.62);
chair.rotation.y = 0.25;
fan.position.set(3.5, 0, 0.7);
can.position.set(2.95, 0, 1.75);
ext.position.set(-1.45, 0, 3.9);
scene.add(dry, desk, fan, can, ext);

const hits = [storage, drying, shop, trim];
const seat = chair.getWorldPosition(new Vector3());
const fixtures = createFixtures({
  W: { shelf, dry, desk, hits, fx: { laptop, chair, rug, fan, can, ext } },
  stuff,
  G: () => G,
  scene,
});

/** What the page does when a game begins. */
function play(state = emptyGame()) {
  world.play(state);
  fixtures.apply();
  stuff.sync();
  return state;
}
beforeEach(() => {
  play();
});

const fixture = (id: string): Movable => {
  const m = fixtures.byId(id);
  if (!m) throw new Error(`There is no ${id}.`);
  return m;
};
const reloaded = () => play(JSON.parse(JSON.stringify(G)));

/** Takes a thing and sets it down on the floor where the player looks. */
function carryTo(id: string, x: number, z: number) {
  expect(stuff.take(fixture(id))).toBe(true);
  world.look([x, 1.6, z + 1.2], [x, 0, z]);
  fixtures.tick();
  expect(stuff.placeHeld()).toBe(true);
  for (const [event, m] of world.asked.splice(0) as [string, Movable][]) fixtures.onCarry(event, m);
}

test('what was built on the desk stands on its own, turned as it was', () => {
  expect(chair.parent).toBe(scene);
  expect(chair.position.distanceTo(seat)).toBeLessThan(1e-6);
  const front = new Vector3(0, 0, 1).applyQuaternion(chair.quaternion);
  expect(Math.atan2(front.x, front.z)).toBeCloseTo(0.25 - Math.PI);
  expect(new Vector3(0, 1, 0).applyQuaternion(chair.quaternion).y).toBeCloseTo(1);
});

test('the shop is in the laptop, and every click target knows its fixture', () => {
  expect(label.parent).toBe(laptop);
  expect(shop.parent).toBeNull();
  expect(hits.map(({ userData, parent }) => [userData.kind, userData.fix, parent])).toEqual([
    ['storage', 'x:shelf', shelf],
    ['drying', 'x:dry', dry],
    ['trim', 'x:dry', dry],
    ['shop', 'x:laptop', laptop],
  ]);
});

test('a fixture comes back to where it was put, and in a new game to where it began', () => {
  expect(G.fixPos).toBeUndefined();
  // The desk can't be lifted with the laptop on it.
  carryTo('x:laptop', -1, -1);
  carryTo('x:desk', 1, -1);
  const { x, z } = desk.position;
  expect([x, z]).toEqual([expect.closeTo(1), expect.closeTo(-1)]);
  const blocked = fixture('x:desk').col?.x0 ?? 0;
  const { fixPos } = reloaded();
  expect(Object.keys(fixPos ?? {})).toEqual(['x:laptop', 'x:desk']);
  for (const [id, { p }] of Object.entries(fixPos ?? {}))
    expect(fixture(id).obj.position.toArray()).toEqual(p);
  expect(fixture('x:desk').col?.x0).toBeCloseTo(blocked, 2);
  play();
  expect(desk.position.toArray()).toEqual([-2.6, 0, 3.45]);
  expect(Math.abs(desk.quaternion.y)).toBeCloseTo(1);
});

test('the jars in its rows ride with the shelf; one that was put there holds it down', () => {
  const stored = jar(1);
  G.inv.jars = [stored];
  stuff.sync();
  const place = () => shelf.worldToLocal(world.thing('j1').obj.getWorldPosition(new Vector3()));
  const before = place();
  expect(stuff.take(fixture('x:shelf'))).toBe(true);
  for (const x of [-1, 0, 1]) {
    world.look([x, 1.6, 2 - x], [x + 0.5, 0, 0.5]);
    fixtures.tick();
    shelf.updateWorldMatrix(true, false);
    expect(place().distanceTo(before)).toBeLessThan(1e-6);
  }
  stuff.back();
  stuff.sync();
  expect(place().distanceTo(before)).toBeLessThan(1e-6);

  stored.at = { p: world.thing('j1').obj.position.toArray(), ry: 0 };
  expect(stuff.take(fixture('x:shelf'))).toBe(false);
  expect(world.last).toBe('Najpierw zdejmij rzeczy, które na tym stoją.');
});

test('what came to rest on its side lies on it again after a load, and stands up when it was set up', () => {
  const up = () => new Vector3(0, 1, 0).applyQuaternion(can.quaternion);
  can.rotation.set(0.3, 1, 1.2);
  const lying = up();
  fixtures.onCarry('place', fixture('x:can'));
  expect(G.fixPos?.['x:can'].q).toHaveLength(4);
  can.rotation.set(0, 0, 0);
  reloaded();
  expect(up().distanceTo(lying)).toBeLessThan(1e-3);
  // A tilt that nobody sees is none.
  can.rotation.set(0.1, 1, 0);
  fixtures.onCarry('place', fixture('x:can'));
  expect(G.fixPos?.['x:can'].q).toBeUndefined();
  reloaded();
  expect(up().y).toBeCloseTo(1);
});

test('what was thrown in the last game does not land in this one', () => {
  const m = fixture('x:laptop');
  const start = laptop.position.clone();
  m.flying = true;
  play();
  laptop.position.set(1, 0.3, 1);
  fixtures.tick();
  expect(laptop.position.x).toBe(1);
  m.flying = false;
  fixtures.onCarry('place', m);
  fixtures.tick();
  expect(G.fixPos).toBeUndefined();
  expect(laptop.position.distanceTo(start)).toBeLessThan(1e-6);
  fixtures.onCarry('place', m);
  expect(G.fixPos).toHaveProperty('x:laptop');
});
