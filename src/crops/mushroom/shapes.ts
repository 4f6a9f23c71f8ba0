// The shapes of caps and stems: one of each for a species, in units that every mushroom scales for itself.
import {
  type BufferGeometry,
  Color,
  CylinderGeometry,
  Float32BufferAttribute,
  LatheGeometry,
  SphereGeometry,
  Vector2,
} from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { edges } from '../../room/levels';
import type { MushLook, MushSpecies } from './species';

/** Outlines of caps, radius and height, from the underside by the stem over the rim to the crown. */
// biome-ignore format: a table
const PROF: Record<string, [number, number][]> = {
  convex: [[0.13, 0.11], [0.55, 0.06], [0.97, 0], [1.02, 0.05], [0.97, 0.22], [0.83, 0.42], [0.6, 0.58], [0.32, 0.67], [0, 0.69]],
  bell: [[0.13, 0.18], [0.55, 0.09], [0.95, 0], [1, 0.06], [0.9, 0.36], [0.7, 0.68], [0.45, 0.92], [0.2, 1.04], [0, 1.07]],
  closed: [[0.2, 0.1], [0.5, 0.05], [0.78, 0.06], [0.93, 0.22], [0.97, 0.46], [0.86, 0.73], [0.58, 0.93], [0.28, 1.01], [0, 1.03]],
};

export interface MushShapes {
  /** Radius 1. */
  cap: BufferGeometry;
  /** Height and radius 1; lumps have none. */
  stem: BufferGeometry | null;
}

const made = new Map<string, MushShapes>();

/** Shared by all mushrooms of the species. */
export function geos({ id, look }: MushSpecies): MushShapes {
  let shapes = made.get(id);
  if (!shapes) {
    const blob = look.shape === 'blob';
    shapes = { cap: blob ? lump(look) : capGeo(look), stem: blob ? null : stemGeo(look) };
    made.set(id, shapes);
  }
  return shapes;
}

/** Paints a shape vertex by vertex and lets light run smoothly around it, its seam included. */
function finish(geometry: BufferGeometry, paint: (i: number, out: Color) => void): BufferGeometry {
  const { count } = geometry.attributes.position;
  const colors = new Float32Array(3 * count);
  const color = new Color();
  for (let i = 0; i < count; i++) {
    paint(i, color);
    color.toArray(colors, 3 * i);
  }
  geometry.setAttribute('color', new Float32BufferAttribute(colors, 3));
  geometry.deleteAttribute('uv');
  geometry.deleteAttribute('normal');
  const whole = mergeVertices(geometry);
  whole.computeVertexNormals();
  return whole;
}

function capGeo(look: MushLook): BufferGeometry {
  const profile = PROF[look.shape === 'wavy' ? 'convex' : look.shape];
  const geometry = new LatheGeometry(
    profile.map(([r, y]) => new Vector2(r, y)),
    edges(22),
  );
  if (look.shape === 'wavy') ripple(geometry, profile);
  const widest = profile.findIndex(([r]) => r > 0.99);
  const rim = widest < 0 ? 2 : widest;
  const { edge, center, gill, sharp = 1.3 } = look;
  const [outer, crown, under] = [edge, center, gill].map((c) => new Color(c));
  return finish(geometry, (i, out) => {
    const k = i % profile.length;
    if (k < rim) out.copy(under);
    else if (k === rim) out.lerpColors(under, outer, 0.6);
    else out.lerpColors(outer, crown, Math.max(0, 1 - profile[k][0] / 1.02) ** (1 / sharp));
  });
}

function ripple({ attributes: { position } }: BufferGeometry, profile: [number, number][]) {
  for (let i = 0; i < position.count; i++) {
    const [radius] = profile[i % profile.length];
    if (radius <= 0.7) continue;
    const k = (radius - 0.7) / 0.32;
    const x = position.getX(i);
    const z = position.getZ(i);
    const a = Math.atan2(z, x);
    const out = 1 + 0.06 * k * Math.sin(5 * a + 0.7);
    const up = 0.13 * k * Math.sin(6 * a + 1.3 * Math.sin(3 * a));
    position.setXYZ(i, x * out, position.getY(i) + up, z * out);
  }
}

function lump({ edge, center }: MushLook): BufferGeometry {
  const geometry = new SphereGeometry(1, edges(28), edges(18));
  const { position } = geometry.attributes;
  const [outer, inner] = [new Color(edge), new Color(center)];
  const shades = new Float32Array(position.count);
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    const n = 0.5 + 0.5 * Math.sin(9.1 * x + 2 * Math.sin(7.3 * y)) * Math.sin(8.7 * z + 5.1 * y);
    const out = 0.82 + 0.3 * n;
    position.setXYZ(i, x * out, y * out, z * out);
    shades[i] = (1 - n) * 0.55 + (y < 0 ? 0.25 : 0);
  }
  return finish(geometry, (i, out) => out.lerpColors(outer, inner, shades[i]));
}

function stemGeo({ stem, bruise }: MushLook): BufferGeometry {
  const geometry = new CylinderGeometry(0.72, 1, 1, 7, 4, true).translate(0, 0.5, 0);
  const { position } = geometry.attributes;
  const [clean, foot] = [new Color(stem), new Color(bruise ?? '#c9b9a2')];
  return finish(geometry, (i, out) => {
    const y = position.getY(i);
    const k = (1 - y) * (bruise ? 0.35 : 0.22) * (y < 0.25 ? 1.6 : 1);
    out.lerpColors(clean, foot, k);
  });
}
