// Sky and sun of the city, for the sets that show what stands under them.
import { Color, DirectionalLight, Fog, HemisphereLight, Scene, Vector3 } from 'three';
import { OFF } from '../../src/district/frame';
import { createStage } from '../../src/room/stage';
import { preloadTex } from '../../src/room/tex';
import { createFX } from '../../src/shell/picture/fx';
import { installAutoStyle } from '../../src/shell/picture/style';
import type { Studio, View } from './studio';

/** Evening, as a share of daylight. */
const DUSK = 0.25;
const SUN = new Vector3(-18, 22, -26);
/** What the sun shines on lies so far before the camera, m. */
const AHEAD = 9;

/** Somebody before the shop, looking across the street. */
export const BEFORE_SHOP: View = { from: [0, 0, OFF.z], at: [0, 0, OFF.z + 1] };

/** What `--light=dusk` asks for: 1 by day, 0 at night. */
export const dayOf = ({ args }: Studio) => (args.light === 'dusk' ? DUSK : 1);

/** Lights a scene as the city is lit; `day` is the share of daylight. */
export function light(scene: Scene, day: number): DirectionalLight {
  const mix = (night: string, noon: string) => new Color(night).lerp(new Color(noon), day);
  const sky = mix('#1c2236', '#9fc3dd');
  scene.background = sky;
  scene.fog = new Fog(sky, 35, 90);
  scene.environmentIntensity = 0.05 + 0.17 * day;
  const sun = new DirectionalLight(mix('#8aa0ff', '#fff1d6'), 0.15 + 3.05 * day);
  sun.castShadow = true;
  sun.shadow.mapSize.set(2048, 2048);
  sun.shadow.bias = -0.0004;
  sun.shadow.normalBias = 0.02;
  Object.assign(sun.shadow.camera, { left: -20, right: 20, top: 20, bottom: -20, near: 1, far: 90 });
  const above = new HemisphereLight(mix('#33406a', '#ffe6c8'), mix('#161c2a', '#56667c'), 0.25 + 0.6 * day);
  scene.add(above, sun, sun.target);
  return sun;
}

/** An empty scene under the open sky. */
export function outdoors({ environment }: Studio, day: number) {
  const scene = new Scene();
  scene.environment = environment;
  return { scene, sun: light(scene, day) };
}

/** Brings the sun to where somebody at `from` looks. */
export function shineOn(sun: DirectionalLight, { from, at }: Pick<View, 'from' | 'at'>, direction = SUN) {
  const { position } = sun.target;
  position.set(at[0] - from[0], 0, at[2] - from[2]).setLength(AHEAD);
  position.x += from[0];
  position.z += from[2];
  sun.position.copy(position).add(direction);
  sun.target.updateMatrixWorld();
}

/** The game's own stage and finish from the eyes of somebody who walks, without the grow room's light. */
export async function walkersStage({ args, width, height }: Studio) {
  await preloadTex();
  installAutoStyle();
  const { renderer, scene, camera, hemi, roomLight } = createStage(document.createElement('canvas'));
  renderer.setPixelRatio(1);
  renderer.setSize(width, height, false);
  renderer.info.autoReset = false;
  hemi.intensity = roomLight.intensity = 0;
  const fx = createFX(renderer, scene, camera);
  fx.setSize(width, height);
  camera.fov = Number(args.fov ?? 70);
  camera.aspect = width / height;
  camera.updateProjectionMatrix();
  return { renderer, scene, camera, fx };
}
