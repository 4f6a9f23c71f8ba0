// The player in the real room: walks about, and handles goods with the keys that the hints name.
import { type Mesh, type Object3D, Raycaster, Vector3 } from 'three';
import { beforeAll, expect, test } from 'vitest';
import type { XYZ } from '../src/core/types';
import type { Valtrop } from '../src/shell/game';
import { openGame } from './game.fixture';

let game: Valtrop;
let aiming: typeof import('../src/shell/aim');
let now = 1000;

beforeAll(async () => {
  game = await openGame(1000, 500);
  aiming = await import('../src/shell/aim');
  await game.start(false, true);
  game.frame();
  game.fps.rebuild();
}, 240_000);

const hold = (type: 'keydown' | 'keyup', code: string) =>
  document.body.dispatchEvent(new KeyboardEvent(type, { code, key: code, bubbles: true }));

/** What a frame does without drawing it. */
function step(dt = 0.05) {
  game.stuff.update();
  game.fixtures.tick();
  game.fps.update(dt, false);
  now++;
  aiming.walkTarget(now);
}

function press(code: string) {
  hold('keydown', code);
  hold('keyup', code);
  step();
}

// Walking

const ray = new Raycaster();
const ahead = new Vector3();
const isSeen = (o: Object3D | null): boolean => !o || (o.visible && isSeen(o.parent));
const isSolid = ({ material }: Mesh) => [material].flat().some((m) => m.visible && !m.transparent);

/** Names what is nearer to the middle of the body than it is wide, in the direction of the walk. */
function touched(): string | undefined {
  const { pos, yaw } = game.fps.player;
  ahead.set(-Math.sin(yaw), 0, -Math.cos(yaw));
  ray.camera = game.camera;
  ray.far = 0.2;
  for (const height of [0.4, 1]) {
    ray.set(new Vector3(pos.x, height, pos.z), ahead);
    const hit = ray
      .intersectObjects(game.W.scene.children, true)
      .find(({ object }) => isSeen(object) && isSolid(object as Mesh));
    if (hit) return `${hit.object.name || hit.object.parent?.name || hit.object.type} at ${hit.point.toArray()}`;
  }
}

/** Walks straight on for as long as the way should take; gives how far from the place it ended. */
function walkTo(x: number, z: number): number {
  const { player } = game.fps;
  const left = () => Math.hypot(x - player.pos.x, z - player.pos.z);
  const steps = left() / 0.1;
  hold('keydown', 'KeyW');
  for (let i = 0; i < steps && left() > 0.1; i++) {
    player.yaw = Math.atan2(player.pos.x - x, player.pos.z - z);
    game.fps.update(0.05, false);
    expect(touched()).toBeUndefined();
  }
  hold('keyup', 'KeyW');
  return left();
}

test('from the desk round the tents to the door, and through nothing on the way', () => {
  game.fps.player.pos.set(-1.7, 0, 2.6);
  for (const [x, z] of [
    [-2.4, -1.9],
    [-2.4, -3.4],
    [-2.4, -2.1],
    [0, -2.1],
    [0, -3.4],
    [0, -2.1],
    [2.4, -2.1],
    [2.4, 0],
    [1.4, 3.4],
  ])
    expect(walkTo(x, z), `${x} ${z}`).toBeLessThan(0.15);
  // Tent, glass case, drying rack, shelf, desk and wall.
  for (const [x0, z0, x, z] of [
    [-1.2, -1.8, -1.2, -3.2],
    [3.6, -2.2, 3.6, -3.4],
    [3.4, 2, 4.5, 2],
    [-3.6, 2.2, -4.7, 2.2],
    [-1.4, 3, -2.6, 3.4],
    [2.5, 3, 2.5, 5],
  ]) {
    game.fps.player.pos.set(x0, 0, z0);
    expect(walkTo(x, z), `${x} ${z}`).toBeGreaterThan(0.3);
  }
});

// Goods

/** From a place on the floor the eyes go to a point. */
function look([x, z]: [number, number], at: Vector3) {
  const { player } = game.fps;
  player.pos.set(x, 0, z);
  const way = at.clone().sub({ x, y: 1.62, z } as Vector3);
  player.yaw = Math.atan2(-way.x, -way.z);
  player.pitch = Math.atan2(way.y, Math.hypot(way.x, way.z));
  step(0.001);
  step(0.001);
  return document.querySelector('#fpsHint')?.textContent ?? '';
}

const middleOf = (key: string) => {
  const m = game.stuff.objs.get(key);
  if (!m) throw new Error(`There is no ${key}.`);
  const { x0, x1, y0, y1, z0, z1 } = game.stuff.carry.footprint(m.obj);
  return new Vector3((x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2);
};

test('a delivery is carried, opened, shelved and mounted, and all of it is there after a reload', async () => {
  const { stuff } = game;
  const first = game.G.boxes.length;
  const { pots, lamps } = game.G.inv;
  const airpots = pots.airpot ?? 0;
  stuff.deliver({
    id: 1,
    items: [
      { kind: 'pot', id: 'airpot', label: 'Air-pot', price: 1, qty: 3 },
      { kind: 'furn', id: 'stool', label: 'Stołek', price: 1 },
      { kind: 'lamp', id: 'qb', label: 'Lampa', price: 1 },
    ],
  });
  step();
  const [lamp, stool, goods] = game.G.boxes.slice(first).sort((a, b) => Number(b.lamp ?? 0) - Number(a.lamp ?? 0));
  console.log(JSON.stringify([lamp, stool, goods]), airpots, lamps, JSON.stringify(game.G.zones[2].lamps), game.G.inv.jars.length);
  expect(look([0.2, 2.2], middleOf(`b${goods.id}`))).toBe('?');
});
