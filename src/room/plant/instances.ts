// Many copies of one shape that are laid out anew again and again: a plant's leaves, calyxes, pistils.
import {
  type BufferGeometry,
  DynamicDrawUsage,
  InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  type Matrix4,
  type Object3D,
} from 'three';
import { G } from './geometry';
import { type Rgb, withRoom } from './tube';

interface Extra {
  name: string;
  size: number;
  values: Float32Array<ArrayBuffer>;
  attribute: InstancedBufferAttribute;
}

/**
 * An instanced mesh that is filled anew by every build: `begin`, `add` for each instance, `end`. What was added
 * stays until the next `begin`, and other shapes can show it at any time, at no cost. Its memory only grows, by
 * doubling. What a shape's index holds beyond its draw range casts the shadow in its place.
 */
export class IM {
  mesh!: InstancedMesh<BufferGeometry, Material>;
  /** Instances that the mesh has room for. */
  capacity = 0;
  /** Instances added since `begin`. */
  count = 0;
  /** 16 and 3 floats per instance; replaced when they grow. */
  matrices = new Float32Array(0);
  colours = new Float32Array(0);
  /** Instances that the arrays have room for; the mesh catches up in `end`. */
  private room = 0;
  private readonly extras: Extra[];
  /** The mesh's own copy of each shape that it has shown, with the extra attributes. */
  private readonly shapes = new Map<BufferGeometry, BufferGeometry>();
  private readonly castShadow: boolean;
  /** How many of the first instances are enough from afar, and whether only they are drawn. */
  private few = Number.POSITIVE_INFINITY;
  private thin = false;

  /**
   * `attributes` gives the floats of each extra attribute, at most 7 together. Alpha-tested shapes bring a `depth`
   * material, so that their shadows have their outline. Only leaves cast a shadow unless `castShadow` says more.
   */
  constructor(
    private geometry: BufferGeometry,
    private readonly material: Material,
    attributes: Record<string, number>,
    private readonly parent: Object3D,
    private readonly depth?: Material,
    castShadow?: boolean,
  ) {
    this.castShadow = castShadow ?? geometry === G.leaf;
    this.extras = Object.entries(attributes).map(([name, size]) => {
      const values = new Float32Array(0);
      return { name, size, values, attribute: perInstance(values, size) };
    });
    this.alloc(256);
    this.begin();
  }

  /** Replaces the mesh by one with room for `capacity` instances that draws none of them yet. */
  alloc(capacity: number) {
    if (this.mesh) {
      this.parent.remove(this.mesh);
      this.mesh.dispose();
      for (const shape of this.shapes.values()) shape.dispose();
      this.shapes.clear();
    }
    this.capacity = capacity;
    this.reserve(capacity);
    // The arrays are shared with the next build.
    for (const extra of this.extras) extra.attribute = perInstance(extra.values, extra.size);
    // Made empty, because it would fill every matrix of its own.
    const mesh = new InstancedMesh(this.shape(), this.material, 0);
    mesh.instanceMatrix = perInstance(this.matrices, 16);
    mesh.instanceColor = perInstance(this.colours, 3);
    mesh.castShadow = this.castShadow;
    mesh.receiveShadow = true;
    if (this.depth) mesh.customDepthMaterial = this.depth;
    mesh.onBeforeShadow = startShadow;
    mesh.onAfterShadow = endShadow;
    mesh.frustumCulled = false;
    mesh.raycast = () => {};
    this.mesh = mesh;
    this.parent.add(mesh);
  }

  /** Shows the instances of the last build in another shape; `thin` those before its `mark` only. */
  setGeo(geometry: BufferGeometry, thin = false) {
    this.geometry = geometry;
    this.thin = thin;
    this.mesh.geometry = this.shape();
    this.mesh.count = this.shown();
  }

  private shape() {
    let shape = this.shapes.get(this.geometry);
    if (!shape) {
      shape = this.geometry.clone();
      for (const { name, attribute } of this.extras) shape.setAttribute(name, attribute);
      this.shapes.set(this.geometry, shape);
    }
    return shape;
  }

  private shown() {
    return this.thin ? Math.min(this.few, this.count) : this.count;
  }

  begin() {
    this.count = 0;
    this.few = Number.POSITIVE_INFINITY;
  }

  /** The instances added so far stand for all of them when seen from afar. */
  mark() {
    this.few = this.count;
  }

  /** Copies the matrix, the colour and the values of the extra attributes in the order of their declaration. */
  add(matrix: Matrix4, colour: Rgb, v0 = 0, v1 = 0, v2 = 0, v3 = 0, v4 = 0, v5 = 0, v6 = 0) {
    const i = this.claim(1);
    // One by one: `set` from a plain array takes several times as long.
    const { matrices } = this;
    const m = matrix.elements;
    for (let k = 0, o = 16 * i; k < 16; k++) matrices[o + k] = m[k];
    this.colours[3 * i] = colour.r;
    this.colours[3 * i + 1] = colour.g;
    this.colours[3 * i + 2] = colour.b;
    if (!this.extras.length) return;
    given[0] = v0;
    given[1] = v1;
    given[2] = v2;
    given[3] = v3;
    given[4] = v4;
    given[5] = v5;
    given[6] = v6;
    let next = 0;
    for (const { size, values } of this.extras)
      for (let k = 0; k < size; k++) values[size * i + k] = given[next++];
  }

  /**
   * Makes room for `more` instances, counts them as added and gives the index of the first. For builders of
   * thousands, who write them into the arrays themselves.
   */
  claim(more: number): number {
    const first = this.count;
    this.count += more;
    if (this.count > this.room) {
      let room = this.room;
      while (room < this.count) room *= 2;
      this.reserve(room);
    }
    return first;
  }

  /** The floats of an extra attribute; replaced when they grow. */
  values(name: string): Float32Array {
    const extra = this.extras.find((e) => e.name === name);
    if (!extra) throw new Error(`There is no attribute ${name}.`);
    return extra.values;
  }

  end() {
    if (this.count > this.capacity) this.alloc(this.room);
    const { mesh, count } = this;
    upload(mesh.instanceMatrix, count);
    if (mesh.instanceColor) upload(mesh.instanceColor, count);
    for (const { attribute } of this.extras) upload(attribute, count);
    mesh.count = this.shown();
    mesh.boundingBox = null;
    mesh.boundingSphere = null;
  }

  private reserve(instances: number) {
    if (instances <= this.room) return;
    this.room = instances;
    this.matrices = withRoom(this.matrices, 16 * instances);
    this.colours = withRoom(this.colours, 3 * instances);
    for (const extra of this.extras) extra.values = withRoom(extra.values, extra.size * instances);
  }
}

const given = new Float64Array(7);

const startShadow: Object3D['onBeforeShadow'] = (_renderer, _object, _camera, _lamp, geometry) => {
  const { drawRange, index } = geometry;
  if (index && drawRange.count < index.count)
    geometry.setDrawRange(drawRange.count, index.count - drawRange.count);
};
const endShadow: Object3D['onAfterShadow'] = (_renderer, _object, _camera, _lamp, geometry) => {
  if (geometry.drawRange.start) geometry.setDrawRange(0, geometry.drawRange.start);
};

function perInstance(values: Float32Array, size: number) {
  return new InstancedBufferAttribute(values, size).setUsage(DynamicDrawUsage);
}

/** Sends only the part that is drawn. */
function upload(attribute: InstancedBufferAttribute, instances: number) {
  attribute.clearUpdateRanges();
  if (!instances) return;
  attribute.addUpdateRange(0, instances * attribute.itemSize);
  attribute.needsUpdate = true;
}
