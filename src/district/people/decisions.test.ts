/*
 * Plays out what pedestrians decide: to board or leave a tram, to visit the shop, to flee, or to
 * stay at home in snow. Each test puts people into a phase by hand, fixes the shop's answers
 * through mocks and then calls `updatePeds` in small steps until something changes. Chance takes
 * part in some decisions, so several tests repeat a case or check a bound instead of an exact
 * number.
 */
import { Group } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { TSTOPS } from '../layout';
import { lively } from '../life.fixture';
import type { CarRecord } from '../traffic';
import { ROUTES } from '../traffic/routes';
import { TRACK_Z, tramS } from '../tram/line';
import { createTramMotion, newTram } from '../tram/motion';
import type { PedRecord, TramState } from '../types';

afterEach(() => vi.unstubAllGlobals());

/** Somebody who waits at a tram stop. */
function atStop(k: number) {
  const { site, people, shop } = lively(1);
  // Nobody drops into the shop by chance, which would take them away from the stop.
  shop.sales.enterChance.mockReturnValue(0);
  const tram = { boarding: false, at: -1 } as TramState;
  site.kiez.tram = tram;
  const [p] = site.peds;
  const stop = TSTOPS[k];
  p.o.position.set(stop.x, 0.12, stop.side ? 18.5 : 9.5);
  // With an empty path they have already reached the stop and can only wait.
  Object.assign(p, { phase: 'exit', portal: { n: 'tram', at: 0, tram: stop }, path: [] });
  // Steps of a tenth of a second, for at most `sec` seconds; `done` ends it earlier.
  const run = (sec: number, done = (_: PedRecord) => false) => {
    for (let i = 0; i < 10 * sec && !done(p); i++) people.updatePeds(0.1, 0);
  };
  return { p, tram, stop, run, site };
}

test.each([0, 1])('somebody at stop %i gets on when the tram stands there, not at the other one', (k) => {
  const { p, tram, stop, run } = atStop(k);
  // Boarding, but at the other stop: with k 0 the tram is at 1, and the other way round.
  Object.assign(tram, { boarding: true, at: 1 - k });
  run(5);
  expect([p.phase, p.o.visible]).toEqual(['exit', true]);
  tram.at = k;
  run(12, () => !p.o.visible);
  expect([p.phase, p.o.visible]).toEqual(['hidden', false]);
  // Behind one of its doors
  expect(Math.hypot(p.o.position.x - stop.x - 3.1, p.o.position.z - TRACK_Z)).toBeLessThan(0.2);
});

test('nobody gets on or off in front of a car, and the tram waits for whoever has set out', () => {
  const { p, stop, run, site } = atStop(1);
  const [g, section] = [new Group(), new Group()];
  const tram = Object.assign(newTram(g, [section]), {
    st: 'stop',
    t: 12,
    boarding: true,
    at: 1,
    s: tramS(stop.x),
  });
  site.kiez.tram = tram;
  const { updateKiez } = createTramMotion(site);
  // It drives on the tram's side of that pavement, and is about to pass the door.
  const R = ROUTES[1];
  const car = { g: new Group(), R, s: R.L - 78 - 17, v: 8 } as CarRecord;
  site.kiez.traffic = [car];
  run(5);
  expect([p.boarded, p.o.visible, p.o.position.z < 11]).toEqual([undefined, true, true]);
  // A hidden car no longer counts as traffic, so the way to the door is free.
  car.g.visible = false;
  run(2, () => p.boarded === true);
  // The next update of 0.1 seconds uses up the stop. The doors close to others, yet the tram may
  // not leave while somebody with `boarded` set is still walking to it.
  tram.t = 0.01;
  updateKiez(0.1);
  expect([tram.boarding, tram.st]).toEqual([false, 'stop']);
  run(9, () => !p.o.visible);
  expect(p.phase).toBe('hidden');
  updateKiez(0.1);
  expect(tram.st).toBe('run');
});

test('somebody whom no tram comes for walks on after a minute and a half', () => {
  const { p, run } = atStop(1);
  // Still waiting at 88 seconds and gone by 100 at the latest, which brackets the minute and a
  // half.
  run(88);
  expect(p.phase).toBe('exit');
  run(12, () => p.phase !== 'exit');
  expect([p.phase, p.path.length > 0]).toEqual(['walk', true]);
});

test('who has vanished comes back within 22 seconds, at a tram stop only out of a tram', () => {
  const { site, people } = lively(26);
  const tram = { boarding: false, at: -1 } as TramState;
  site.kiez.tram = tram;
  const back = () => {
    for (const p of site.peds) {
      // Away from the track, so that whoever is found on it afterwards was put there by the
      // return. The wait of 0.01 runs out within the single step of 0.02.
      p.o.position.set(0, 0, 0);
      Object.assign(p, { phase: 'hidden', wait: 0.01, path: [] }).o.visible = false;
    }
    people.updatePeds(0.02, 0);
    expect(site.peds.every((p) => p.o.visible && p.phase === 'arrive' && p.path.length)).toBe(true);
    return site.peds.filter(({ o }) => o.position.z === TRACK_Z).length;
  };
  expect(back()).toBe(0);
  Object.assign(tram, { boarding: true, at: 1 });
  // With half of the chances raised fourfold, a sixth of the crowd gets off here.
  expect(back() + back() + back()).toBeGreaterThan(4);
});

test('a shop that lacks customers gets them from everywhere, eight at a time', () => {
  const { site, people, shop } = lively(26);
  shop.sales.enterChance.mockReturnValue(0);
  const came = (missing: number) => {
    shop.sales.missing.mockReturnValue(missing);
    let most = 0;
    for (let i = 0; i < 1200; i++) {
      people.updatePeds(0.1, 0);
      most = Math.max(most, site.peds.filter(({ toShop }) => toShop).length);
    }
    return [most, shop.sales.newCustomer.mock.calls.length];
  };
  expect(came(2.9)).toEqual([0, 0]);
  // Those on their way count as if they had come.
  expect(came(4)[0]).toBe(2);
  const [most, customers] = came(40);
  // The calls add up over all three runs. More than 9 customers with at most 8 on their way shows
  // that others follow those who have arrived.
  expect([most, customers > 9]).toEqual([8, true]);
});

test('nobody turns round at the next corner to visit the shop again', () => {
  const { site, people, shop } = lively(1);
  shop.sales.enterChance.mockReturnValue(0);
  shop.sales.missing.mockReturnValue(40);
  shop.sales.decide.mockReturnValue({});
  const [p] = site.peds;
  const until = (done: () => boolean) => {
    for (let i = 0; i < 6000 && !done(); i++) people.updatePeds(0.1, 0);
    return done();
  };
  for (let visit = 0; visit < 5; visit++) {
    expect(until(() => p.cust !== undefined)).toBe(true);
    until(() => !p.cust);
    // A new array in `path` marks the next decision. The way that they leave by has to end first,
    // and what follows it must not lead back to the shop.
    const stroll = p.path;
    until(() => p.path !== stroll);
    expect(p.toShop).toBe(false);
  }
});

test('whoever was sent to a shop that has no room for them walks on', () => {
  const { site, people, shop } = lively(12);
  shop.sales.enterChance.mockReturnValue(0);
  shop.sales.missing.mockReturnValue(40);
  shop.state.mockReturnValue({ open: false });
  let came = 0;
  let longest = 0;
  const stands = new Map<object, number>();
  for (let i = 0; i < 3000; i++) {
    const sent = site.peds.filter(({ toShop }) => toShop);
    people.updatePeds(0.1, 0);
    // Whoever loses `toShop` within this step has got there, or given up.
    came += sent.filter(({ toShop }) => !toShop).length;
    for (const p of site.peds) {
      // On foot, but neither moving nor pausing on purpose, and near the entrance: stuck. The
      // seconds start again from 0 as soon as that ends.
      const still = p.phase === 'walk' && !p.mv && p.stop <= 0 && Math.abs(p.o.position.x) < 2;
      stands.set(p, still ? (stands.get(p) ?? 0) + 0.1 : 0);
      longest = Math.max(longest, stands.get(p) ?? 0);
    }
  }
  expect(came).toBeGreaterThan(5);
  expect(longest).toBeLessThan(1);
});

test('whoever was attacked, or saw it, is not sent to the shop next', () => {
  const { site, people, shop } = lively(1);
  shop.sales.enterChance.mockReturnValue(0);
  shop.sales.missing.mockReturnValue(40);
  const [p] = site.peds;
  for (let i = 0; i < 20; i++) {
    // Some are already on their way there.
    for (let t = 0; t < 5 * i; t++) people.updatePeds(0.1, 0);
    people.pedRelease(p, 'bójka');
    people.pedFlee(p, 0, 5);
    const flight = p.path;
    // As long as the path is the same array they are still fleeing; the check after the loop is
    // for the way chosen next.
    while (p.path === flight) {
      expect([Boolean(p.toShop), p.cust]).toEqual([false, undefined]);
      people.updatePeds(0.1, 0);
    }
    expect(Boolean(p.toShop)).toBe(false);
  }
});

test('nobody in shorts is out while snow lies, but whoever it falls on walks home in it', () => {
  const { site, people } = lively(2);
  const [p] = site.peds;
  p.who = { pers: 'luzak', shorts: true };
  const live = () => {
    for (let i = 0; i < 250; i++) people.updatePeds(0.1, 0);
  };
  const out = () => site.peds.map(({ o }) => o.visible);
  people.snowed(0.4);
  expect(out()).toEqual([false, true]);
  // The other one vanishes too and has to be back after 25 seconds, which shows that snow keeps
  // only the one in shorts at home.
  Object.assign(site.peds[1], { phase: 'hidden', wait: 0.1, path: [] }).o.visible = false;
  live();
  expect(out()).toEqual([false, true]);
  people.snowed(0);
  live();
  expect(out()).toEqual([true, true]);
  p.phase = 'walk';
  // Here the cover grows by 0.01 at a time and passes 0.4, the value that made them vanish above
  // when it came at one go. Whoever is out already stays out.
  for (let cover = 0; cover < 0.5; cover += 0.01) people.snowed(cover);
  expect(out()).toEqual([true, true]);
});
