import { Group, Vector3 } from 'three';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { BACK_X } from '../core/layout';
import { save } from '../core/save';
import { G } from '../core/state';
import { createSite } from '../district/site';
import { createSky } from '../district/sky';
import { REFLECTED } from '../room/stage';
import { setWalk } from './camera';
import { resetDay } from './daytime';
import { loop } from './loop';
import { closeModal, openModal } from './modals';
import { newGameOnPage } from './page.fixture';
import { parts } from './parts';
import { doors } from './picture/doors';
import { isCold } from './picture/warmup';
import { openStage, partly } from './stage.fixture';
import { view } from './view';

vi.mock('../core/save', { spy: true });
vi.mock('./picture/warmup', { spy: true });

const physics = vi.fn();
let ms = 0;
let next: (ms: number) => void;

function frame(gap = 16) {
  ms += gap;
  next(ms);
}
function frames(n: number, gap?: number) {
  for (let i = 0; i < n; i++) frame(gap);
}

beforeAll(() => {
  vi.mocked(isCold).mockReturnValue(false);
  openStage();
  parts.phys = partly({ step: physics });
  vi.spyOn(performance, 'now').mockImplementation(() => ms);
  vi.stubGlobal('requestAnimationFrame', (run: typeof next) => {
    next = run;
  });
  loop();
});
afterAll(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});
beforeEach(() => {
  parts.D = null;
  newGameOnPage();
  // A day per second.
  G.speed = 4;
  frame();
  vi.clearAllMocks();
});

const pauseCard = (on: boolean) => {
  view.walk = on;
  (document.getElementById('pause') as HTMLElement).hidden = !on;
};

test('after minutes in the background the game goes on where it was', () => {
  const { day } = G;
  frame(300_000);
  expect(G.day - day).toBeLessThan(0.11);
  frames(10);
  expect(G.day - day).toBeLessThan(0.3);
});

test.each([
  ['stands', 'the pause card', () => pauseCard(true), () => pauseCard(false)],
  [
    'stands',
    'a city that is still being built',
    () => (parts.city = 'building'),
    () => (parts.city = 'none'),
  ],
  ['stands', 'the start screen', () => openModal('start'), closeModal],
  ['goes on', 'the storage', () => openModal('storage'), closeModal],
  ['goes on', 'the microscope', () => Object.assign(view, { mode: 'micro' }), () => {}],
])('time %s behind %s', (how, _, open, close) => {
  open();
  const { day } = G;
  frames(60);
  close();
  expect(G.day > day ? 'goes on' : 'stands').toBe(how);
});

test('things fall wherever the player looks from, but not behind the pause card', () => {
  frames(3);
  expect(physics).toHaveBeenCalledTimes(3);
  view.walk = true;
  frames(3);
  expect(physics).toHaveBeenCalledTimes(6);
  pauseCard(true);
  frames(3);
  expect(physics).toHaveBeenCalledTimes(6);
  pauseCard(false);
});

test("in the evening the grow room stays as bright when a plant's card opens", () => {
  const { scene, camera } = parts.W;
  const { applySky, setTod } = createSky(createSite({ scene, camera } as never));
  const update = (_dt: number, _now: number, light: { dayF: number }) => setTod(light.dayF);
  parts.D = partly({
    world: new Group(),
    house: new Set(),
    outOfSight: () => [],
    hallInSight: () => true,
    applySky,
    update,
  });
  camera.position.set(0, 1.6, 0);
  G.speed = 0;
  G.day = G.clk = 0.95;
  resetDay();
  view.walk = true;
  frames(9);
  const before = scene.environmentIntensity;
  expect(before).toBeLessThan(0.1);
  view.closeUp = true;
  for (let i = 0; i < 90; i++) {
    frame();
    expect(scene.environmentIntensity).toBe(before);
  }
  // From the card the key M leads to the overview, which is as bright at every hour.
  setWalk(false);
  // Until the camera has flown there.
  frames(200);
  expect(scene.environmentIntensity).toBe(REFLECTED);
});

test('around a plant no door opens and no ceiling is in the way, wherever the camera flies', () => {
  parts.D = partly({ world: new Group(), house: new Set(), outOfSight: () => [], hallInSight: () => true });
  parts.W.camera.position.set(BACK_X, 1, -4.5);
  view.walk = true;
  frames(9);
  expect(doors.b).toBeGreaterThan(0.5);
  view.closeUp = true;
  frames(150);
  expect([doors.b, parts.ceiling.visible]).toEqual([0, true]);
  parts.W.camera.position.y = 3;
  frame();
  expect(parts.ceiling.visible).toBe(false);
});

test('signs over the pots are placed by where the camera is in this frame', () => {
  const { camera } = parts.W;
  camera.position.set(1, 2, 3);
  frame();
  expect(new Vector3().setFromMatrixPosition(camera.matrixWorld)).toEqual(camera.position);
});

test('a tent that was put up around the player lets them out', () => {
  const unstuck = vi.fn();
  const { W, fps } = parts;
  parts.fps = partly({ unstuck });
  parts.W = partly({ ...W, setGadgets: () => true });
  frame();
  Object.assign(parts, { W, fps });
  expect(unstuck).toHaveBeenCalled();
});

test('the game is saved after 30 seconds of frames, however long they really took', () => {
  G.speed = 0;
  while (!vi.mocked(save).mock.calls.length) frame(5000);
  frames(299, 5000);
  expect(save).toHaveBeenCalledTimes(1);
  frames(3, 5000);
  expect(save).toHaveBeenCalledTimes(2);
});
