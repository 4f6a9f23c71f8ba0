/*
 * Renders a ball with a patched material and reads its brightness from the canvas, to compare the
 * street's plainer lighting with the full one. One renderer and one scene serve all cases: `ball`
 * replaces what is in the scene, while the environment stays.
 */
import {
  DirectionalLight,
  type Light,
  type Material,
  Mesh,
  MeshLambertMaterial,
  MeshStandardMaterial,
  PerspectiveCamera,
  PMREMGenerator,
  PointLight,
  Scene,
  SphereGeometry,
  SpotLight,
  WebGLRenderer,
} from 'three';
import { RoomEnvironment } from 'three/addons/environments/RoomEnvironment.js';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { shortenLightLoops } from '../../shell/picture/lightloops';
import { openDaylight } from './daylight';

const SIZE = 64;
let renderer: WebGLRenderer;
let scene: Scene;
let snow: typeof import('../seasons/snow');
beforeAll(async () => {
  // As in the game, where the city follows the room.
  shortenLightLoops();
  // A static import would be evaluated before `shortenLightLoops` has run.
  snow = await import('../seasons/snow');
  renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(SIZE, SIZE, false);
  scene = new Scene();
  scene.environment = new PMREMGenerator(renderer).fromScene(new RoomEnvironment(), 0.04).texture;
});
afterAll(() => renderer.dispose());

/** Brightness of a ball's upper, middle and lower third, far out in the street. */
function ball(material: Material, street: boolean, ...lamps: Light[]) {
  snow.patchSnow(material, snow.snowSeason(), openDaylight(), undefined, street);
  const mesh = new Mesh(new SphereGeometry(1, 32, 16), material);
  mesh.position.set(30, 5, 30);
  for (const lamp of lamps) lamp.position.set(30, 5, 33);
  // `clear` takes out the last ball and its lamps, but `environment` is a property of the scene
  // and survives.
  scene.clear().add(mesh, ...lamps);
  const camera = new PerspectiveCamera(24, 1);
  camera.position.set(30, 5, 35);
  renderer.render(scene, camera);
  const pixels = new Uint8Array(4 * SIZE * SIZE);
  const gl = renderer.getContext();
  gl.readPixels(0, 0, SIZE, SIZE, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
  // WebGL's rows begin at the bottom, so 0.75 is the upper part: row 48, column 32. Red alone
  // stands for brightness.
  return [0.75, 0.5, 0.25].map((up) => pixels[4 * (SIZE * up * SIZE + SIZE / 2)]);
}

test.each([
  ['matte', () => new MeshStandardMaterial({ color: '#a08070', roughness: 0.9 })],
  ['dark paint', () => new MeshStandardMaterial({ color: '#1f3329', roughness: 0.5 })],
  ['steel', () => new MeshStandardMaterial({ color: '#8d9296', roughness: 0.5, metalness: 0.7 })],
  ['leaves', () => new MeshLambertMaterial({ color: '#508040' })],
])('plain surroundings light things much as the full ones do: %s', (_, make) => {
  const full = ball(make(), false);
  for (const [i, value] of ball(make(), true).entries()) {
    // Where the full surroundings give 100, anything from 71 to 139 passes.
    expect(value).toBeGreaterThan(0.7 * full[i]);
    expect(value).toBeLessThan(1.4 * full[i]);
  }
});

test.each([
  ['low', false],
  ['high', true],
])('at quality %s the street gets the light of rooms that reaches it', (_, shadows) => {
  renderer.shadowMap.enabled = shadows;
  const grey = () => new MeshStandardMaterial({ color: '#808080' });
  // With no strength it adds no light, but it still counts as a light that casts shadows once the
  // renderer has them enabled.
  const sun = () => Object.assign(new DirectionalLight('#fff', 0), { castShadow: true });
  const lamp = () => new SpotLight('#fff', 20);
  // A power of 0 keeps a light's place in the order without lighting anything. The last check puts
  // such a one first, so what brightens the ball there can only be the second.
  const room = (power = 20) => new PointLight('#fff', power);
  const dark = ball(grey(), true, sun())[1];
  expect(ball(grey(), true, sun(), lamp())[1]).toBe(dark);
  // The same spotlight does brighten the full material, so the equality before it isn't due to a
  // lamp that misses the ball.
  expect(ball(grey(), false, sun(), lamp())[1]).toBeGreaterThan(dark + 30);
  expect(ball(grey(), true, sun(), room())[1]).toBeGreaterThan(dark + 30);
  // The hall's lamps come after the grow room's light.
  expect(ball(grey(), true, sun(), room(0), room())[1] > dark + 30).toBe(shadows);
});
