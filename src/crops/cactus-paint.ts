// Shapes whose colours stand in their corners: parts of many colours become one mesh.
import { type BufferGeometry, Color, Float32BufferAttribute, IcosahedronGeometry } from 'three';
import { mergeGeometries, mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { once } from '../room/lazy';

/** Colours every corner; the geometry must not be shared. Textures have no place on it. */
export function paint(geometry: BufferGeometry, colorOf: (i: number, out: Color) => void): BufferGeometry {
  const { count } = geometry.attributes.position;
  const colors = new Float32Array(3 * count);
  const color = new Color();
  for (let i = 0; i < count; i++) {
    colorOf(i, color);
    color.toArray(colors, 3 * i);
  }
  geometry.setAttribute('color', new Float32BufferAttribute(colors, 3));
  geometry.deleteAttribute('uv');
  return geometry;
}

export const plain = (geometry: BufferGeometry, color: string) => {
  const tint = new Color(color);
  return paint(geometry, (_, out) => out.copy(tint));
};

/** Light runs smoothly around it, its seam included. */
export function smooth(geometry: BufferGeometry): BufferGeometry {
  geometry.deleteAttribute('normal');
  geometry.deleteAttribute('uv');
  const whole = mergeVertices(geometry, 1e-7);
  whole.computeVertexNormals();
  geometry.dispose();
  return whole;
}

/** One geometry of all; they are gone after it. */
export function join(parts: BufferGeometry[]): BufferGeometry {
  const whole = mergeGeometries(parts.map(indexed));
  for (const part of parts) part.dispose();
  return whole;
}

const indexed = (g: BufferGeometry) => (g.index ? g : mergeVertices(g, 0));

/** A small ball; callers take copies. */
export const ball = once(() => smooth(new IcosahedronGeometry(1, 1)));
