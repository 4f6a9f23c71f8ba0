// What is of brick and stone along the canal.
import { type BufferGeometry, Matrix4, Path, Shape, ShapeGeometry } from 'three';
import { BRICK_M, ON_WALL, SIDE, shapeM } from '../facade/batch';
import type { Masonry } from '../houses/masonry';
import { KX0, KX1 } from '../layout';

const MIDDLE = (KX0 + KX1) / 2;
const BED = -1.65;
/** Top of the road bridge's deck; roads and pavements lie on it. */
const DECK = -0.02;
/** The bridge's vault: half its width, and where its sides end and how far it rises over them. */
const VAULT = { half: 3.6, spring: -1.25, rise: 0.65 };
/** Length of a coping stone, and the joint after it. */
const STONE = { long: 1.6, joint: 0.008 };

type Range = readonly [from: number, to: number];

/** Quay walls on both banks, the whole length, and their coping where no bridge lies. */
export function banksOf({ B, M }: Masonry, ...open: Range[]) {
  const [from, to] = [open[0][0], open[open.length - 1][1]];
  const [long, middle] = [to - from, (from + to) / 2];
  const brick = M.brick.szara;
  // Under the coping, and under the streets where there is none
  const high = -0.03 - BED;
  B.box(brick, 0.6, high, long, KX0 - 0.3, BED, middle, 0, SIDE.right);
  B.box(brick, 0.6, high, long, KX1 + 0.3, BED, middle, 0, SIDE.left);
  // Wet up to here
  for (const side of [1, -1])
    B.box(
      M.brick.czarna,
      0.04,
      0.75,
      long,
      side > 0 ? KX0 : KX1,
      BED,
      middle,
      0,
      SIDE.right | SIDE.left | SIDE.top,
    );
  const place = new Matrix4();
  for (const [start, end] of open) {
    const stones = Math.round((end - start) / STONE.long);
    const pitch = (end - start) / stones;
    const stone = coping(pitch - STONE.joint);
    for (let i = 0; i < stones; i++) {
      for (const side of [1, -1]) {
        // Pushed one by one: each stone has a shade of its own.
        place
          .makeRotationY(side > 0 ? 0 : Math.PI)
          .setPosition(side > 0 ? 39.38 : 48.12, 0, start + (i + 0.5) * pitch);
        B.push(place);
        B.add(M.stone, stone, 0, 0, 0);
        B.pop();
      }
    }
  }
}

/** A stone with worn edges; +x is the water's side, over which it reaches a little. */
function coping(long: number): BufferGeometry {
  const s = new Shape();
  s.moveTo(-0.225, -0.02);
  s.lineTo(0.265, -0.09);
  s.lineTo(0.265, 0.115);
  s.lineTo(0.24, 0.14);
  s.lineTo(-0.21, 0.14);
  s.lineTo(-0.225, 0.125);
  return shapeM(s, long).translate(0, 0, -long / 2);
}

/** Carries main street and tram from z 8 to 20. */
export function roadBridge({ B, M }: Masonry) {
  const [wide, from, deep] = [KX1 - KX0, 8.06, 11.88];
  // One low vault from bank to bank
  const half = wide / 2;
  const face = new Shape();
  face.moveTo(-half, BED);
  face.lineTo(-half, DECK - 0.3);
  face.lineTo(half, DECK - 0.3);
  face.lineTo(half, BED);
  face.lineTo(VAULT.half, BED);
  face.absellipse(0, VAULT.spring, VAULT.half, VAULT.rise, 0, Math.PI, false, 0);
  face.lineTo(-VAULT.half, BED);
  B.add(M.brick.szara, shapeM(face, deep), MIDDLE, 0, from);
  const arch = vault();
  for (const side of [0, 1]) {
    const z = side ? 19.94 : 8.0;
    B.add(M.stone, arch, MIDDLE, 0, z);
    const edge = side ? 19.9 : 8.1;
    B.box(M.stone, wide, 0.32, 0.42, MIDDLE, DECK - 0.32, edge);
    B.box(M.stone, wide, 1.0, 0.3, MIDDLE, DECK, edge);
    B.box(M.stone, wide + 0.1, 0.1, 0.42, MIDDLE, 0.96, edge);
  }
  B.box(M.stone, wide, 0.28, deep, MIDDLE, DECK - 0.3, from + deep / 2);
}

/** The ring of stones along the vault's edge. */
function vault() {
  const s = new Shape();
  const { half, spring, rise } = VAULT;
  s.absellipse(0, spring, half + 0.25, rise + 0.2, 0, Math.PI, false, 0);
  const hole = new Path();
  hole.absellipse(0, spring, half, rise, 0, Math.PI, false, 0);
  s.holes.push(hole);
  return shapeM(s, 0.06);
}

/** What ends canal and walks: a wall in the south, in the north the tunnel's portal and what it leaves open. */
export const ENDS = {
  south: { z: -52, x0: 35, x1: 52.5, h: 7.8 },
  north: { z: 62, x0: 35, x1: 39.75, h: 10 },
} as const;
const THICK = 1.2;
/** Where people leave the walks: passages in the south wall. */
const PASSAGES = [37.3, 50.2];
const PASSAGE = { half: 0.85, side: 1.7 };

export function ends({ B, M }: Masonry) {
  const { south, north } = ENDS;
  for (const { z, x0, x1, h } of [south, north]) {
    const [brick, wide, middle] = [M.brick.czerwona, x1 - x0, (x0 + x1) / 2];
    B.box(brick, wide, h, THICK, middle, 0, z);
    B.box(brick, KX1 - KX0, -BED, THICK, MIDDLE, BED, z);
    B.box(M.stone, wide + (h === north.h ? 0 : 0.4), 0.5, 1.5, middle, h, z);
  }
  const face = south.z + THICK / 2 - 0.05;
  const arch = ring(3.2, 3.65);
  B.add(M.stone, arch, MIDDLE, -1.1, face);
  B.add(M.stone, arch, MIDDLE, -1.1, north.z - THICK / 2 + 0.05, Math.PI);
  const way = passage(0.18);
  for (const x of PASSAGES) B.add(M.stone, way, x, 0, face);
  const before = (z: number, ry: number) => new Matrix4().makeRotationY(ry).setPosition(MIDDLE, 0, z);
  storehouse({ B, M }, before(south.z + THICK / 2, 0), 8.75, 8.75, south.h);
  storehouse({ B, M }, before(north.z - THICK / 2, Math.PI), 3.7, 8.75, north.h);
}

/**
 * Over the arches the walls were storehouses once: piers, and windows that have been bricked up. `left` and `right` are
 * metres from the canal's middle, seen from the water.
 */
function storehouse({ B, M }: Masonry, place: Matrix4, left: number, right: number, high: number) {
  const [foot, sill] = [3.35, 4.3];
  const bays = Math.round((left + right) / 2.5);
  const pitch = (left + right) / bays;
  const { stone, brick } = M;
  B.push(place);
  B.box(stone, left + right, 0.2, 0.16, (right - left) / 2, foot, 0.08, 0, ON_WALL);
  for (let i = 0; i <= bays; i++) {
    const x = i * pitch - left;
    const pier = i % bays ? x : x + (i ? -0.2 : 0.2);
    B.box(brick.czerwona, 0.4, high - foot - 0.2, 0.12, pier, foot + 0.2, 0.06, 0, ON_WALL);
    if (i === bays) break;
    B.box(brick.ciemna, 1.2, 2.1, 0.02, x + pitch / 2, sill, 0.01, 0, ON_WALL);
    B.box(stone, 1.5, 0.1, 0.12, x + pitch / 2, sill - 0.1, 0.06, 0, ON_WALL);
    B.box(stone, 1.5, 0.26, 0.05, x + pitch / 2, sill + 2.1, 0.025, 0, ON_WALL);
  }
  B.pop();
}

/** The darkness in the walls, seen from the canal: where it runs on, and where people do. */
export function darkness(end: keyof typeof ENDS): BufferGeometry {
  const shapes = [new Shape().absarc(0, -1.1, 3.2, 0, Math.PI, false)];
  if (end === 'south') for (const x of PASSAGES) shapes.push(arched(PASSAGE.half, x - MIDDLE));
  const geometry = new ShapeGeometry(shapes, 16);
  const { z } = ENDS[end];
  const before = THICK / 2 + 0.02;
  if (end === 'north') return geometry.rotateY(Math.PI).translate(MIDDLE, 0, z - before);
  return geometry.translate(MIDDLE, 0, z + before);
}

/** An upright opening with a round head. */
function arched(half: number, x = 0) {
  const s = new Shape();
  s.moveTo(x - half, 0);
  s.lineTo(x + half, 0);
  s.lineTo(x + half, PASSAGE.side);
  s.absarc(x, PASSAGE.side, half, 0, Math.PI, false);
  return s;
}

/** The stones around a passage. */
function passage(wide: number) {
  const { half, side } = PASSAGE;
  const s = arched(half + wide);
  const hole = new Path();
  hole.moveTo(-half, 0.001);
  hole.lineTo(-half, side);
  hole.absarc(0, side, half, Math.PI, 0, true);
  hole.lineTo(half, 0.001);
  s.holes.push(hole);
  return shapeM(s, 0.14);
}

function ring(inner: number, outer: number) {
  const s = new Shape();
  s.absarc(0, 0, outer, 0, Math.PI, false);
  s.absarc(0, 0, inner, Math.PI, 0, true);
  return shapeM(s, 0.2, BRICK_M);
}
