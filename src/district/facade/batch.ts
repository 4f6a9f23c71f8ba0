// Collects the pieces of a whole row of houses and makes one mesh of them. Thousands of boxes stand in a street, so a
// box is written straight into the mesh's arrays, without the sides that nobody can see.
import {
  BoxGeometry,
  type BufferGeometry,
  ExtrudeGeometry,
  type Group,
  Matrix4,
  type MeshStandardMaterial,
  type Shape,
  Vector3,
} from 'three';
import { hashN } from '../../core/rng';
import { LITE } from '../../room/levels';
import { Corners } from './corners';
import type { FacadeMaterials } from './materials';
import { facadePaint, type Member } from './paint';

/** Metres that one tile of brick or plaster covers. */
export const BRICK_M = 1.3;

/** The sides of a box, as seen from the street. */
export const SIDE = { right: 1, left: 2, top: 4, bottom: 8, front: 16, back: 32 } as const;
const ALL = 63;
/** A piece whose back touches the wall. */
export const ON_WALL = ALL - SIDE.back;

// Heights between which somebody's eyes may be: the tops of what stands higher are never seen, nor the undersides of
// what lies lower.
const EYES = { low: 0.7, high: 4 };
/** On a phone's screen nobody can tell how far mouldings up there stand out, if it is less than this. */
const FLAT = 0.25;

/** A box around the origin with texture coordinates in tiles of `s` metres. */
export function boxM(w: number, h: number, d: number, s = BRICK_M): BufferGeometry {
  const geometry = new BoxGeometry(w, h, d);
  const { uv } = geometry.attributes;
  const spans = [d, h, d, h, w, d, w, d, w, h, w, h];
  for (let i = 0; i < uv.count; i++) {
    const side = 2 * Math.floor(i / 4);
    uv.setXY(i, (uv.getX(i) * spans[side]) / s, (uv.getY(i) * spans[side + 1]) / s);
  }
  return geometry;
}

/** An outline made `depth` thick, from z = 0 forward, with texture coordinates in tiles of `s` metres. */
export function shapeM(shape: Shape, depth: number, s = BRICK_M): BufferGeometry {
  const geometry = new ExtrudeGeometry(shape, { depth, bevelEnabled: false, curveSegments: 10 });
  const { uv } = geometry.attributes;
  for (let i = 0; i < uv.count; i++) uv.setXY(i, uv.getX(i) / s, uv.getY(i) / s);
  geometry.setIndex(Array.from({ length: uv.count }, (_, i) => i));
  geometry.clearGroups();
  return geometry;
}

const kept = new Map<string, BufferGeometry>();

/** A shape that several houses have: cutting an outline takes longer than all the boxes of a house. */
export function shared(key: string, make: () => BufferGeometry): BufferGeometry {
  let shape = kept.get(key);
  if (!shape) {
    shape = make();
    kept.set(key, shape);
  }
  return shape;
}

const tilt = new Matrix4();
const place = new Vector3();

export class Batch {
  /** Where the next piece goes. */
  m = new Matrix4();
  private readonly stack: Matrix4[] = [];
  /** Panes, blinds and sashes throw no shadow, so they come last and the shadow's drawing stops before them. */
  private solid = new Corners();
  private clear = new Corners();
  private readonly paint;
  private house = 0;
  private pieces = 0;

  constructor(M: FacadeMaterials) {
    this.paint = facadePaint(M);
  }

  push(matrix?: Matrix4) {
    this.stack.push(this.m);
    if (!matrix) return;
    this.m = this.m.clone().multiply(matrix);
    if (this.stack.length > 1) return;
    place.setFromMatrixPosition(this.m);
    this.house = Math.floor(256 * hashN(Math.round(100 * place.x), Math.round(100 * place.z)));
  }

  pop() {
    this.m = this.stack.pop() ?? this.m;
  }

  /** Puts the geometry's origin at the place, tilted about x and then turned about y. The batch frees it. */
  add(
    material: MeshStandardMaterial,
    geometry: BufferGeometry,
    x: number,
    y: number,
    z: number,
    ry = 0,
    rx = 0,
  ) {
    const at = new Matrix4().makeRotationY(ry);
    if (rx) at.multiply(tilt.makeRotationX(rx));
    at.setPosition(x, y, z).premultiply(this.m);
    const member = this.paint.member(material);
    this.bin(member).add(geometry, at, this.skin(member));
  }

  /** `y` is the box's bottom, x and z its middle; `sides` are those that may be seen. */
  box(
    material: MeshStandardMaterial,
    w: number,
    h: number,
    d: number,
    x: number,
    y: number,
    z: number,
    ry = 0,
    sides: number = ALL,
  ) {
    if (ry) {
      const frame = this.m;
      this.m = new Matrix4().makeRotationY(ry).setPosition(x, 0, z).premultiply(frame);
      this.box(material, w, h, d, 0, y, 0, 0, sides);
      this.m = frame;
      return;
    }
    const { elements: e } = this.m;
    const middle = e[1] * x + e[5] * (y + h / 2) + e[9] * z + e[13];
    let seen = sides;
    if (middle + h / 2 > EYES.high) seen &= ~SIDE.top;
    if (middle - h / 2 < EYES.low) seen &= ~SIDE.bottom;
    if (LITE && d < FLAT && middle - h / 2 > EYES.high) seen &= ~(SIDE.left | SIDE.right);
    const member = this.paint.member(material);
    this.bin(member).box(this.m, w, h, d, x, y + h / 2, z, seen, this.skin(member, h));
  }

  /** Makes the mesh of all pieces so far, puts it into the group, and starts anew. */
  build(group: Group, { shadow = true } = {}) {
    const { solid, clear } = this;
    this.solid = new Corners();
    this.clear = new Corners();
    if (!solid.count && !clear.count) return;
    group.add(this.paint.mesh(Corners.build([solid, clear], BRICK_M), shadow ? solid.count : 0));
  }

  private bin({ shadow }: Member) {
    return shadow ? this.solid : this.clear;
  }

  /**
   * What the paint knows of a piece: its material, a number by chance for its house and one for itself, and its height
   * in steps of 5 cm.
   */
  private skin({ number, pane }: Member, height = 0) {
    const piece = ++this.pieces;
    const own = pane ? Math.floor(256 * hashN(piece)) : 0;
    const high = Math.min(255, Math.round(20 * height));
    return number | (this.house << 8) | (own << 16) | (high << 24);
  }
}
