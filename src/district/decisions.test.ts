/*
 * Drives the people of a small site step by step beside a tram set by hand, to see when they
 * board, give up waiting or come back. atStop() sets one person waiting, and its run() moves time
 * on; the last test hides a crowd instead and looks where it reappears.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { TSTOPS } from './layout';
import { lively } from './life.fixture';
import type { PedRecord, TramState } from './types';

afterEach(() => vi.unstubAllGlobals());

/** Somebody who waits at a tram stop. */
function atStop(k: number) {
  const { site, people, shop } = lively(1);
  shop.sales.enterChance.mockReturnValue(0);
  const tram = { boarding: false, at: -1 } as TramState;
  site.kiez.tram = tram;
  const [p] = site.peds;
  const stop = TSTOPS[k];
  p.o.position.set(stop.x, 0.12, stop.side ? 18.5 : 9.5);
  Object.assign(p, { phase: 'exit', portal: { n: 'tram', at: 0, tram: stop }, path: [] });
  // Steps are 0.1 s long, so 5 seconds are 50 updates; `done` ends the run early, as soon as it
  // holds for the person.
  const run = (sec: number, done = (_: PedRecord) => false) => {
    for (let i = 0; i < 10 * sec && !done(p); i++) people.updatePeds(0.1, 0);
  };
  return { p, tram, stop, run, site };
}

test.each([0, 1])('somebody at stop %i gets on when the tram stands there, not at the other one', (k) => {
  const { p, tram, stop, run } = atStop(k);
  Object.assign(tram, { boarding: true, at: 1 - k });
  run(5);
  expect([p.phase, p.o.visible]).toEqual(['exit', true]);
  tram.at = k;
  run(12, () => !p.o.visible);
  expect([p.phase, p.o.visible]).toEqual(['hidden', false]);
  expect(Math.abs(p.o.position.z - (stop.side ? 15.3 : 12.7))).toBeLessThan(0.2);
});

test('somebody whom no tram comes for walks on after a minute and a half', () => {
  const { p, run } = atStop(1);
  run(88);
  expect(p.phase).toBe('exit');
  // Together with the 88 seconds before, this lets the wait end anywhere up to 100.
  run(12, () => p.phase !== 'exit');
  expect([p.phase, p.path.length > 0]).toEqual(['walk', true]);
});

test('who has vanished comes back within 22 seconds, at a tram stop only out of a tram', () => {
  const { site, people } = lively(26);
  const tram = { boarding: false, at: -1 } as TramState;
  site.kiez.tram = tram;
  const back = () => {
    for (const p of site.peds) {
      p.o.position.set(0, 0, 0);
      Object.assign(p, { phase: 'hidden', wait: 0.01, path: [] }).o.visible = false;
    }
    // One step of 0.02 outlasts the wait of 0.01, so everybody has to be back after it.
    people.updatePeds(0.02, 0);
    expect(site.peds.every((p) => p.o.visible && p.phase === 'arrive' && p.path.length)).toBe(true);
    return site.peds.filter(({ o }) => Math.abs(o.position.x - 12) < 4.1 && o.position.z === 12.7).length;
  };
  expect(back()).toBe(0);
  // Three rounds of 26 people make 78 arrivals, a sixth of which is 13, so asking for more than 4
  // leaves room for chance.
  Object.assign(tram, { boarding: true, at: 1 });
  // With half of the chances raised fourfold, a sixth of the crowd gets off here.
  expect(back() + back() + back()).toBeGreaterThan(4);
});
