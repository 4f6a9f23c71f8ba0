import { BoxGeometry, Mesh, Scene, Vector3 } from 'three';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { LAYOUT } from '../core/layout';
import type { Plant } from '../core/plant';
import { flowering, grow, sow } from '../core/plant.fixture';
import { G } from '../core/state';
import { PlantView } from '../room/plant/render';
import type { ClickTarget } from '../room/types';
import { flyCamera, select } from './camera';
import { closeModal } from './modals';
import { newGameOnPage } from './page.fixture';
import { parts } from './parts';
import { installPointer } from './pointer';
import { installSecondPress } from './secondpress';
import { openStage } from './stage.fixture';
import { view } from './view';
import './styles/page.css';

const SPOT = 3;
const { pos } = LAYOUT.spots[SPOT];
let canvas: HTMLCanvasElement;

beforeAll(() => {
  openStage();
  parts.W.hits = [clickTarget(SPOT)];
  parts.views[SPOT] = new PlantView(new Scene(), new Vector3(pos.x, 0.24, pos.z));
  canvas = parts.W.renderer.domElement;
  canvas.setPointerCapture = () => {};
  // As wide for its height as the camera's picture.
  canvas.style.cssText = 'position: fixed; inset: 0; width: 800px; height: 400px';
  installSecondPress();
  installPointer();
});
/** Each test comes too late for a double click with the one before. */
let later = 0;
const now = performance.now.bind(performance);
vi.spyOn(performance, 'now').mockImplementation(() => now() + later);

beforeEach(() => {
  later += 1000;
  newGameOnPage();
  const { camera, controls } = parts.W;
  camera.position.set(0.5, 6.2, 8.2);
  controls.target.set(0, 0.6, -0.6);
  camera.lookAt(controls.target);
  camera.updateMatrixWorld();
  document.querySelector('#toast')?.replaceChildren();
});

function clickTarget(id: number) {
  const hit = new Mesh(new BoxGeometry(0.4, 1, 0.4)) as unknown as ClickTarget;
  hit.scale.y = 0.38;
  hit.position.copy(LAYOUT.spots[id].pos).setY(0.19);
  hit.updateMatrixWorld();
  hit.userData = { kind: 'spot', id };
  return hit;
}

const clients = (at: Vector3) => {
  const { left, top, width, height } = canvas.getBoundingClientRect();
  const { x, y } = at.clone().project(parts.W.camera);
  return { clientX: left + ((x + 1) / 2) * width, clientY: top + ((1 - y) / 2) * height };
};

function point(type: string, at: Vector3, options: PointerEventInit = {}) {
  const data = {
    pointerId: 1,
    isPrimary: true,
    pointerType: 'touch',
    bubbles: true,
    ...clients(at),
    ...options,
  };
  const event = new PointerEvent(`pointer${type}`, data);
  Object.defineProperty(event, 'timeStamp', { value: performance.now() });
  canvas.dispatchEvent(event);
}

/** False when no click follows. */
function tap(at: Vector3, slip = 0) {
  point('down', at);
  point('up', at, { clientX: clients(at).clientX + slip });
  return canvas.dispatchEvent(new Event('touchend', { cancelable: true }));
}

const pot = new Vector3(pos.x, 0.3, pos.z);
const floor = new Vector3(1, 0.4, 2);
const target = () => {
  flyCamera(0, 1);
  return parts.W.controls.target;
};

test('a tap selects a pot, a slip of the finger or a second one does not', () => {
  tap(pot, 15);
  expect(view.sel).toBeNull();
  point('down', pot);
  point('down', pot, { pointerId: 2, isPrimary: false });
  point('up', pot);
  expect(view.sel).toBeNull();
  tap(pot);
  expect(view.sel).toBe(SPOT);
});

test('the name at the pointer ends before the plant panel, and a press takes it away', () => {
  const [tip, stage, panel] = ['#hoverTip', '#stage', '.panel.right'].map(
    (s) => document.querySelector(s) as HTMLElement,
  );
  const edge = clients(pot).clientX + 30;
  stage.style.cssText = 'position: fixed; inset: 0';
  panel.style.cssText = `position: fixed; left: ${edge}px`;
  point('move', pot, { pointerType: 'mouse' });
  expect(tip.hidden).toBe(false);
  expect(tip.getBoundingClientRect().right).toBeLessThan(edge);
  point('down', pot, { pointerType: 'mouse' });
  expect(tip.hidden).toBe(true);
  point('cancel', pot);
  stage.style.cssText = panel.style.cssText = '';
});

test('the place that shows behind a pot can be tapped past it', () => {
  const { W } = parts;
  const BEHIND = 1;
  W.hits = [clickTarget(SPOT), clickTarget(BEHIND)];
  W.camera.position.set(pos.x, 1.2, pos.z + 1);
  W.camera.lookAt(pos.x, 0.2, pos.z);
  W.camera.updateMatrixWorld();

  tap(new Vector3(pos.x, 0.02, LAYOUT.spots[BEHIND].pos.z));
  expect(view.sel).toBe(BEHIND);
  const farEdge = new Vector3(pos.x, 0.24, pos.z - 0.12);
  tap(farEdge);
  expect(view.sel).toBe(SPOT);

  W.hits = [clickTarget(SPOT)];
});

test('the tap that opens a screen presses none of its buttons', () => {
  const { hits } = parts.W;
  parts.W.hits = [clickTarget(SPOT)];
  parts.W.hits[0].userData = { kind: 'drying' };
  expect(tap(floor)).toBe(true);
  expect(tap(pot)).toBe(false);
  expect(view.modal).toBe('drying');
  closeModal();
  expect(tap(floor)).toBe(true);
  parts.W.hits = hits;
});

test('two taps on the floor fly there, with the same view', () => {
  const offset = parts.W.camera.position.clone().sub(parts.W.controls.target);
  tap(floor);
  tap(floor);
  expect(target().distanceTo(floor)).toBeLessThan(0.1);
  expect(parts.W.camera.position.clone().sub(target()).distanceTo(offset)).toBeLessThan(0.01);
});

test('a double click on a pot selects it and goes to nothing that the flight brings under the pointer', () => {
  const { W } = parts;
  const at = { ...clients(pot), pointerType: 'mouse' };
  const click = () => {
    point('down', pot, at);
    point('up', pot, at);
  };
  click();
  flyCamera(0, 1);
  W.camera.lookAt(W.controls.target);
  W.camera.updateMatrixWorld();
  const there = W.controls.target.clone();
  click();
  canvas.dispatchEvent(new MouseEvent('dblclick', { ...at, detail: 2 }));
  expect([view.sel, target()]).toEqual([SPOT, there]);
});

// Bending

/** A plant that is to be trained, seen from its side. */
function train(plant: Plant) {
  G.spots[SPOT].plant = plant;
  const v = parts.views[SPOT];
  v.build(plant);
  parts.W.camera.position.set(pos.x, 0.6, pos.z + 1.5);
  parts.W.camera.lookAt(pos.x, 0.6, pos.z);
  parts.W.camera.updateMatrixWorld();
  select(SPOT);
  view.bendMode = true;
  return v;
}

/** Takes hold of the plant's top and pulls it over by so many metres, to the right and up. */
function pull(x: number, y = 0) {
  const plant = flowering(3);
  const v = train(plant);
  const [stem] = plant.branches;
  const top = v.picks.findLast(({ b }) => b === stem);
  if (!top) throw new Error('The plant has no stem.');
  const at = new Vector3(top.pos.x, top.pos.y, top.pos.z).add(v.g.position);
  const before = { ...stem.nodes[top.i].dir };
  point('down', at);
  expect([view.dragging, parts.W.controls.enabled]).toEqual([true, false]);
  // Another finger changes nothing.
  point('move', floor, { pointerId: 2 });
  point('up', floor, { pointerId: 2 });
  if (x) for (let i = 1; i <= 10; i++) point('move', new Vector3(x, y, 0).multiplyScalar(i / 10).add(at));
  const hud = document.getElementById('bendHud')?.textContent;
  const bar = document.querySelector('#bendHud i')?.clientWidth;
  point('up', floor, { pointerId: 2, isPrimary: false });
  const { enabled, enableRotate } = parts.W.controls;
  point('up', at);
  expect([view.dragging, parts.W.controls.enabled]).toEqual([false, true]);
  return { stem, hud, bar, turns: enabled && enableRotate, moved: stem.nodes[top.i].dir.x - before.x };
}

const toasts = () => document.querySelector('#toast')?.textContent ?? '';

test.each([
  ['haczykiem', { hooks: 1 }, { clip: 1, wire: 1 }, { clip: 1, wire: 1 }, 0],
  ['spinaczem', { hooks: 0 }, { clip: 1, wire: 1 }, { clip: 0, wire: 1 }, 1],
  ['drutem', { hooks: 0 }, { clip: 0, wire: 1 }, { clip: 0, wire: 0 }, 0],
])('a bent branch is tied down %s', (tie, gadgets, items, left, clips) => {
  Object.assign(G.inv.gadgets, gadgets);
  Object.assign(G.inv.items, items);
  const { stem, hud, bar, moved } = pull(0.08);
  expect(hud).toMatch(/^\d+° bezpiecznie/);
  expect(bar).toBeGreaterThan(0);
  expect(stem.tied).toBe(true);
  expect(moved).toBeGreaterThan(0.1);
  expect(toasts()).toContain(`Gałąź przywiązana ${tie}.`);
  expect(G.inv.items).toMatchObject(left);
  expect(G.spots[SPOT].clips).toBe(clips);
});

test('with nothing to tie it the branch springs back, and one that was only touched needs nothing', () => {
  Object.assign(G.inv.items, { clip: 0, wire: 0 });
  expect(pull(0.08)).toMatchObject({ stem: { tied: false }, moved: 0 });
  expect(toasts()).toContain('Nie masz czym przywiązać gałęzi');
  G.inv.items.wire = 1;
  expect(pull(0).stem.tied).toBe(false);
  expect(G.inv.items.wire).toBe(1);
});

test('pulled too far it breaks, nothing is used up, and the picture stands still until it is let go', () => {
  G.inv.items.clip = 1;
  const { stem, turns } = pull(-1, -2);
  expect([stem, turns, parts.W.controls.enableRotate]).toEqual([
    expect.objectContaining({ broken: true, tied: false }),
    false,
    true,
  ]);
  expect(toasts()).toContain('Trzask! Gałąź pękła');
  expect(G.inv.items.clip).toBe(1);
});

test('wherever a young stem is held, a slight move does not break it', () => {
  const { picks, g } = train(grow(sow(), 24));
  const [stem] = G.spots[SPOT].plant?.branches ?? [];
  for (const { pos } of picks.filter(({ b }) => b === stem))
    for (const beside of [-0.012, 0, 0.012]) {
      const at = new Vector3(pos.x, pos.y + beside, pos.z).add(g.position);
      point('down', at);
      point('move', at.add(new Vector3(0.003, -0.003, 0)));
      point('up', at);
    }
  expect(stem.broken).toBe(false);
});

test('a press that misses the stem does not turn the picture', () => {
  const { W } = parts;
  train(sow());
  const turns = (at: Vector3) => {
    point('down', at);
    const { enableRotate } = W.controls;
    point('up', at);
    return [enableRotate, W.controls.enableRotate];
  };
  expect(turns(pot)).toEqual([false, true]);
  expect(turns(floor)).toEqual([true, true]);
  const { picks, g } = train(flowering(3));
  const top = Math.max(...picks.map(({ pos }) => pos.y));
  const above = (y: number) => turns(new Vector3(0, top + y, 0).add(g.position))[0];
  expect([above(0.13), above(0.3)]).toEqual([false, true]);
});
