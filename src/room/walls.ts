// The floor and the four walls.
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  Mesh,
  MeshStandardMaterial,
  type Scene,
  Vector3,
} from 'three';
import { BACK_X, DOOR_W, DOOR_X, ROOM } from '../core/layout';
import { mulberry } from '../core/rng';
import { bounced } from './bounce';
import { canvasTex } from './plant/kit';
import { Solid } from './solid';
import { texSet } from './tex';
import { tiled } from './tiling';

export interface WallRecord {
  /** Its user data `door` is the door in it. */
  m: Mesh;
  /** Points into the room. */
  n: Vector3;
  c: Vector3;
}

/** Half of the opening for a door, and its height. */
export const OPENING = { half: DOOR_W / 2 + 0.06, h: 2.2 };
const BASEBOARD = { h: 0.1, d: 0.02, finish: { color: '#2b2824', roughness: 0.7 } };

/** The photographed resin is darker than its colour takes it to be. */
const RESIN = 2.3;

export function buildFloor(scene: Scene) {
  const photo = texSet('posadzka', [5, 4]);
  const material = new MeshStandardMaterial({
    vertexColors: true,
    metalness: 0.05,
    ...(photo ? { ...photo, color: '#8d8b84', roughness: 0.5 } : { map: paintedFloor(), roughness: 0.55 }),
  });
  // Resin stays glossy.
  material.userData.noStyle = true;
  const floor = new Mesh(new BufferGeometry(), material);
  floor.rotation.x = -Math.PI / 2;
  floor.receiveShadow = true;
  floor.geometry = sheet(floor, ROOM.w, ROOM.d, [], photo ? RESIN : 1);
  scene.add(floor);
}

/** Back, front, left, right. */
export function buildWalls(scene: Scene): WallRecord[] {
  const { w, d } = ROOM;
  const { PI } = Math;
  return [
    mkWall(scene, w, [0, -d / 2], 0, [0, 1], BACK_X),
    // Turned round, its own x runs against the room's.
    mkWall(scene, w, [0, d / 2], PI, [0, -1], -DOOR_X),
    mkWall(scene, d, [-w / 2, 0], PI / 2, [1, 0]),
    mkWall(scene, d, [w / 2, 0], -PI / 2, [-1, 0]),
  ];
}

type Pair = [x: number, z: number];

/** `door` is the middle of the opening in the wall's own frame. */
function mkWall(
  scene: Scene,
  length: number,
  at: Pair,
  ry: number,
  inwards: Pair,
  door?: number,
): WallRecord {
  const { h } = ROOM;
  const openings = door === undefined ? [] : [door];
  const m = new Mesh(new BufferGeometry(), wallMaterial());
  m.position.set(at[0], h / 2, at[1]);
  m.rotation.y = ry;
  m.receiveShadow = true;
  m.geometry = sheet(m, length, h, openings);
  m.add(baseboard(length, openings));
  scene.add(m);
  return { m, n: new Vector3(inwards[0], 0, inwards[1]), c: m.position.clone() };
}

function wallMaterial() {
  const photo = texSet('wallgrow', [3, 1]);
  return new MeshStandardMaterial({
    vertexColors: true,
    ...(photo
      ? { ...photo, color: '#d2c9b6', roughness: 0.92 }
      : { map: paintedWall(), color: '#a59c8a', roughness: 0.95 }),
  });
}

function baseboard(length: number, openings: number[]) {
  const { h, d, finish } = BASEBOARD;
  const board = new Solid();
  let from = -length / 2;
  for (const to of [...openings.map((x) => x - OPENING.half), length / 2]) {
    board.box(to - from, h, d, finish, (from + to) / 2, (h - ROOM.h) / 2, 0.01);
    from = to + 2 * OPENING.half;
  }
  return board.mesh(undefined, false);
}

/** Size of the squares whose corners carry the light. */
const CELL = 0.25;

/** Where a side of this length is cut. */
function cuts(length: number, more: number[]) {
  const n = Math.round(length / CELL);
  const all = [...Array.from({ length: n + 1 }, (_, i) => (i / n - 0.5) * length), ...more];
  return [...new Set(all)].sort((a, b) => a - b);
}

const point = new Vector3();
const light = new Color();

/**
 * The shape of an upright plane, centred, that faces its own +z and carries the light of the place where `owner`
 * stands. Openings reach from its lower edge to the height of a door; the texture lies as on a whole plane.
 */
function sheet(owner: Mesh, w: number, h: number, openings: number[], lift = 1) {
  const top = OPENING.h - h / 2;
  const sides = openings.flatMap((x) => [x - OPENING.half, x + OPENING.half]);
  const xs = cuts(w, sides);
  const ys = cuts(h, openings.length ? [top] : []);
  const positions: number[] = [];
  const normals: number[] = [];
  const uvs: number[] = [];
  const colors: number[] = [];
  const index: number[] = [];
  owner.updateMatrixWorld();
  for (const y of ys) {
    for (const x of xs) {
      positions.push(x, y, 0);
      normals.push(0, 0, 1);
      uvs.push(x / w + 0.5, y / h + 0.5);
      bounced(owner.localToWorld(point.set(x, y, 0)), light).multiplyScalar(lift);
      colors.push(light.r, light.g, light.b);
    }
  }
  const open = (x: number, y: number) => y < top && openings.some((o) => Math.abs(x - o) < OPENING.half);
  for (let j = 0; j < ys.length - 1; j++) {
    for (let i = 0; i < xs.length - 1; i++) {
      if (open((xs[i] + xs[i + 1]) / 2, (ys[j] + ys[j + 1]) / 2)) continue;
      const a = j * xs.length + i;
      const b = a + xs.length;
      index.push(a, a + 1, b + 1, a, b + 1, b);
    }
  }
  const g = new BufferGeometry();
  g.setAttribute('position', new BufferAttribute(new Float32Array(positions), 3));
  g.setAttribute('normal', new BufferAttribute(new Float32Array(normals), 3));
  g.setAttribute('uv', new BufferAttribute(new Float32Array(uvs), 2));
  g.setAttribute('color', new BufferAttribute(new Float32Array(colors), 3));
  g.setIndex(index);
  return g;
}

/** For a room without photos. */
function paintedFloor() {
  const r = mulberry(12);
  const channel = (dark: number, light: number) => (r() < 0.5 ? dark : light);
  const texture = canvasTex(512, 512, (g, w, h) => {
    g.fillStyle = '#4b4c47';
    g.fillRect(0, 0, w, h);
    for (let i = 0; i < 6000; i++) {
      g.fillStyle = `rgba(${channel(20, 150)},${channel(20, 150)},${channel(18, 140)},0.12)`;
      g.fillRect(r() * w, r() * h, 1.5, 1.5);
    }
  });
  return tiled(texture, 5, 4);
}

function paintedWall() {
  const r = mulberry(31);
  const texture = canvasTex(512, 512, (g, w, h) => {
    g.fillStyle = '#b8b0a0';
    g.fillRect(0, 0, w, h);
    for (let i = 0; i < 500; i++) {
      const x = r() * w;
      const y = r() * h;
      const radius = 10 + 50 * r();
      const rgb = r() < 0.5 ? '60,50,40' : '255,250,240';
      const blot = g.createRadialGradient(x, y, 0, x, y, radius);
      blot.addColorStop(0, `rgba(${rgb},0.08)`);
      blot.addColorStop(1, `rgba(${rgb},0)`);
      g.fillStyle = blot;
      g.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
    }
  });
  return tiled(texture, 3);
}
