// The grow room's own furniture: it is picked up and set down like everything else, works wherever it stands, and comes
// back to its place after a load.
import { Group, type Object3D, type Scene, Sprite } from 'three';
import type { GameState, Pose } from '../core/types';
import { boxTarget } from '../room/targets';
import type { WorldApi } from '../room/types';
import { yawOf } from './carry/placing';
import { poseOf, setPose } from './carry/pose';
import { movableOf } from './carry/things';
import type { StuffApi } from './stuff';
import { isStored } from './stuff/storage';
import type { Movable, MovableOptions } from './types';

export interface FixturesContext {
  W: Pick<WorldApi, 'shelf' | 'dry' | 'desk' | 'hits' | 'fx'>;
  stuff: Pick<StuffApi, 'carry' | 'markDirty' | 'sync'>;
  G: () => GameState | undefined;
  scene: Scene;
  /** The mushroom crop; its rack is the first group under its root. */
  mush?: { root: Object3D | null; refresh(): void };
}

interface Row extends MovableOptions {
  id: string;
  obj?: Object3D;
}

const SHELF = 'x:shelf';
export const MUSHROOM_RACK = 'x:rack';

/** Things that don't stand in the way. */
const LOOSE: MovableOptions = { kind: 'item', block: false };
const SMALL: MovableOptions = { ...LOOSE, small: true };

const rows = ({ W: { shelf, dry, desk, fx }, mush }: FixturesContext): Row[] => [
  { id: SHELF, obj: shelf, name: 'Regał (magazyn)', use: 'storage', kg: 40, carries: isStored },
  { id: 'x:dry', obj: dry, name: 'Suszarnia ze stolikiem', use: 'drying', kg: 25 },
  { id: 'x:desk', obj: desk, name: 'Biurko', kg: 30 },
  { id: 'x:laptop', obj: fx.laptop, name: 'Laptop', use: 'shop', kg: 2, ...SMALL },
  { id: 'x:chair', obj: fx.chair, name: 'Krzesło biurowe', kg: 8 },
  { id: 'x:rug', obj: fx.rug, name: 'Dywan', kg: 3, ...LOOSE },
  { id: 'x:fan', obj: fx.fan, name: 'Wentylator stojący', kg: 4 },
  { id: 'x:can', obj: fx.can, name: 'Konewka', kg: 1, ...SMALL },
  { id: 'x:ext', obj: fx.ext, name: 'Gaśnica', kg: 6, ...SMALL },
  { id: MUSHROOM_RACK, obj: rackOf(mush?.root), name: 'Regał na grzyby', kg: 15 },
];

const rackOf = (root?: Object3D | null) => root?.children.find((o) => o instanceof Group);

export function createFixtures(ctx: FixturesContext) {
  const { W, stuff, G, scene, mush } = ctx;
  const { carry } = stuff;
  const list: Movable[] = [];
  /** Where each stands in a new game. */
  const places = new Map<Movable, Pose>();
  /** Thrown in a game that is over: their landing means nothing to the one in play. */
  const strays = new Set<Movable>();
  let game: GameState | undefined;

  for (const part of [W.fx.laptop, W.fx.chair, W.fx.rug]) toScene(scene, part);
  moveShop(W);
  for (const { obj, ...opt } of rows(ctx)) {
    if (!obj) continue;
    toScene(scene, obj);
    const m = carry.registerMovable(obj, { kind: 'furniture', block: true, packable: false, ...opt });
    m.type = 'fix';
    m.use = opt.use;
    m.noEdge = !opt.small;
    places.set(m, { p: [obj.position.x, obj.position.y, obj.position.z], ry: yawOf(obj) });
    list.push(m);
  }
  for (const hit of W.hits) {
    const m = movableOf(hit);
    if (m?.type === 'fix') hit.userData.fix = m.id;
  }

  function stand(m: Movable) {
    if (m === carry.held || m.flying) return;
    const pose = G()?.fixPos?.[m.id] ?? places.get(m);
    if (pose) setPose(carry, m, pose);
  }

  /** Puts everything where the game in play has it. */
  function apply() {
    game = G();
    for (const m of list) {
      if (m.flying) strays.add(m);
      stand(m);
    }
    stuff.markDirty();
    mush?.refresh();
  }

  /** A fixture was set down, or has come to rest after a throw. */
  function onCarry(event: string, m: Movable) {
    const g = G();
    if (event !== 'place' || !g || strays.has(m)) return;
    g.fixPos ??= {};
    g.fixPos[m.id] = poseOf(m.obj);
    if (m.id === SHELF) stuff.markDirty();
    if (m.id === MUSHROOM_RACK) mush?.refresh();
  }

  /** Every frame, after the held thing has moved. */
  function tick() {
    if (G() !== game) apply();
    for (const m of strays) {
      if (m.flying) continue;
      strays.delete(m);
      stand(m);
    }
    // The jars in its rows stand in the world and not on it: each frame they are put where the shelf is now.
    if (carry.held?.id === SHELF) stuff.sync();
  }

  const api = {
    /** In the order of their registration. */
    list,
    apply,
    onCarry,
    tick,
    byId: (id: string) => list.find((m) => m.id === id),
  };
  globalThis.__fixtures = api;
  return api;
}
export type FixturesApi = ReturnType<typeof createFixtures>;

declare global {
  /** For debugging. */
  var __fixtures: FixturesApi | undefined;
}

/** Takes a part off what it was built on; only its turn about the vertical stays. */
function toScene(scene: Scene, obj: Object3D) {
  if (obj.parent === scene) return;
  scene.attach(obj);
  obj.rotation.set(0, yawOf(obj), 0);
}

/** The shop is in the laptop: it takes the desk's click target and sign along. */
function moveShop({ desk, hits, fx: { laptop } }: FixturesContext['W']) {
  for (let i = hits.length - 1; i >= 0; i--) {
    const hit = hits[i];
    if (hit.userData.kind !== 'shop' || !isUnder(hit, desk)) continue;
    hits.splice(i, 1);
    hit.removeFromParent();
    hit.geometry.dispose();
  }
  hits.push(boxTarget('shop', laptop, [0.38, 0.28, 0.3], [0, 0.13, -0.02]));
  const sign = desk.children.find((o) => o instanceof Sprite);
  if (!sign) return;
  laptop.add(sign);
  sign.position.set(0, 0.5, 0);
  sign.scale.set(0.5, 0.075, 1);
}

function isUnder(part: Object3D, root: Object3D) {
  for (let o: Object3D | null = part; o; o = o.parent) if (o === root) return true;
  return false;
}
