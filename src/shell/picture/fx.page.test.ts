import {
  ACESFilmicToneMapping,
  Color,
  Mesh,
  MeshBasicMaterial,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  WebGLRenderer,
} from 'three';
import { expect, test } from 'vitest';
import { createFX } from './fx';

/** Draws a lamp on black, so far right of the middle, and reads the pixel in the middle and one left of it. */
function glow(brightness: number, grow: boolean, aside = 0) {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(64, 64, false);
  renderer.toneMapping = ACESFilmicToneMapping;
  const scene = new Scene();
  scene.background = new Color(0);
  const material = new MeshBasicMaterial({ color: new Color(brightness, brightness, brightness) });
  const lamp = new Mesh(new PlaneGeometry(0.5, 0.5), material);
  lamp.position.x = aside;
  scene.add(lamp);
  const camera = new OrthographicCamera(-1, 1, 1, -1, -1, 1);
  const fx = createFX(renderer, scene, camera);
  fx.setSize(64, 64);
  fx.mood(0, 0, grow);
  fx.render(0);
  const gl = renderer.getContext();
  const read = (x: number) => {
    const p = new Uint8Array(4);
    gl.readPixels(x, 32, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, p);
    return p[1];
  };
  const seen = { lamp: read(32), beside: read(14) };
  renderer.dispose();
  return seen;
}

test('lamps glow, lit walls do not, and the grow room keeps its glow for lamp panels', () => {
  const wall = glow(1, false);
  const lamp = glow(4, false);
  expect(wall.lamp).toBeGreaterThan(120);
  expect(lamp.beside).toBeGreaterThan(wall.beside + 8);
  expect(Math.abs(glow(4, true).beside - wall.beside)).toBeLessThan(4);
  expect(glow(8, true).beside).toBeGreaterThan(wall.beside + 8);
});

test('a lamp that is leaving the picture does not light the far side of it', () => {
  expect(glow(8, false, 1).beside).toBeLessThan(glow(8, false).beside / 2);
});
