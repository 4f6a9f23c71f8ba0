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

// Sides of a box in the order of the bits that choose them: right, left, top, bottom, front, back. Of each: the axis
// that its picture's width runs along, with the direction, and the same for the height.
const SIDES = [
  [2, -1, 1, 1],
  [2, 1, 1, 1],
  [0, 1, 2, -1],
  [0, 1, 2, 1],
  [0, 1, 1, 1],
  [0, -1, 1, 1],
] as const;
const QUAD = [0, 1, 2, 0, 2, 3];
/** Numbers that a waiting box takes: three axes and its middle, its size, its sides and its skin. */
const BOX = 17;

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
  private readonly shapes: Shape[] = [];

  /** A box around the matrix's origin; the matrix only turns and moves. `sides` are the bits of those to draw. */
  box({ elements: e }: Matrix4, w: number, h: number, d: number, sides: number, skin: Skin) {
    if (this.used + BOX > this.boxes.length) {
      const wider = new Float32Array(2 * this.boxes.length);
      wider.set(this.boxes);
      this.boxes = wider;
      this.bits = new Uint32Array(wider.buffer);
    }
    const { boxes, bits, used: o } = this;
    for (let axis = 0; axis < 4; axis++) {
      for (let k = 0; k < 3; k++) boxes[o + 3 * axis + k] = e[4 * axis + k];
    }
    boxes[o + 12] = w;
    boxes[o + 13] = h;
    boxes[o + 14] = d;
    bits[o + 15] = sides;
    bits[o + 16] = skin;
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
    for (const { boxes, bits, used, shapes } of collections) {
      for (let i = 0; i < used; i += BOX) out.box(boxes, bits, i, tile);
      for (const { geometry, at, skin } of shapes) {
        out.shape(geometry, at, skin);
        geometry.dispose();
      }
    }
    return out.geometry();
  }
}

/** A share between -1 and 1 as a signed byte. */
const byte = (share: number) => Math.round(127 * share) & 255;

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
  box(list: Float32Array, bits: Uint32Array, o: number, tile: number) {
    const { position, normal, uv, skin, index } = this;
    const sides = bits[o + 15];
    for (let side = 0; side < 6; side++) {
      if (!(sides & (1 << side))) continue;
      const [u, uWay, v, vWay] = SIDES[side];
      const n = side >> 1;
      const out = side & 1 ? -1 : 1;
      const wide = list[o + 12 + u];
      const high = list[o + 12 + v];
      const first = this.corner;
      let facing = 0;
      for (let k = 0; k < 3; k++) {
        const away = out * list[o + 3 * n + k];
        const middle = list[o + 9 + k] + 0.5 * away * list[o + 12 + n];
        const du = 0.5 * uWay * wide * list[o + 3 * u + k];
        const dv = 0.5 * vWay * high * list[o + 3 * v + k];
        const p = 3 * first + k;
        position[p] = middle - du - dv;
        position[p + 3] = middle + du - dv;
        position[p + 6] = middle + du + dv;
        position[p + 9] = middle - du + dv;
        facing |= byte(away) << (8 * k);
      }
      normal.fill(facing, first, first + 4);
      skin.fill(bits[o + 16], first, first + 4);
      const t = 2 * first;
      uv[t + 2] = uv[t + 4] = wide / tile;
      uv[t + 5] = uv[t + 7] = high / tile;
      for (let k = 0; k < 6; k++) index[this.next + k] = first + QUAD[k];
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
      this.normal[i] = byte(x) | (byte(y) << 8) | (byte(z) << 16);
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
