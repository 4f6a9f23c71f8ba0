// Builds one mesh of many small parts, whose colours stand in their corners. Cacti grow before the player's eyes, so it
// writes the corners straight into lists instead of joining hundreds of geometries.
import {
  BufferGeometry,
  Color,
  ConeGeometry,
  Float32BufferAttribute,
  IcosahedronGeometry,
  Matrix3,
  type Matrix4,
  Vector3,
} from 'three';
import { mergeGeometries, mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { lazy } from '../../room/lazy';
import { NO_PRINT, type Print } from './prints';

/** A shape of size 1 to be stamped; light runs smoothly around it. */
function stampOf(geometry: BufferGeometry): BufferGeometry {
  geometry.deleteAttribute('normal');
  geometry.deleteAttribute('uv');
  const whole = mergeVertices(geometry, 1e-5);
  whole.computeVertexNormals();
  return whole;
}

/** Shared: callers take copies, or stamp them. */
export const STAMP = lazy({
  ball: () => stampOf(new IcosahedronGeometry(1, 1)),
  /** For what is a few pixels large. */
  crumb: () => stampOf(new IcosahedronGeometry(1, 0)),
  /** Stands on the origin and points up. */
  thorn: () => stampOf(new ConeGeometry(1, 1, 3, 1, true).translate(0, 0.5, 0)),
});

/** Roughness of plants. */
const SKIN = 0.55;

const point = new Vector3();
const tint = new Color();
const turn = new Matrix3();

export class Sculpt {
  private readonly positions: number[] = [];
  private readonly normals: number[] = [];
  private readonly colors: number[] = [];
  private readonly index: number[] = [];

  /**
   * A skin of `rows` rings from the top down, with `segments` corners each, going round from +x to +z. `place` and `color`
   * write into what they are given.
   */
  skin(
    rows: number,
    segments: number,
    place: (row: number, k: number, out: Vector3) => void,
    color: (row: number, k: number, at: Vector3, out: Color) => void,
  ) {
    const first = this.positions.length / 3;
    const own: number[] = [];
    const index: number[] = [];
    for (let i = 0; i < rows; i++)
      for (let k = 0; k < segments; k++) {
        place(i, k, point);
        own.push(point.x, point.y, point.z);
        color(i, k, point, tint);
        this.colors.push(tint.r, tint.g, tint.b);
        if (i === 0) continue;
        const next = (k + 1) % segments;
        const [a, b] = [(i - 1) * segments + k, (i - 1) * segments + next];
        const [c, d] = [i * segments + k, i * segments + next];
        index.push(a, b, c, b, d, c);
      }
    const lit = new BufferGeometry();
    lit.setAttribute('position', new Float32BufferAttribute(own, 3));
    lit.setIndex(index);
    lit.computeVertexNormals();
    for (const n of lit.attributes.normal.array) this.normals.push(n);
    for (const v of own) this.positions.push(v);
    for (const i of index) this.index.push(first + i);
  }

  /** A copy of the shape; `foot` colours what faces down in the shape's own frame. */
  stamp(shape: BufferGeometry, at: Matrix4, color: Color, foot = color) {
    const { position, normal } = shape.attributes;
    const first = this.positions.length / 3;
    turn.getNormalMatrix(at);
    for (let i = 0; i < position.count; i++) {
      point.fromBufferAttribute(position, i);
      tint.lerpColors(foot, color, Math.min(1, Math.max(0, 0.3 + point.y)));
      this.colors.push(tint.r, tint.g, tint.b);
      point.applyMatrix4(at);
      this.positions.push(point.x, point.y, point.z);
      point.fromBufferAttribute(normal, i).applyMatrix3(turn).normalize();
      this.normals.push(point.x, point.y, point.z);
    }
    for (const i of shape.index?.array ?? []) this.index.push(first + i);
  }

  geometry(): BufferGeometry {
    const g = new BufferGeometry();
    g.setAttribute('position', new Float32BufferAttribute(this.positions, 3));
    g.setAttribute('normal', new Float32BufferAttribute(this.normals, 3));
    g.setAttribute('color', new Float32BufferAttribute(this.colors, 3));
    g.setIndex(this.index);
    return finish(g);
  }
}

/** Gives a geometry of its own one colour, and a print or none. */
export function plain(geometry: BufferGeometry, color: string, roughness = SKIN, print = NO_PRINT) {
  tint.set(color);
  const colors = new Float32Array(3 * geometry.attributes.position.count);
  for (let i = 0; i < colors.length; i += 3) tint.toArray(colors, i);
  geometry.setAttribute('color', new Float32BufferAttribute(colors, 3));
  return finish(geometry, roughness, print);
}

/** What the shared material asks of every corner: roughness and metalness, and its place in the picture. */
export function finish(g: BufferGeometry, roughness = SKIN, [left, bottom, right, top]: Print = NO_PRINT) {
  const { count } = g.attributes.position;
  const old = g.attributes.uv;
  const finishes = new Float32Array(2 * count);
  const uvs = new Float32Array(2 * count);
  for (let i = 0; i < count; i++) {
    finishes[2 * i] = roughness;
    uvs[2 * i] = old ? left + (right - left) * old.getX(i) : left;
    uvs[2 * i + 1] = old ? bottom + (top - bottom) * old.getY(i) : bottom;
  }
  g.setAttribute('finish', new Float32BufferAttribute(finishes, 2));
  g.setAttribute('uv', new Float32BufferAttribute(uvs, 2));
  return g;
}

/** One geometry of all, which are gone after it. */
export function join(parts: BufferGeometry[]): BufferGeometry {
  if (parts.length === 1) return parts[0];
  const whole = mergeGeometries(parts);
  for (const part of parts) part.dispose();
  return whole;
}
