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

/** Draws a lamp of the given brightness on black and reads the pixel in it and one beside it. */
function glow(brightness: number, grow: boolean) {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(64, 64, false);
  renderer.toneMapping = ACESFilmicToneMapping;
  const scene = new Scene();
  scene.background = new Color(0);
  const material = new MeshBasicMaterial({ color: new Color(brightness, brightness, brightness) });
  scene.add(new Mesh(new PlaneGeometry(0.5, 0.5), material));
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
