// The player walks about in the real room.
import { type Mesh, type Object3D, Raycaster, Vector3 } from 'three';
import { beforeAll, expect, test } from 'vitest';
import type { Valtrop } from '../src/shell/handle';
import { openGame } from './game.fixture';

let game: Valtrop;

beforeAll(async () => {
  game = await openGame(1000, 500);
  await game.start(false, true);
  game.closeUI();
  for (const { gad } of game.G.zones.slice(1)) gad.tent = true;
  game.frame();
  game.fps.rebuild();
}, 240_000);

const hold = (type: 'keydown' | 'keyup', code: string) =>
  document.body.dispatchEvent(new KeyboardEvent(type, { code, key: code, bubbles: true }));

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
    if (hit)
      return `${hit.object.name || hit.object.parent?.name || hit.object.type} at ${hit.point.toArray()}`;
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
    [-2.4, -1.9],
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
