/*
 * Draws a small scene, lets `shortenLightLoops` rewrite three's shader text, draws the scene again
 * and compares the two pictures byte by byte. The rewrite changes the shared `ShaderChunk`, so the
 * picture to compare with has to be taken first. Each picture gets its own renderer and materials,
 * so the second one is compiled from the changed text.
 */
import {
  BoxGeometry,
  DirectionalLight,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  PointLight,
  Scene,
  ShaderChunk,
  SpotLight,
  UnsignedByteType,
  WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { expect, test } from 'vitest';
import { shortenLightLoops } from './lightloops';

const SIZE = 48;

/** A box on a floor below lamps of all kinds, some of them off, two with shadows. */
function picture() {
  const renderer = new WebGLRenderer();
  renderer.shadowMap.enabled = true;
  const scene = new Scene();
  const spot = (x: number, power: number, shadow = false) => {
    const light = new SpotLight('#9cf', power, 0, 0.7, 0.3);
    light.position.set(x, 3, 1);
    light.castShadow = shadow;
    return light;
  };
  const point = (x: number, power: number) => {
    const light = new PointLight('#fc9', power);
    light.position.set(x, 1.5, 1.5);
    return light;
  };
  const sun = new DirectionalLight('#fff', 0.4);
  sun.position.set(1, 2, 1);
  sun.castShadow = true;
  // Lamps of power 0 are still visible objects, so three counts them in its light loops.
  scene.add(spot(-1, 0), spot(1, 20, true), spot(0, 12), point(-1, 3), point(0, 0), point(1.2, 2), sun);
  const floor = new Mesh(new BoxGeometry(6, 0.1, 6), new MeshStandardMaterial({ roughness: 0.4 }));
  const box = new Mesh(new BoxGeometry(), new MeshStandardMaterial({ color: '#c66' }));
  box.position.y = 0.55;
  box.castShadow = floor.receiveShadow = true;
  scene.add(floor, box);
  const camera = new PerspectiveCamera(50, 1, 0.1, 20);
  camera.position.set(2, 2.5, 4);
  camera.lookAt(0, 0.3, 0);
  const target = new WebGLRenderTarget(SIZE, SIZE, { type: UnsignedByteType });
  renderer.setRenderTarget(target);
  renderer.render(scene, camera);
  const pixels = new Uint8Array(4 * SIZE * SIZE);
  renderer.readRenderTargetPixels(target, 0, 0, SIZE, SIZE, pixels);
  // Browsers allow only a few WebGL contexts at once, so this one is given up without waiting for
  // garbage collection.
  renderer.dispose();
  renderer.forceContextLoss();
  return pixels;
}

test('the shorter loops light everything as before', () => {
  const before = picture();
  const written = ShaderChunk.lights_fragment_begin;
  shortenLightLoops();
  // Shows that the text was really changed; otherwise two equal pictures would prove nothing.
  expect(ShaderChunk.lights_fragment_begin.length).toBeLessThan(written.length);
  const after = picture();
  expect(Math.max(...before)).toBeGreaterThan(100);
  // One step of 255 is left for rounding: 120 against 121 passes, 122 fails. `Math.abs` comes
  // before the result is stored, because a `Uint8Array` would turn -1 into 255.
  expect(Math.max(...after.map((v, i) => Math.abs(v - before[i])))).toBeLessThanOrEqual(1);
});
