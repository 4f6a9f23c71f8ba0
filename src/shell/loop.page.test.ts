import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { save } from '../core/save';
import { G } from '../core/state';
import { loop } from './loop';
import { closeModal, openModal } from './modals';
import { newGameOnPage } from './page.fixture';
import { parts } from './parts';
import { openStage, partly } from './stage.fixture';
import { view } from './view';

vi.mock('../core/save', { spy: true });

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
    () => (parts.city = Promise.resolve()),
    () => (parts.city = null),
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

test('things fall while the player walks, but not behind the pause card', () => {
  frames(3);
  expect(physics).not.toHaveBeenCalled();
  view.walk = true;
  frames(3);
  expect(physics).toHaveBeenCalledTimes(3);
  pauseCard(true);
  frames(3);
  expect(physics).toHaveBeenCalledTimes(3);
  pauseCard(false);
});

test('the game is saved after 30 seconds of frames, however long they really took', () => {
  G.speed = 0;
  while (!vi.mocked(save).mock.calls.length) frame(5000);
  frames(299, 5000);
  expect(save).toHaveBeenCalledTimes(1);
  frames(3, 5000);
  expect(save).toHaveBeenCalledTimes(2);
});
