// Posters: taken off a wall, carried before the eyes, hung on another. The room hangs them up from the game's records;
// the one in the player's hands is out of the room's care until the next rebuild.
import {
  Color,
  type Intersection,
  type Mesh,
  type Object3D,
  type PerspectiveCamera,
  Raycaster,
  type Scene,
  Vector2,
  Vector3,
} from 'three';
import type { GameState, XYZ } from '../core/types';
import { besideDoors } from '../room/posterplaces';
import type { WorldApi } from '../room/types';
import type { Sfx } from './audio';
import { createGlow } from './carry/glow';
import { rounded } from './carry/pose';
import { createWallSearch, type WallPlace } from './wallsearch';

export interface WallDecoContext {
  scene: Scene;
  camera: PerspectiveCamera;
  W: Pick<WorldApi, 'decoGroup' | 'decoOut'>;
  G: () => GameState;
  toast: (markup: string, ok?: boolean) => void;
  sfx: Pick<Sfx, 'click'>;
  /** The posters have to be hung anew, and the game to be saved. */
  onChange: () => void;
  /** Objects that the search for a wall looks through. */
  skip?: (o: Object3D) => boolean;
}

interface HeldPoster {
  m: Mesh;
  /** Its ordinal among the posters, which its saved place belongs to. */
  wi: number;
  /** The game that it was taken from. */
  game: GameState;
}

const REACH = 2.6;
const IN_HANDS = { ahead: 0.8, down: 0.25 };
/** Posters are light: at a third of it the glow would hardly show. */
const FITS = new Color('#1f4a1f').multiplyScalar(3);
const MIDDLE = new Vector2();

const AIMED = '<b>🖼️ Plakat na ścianie</b><span><kbd>E</kbd> zdejmij i powieś gdzie indziej</span>';
const carried = (first: string) =>
  `<b>🖼️ Plakat</b><span>${first} · <kbd>Q</kbd> odwieś na stare miejsce</span>`;
const CARRIED = { fits: carried('<kbd>E</kbd> powieś tutaj'), lost: carried('wyceluj w ścianę') };

export function createWallDeco(ctx: WallDecoContext) {
  const { scene, camera, W, G, toast, sfx, onChange } = ctx;
  const groups = [W.decoGroup, W.decoOut];
  const walls = createWallSearch(ctx);
  const glow = createGlow();
  const ray = new Raycaster();
  ray.far = REACH;
  const posters: Object3D[] = [];
  const hits: Intersection[] = [];
  let held: HeldPoster | null = null;
  let target: WallPlace | null = null;

  /** A poster from a game that is over is not in the hands any more. */
  function inHands(): HeldPoster | null {
    if (held && held.game !== G()) letGo(held);
    return held;
  }

  function letGo({ m }: HeldPoster) {
    glow.clear(m);
    remove(m);
    held = target = null;
  }

  /** The poster under the crosshair. */
  function aim(): Mesh | null {
    if (inHands()) return null;
    posters.length = 0;
    for (const group of groups) {
      if (!group.visible) continue;
      for (const o of group.children) if (o.userData.wallDeco && o.visible) posters.push(o);
    }
    camera.updateWorldMatrix(true, false);
    ray.setFromCamera(MIDDLE, camera);
    ray.intersectObjects(posters, false, hits);
    const hit = hits[0];
    hits.length = 0;
    return hit && !walls.covers(hit.distance) ? (hit.object as Mesh) : null;
  }

  function take(m: Mesh): true {
    scene.attach(m);
    // It must not stand in the player's way.
    m.userData.noCollide = true;
    held = { m, wi: m.userData.wi, game: G() };
    sfx.click(800);
    return true;
  }

  /** Every frame. */
  function update() {
    const poster = inHands();
    if (!poster) return;
    const { m, wi } = poster;
    for (const group of groups) takeTwin(group, wi);
    target = walls.find(m);
    if (target) {
      m.position.copy(target.p);
      m.rotation.set(0, target.ry, 0);
      besideDoors(m);
    } else {
      camera.getWorldDirection(ahead);
      m.position.setFromMatrixPosition(camera.matrixWorld).addScaledVector(ahead, IN_HANDS.ahead);
      m.position.y -= IN_HANDS.down;
      m.rotation.set(0, Math.atan2(-ahead.x, -ahead.z), 0);
    }
    glow.set(m, target && FITS);
  }

  /** True when there was something to hang, hung or not. */
  function hang(): boolean {
    const poster = inHands();
    if (!poster) return false;
    if (!target) {
      toast('Wyceluj w ścianę, żeby powiesić plakat.', false);
      return true;
    }
    const g = G();
    g.decoPos ??= [];
    const p = poster.m.position.toArray().map((v) => rounded(v)) as XYZ;
    g.decoPos[poster.wi] = { ...g.decoPos[poster.wi], p, ry: rounded(target.ry) };
    letGo(poster);
    sfx.click(600);
    onChange();
    return true;
  }

  /** Back to where it hung. */
  function back(): boolean {
    const poster = inHands();
    if (!poster) return false;
    letGo(poster);
    onChange();
    return true;
  }

  return {
    aim,
    update,
    take,
    hang,
    back,
    /** For the poster in the hands, or the one that is aimed at. */
    hint(m: Object3D | null): string | null {
      if (inHands()) return target ? CARRIED.fits : CARRIED.lost;
      return m && AIMED;
    },
    get held() {
      return inHands();
    },
  };
}
export type WallDecoApi = ReturnType<typeof createWallDeco>;

const ahead = new Vector3();

/** The room may have hung up all posters anew meanwhile, the one in the hands with them. */
function takeTwin({ children }: Object3D, wi: number) {
  for (let i = children.length - 1; i >= 0; i--) {
    const { wallDeco, wi: other } = children[i].userData;
    if (wallDeco && other === wi) remove(children[i] as Mesh);
  }
}

/** Its material belongs to the room. */
function remove(m: Mesh) {
  m.removeFromParent();
  m.geometry.dispose();
}
