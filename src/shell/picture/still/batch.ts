// One mesh for the still parts of many things: a draw call for all of them. Each part has a range of its corners and one
// of its index, gets them when it comes to rest and gives them back when it is moved.
import {
  BufferAttribute,
  BufferGeometry,
  type Frustum,
  type Material,
  Matrix3,
  Matrix4,
  Mesh,
  Sphere,
  type TypedArray,
  Vector3,
} from 'three';
import type { Look } from './look';

export interface Slot {
  batch: Batch;
  corner: number;
  corners: number;
  at: number;
  count: number;
  /** What it takes up. */
  around: Sphere;
}

/** Room for so many corners at least, and for so many more than needed: little is copied when a few things come. */
const LEAST = 512;
const SPARE = 1.5;

type Paint = NonNullable<Look['paint']>;

const turn = new Matrix3();
const turned = new Matrix4();
const point = new Vector3();
const ball = new Sphere();

export class Batch {
  readonly mesh: Mesh<BufferGeometry, Material>;
  readonly slots = new Set<Slot>();
  /** Its shader is compiled. */
  ready = false;
  /** For so many looks it has been empty, and nobody has asked for it. */
  idle = 0;
  private corners = 0;
  private indices = 0;
  private readonly layout: [string, number][];

  constructor({ material, layout }: Look) {
    this.layout = Object.entries(layout);
    this.mesh = new Mesh(this.room(LEAST, 3 * LEAST), material);
    this.mesh.raycast = () => {};
    this.mesh.visible = false;
  }

  /** Takes a copy of the part; `matrix` brings it into the mesh's frame. */
  add({ geometry }: Mesh, look: Look, matrix: Matrix4): Slot {
    const { index } = geometry;
    const taken = corners(geometry, look);
    this.make(taken.length, look.count);
    const target = this.mesh.geometry;
    const slot: Slot = {
      batch: this,
      corner: this.corners,
      corners: taken.length,
      at: this.indices,
      count: look.count,
      around: sphereOf(geometry).clone().applyMatrix4(matrix),
    };
    for (const [name] of this.layout) {
      const to = target.attributes[name] as BufferAttribute;
      write(to, slot.corner, geometry, name, taken, look, matrix);
      to.addUpdateRange(slot.corner * to.itemSize, slot.corners * to.itemSize);
      to.needsUpdate = true;
    }
    const to = target.index as BufferAttribute;
    for (let i = 0; i < look.count; i++) {
      const from = index ? index.getX(look.start + i) : look.start + i;
      to.array[slot.at + i] = slot.corner + places[from];
    }
    this.changed(slot);
    this.corners += slot.corners;
    this.indices += slot.count;
    this.slots.add(slot);
    this.measure();
    return slot;
  }

  /** Its triangles become points; its place is free once the mesh has to be copied anyway. */
  remove(slot: Slot) {
    this.slots.delete(slot);
    const { array } = this.mesh.geometry.index as BufferAttribute;
    array.fill(0, slot.at, slot.at + slot.count);
    this.changed(slot);
    if (slot.at + slot.count === this.indices) {
      this.indices = slot.at;
      this.corners = slot.corner;
    }
    this.measure();
  }

  /** Some of it is in `sight`, if that is given; `origin` is where the mesh stands. */
  isIn(sight: Frustum | null, origin: Vector3): boolean {
    if (!sight) return this.slots.size > 0;
    for (const { around } of this.slots)
      if (sight.intersectsSphere(ball.copy(around).translate(origin))) return true;
    return false;
  }

  private changed({ at, count }: Slot) {
    const index = this.mesh.geometry.index as BufferAttribute;
    index.addUpdateRange(at, count);
    index.needsUpdate = true;
  }

  private measure() {
    const { geometry } = this.mesh;
    geometry.setDrawRange(0, this.indices);
    const around = geometry.boundingSphere as Sphere;
    around.makeEmpty();
    for (const slot of this.slots) around.union(slot.around);
  }

  /** An empty shape. */
  private room(corners: number, indices: number) {
    const geometry = new BufferGeometry();
    for (const [name, size] of this.layout)
      geometry.setAttribute(name, new BufferAttribute(new Float32Array(size * corners), size));
    geometry.setIndex(new BufferAttribute(new Uint32Array(indices), 1));
    geometry.boundingSphere = new Sphere();
    return geometry;
  }

  /** Sees to it that so much more fits in. */
  private make(corners: number, indices: number) {
    const old = this.mesh.geometry;
    const oldIndex = old.index as BufferAttribute;
    const space = old.attributes.position.count;
    if (this.corners + corners <= space && this.indices + indices <= oldIndex.count) return;
    let [needed, neededIndex] = [corners, indices];
    for (const slot of this.slots) {
      needed += slot.corners;
      neededIndex += slot.count;
    }
    const geometry = this.room(
      Math.max(LEAST, Math.ceil(SPARE * needed)),
      Math.max(3 * LEAST, Math.ceil(SPARE * neededIndex)),
    );
    const index = geometry.index as BufferAttribute;
    this.corners = this.indices = 0;
    for (const slot of this.slots) {
      for (const [name, size] of this.layout) {
        const from = old.attributes[name].array as TypedArray;
        const part = from.subarray(size * slot.corner, size * (slot.corner + slot.corners));
        (geometry.attributes[name].array as TypedArray).set(part, size * this.corners);
      }
      const moved = this.corners - slot.corner;
      for (let i = 0; i < slot.count; i++)
        index.array[this.indices + i] = oldIndex.array[slot.at + i] + moved;
      slot.corner = this.corners;
      slot.at = this.indices;
      this.corners += slot.corners;
      this.indices += slot.count;
    }
    old.dispose();
    this.mesh.geometry = geometry;
  }
}

/** In a shape that is shared, the whole of it. */
function sphereOf(geometry: BufferGeometry): Sphere {
  if (!geometry.boundingSphere) geometry.computeBoundingSphere();
  return geometry.boundingSphere as Sphere;
}

/** By a corner's number in its geometry: its place among those that are taken. */
let places = new Int32Array();
const found: number[] = [];

/** The corners that the index uses there: a filling of buds or a side of a box is only a part of its shape. */
function corners({ index, attributes }: BufferGeometry, { start, count }: Look): readonly number[] {
  const { count: all } = attributes.position;
  if (places.length < all) places = new Int32Array(all);
  places.fill(-1);
  found.length = 0;
  for (let i = start; i < start + count; i++) {
    const corner = index ? index.getX(i) : i;
    if (places[corner] >= 0) continue;
    places[corner] = found.length;
    found.push(corner);
  }
  return found;
}

const plain: number[] = [];

/** What the material says of every corner alike. */
function numbersOf(
  { color, opacity, roughness, metalness, emissive, emissiveIntensity }: Paint,
  name: string,
) {
  plain.length = 0;
  if (name === 'color') plain.push(color.r, color.g, color.b, opacity);
  else if (name === 'finish') plain.push(roughness, metalness);
  else if (name === 'glow') for (const part of emissive) plain.push(part * emissiveIntensity);
  return plain;
}

function write(
  { array, itemSize: size }: BufferAttribute,
  first: number,
  { attributes }: BufferGeometry,
  name: string,
  taken: readonly number[],
  { paint }: Look,
  matrix: Matrix4,
) {
  let at = size * first;
  const same = paint ? numbersOf(paint, name) : plain;
  if (paint && same.length) {
    for (let i = 0; i < taken.length; i++) for (let k = 0; k < size; k++) array[at++] = same[k];
    return;
  }
  const from = attributes[name];
  if (!from) return;
  if (name === 'position' || name === 'normal') {
    const m = name === 'position' ? matrix : turned.setFromMatrix3(turn.getNormalMatrix(matrix));
    for (const corner of taken) {
      point.fromBufferAttribute(from, corner).applyMatrix4(m);
      if (name === 'normal') point.normalize();
      point.toArray(array, at);
      at += 3;
    }
  } else
    for (const corner of taken) for (let k = 0; k < size; k++) array[at++] = from.getComponent(corner, k);
}
