import { Group } from 'three';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { load, save, wipe } from '../core/save';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import { occupyStore, openPage, outwait } from '../core/store.fixture';
import type { GameState } from '../core/types';
import { hidePause } from '../player/pausecard';
import { installCamera } from './camera';
import { closeModal, openModal } from './modals';
import { parts } from './parts';
import { inProgress, installProgress } from './progress';
import { openStage, partly } from './stage.fixture';
import { busy, newGame, start } from './start';
import { view } from './view';
import { installWalkKeys } from './walkkeys';

const DAY = 86_400_000;

const toasts = () => document.querySelector('#toast')?.textContent ?? '';
const pressEscape = () =>
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
const clicked = (selector: string) => document.querySelector<HTMLElement>(selector)?.click();

/** Puts a game, changed like this, where the next start finds it. */
async function saved(change: Partial<GameState>, away = 0) {
  const game = Object.assign(newState(), change);
  setG(game);
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() - away * DAY);
  await save(true);
  now.mockRestore();
  return game;
}

beforeAll(() => {
  openStage();
  installProgress();
  installWalkKeys();
  installCamera();
});
beforeEach(async () => {
  closeModal();
  hidePause();
  await wipe();
  document.querySelector('#toast')?.replaceChildren();
});

test('without a saved game the start screen waits, and the garden behind it is not saved', async () => {
  await start(false, false);
  expect(view.modal).toBe('start');
  expect(toasts()).toBe('');
  await save(true);
  expect(await load()).toBeNull();

  clicked('#modal [data-act=newGame][data-mode=kariera]');
  await vi.waitFor(() => expect(busy()).toBe(false));
  expect(view.modal).toBeNull();
  expect(toasts()).toContain('Kariera: otwórz lokal');
  await vi.waitFor(async () => expect((await load())?.mode).toBe('kariera'));
});

test('Escape goes on with the garden behind the start screen, which begins like a chosen one', async () => {
  await start(false, false);
  const garden = G;
  pressEscape();
  expect([view.modal, G === garden]).toEqual([null, true]);
  expect(toasts()).toContain('Nowa gra.');
  await vi.waitFor(async () => expect((await load())?.mode).toBe('ogrod'));
});

test('behind the start screen no other key begins a garden, ends the walk or sets the time', async () => {
  await start(false, false);
  view.walk = true;
  const { speed } = G;
  for (const code of ['KeyE', 'KeyM', 'BracketRight'])
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: code, code, bubbles: true }));
  expect([view.modal, view.walk, G.speed]).toEqual(['start', true, speed]);
});

test('nobody walks in a game that is being made, and the card with its keys lies over a free pointer', async () => {
  const { fps } = parts;
  const calls: string[] = [];
  const note = (call: string) => () => calls.push(call);
  parts.fps = partly({ ...fps, touch: false, locked: false, lock: note('lock'), unlock: note('unlock') });
  view.walk = true;
  const made = newGame(false, 'kariera');
  clicked('#c');
  expect(calls).not.toContain('lock');
  await made;
  expect(calls.at(-1)).toBe('unlock');
  clicked('#pause');
  parts.fps = fps;
  expect(calls.at(-1)).toBe('lock');
});

test('the city is built behind the start screen, and a game that is chosen sooner waits for it', async () => {
  let finish = () => {};
  parts.makeCity = () => new Promise((resolve) => (finish = resolve));
  parts.city = 'expected';
  await start(false, false);
  expect([view.modal, inProgress()]).toEqual(['start', false]);
  const game = G;
  const chosen = newGame(false, 'kariera');
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect([G === game, inProgress()]).toEqual([true, true]);
  finish();
  await chosen;
  expect([G.mode, inProgress()]).toEqual(['kariera', false]);
});

test.each([
  ['grow room goes on there while the city is built', { x: -2, z: 1, yaw: 0 }, true],
  ['hall waits for the city', { x: 0, z: 12, yaw: 0 }, false],
])('who was in the %s', async (_, me, atOnce) => {
  document.body.classList.remove('m');
  await saved({ me });
  let finish = () => {};
  parts.makeCity = () => new Promise((resolve) => (finish = resolve));
  parts.city = 'expected';
  const started = start(false, false);
  const begun = await Promise.race([
    started.then(() => true),
    new Promise((resolve) => setTimeout(resolve, 100)),
  ]);
  expect([Boolean(begun), inProgress()]).toEqual([atOnce, false]);
  finish();
  await started;
  await parts.cityBuilt;
  expect(parts.city).toBe('none');
});

test.each([
  ['10 minutes', 10 / 1440, 0, 'Wczytano zapis.'],
  ['two days', 2, 2, 'Witaj z powrotem. Minęło 48.0 h czasu gry.'],
  ['40 days', 40, 30, 'Witaj z powrotem. Minęło 960.0 h czasu gry.'],
])('a garden that was closed for %s', async (_, away, grown, text) => {
  const { day } = await saved({}, away);
  await start(false, false);
  expect(G.day - day).toBeCloseTo(grown, 1);
  expect(toasts()).toContain(text);
  expect(view.modal).toBeNull();
});

test('a career stands still while it is closed, and the player is where he was', async () => {
  view.walk = true;
  await saved({ mode: 'kariera', clk: 3.5, me: { x: -2, z: 1, yaw: 0.5 } }, 5);
  await start(false, false);
  expect(G.clk).toBe(3.5);
  expect(parts.fps.player).toMatchObject({ pos: { x: -2, z: 1 }, yaw: 0.5 });

  // There is no city to stand in.
  await saved({ me: { x: 0, z: 12, yaw: 0 } });
  await start(false, false);
  expect(parts.fps.player.pos.z).toBe(1);
});

test('a new game begins without the cart and the weapon of the last one', async () => {
  const { combat, laptop } = parts;
  const disarm = vi.fn();
  parts.combat = partly({ disarm });
  laptop.act({ act: 'lpAdd', kind: 'soil', id: 'uni' }, document.body);
  expect(laptop.st.cart).toHaveLength(1);
  await newGame(false, 'kariera');
  parts.combat = combat;
  expect([laptop.st.cart, disarm.mock.calls.length]).toEqual([[], 1]);
});

test('what cannot be read counts as no saved game', async () => {
  await saved({ spots: null as never });
  await start(false, false);
  expect([view.modal, G.zones.length, toasts()]).toEqual(['start', 4, '']);
});

test.each([
  ['the saved game starts by itself', false, 4321],
  ['a game that has begun meanwhile goes on', true, 2500],
])('when a store that gave no answer gives it at last, %s', async (_, chosen, buds) => {
  // This page has not seen it yet.
  setG(Object.assign(newState(), { buds: 4321 }));
  await (await openPage()).save(true);
  const free = await occupyStore();
  const log = vi.spyOn(console, 'warn').mockReturnValue();
  await outwait(() => start(false, false));
  log.mockRestore();
  const warning = () => document.querySelector('#modal a')?.textContent;
  expect([view.modal, warning()]).toEqual(['start', 'Wczytaj stronę jeszcze raz']);
  pressEscape();
  expect(view.modal).toBe('start');

  if (chosen) clicked('#modal [data-act=newGame][data-mode=kariera]');
  free();
  await vi.waitFor(() => expect([view.modal, busy()]).toEqual([null, false]), 8000);
  await new Promise((resolve) => setTimeout(resolve, chosen ? 2500 : 0));
  expect([G.buds, toasts().includes('Wczytano zapis.')]).toEqual([buds, !chosen]);
  await save(true);
  expect((await load())?.buds).toBe(buds);
});

test('a save that does not start gives a new game and is not lost', async () => {
  await saved({ buds: 4321 });
  const { fixtures } = parts;
  parts.fixtures = { ...fixtures, apply: vi.fn().mockImplementationOnce(() => fail()) };
  const fail = () => {
    throw new Error('broken');
  };
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  await start(false, false);
  expect(log).toHaveBeenCalledOnce();
  expect(view.modal).toBe('start');
  expect(toasts()).toContain('Zapisu ze starszej wersji nie dało się wczytać.');
  pressEscape();
  expect(view.modal).toBe('start');
  expect((await load())?.buds).toBe(4321);
});

test('a new game that fails to begin leaves the last one saved, and the next one is saved again', async () => {
  await saved({ buds: 4321 });
  const { fixtures } = parts;
  const apply = vi.fn().mockImplementationOnce(() => {
    throw new Error('broken');
  });
  parts.fixtures = { ...fixtures, apply };
  await expect(newGame(false, 'kariera')).rejects.toThrow('broken');
  await save(true);
  expect((await load())?.buds).toBe(4321);
  await newGame(false, 'kariera');
  await vi.waitFor(async () => expect((await load())?.mode).toBe('kariera'));
  parts.fixtures = fixtures;
});

test('the menu asks before it gives the running game up; the next one begins where each does', async () => {
  await saved({ buds: 4321 });
  await start(false, false);
  parts.fps.player.pos.set(-30, 0, 40);
  const press = (choice: string) => clicked(`#modal [data-act=newGame]${choice}`);
  const career = '[data-mode=kariera]';
  openModal('menu');
  press(career);
  press('[data-demo="1"]');
  expect([G.buds, document.querySelectorAll('#modal [data-act=newGame].danger').length]).toEqual([4321, 2]);
  openModal('menu');
  press(career);
  // A double click has not read the question, nor has a key that is held down.
  let time = performance.now();
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  for (let i = 0; i < 20; i++) {
    time += 100;
    press(career);
  }
  expect(G.buds).toBe(4321);
  time += 800;
  press(career);
  now.mockRestore();
  await vi.waitFor(() => expect(busy()).toBe(false));
  expect(G.mode).toBe('kariera');
  expect(parts.fps.player.pos).toMatchObject({ x: 0, z: 0 });
});

test.each([
  ['that is gone', hidePause],
  ['a screen opens over it', () => openModal('menu')],
])('a new game begins with the list of keys, and its messages come when %s', async (_, goOn) => {
  const { fps } = parts;
  parts.fps = partly({ ...fps, touch: false });
  view.walk = true;
  await newGame(false, 'kariera');
  parts.fps = fps;
  const hidden = ['pause', 'paceKeys'].map((id) => document.getElementById(id)?.hidden);
  expect([...hidden, toasts()]).toEqual([false, true, '']);
  goOn();
  await vi.waitFor(() => expect(toasts()).toContain('Kariera: otwórz lokal'));
});

test('the quick start plants twelve plants, and nothing else begins meanwhile', {
  timeout: 60_000,
}, async () => {
  const first = newGame(true, 'ogrod');
  expect(await newGame(false, 'kariera')).toBe(false);
  await first;
  const { nut } = newState(true).inv;
  expect(G.spots.map(({ plant }) => Math.round(plant?.day ?? 0))).toEqual([
    25, 30, 20, 28, 55, 40, 50, 30, 70, 85, 36, 75,
  ]);
  expect(G.zones.map(({ photo }) => photo)).toEqual(newState(true).zones.map(({ photo }) => photo));
  expect(G.inv).toMatchObject({ nut, items: { jarEmpty: 10 } });
  expect(G.inv.jars.map(({ name }) => name)).toEqual(['Ochra Kush', 'Mazurska Mgła']);
  expect(toasts()).toContain('Szybki start');
  expect(document.querySelector<HTMLElement>('#overlay')?.hidden).toBe(true);
  await vi.waitFor(async () => expect((await load())?.spots[11].plant?.name).toBe('Tatrzański Wiatr'));
});

test('what stands where the hall is no longer wide enough waits at its entrance', async () => {
  const out = { p: [5.6, 0, 10], ry: 0 };
  const inside = { p: [1, 0, 10], ry: 0 };
  await saved({
    furn: [
      { id: 1, type: 'chair', ...out },
      { id: 2, type: 'chair', ...inside },
      { id: 3, type: 'chair', ...out, pocket: true },
    ],
    boxes: [{ id: 4, cat: 'nasiona', ...out }],
    looseLamps: [{ id: 5, lamp: 'qb', ...out }],
    inv: {
      ...newState().inv,
      jars: [
        { id: 6, name: 'A', strain: 1, g: 50, thc: 20, q: 1, terp: 1, rh: 60, mold: 0, cureQ: 0, at: out },
      ],
    },
  } as never);
  parts.D = partly({ hiddenAt: ({ x }: { x: number }) => x > 5, world: new Group() });
  await start(false, false);
  parts.D = null;
  const { furn, boxes, looseLamps, inv } = G;
  expect(furn.map(({ packed }) => Boolean(packed))).toEqual([true, false, false]);
  expect(boxes).toMatchObject([
    { id: 4, p: null },
    { cat: 'mebel', furn: 1, p: null },
  ]);
  expect(looseLamps?.[0].p).toEqual([1.6, 0.12, 15.52]);
  expect(inv.jars[0].at).toBeNull();
  expect(toasts()).toContain('4 rzeczy spoza sali');
});
