import { Object3D, Scene, Vector3 } from 'three';
import { expect, test, vi } from 'vitest';
import type { Random } from '../../core/rng';
import { G, setG } from '../../core/state';
import { newState } from '../../core/state/newgame';
import type { Furniture } from '../../player/types';
import { countOf, lanesOf } from './lanes';
import { createVendingSales } from './sales';

const cooler = (...lanes: [id: string | null, n: number][]): Furniture => {
  const rec = { id: 1, type: 'drinkcooler', vend: { lanes: lanes.map(([id, n]) => ({ id, n })) } };
  return { id: 'f1', type: 'furn', obj: new Object3D(), opt: {}, col: null, home: null, surface: null, rec };
};

/** Draws in this order, then the last one for ever. */
const draws = (...list: number[]): Random => {
  let k = 0;
  return () => list[Math.min(k++, list.length - 1)];
};

function open(machines: Furniture[], random: Random = () => 0) {
  setG(newState());
  const flights = { launchIn: vi.fn(), launchOut: vi.fn(), update() {}, any: false, coming: () => 0 };
  const inWorld = () => true;
  const sales = createVendingSales({
    G: () => G,
    random,
    inWorld,
    flights,
    inHall: () => machines,
    markDirty() {},
  });
  return { ...sales, flights };
}

test.each<[string, number[], number, number, string | null]>([
  ['wants none', [0.46], 100, 10, null],
  ['likes the energy drink best', [0.45, 0.5, 0.5], 100, 10, 'redbud'],
  ['takes what is affordable', [0, 0.5, 0.5], 9, 10, 'bongacola'],
  ['has no money', [0, 0, 0], 6, 10, null],
  ['refuses the usual price one time in five', [0, 0.5, 0.19], 100, 10, null],
  ['and takes it otherwise', [0, 0.5, 0.21], 100, 10, 'redbud'],
  ['never pays 1.6 times as much', [0, 0.5, 0.999], 100, 16, null],
  ['never minds a low price', [0, 0.5, 0], 100, 8.5, 'redbud'],
])('a student %s', (_, list, left, price, id) => {
  const { pick } = open([cooler(['bongacola', 1], ['redbud', 2])], draws(...list));
  G.drinkPrice = { redbud: price };
  expect(pick('student', left)?.id ?? null).toBe(id);
});

test('a can is sold from the lane that has the fewest, in any machine', () => {
  const [a, b] = [
    cooler(['redbud', 3], ['redbud', 2]),
    cooler(['konopton', 1], ['redbud', 1], ['redbud', 1]),
  ];
  const { takeOne, shownIds, flights } = open([a, b]);
  expect(shownIds()).toEqual(['redbud', 'konopton']);
  const left = () => [a, b].map(({ rec }) => countOf(rec, 'redbud'));
  takeOne('redbud');
  expect(left()).toEqual([5, 1]);
  expect(b.rec.vend?.lanes[1]).toEqual({ id: null, n: 0 });
  expect(flights.launchOut).toHaveBeenCalledWith(b, 1, 'redbud');
  for (let k = 0; k < 6; k++) expect(takeOne('redbud')).toBe(true);
  expect(takeOne('redbud')).toBe(false);
  expect(G.drinkSold).toEqual({ redbud: 7 });
});

test('the stock-keeper brings what a machine has least of, up to three quarters', () => {
  const full = (n: number) => cooler(...Array(n / 3).fill(['redbud', 3]));
  const [m, over] = [full(90), cooler(...Array(30).fill(['redbud', 3]), ['redbud', 1])];
  lanesOf(over.rec)[0].n = 4;
  const { staffNeed } = open([over, m]);
  expect(staffNeed()).toBeNull();
  G.inv.drinks = { redbud: 5, konopton: 0 };
  expect(staffNeed()).toEqual({ m, id: 'redbud' });
  // All lanes hold the one drink: there is none for another.
  G.inv.drinks = { redbud: 5, konopton: 9 };
  expect(staffNeed()).toBeNull();
  lanesOf(m.rec)[29] = { id: null, n: 0 };
  expect(staffNeed()).toEqual({ m, id: 'konopton' });
});

test('the stock-keeper puts in can by can what the storage has, and stops with the game', () => {
  vi.useFakeTimers();
  const m = cooler();
  const { staffLoad, standOf, flights } = open([m]);
  G.inv.drinks = { redbud: 3 };
  expect(staffLoad(m, 'redbud', 12, new Vector3(1, 0, 2))).toBe(12);
  expect(flights.launchIn.mock.calls).toEqual([[m, 0, 'redbud', new Vector3(1, 1, 2)]]);
  vi.advanceTimersByTime(1000);
  expect(flights.launchIn).toHaveBeenCalledTimes(3);
  expect(G.inv.drinks).toEqual({ redbud: 0 });

  const { drinks } = G.inv;
  drinks.redbud = 9;
  staffLoad(m, 'redbud', 2, new Vector3());
  setG(newState());
  vi.advanceTimersByTime(1000);
  expect(drinks.redbud).toBe(8);
  vi.useRealTimers();

  m.obj.position.set(1, 0, 2);
  m.obj.rotation.y = Math.PI / 2;
  new Scene().add(m.obj);
  const { p, f } = standOf(m);
  expect(p.toArray()).toEqual([1.85, 0, 2].map((v) => expect.closeTo(v)));
  expect(f).toBeCloseTo(1.5 * Math.PI);
});
