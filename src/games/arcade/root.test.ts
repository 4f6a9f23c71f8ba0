/*
 * Drives the root game without a screen: a test builds a seeded game, puts things in its soil and
 * steps it, then reads the state that the steps changed in place. Steps of zero seconds show one
 * effect by itself, because nothing moves, drains or scores by depth. The later tests leave the
 * steering to the autopilot and the idle loop.
 */
import { describe, expect, it, vi } from 'vitest';
import { newRoot, type RootGame, type RootItem, rootAI, rootIdle, rootStart, rootStep } from './root';

const still = { l: false, r: false, fire: false };

/** A game with nothing in the soil but what the test puts there. */
function play(more: Partial<RootGame> = {}) {
  const S = newRoot(31);
  rootStart(S);
  // Has to come after rootStart, which sets spawnY back to 120. With spawnY so far down, the spawn
  // loop does not run.
  return Object.assign(S, { spawnY: 1e9 }, more);
}

function pass(S: RootGame, seconds: number, inp = still) {
  for (let t = 0; t < seconds; t += 1 / 60) rootStep(S, 1 / 60, inp);
}

const at = (S: RootGame, k: RootItem['k'], more: Partial<RootItem> = {}): RootItem => ({
  k,
  x: S.x,
  y: S.depth + 1,
  r: 6,
  ...more,
});

describe('a step of the game', () => {
  it('lets the tip steer within the soil and bounce off a stone', () => {
    const S = play();
    pass(S, 6, { ...still, l: true });
    expect(S.x).toBe(4);
    // The wall stops x but not vx, so this half second first has to cancel about -42 px/s.
    pass(S, 0.5, { ...still, r: true });
    expect(S.vx).toBeGreaterThan(20);
    const before = S.vx;
    S.items = [at(S, 's', { r: 12 })];
    rootStep(S, 0, still);
    expect(S.vx).toBeCloseTo(-0.6 * before);
    expect(S).toMatchObject({ lives: 2, inv: 1.6, items: [{ k: 's' }] });
    // Protected for a while, so the same stone does not hit again.
    pass(S, 0.2);
    expect(S.lives).toBe(2);
  });

  it('gives water and points for what is collected, up to a full tank', () => {
    const S = play({ en: 95 });
    S.items = [at(S, 'w')];
    const heard = vi.fn();
    rootStep(S, 0, still, heard);
    expect(S).toMatchObject({ en: 100, score: 25, items: [] });
    S.en = 50;
    S.items = [at(S, 'n')];
    rootStep(S, 0, still, heard);
    expect(S).toMatchObject({ en: 58, score: 175 });
    expect(heard.mock.calls.flat()).toEqual(['drop', 'gem']);
  });

  it('draws drops in with the root hairs, when there is water for them', () => {
    const S = play({ en: 14 });
    S.items = [at(S, 'w', { x: S.x + 40 }), at(S, 'w', { x: S.x - 80 })];
    rootStep(S, 0, { ...still, fire: true });
    expect(S.pulse).toBe(0);
    S.en = 40;
    rootStep(S, 0, { ...still, fire: true });
    rootStep(S, 0, { ...still, fire: true });
    // 40 - 12: the second press falls within the 0.45 s of the first pulse and costs nothing.
    expect(S.en).toBe(28);
    pass(S, 0.8);
    expect(S.items).toHaveLength(1);
    expect(S.score).toBeGreaterThan(25);
  });

  it('costs a life when the water runs out, and ends with the last one', () => {
    const S = play();
    // The drain starts at 3.2 a second and grows with the depth, so about 98 of the 100 is gone by
    // now.
    pass(S, 29);
    expect(S.lives).toBe(3);
    pass(S, 3);
    expect(S.lives).toBe(2);
    pass(S, 60);
    expect(S.mode).toBe('over');
    expect(S.score % 1).toBe(0);
  });

  it('grows the same soil from the same seed, and forgets what has scrolled away', () => {
    const grown = () => {
      const S = newRoot(62);
      rootStart(S);
      rootStep(S, 0.05, still);
      return S.items.map(({ k, x, y }) => [k, x, y]);
    };
    expect(grown()[0][2]).toBe(120);
    expect(grown()).toEqual(grown());
    const S = newRoot(62);
    rootStart(S);
    for (let i = 0; i < 60; i++) {
      // Keeps the game from ending, since a finished one no longer grows.
      S.lives = 3;
      pass(S, 1);
    }
    expect(S.items.length).toBeLessThan(25);
    expect(S.trail).toHaveLength(140);
    expect(S.trail.at(-1)?.y).toBeGreaterThan(S.depth - 5);
  });
});

it('plays better than a root that nobody steers', () => {
  const drops = (steer: boolean) => {
    let sum = 0;
    for (let seed = 1; seed <= 20; seed++) {
      const S = newRoot(seed);
      rootStart(S);
      // The autopilot may draw from S.r as well, so one seed need not give both runs the same
      // soil.
      while (S.mode === 'play') rootStep(S, 1 / 30, steer ? rootAI(S, 0.9) : still);
      sum += S.score;
    }
    return sum / 20;
  };
  expect(drops(true)).toBeGreaterThan(2 * drops(false));
});

it('shows title, demo, best players and rules in turn while nobody plays', () => {
  const S = newRoot(1);
  // A copy, because rootIdle writes the keys into it and `still` is shared.
  const inp = { ...still };
  const seen: string[] = [];
  for (let t = 0; t < 80; t += 0.05) {
    rootIdle(S, 0.05, inp, () => 0.5);
    const page =
      S.demo && S.mode === 'play' ? 'demo' : `${S.mode}${S.at % 18 < 7 ? 1 : S.at % 18 < 13 ? 2 : 3}`;
    if (seen.at(-1) !== page) seen.push(page);
    if (S.mode === 'play') expect(S.t).toBeLessThan(28.1);
  }
  // The demo starts at 6 s of the round and hands back at 7, where the second page begins. At the
  // latest the next demo comes at about 6 + 28 + 11 + 6 = 51 s, well within the 80.
  expect(seen.slice(0, 6)).toEqual(['attract1', 'demo', 'attract2', 'attract3', 'attract1', 'demo']);
});
