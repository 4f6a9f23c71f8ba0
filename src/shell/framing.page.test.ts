import { type PerspectiveCamera, Vector3 } from 'three';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { flyCamera, installCamera, roomView, select, setMode } from './camera';
import { homePlace } from './framing';
import { newGameOnPage } from './page.fixture';
import { parts } from './parts';
import { openStage } from './stage.fixture';
import { el } from './view';

const HOME = new Vector3(0.5, 6.2, 8.2);
const TARGET = new Vector3(0, 0.6, -0.6);
let camera: PerspectiveCamera;

beforeAll(() => {
  openStage();
  installCamera();
  camera = parts.W.camera;
});

/** A stage of this size, with sheets over its right half or over its lower half. */
function stage(width: number, height: number, sheets: 'right' | 'lower' = 'right') {
  const size = (e: HTMLElement, w: number, h: number) =>
    Object.assign(e.style, { position: 'fixed', boxSizing: 'border-box', width: `${w}px`, height: `${h}px` });
  size(el('stage'), width, height);
  for (const panel of document.querySelectorAll<HTMLElement>('.panel'))
    if (sheets === 'right') size(panel, width / 2, height);
    else size(panel, width, height / 2);
  camera.aspect = width / height;
  camera.updateProjectionMatrix();
}
beforeEach(() => {
  newGameOnPage();
  stage(800, 400);
});

/** Where a point of the room is seen: −1 to 1 from left to right and from the lower edge to the upper. */
function seen(point: Vector3) {
  camera.updateMatrixWorld();
  const { x, y } = point.clone().project(camera);
  return [x, y];
}
const fly = () => {
  for (let i = 0; i < 100; i++) {
    flyCamera(0.05);
    camera.lookAt(parts.W.controls.target);
  }
};

test('the whole room is seen from its usual place, or from farther off in the same direction', () => {
  stage(900, 400);
  expect(homePlace()).toEqual(HOME);
  for (const width of [600, 400]) {
    stage(width, 450);
    roomView();
    fly();
    for (const x of [-5, 5]) expect(Math.abs(seen(new Vector3(x, 0, 4))[0])).toBeLessThan(1.001);
    const way = camera.position.clone().sub(TARGET);
    expect(way.angleTo(HOME.clone().sub(TARGET))).toBeLessThan(0.001);
    expect(way.length()).toBeLessThan(15.01);
  }
});

test.each([
  ['beside', 'right', [-0.5, 0]],
  ['above', 'lower', [0, 0.5]],
] as const)('on a phone a plant stands in the middle %s its sheet, and comes back', (_, sheets, middle) => {
  stage(800, 400, sheets);
  document.body.classList.add('m');
  select(3);
  flyCamera(0.05);
  const [x, y] = seen(parts.W.controls.target);
  expect(Math.hypot(x, y)).toBeLessThan(0.25);
  fly();
  const at = seen(parts.W.controls.target);
  expect(at[0]).toBeCloseTo(middle[0]);
  expect(at[1]).toBeCloseTo(middle[1]);
  select(null);
  fly();
  expect(camera.view?.enabled).toBe(false);
});

test('on a phone the sheet makes way for the microscope', () => {
  document.body.classList.add('m');
  select(3);
  const open = () => document.querySelector('.panel.open') !== null;
  const steps = [open()];
  setMode('micro');
  steps.push(open());
  setMode('room');
  steps.push(open());
  expect(steps).toEqual([true, false, true]);
});
