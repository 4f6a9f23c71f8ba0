// The coffee shop's building: shell, front and what bounds the hall for good. The grow room is its back room. What
// stands in the hall is made in interior.ts.
import { Box3, Group, MeshStandardMaterial, PlaneGeometry, Vector3 } from 'three';
import { BACK_X, DOOR_X } from '../core/layout';
import { walls } from '../player/sight';
import type { Collider } from '../player/types';
import type { Finish } from '../room/solid';
import { createBays, createShutBays } from './building/bays';
import { frontPictures, middleSegment } from './building/front';
import { buildShell } from './building/shell';
import { H, Works } from './building/works';
import { OFF } from './frame';
import { hang } from './interior/pictures';
import { corner, PLASTER } from './interior/walls';
import type { Kit } from './kit';
import type { Site } from './site';

const GREEN: Finish = { color: '#2c4a3a', roughness: 0.8 };
const LIME: Finish = { color: '#d9cfbb', roughness: 0.95 };
const CEILING: Finish = { color: '#f1ece2', roughness: 0.92 };
const BEAM: Finish = { color: '#7a5536', roughness: 0.75 };
const SKIRTING: Finish = { color: '#1f3529', roughness: 0.7 };
const STONE: Finish = { color: '#8f8a80', roughness: 0.85 };

/** Openings in the walls across the building. */
const ROOM_DOOR = { x: DOOR_X, half: 0.535, h: 2.2 };
const YARD_DOOR = { x: BACK_X, half: 0.6, h: 2.32 };

/** The front on both sides of its door, windows and all. It is closed whatever stands behind it. */
const FRONT: readonly [number, number, number, number][] = [
  [-2.6, -0.55, 7.9, 8.1],
  [0.55, 2.6, 7.9, 8.1],
  [-6.3, -2.6, 7.9, 8.12],
  [2.6, 6.3, 7.9, 8.12],
];

/** x0, x1, z0, z1 of all that never moves. */
const SOLID: readonly [number, number, number, number][] = [
  [-6.2, YARD_DOOR.x - YARD_DOOR.half, -10.35, -10.15],
  [YARD_DOOR.x + YARD_DOOR.half, 6.2, -10.35, -10.15],
  [-6.2, -6.0, -10.1, 8.1],
  [6.0, 6.2, -10.1, 8.1],
  [-6.1, ROOM_DOOR.x - ROOM_DOOR.half, -2.1, -1.9],
  [ROOM_DOOR.x + ROOM_DOOR.half, 6.1, -2.1, -1.9],
  ...FRONT,
  // The gaps beside the grow room: whoever is pushed aside in there must not end up between two walls.
  [-6.1, -5.1, -10.1, -2],
  [5.1, 6.1, -10.1, -2],
];

export type Building = ReturnType<typeof createBuilding>;

export function createBuilding(site: Site, kit: Kit, shut = createShutBays(kit)) {
  const group = new Group();
  const pictures = frontPictures();
  group.add(buildShell(kit), middleSegment(pictures));
  const inner = new Group();
  inner.add(inside(), floor(kit));
  const bays = createBays(group, pictures, shut);
  site.world.add(group, inner);
  site.colliders.push(...SOLID.map(([x0, x1, z0, z1]): Collider => ({ x0, x1, z0, z1 })));
  for (const [x0, x1, z0, z1] of FRONT)
    walls.push(new Box3(new Vector3(x0, 0, z0), new Vector3(x1, H, z1)).translate(OFF));
  const { stickerT, plaqueT } = pictures;
  return {
    bays,
    stickerT,
    plaqueT,
    /** What only shows from near by: may be hidden from far off. No light is in it. */
    inner,
  };
}

/** Oak boards under the whole ground floor, the neighbours' included. */
function floor({ T, NRM, at }: Kit) {
  const group = new Group();
  const material = new MeshStandardMaterial({
    map: T.wood,
    normalMap: NRM.wood ?? null,
    color: '#e2c9a2',
    roughness: 0.55,
  });
  material.normalScale.set(0.6, 0.6);
  // Waxed, so it mirrors the lamps a little.
  material.userData.noStyle = true;
  at(group).plane(12.2, 10, 0, 0.001, 3, material, undefined, [7, 5]);
  return group;
}

/** Ceiling, the partition to the back room and the inside of the back wall. */
function inside() {
  const works = new Works();
  ceiling(works);
  for (let z = -0.95; z < 7.8; z += 1.45) works.wood(12, 0.13, 0.12, 0, H - 0.14, z, BEAM, 0.01);
  // Before the back room's own sill.
  works.add(new PlaneGeometry(1.07, 0.06), STONE, ROOM_DOOR.x, 0.002, -1.87, -Math.PI / 2);
  across(works, ROOM_DOOR, -2, 6.1, GREEN);
  across(works, YARD_DOOR, -10.25, 6.2, LIME);
  boarding(works);
  works.dim((_x, y, z) => (z < 0 && y < H - 0.02 ? corner(y) * corner(H - y) : 1));
  pictures(works);
  const group = works.done();
  // After the side walls, which hide much of it while the shop is small.
  for (const o of group.children) o.renderOrder = 1;
  return group;
}

/** Print, x, middle above the floor and height. None hangs where a side wall stands at one of the shop's levels. */
const PICTURES: [number, number, number, number][] = [
  [4, -2.05, 1.72, 0.46],
  [0, -3.22, 1.82, 0.8],
  [1, -3.92, 2.04, 0.4],
  [3, -3.92, 1.52, 0.4],
  [2, -5.15, 1.8, 0.86],
  [5, 3.2, 1.82, 0.8],
  [3, 3.9, 2.04, 0.4],
  [4, 3.9, 1.52, 0.4],
  [1, 5.15, 1.8, 0.86],
];

/** On the partition, for the side walls give it free as the shop grows. */
function pictures(works: Works) {
  works.frame.makeRotationY(-Math.PI / 2).setPosition(0, 0, FACE - PLASTER);
  for (const [print, x, y, h] of PICTURES) hang(works, 1, print, y, -x, h);
  works.frame.identity();
}

/** Where the hall's main lamp hangs. */
const LAMP = { z: 3.5, below: 0.39, intensity: 9, decay: 1.6 };

/** Close above the lamp, plain white would be blinding: there the paint is darker. */
function ceiling(works: Works) {
  const sheet = new PlaneGeometry(2, 2, 36, 36);
  const { position } = sheet.attributes;
  // Its corners crowd around the lamp.
  const spread = (t: number, before: number, behind: number) =>
    Math.sign(t) * Math.abs(t) ** 1.8 * (t < 0 ? before : behind);
  for (let i = 0; i < position.count; i++) {
    const x = spread(position.getX(i), 6.1, 6.1);
    position.setXY(i, x, spread(position.getY(i), 5.5, 4.5));
  }
  works.add(sheet, CEILING, 0, H - 0.01, LAMP.z, Math.PI / 2);
  works.dim((x, _y, z) => {
    const far = Math.hypot(x, LAMP.below, z - LAMP.z);
    const light = (LAMP.intensity * LAMP.below) / far ** (1 + LAMP.decay);
    return 1 / (1 + light / 2);
  });
}

function across(works: Works, door: typeof ROOM_DOOR, z: number, half: number, finish: Finish) {
  const [from, to] = [door.x - door.half, door.x + door.half];
  works.box(from + half, H, 0.2, (from - half) / 2, 0, z, finish, 0);
  works.box(half - to, H, 0.2, (half + to) / 2, 0, z, finish, 0);
  works.box(to - from, H - door.h, 0.2, door.x, door.h, z, finish, 0);
}

/** The partition's face towards the hall. */
const FACE = -1.885;
/** Where the rows of corners in the boards lie, as shares of their height: most are needed near the ends. */
const ROWS = [0, 0.05, 0.16, 0.84, 0.95, 1];

/** Tongue and groove on the partition's face, around the door's frame. */
function boarding(works: Works) {
  const face = FACE;
  const from = ROOM_DOOR.x - 0.64;
  const to = ROOM_DOOR.x + 0.64;
  const over = 2.29;
  const wall = (x0: number, x1: number, y: number) =>
    works.add(boards(x1 - x0, H - y), GREEN, (x0 + x1) / 2, (H + y) / 2, face);
  wall(-5.95, from, 0);
  wall(from, to, over);
  wall(to, 5.95, 0);
  for (const [x0, x1] of [
    [-5.95, from],
    [to, 5.95],
  ]) {
    works.box(x1 - x0, 0.12, 0.02, (x0 + x1) / 2, 0, face + 0.008, SKIRTING, 0.006);
  }
}

/** A sheet of upright boards with a groove between each two. */
function boards(width: number, height: number) {
  const n = Math.round(width / 0.146);
  const sheet = new PlaneGeometry(width, height, 3 * n, ROWS.length - 1);
  const { position } = sheet.attributes;
  for (let i = 0; i < position.count; i++) {
    const column = i % (3 * n + 1);
    const edge = column % 3;
    position.setX(i, ((Math.floor(column / 3) + [0, 0.04, 0.96][edge]) * width) / n - width / 2);
    position.setY(i, (0.5 - ROWS[Math.floor(i / (3 * n + 1))]) * height);
    position.setZ(i, edge ? 0 : -0.006);
  }
  const faces = sheet.toNonIndexed();
  faces.computeVertexNormals();
  return faces;
}
