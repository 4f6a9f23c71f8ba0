// Stems and leaf stalks: rings swept along points, many tubes in one mesh.
import { BufferAttribute, type BufferGeometry } from 'three';
import { TAU, type Vec3 } from '../../core/rng';

export interface Rgb {
  r: number;
  g: number;
  b: number;
}

export class Tube {
  private positions = new Float32Array(3 * 1024);
  private normals = new Float32Array(3 * 1024);
  private colours = new Float32Array(3 * 1024);
  private indices = new Uint32Array(6 * 1024);
  private vertexCount = 0;
  private indexCount = 0;

  /** Empties it for the next mesh, and keeps its memory. */
  clear() {
    this.vertexCount = this.indexCount = 0;
  }

  /** Appends a tube with open ends, one ring of `sides` vertices at each point. */
  add(points: ArrayLike<Vec3>, radii: ArrayLike<number>, colours: ArrayLike<Rgb>, sides: number) {
    const count = points.length;
    this.reserve(count * sides);
    const circle = circleOf(sides);
    // The ring's first direction, carried from ring to ring so that the tube does not twist.
    let nx = 0;
    let ny = 0;
    let nz = 0;
    for (let i = 0; i < count; i++) {
      const p = points[i];
      const before = points[i > 0 ? i - 1 : i];
      const next = points[i < count - 1 ? i + 1 : i];
      let tx = next.x - before.x;
      let ty = next.y - before.y;
      let tz = next.z - before.z;
      const length = tx * tx + ty * ty + tz * tz;
      if (length < 1e-12) {
        tx = tz = 0;
        ty = 1;
      } else {
        const k = 1 / Math.sqrt(length);
        tx *= k;
        ty *= k;
        tz *= k;
      }
      const along = nx * tx + ny * ty + nz * tz;
      nx -= along * tx;
      ny -= along * ty;
      nz -= along * tz;
      if (i === 0 || nx * nx + ny * ny + nz * nz < 1e-8) {
        // Up × tangent, or the x axis × tangent along a tube that stands upright.
        const upright = Math.abs(ty) >= 0.9;
        nx = upright ? 0 : tz;
        ny = upright ? -tz : 0;
        nz = upright ? ty : -tx;
      }
      const k = 1 / Math.sqrt(nx * nx + ny * ny + nz * nz);
      nx *= k;
      ny *= k;
      nz *= k;
      const bx = ty * nz - tz * ny;
      const by = tz * nx - tx * nz;
      const bz = tx * ny - ty * nx;
      const radius = radii[i];
      const colour = colours[i];
      for (let s = 0; s < sides; s++) {
        const cos = circle[2 * s];
        const sin = circle[2 * s + 1];
        const ox = nx * cos + bx * sin;
        const oy = ny * cos + by * sin;
        const oz = nz * cos + bz * sin;
        const v = 3 * this.vertexCount++;
        this.positions[v] = p.x + ox * radius;
        this.positions[v + 1] = p.y + oy * radius;
        this.positions[v + 2] = p.z + oz * radius;
        this.normals[v] = ox;
        this.normals[v + 1] = oy;
        this.normals[v + 2] = oz;
        this.colours[v] = colour.r;
        this.colours[v + 1] = colour.g;
        this.colours[v + 2] = colour.b;
      }
      if (i > 0) this.join(sides);
    }
  }

  /** Fills a geometry with a copy of all tubes. */
  into(geometry: BufferGeometry) {
    const values = 3 * this.vertexCount;
    geometry.setAttribute('position', new BufferAttribute(this.positions.slice(0, values), 3));
    geometry.setAttribute('normal', new BufferAttribute(this.normals.slice(0, values), 3));
    geometry.setAttribute('color', new BufferAttribute(this.colours.slice(0, values), 3));
    geometry.setIndex(new BufferAttribute(this.indices.slice(0, this.indexCount), 1));
    geometry.computeBoundingSphere();
  }

  /** Two triangles on every side between the last two rings. */
  private join(sides: number) {
    const ring = this.vertexCount - sides;
    const previous = ring - sides;
    for (let s = 0; s < sides; s++) {
      const next = (s + 1) % sides;
      const i = this.indexCount;
      this.indices[i] = previous + s;
      this.indices[i + 1] = this.indices[i + 3] = previous + next;
      this.indices[i + 2] = this.indices[i + 5] = ring + s;
      this.indices[i + 4] = ring + next;
      this.indexCount += 6;
    }
  }

  private reserve(vertices: number) {
    const values = 3 * (this.vertexCount + vertices);
    this.positions = withRoom(this.positions, values);
    this.normals = withRoom(this.normals, values);
    this.colours = withRoom(this.colours, values);
    const indices = this.indexCount + 6 * vertices;
    if (indices > this.indices.length) {
      const larger = new Uint32Array(2 * indices);
      larger.set(this.indices);
      this.indices = larger;
    }
  }
}

/** The same numbers in an array that holds at least `length` of them. */
export function withRoom(array: Float32Array<ArrayBuffer>, length: number): Float32Array<ArrayBuffer> {
  if (length <= array.length) return array;
  const larger = new Float32Array(Math.max(length, 2 * array.length));
  larger.set(array);
  return larger;
}

const circles = new Map<number, Float64Array>();
/** Cosine and sine of each corner of a ring. */
function circleOf(sides: number) {
  let circle = circles.get(sides);
  if (!circle) {
    circle = new Float64Array(2 * sides);
    for (let s = 0; s < sides; s++) {
      circle[2 * s] = Math.cos((TAU * s) / sides);
      circle[2 * s + 1] = Math.sin((TAU * s) / sides);
    }
    circles.set(sides, circle);
  }
  return circle;
}
