/*
 * Checks that a game survives the way to text and back, that damaged text is refused or mended,
 * and that saving without a store ends in a status line. Most tests send plantedGarden through
 * toText and fromText. Where the game has to run, the result goes to setG first, because stepAll,
 * attachHandlers and save all work on the shared G.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { stepAll } from './clock';
import { host, setHost } from './host';
import { Plant } from './plant';
import { attachHandlers, fromText, save, toText } from './save';
import { G, setG } from './state';
import { newState } from './state/newgame';
import { STRAINS } from './strains';

type Fields = Record<string, unknown>;

/**
 * Copied before any test calls setHost, so that afterEach has the original functions to hand back.
 */
const idle = { ...host };
afterEach(() => setHost(idle));

function plantedGarden() {
  const g = newState(true);
  const spot = g.spots[4];
  const plant = new Plant(structuredClone(STRAINS[0]));
  for (let i = 0; i < 300; i++) plant.step(0.1);
  Object.assign(spot, { pot: 'fabric', soil: 'uni', plant, planted: 1, _warned: true });
  return g;
}

test('a game comes back from its text as it was, without what only the moment needs', () => {
  const g = plantedGarden();
  g._phWarn = true;
  g.spots[4]._nut = true;
  g.spots[4]._icons = [['💧', 'crit', 'Przesuszona, podlej']];
  const text = toText(g);
  // toText sets both to undefined, and JSON.stringify drops such keys; the other underscore fields
  // are kept.
  expect(text).not.toMatch(/_nut|_icons/);

  const back = fromText(text);
  expect(back.spots[4].plant).toBeInstanceOf(Plant);
  const { spots, ...rest } = JSON.parse(text);
  expect(JSON.parse(toText(back))).toMatchObject(rest);
  expect(back.spots.map((s) => s.pot)).toEqual(g.spots.map((s) => s.pot));
  expect(back).toMatchObject({ _phWarn: true, spots: { 4: { _warned: true, planted: 1 } } });
  expect(back.spots[4].plant?.stats().nodes).toBeGreaterThan(10);
});

// A text cut short fails in JSON.parse; '{}' and '[]' parse, but give the loop in fromText no
// spots to go through.
test.each(['', 'null', '{}', '[]', '{"spots":[{"plant":{}}]}', toText(newState()).slice(0, -40)])(
  'a text that is no game is refused (%#)',
  (text) => expect(() => fromText(text)).toThrow(),
);

test('a game that has lost any one of its fields goes on growing, with a balance', () => {
  const text = toText(plantedGarden());
  // A number that is none is written as null.
  for (const lost of [null, undefined])
    for (const part of ['', 'fin', 'inv', 'zones.1', 'spots.4', 'spots.4.feed', 'spots.4.plant']) {
      const record = (g: Fields) => (part ? part.split('.') : []).reduce((r, key) => r[key] as Fields, g);
      for (const key of Object.keys(record(JSON.parse(text)))) {
        // Nothing is left of a game without its pots, and nothing of a plant without its genes or shoots.
        if (['spots', 'seed', 'branches'].includes(key)) continue;
        const g = JSON.parse(text);
        // With undefined the key vanishes when the game is stringified again; with null it stays.
        record(g)[key] = lost;
        setG(fromText(JSON.stringify(g)));
        stepAll(0.1);
        // Read back from text because NaN turns into null there, which makes one check enough for
        // both.
        const { buds, day, fin, spots } = JSON.parse(toText(G));
        expect([buds, day, fin.powerAcc, spots[4].ph], `${part}.${key}`).not.toContain(null);
      }
    }
});

test('loaded plants tell their pot when they are watered', () => {
  setG(fromText(toText(plantedGarden())));
  const spot = G.spots[4];
  // A marker: doWater alone leaves it at 9, and only the hook changes it.
  spot.feed.ec = 9;
  spot.plant?.doWater();
  expect(spot.feed.ec).toBe(9);
  attachHandlers();
  spot.plant?.doWater();
  expect(spot.feed.ec).toBeLessThan(3);
  // Each hook carries its own spot's index, so the neighbour must stay as it was.
  expect(G.spots[5].feed.ec).toBe(0.3);
});

test('without a store the game goes on, and says so', async () => {
  const saveStatus = vi.fn();
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  setHost({ saveStatus });
  setG(newState());
  await save(true);
  await save(true);
  expect(saveStatus.mock.calls).toEqual(Array(2).fill(['zapis niedostępny', false]));
  // The first failure sets `failing`, which silences the second warning but not the status line.
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
});
