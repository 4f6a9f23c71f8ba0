// The whole game as it lives while the player walks, without a page and without a picture: for tests of what happens
// where people, traffic, things and the player meet. It is put together by `initDistrict` and moved by `live`, as in the
// game.
import { readFile } from 'node:fs/promises';
import { createCanvas, ImageData } from '@napi-rs/canvas';
import {
  BoxGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  Object3D,
  PerspectiveCamera,
  Scene,
  Vector3,
} from 'three';
import { vi } from 'vitest';
import { advance } from '../core/clock';
import { LAYOUT, OFF } from '../core/layout';
import { esc, toast } from '../core/ledger';
import * as rng from '../core/rng';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { GameState } from '../core/types';
import * as ground from '../district/ground';
import { createStuff, PAVEMENT } from '../player/stuff';
import type { Collider } from '../player/types';
import { buildLampSlots } from '../room/lampslots';
import { initDistrict } from './city';
import { live, moveThings } from './life';
import { parts } from './parts';
import { view } from './view';

/** An element that takes everything and says nothing. */
const element = (own: object = {}): object =>
  new Proxy(
    { style: {}, dataset: {}, hidden: true, classList: { toggle() {}, contains: () => false }, ...own },
    {
      get: (it: Record<string, unknown>, key: string) =>
        key in it ? it[key] : () => (/All$/.test(key) ? [] : element()),
    },
  );

function noPage() {
  const createElement = (kind: string) => (kind === 'canvas' ? createCanvas(1, 1) : element());
  const [head, body] = [element(), element()];
  const answer = async (r: string | { url: string }) => {
    const file = await readFile(`public/${typeof r === 'string' ? r : r.url}`).catch(() => null);
    return new Response(file, { status: file ? 200 : 404 });
  };
  const stubs = {
    document: element({ createElement, head, body, querySelector: () => null }),
    self: globalThis,
    addEventListener() {},
    ImageData,
    createImageBitmap: async () => ({ width: 1, height: 1 }),
    fetch: answer,
    ProgressEvent: class {},
    Request: class {
      constructor(readonly url: string) {}
    },
  };
  for (const [name, stub] of Object.entries(stubs)) vi.stubGlobal(name, stub);
}

/** Does nothing, whatever it is asked for. */
const quiet = new Proxy({}, { get: () => () => null });

const door = () => {
  const o = new Group();
  o.userData.hinge = new Group();
  return o;
};

/** A career at noon of its first day, with the shop open; `prepare` changes it before anything is made from it. */
export async function livingCity(prepare: (g: GameState) => void = () => {}) {
  noPage();
  // Each afternoon goes by like the last.
  vi.spyOn(Math, 'random').mockImplementation(rng.mulberry(1));
  vi.spyOn(rng, 'RNG').mockImplementation(rng.mulberry(2));
  setG(newState(false, 'kariera'));
  G.clk = 0.5;
  G.shop.open = true;
  prepare(G);
  const scene = new Scene();
  const camera = new PerspectiveCamera();
  const floor = new Mesh(new BoxGeometry(10, 0.02, 8), new MeshBasicMaterial({ visible: false }));
  const shelf = new Group();
  scene.add(floor, shelf);
  const cols: Collider[] = [];
  Object.assign(parts, {
    W: {
      scene,
      camera,
      shelf,
      door: door(),
      door2: door(),
      surround: new Object3D(),
      SH: { w: 2.4, d: 0.45, levels: [0.12, 0.62, 1.12, 1.62] },
      surfaces: [{ mesh: floor, name: 'podłoga', floor: true }],
      lampSlots: buildLampSlots(scene, LAYOUT.zones),
      ...LAYOUT,
    },
    fps: {
      player: { pos: new Vector3(OFF.x, 0, OFF.z + 5), yaw: 0 },
      touch: false,
      lock() {},
      unlock() {},
      unstuck() {},
    },
    fixtures: quiet,
    phys: quiet,
    wdeco: quiet,
    tags: { update() {}, offer: () => [] },
    trash: { penalty: () => 0, customerLeft() {} },
    vend: quiet,
    arcade: { chance: () => 0 },
    // Each city gets cars of its own.
    traffic: null,
  });
  parts.stuff = createStuff({
    cols,
    scene,
    camera,
    W: parts.W,
    G: () => G,
    toast,
    esc,
    jarColor: () => '#888',
    give() {},
    blockers: () => [],
    groundY: ground.groundY,
    onMoved() {},
    canPlace: () => true,
    onOther() {},
    onLamp() {},
    onEdge() {},
    onBin() {},
    drop: PAVEMENT,
  });
  view.walk = true;
  await initDistrict();
  const { D, sales, staff, street } = parts;
  if (!D || !sales || !staff || !street) throw new Error('The city was not built.');
  // Tram, canal, park and yard.
  await D.complete(() => {});
  let now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => 1000 * now);
  const player = parts.fps.player;
  return {
    D,
    sales,
    staff,
    street,
    player,
    /** Whatever stands in the way, in the world's frame. */
    solid: () => [...D.colliders(), ...cols],
    /** A frame of `dt` seconds. */
    live(dt: number) {
      now += dt;
      advance(dt);
      camera.position.copy(player.pos).setY(1.62);
      camera.updateMatrixWorld();
      moveThings(dt);
      live(now, dt);
    },
  };
}
