/*
 * Follows a lamp out of its carton into the hands, up into a zone's slot, down again and into the
 * storage or the pocket. The record moves between `G.boxes`, `G.looseLamps`, the zone's `lamps`
 * and `G.inv.lamps`, and the tests check that it leaves one place as it enters the next.
 */
import { beforeEach, expect, test } from 'vitest';
import { G } from '../../core/state';
import { openWorld } from '../stuff.fixture';

const w = openWorld();
const { stuff, thing } = w;
/** In the middle of the room before the three places; the slots hang at 1.7 m over z −3.15. */
const EYE: [number, number, number] = [-1.2, 1.6, -1];
const lampsOf = (zone: number) => G.zones[zone].lamps;

beforeEach(() => {
  const g = w.play();
  for (const zone of g.zones.slice(1)) zone.lamps = [null];
  g.boxes = [{ id: 20, cat: 'lampa', lamp: 'qb', p: [0, 0, 2], ry: 0 }];
  // Played a second time so that the world is built from the changed zones and carton.
  w.play(g);
});

test('a lamp goes out of its carton into the hands, up, down and into the storage', () => {
  expect(stuff.boxKey(thing('b20'))).toBe(true);
  expect([stuff.held?.type, G.boxes]).toEqual(['lamp', []]);
  expect(G.looseLamps).toMatchObject([{ type: 'qb', p: [0, 0, 2] }]);

  w.look(EYE, [-1.2, 1.7, -3.15]);
  expect(stuff.placeHeld()).toBe(true);
  expect([lampsOf(2), G.looseLamps, stuff.held]).toEqual([['qb'], [], null]);
  expect(w.last).toBe(
    '💡 Zamontowano Quantum Board 300 W: Miejsce 2. Wysokość i moc ustawisz w panelu strefy.',
  );

  const seen = stuff.look();
  expect(seen?.type).toBe('mounted');
  // Forgets earlier saves; only those made while the lamp is taken down are counted below.
  w.saves.length = 0;
  expect(stuff.take(seen)).toBe(true);
  expect([lampsOf(2), stuff.held?.type]).toEqual([[null], 'lamp']);
  // Whatever was saved on the way has the lamp, in one place or in the other.
  for (const text of w.saves) {
    const saved = JSON.parse(text);
    expect(saved.looseLamps.length + saved.zones[2].lamps.filter(Boolean).length).toBe(1);
  }

  const spare = G.inv.lamps.qb ?? 0;
  stuff.back();
  expect([G.inv.lamps.qb, G.looseLamps, stuff.held]).toEqual([spare + 1, [], null]);
});

test('the place of a lamp out of a carton that lay on its side is the ground', () => {
  const side = Math.SQRT1_2;
  // A quarter turn about x: the origin lies at 0.3, yet the carton's lowest point is under 0.2,
  // and that is the height the lamp must get.
  Object.assign(G.boxes[0], { p: [0, 0.3, 2], q: [side, 0, 0, side] });
  stuff.sync();
  const { y0 } = stuff.carry.footprint(thing('b20').obj);
  expect(y0).toBeLessThan(0.2);
  stuff.boxKey(thing('b20'));
  expect(G.looseLamps?.[0].p[1]).toBeCloseTo(y0);
});

test.each([
  ['35° to the side', [-1.2, 1.6, -1], [0.3, 1.6, -3.15]],
  ['three metres away', [-1.2, 1.6, -0.1], [-1.2, 1.7, -3.15]],
  ['right at the eyes', [-1.2, 1.6, -3.1], [-1.2, 1.7, -3.15]],
] as const)('a slot %s is not offered', (_, from, at) => {
  // With lamps in the neighbouring places, neither of them can be picked instead of place 2.
  for (const zone of [1, 3]) G.zones[zone].lamps = ['cheap'];
  stuff.boxKey(thing('b20'));
  w.look([...from], [...at]);
  stuff.placeHeld();
  expect(lampsOf(2)).toEqual([null]);
});

test('a lamp out of the pocket frees its slot', () => {
  stuff.boxKey(thing('b20'));
  const key = stuff.held?.id ?? '';
  stuff.select(3);
  expect(G.hot?.[3]).toBe(key);
  stuff.select(3);
  w.look(EYE, [-1.2, 1.7, -3.15]);
  stuff.placeHeld();
  // `mount` removes the record without going through `placed`, where a pocketed thing gives up its
  // slot, so the key has to be gone by the end of this update.
  stuff.update();
  expect([lampsOf(2), G.hot?.[3]]).toEqual([['qb'], null]);
});
