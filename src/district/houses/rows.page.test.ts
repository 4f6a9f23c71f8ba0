/*
 * Draws one row of houses in a small WebGL view and judges it by the pixels read back. The first
 * picture sets the brightness that the two later ones must beat by 60: one with the windows
 * glowing, one with the row's shader patched. All three share one renderer, scene and row, so
 * their order matters.
 */
import {
  type BufferGeometry,
  DirectionalLight,
  Fog,
  HemisphereLight,
  type Material,
  type Mesh,
  PerspectiveCamera,
  Scene,
  WebGLRenderer,
} from 'three';
import { expect, test } from 'vitest';
import type { LitMaterial } from '../types';
import { createRow, fillRow } from './rows';

test('a row is drawn at once, and its windows light up in the evening', () => {
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.debug.checkShaderErrors = true;
  const errors: unknown[] = [];
  // Three would only log a failed shader; gathered here, the errors can fail the test.
  renderer.debug.onShaderError = (...e) => errors.push(e);
  renderer.shadowMap.enabled = true;
  renderer.setSize(160, 90);
  const scene = new Scene();
  scene.fog = new Fog('#1c2236', 35, 90);
  const sun = new DirectionalLight('#8aa0ff', 0.15);
  sun.castShadow = true;
  scene.add(sun, new HemisphereLight('#33406a', '#161c2a', 0.25));

  const lit: LitMaterial[] = [];
  const row = createRow({ lit });
  fillRow(row, { from: -20, to: 20, line: 0 });
  const { group } = row.finish();
  scene.add(group);
  const camera = new PerspectiveCamera(60, 16 / 9, 0.02, 160);
  camera.position.set(0, 1.8, 14);
  camera.lookAt(0, 6, 0);

  const brightest = () => {
    renderer.render(scene, camera);
    const gl = renderer.getContext();
    const pixels = new Uint8Array(4 * 160 * 90);
    gl.readPixels(0, 0, 160, 90, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    return Math.max(...pixels.filter((_, i) => i % 4 === 0));
  };
  const dark = brightest();
  expect(errors).toEqual([]);
  // The row, and its shadow.
  expect(renderer.info.render.calls).toBeLessThanOrEqual(2);
  expect(dark).toBeGreaterThan(0);
  for (const m of lit) m.emissiveIntensity = 1.3;
  expect(brightest()).toBeGreaterThan(dark + 60);

  // As the seasons do: a later addition to a step of the standard shader has the last word on the colour.
  const { material } = group.children[0] as Mesh<BufferGeometry, Material>;
  // The row's own hook has to run first, as the new one edits the shader text that it leaves.
  const earlier = material.onBeforeCompile;
  material.onBeforeCompile = (shader, by) => {
    earlier.call(material, shader, by);
    const snow = 'diffuseColor.rgb = vec3(40.0, 0.0, 0.0);';
    shader.fragmentShader = shader.fragmentShader.replace('#include <color_fragment>', snow);
  };
  // Three finds compiled programs by this key; a new one keeps it from taking a program built
  // before the patch.
  material.customProgramCacheKey = () => 'snow';
  material.needsUpdate = true;
  // With the glow off, only the patched colour can brighten the picture.
  for (const m of lit) m.emissiveIntensity = 0;
  expect(brightest()).toBeGreaterThan(dark + 60);
  expect(errors).toEqual([]);
  renderer.dispose();
});
