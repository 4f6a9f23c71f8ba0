// Builds the long flat meshes of the streets: one mesh for each material, its texture laid in metres of the ground, its
// corners shaded so that a texture's repeats do not show.
import { BufferAttribute, BufferGeometry, Color, type Material, Mesh } from 'three';
import { LX, TUNNELS } from '../layout';

/** A point of a way over the ground, and the unit vector to its right. */
export interface WayPoint {
  x: number;
  z: number;
  rx: number;
  rz: number;
}

/** A cross-section: offsets to the right of the way, and heights. Written from left to right it faces up. */
export type Profile = readonly (readonly [offset: number, y: number])[];

export type Shade = (x: number, z: number) => number;

/** Slow stains over the whole city, 1 on average. */
const stains: Shade = (x, z) =>
  1 +
  0.05 * Math.sin(0.61 * x + 2.1 * Math.sin(0.23 * z)) * Math.cos(0.47 * z + 1.7 * Math.sin(0.31 * x)) +
  0.03 * Math.sin(1.7 * x - 0.9 * z) +
  0.03 * Math.cos(1.3 * z + 0.8 * x);

/** The same, and ever darker from a tunnel's mouth inwards. */
export const tracks: Shade = (x, z) => {
  const deep = Math.max(0, LX.W - x, z - TUNNELS.NE.z);
  return stains(x, z) * (1 - 0.75 * Math.min(1, deep / 7));
};

export class Faces {
  private readonly positions: number[] = [];
  private readonly normals: number[] = [];
  private readonly uvs: number[] = [];
  private readonly colors: number[] = [];
  private readonly index: number[] = [];
  private readonly tint = new Color();

  /** `repeat`: metres that the texture covers along x and z, or along a way and across it. */
  constructor(
    private readonly repeat: readonly [number, number] = [1, 1],
    private readonly shade: Shade = stains,
  ) {}

  /** What follows has this colour, as many times as bright: for faces whose material is white or a grey picture. */
  paint(color: string, brightness = 1) {
    this.tint.set(color).multiplyScalar(brightness);
    return this;
  }

  private corner(
    x: number,
    y: number,
    z: number,
    nx: number,
    ny: number,
    nz: number,
    u: number,
    v: number,
    light = this.shade(x, z),
  ) {
    this.positions.push(x, y, z);
    this.normals.push(nx, ny, nz);
    this.uvs.push(u / this.repeat[0], v / this.repeat[1]);
    this.colors.push(light * this.tint.r, light * this.tint.g, light * this.tint.b);
    return this.positions.length / 3 - 1;
  }

  /** A level polygon with convex corners, facing up, whichever way round it is written. */
  flat(points: readonly (readonly [x: number, z: number])[], y: number) {
    const ids = points.map(([x, z]) => this.corner(x, y, z, 0, 1, 0, x, z));
    let area = 0;
    for (let i = 0; i < points.length; i++) {
      const [a, b] = [points[i], points[(i + 1) % points.length]];
      area += a[0] * b[1] - b[0] * a[1];
    }
    // With x to the right and z up a left turn is seen from below.
    if (area > 0) ids.reverse();
    for (let i = 2; i < ids.length; i++) this.index.push(ids[0], ids[i - 1], ids[i]);
    return this;
  }

  rect(x0: number, x1: number, z0: number, z1: number, y: number) {
    return this.flat([[x0, z0], [x1, z0], [x1, z1], [x0, z1]], y); // biome-ignore format: corners
  }

  /** A rectangle in squares of about `step` metres, for stains and shadows that a few corners could not carry. */
  grid(x0: number, x1: number, z0: number, z1: number, y: number, step: number) {
    const nx = Math.ceil((x1 - x0) / step);
    const nz = Math.ceil((z1 - z0) / step);
    const first = this.positions.length / 3;
    for (let i = 0; i <= nx; i++) {
      for (let j = 0; j <= nz; j++) {
        const x = x0 + ((x1 - x0) * i) / nx;
        const z = z0 + ((z1 - z0) * j) / nz;
        this.corner(x, y, z, 0, 1, 0, x, z);
      }
    }
    for (let i = 0; i < nx; i++) {
      for (let j = 0; j < nz; j++) {
        const a = first + i * (nz + 1) + j;
        const b = a + nz + 1;
        this.index.push(a, a + 1, b, b, a + 1, b + 1);
      }
    }
    return this;
  }

  /** Draws a cross-section along a way. Its edges are sharp, the way's bends smooth. */
  along(way: readonly WayPoint[], profile: Profile) {
    let across = 0;
    const light = way.map((p) => this.shade(p.x, p.z));
    for (let k = 1; k < profile.length; k++) {
      const [a, b] = [profile[k - 1], profile[k]];
      const width = Math.hypot(b[0] - a[0], b[1] - a[1]);
      const [side, up] = [(a[1] - b[1]) / width, (b[0] - a[0]) / width];
      let s = 0;
      let last = -1;
      for (const [i, p] of way.entries()) {
        if (i) s += Math.hypot(p.x - way[i - 1].x, p.z - way[i - 1].z);
        const put = ([o, y]: readonly [number, number], v: number) =>
          this.corner(p.x + p.rx * o, y, p.z + p.rz * o, side * p.rx, up, side * p.rz, s, v, light[i]);
        const left = put(a, across);
        put(b, across + width);
        if (last >= 0) this.index.push(last, left, last + 1, last + 1, left, left + 1);
        last = left;
      }
      across += width;
    }
    return this;
  }

  mesh(material: Material, shadow = false) {
    const g = new BufferGeometry();
    const set = (name: string, values: number[], n: number) =>
      g.setAttribute(name, new BufferAttribute(new Float32Array(values), n));
    set('position', this.positions, 3);
    set('normal', this.normals, 3);
    set('uv', this.uvs, 2);
    set('color', this.colors, 3);
    g.setIndex(this.index);
    const m = new Mesh(g, material);
    m.castShadow = shadow;
    m.receiveShadow = true;
    m.matrixAutoUpdate = false;
    return m;
  }
}
