// The page with a game behind it and no picture: for tests of panels, screens and actions.
import { Group, PerspectiveCamera, type Vector2, Vector3 } from 'three';
import html from '../../index.html?raw';
import { setHost } from '../core/host';
import { LAYOUT } from '../core/layout';
import { setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { GameState } from '../core/types';
import { installActions } from './actions';
import { makeLaptop } from './laptop';
import { closeModal, renderModal } from './modals';
import { renderAll, renderTop } from './panels';
import { type Parts, parts } from './parts';
import { view } from './view';

const nothing = () => {};
const START = structuredClone(view);

/** What a test may look at of the parts that stand in for the picture. */
export const fake = {
  /** Names of what was called. */
  calls: [] as string[],
};

const called = (name: string) => () => {
  fake.calls.push(name);
};

function fakeParts(): Partial<Parts> {
  const camera = new PerspectiveCamera(40, 2, 0.02, 80);
  camera.position.set(0.5, 6.2, 8.2);
  camera.lookAt(0, 0.6, -0.6);
  camera.updateMatrixWorld();
  const world = {
    camera,
    controls: { enabled: true, target: new Vector3(0, 0.6, -0.6), update: nothing },
    renderer: { getSize: (v: Vector2) => v.set(800, 400) },
    dust: { visible: true },
    surround: { visible: true },
    spots: LAYOUT.spots,
    lampSlots: [],
    potGroups: LAYOUT.spots.map(() => ({ sel: { visible: false }, soilY: 0.24 })),
  };
  return {
    W: world as unknown as Parts['W'],
    views: LAYOUT.spots.map(() => ({
      g: new Group(),
      build: called('build'),
      clear: nothing,
    })) as unknown as Parts['views'],
    ceiling: new Group() as unknown as Parts['ceiling'],
    laptop: makeLaptop(),
    cacti: { ext: [] as unknown } as Parts['cacti'],
    arcade: { finHtml: () => '' } as Parts['arcade'],
    touch: { on: false, set: nothing, menuHtml: () => '' },
    stuff: {
      markDirty: nothing,
      back: nothing,
      hotbar: nothing,
      makeWay: nothing,
    } as unknown as Parts['stuff'],
    wdeco: { back: () => false } as unknown as Parts['wdeco'],
    fps: { enable: called('enable'), lock: called('lock'), unlock: nothing } as unknown as Parts['fps'],
  };
}

/** Once in a test file: the page, its listeners, and components that do nothing. */
export function openGamePage() {
  document.body.innerHTML = new DOMParser().parseFromString(html, 'text/html').body.innerHTML;
  document.getElementById('overlay')?.setAttribute('hidden', '');
  Object.assign(parts, fakeParts());
  setHost({ renderAll, renderTop, renderModal, closeModal });
  newGameOnPage();
  installActions();
}

/** Before each test: an untouched game, seen from above. */
export function newGameOnPage(state: GameState = newState()): GameState {
  closeModal();
  Object.assign(view, START);
  document.body.className = '';
  setG(state);
  fake.calls.length = 0;
  renderAll();
  return state;
}

/** A click on a button that the page does not show just now. */
export function press(act: string, data: Record<string, string | number> = {}) {
  const button = document.createElement('button');
  Object.assign(button.dataset, { act }, data);
  document.body.append(button);
  button.click();
  button.remove();
}
