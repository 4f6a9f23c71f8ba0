/*
 * Draws only the grass with a real WebGL renderer and counts the pixels it covers, from several
 * distances and under more or less snow.
 */
import { AmbientLight, Group, PerspectiveCamera, Scene, WebGLRenderer } from 'three';
import { afterAll, expect, test } from 'vitest';
import { createDetails } from './details';

const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
renderer.setSize(160, 90);
afterAll(() => renderer.dispose());

const world = new Group();
const { season, stats } = await createDetails({ world, TREES: [] });
const scene = new Scene().add(new AmbientLight('#ffffff', 3), world);
// Grass alone
for (const mesh of world.children.slice(stats().grassCells)) mesh.visible = false;

/** Pixels with grass, of a lawn's middle seen from so far away, always filling the same part of the picture. */
function grass(distance: number, snow = 0) {
  season.uGSnow.value = snow;
  // The angle spans 3 units of height at the lawn's middle: about 21 degrees from 8 away, about 4
  // from 41. Fewer pixels therefore mean less grass, not a smaller picture of it.
  const camera = new PerspectiveCamera((2 * Math.atan(1.5 / distance) * 180) / Math.PI, 16 / 9, 0.1, 100);
  camera.position.set(3, 1.2, -18 - distance);
  camera.lookAt(3, 0, -18);
  renderer.render(scene, camera);
  const gl = renderer.getContext();
  const pixels = new Uint8Array(4 * 160 * 90);
  gl.readPixels(0, 0, 160, 90, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  let n = 0;
  // The scene has no background, so a pixel without grass stays black; more than 8 of 255 in green
  // counts as grass.
  for (let i = 0; i < pixels.length; i += 4) if (pixels[i + 1] > 8) n++;
  return n;
}

test('grass shrinks away with the distance, and vanishes under snow', () => {
  const near = grass(8);
  expect(near).toBeGreaterThan(2000);
  expect(grass(8, 0.5)).toBeLessThan(near);
  expect(grass(8, 0.96)).toBe(0);
  expect(grass(41)).toBe(0);
});
