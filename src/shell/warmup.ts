// Shaders compile and textures upload at first use, which would stall the first step into the hall or the street. So
// the whole scene is compiled once after start-up, drawn small from the places where the player will go, and what is
// loaded later is warmed up in the background.
import {
  HalfFloatType,
  type Material,
  Mesh,
  type Object3D,
  PerspectiveCamera,
  type Texture,
  WebGLRenderTarget,
} from 'three';
import { DOOR_X, OFF } from '../core/layout';
import { seen, setDistVisible, showGrow } from './lights';
import { parts } from './parts';
import { usesFx } from './quality';
import { stylize } from './style';
import { view } from './view';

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
let busy = false;
let objects = -1;
let waited = 0;

/**
 * Compiles in the variant that will draw: what is drawn into the finishing chain's target has other shaders than what
 * goes straight to the screen. Gives a promise when the platform compiles in the background.
 */
export function compileScene(inBackground = false): Promise<unknown> | null {
  const { renderer, scene, camera: eye } = parts.W;
  const before = renderer.getRenderTarget();
  if (usesFx() && parts.fx) renderer.setRenderTarget(parts.fx.target);
  try {
    if (inBackground) return renderer.compileAsync(scene, eye);
    renderer.compile(scene, eye);
    return null;
  } finally {
    renderer.setRenderTarget(before);
  }
}

/** Uploads the textures under `root` that were not yet; gives their number. */
export function warmTextures(root: Object3D): number {
  let n = 0;
  root.traverse((o) => {
    if (!(o instanceof Mesh)) return;
    for (const m of (Array.isArray(o.material) ? o.material : [o.material]) as Mapped[])
      for (const name of MAPS) {
        const t = m[name];
        if (!t?.image || uploaded.has(t)) continue;
        uploaded.add(t);
        n++;
        try {
          parts.W.renderer.initTexture(t);
        } catch {}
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
  const { D, W } = parts;
  if (!D) return;
  const { renderer, scene } = W;
  const start = performance.now();
  const before = renderer.getRenderTarget();
  const { district, grow } = { district: D.world.visible, grow: seen.grow };
  if (usesFx()) {
    target ??= new WebGLRenderTarget(192, 128, { type: HalfFloatType });
    renderer.setRenderTarget(target);
  } else renderer.setRenderTarget(null);
  showGrow(true);
  setDistVisible(true);
  if (renderer.shadowMap.enabled) renderer.shadowMap.needsUpdate = true;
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
  setDistVisible(district);
  showGrow(grow);
  renderer.shadowMap.needsUpdate = true;
  console.info(`próbne klatki: ${Math.round(performance.now() - start)} ms`);
}

/** Every frame while walking in the city: warms up what has been loaded since. */
export async function warmNew(dt: number) {
  const { D, W } = parts;
  if (!warmed || !D || busy) return;
  waited += dt;
  if (waited < PERIOD) return;
  waited = 0;
  let count = 0;
  W.scene.traverse(() => count++);
  if (count === objects) return;
  objects = count;
  busy = true;
  const visible = D.world.visible;
  try {
    stylize(W.scene);
    D.world.visible = true;
    const programs = W.renderer.info.programs?.length ?? 0;
    const compiling = compileScene(true);
    D.world.visible = visible;
    await compiling;
    if (warmTextures(W.scene) || (W.renderer.info.programs?.length ?? 0) !== programs) prerender();
  } catch {
    D.world.visible = visible;
  }
  busy = false;
}

/** Once, when the first game has started in a finished city. */
export function warmup() {
  const { D, W } = parts;
  if (warmed || !D) return;
  warmed = true;
  const start = performance.now();
  const { district, grow } = { district: D.world.visible, grow: seen.grow };
  try {
    showGrow(true);
    setDistVisible(true);
    D.applySky(true);
    stylize(W.scene);
    compileScene();
    W.renderer.compile(W.scene, W.camera);
    warmTextures(W.scene);
    prerender();
  } catch (e) {
    console.warn('rozgrzewka', e);
  }
  setDistVisible(district);
  if (!view.walk) D.applySky(false);
  showGrow(grow);
  console.info(`rozgrzewka shaderów: ${Math.round(performance.now() - start)} ms`);
}
