// The physics with the real things, their records and what is drawn.
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { G } from '../core/state';
import { createPhys, type PhysApi } from './phys';
import { emptyGame, jar, openWorld, type TestWorld } from './stuff.fixture';

let w: TestWorld;
let phys: PhysApi;

beforeAll(() => {
  w = openWorld();
  const { stuff } = w;
  phys = createPhys({
    scene: w.scene,
    camera: w.camera,
    carry: stuff.carry,
    walls: () => w.walls,
    hitWall: () => false,
    groundY: () => 0,
    ceilingY: () => 2.7,
    playerPos: () => ({ ...w.camera.position, y: 0 }),
    sfx: { glass: () => {}, thud: () => {} },
    toast: (text) => w.said.push(text),
    isThrowable: stuff.throwable,
    kgOf: stuff.kgOf,
    fragileOf: stuff.fragOf,
    onRest: stuff.landed,
    onBreak: stuff.broke,
    setDown: stuff.settle,
  });
});

beforeEach(() => {
  const g = emptyGame();
  g.inv.jars.push(jar(1, { at: { p: [0, 0.002, 0], ry: 0 } }));
  g.furn.push({ id: 2, type: 'sofa', p: [2, 0, 2], ry: 0 });
  w.play(g);
  w.look([0, 1.62, 2], [0, 1.4, -4]);
});

function wait(seconds: number) {
  for (let time = 0; time < seconds; time += 0.05) {
    w.stuff.update();
    phys.step(0.05);
  }
}

const hold = (key: string) => w.stuff.carry.hold(w.thing(key));

// The engine is not there yet in the first test.

test('until the engine has come things are set down and stay in the hands', () => {
  hold('j1');
  phys.startCharge();
  expect(phys.charging).toBe(false);
  expect(phys.drop()).toBe(false);
  expect(w.stuff.held).toBe(w.thing('j1'));
  const m = w.stuff.carry.release();
  if (!m) throw new Error('The hands are empty.');
  m.obj.position.set(0, 1, 0);
  phys.settle(m);
  expect(m.obj.position.y).toBeCloseTo(0, 2);
});

test('a jar thrown at the wall is lost with its buds', async () => {
  await phys.load();
  w.walls.push({ x0: -5, x1: 5, z0: -2.2, z1: -2 });
  hold('j1');
  phys.startCharge();
  expect(phys.charging).toBe(true);
  wait(1);
  phys.releaseCharge();
  expect(phys.charging).toBe(false);
  expect(w.stuff.held).toBeNull();
  expect(w.thing('j1').flying).toBe(true);
  wait(1);
  w.walls.length = 0;
  expect(G.inv.jars).toEqual([]);
  expect(w.last).toContain('Stłuczony słoik');
  const seen = () => {
    let n = 0;
    w.scene.traverse((o) => {
      if ('isInstancedMesh' in o && o.visible && o.parent?.userData.everywhere) n++;
    });
    return n;
  };
  // Shards and buds, for a while.
  expect(seen()).toBe(2);
  wait(40);
  expect(seen()).toBe(0);
});

test('what is set down while the arm draws back stands where it was to stand', () => {
  hold('j1');
  w.look([0, 1.62, 2], [0, 0, 0.8]);
  phys.startCharge();
  wait(0.3);
  expect(w.thing('j1').obj.position.y).toBeGreaterThan(0.8);
  expect(w.stuff.placeHeld()).toBe(true);
  phys.releaseCharge();
  wait(0.1);
  expect(G.inv.jars[0].at).toEqual({ p: [0, 0.002, 0.8], ry: 0 });
  expect(phys.charging).toBe(false);
});

test('a dropped jar lands before the player, unbroken, and that is saved', () => {
  hold('j1');
  expect(phys.drop()).toBe(true);
  wait(4);
  const { at } = G.inv.jars[0];
  expect(at?.p[1]).toBeLessThan(0.1);
  expect(at?.p[2]).toBeGreaterThan(0.8);
  expect(at?.p[2]).toBeLessThan(2);
  expect(w.thing('j1').flying).toBe(false);
});

test('what is too heavy stays in the hands, and the player is told', () => {
  w.stuff.carry.pick(w.thing('f2'));
  phys.startCharge();
  expect(phys.charging).toBe(false);
  expect(w.last).toBe('Za ciężkie do rzucenia: postaw to (E).');
  expect(phys.drop()).toBe(false);
  w.stuff.back();
});

test('a folded carton thrown onto the waste-paper bin ends in it', () => {
  const g = emptyGame();
  g.furn.push({ id: 3, type: 'papbin', p: [0, 0, 0], ry: 0 });
  g.boxes.push({ id: 4, cat: 'inne', folded: true, p: [1, 0, 1] });
  w.play(g);
  const m = w.thing('b4');
  m.obj.position.set(0, 0.9, 0);
  w.scene.updateMatrixWorld();
  phys.settle(m);
  wait(4);
  expect(G.boxes).toEqual([]);
});

test('furniture that has lost its hold takes its glass down with it', () => {
  const g = emptyGame();
  g.furn.push({ id: 3, type: 'case4', p: [0, 0.3, 0], ry: 0 });
  g.inv.jars.push(jar(4, { at: { p: [0, 0.34, 0], ry: 0 } }));
  w.play(g);
  phys.settle(w.thing('f3'));
  wait(2);
  expect([G.furn[0].p, G.furn[0].q]).toEqual([[0, 0, 0], undefined]);
  expect(G.inv.jars[0].at).toEqual({ p: [0, expect.closeTo(0.04), 0], ry: 0 });
});

test('a new game takes nothing over that is in the air', () => {
  hold('j1');
  phys.drop();
  wait(0.1);
  const g = emptyGame();
  g.inv.jars.push(jar(1, { at: { p: [1, 0.002, 1], ry: 0 } }));
  w.play(g);
  wait(3);
  expect(w.thing('j1').obj.position.toArray()).toEqual([1, 0.002, 1]);
  expect(G.inv.jars[0].at?.p).toEqual([1, 0.002, 1]);
});

test('with everything at rest a frame costs next to nothing', () => {
  const g = emptyGame();
  for (let i = 0; i < 200; i++) {
    g.inv.jars.push(jar(100 + i, { at: { p: [(i % 20) / 5, 0.002, Math.floor(i / 20) / 5], ry: 0 } }));
  }
  w.play(g);
  phys.step(0.016);
  let fastest = Number.POSITIVE_INFINITY;
  for (let k = 0; k < 50; k++) {
    const start = performance.now();
    for (let i = 0; i < 100; i++) phys.step(0.016);
    fastest = Math.min(fastest, (performance.now() - start) / 100);
  }
  expect(fastest).toBeLessThan(0.02);
});
