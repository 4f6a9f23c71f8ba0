import {
  BoxGeometry,
  BufferAttribute,
  type BufferGeometry,
  Color,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  Scene,
  Vector3,
} from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { OFF } from '../../core/layout';
import type { Movable } from '../../player/types';
import { QUAL } from '../../room/levels';
import { type Parts, parts } from '../parts';
import { growSight } from './doorway';
import { quality } from './quality';
import { drawApart, drawStill, houses, places } from './still';
import { gatherStill } from './still/gather';

const shader = vi.hoisted(() => ({ ready: Promise.resolve() }));
vi.mock('./warmup', () => ({ prepare: () => shader.ready }));

const objs = new Map<string, Movable>();
const stuff = { objs, held: null as Movable | null };
let scene: Scene;

/** A box on a foot, in the hall. */
function chair(id: string, x: number, colour: string) {
  const obj = new Group();
  const seat = new Mesh(new BoxGeometry(0.4, 0.1, 0.4), new MeshStandardMaterial({ color: colour }));
  seat.position.y = 0.5;
  const door = new Group().add(new Mesh(new BoxGeometry(0.1, 0.4, 0.1), seat.material));
  obj.add(seat, door);
  obj.position.set(x, 0, OFF.z + 4);
  obj.rotation.y = 1;
  scene.add(obj);
  const m = { id, obj, opt: {} } as unknown as Movable;
  objs.set(id, m);
  return { m, obj, seat, door };
}

async function rest(frames = 100) {
  for (let i = 0; i < frames; i++) {
    gatherStill();
    await null;
  }
}

/** Nothing is ready to be drawn with others before what this gives is called. */
function compileLate() {
  let done = () => {};
  shader.ready = new Promise((resolve) => {
    done = resolve;
  });
  return done;
}

/** What the picture shows: each triangle's corners and their colour, in the order of their place. */
function picture(from?: Vector3) {
  scene.updateMatrixWorld();
  drawStill(true, true, true, from && growSight(from));
  let calls = 0;
  const corners: string[] = [];
  const at = new Vector3();
  const see = (o: Object3D) => {
    if (!o.visible) return;
    if (o instanceof Mesh && o.material.visible) {
      calls++;
      const { index, attributes, drawRange } = o.geometry as BufferGeometry;
      const last = Math.min(index?.count ?? 0, drawRange.count);
      for (let i = 0; i < last; i += 3) {
        // Of what is gone only points are left.
        if (index?.getX(i) === index?.getX(i + 1)) continue;
        for (let k = i; k < i + 3; k++) {
          const n = index?.getX(k) ?? 0;
          at.fromBufferAttribute(attributes.position, n).applyMatrix4(o.matrixWorld);
          const { color } = attributes;
          const c = color ? new Color(color.getX(n), color.getY(n), color.getZ(n)) : o.material.color;
          corners.push([...at.toArray().map((v) => v.toFixed(3)), c.getHexString()].join(' '));
        }
      }
    }
    o.children.forEach(see);
  };
  see(scene);
  drawApart();
  return { calls, corners: corners.sort() };
}

beforeEach(() => {
  scene = new Scene();
  objs.clear();
  stuff.held = null;
  shader.ready = Promise.resolve();
  quality.Q = QUAL.high;
  houses.clear();
  for (const place of Object.values(places)) {
    place.group.clear().removeFromParent();
    place.batches.clear();
    place.things.clear();
  }
  Object.assign(parts, { W: { scene }, stuff, D: null } as unknown as Parts);
});

test('what stands still is drawn in one go and looks the same; nobody else finds anything changed', async () => {
  const chairs = [chair('a', 1, '#f00'), chair('b', 2, '#0f0'), chair('c', 3, '#00f')];
  const before = picture();
  expect(before.calls).toBe(6);
  await rest();
  const after = picture();
  expect(after.calls).toBe(1);
  expect(after.corners).toEqual(before.corners);
  for (const { obj, seat } of chairs) expect(obj.visible && seat.visible).toBe(true);
  expect(places.hall.group.visible).toBe(false);
});

test.each<[string, (c: ReturnType<typeof chair>) => void]>([
  ['grown', ({ seat }) => seat.scale.setScalar(1.2)],
  ['moved', ({ obj }) => obj.position.setX(0.5)],
  ['taken away', ({ m, obj }) => obj.removeFromParent() && objs.delete(m.id)],
  ['taken into the hands', ({ m }) => Object.assign(stuff, { held: m })],
  ['turned at a hinge', ({ door }) => door.rotation.set(0, 1, 0)],
  ['given another part', ({ door }) => door.add(new Mesh(new BoxGeometry(), new MeshStandardMaterial()))],
  ['painted', ({ seat }) => Object.assign(seat, { material: new MeshStandardMaterial({ color: '#ff0' }) })],
  ['hidden in part', ({ seat }) => Object.assign(seat, { visible: false })],
])('what is %s shows so at once', async (_, change) => {
  const chairs = [chair('a', 1, '#f00'), chair('b', 2, '#0f0')];
  await rest();
  change(chairs[0]);
  const shown = picture();
  places.hall.things.clear();
  places.hall.group.clear();
  expect(shown.corners).toEqual(picture().corners);
});

test.each<[string, (c: ReturnType<typeof chair>, by: number) => void]>([
  ['a door that swung', ({ door }, by) => door.rotation.set(0, by, 0)],
  ['a thing that was away', ({ obj }, by) => obj.position.setX(1 + by)],
])('%s while nobody looked and its shader was not ready is drawn as it stands', async (_, move) => {
  const compiled = compileLate();
  const it = chair('a', 1, '#f00');
  await rest();
  const { corners } = picture();
  move(it, 1);
  compiled();
  await rest();
  move(it, 0);
  await rest();
  expect(picture().corners).toEqual(corners);
});

test('what has come to rest again is drawn with the others, and what is gone leaves nothing behind', async () => {
  const { obj, door } = chair('a', 1, '#f00');
  await rest();
  obj.position.x = 2;
  expect(picture().calls).toBe(2);
  await rest();
  expect(picture().calls).toBe(1);
  door.rotation.y = 1;
  expect(picture().calls).toBe(2);
  await rest(1000);
  expect(picture().calls).toBe(1);
  obj.removeFromParent();
  objs.clear();
  picture();
  await rest();
  expect(places.hall.batches.size).toBe(0);
  expect(places.hall.group.children).toEqual([]);
});

test('a mesh stays while something waits for its shader, and goes with what waited', async () => {
  const compiled = compileLate();
  const { obj } = chair('a', 1, '#f00');
  await rest();
  const [mesh] = places.hall.group.children;
  await rest(1000);
  expect(places.hall.group.children).toEqual([mesh]);
  obj.removeFromParent();
  objs.clear();
  picture();
  await rest();
  expect(places.hall.batches.size).toBe(0);
  compiled();
  await rest();
  expect(places.hall.group.children).toEqual([]);
});

test('what moves up soon after is drawn with the others again at once', async () => {
  const { obj } = chair('a', 1, '#f00');
  await rest();
  const [mesh] = places.hall.group.children;
  obj.position.x = 2;
  picture();
  await rest(60);
  expect(picture().calls).toBe(1);
  expect(places.hall.group.children).toEqual([mesh]);
});

test('from the hall, of the grow room only those meshes are drawn that show something through its door', async () => {
  const [before, beside] = [chair('a', 1.4, '#f00'), chair('b', -4, '#0f0')];
  before.obj.position.z = beside.obj.position.z = 1;
  const glass = new MeshStandardMaterial({ transparent: true });
  for (const part of [beside.seat, beside.door.children[0] as Mesh]) part.material = glass;
  await rest();
  expect(picture().calls).toBe(2);
  expect(picture(new Vector3(1.4, 1.6, 6)).calls).toBe(1);
  expect(picture(new Vector3(-3, 1.6, 6)).calls).toBe(0);
  expect(picture().calls).toBe(2);
});

test('copies for shadows are there only while shadows are drawn', async () => {
  const { seat, door } = chair('a', 1, '#f00');
  for (const part of [seat, door.children[0]]) part.castShadow = true;
  const shadows = async (level: keyof typeof QUAL) => {
    quality.Q = QUAL[level];
    await rest(200);
    expect(picture().calls).toBe(1);
    return places.hall.group.children.filter((o) => o.castShadow).length;
  };
  expect([await shadows('low'), await shadows('high'), await shadows('low')]).toEqual([0, 1, 0]);
});

test('the house is drawn in the same way, and a part that is hidden takes all of it along', async () => {
  const world = new Group();
  world.position.z = OFF.z;
  scene.add(world);
  const wall = () => {
    const box = new BoxGeometry();
    const shades = Float32Array.from({ length: 3 * box.attributes.position.count }, (_, i) => (i % 7) / 7);
    return new Mesh(box.setAttribute('color', new BufferAttribute(shades, 3)), brick);
  };
  // Its corners are of different colours.
  const brick = new MeshStandardMaterial({ vertexColors: true });
  const [front, back] = [new Group().add(wall(), wall()), new Group().add(wall(), wall())];
  front.children[1].position.x = 4;
  world.add(front, back);
  Object.assign(parts, { D: { house: new Set([front, back]) } });
  const before = picture();
  await rest();
  const after = picture();
  expect([before.calls, after.calls]).toEqual([4, 2]);
  expect(after.corners).toEqual(before.corners);
  back.visible = false;
  expect(picture().calls).toBe(1);
  back.visible = true;
  expect(picture().corners).toEqual(before.corners);
});
