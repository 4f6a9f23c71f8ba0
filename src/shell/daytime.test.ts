import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { GameState } from '../core/types';

/** The module as a page with this address has it. */
async function open(search = '') {
  vi.stubGlobal('location', { search });
  vi.resetModules();
  const state = await import('../core/state');
  state.setG(G);
  return import('./daytime');
}

const at = (hour: number, change: Partial<GameState> = {}) =>
  setG(Object.assign(newState(), { day: 40 + hour / 24, speed: 3 }, change));

let ms = 0;
beforeEach(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => ms);
});
afterEach(() => vi.restoreAllMocks());

test.each([
  ['', undefined, 'ogrod', 'lato'],
  ['', undefined, 'kariera', null],
  ['', 'zima', 'kariera', 'zima'],
  ['?pora=jesien', 'zima', 'kariera', 'jesien'],
  ['?pora=auto', 'zima', 'ogrod', null],
  ['?pora=constructor', 'zima', 'ogrod', 'zima'],
] as const)(
  'with %j in the address and %s in the %s game the season is %s',
  async (search, seasonLock, mode, lock) => {
    at(12, { seasonLock, mode });
    expect((await open(search)).seasonLock()).toBe(lock);
  },
);

test('before there is a game it is a day in summer', async () => {
  setG(null as never);
  const { curSeason, dayFactor } = await open();
  expect([curSeason().month, dayFactor()]).toEqual([6, 1]);
});

test('the light follows the hour slowly in real time, and a fast garden has no nights', async () => {
  at(1);
  const { dayFactor, resetDay } = await open();
  expect(dayFactor()).toBe(0);
  const { G: game } = await import('../core/state');
  game.speed = 4;
  ms += 500;
  expect(dayFactor()).toBeCloseTo(1 - Math.exp(-0.2), 5);
  // A minute in the background counts as a second.
  ms += 60_000;
  expect(dayFactor()).toBeCloseTo(1 - Math.exp(-0.6), 5);
  resetDay();
  expect(dayFactor()).toBe(1);
});

test('the season moves on with the calendar', async () => {
  at(12, { mode: 'kariera', clk: 0 });
  const { curSeason } = await open();
  const { G: game } = await import('../core/state');
  const march = curSeason();
  game.clk += 1e-5;
  expect(curSeason()).toBe(march);
  game.clk = 4;
  expect(curSeason().monthName).toBe('lipiec');
});
