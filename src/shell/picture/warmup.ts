// Shaders compile and textures upload at first use, which would stall the first step into the hall or the street. So
// what is on the player's side of the doors is compiled behind the loading card, and the rest while the game is being
// drawn: then everything is drawn small, too, from the places where the player will go.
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
import { DOOR_X, OFF } from '../../core/layout';
import { G } from '../../core/state';
import { breath } from '../../room/breath';
import { parts } from '../parts';
import { hideProgress, inProgress, showProgress } from '../progress';
import { view } from '../view';
import { expectLights } from './citylights';
import { shareDepth } from './depth';
import { PICTURES, type Pictured } from './pictures';
import { usesFx } from './quality';
import { distOn, FAR, setDistVisible, thingsHere } from './seen';
import { stylize } from './style';

/** Seconds between two looks for new things. */
const PERIOD = 1.5;
/** Shaders begun at once: behind a card, and in play. */
const PORTION = { start: 12, play: 2 };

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

/** Since when there has been no frame, and how long the last one took. */
let resumed = 0;
let frameTook = 0;
/** The work gets as much time as the frames. Nobody plays behind a card, and a page that is not shown has no frames. */
async function betweenFrames() {
  if (inProgress() || document.hidden) return breath();
  const from = performance.now();
  if (from - resumed < frameTook) return;
  await nextFrame();
  resumed = performance.now();
  frameTook = resumed - from;
}

/** Nothing is warm yet, but will be: a frame now would wait for every shader that it meets. */
export const isCold = () => warm === 'nothing' && parts.city !== 'none';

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

/** Completes when a thing that has just been made can be drawn without a pause. */
export const prepare = (o: Object3D) => compile(fresh([o]), nextFrame, PORTION.play);

/** What of these things has not been asked for yet. */
function fresh(things: Object3D[]): Object3D[] {
  const found = things.filter((o) => !known.has(o));
  for (const o of found) {
    known.add(o);
    if (o instanceof Light) o.layers.enable(NEW);
    shareDepth(o);
  }
  return found;
}

/** What has come into the scene since the last call. */
function newThings(): Object3D[] {
  const all: Object3D[] = [];
  parts.W.scene.traverse((o) => all.push(o));
  return fresh(all);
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
  const fresh = new Map<Texture, 'thing' | 'bubble'>();
  parts.W.scene.traverse((o) => {
    const { material = [] } = o as Partial<Mesh>;
    for (const m of [material].flat() as (Material & Pictured)[])
      for (const name of PICTURES) {
        const t = m[name];
        if (!t || uploaded.has(t) || fresh.get(t) === 'thing') continue;
        fresh.set(t, o instanceof Sprite ? 'bubble' : 'thing');
      }
  });
  let n = 0;
  for (const [t, on] of fresh) {
    // Asking for a picture may paint it: one at a time.
    if (!t.image) continue;
    uploaded.add(t);
    if (on === 'thing') n++;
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

/** Trial frames, with `pause` after each. In play only `things` are drawn: everything at once would hold a frame up. */
async function prerender(pause: Pause, things?: Object3D[]) {
  for (const look of LOOKS) {
    // One with shadows is enough, and the first has most to upload.
    trialFrame(look, look === LOOKS[1], things);
    await pause();
  }
}

/** So many kinds of things in a trial frame are hardly noticed. */
const FEW = 8;

/** Everything is drawn once. */
async function tryAll() {
  const start = performance.now();
  const all: Object3D[] = [];
  parts.W.scene.traverse((o) => all.push(o));
  const kinds = samples(all);
  try {
    if (inProgress()) await prerender(breath);
    else for (let i = 0; i < kinds.length; i += FEW) await prerender(betweenFrames, kinds.slice(i, i + FEW));
  } catch (e) {
    console.warn('próbne klatki', e);
  }
  console.info(`próbne klatki: ${Math.round(performance.now() - start)} ms`);
}

/** The game goes on without what fails here. */
async function attempt(work: () => Promise<void>) {
  try {
    await work();
  } catch (e) {
    console.warn('rozgrzewka', e);
  }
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
  camera ??= new PerspectiveCamera(75, 1.5, 0.05, FAR.city);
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
  await attempt(async () => {
    const { renderer, scene } = parts.W;
    stylize(scene);
    const programs = renderer.info.programs?.length;
    await compile(things, nextFrame, PORTION.play);
    if ((await warmTextures(nextFrame)) || renderer.info.programs?.length !== programs)
      await prerender(nextFrame, samples(things));
  });
  warming = false;
}

/** Behind a card: the grow room, which is all that a player sees before the city is there. */
export async function warmRoom() {
  expectLights();
  await behindCard(async () => {
    stylize(parts.W.scene);
    await compile(newThings(), breath);
    await warmTextures(breath);
  });
  warm = 'room';
}

/**
 * Once, in the city; completes when the player may go there. Who begins in the shop waits for its shaders only, behind
 * a card: the rest of the city, and what else is to be got ready, comes a little with each frame.
 */
export async function warmup() {
  const { D, seasons } = parts;
  if (warm === 'all' || !D) return;
  const start = performance.now();
  const { pos } = parts.fps.player;
  const finishCity = () => D.complete(() => seasons?.scan());
  warming = true;
  let rest: Promise<void>;
  if (warm === 'nothing') {
    await behindCard(async () => {
      if (!D.inShop(pos)) await finishCity();
      await moveFirst();
      stylize(parts.W.scene);
      await compile(fresh(thingsHere()), breath);
    });
    rest = attempt(async () => {
      // The first picture is not to wait for any of it.
      for (let i = 0; i < 3; i++) await nextFrame();
      await compileRest();
      await D.complete(async () => {
        seasons?.scan();
        let ready = false;
        void compileRest().finally(() => {
          ready = true;
        });
        // Whoever leaves the shop before sees it as it is.
        while (!ready && D.inShop(pos)) await nextFrame();
      });
      await warmTextures(betweenFrames);
    });
  } else {
    rest = attempt(async () => {
      await finishCity();
      await moveFirst();
      stylize(parts.W.scene);
      await compileRest();
      await warmTextures(betweenFrames);
    });
    await rest;
  }
  warm = 'all';
  void rest.then(tryAll).then(() => {
    warming = false;
    console.info(`rozgrzewka shaderów: ${Math.round(performance.now() - start)} ms`);
  });
}

const compileRest = () => compile(newThings(), betweenFrames, PORTION.play);

/** Cars and people come into being when they first move. */
async function moveFirst() {
  if (!view.walk) return;
  parts.traffic ??= parts.makeTraffic?.() ?? null;
  parts.traffic?.update(0);
  await breath();
  parts.D?.update(0, 0);
  await breath();
}

async function behindCard(work: () => Promise<void>) {
  showProgress('Valtrop 3D', 'Wczytywanie gry…');
  await attempt(async () => {
    await makeFirst();
    await work();
  });
  hideProgress();
}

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
  W.updateShelves(G.inv, parts.stuff.onShelf());
  await breath();
}
