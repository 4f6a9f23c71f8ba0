import { beforeEach, describe, expect, test } from 'vitest';
import { applyEnv, autoLampY, envFor, lightsOn, phLock } from './env';
import { begin, put } from './garden.fixture';
import { sow } from './plant.fixture';
import { G } from './state';

beforeEach(() => {
  begin();
  // The first pot stands 0.3 m from the lamp, in x and in z.
  put(0, sow()).top = 0.1;
});

const zone = () => G.zones[1];

describe('the light of an LED of 150 W', () => {
  test.each([
    { tent: false, lampY: 1.7, ppfd: 91, burn: 0 },
    { tent: true, lampY: 1.7, ppfd: 177, burn: 0 },
    { tent: false, lampY: 0.74, ppfd: 216, burn: 0 },
    { tent: true, lampY: 0.74, ppfd: 247, burn: 0 },
    { tent: false, lampY: 0.5, ppfd: 314, burn: 0.28 },
  ])('at $lampY m, tent $tent', ({ tent, lampY, ppfd, burn }) => {
    Object.assign(zone(), { lampY, gad: { tent } });
    const env = envFor(0);
    expect(env.ppfd).toBe(ppfd);
    expect(env.burn).toBeCloseTo(burn, 2);
    const heat = tent ? 150 / 150 : 150 / 900;
    expect(env.temp).toBeCloseTo(zone().temp + heat + 4 * (env.burn ?? 0), 1);
  });

  test('draws the plant towards the lamp, and only while it burns', () => {
    expect(envFor(0)).toMatchObject({
      lampDX: expect.closeTo(0.3),
      lampDZ: expect.closeTo(0.3),
      lampH: 1.46,
    });
    zone().dim = 0;
    expect(envFor(0)).toMatchObject({ ppfd: 15, lampDX: 0, lampDZ: 0, lampH: 0 });
  });
});

test('the lamp follows the highest plant of its zone, within the room that there is', () => {
  expect(autoLampY(1)).toBeCloseTo(0.74);
  expect(autoLampY(2)).toBeCloseTo(0.3 + 0.15 + 0.22);
  put(3, sow()).top = 3;
  expect(autoLampY(1)).toBe(2.5);
  zone().gad.tent = true;
  expect(autoLampY(1)).toBe(1.9);
});

test.each([
  [6.85, 0],
  [5.95, 0],
  [7.4, 0.611],
  [5.5, 0.5],
  [9, 0.85],
])('pH %d locks away %d of the feed', (ph, lock) => {
  expect(phLock(ph)).toBeCloseTo(lock, 3);
  Object.assign(G.spots[0], { ph, feed: { ec: 1, pk: 1, cm: 0 } });
  const fresh = 0.55;
  expect(envFor(0).ec).toBeCloseTo((1 + fresh) * (1 - 0.7 * lock), 2);
  expect(envFor(0).pk).toBeCloseTo(1 - 0.5 * lock, 2);
});

test.each([
  [{}, 55, 23.2],
  [{ tent: true }, 59, 24],
  [{ tent: true, carbon: true }, 55, 23.4],
  [{ tent: true, carbon: true, dehum: true }, 43, 23.4],
  [{ carbon: true, dehum: true }, 43, 23.2],
])('the air with %o', (gad, rh, temp) => {
  zone().gad = gad;
  expect(envFor(0)).toMatchObject({ rh, temp });
});

test.each([
  { soil: 'uni', day: 29, feed: 0, cm: 1 },
  { soil: 'uni', day: 30, feed: 0, cm: 0 },
  { soil: 'cheap', day: 1, feed: 0, cm: 0 },
  { soil: 'cheap', day: 60, feed: 0.5, cm: 1 },
])('calcium in $soil at day $day with $feed ml fed', ({ soil, day, feed, cm }) => {
  put(0, sow(), { soil, feed: { ec: 1, pk: 0, cm: feed } }).day = day;
  expect(envFor(0).cm).toBe(cm);
});

test('pot, soil and equipment set how the pot dries', () => {
  Object.assign(G.spots[0], { pot: 'fabric', soil: 'light' });
  zone().gad = { drip: true, scrog: true };
  applyEnv(0);
  expect(G.spots[0].plant?.env).toMatchObject({ dry: 1.2 * 1.15, wetK: 0.6 * 0.6, auto: true, scrog: 0.3 });
});

test.each([
  [5.9, 18, false],
  [6, 18, true],
  [23.9, 18, true],
  [0.1, 18, false],
  [0.1, 20, true],
  [5.9, 24, true],
])('at %d h a garden burns its lamps for %d hours: %s', (hour, photo, lit) => {
  G.day = 3 + hour / 24;
  expect(lightsOn({ ...zone(), photo })).toBe(lit);
  G.mode = 'kariera';
  expect(lightsOn({ ...zone(), photo })).toBe(true);
});
