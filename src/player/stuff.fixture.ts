// A small world for tests of the things in it: a floor, the storage shelf and three places for lamps.
import { BoxGeometry, Group, Mesh, MeshBasicMaterial, PerspectiveCamera, Scene } from 'three';
import { give } from '../core/give';
import { jarColor } from '../core/harvest';
import { LAYOUT } from '../core/layout';
import { esc } from '../core/ledger';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { GameState, JarRecord, OrderLine, XYZ } from '../core/types';
import { buildLampSlots, setLampHeight, setLampModel } from '../room/lampslots';
import { createStuff } from './stuff';
import type { Collider, Movable } from './types';

export function openWorld() {
  const scene = new Scene();
  const camera = new PerspectiveCamera(70, 16 / 9, 0.03, 100);
  const cols: Collider[] = [];
  const floor = new Mesh(new BoxGeometry(10, 0.02, 8), new MeshBasicMaterial({ visible: false }));
  floor.position.y = -0.01;
  const shelf = new Group();
  shelf.position.set(-4.7, 0, 2.2);
  shelf.rotation.y = Math.PI / 2;
  scene.add(floor, shelf);
  const lampSlots = buildLampSlots(scene, LAYOUT.zones);
  const walls: Collider[] = [];
  const ground = { y: 0 };
  /** Messages since the last look at them. */
  const said: string[] = [];
  const fell: Movable[] = [];
  const asked: unknown[] = [];
  const saves: string[] = [];
  const save = () => void saves.push(JSON.stringify(G));

  const stuff = createStuff({
    cols,
    scene,
    camera,
    W: {
      surfaces: [{ mesh: floor, name: 'podłoga', floor: true }],
      shelf,
      SH: { w: 2.4, d: 0.45, levels: [0.12, 0.62, 1.12, 1.62] },
      lampSlots,
      zones: LAYOUT.zones,
    },
    G: () => G,
    toast: (text) => said.push(text),
    esc,
    jarColor,
    give,
    blockers: () => walls,
    groundY: () => ground.y,
    onMoved: save,
    canPlace: () => true,
    onOther: (...what) => asked.push(what),
    onLamp() {
      showLamps();
      save();
    },
    onEdge: (m) => fell.push(m),
    onBin: () => {},
  });

  function showLamps() {
    for (const slot of lampSlots) {
      setLampModel(slot, G.zones[slot.zone].lamps[slot.k] ?? null);
      setLampHeight(slot, 1.7);
    }
    scene.updateMatrixWorld();
  }

  return {
    scene,
    camera,
    stuff,
    cols,
    walls,
    ground,
    shelf,
    lampSlots,
    said,
    fell,
    asked,
    saves,
    /** Puts another game in the place of the last one, as the page does. */
    play(state: GameState = emptyGame()) {
      setG(state);
      stuff.back();
      stuff.sync();
      showLamps();
      said.length = fell.length = asked.length = saves.length = 0;
      return state;
    },
    /** Eyes at the first point, crosshair on the second; a frame passes. */
    look(from: [number, number, number], at: [number, number, number]) {
      camera.position.set(...from);
      camera.lookAt(...at);
      stuff.update();
    },
    /** The crosshair on a thing, from a metre and a half before it. */
    aimAt(key: string, up = 0.1) {
      const { x, y, z } = thing(key).obj.position;
      camera.position.set(x, y + up + 0.5, z + 1.5);
      camera.lookAt(x, y + up, z);
      stuff.update();
      return thing(key);
    },
    thing,
    /** A small piece of the room's equipment. */
    equipment(...place: XYZ): Movable {
      const can = new Mesh(new BoxGeometry(0.2, 0.2, 0.2).translate(0, 0.1, 0));
      can.position.set(...place);
      scene.add(can);
      return Object.assign(stuff.carry.registerMovable(can, { kind: 'item', small: true }), { type: 'fix' });
    },
    /** The text that was shown last. */
    get last() {
      return said.at(-1);
    },
  };

  function thing(key: string): Movable {
    const m = stuff.objs.get(key);
    if (!m) throw new Error(`There is no ${key}.`);
    return m;
  }
}
export type TestWorld = ReturnType<typeof openWorld>;

/** A garden without furniture and cartons. */
export function emptyGame(): GameState {
  const g = newState();
  g.furn = [];
  g.boxes = [];
  g.inv.jars = [];
  return g;
}

export const jar = (id: number, more: Partial<JarRecord> = {}): JarRecord => ({
  id,
  name: 'Ochra Kush',
  strain: 1,
  g: 40,
  thc: 18,
  q: 0.8,
  terp: 0.9,
  rh: 60,
  mold: 0,
  cureQ: 1,
  ...more,
});

export const line = (
  kind: OrderLine['kind'],
  id: OrderLine['id'],
  more: Partial<OrderLine> = {},
): OrderLine => ({ kind, id, label: String(id), price: 1, ...more });
