import { Bone, Group, Scene, Vector3 } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { mulberry } from '../core/rng';
import { inR, OFF } from './frame';
import { TUNNELS, tunLocal, tunnelLane } from './layout';
import { createSite } from './site';
import type { CarRecord } from './traffic';
import { haltsOf } from './traffic/halts';
import { at, pickRoute, ROUTES, throughTunnels } from './traffic/routes';
import { ZEBRAS } from './traffic/zebras';
import { street as emptyStreet, HALF, isIn, touches } from './traffic.fixture';
import { tramAt, tramDist, tramS } from './tram/line';
import { createTramMotion, newTram } from './tram/motion';
import type { PedRig } from './types';

const chance = vi.hoisted(() => ({ next: (): number => 0 }));
vi.mock('../core/rng', async (original) => ({
  ...(await original<typeof import('../core/rng')>()),
  RNG: () => chance.next(),
}));
beforeEach(() => {
  chance.next = () => 0;
});

const DT = 1 / 30;

/** The same, and time that runs. */
function street(...given: Parameters<typeof emptyStreet>) {
  const it = emptyStreet(...given);
  const run = (seconds: number) => {
    for (let t = 0; t < seconds; t += DT) it.update(DT);
  };
  return { ...it, run };
}

test('routes lead round their bends without a jump, and begin and end out of sight', () => {
  expect(ROUTES.map(({ L }) => Number(L.toFixed(1)))).toEqual([193.8, 199.4, 299.6]);
  const p = { x: 0, z: 0, h: 0 };
  for (const route of throughTunnels(tunnelLane)) {
    let [x, z] = route.pts[0];
    for (let s = 0; s <= route.L; s += 0.5) {
      at(route, s, p);
      expect(Math.hypot(p.x - x, p.z - z)).toBeLessThan(0.501);
      ({ x, z } = p);
    }
    for (const s of [0, route.L]) {
      at(route, s, p);
      expect(tunLocal(p.x, p.z)?.s).toBeGreaterThan(TUNNELS.W.a + TUNNELS.W.R * 1.5);
    }
  }
});

test('of a hundred cars forty take each way through, and twenty go round the block', () => {
  const taken = [0, 0, 0];
  for (let i = 0; i < 100; i++) {
    chance.next = () => (i + 0.5) / 100;
    taken[ROUTES.indexOf(pickRoute())]++;
  }
  expect(taken).toEqual([40, 40, 20]);
});

test('five copies of the parked cars start one after the other, once two models have come', () => {
  const { D, update, cars, run } = street(['a']);
  run(1);
  expect(cars).toHaveLength(0);
  D.carSlots = street(['a', 'b', 'c', 'd']).D.carSlots;
  update(DT);
  expect(cars.map(({ g }) => g.children[0].name)).toEqual(['b', 'd', 'b', 'd', 'b']);
  expect(cars[0].g.children[0].rotation.y).toBe(0);
  expect(D.traffic).toBe(cars);
  const shown = () => cars.filter(({ g }) => g.visible).length;
  expect(shown()).toBe(1);
  for (const n of [2, 3, 4, 5]) {
    run(4);
    expect(shown()).toBe(n - 1);
    run(0.5);
    expect(shown()).toBe(n);
  }
});

test.each([
  ['halts before the player', 0, 'player', 2.6],
  ['halts before a pedestrian', 0.8, 'ped', 2.6],
  ['drives past somebody beside its way', 1.4, 'player', null],
  ['drives past somebody on the pavement', 1.2, 'ped', null],
])('a car %s', (_, aside, who, gap) => {
  const o = new Group();
  const { player, click, cars, run } = street(undefined, { peds: who === 'ped' ? [{ o }] : [] });
  const x = -20;
  const z = 16.1 + aside;
  if (who === 'ped') o.position.set(x, 0, z);
  else player.set(x, 0, z).add(OFF);
  run(15);
  const [car] = cars;
  if (gap === null) {
    expect(car.g.position.x).toBeGreaterThan(x + 5);
    expect(click).not.toHaveBeenCalled();
    return;
  }
  expect(x - car.g.position.x).toBeCloseTo(gap, 1);
  expect(click).toHaveBeenCalledWith(330);
  // Whoever goes away or vanishes is forgotten.
  player.z = -500;
  o.visible = false;
  run(2);
  expect(car.g.position.x).toBeGreaterThan(x);
});

test('a car halts before the head of somebody who lies across the kerb', () => {
  const o = new Group();
  const b = new Bone();
  o.add(b);
  o.position.set(-20, 0.12, 17.6);
  b.position.set(0, 0, -1.4);
  const ped = { o, rig: { Head: { b } } as unknown as PedRig, hurt: {} };
  const { D, cars, run } = street(undefined, { peds: [ped] });
  D.world.position.copy(OFF);
  D.world.add(o);
  run(15);
  expect(-20 - cars[0].g.position.x).toBeCloseTo(2.6, 1);
});

test('no car runs into somebody who stands in or beside its way, in bends neither', () => {
  const { player, cars, update } = street();
  update(DT);
  for (const { g } of cars) g.visible = false;
  const [car] = cars;
  const r = mulberry(3);
  const p = { x: 0, z: 0, h: 0 };
  for (let i = 0; i < 800; i++) {
    const R = ROUTES[i % 3];
    const s = 20 + (R.L - 30) * r();
    at(R, s, p);
    const aside = 4 * (r() - 0.5);
    const [x, z] = [p.x + aside * Math.cos(p.h), p.z - aside * Math.sin(p.h)];
    player.set(x, 0, z).add(OFF);
    Object.assign(car, { R, s: s - 16, v: 8.8, vmax: 8.8 });
    car.g.visible = true;
    for (let t = 0; t < 4 && car.g.visible; t += DT) {
      update(DT);
      // Its bumper may come to rest at somebody's legs.
      if (car.v > 0.5 && isIn(car.g, x, z, HALF.car)) throw new Error(`${x}, ${z} at ${car.v} m/s`);
    }
  }
});

test('whoever waits honks at once, and then every few seconds; never while the game stands still', () => {
  const { player, click, cars, update, run } = street();
  player.set(-20, 0, 16.1).add(OFF);
  run(9);
  const before = click.mock.calls.length;
  const places = cars.map(({ s, wait }) => [s, wait]);
  for (let i = 0; i < 600; i++) update(0);
  expect(click).toHaveBeenCalledTimes(before);
  expect(cars.map(({ s, wait }) => [s, wait])).toEqual(places);
  run(21);
  // The first has waited for a good 20 s, those behind it for less.
  expect(click.mock.calls.length - before).toBeGreaterThanOrEqual(3);
  expect(click.mock.calls.length).toBeLessThanOrEqual(4 * 5);
});

test('where two ways cross, somebody always goes first', () => {
  const { cars, update, run } = street();
  update(DT);
  for (const car of cars) car.wait = 1e9;
  const [a, b] = cars;
  const [, through, round] = ROUTES;
  // Both stand already, one in the bend to the south and one in the lane that it crosses.
  for (let s = 52; s < 62; s += 0.5) {
    for (let x = -20; x < -12; x += 0.5) {
      for (const [car, R, at] of [
        [a, round, s],
        [b, through, through.L - 78 - x],
      ] as const) {
        Object.assign(car, { R, s: at, v: 0, wait: 0 });
        car.g.visible = false;
      }
      run(20);
      const left = [a, b].filter(({ g, v }) => g.visible && v < 0.1).length;
      expect(left, `${s}, ${x}`).toBe(0);
    }
  }
});

test('whoever had to wait before a junction lets those through who drive onto it by then', () => {
  const { cars, update, run } = street();
  update(DT);
  for (const car of cars) car.wait = 1e9;
  const [, through, round] = ROUTES;
  const ways = [
    { out: 195, x: 26 }, // Out of the loop
    { out: 52.3, x: -7 }, // Into it
  ];
  for (const { out, x } of ways)
    for (const order of [
      [0, 1],
      [1, 0],
    ])
      for (let on = -6; on < 10; on += 0.25) {
        const [a, b] = order.map((i) => cars[i]);
        Object.assign(a, { R: round, s: out + on, v: on < 0 ? 5 : 1, vmax: 7, wait: 0 });
        Object.assign(b, { R: through, s: through.L - 78 - x - 0.1, v: 0, vmax: 7, wait: 0 });
        for (const { g } of [a, b]) g.visible = false;
        for (let t = 0; t < 6; t += DT) {
          update(DT);
          if (a.g.visible && b.g.visible) expect(touches(b, a.g, HALF.car), `${x}, ${on}`).toBe(false);
        }
        run(4);
        expect([a.v, b.v].every((v) => v > 3)).toBe(true);
      }
});

/** The streets with a tram; `site.camL` is where the player stands. */
function withTram() {
  const site = createSite({ scene: new Scene() } as never);
  site.camL.set(0, 1.7, 100);
  const g = new Group();
  const sections = [new Group(), new Group()];
  g.add(...sections);
  site.kiez.tram = newTram(g, sections);
  const { updateKiez } = createTramMotion(site);
  const { D, cars, update, player } = street(undefined, { tunnelLane, tramDist, tramCars: sections });
  function step(dt: number) {
    player.copy(site.camL).add(OFF);
    update(dt);
    site.kiez.traffic = D.traffic;
    updateKiez(dt);
  }
  return { site, g, sections, cars, step };
}

test('a car and the tram beside it never wait for one another', () => {
  const { site, cars, step } = withTram();
  step(DT);
  for (const car of cars) car.wait = 1e9;
  const [car] = cars;
  // Out of the loop and into it.
  for (const [from, to] of [
    [195, 212],
    [50, 66],
  ])
    for (let s = from; s < to; s += 0.5)
      for (const dir of [1, -1])
        for (let beside = -12; beside <= 12; beside += 3) {
          const { x, z } = at(ROUTES[2], s, { x: 0, z: 0, h: 0 });
          Object.assign(car, { R: ROUTES[2], s, v: 0, wait: 0 });
          car.g.visible = false;
          const tram = { st: 'run', dir, s: tramS(x + beside), v: 0, stopI: 2 };
          Object.assign(site.kiez.tram ?? {}, tram);
          for (let t = 0; t < 15; t += 0.1) step(0.1);
          const stands = car.v < 0.1 && site.kiez.tram?.v === 0;
          expect(stands, `${x}, ${z}, the tram at ${x + beside}`).toBe(false);
        }
});

test('no car gets in the way of a tram that comes, wherever it starts or comes from', () => {
  const { site, sections, cars, step } = withTram();
  step(DT);
  for (const car of cars) car.wait = 1e9;
  const [car] = cars;
  for (const R of ROUTES)
    for (const { part, line, x, z } of haltsOf(R)) {
      if (part || tunLocal(x, z)) continue;
      let there = tramS(-40);
      while (tramAt(there).distanceTo(new Vector3(x, 0, z)) > tramDist(x, z) + 0.1) there += 0.1;
      for (const [s, v] of [
        [line - 0.1, 0],
        [line - 10, 8],
      ])
        for (const dir of [1, -1])
          for (let far = 20; far < 80; far += 2) {
            Object.assign(site.kiez.tram ?? {}, { st: 'run', dir, s: there - dir * far, v: 11, stopI: 2 });
            // It is seen to move before anybody decides.
            car.g.visible = false;
            car.wait = 1;
            step(DT);
            Object.assign(car, { R, s, v, vmax: 8, wait: 0 });
            for (let t = 0; t < 9; t += DT) {
              step(DT);
              const hit = sections.some((section) => touches(car, section, HALF.tram));
              expect(hit, `${x}, ${z}: ${v} m/s, the tram ${far} m off`).toBe(false);
            }
          }
    }
});

test('in an hour nobody gets stuck, and cars hardly ever touch one another or the tram in the streets', () => {
  chance.next = mulberry(5);
  const { g, sections, cars, step } = withTram();
  const stands = new Map<CarRecord, number>();
  let longest = 0;
  let stood = 0;
  let crashed = 0;
  let brushed = 0;
  for (let t = 0; t < 3600; t += 0.1) {
    step(0.1);
    for (const car of cars) {
      const still = car.g.visible && car.v < 0.05 ? (stands.get(car) ?? 0) + 0.1 : 0;
      stands.set(car, still);
      longest = Math.max(longest, still);
      if (!car.g.visible) continue;
      const byTram = g.visible && sections.some((section) => touches(car, section, HALF.tram));
      const tunnel = tunLocal(car.g.position.x, car.g.position.z);
      if (tunnel) {
        // On the inner side of the bends the tram cuts right through their lane.
        if (byTram && tunnel.o > 0 && tunnel.s < 30) brushed += 0.1;
        continue;
      }
      if (still) stood += 0.1;
      const hit =
        byTram || cars.some((other) => other !== car && other.g.visible && touches(car, other.g, HALF.car));
      if (hit) crashed += 0.1;
    }
  }
  expect(longest).toBeLessThan(40);
  // In the streets they wait for a tram that comes, not for one at its stop.
  expect(stood).toBeLessThan(900);
  expect(crashed).toBeLessThan(3);
  expect(brushed).toBeLessThan(5);
});

test.each([
  ['before the bridge: the queue reaches back to where the loop comes out', 36, 16.1],
  ['where the loop comes out', 24.1, 15.8],
  ['on the track there', 21, 15],
  ['behind a crossing', -17.9, 12],
  ['in the bend behind the bridge', 50.9, 24],
])(
  'a player who stands in the way now and then, %s, locks nothing, and nobody waits in the way of others',
  (_, x, z) => {
    chance.next = mulberry(2);
    const { site, g, sections, cars, step } = withTram();
    const stands = new Map<CarRecord, number>();
    for (let t = 0; t < 3600; t += 0.1) {
      const driving = cars.filter((car) => car.g.visible);
      // Nobody can brake for somebody who falls from the sky.
      const near = driving.some((car) => Math.hypot(car.g.position.x - x, car.g.position.z - z) < 25);
      if (t % 240 > 90) site.camL.set(0, 1.7, 100);
      else if (!near) site.camL.set(x, 1.7, z);
      step(0.1);
      for (const car of driving) {
        const at = car.g.position;
        const fault = (what: string) =>
          new Error(`${what} at ${at.x.toFixed(1)}, ${at.z.toFixed(1)} after ${t.toFixed()} s`);
        const alone = site.camL.z === 100 && car.v < 0.05 ? (stands.get(car) ?? 0) + 0.1 : 0;
        stands.set(car, alone);
        if (alone > 60) throw fault('A car is stuck');
        if (car.v > 0.05 || tunLocal(at.x, at.z)) continue;
        if (ZEBRAS.some((part) => inR(part, at.x, at.z))) throw fault('A car waits on a crossing');
        if (driving.some((other) => other !== car && touches(car, other.g, HALF.car)))
          throw fault('Cars touch');
        if (g.visible && sections.some((section) => touches(car, section, HALF.tram)))
          throw fault('The tram touches a car');
      }
    }
  },
);
