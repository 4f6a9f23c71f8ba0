import { Mesh } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { newState } from '../core/state/newgame';
import { type CactusPlant, newPlant, newTray } from './cactus/plant';
import { fresh } from './cactus/state';
import { openCacti } from './cactus.fixture';

let w: ReturnType<typeof openCacti>;
beforeEach(() => {
  w = openCacti('kariera');
});
afterEach(() => {
  vi.restoreAllMocks();
});

/** On the player's clock. */
const minuteLater = () => vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 60_000);

const plant = (s: string, more: Partial<CactusPlant> = {}) =>
  Object.assign(newPlant(s, { moist: 0, ...more }), more);

function put(i: number, s: string, more: Partial<CactusPlant> = {}) {
  const P = plant(s, more);
  w.state.slots[i] = P;
  w.cacti.rebuild();
  return P;
}

test('a garden begins with a show, a career with three plants in store', () => {
  expect(w.state.slots.every((P) => P === null)).toBe(true);
  expect(w.state.stock.map(({ s }) => s)).toEqual(['wil', 'wil', 'pach']);
  const garden = openCacti();
  expect(garden.state.slots.filter(Boolean)).toHaveLength(18);
  expect(garden.cacti.views.filter(Boolean)).toHaveLength(18);
});

test('a load replaces the plants, and new ones get numbers of their own', () => {
  const game = newState(false, 'kariera');
  const saved = fresh(true);
  saved.stock[0].id = '5000-1';
  saved.slots[0] = plant('wil', { pest: null as never });
  game.cact = JSON.parse(JSON.stringify(saved));
  w.world.game = game;
  w.cacti.update(0);
  expect(Number.parseInt(plant('wil').id, 10)).toBeGreaterThan(5000);
  expect(w.state.slots[0]).toMatchObject({ pest: { mb: 0, rm: 0 } });
});

test('a damaged game gets what a new one has, and keeps the rest', () => {
  const game = newState(false, 'kariera');
  game.cact = { winter: true, slots: null };
  w.world.game = game;
  w.cacti.update(0);
  w.pass(1);
  expect(w.text(0)).toContain('W magazynie: 3 rośliny · regał: ❄ tryb zimowy');
  expect(w.cacti.ext.html()).toContain('Nasiona: brak');
});

test('the rack lives by the calendar, the store stands still', () => {
  const P = put(0, 'wil', { moist: 1 });
  const [stored] = w.state.stock;
  w.pass(0.005);
  expect(P.age).toBe(12);
  w.pass(30);
  expect([P.age, stored.age]).toEqual([expect.closeTo(42.005), 12]);
  w.pass(401);
  expect(P.age).toBeCloseTo(42.005);
  w.pass(-50);
  expect(P.age).toBeCloseTo(42.005);
  expect(w.state.last).toBe(w.world.now);
});

test('only the first three dry pots of a game are news', () => {
  const P = put(0, 'wil');
  const news = Array.from({ length: 5 }, () => {
    P.moist = 0.5;
    return w.pass(0.5).includes('podłoże wyschło');
  });
  expect(news).toEqual([true, true, true, false, false]);
});

test('what comes every year is told once a minute where years fly by', () => {
  for (let i = 0; i < 6; i++) put(i, 'wil', { d: 3 });
  const told = (text: string) => heard.filter((one) => one.includes(text)).length;
  const heard: string[] = [];
  for (let day = 0; day < 60; day += 0.1) heard.push(...w.pass(0.1).split('\n'));
  expect([told('nie zakwitnie w tym roku'), told('zaczyna się zima')]).toEqual([1, 1]);
  minuteLater();
  for (let day = 0; day < 12; day += 0.1) heard.push(...w.pass(0.1).split('\n'));
  expect([told('nie zakwitnie w tym roku'), told('zaczyna się zima')]).toEqual([2, 2]);
});

test('winter mode follows the weather, and is asked for once a winter', () => {
  put(0, 'wil');
  w.world.now = 10.1;
  w.cacti.update(0);
  expect(w.cacti.env()).toMatchObject({ temp: 23, light: 1 });
  expect(w.pass(0.05)).toBe('');
  minuteLater();
  w.state.last = w.world.now;
  w.world.now = 9.2;
  w.cacti.update(0);
  expect(w.pass(0.05)).toContain('zaczyna się zima');
  expect(w.pass(0.05)).toBe('');
  expect(w.press(0, 'T')).toContain('Regał w trybie zimowym');
  w.world.now = 10;
  expect(w.cacti.env()).toMatchObject({ temp: expect.closeTo(10.4, 1), light: 0.35 });
  w.state.last = 13.9;
  w.world.now = 14;
  w.said.length = 0;
  w.cacti.update(0);
  expect(w.said.join()).toContain('wiosna');
});

test('plants go from the store to places of their kind and back', () => {
  expect(w.text(3)).toContain('wstaw Lophophora williamsii (1.1 cm) · Q następna (2)');
  expect(w.text(18)).toContain('wstaw Trichocereus pachanoi (San Pedro) (30 cm) · T');
  const [first, second] = w.state.stock;
  w.press(3, 'Q');
  w.press(3, 'E');
  expect([w.state.slots[3], w.state.stock.includes(first)]).toEqual([second, true]);
  w.press(3, 'X');
  expect(w.state.stock.at(-1)).toBe(second);
  w.state.stock.length = 0;
  w.state.seeds = { wil: 0 };
  expect(w.text(3)).toContain('Kup rośliny w laptopie');
  expect(w.press(3, 'E')).toContain('! 🌵 Nie masz roślin ani nasion');
});

test('seeds become a tray, and the tray plants, now and then a mutant', () => {
  w.state.stock.length = 0;
  w.state.seeds = { wil: 25 };
  expect(w.text(18)).not.toContain('wysiej');
  w.press(2, 'E');
  expect([w.state.seeds.wil, w.text(2)]).toEqual([5, expect.stringContaining('0 z 20')]);
  w.state.slots[2] = { ...newTray('wil', 20), germ: 0.8, age: 6, ready: true };
  w.world.chance = 0.001;
  expect(w.press(2, 'E')).toContain('Spikowano 16 siewek do małych doniczek (magazyn). 🎉 16 siewek jest');
  expect(w.state.stock.map(({ s }) => s)).toEqual(Array(16).fill('var'));
});

test('two in bloom give each other seeds, one alone rarely', () => {
  const [A, B] = [put(0, 'wil', { flower: 1, d: 3 }), put(5, 'jou', { flower: 1, d: 3 })];
  expect(w.text(0)).toContain('krzyżowo');
  w.press(0, 'E');
  expect([A.fruit?.n, B.fruit?.n]).toEqual([20, 20]);
  expect(w.press(5, 'E')).toContain('Podlane');
  Object.assign(A, { fruit: { t: 3, n: 7, ripe: true } });
  w.press(0, 'E');
  expect([w.state.seeds.wil, A.fruit]).toEqual([7, null]);
  B.flower = 0;
  w.world.chance = 0.1;
  expect(w.press(0, 'E')).toContain('! 🌵 Lophophora williamsii: samopylenie');
  expect(A.fruit).toBeNull();
});

test('the knife does what the plant needs most', () => {
  const P = put(0, 'wil', { d: 3, heads: 3, rot: 0.5, pest: { mb: 0.5, rm: 0.5 } });
  expect(w.press(0, 'F')).toContain('wełnowce w zagłębieniach; wełnowce na korzeniach');
  w.press(0, 'R');
  expect(P).toMatchObject({ d: expect.closeTo(2.16), rot: 0, heal: 2, scars: 1 });
  w.world.cash = 0;
  expect(w.press(0, 'R')).toBe('! 🌵 Brak pieniędzy.');
  expect(P.pest.mb).toBe(0.5);
  w.world.cash = 7;
  w.press(0, 'R');
  w.press(0, 'R');
  expect([P.pest, w.world.cash]).toEqual([{ mb: 0, rm: 0 }, 0]);
  w.press(0, 'R');
  expect([P.heads, w.state.stock.at(-1)]).toMatchObject([2, { s: 'wil', heal: 2, healKind: 'cutting' }]);
});

test('a long column gives a cutting and sprouts anew', () => {
  const P = put(18, 'pach', { L: 46 });
  expect(w.text(18)).toContain('utnij sadzonkę');
  w.press(18, 'R');
  expect(P).toMatchObject({ L: 16, br: [0.3, 0.2] });
  expect(w.state.stock.at(-1)).toMatchObject({ L: 30, heal: 1.5 });
  P.br = [26, 30, 30];
  w.press(18, 'R');
  expect(P.br).toEqual([26, 30]);
});

test('a dead plant can only be looked at and thrown away', () => {
  put(0, 'wil', { dead: 'gnicie', rot: 1, heads: 3 });
  expect(w.text(0)).toContain('nie żyje (gnicie)X wyrzuć');
  expect([w.press(0, 'E'), w.press(0, 'R'), w.press(0, 'G')]).toEqual(['', '', '']);
  const { length } = w.state.stock;
  expect(w.press(0, 'X')).toContain('Martwa roślina wyrzucona.');
  expect([w.state.slots[0], w.state.stock.length]).toEqual([null, length]);
});

test('a view is built anew only when something shows', () => {
  const P = put(0, 'wil', { d: 3 });
  const view = w.cacti.views[0];
  const body = () => {
    let found: unknown;
    view?.group.traverse((o) => {
      if (o instanceof Mesh) found = o.geometry;
    });
    return found;
  };
  w.pass(0);
  const before = body();
  expect(before).toBeDefined();
  P.moist = 0.7;
  w.pass(0);
  expect(body()).toBe(before);
  P.flower = 1;
  w.pass(0);
  expect(body()).not.toBe(before);
});
