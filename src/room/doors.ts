// A door in its frame, built through the wall. Its own frame: x along the wall, the grow room before it (−z), the hall or
// the yard behind.
import { type BufferGeometry, Group, PlaneGeometry, type Texture, Vector2 } from 'three';
import { DOOR_X, ROOM } from '../core/layout';
import { wallSign } from './label';
import { cyl, drum, roundBox } from './models/shapes';
import { finished, Solid } from './solid';
import { texSet } from './tex';
import { OPENING } from './walls';

export interface DoorOptions {
  x?: number;
  z?: number;
  /** Turn about y. */
  ry?: number;
  /** What the signs say on the grow room's side, and on the other. */
  inner?: string;
  outer?: string;
  /** Thickness of what the wall is covered with on the other side. */
  cover?: number;
}

const HW = OPENING.half;
const HH = OPENING.h;
/** Thickness of the frame's boards. */
const T = 0.025;
/** The two faces of the wall. */
const Z0 = 0.02;
const Z1 = 0.24;

/** Half the width of a door's frame as one sees it, and its top. */
export const FRAME = { half: HW + 0.095, top: HH + 0.065 };

/** The signs' height, and how far they stand off the wall. */
const SIGN_Y = 2.4;
const OFF_WALL = 0.006;

const LEAF = { w: 1.014, h: 2.167, d: 0.04, bottom: 0.004 };
const HINGE = { x: -HW + T + 0.003, z: 0.16 };
/**
 * How much of their slope joints and raised frames keep for the light. Steep edges would glitter: they face lamps that the
 * leaf itself is turned away from, and nothing casts its shadow on them.
 */
const SHALLOW = 0.35;
/** Raised frames on the leaf: middle and height. */
const PANELS = [
  [0.62, 0.86],
  [1.58, 0.82],
];

const PAINT = { color: '#efe9de', roughness: 0.5 };
const METAL = { color: '#c9c4ba', roughness: 0.28, metalness: 0.9 };
const SILL = { color: '#6a5a48', roughness: 0.6 };
const KEYHOLE = { color: '#1a1a1a', roughness: 0.6 };

/** `userData.hinge` carries the leaf; positive angles open it into the grow room. */
export function buildDoor(depth = ROOM.d, options: DoorOptions = {}): Group {
  const { x = DOOR_X, z = depth / 2 - 0.02, ry = 0 } = options;
  const { inner = 'COFFEE SHOP', outer = 'UPRAWA · tylko personel', cover = 0.015 } = options;
  const door = new Group();
  door.position.set(x, 0, z);
  door.rotation.y = ry;
  door.userData.noCollide = true;
  const hinge = new Group();
  hinge.position.set(HINGE.x, 0, HINGE.z);
  hinge.add(woodwork(), fittings());
  door.userData.hinge = hinge;
  const front = wallSign(inner, 320, '#8fae62', 0.8);
  front.position.set(0, SIGN_Y, Z0 - OFF_WALL);
  front.rotation.y = Math.PI;
  const behind = wallSign(outer, 360, '#c9b23a', 0.8);
  behind.position.set(0, SIGN_Y, Z1 + cover + OFF_WALL);
  door.add(doorFrame(), hinge, front, behind);
  return door;
}

function doorFrame() {
  const s = new Solid();
  const middle = (Z0 + Z1) / 2;
  const deep = Z1 - Z0;
  s.box(2 * HW, T, deep, PAINT, 0, HH - T / 2, middle);
  // The leaf just clears the sill.
  s.add(new PlaneGeometry(2 * HW, deep), SILL, 0, 0.002, middle, -Math.PI / 2);
  for (const z of [Z0 - 0.008, Z1 + 0.008])
    s.box(2 * FRAME.half, 0.07, 0.016, PAINT, 0, FRAME.top - 0.035, z);
  const stop = Z1 - 0.03;
  s.box(2 * (HW - T), 0.02, 0.02, PAINT, 0, HH - T - 0.01, stop);
  for (const side of [-1, 1]) {
    s.box(T, HH - T, deep, PAINT, side * (HW - T / 2), (HH - T) / 2, middle);
    // They end under the top piece.
    for (const z of [Z0 - 0.008, Z1 + 0.008])
      s.box(0.07, HH - 0.005, 0.016, PAINT, side * (HW + 0.025), (HH - 0.005) / 2, z);
    s.box(0.02, HH - T, 0.02, PAINT, side * (HW - T - 0.01), (HH - T) / 2, stop);
  }
  s.box(0.004, 0.16, 0.025, METAL, HW - T - 0.002, 0.95, HINGE.z + 0.02);
  return s.mesh(undefined, false);
}

/** The leaf and its raised frames, in the hinge's frame. */
function woodwork() {
  const photo = texSet('wood', [0.5, 1]);
  if (photo) for (const map of [photo.map, photo.normalMap]) upright(map);
  const slab = { color: photo ? '#b89a7c' : '#3d2c1f', roughness: 0.55 };
  const strip = { color: photo ? '#8f765d' : '#2e2117', roughness: 0.6 };
  const s = new Solid();
  const middle = LEAF.w / 2;
  const piece = (w: number, h: number, d: number, x: number, y: number) =>
    laid(roundBox(w, h, d, 0.003, 2), x, y);
  const height = LEAF.bottom + LEAF.h / 2;
  s.add(piece(LEAF.w, LEAF.h, LEAF.d, middle, height), slab, middle, height, LEAF.d / 2);
  for (const out of [-1, 1]) {
    const z = LEAF.d / 2 + out * (LEAF.d / 2 + 0.004);
    const raised = (w: number, h: number, x: number, y: number) =>
      s.add(facing(piece(w, h, 0.008, x, y), out), strip, x, y, z);
    for (const [y, h] of PANELS) {
      for (const side of [-1, 1]) {
        raised(0.022, h, middle + side * (0.754 / 2 - 0.011), y);
        raised(0.754 - 0.044, 0.022, middle, y + side * (h / 2 - 0.011));
      }
    }
  }
  return s.mesh(finished({ ...photo, normalScale: new Vector2(SHALLOW, SHALLOW) }), false);
}

/** The grain runs up the leaf. */
function upright(map: Texture) {
  map.center.set(0.5, 0.5);
  map.rotation = Math.PI / 2;
}

/** Prints every piece as a part of the one leaf. */
function laid(geometry: BufferGeometry, x: number, y: number) {
  const { position, uv } = geometry.attributes;
  for (let i = 0; i < uv.count; i++)
    uv.setXY(i, (position.getX(i) + x) / LEAF.w, (position.getY(i) + y) / LEAF.h);
  return geometry;
}

/** Lights a piece almost as the face that it lies on, which looks `out` along z. */
function facing(geometry: BufferGeometry, out: number) {
  const { normal } = geometry.attributes;
  for (let i = 0; i < normal.count; i++)
    normal.setXYZ(i, SHALLOW * normal.getX(i), SHALLOW * normal.getY(i), out);
  geometry.normalizeNormals();
  return geometry;
}

/** Handles, keyholes, hinges and the plate against kicks. */
function fittings() {
  const s = new Solid();
  const across = Math.PI / 2;
  const middle = LEAF.w / 2;
  s.box(0.974, 0.16, 0.003, METAL, middle, 0.1, LEAF.d + 0.0015);
  for (const y of [0.22, 1.05, 1.9]) s.add(drum(0.009, 0.009, 0.1, 0.001, 14), METAL, 0, y, -0.004);
  const x = middle + 0.432;
  for (const [face, out] of [
    [0, -1],
    [LEAF.d, 1],
  ]) {
    s.add(roundBox(0.045, 0.2, 0.008, 0.003, 3), METAL, x, 0.97, face + out * 0.004);
    s.add(cyl(0.0035, 0.0035, 0.002, 12), KEYHOLE, x, 0.91, face + out * 0.0085, across);
    s.add(cyl(0.009, 0.009, 0.05, 16), METAL, x, 1, face + out * 0.03, across);
    s.add(roundBox(0.13, 0.018, 0.022, 0.007, 3), METAL, x - 0.055, 1, face + out * 0.05, 0, 0, 0.04);
  }
  return s.mesh(undefined, false);
}
