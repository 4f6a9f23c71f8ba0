// Many still pieces as one geometry. Boxes wait as a few numbers each until all are known; then every array is made
// once, in its final size.
import { BufferAttribute, BufferGeometry, Matrix3, type Matrix4, Vector3 } from 'three';

/** Four bytes that every corner of a piece carries, in one number, the first one lowest. */
export type Skin = number;

interface Shape {
  geometry: BufferGeometry;
  at: Matrix4;
  skin: Skin;
}

// The corners of a box's sides, each from where its picture begins and around: right, left, top, bottom, front, back. A
// corner's bits say whether it is the box's right one, an upper one and a front one.
const SIDES = [5, 1, 3, 7, 0, 4, 6, 2, 6, 7, 3, 2, 0, 1, 5, 4, 4, 5, 7, 6, 1, 0, 2, 3];
const QUAD = [0, 1, 2, 0, 2, 3];
/** The corners of the box that is being written. */
const ends = new Float64Array(24);
/** Numbers that a waiting box takes: its frame, its middle there, its size, its sides and its skin. */
const BOX = 9;

const turn = new Matrix3();
const point = new Vector3();

export class Corners {
  /** Length of the index so far: three for each triangle. */
  count = 0;
  private corners = 0;
  private boxes = new Float32Array(BOX * 64);
  /** The same memory, for whole numbers. */
  private bits = new Uint32Array(this.boxes.buffer);
  private used = 0;
  private readonly frames: Matrix4[] = [];
  private frame: Matrix4 | undefined;
  private readonly shapes: Shape[] = [];

  /**
   * A box around a point of the frame, which only turns and moves, and stays as it is from now on. `sides` are the
   * bits of those to draw: right, left, top, bottom, front, back.
   */
  box(
    frame: Matrix4,
    w: number,
    h: number,
    d: number,
    x: number,
    y: number,
    z: number,
    sides: number,
    skin: Skin,
  ) {
    if (frame !== this.frame) {
      this.frames.push(frame);
      this.frame = frame;
    }
    if (this.used + BOX > this.boxes.length) {
      const wider = new Float32Array(2 * this.boxes.length);
      wider.set(this.boxes);
      this.boxes = wider;
      this.bits = new Uint32Array(wider.buffer);
    }
    const { boxes, bits, used: o } = this;
    bits[o] = this.frames.length - 1;
    boxes[o + 1] = x;
    boxes[o + 2] = y;
    boxes[o + 3] = z;
    boxes[o + 4] = w;
    boxes[o + 5] = h;
    boxes[o + 6] = d;
    bits[o + 7] = sides;
    bits[o + 8] = skin;
    this.used += BOX;
    for (let left = sides; left; left &= left - 1) {
      this.corners += 4;
      this.count += 6;
    }
  }

  /** Any geometry with normals, texture coordinates and an index; it has to live until the building. */
  add(geometry: BufferGeometry, at: Matrix4, skin: Skin) {
    this.shapes.push({ geometry, at, skin });
    this.corners += geometry.attributes.position.count;
    this.count += geometry.index?.count ?? 0;
  }

  /** One geometry of several collections, in their order; `tile` is the length that a box's picture covers. */
  static build(collections: Corners[], tile: number): BufferGeometry {
    const sum = (key: 'corners' | 'count') => collections.reduce((n, c) => n + c[key], 0);
    const out = new Arrays(sum('corners'), sum('count'));
    for (const { boxes, bits, used, frames, shapes } of collections) {
      const facings = frames.map(facing);
      for (let i = 0; i < used; i += BOX) out.box(boxes, bits, i, frames[bits[i]], facings[bits[i]], tile);
      for (const { geometry, at, skin } of shapes) {
        out.shape(geometry, at, skin);
        geometry.dispose();
      }
    }
    return out.geometry();
  }
}

/** A direction as signed bytes. */
const packed = (x: number, y: number, z: number) =>
  (Math.round(127 * x) & 255) | ((Math.round(127 * y) & 255) << 8) | ((Math.round(127 * z) & 255) << 16);

/** Which way the six sides of a box in this frame look. */
const facing = ({ elements: e }: Matrix4) =>
  [0, 4, 8].flatMap((i) => [packed(e[i], e[i + 1], e[i + 2]), packed(-e[i], -e[i + 1], -e[i + 2])]);

/** What the graphics card gets. */
class Arrays {
  private readonly position;
  private readonly normal;
  private readonly uv;
  private readonly skin;
  private readonly index;
  private corner = 0;
  private next = 0;

  constructor(corners: number, count: number) {
    this.position = new Float32Array(3 * corners);
    this.normal = new Int32Array(corners);
    this.uv = new Float32Array(2 * corners);
    this.skin = new Uint32Array(corners);
    this.index = corners > 65_535 ? new Uint32Array(count) : new Uint16Array(count);
  }

  /** The box that stands at `o` in the list; `bits` is the same list as whole numbers. */
  box(
    list: Float32Array,
    bits: Uint32Array,
    o: number,
    { elements: e }: Matrix4,
    facing: number[],
    tile: number,
  ) {
    const w = list[o + 4];
    const h = list[o + 5];
    const d = list[o + 6];
    const x = list[o + 1] - w / 2;
    const y = list[o + 2] - h / 2;
    const z = list[o + 3] - d / 2;
    for (let k = 0; k < 3; k++) {
      const low = e[k] * x + e[k + 4] * y + e[k + 8] * z + e[k + 12];
      const up = h * e[k + 4];
      const ahead = d * e[k + 8];
      const aside = w * e[k];
      ends[k] = low;
      ends[k + 3] = low + aside;
      ends[k + 6] = low + up;
      ends[k + 9] = low + up + aside;
      ends[k + 12] = low + ahead;
      ends[k + 15] = low + ahead + aside;
      ends[k + 18] = low + ahead + up;
      ends[k + 21] = low + ahead + up + aside;
    }

    const { position, uv, index } = this;
    const sides = bits[o + 7];
    for (let side = 0; side < 6; side++) {
      if (!(sides & (1 << side))) continue;
      const first = this.corner;
      for (let i = 0; i < 4; i++) {
        const from = 3 * SIDES[4 * side + i];
        const to = 3 * (first + i);
        position[to] = ends[from];
        position[to + 1] = ends[from + 1];
        position[to + 2] = ends[from + 2];
        this.normal[first + i] = facing[side];
        this.skin[first + i] = bits[o + 8];
      }
      const t = 2 * first;
      uv[t + 2] = uv[t + 4] = (side < 2 ? d : w) / tile;
      uv[t + 5] = uv[t + 7] = (side === 2 || side === 3 ? d : h) / tile;
      for (let i = 0; i < 6; i++) index[this.next + i] = first + QUAD[i];
      this.corner += 4;
      this.next += 6;
    }
  }

  shape({ attributes, index }: BufferGeometry, at: Matrix4, skin: Skin) {
    const { position, normal, uv } = attributes;
    turn.getNormalMatrix(at);
    const first = this.corner;
    for (let k = 0; k < position.count; k++) {
      const i = this.corner++;
      point
        .fromBufferAttribute(position, k)
        .applyMatrix4(at)
        .toArray(this.position, 3 * i);
      const { x, y, z } = point.fromBufferAttribute(normal, k).applyMatrix3(turn).normalize();
      this.normal[i] = packed(x, y, z);
      this.uv[2 * i] = uv.getX(k);
      this.uv[2 * i + 1] = uv.getY(k);
      this.skin[i] = skin;
    }
    if (index) for (let k = 0; k < index.count; k++) this.index[this.next++] = first + index.getX(k);
  }

  geometry(): BufferGeometry {
    const g = new BufferGeometry();
    g.setAttribute('position', new BufferAttribute(this.position, 3));
    g.setAttribute('normal', new BufferAttribute(new Int8Array(this.normal.buffer), 4, true));
    g.setAttribute('uv', new BufferAttribute(this.uv, 2));
    g.setAttribute('skin', new BufferAttribute(new Uint8Array(this.skin.buffer), 4));
    g.setIndex(new BufferAttribute(this.index, 1));
    return g;
  }
}
