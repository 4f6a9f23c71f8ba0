import {
  BoxGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  PerspectiveCamera,
  Scene,
  type Vector2,
  Vector3,
} from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ClickTarget } from '../room/types';
import { createFPS, type FpsApi } from './fps';
import { setSensitivity } from './sensitivity';

const BOUNDS = { x0: -10, x1: 10, z0: -10, z1: 10 };
let scene: Scene;
let camera: PerspectiveCamera;
let fps: FpsApi;
let hits: ClickTarget[];
let canvas: HTMLCanvasElement;

function box(w: number, h: number, d: number, x: number, y: number, z: number) {
  const m = new Mesh(new BoxGeometry(w, h, d), new MeshBasicMaterial());
  m.position.set(x, y, z);
  scene.add(m);
  return m;
}

beforeEach(() => {
  scene = new Scene();
  camera = new PerspectiveCamera();
  hits = [];
  canvas = document.createElement('canvas');
  fps = createFPS({ scene, camera, canvas, hits, bounds: BOUNDS, skip: () => false });
  fps.player.pos.set(0, 0, 0);
  fps.player.yaw = 0;
  fps.player.pitch = 0;
});

const press = (...codes: string[]) => {
  for (const code of codes) dispatchEvent(new KeyboardEvent('keydown', { code }));
};
const walk = (seconds: number) => {
  for (let t = 0; t < seconds - 1e-9; t += 0.05) fps.update(0.05, false);
};
const place = () => [fps.player.pos.x, fps.player.pos.z].map((v) => Math.round(v * 100) / 100);

test('only what stands in the way at knee height blocks', () => {
  box(0.5, 1, 0.5, 2, 0.5, 0);
  box(5, 1, 0.5, 0, 0.5, -3); // too wide: walls come from elsewhere
  box(0.5, 0.05, 0.5, 0, 0.02, 3); // a rug
  box(0.5, 0.5, 0.5, 3, 1.5, 3); // a lamp
  box(0.01, 1, 0.01, 4, 0.5, 4); // a cord
  const target = box(1, 1, 1, -2, 0.5, 0);
  target.material.visible = false;
  const ghost = box(1, 1, 1, -4, 0.5, 0);
  ghost.visible = false;
  fps.rebuild();
  expect(fps.colliders).toEqual([{ x0: 1.75, x1: 2.25, z0: -0.25, z1: 0.25 }]);
  expect(fps.hit(1.75 - 0.26, 0)).toBe(false);
  expect(fps.hit(1.75 - 0.25, 0)).toBe(true);
});

test('a diagonal is as fast as a straight line, opposite keys cancel, walls are slid along', () => {
  fps.enable(true);
  press('KeyW', 'KeyD');
  walk(1);
  expect(place()).toEqual([1.41, -1.41]);
  press('KeyS');
  fps.player.pos.set(0, 0, 0);
  walk(1);
  expect(place()).toEqual([2, 0]);
  fps.unlock();

  box(0.2, 1, 4, 1, 0.5, 0);
  fps.rebuild();
  fps.player.pos.set(0, 0, 0);
  press('KeyW', 'KeyD');
  walk(1);
  expect(place()[0]).toBeLessThanOrEqual(0.64);
  expect(place()[1]).toBe(-1.41);
});

test('nobody walks into a tram; whoever it brushes steps aside, but not into a wall', () => {
  const tram = { x: -2 };
  /** It is 2 m wide and runs along z. */
  const driving = (x: number, _: number, r: number, aside?: Vector2) => {
    const deep = 1 + r - Math.abs(x - tram.x);
    aside?.set(deep * Math.sign(x - tram.x), 0);
    return Math.max(0, deep);
  };
  fps = createFPS({ scene, camera, canvas, hits, bounds: BOUNDS, skip: () => false, driving });
  fps.player.pos.set(0, 0, 0);
  fps.player.yaw = 0;
  fps.enable(true);
  press('KeyA', 'KeyW');
  walk(1);
  expect(place()[0]).toBeGreaterThan(-0.75);
  expect(place()[1]).toBe(-1.41);
  fps.unlock();

  tram.x = -1;
  walk(1);
  expect(place()[0]).toBe(0.26);
  box(0.2, 1, 4, 1, 0.5, -1);
  fps.rebuild();
  tram.x = 0;
  walk(1);
  // Between tram and wall there is no room.
  expect(place()[0]).toBe(-1.26);
});

test('a walk is even from frame to frame, and the same at every frame rate', () => {
  const record = (rate: number) => {
    fps.enable(true);
    fps.player.pos.set(0, 0, 0);
    fps.player.yaw = fps.player.bob = 0;
    press('KeyW');
    const way = Array.from({ length: 2 * rate }, () => {
      fps.look(300 / rate, 0);
      fps.update(1 / rate, false);
      return camera.position.clone();
    });
    fps.unlock();
    const steps = way.slice(1).map((p, i) => p.clone().sub(way[i]).multiplyScalar(rate));
    for (const { x, y, z } of steps) {
      expect(Math.hypot(x, z)).toBeCloseTo(2);
      expect(Math.abs(y)).toBeLessThan(0.13);
    }
    return way[way.length - 1];
  };
  expect(record(30).distanceTo(record(60))).toBeLessThan(0.03);
});

test('the button that began the walk gets none of its keys', () => {
  const button = document.createElement('button');
  document.body.append(button);
  button.focus();
  fps.enable(true);
  expect(document.activeElement).toBe(document.body);
  button.remove();
});

test('the stick walks at full speed from 70 % on; any key overrides it', () => {
  fps.enable(true);
  const run = (f: number) => {
    fps.player.pos.set(0, 0, 0);
    fps.axis.f = f;
    walk(1);
    return -place()[1];
  };
  expect([run(0.35), run(0.7), run(1)]).toEqual([1, 2, 2]);
  press('KeyD');
  expect(run(1)).toBe(-0);
});

test('who stands inside something gets out by the shortest way', () => {
  box(1, 1, 1, 0, 0.5, 0);
  fps.rebuild();
  fps.unstuck();
  expect(fps.hit(fps.player.pos.x, fps.player.pos.z)).toBe(false);
  expect(Math.hypot(...place())).toBeLessThan(0.95);
});

test('nobody gets out of something through a wall', () => {
  const inCorner = new Vector3(4.9, 0, -3.9);
  fps.player.pos.copy(inCorner);
  box(2, 1, 2, 4, 0.5, -3);
  fps.rebuild();
  fps.unstuck();
  const { pos } = fps.player;
  expect(pos).not.toEqual(inCorner);
  expect(Math.max(Math.abs(pos.x) - 5, Math.abs(pos.z) - 4)).toBeLessThan(0);
});

test('a capture that comes when nobody wants it any more is given back', () => {
  const page = { held: null as Element | null, exits: 0 };
  vi.spyOn(document, 'pointerLockElement', 'get').mockImplementation(() => page.held);
  vi.spyOn(document, 'exitPointerLock').mockImplementation(() => page.exits++);
  vi.spyOn(navigator, 'userActivation', 'get').mockReturnValue({ isActive: true } as UserActivation);
  canvas.requestPointerLock = () => Promise.resolve();
  const granted = () => {
    page.held = canvas;
    document.dispatchEvent(new Event('pointerlockchange'));
    return [fps.locked, page.exits];
  };
  fps.enable(true);
  fps.lock();
  fps.unlock();
  expect(granted()).toEqual([false, 1]);
  // Two requests on their way, and both are granted.
  fps.lock();
  expect(granted()).toEqual([true, 1]);
  expect(granted()).toEqual([true, 1]);
  vi.restoreAllMocks();
});

test('dragging turns the player only while the game wants the pointer', () => {
  canvas.requestPointerLock = () => {
    throw new Error('refused');
  };
  vi.spyOn(navigator, 'userActivation', 'get').mockReturnValue({ isActive: true } as UserActivation);
  const drag = () => {
    const { yaw } = fps.player;
    canvas.dispatchEvent(new MouseEvent('mousedown', { clientX: 0 }));
    dispatchEvent(new MouseEvent('mousemove', { clientX: 100 }));
    dispatchEvent(new MouseEvent('mouseup'));
    return fps.player.yaw !== yaw;
  };
  fps.enable(true);
  fps.lock();
  expect([fps.dragLook, drag()]).toEqual([true, true]);
  fps.unlock();
  expect(drag()).toBe(false);
  fps.lock();
  expect(drag()).toBe(true);
  vi.restoreAllMocks();
});

test('the mouse turns the view as fast as the player has chosen', () => {
  canvas.requestPointerLock = () => Promise.resolve();
  vi.spyOn(document, 'pointerLockElement', 'get').mockReturnValue(canvas);
  vi.spyOn(navigator, 'userActivation', 'get').mockReturnValue({ isActive: true } as UserActivation);
  fps.enable(true);
  fps.lock();
  document.dispatchEvent(new Event('pointerlockchange'));
  const turned = ['1', '2.5'].map((chosen) => {
    setSensitivity(chosen);
    fps.player.yaw = 0;
    dispatchEvent(new MouseEvent('mousemove', { movementX: -100 }));
    return fps.player.yaw;
  });
  expect(turned).toEqual([expect.closeTo(0.22), expect.closeTo(0.55)]);
  setSensitivity('1');
  vi.restoreAllMocks();
});

test('the crosshair finds furniture exactly and pots within a narrow cone', () => {
  const add = (kind: 'spot' | 'storage', x: number, z: number, size: number) => {
    const m = new Mesh(new BoxGeometry(size, size, size), new MeshBasicMaterial({ visible: false }));
    Object.assign(m.userData, { kind, id: hits.length });
    const place = new Group();
    place.position.set(x, 1.62, z);
    place.add(m);
    scene.add(place);
    hits.push(m as unknown as ClickTarget);
    scene.updateMatrixWorld();
  };
  fps.enable(true);
  fps.update(0, true);
  const at = (degrees: number, distance: number) => {
    hits.length = 0;
    const a = (degrees * Math.PI) / 180;
    add('spot', Math.sin(a) * distance, -Math.cos(a) * distance, 0.1);
    return fps.target()?.kind;
  };
  expect([at(10, 2.7), at(10, 2.9), at(15, 2.7)]).toEqual(['spot', undefined, undefined]);
  at(3, 2);
  add('storage', 0, -2.2, 0.1);
  expect(fps.target()?.kind).toBe('storage');
});
