// Shaders compile and textures upload at first use, which would stall the first step into the hall or the street. So
// the whole scene is compiled once behind the loading card and drawn small from the places where the player will go,
// and what is loaded later is warmed up in the background.
import {
  type Camera,
  type InstancedMesh,
  Light,
  type Material,
  type Mesh,
  Object3D,
  PerspectiveCamera,
  type Scene,
  Sprite,
  type Texture,
  type WebGLRenderer,
  type WebGLRenderTarget,
} from 'three';
import { DOOR_X, OFF } from '../core/layout';
import { G } from '../core/state';
import { breath } from '../room/breath';
import { shareDepth } from './depth';
import { parts } from './parts';
import { hideProgress, showProgress } from './progress';
import { usesFx } from './quality';
import { distOn, expectLights, setDistVisible } from './seen';
import { stylize } from './style';
import { view } from './view';

/** Seconds between two looks for new things. */
const PERIOD = 1.5;
/** Shaders begun at once: behind a card, and in play. */
const PORTION = { start: 12, play: 2 };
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
/** What can be drawn without a pause. */
let warm: 'nothing' | 'room' | 'all' = 'nothing';
let warming = false;
const known = new WeakSet<Object3D>();
let waited = 0;

type Pause = () => Promise<unknown>;
const nextFrame: Pause = () => new Promise(requestAnimationFrame);

/** Nothing is warm yet, but will be: a frame now would wait for every shader that it meets. */
export const isCold = () => warm === 'nothing' && Boolean(parts.D || parts.makeCity);

/**
 * Compiles everything in the scene, hidden or not, in the variant that will draw: what goes into the finishing chain's
 * target has other shaders than what goes straight to the screen. The first warm-up does it without holding the page up.
 */
export function compileScene() {
  if (isCold()) return;
  aimed((renderer, scene, camera) => renderer.compile(scene, camera));
}

function aimed<T>(work: (renderer: WebGLRenderer, scene: Scene, camera: Camera) => T): T {
  const { renderer, scene, camera } = parts.W;
  const before = renderer.getRenderTarget();
  renderer.setRenderTarget(parts.fx && usesFx() ? parts.fx.target : null);
  try {
    return work(renderer, scene, camera);
  } finally {
    renderer.setRenderTarget(before);
  }
}

/** A few things at a time, with `pause` after each; completes when all are ready to draw. */
async function compile(all: Object3D[], pause: Pause, n = PORTION.start) {
  const things = samples(all);
  const portion = new Object3D();
  // The scene gives the lights.
  portion.traverseVisible = () => {};
  const ready: Promise<unknown>[] = [];
  for (let i = 0; i < things.length; i += n) {
    portion.traverse = (see) => things.slice(i, i + n).forEach(see);
    ready.push(aimed((renderer, scene, camera) => renderer.compileAsync(portion, camera, scene)));
    await pause();
  }
  await Promise.all(ready);
}

/** What has come into the scene since the last call. */
function newThings(): Object3D[] {
  const found: Object3D[] = [];
  parts.W.scene.traverse((o) => {
    if (known.has(o)) return;
    known.add(o);
    if (o instanceof Light) o.layers.enable(NEW);
    shareDepth(o);
    found.push(o);
  });
  return found;
}

/** One of each kind that has a shader of its own, or shares it with another material. */
function samples(things: Object3D[]): Object3D[] {
  const kinds = new Map<string, Object3D>();
  for (const o of things) {
    const { material, geometry } = o as Partial<Mesh>;
    if (!material) continue;
    const ids = [material].flat().map((m) => m.id);
    const { instanceColor } = o as Partial<InstancedMesh>;
    const instanced = instanceColor === undefined ? '' : String(Boolean(instanceColor));
    const kind = [o.type, instanced, ids, Object.keys(geometry?.attributes ?? {})].join('|');
    if (!kinds.has(kind)) kinds.set(kind, o);
  }
  return [...kinds.values()];
}

/** Uploads the scene's textures that were not yet; gives their number, without those of speech bubbles. */
async function warmTextures(pause: Pause): Promise<number> {
  const fresh = new Set<Texture>();
  let n = 0;
  parts.W.scene.traverse((o) => {
    const { material = [] } = o as Partial<Mesh>;
    for (const m of [material].flat() as Mapped[])
      for (const name of MAPS) {
        const t = m[name];
        if (!t?.image || uploaded.has(t)) continue;
        uploaded.add(t);
        fresh.add(t);
        if (!(o instanceof Sprite)) n++;
      }
  });
  for (const t of fresh) {
    try {
      parts.W.renderer.initTexture(t);
    } catch {
      // It is tried again when it is drawn.
    }
    await pause();
  }
  return n;
}

type Look = [x: number, y: number, z: number, tx: number, ty: number, tz: number];
/** From where to where: through the hall's door, the hall both ways, the street both ways and across. */
const LOOKS: Look[] = [
  [DOOR_X, 1.6, 3.2, DOOR_X, 1.4, OFF.z + 4],
  [0, 1.6, OFF.z + 6, 0, 1.2, OFF.z - 1],
  [0, 1.6, OFF.z + 6.5, 0, 1.4, OFF.z + 14],
  [0, 1.6, OFF.z + 14, 25, 2, OFF.z + 14],
  [0, 1.6, OFF.z + 14, -25, 2, OFF.z + 14],
  [0, 1.6, OFF.z + 16, 0, 3, OFF.z + 40],
];

/** What is drawn in the trial frames of a running game: the new things, in the light that all things have. */
const NEW = 31;

/**
 * Trial frames, with `pause` after each: in play they would otherwise hold one frame up for all six. In a running game
 * only `things` are drawn.
 */
async function prerender(pause: Pause, things?: Object3D[]) {
  const start = performance.now();
  try {
    for (const look of LOOKS) {
      // One with shadows is enough, and the first has most to upload.
      trialFrame(look, look === LOOKS[1], things);
      await pause();
    }
  } catch (e) {
    console.warn('próbne klatki', e);
  }
  console.info(`próbne klatki: ${Math.round(performance.now() - start)} ms`);
}

/** Like the one that the game draws into: some graphics drivers make a shader of their own for each format. */
function smallTarget(like: WebGLRenderTarget) {
  const small = like.clone();
  small.setSize(192, 128);
  return small;
}

function trialFrame([x, y, z, tx, ty, tz]: Look, shadows: boolean, things?: Object3D[]) {
  const { renderer, scene } = parts.W;
  const before = renderer.getRenderTarget();
  const visible = distOn();
  if (parts.fx && usesFx()) target ??= smallTarget(parts.fx.target);
  camera ??= new PerspectiveCamera(75, 1.5, 0.05, 160);
  camera.position.set(x, y, z);
  camera.lookAt(tx, ty, tz);
  // On the screen it would cover the picture that the loop has just drawn there: all but a corner is left alone.
  renderer.setScissor(0, 0, 1, 1);
  renderer.setScissorTest(true);
  renderer.setRenderTarget(usesFx() ? target : null);
  setDistVisible(true);
  parts.D?.applySky(true);
  if (things) {
    camera.layers.set(NEW);
    for (const o of things) o.layers.enable(NEW);
  } else camera.layers.set(0);
  renderer.shadowMap.needsUpdate = shadows;
  try {
    renderer.render(scene, camera);
  } finally {
    renderer.setScissorTest(false);
    renderer.setRenderTarget(before);
    setDistVisible(visible);
    if (!view.walk) parts.D?.applySky(false);
    for (const o of things ?? []) if (!(o instanceof Light)) o.layers.disable(NEW);
    if (shadows) renderer.shadowMap.needsUpdate = true;
  }
}

/** Every frame while walking in the city: warms up what has been loaded since. */
export async function warmNew(dt: number) {
  if (warm !== 'all' || warming) return;
  waited += dt;
  if (waited < PERIOD) return;
  waited = 0;
  const things = newThings();
  if (!things.length) return;
  warming = true;
  const { renderer, scene } = parts.W;
  try {
    stylize(scene);
    const programs = renderer.info.programs?.length;
    await compile(things, nextFrame, PORTION.play);
    if ((await warmTextures(nextFrame)) || renderer.info.programs?.length !== programs)
      await prerender(nextFrame, samples(things));
  } catch (e) {
    console.warn('rozgrzewka', e);
  }
  warming = false;
}

/** Behind a card: the grow room, which is all that a player sees who still has to choose a game. */
export async function warmRoom() {
  expectLights();
  await firstTime(warmThings);
  warm = 'room';
}

/** Once, in the finished city: everything. Behind a card, unless the room is warm already and being drawn. */
export async function warmup() {
  if (warm === 'all' || !parts.D) return;
  const start = performance.now();
  warming = true;
  if (warm === 'nothing') await firstTime(warmAll);
  else await attempt(warmAll);
  warm = 'all';
  warming = false;
  console.info(`rozgrzewka shaderów: ${Math.round(performance.now() - start)} ms`);
}

async function warmAll() {
  if (view.walk) {
    parts.traffic ??= parts.makeTraffic?.() ?? null;
    parts.traffic?.update(0);
    await breath();
    parts.D?.update(0, 0);
    await breath();
  }
  await warmThings();
  await prerender(breath);
}

async function warmThings() {
  stylize(parts.W.scene);
  await compile(newThings(), breath);
  await warmTextures(breath);
}

async function firstTime(work: () => Promise<void>) {
  showProgress('Valtrop 3D', 'Wczytywanie gry…');
  await attempt(async () => {
    await makeFirst();
    await work();
  });
  hideProgress();
}

const attempt = (work: () => Promise<void>) => work().catch((e) => console.warn('rozgrzewka', e));

/** What the first frame would otherwise make all at once, with shaders that nothing else has. */
async function makeFirst() {
  const { W, mush, cacti } = parts;
  await breath();
  // One box comes with each call. Any that came in play, with its own label, would have the trial frames drawn again.
  for (let n = -1; n < mush.boxes.length; ) {
    n = mush.boxes.length;
    mush.update(0, 0);
    await breath();
  }
  do {
    cacti.update(0, 0);
    await breath();
  } while (cacti.views.some((view) => view?.pot === 0));
  W.updateShelves(G.inv);
  await breath();
}
