/*
 * Drops, throws and kicks things in a test world and checks where they end up and what breaks.
 * `beforeEach` opens a new world in `w`, so nothing carries over between tests. A test sets up
 * walls, boards and heights, adds its things, makes them loose through `w.loose.add` or the
 * player's feet, and lets time pass with `w.run`. The outcome is read from `w.rested`, `w.broken`
 * and the poses of the things.
 */
import { Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { openPhysics, type TestPhysics } from '../phys.fixture';
import { createKicks } from './kicks';

let w: TestPhysics;
beforeEach(async () => {
  w = await openPhysics();
});

const CARTON: [number, number, number] = [0.46, 0.34, 0.38];
const JAR: [number, number, number] = [0.106, 0.172, 0.106];
const jar = (at: [number, number, number], frag = 4.2) =>
  w.thing(JAR, at, { type: 'jar', round: true, kg: 0.6, frag });

test('a carton tips off an edge, flies, and lies on the floor', () => {
  w.surface(0, 0, 1.4, 0.7, 0.77);
  // The board ends at x = 0.7 and the carton's middle is at 0.85, so its weight is beyond the edge
  // though part of it still rests on the board.
  const m = w.thing(CARTON, [0.85, 0.772, 0], { type: 'box', kg: 3 });
  expect(w.cols).toHaveLength(1);
  w.loose.add(m);
  w.run(0.2);
  expect(m.flying).toBe(true);
  // A flying thing has no collider among those of the room; it gets one again where it comes to
  // rest.
  expect(w.cols).toHaveLength(0);
  expect(w.rested).toEqual([]);
  w.run(3);
  expect(w.rested).toEqual([m]);
  expect(m.flying).toBe(false);
  expect(w.cols).toHaveLength(1);
  expect(m.obj.position.x).toBeGreaterThan(0.7);
  const { y0, y1 } = w.carry.footprint(m.obj);
  expect(y0).toBeCloseTo(0, 2);
  // On whichever side the carton lands, it is at most 0.46 m high; more would mean that it leans
  // on something.
  expect(y1).toBeLessThan(0.5);
  expect(w.heard.length).toBeGreaterThan(0);
  expect(w.loose.idle).toBe(true);
});

test('what is set on the edge of a board does not hang by its far end from the wall behind it', () => {
  w.walls.push({ x0: -3, x1: 3, z0: -0.3, z1: -0.1 });
  w.surface(0, 0.03, 2, 0.26, 0.75);
  // It reaches from z = -0.2 to 0.6, so its far end starts 0.1 m inside the wall, while its middle
  // is beyond the board's edge at 0.16. With friction on the wall it could stay wedged there.
  const flat = w.thing([0.58, 0.016, 0.8], [0, 0.752, 0.2], { type: 'box', kg: 0.5 });
  w.loose.add(flat);
  w.run(3);
  expect(flat.obj.position.y).toBeLessThan(0.1);
});

// Without drag, a fall from 0.76 m ends at about 3.9 m/s and one from 1.13 m at about 4.7 m/s; the
// jar's `frag` of 4.2 lies between them.
test.each([
  ['a table', 0.76, false],
  ['the third board', 1.13, true],
])('a jar that falls off %s', (_, y, breaks) => {
  const m = jar([0, y, 0]);
  w.loose.add(m);
  w.run(4);
  expect(w.broken.length === 1).toBe(breaks);
  // A broken jar must not be reported as rested too.
  expect(w.rested).toEqual(breaks ? [] : [m]);
});

test('a jar breaks on the wall that it is thrown at, where it was', () => {
  w.walls.push({ x0: -5, x1: 5, z0: 3, z1: 3.2 });
  const m = jar([0, 1.3, 0]);
  w.loose.add(m, { v: new Vector3(0, 0.5, 8) });
  w.run(1);
  const [{ v, wreck }] = w.broken;
  expect(v).toBeGreaterThan(7.5);
  expect(v).toBeLessThan(8.5);
  // The thing itself is somewhere else by then.
  expect(wreck?.at.z).toBeGreaterThan(2.7);
  // The jar needs about 0.37 s to the wall and sinks from 1.3 m to roughly 0.8 m on the way, so a
  // wreck near the floor would have been taken too late.
  expect(wreck?.at.y).toBeGreaterThan(0.7);
  // The pieces fly back from the wall, so this is the velocity after the impact, whereas `v` above
  // is the speed of the blow.
  expect(wreck?.v.z).toBeLessThan(-1);
  expect(w.carry.movables.size).toBe(0);
});

test('a jar that skids over the floor does not break', () => {
  const m = jar([0, 0.02, 0]);
  // 7 m/s is well above the jar's `frag`, but it runs along the floor: only speed into a surface
  // may count as a blow.
  w.loose.add(m, { v: new Vector3(7, 0, 0) });
  w.run(5);
  expect(w.broken).toEqual([]);
  expect(w.rested).toEqual([m]);
});

test('glass that is struck breaks as well', () => {
  // The jar is never made loose itself; it stands in the way of the carton and has to break all
  // the same.
  const m = jar([0, 0.002, 0], 3);
  const carton = w.thing(CARTON, [-2, 0.01, 0], { type: 'box', kg: 5 });
  w.loose.add(carton, { v: new Vector3(7, 0.5, 0) });
  w.run(1);
  expect(w.broken.map((b) => b.m)).toEqual([m]);
});

test('what is thrown flies over a bench, and a wall stops it', () => {
  // `y1` ends this wall at 0.6 m. Without it the wall would reach up to the sky and stop the first
  // throw as well.
  w.walls.push({ x0: -1, x1: 1, z0: 0.8, z1: 1.5, y1: 0.6 });
  const over = w.thing([0.06, 0.12, 0.06], [0, 1.3, 0], { round: true, kg: 0.35 });
  w.loose.add(over, { v: new Vector3(0, 1, 5) });
  w.run(4);
  expect(over.obj.position.z).toBeGreaterThan(1.5);
  // Thrown at its side, it stays before it.
  const under = w.thing([0.06, 0.12, 0.06], [0, 0.4, 0], { round: true, kg: 0.35 });
  w.loose.add(under, { v: new Vector3(0, 0, 5) });
  w.run(4);
  expect(under.obj.position.z).toBeLessThan(0.8);
});

test.each([
  ['on a counter', 1.05],
  ['on the lower board of open shelves', 0.72],
])('a thing let go %s stays there', (_, y) => {
  w.walls.push({ x0: -1, x1: 1, z0: -0.3, z1: 0.3 });
  w.surface(0, 0, 1.9, 0.55, y);
  // The second board makes these open shelves: the wall must end at the lower one, or the jar
  // would start inside it.
  if (y < 1) w.surface(0, 0, 1.9, 0.55, 1.22);
  const m = jar([0.3, y + 0.1, 0.1]);
  w.loose.add(m);
  w.run(2);
  expect(w.rested).toEqual([m]);
  const [x, height, z] = m.obj.position.toArray();
  // A jar that starts within something solid is pushed out sideways, which this centimetre would
  // reveal.
  expect(Math.hypot(x - 0.3, z - 0.1)).toBeLessThan(0.01);
  expect(height).toBeCloseTo(y, 2);
});

test('nothing flies through a ceiling', () => {
  w.heights.ceiling = () => 2.7;
  const m = jar([0, 1.5, 0], 0);
  w.loose.add(m, { v: new Vector3(0.2, 9, 0) });
  let top = 0;
  w.run(2, () => {
    top = Math.max(top, m.obj.position.y);
  });
  // Unhindered, 9 m/s would carry the jar about 4 m up. The lower limit shows that it did get near
  // the ceiling.
  expect(top).toBeGreaterThan(2.3);
  expect(top).toBeLessThan(2.7);
});

test('what stands around keeps its exact place, and is no matter of the physics', () => {
  const near = [jar([0.12, 0.002, 0]), jar([-0.118, 0.002, 0.03]), jar([0.1, 0.002, 0.2])];
  const before = near.map(({ obj }) => obj.position.toArray());
  const m = w.thing([0.05, 0.05, 0.05], [0, 0.3, 0], { kg: 0.05 });
  w.loose.add(m);
  w.run(3);
  expect(w.rested).toEqual([m]);
  // Compared exactly, not nearly: a jar that took part in the simulation could settle by a
  // fraction of a millimetre.
  expect(near.map(({ obj }) => obj.position.toArray())).toEqual(before);
});

test('a thing that is taken or removed is let go of', () => {
  const [taken, gone, moved] = [0, 1, 2].map((x) => w.thing(JAR, [x, 1.5, 0]));
  for (const m of [taken, gone, moved]) w.loose.add(m);
  // All three must be in the air already when they are held, unregistered or put elsewhere.
  w.run(0.1);
  w.carry.hold(taken);
  w.carry.unregister(gone);
  w.carry.restorePose(moved.id, [2, 0, 3], 0);
  w.run(2);
  expect(w.loose.idle).toBe(true);
  expect(w.rested).toEqual([]);
  expect([taken, gone, moved].map(({ flying }) => flying)).toEqual([false, false, false]);
  // The restored pose has to stand; a body that was still followed would overwrite it.
  expect(moved.obj.position.toArray()).toEqual([2, 0, 3]);
});

test('a thing that fell out of the world comes back to the player', () => {
  w.heights.ground = () => -1000;
  w.player.set(4, 0, 4);
  // The only floor lies around the player, from 3 to 5 m along both axes, so the thing at the
  // origin falls past it.
  w.surface(4, 4, 2, 2, 0, { floor: true });
  const m = w.thing(JAR, [0, 0, 0]);
  w.loose.add(m);
  w.run(5);
  expect(w.rested).toEqual([m]);
  expect(m.obj.position.distanceTo(w.player)).toBeLessThan(0.6);
});

// The player's feet

function walk(speed: number, from: number, to: number) {
  const kicks = createKicks(w.ctx, w.loose.add);
  w.player.set(0, 0, from);
  w.run(3.5, () => {
    // The player walks towards -z and stops at `to`. At 4.2 m/s the way from 2 to 0.46 takes about
    // 0.37 s; the rest of the 3.5 s lets things come to rest.
    w.player.z = Math.max(to, w.player.z - speed / 60);
    kicks(1 / 60);
    // Some browsers give two frames the same time.
    kicks(0);
  });
}

function stack() {
  // Cartons 0.34 m high are set 0.342 m apart, which leaves 2 mm between them, and each is shifted
  // by 2 cm.
  const all = [0, 1, 2].map((k) => w.thing(CARTON, [0.02 * k, 0.002 + 0.342 * k, 0], { type: 'box', kg: 3 }));
  return all;
}

test('whoever runs into a stack of cartons kicks it over', () => {
  const cartons = stack();
  walk(4.2, 2, 0.46);
  // Sets, because the order in which the cartons come to rest doesn't matter.
  expect(new Set(w.rested)).toEqual(new Set(cartons));
  // The topmost one lies on the floor, or on one that does.
  expect(cartons[2].obj.position.y).toBeLessThan(0.6);
  expect(cartons[2].obj.position.z).toBeLessThan(-0.5);
});

test.each([
  ['20 frames a second', [50]],
  ['60', [16.7]],
  ['144', [6.94]],
  ['240', [4.17]],
  ['short and long ones in turn', [4, 28]],
  ['a late one now and then', [16, 16, 16, 100]],
  ['two of the same time', [0, 33.3]],
])('a carton that one runs into flies as fast with %s', (_, frames) => {
  const carton = w.thing(CARTON, [0, 0.002, 0], { type: 'box', kg: 3 });
  const speeds: number[] = [];
  // Only the launch speed is noted here; the carton is not made loose and stays where it is.
  const kicks = createKicks(w.ctx, (_m, { v = new Vector3() }) => speeds.push(v.length()));
  w.player.set(0, 0, 2.5);
  // The feet touch things before the player walks on, as far as the carton lets them.
  for (let i = 0, time = 0; time < 1.5 && !speeds.length; i++) {
    const dt = frames[i % frames.length] / 1000;
    kicks(dt);
    const z = w.player.z - 4.2 * dt;
    // A step that would come too close is left out whole, so with long frames the player halts
    // further away: 100 ms are 0.42 m. The kick must not depend on that.
    if (z > (carton.col?.z1 ?? 0) + 0.26) w.player.z = z;
    time += dt;
  }
  // Exactly one kick is expected, within 0.05 m/s of the same speed for every frame pattern.
  expect(speeds).toEqual([expect.closeTo(3.43, 1)]);
});

test('whoever walks into it does not, but kicks what is small', () => {
  const cartons = stack();
  const can = w.thing([0.06, 0.12, 0.06], [0, 0.002, 1], { round: true, kg: 0.35 });
  walk(2, 2, 0.46);
  expect(w.rested).toEqual([can]);
  expect(can.obj.position.z).toBeLessThan(0.95);
  expect(cartons[0].obj.position.toArray()).toEqual([0, 0.002, 0]);
});

test('what stands on a board is out of reach of the feet', () => {
  // The walk is a fast one and leads right past the can, so only its height of 0.13 m keeps it
  // from being kicked.
  w.thing([0.06, 0.12, 0.06], [0, 0.13, 1], { round: true, kg: 0.35 });
  walk(4, 2, 0.46);
  expect(w.rested).toEqual([]);
  expect(w.loose.idle).toBe(true);
});
