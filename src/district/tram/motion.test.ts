/*
 * Drives the tram's motion in small steps on a bare site and checks its timetable, what it halts
 * for and how its sections lie on the track. Each test gets a fresh site and tram. It either lets
 * the run unfold or writes a state straight into the tram, puts the player, a car or a person in
 * the way, and then steps the update until something holds or a time is over.
 */
import { Group, Scene, Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { mulberry } from '../../core/rng';
import { groundL } from '../ground';
import { TRAM_CORNER, TSTOPS } from '../layout';
import { somebody } from '../people.fixture';
import { createSite, type Site } from '../site';
import type { CarRecord } from '../traffic';
import { ZEBRAS } from '../traffic/zebras';
import { HALF, isIn } from '../traffic.fixture';
import type { TramState } from '../types';
import { tramAt, tramDist, tramS } from './line';
import { createTramMotion, newTram, tramComes } from './motion';

let site: Site;
let tram: TramState;
let update: (dt: number) => void;

beforeEach(() => {
  site = createSite({ scene: new Scene() } as never);
  site.camL.set(0, 1.7, 40);
  tram = newTram(new Group(), [new Group(), new Group()]);
  site.kiez.tram = tram;
  update = createTramMotion(site).updateKiez;
});

const DT = 1 / 30;
/** Runs until the condition holds; fails after so many seconds. */
function until(done: () => boolean, seconds = 120) {
  // Simulated seconds, which the tests also use as a measurement. The condition is looked at
  // before each step, so one that holds already gives 0 and moves nothing.
  let t = 0;
  for (; !done(); t += DT) {
    if (t > seconds) throw new Error(`still ${tram.st} at ${tram.s.toFixed(1)}, ${tram.v.toFixed(2)} m/s`);
    update(DT);
  }
  return t;
}

test('each run serves both stops and ends in the other tunnel', () => {
  const served: number[] = [];
  for (let runs = 0; runs < 3; runs++) {
    expect(until(() => tram.st === 'run', 33)).toBeGreaterThan(runs ? 17.9 : 4.9);
    for (let i = 0; i < 2; i++) {
      until(() => tram.boarding);
      served.push(tram.at);
      const stop = TSTOPS.find((s) => s.k === tram.at);
      expect(tram.x).toBeCloseTo(stop?.x ?? Number.NaN, 5);
      expect(until(() => !tram.boarding)).toBeCloseTo(12, 0);
      expect(tram.at).toBe(-1);
    }
    until(() => tram.st === 'away');
    expect(tram.g.visible).toBe(false);
  }
  // Each run goes back the way the last one came, so the order of the two stops flips every time.
  expect(served).toEqual([1, 0, 0, 1, 1, 0]);
});

test('paused, nothing moves', () => {
  until(() => tram.st === 'run');
  until(() => tram.v > 9);
  const before = { ...tram };
  for (let i = 0; i < 50; i++) update(0);
  expect(tram).toEqual(before);
});

/** On the main street at full speed, far from its next stop, going east. */
function eastbound() {
  // Both s and x are set, because a condition on x is looked at before the first step.
  Object.assign(tram, { st: 'run', dir: 1, s: tramS(-15), x: -15, v: 11, stopI: 2 });
}

test('halts before somebody on the track and goes on when the way is free', () => {
  eastbound();
  site.camL.set(20, 1.7, 14.5);
  until(() => tram.v === 0, 10);
  // The nose is 12.8 m ahead of the tram's middle: with the middle at x = 3.2 it would be at 16,
  // which leaves 4 m to the player at 20.
  const nose = tramS(20) - tram.s - 12.8;
  expect(nose).toBeGreaterThan(1.5);
  expect(nose).toBeLessThan(6);
  for (let i = 0; i < 300; i++) update(DT);
  expect(tram.v).toBeLessThan(0.1);
  site.camL.set(20, 1.7, 10);
  for (let i = 0; i < 30; i++) update(DT);
  expect(tram.v).toBeGreaterThan(1.4);
});

test('halts before a car that reaches into its way, not for one in the lane beside it', () => {
  const car = new Group();
  site.kiez.traffic = [{ g: car } as CarRecord];
  car.position.set(20, 0, 16.1);
  car.rotation.y = Math.PI / 2;
  eastbound();
  until(() => tram.x > 21, 10);
  expect(tram.v).toBeCloseTo(11);
  eastbound();
  // Its middle is still in the other lane.
  car.position.set(20, 0, 11.3);
  // Turned across the street, the car reaches from its middle at z 11.3 towards the track at z 14.
  // In the first half it lay along its lane, and the tram passed at full speed.
  car.rotation.y = 0;
  until(() => tram.v === 0, 10);
  expect(tram.x + 12.8).toBeLessThan(18.2);
  car.visible = false;
  until(() => tram.v > 3, 5);
});

test('leaves its stop though somebody leans against it, but not with somebody before its nose', () => {
  const stop = TSTOPS[1];
  const leave = (x: number, z: number) => {
    Object.assign(tram, { st: 'stop', dir: 1, s: tramS(stop.x), v: 0, stopI: 1, t: 0 });
    site.camL.set(x, 1.7, z);
    for (let t = 0; t < 4; t += DT) update(DT);
    return tram.v > 3;
  };
  for (let along = -12; along <= 12.5; along += 0.5)
    for (const side of [-1.42, 1.42, 1.7])
      expect(leave(stop.x + along, 14 + side), `${along}, ${side}`).toBe(true);
  // 13.4 m from the middle is 0.6 m before the nose, while the places above end at 12.5 and so lie
  // beside the body.
  for (const side of [-1.5, -0.8, 0, 1.2]) expect(leave(stop.x + 13.4, 14 + side), `${side}`).toBe(false);
});

test('somebody on the far bank in line with it holds the tram, but not from beyond the bridge', () => {
  // The bend takes nearly 16 m, so 20 m after its start the tram already heads north at x = 53,
  // with the player some 19 m before its nose.
  Object.assign(tram, { st: 'run', dir: 1, s: tramS(43) + 20, v: 5, stopI: 2 });
  site.camL.set(53.5, 1.7, 60);
  until(() => tram.v === 0, 3);
  site.camL.z = -10;
  until(() => tram.v > 5, 5);
});

test('halts for whoever walks over the stripes, and people at the kerb see it coming', () => {
  const [, stripes] = ZEBRAS;
  eastbound();
  expect(tramComes(tram, stripes)).toBe(true);
  const p = somebody(13, 16.5, { over: stripes });
  site.peds.push(p);
  until(() => tram.v === 0, 10);
  expect(tram.x + 12.8).toBeLessThan(stripes[0]);
  // The person stays where they are. Clearing `over` alone lets the tram go on, so that is what
  // held it.
  p.over = undefined;
  until(() => tram.x > 40, 20);
  expect(tramComes(tram, stripes)).toBe(false);
  // At its stop it covers one crossing and ends right before another.
  Object.assign(tram, { st: 'stop', s: tramS(-21) });
  expect([ZEBRAS[0], ZEBRAS[2]].map((part) => tramComes(tram, part))).toEqual([true, false]);
});

test('its sections follow the track, and sweep neither over pavements nor over people at the corner', () => {
  const side = new Vector3();
  for (let s = tramS(20); s < tramS(43) + 45; s += 0.5) {
    Object.assign(tram, { st: 'stop', t: 99, s });
    // A step of no time only places the sections for the given s, so each pose is checked by
    // itself.
    update(0);
    for (const car of tram.cars) {
      expect(tramDist(car.position.x, car.position.z)).toBeLessThan(1.6);
      for (let along = -6.3; along <= 6.3; along += 0.7) {
        for (const wall of [-1.05, 1.05]) {
          // Takes a point of the section's outline, in its own frame, through its turn and
          // position into the district.
          side.set(wall, 0, along).applyEuler(car.rotation).add(car.position);
          expect(groundL(side.x, side.z), `${side.x}, ${side.z}`).toBe(0);
          const { way } = TRAM_CORNER;
          expect(Math.hypot(side.x - way.x, side.z - way.z)).toBeGreaterThan(0.4);
        }
      }
    }
  }
  const [first, second] = tram.cars;
  // In the last pose both sections have left the bend. There they stand in line, and their middles
  // are a full 13 m apart.
  expect(first.position.distanceTo(second.position)).toBeCloseTo(13);
});

test('touches nobody who stands on or beside its track, in the bend neither', () => {
  const r = mulberry(3);
  for (let i = 0; i < 1500; i++) {
    const dir = r() < 0.5 ? 1 : -1;
    // Also as far into the tunnels as one may walk.
    const s = tramS(-62) + 173 * r();
    const [at, on] = [tramAt(s), tramAt(s + 0.5)];
    const aside = 8 * (r() - 0.5);
    // The two points are half a metre apart, so their difference turned by a right angle is a
    // sideways step of 0.5 m. Times `aside`, from -4 to 4, it puts the player up to 2 m off the
    // track: 3 gives 1.5 m.
    site.camL.set(at.x + aside * (on.z - at.z), 1.7, at.z - aside * (on.x - at.x));
    // Starts 42 m before the player in either direction, which leaves about 29 m from the nose to
    // brake from full speed.
    Object.assign(tram, { st: 'run', dir, s: s - 42 * dir, v: 11, stopI: 2 });
    for (let t = 0; t < 8 && tram.st === 'run'; t += DT) {
      update(DT);
      const { x, z } = site.camL;
      // A tram at 0.5 m/s or less may touch the player; only a faster one counts as running into
      // them.
      if (tram.v > 0.5 && tram.cars.some((car) => isIn(car, x, z, HALF.tram))) throw new Error(`${x}, ${z}`);
    }
  }
});
