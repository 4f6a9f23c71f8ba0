// What the whole game is drawn with: the one renderer and scene, the overview's camera, and the grow room's light.
import {
  ACESFilmicToneMapping,
  Color,
  Fog,
  HemisphereLight,
  PCFShadowMap,
  PerspectiveCamera,
  PMREMGenerator,
  PointLight,
  Scene,
  SpotLight,
  Vector3,
  WebGLRenderer,
} from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { RoomEnvironment } from 'three/addons/environments/RoomEnvironment.js';
import { byShader } from './draworder';
import { feedLights } from './lightblock';
import { leanShadowMaps } from './shadowmaps';

/** Colour of the lamps' light until the zones give them one. */
export const LAMP_LIGHT = '#ffe3bd';

/** Of the surroundings that are reflected, seen from above; walking, it goes with the light of day. */
export const REFLECTED = 0.22;

/** Where the room's own light hangs. */
export const ROOM_LIGHT = new Vector3(0, 2.6, 1.5);

/** What is left out of the picture is most of the game. It hardly moves, so it is enough to see to it now and then. */
class Stage extends Scene {
  private frame = 0;

  override updateMatrixWorld(force?: boolean) {
    const all = force || this.frame++ % 30 === 0;
    for (const thing of this.children) if (all || thing.visible) thing.updateMatrixWorld(force);
  }
}

export function createStage(canvas: HTMLCanvasElement) {
  const renderer = new WebGLRenderer({ canvas, antialias: true, powerPreference: 'high-performance' });
  renderer.toneMapping = ACESFilmicToneMapping;
  renderer.toneMappingExposure = 1.1;
  renderer.shadowMap.enabled = true;
  renderer.shadowMap.type = PCFShadowMap;
  leanShadowMaps(renderer);
  feedLights(renderer);
  renderer.setOpaqueSort(byShader(renderer));
  // Asking for a shader's faults waits until it is compiled.
  renderer.debug.checkShaderErrors = import.meta.env.DEV;

  const maker = new PMREMGenerator(renderer);
  const surroundings = new RoomEnvironment();
  const envTex = maker.fromScene(surroundings, 0.04).texture;
  surroundings.dispose();
  maker.dispose();

  const scene = new Stage();
  scene.background = new Color('#0f0e0c');
  // It hides nothing. The city has one, and to go from none to one takes another shader for every material.
  scene.fog = new Fog(scene.background, 1000, 2000);
  scene.environment = envTex;
  scene.environmentIntensity = REFLECTED;

  const camera = new PerspectiveCamera(40, 1, 0.02, 80);
  camera.position.set(0.5, 6.2, 8.2);
  const controls = new OrbitControls(camera, canvas);
  controls.enableDamping = true;
  controls.minDistance = 0.18;
  controls.maxDistance = 15;
  controls.maxPolarAngle = 0.49 * Math.PI;
  controls.target.set(0, 0.6, -0.6);
  controls.screenSpacePanning = false;
  controls.update();

  // A warm sky, and the cool light that the floor throws back.
  const hemi = new HemisphereLight('#ffe4c2', '#3e4b5c', 0.55);
  const roomLight = new PointLight('#fff1dd', 6, 0, 0);
  roomLight.position.copy(ROOM_LIGHT);
  scene.add(hemi, roomLight);
  return { renderer, envTex, scene, camera, controls, hemi, roomLight };
}

/** The room's only light with shadows; it stands over the selected plant. */
export function makeShadowSpot(scene: Scene) {
  const spot = new SpotLight(LAMP_LIGHT, 0, 0, 0.9, 0.7, 0);
  spot.castShadow = true;
  spot.shadow.mapSize.set(2048, 2048);
  spot.shadow.bias = -0.0004;
  spot.shadow.normalBias = 0.015;
  spot.shadow.camera.near = 0.1;
  spot.shadow.camera.far = 4;
  scene.add(spot, spot.target);
  return spot;
}
