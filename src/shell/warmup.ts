// Shaders compile and textures upload at first use, which would stall the first step into the hall or the street. So
// the whole scene is compiled once after start-up and drawn small from the places where the player will go, and what is
// loaded later is warmed up in the background.
import {
  HalfFloatType,
  type Material,
  type Mesh,
  type Object3D,
  PerspectiveCamera,
  type Texture,
  WebGLRenderTarget,
} from 'three';
import { DOOR_X, OFF } from '../core/layout';
import { parts } from './parts';
import { usesFx } from './quality';
import { distOn, setDistVisible } from './seen';
import { stylize } from './style';
import { view } from './view';

/** Seconds between two looks for new things. */
const PERIOD = 1.5;
const MAPS = [
  'map',
  'normalMap',
  'roughnessMap',
  'metalnessMap',
  'emissiveMap',
  'alphaMap',
  'aoMap',
] as const;
type Mapped = Material & Partial<Record<(typeof MAPS)[number], Texture | null>>;

const uploaded = new WeakSet<Texture>();
let target: WebGLRenderTarget | null = null;
let camera: PerspectiveCamera | null = null;
let warmed = false;
let compiling = false;
/** Objects in the scene when it was last looked at. */
let objects = -1;
let waited = 0;

/**
 * Compiles everything in the scene, hidden or not, in the variant that will draw: what goes into the finishing chain's
 * target has other shaders than what goes straight to the screen. In the background it gives a promise.
 */
export function compileScene(inBackground = false): Promise<unknown> | null {
  const { W, fx } = parts;
  const before = W.renderer.getRenderTarget();
  W.renderer.setRenderTarget(fx && usesFx() ? fx.target : null);
  try {
    if (inBackground) return W.renderer.compileAsync(W.scene, W.camera);
    W.renderer.compile(W.scene, W.camera);
    return null;
  } finally {
    W.renderer.setRenderTarget(before);
  }
}

/** Uploads the textures under `root` that were not yet; gives their number. */
function warmTextures(root: Object3D): number {
  let n = 0;
  root.traverse((o) => {
    const { material = [] } = o as Partial<Mesh>;
    for (const m of [material].flat() as Mapped[])
      for (const name of MAPS) {
        const t = m[name];
        if (!t?.image || uploaded.has(t)) continue;
        uploaded.add(t);
        n++;
        try {
          parts.W.renderer.initTexture(t);
        } catch {
          // It is tried again when it is drawn.
        }
      }
  });
  return n;
}

/** From where to where: through the hall's door, the hall both ways, the street both ways and across. */
const LOOKS: [x: number, y: number, z: number, tx: number, ty: number, tz: number][] = [
  [DOOR_X, 1.6, 3.2, DOOR_X, 1.4, OFF.z + 4],
  [0, 1.6, OFF.z + 6, 0, 1.2, OFF.z - 1],
  [0, 1.6, OFF.z + 6.5, 0, 1.4, OFF.z + 14],
  [0, 1.6, OFF.z + 14, 25, 2, OFF.z + 14],
  [0, 1.6, OFF.z + 14, -25, 2, OFF.z + 14],
  [0, 1.6, OFF.z + 16, 0, 3, OFF.z + 40],
];

function prerender() {
  const { renderer, scene } = parts.W;
  const start = performance.now();
  const before = renderer.getRenderTarget();
  const visible = distOn();
  if (usesFx()) target ??= new WebGLRenderTarget(192, 128, { type: HalfFloatType });
  // On the screen the next frame overwrites it.
  renderer.setRenderTarget(usesFx() ? target : null);
  setDistVisible(true);
  renderer.shadowMap.needsUpdate = true;
  camera ??= new PerspectiveCamera(75, 1.5, 0.05, 160);
  try {
    for (const [x, y, z, tx, ty, tz] of LOOKS) {
      camera.position.set(x, y, z);
      camera.lookAt(tx, ty, tz);
      renderer.render(scene, camera);
    }
  } catch (e) {
    console.warn('próbne klatki', e);
  }
  renderer.setRenderTarget(before);
  setDistVisible(visible);
  renderer.shadowMap.needsUpdate = true;
  console.info(`próbne klatki: ${Math.round(performance.now() - start)} ms`);
}

/** Every frame while walking in the city: warms up what has been loaded since. */
export async function warmNew(dt: number) {
  if (!warmed || compiling) return;
  waited += dt;
  if (waited < PERIOD) return;
  waited = 0;
  const { renderer, scene } = parts.W;
  let count = 0;
  scene.traverse(() => {
    count++;
  });
  if (count === objects) return;
  objects = count;
  compiling = true;
  try {
    stylize(scene);
    const programs = renderer.info.programs?.length;
    await compileScene(true);
    if (warmTextures(scene) || renderer.info.programs?.length !== programs) prerender();
  } catch (e) {
    console.warn('rozgrzewka', e);
  }
  compiling = false;
}

/** Once, when the first game has started in a finished city. */
export function warmup() {
  const { D, W } = parts;
  if (warmed || !D) return;
  warmed = true;
  const start = performance.now();
  try {
    // Its fog is part of every shader.
    D.applySky(true);
    stylize(W.scene);
    compileScene();
    W.renderer.compile(W.scene, W.camera);
    warmTextures(W.scene);
    prerender();
  } catch (e) {
    console.warn('rozgrzewka', e);
  }
  if (!view.walk) D.applySky(false);
  console.info(`rozgrzewka shaderów: ${Math.round(performance.now() - start)} ms`);
}
