// The storage shelf, whose boards show what the stock holds.
import {
  Box3,
  BoxGeometry,
  type BufferGeometry,
  CylinderGeometry,
  Group,
  PlaneGeometry,
  type Scene,
  Vector3,
} from 'three';
import { POTS } from '../core/items';
import type { Inventory } from '../core/types';
import { clearGroup } from './free';
import { sign } from './label';
import { once } from './lazy';
import { cyl, drum, lathe } from './models/shapes';
import { inside, inwards, WALLS } from './pots';
import { type Cell, type PrintName, printCell, stockPrints } from './prints';
import { shade } from './shade';
import { type Finish, finished, Solid } from './solid';
import { boxTarget } from './targets';
import { METAL } from './tents';

/** Width, depth and the heights of the boards, from the bottom up. */
export const SH = { w: 2.4, d: 0.45, levels: [0.12, 0.62, 1.12, 1.62] };
const [POTS_Y, SOIL_Y, , BOTTLES_Y] = SH.levels.map((y) => y + 0.01);

const BOARD: Finish = { color: '#6b6e70', roughness: 0.5, metalness: 0.5 };
/** The plain parts of what stands here take a white spot of the prints' picture. */
const plain = (color: string, roughness = 0.6): Finish => ({ color, roughness, print: PLAIN() });
const PLAIN = once(() => {
  const [u0, v0, u1, v1] = printCell('blank');
  const [u, v] = [(u0 + u1) / 2, (v0 + v1) / 2];
  return [u, v, u, v] as Cell;
});
const printed = (name: PrintName, roughness: number): Finish => ({
  color: '#ffffff',
  roughness,
  print: printCell(name),
});

const BOTTLES = [
  ['grow', '#5fbf4a'],
  ['bloom', '#c46ad8'],
  ['calmag', '#e8e2c8'],
  ['pk', '#e8a23a'],
] as const;
const BOTTLE_ML = 250;
const CAP = '#222222';
const SEED_BOX = '#e7d29a';
const BAGS = ['cheap', 'uni', 'light', 'super'] as const;
const BOXES = [
  ['box0', '#c9b38a'],
  ['box1', '#8aa0b4'],
  ['box2', '#b4708a'],
  ['box3', '#9bb07a'],
] as const;
const MOST = { bottles: 6, bags: 8, pots: 5, boxes: 10 };
/** Boxes of small goods side by side, and how much higher the second row stands. */
const COLUMNS = 5;
const UP = 0.085;

/** Sizes, in metres. */
const BOTTLE: Size = [0.072, 0.19, 0.072];
const SEEDS: Size = [0.2, 0.1, 0.14];
const SACK: Size = [0.26, 0.38, 0.14];
const SMALL_BOX: Size = [0.12, 0.08, 0.16];
/** Spare pots are drawn smaller than planted ones. */
const SPARE = 0.6;

/** The first thing on a board stands here. */
const START = -SH.w / 2 + 0.08;

const goods = once(() => finished({ map: stockPrints() }));

export function buildShelf(scene: Scene) {
  const shelf = new Group();
  shelf.position.set(-4.7, 0, 2.2);
  shelf.rotation.y = Math.PI / 2;
  const frame = new Solid();
  for (const x of [-SH.w / 2, 0, SH.w / 2])
    for (const z of [-SH.d / 2, SH.d / 2]) frame.box(0.03, 1.9, 0.03, METAL, x, 0.95, z);
  for (const y of SH.levels) frame.box(SH.w + 0.03, 0.02, SH.d, BOARD, 0, y, 0);
  shelf.add(frame.mesh(), shade(SH.w, SH.d));
  const hit = boxTarget('storage', shelf, [SH.w, 1.9, 0.55], [0, 0.95, 0]);
  shelf.add(sign('MAGAZYN', 256, '#cf9d4a', [0, 2, 0], 0.6));
  const contents = new Group();
  shelf.add(contents);
  scene.add(shelf);

  /** What the goods take up by now. */
  const rooms: Box3[] = [];
  let last = '';
  return {
    shelf,
    hit,
    rooms,
    /** Does nothing while the shelf would look the same: watering changes the stock every frame. */
    updateShelves(inv: Inventory, things: readonly Box3[] = []) {
      const shown = countShown(inv);
      shelf.updateWorldMatrix(true, false);
      const key = JSON.stringify([shown, things.length && [things, shelf.matrixWorld]]);
      if (key === last) return;
      last = key;
      clearGroup(contents);
      rooms.length = 0;
      const s = new Solid();
      for (const { room, build } of [...bottles(shown), ...bags(shown), ...spares(shown)]) {
        world.copy(room).applyMatrix4(shelf.matrixWorld).expandByScalar(-TOUCH);
        if (things.some((thing) => thing.intersectsBox(world))) continue;
        rooms.push(room);
        build(s);
      }
      if (!s.empty) contents.add(s.mesh(goods()));
    },
  };
}

/** Goods and other things may overlap by this much. */
const TOUCH = 0.01;
const world = new Box3();

/** One piece of the stock: where it is, in the shelf's frame, and how it gets there. */
interface Piece {
  room: Box3;
  build(s: Solid): void;
}

type Size = [width: number, height: number, depth: number];

/** Around something that stands at a height. */
const around = ([w, h, d]: Size, x: number, bottom: number, z: number) =>
  new Box3(new Vector3(x - w / 2, bottom, z - d / 2), new Vector3(x + w / 2, bottom + h, z + d / 2));

/** How many of each thing show. */
function countShown({ nut, soil, pots, items, seeds }: Inventory) {
  return {
    bottles: BOTTLES.map(([id]) => Math.min(MOST.bottles, Math.ceil((nut[id] || 0) / BOTTLE_ML))),
    seeds: seeds.some(({ n }) => n > 0),
    bags: BAGS.flatMap((id) => Array.from({ length: soil[id] || 0 }, () => id)).slice(0, MOST.bags),
    pots: Object.keys(POTS).map((id) => Math.min(MOST.pots, pots[id] || 0)),
    boxes: Math.min(MOST.boxes, Object.values(items).filter((n) => n > 0).length),
  };
}
type Shown = ReturnType<typeof countShown>;

/** Top board: bottles in two rows, and the box with the seeds. */
function bottles(shown: Shown): Piece[] {
  const all: Piece[] = [];
  let x = START;
  BOTTLES.forEach((kind, i) => {
    const n = shown.bottles[i];
    for (let j = 0; j < n; j++) {
      const front = j % 2 === 1;
      const [at, z] = [x, front ? 0.08 : -0.08];
      all.push({ room: around(BOTTLE, at, BOTTLES_Y, z), build: (s) => bottle(s, kind, at, z) });
      if (front) x += 0.08;
    }
    if (n > 0) x += 0.12;
  });
  if (shown.seeds) {
    const end = SH.w / 2 - 0.16;
    all.push({
      room: around(SEEDS, end, BOTTLES_Y, 0),
      build: (s) => carton(s, 'seeds', SEED_BOX, SEEDS, end, BOTTLES_Y + SEEDS[1] / 2, 0, 0.7),
    });
  }
  return all;
}

function bottle(s: Solid, kind: (typeof BOTTLES)[number], x: number, z: number) {
  const [name, color] = kind;
  s.add(bottleShape(), plain(color, 0.4), x, BOTTLES_Y, z);
  // No two stand quite alike.
  const turned = 0.9 * Math.sin(97 * x + 31 * z);
  s.add(cyl(0.0358, 0.0358, 0.07, 20, true), printed(name, 0.7), x, BOTTLES_Y + 0.075, z, 0, turned);
  s.add(drum(0.018, 0.018, 0.03, 0.002, 16), plain(CAP), x, BOTTLES_Y + 0.175, z);
}

const bottleShape = () =>
  lathe(
    [
      [0, 0],
      [0.035, 0],
      [0.035, 0.125],
      [0.016, 0.148],
      [0.016, 0.16],
    ],
    20,
    0.004,
  );

/** A box with its print on the front. */
function carton(
  s: Solid,
  print: PrintName,
  color: string,
  [w, h, d]: Size,
  x: number,
  y: number,
  z: number,
  roughness = 0.8,
) {
  s.box(w, h, d, plain(color, roughness), x, y, z);
  s.add(new PlaneGeometry(0.96 * w, 0.94 * h), printed(print, roughness), x, y, z + d / 2 + 0.0006);
}

/** Second board from below. The one above it is for the jars. */
const bags = (shown: Shown): Piece[] =>
  shown.bags.map((id, i) => {
    const x = -0.99 + 0.28 * i;
    return {
      room: around(SACK, x, SOIL_Y, 0),
      build: (s) => s.add(sack(), printed(id, 0.9), x, SOIL_Y + SACK[1] / 2, 0, 0, 0, -0.08),
    };
  });

/** A filled bag, flat towards its seams. */
function sack(): BufferGeometry {
  const g = new BoxGeometry(...SACK, 6, 8, 4);
  const { position, uv } = g.attributes;
  // The first four sides, which are its narrow ones, show the ground of the print.
  const narrow = 2 * (9 * 5 + 7 * 5);
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    if (i < narrow) uv.setXY(i, 0.5, 0.99);
    position.setX(i, x * (1 - 0.25 * (y / 0.19) ** 2));
    position.setZ(i, z * Math.max(0.2, 1 - 0.35 * (x / 0.13) ** 2 - 0.5 * (y / 0.19) ** 4));
  }
  g.computeVertexNormals();
  return g;
}

/** Bottom board: stacks of empty pots, then boxes of small goods in two rows. */
function spares(shown: Shown): Piece[] {
  const all: Piece[] = [];
  let x = -1;
  Object.values(POTS).forEach(({ L, tex }, kind) => {
    const n = shown.pots[kind];
    if (!n) return;
    const k = SPARE * Math.cbrt(L / 11);
    const at = x;
    all.push({
      room: around([0.34 * k, 0.25 * k + 0.04 * (n - 1), 0.34 * k], at, POTS_Y, 0),
      build(s) {
        const wall = { ...(tex === 'felt' ? FELT : WALLS[tex]), print: PLAIN() };
        for (let j = 0; j < n; j++) {
          const cone = () => new CylinderGeometry(0.17 * k, 0.145 * k, 0.25 * k, 24, 1, true);
          const y = POTS_Y + 0.125 * k + 0.04 * j;
          s.add(cone(), wall, at, y, 0);
          s.add(inwards(cone()), inside(wall), at, y, 0);
        }
      },
    });
    x += 0.26;
  });
  // What stands on another box goes with it.
  for (let column = 0; column < Math.min(COLUMNS, shown.boxes); column++) {
    const at = x + 0.1 + 0.14 * column;
    const high = column + COLUMNS < shown.boxes ? 2 : 1;
    const [w, h, d] = SMALL_BOX;
    all.push({
      room: around([w, h + UP * (high - 1), d], at, POTS_Y, 0.05),
      build(s) {
        for (let row = 0; row < high; row++) {
          const [print, color] = BOXES[(column + COLUMNS * row) % BOXES.length];
          carton(s, print, color, SMALL_BOX, at, POTS_Y + h / 2 + UP * row, 0.05);
        }
      },
    });
  }
  return all;
}

const FELT: Finish = { color: '#2f2e2a', roughness: 1 };
