import { Vector3 } from 'three';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { sow } from '../core/plant.fixture';
import { G } from '../core/state';
import {
  closeUI,
  flyCamera,
  focusSpot,
  installCamera,
  keyMove,
  openPlantUI,
  select,
  setMode,
  setWalk,
} from './camera';
import { closeModal, openModal } from './modals';
import { fake, newGameOnPage, press } from './page.fixture';
import { parts } from './parts';
import { openStage, quiet } from './stage.fixture';
import { busy } from './start';
import { view } from './view';
import { installWalkKeys } from './walkkeys';

const HOME = new Vector3(0.5, 6.2, 8.2);

beforeAll(() => {
  openStage();
  // The walker hears the keys first.
  installWalkKeys();
  installCamera();
  document.body.classList.remove('m');
});
beforeEach(() => {
  newGameOnPage();
  parts.W.camera.position.copy(HOME);
  parts.W.controls.target.set(0, 0.6, -0.6);
  parts.W.camera.lookAt(parts.W.controls.target);
});

function key(name: string, code = name) {
  const data = { key: name, code, bubbles: true, cancelable: true };
  document.body.dispatchEvent(new KeyboardEvent('keydown', data));
  return () => document.body.dispatchEvent(new KeyboardEvent('keyup', data));
}
const tap = (name: string, code?: string) => key(name, code)();
const pause = () => !document.getElementById('pause')?.hidden;
const modes = () =>
  ['walk', 'closeUp', 'plantUI', 'bendMode'].filter((k) => view[k as 'walk']).join(' ') || view.mode;

test('a tent is looked into from its door, from nearer the smaller the plant', () => {
  parts.W.camera.position.set(0, 2, -9);
  focusSpot(2);
  for (let i = 0; i < 200; i++) flyCamera(0.05);
  const way = parts.W.camera.position.clone().sub(parts.W.controls.target);
  expect(way.length()).toBeCloseTo(0.75 + 1.5 * 0.3, 1);
  expect(way.z).toBeGreaterThan(0.3);
});

test('the pointer stays free for a screen that is open when walking begins', () => {
  fake.calls.length = 0;
  openModal('start');
  setWalk(true);
  expect(fake.calls).not.toContain('lock');
  closeModal();
  setWalk(true);
  expect(fake.calls).toContain('lock');
});

test('the way to the shop is not called lost while the city is being built', () => {
  const answer = () => {
    document.querySelector('#toast')?.replaceChildren();
    document.getElementById('coffeeBtn')?.click();
    return document.querySelector('#toast')?.textContent;
  };
  parts.city = 'building';
  expect(answer()).toBe('Wczytywanie gry…');
  parts.city = 'none';
  expect(answer()).toContain('nie ma dokąd pójść');
});

test('held keys move the overview as far as the room goes, and turn it', () => {
  const { camera, controls } = parts.W;
  const apart = camera.position.distanceTo(controls.target);
  let up = key('w');
  for (let i = 0; i < 200; i++) keyMove(0.1);
  up();
  expect(controls.target.z).toBe(-3.8);
  expect(camera.position.distanceTo(controls.target)).toBeCloseTo(apart);
  up = key('q');
  const { x } = camera.position;
  keyMove(0.1);
  up();
  expect(camera.position.x).toBeGreaterThan(x);
  key('d');
  dispatchEvent(new Event('blur'));
  camera.position.copy(HOME);
  keyMove(0.1);
  expect(camera.position).toEqual(HOME);
});

test('M walks and comes back, once for each press, also in a narrow window', () => {
  document.body.classList.add('m');
  tap('m', 'KeyM');
  expect(modes()).toBe('walk');
  expect(parts.W.controls.enabled).toBe(false);
  tap('m', 'KeyM');
  expect(modes()).toBe('room');
  expect(parts.W.controls.enabled).toBe(true);
});

test('Escape leaves what was opened last, and then pauses; E goes on at once', () => {
  tap('m', 'KeyM');
  openPlantUI(0);
  view.bendMode = true;
  const steps = [modes()];
  const leave = () => {
    tap('Escape');
    steps.push(modes());
  };
  leave();
  view.closeUp = false;
  setMode('micro');
  leave();
  leave();
  expect(steps).toEqual([
    'walk closeUp plantUI bendMode',
    'walk closeUp plantUI',
    'walk closeUp plantUI',
    'walk',
  ]);
  expect([pause(), view.sel]).toEqual([true, null]);

  openPlantUI(0);
  expect(pause()).toBe(false);
  fake.calls.length = 0;
  closeUI();
  expect([modes(), fake.calls.includes('lock')]).toEqual(['walk', true]);
});

test('where the mouse cannot be captured Escape pauses all the same', () => {
  tap('m', 'KeyM');
  tap('Escape');
  expect(pause()).toBe(false);
  const { fps } = parts;
  parts.fps = { ...fps, dragLook: true };
  tap('Escape');
  parts.fps = fps;
  expect(pause()).toBe(true);
});

test('seen from above Escape closes the screen, then the microscope, then flies home', () => {
  select(3);
  setMode('micro');
  openModal('storage');
  tap('Escape');
  expect([view.modal, view.mode]).toEqual([null, 'micro']);
  tap('Escape');
  expect([view.mode, view.sel]).toEqual(['room', 3]);
  tap('Escape');
  expect(view.sel).toBeNull();
});

test('whatever leads away from the plant leaves the microscope too', async () => {
  const classes = () => [document.body.className, document.getElementById('hud3d')?.hidden];
  const look = () => {
    openPlantUI(0);
    press('micro');
    expect([view.mode, modes(), ...classes()]).toEqual([
      'micro',
      'walk plantUI',
      'fps plantui closeup',
      true,
    ]);
  };
  tap('m', 'KeyM');
  look();
  fake.calls.length = 0;
  press('closeUI');
  expect([view.mode, modes(), ...classes()]).toEqual(['room', 'walk', 'fps', false]);
  // The walker has its own view of the world back.
  expect(fake.calls).toContain('enable');
  look();
  press('bend');
  expect([view.mode, modes()]).toEqual(['room', 'walk closeUp plantUI bendMode']);
  G.spots[0].plant = sow();
  look();
  press('trash');
  expect([view.mode, modes()]).toEqual(['room', 'walk closeUp plantUI']);
  look();
  press('newGame');
  expect([view.mode, modes()]).toEqual(['room', 'walk']);
  await vi.waitFor(() => expect(busy()).toBe(false));
});

test('a question about a plant keeps that plant selected', () => {
  for (const i of [1, 4]) G.spots[i].plant = sow();
  select(1);
  openModal('harvest');
  tap('Tab');
  expect(view.sel).toBe(1);
});

test('the phone has its room button to come back from walking', () => {
  tap('m', 'KeyM');
  document.body.classList.add('m');
  document.getElementById('mRoom')?.click();
  expect(modes()).toBe('room');
});

test('the brackets go round the plants', () => {
  tap(']');
  expect(view.sel).toBeNull();
  for (const i of [1, 4, 7]) G.spots[i].plant = sow();
  const seen = [']', ']', ']', ']', '[', '['].map((k) => {
    tap(k);
    return view.sel;
  });
  expect(seen).toEqual([1, 4, 7, 1, 7, 4]);
});

test('without a city the coffee shop is out of reach', () => {
  const go = () => document.getElementById('coffeeBtn')?.click();
  go();
  expect(view.walk).toBe(false);
  parts.D = quiet;
  go();
  parts.D = null;
  expect([view.walk, parts.fps.player.pos.z]).toEqual([true, 9.32]);
});
