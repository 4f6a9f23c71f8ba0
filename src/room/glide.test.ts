import { PerspectiveCamera } from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { expect, test } from 'vitest';
import { glide } from './glide';

test.each([20, 60, 240])('a turned picture comes to rest as soon at %i frames a second', (fps) => {
  const camera = new PerspectiveCamera();
  camera.position.set(0, 0, 5);
  const controls = new OrbitControls(camera);
  controls.enableDamping = true;
  glide(controls, 0);
  controls.rotateLeft(1);
  for (let i = 0; i < fps / 4; i++) glide(controls, 1 / fps);
  // 0.95 is left of the way after each of 15 frames of sixty a second.
  expect(-controls.getAzimuthalAngle()).toBeCloseTo(1 - 0.95 ** 15, 5);
});
