// The shapes of leaf, bud core, calyx and pistil in unit size; instances scale them.
import {
  BufferAttribute,
  type BufferGeometry,
  CatmullRomCurve3,
  IcosahedronGeometry,
  LatheGeometry,
  PlaneGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { sstep } from '../core/rng';
import { budBody } from './bud-geometry';
import { lazy, once } from './lazy';

const leaf = once(() => new PlaneGeometry(1, 1, 4, 14).translate(0, 0.5, 0));

/** Shared: free none of them. */
export const G = lazy({
  leaf,
  coty: leaf,
  core,
  /** What is drawn of the core: wrapped in bracts. */
  bud: (): BufferGeometry => budBody(G.core, true),
  budLo: (): BufferGeometry => budBody(G.core, false),
  calyx: () => calyx(10, 7),
  calyxLo: () => calyx(5, 5),
  pistil: () => pistil([0, 0, 0, 0.04, 0.35, 0, 0.16, 0.7, 0.04, 0.34, 0.98, 0.1], 0.035, 6, 4),
  pistilLo: () => pistil([0, 0, 0, 0.08, 0.5, 0.02, 0.34, 0.98, 0.1], 0.04, 3, 3),
});

/** A lumpy ball. */
function core() {
  const g: BufferGeometry = mergeVertices(
    new IcosahedronGeometry(1, 3).deleteAttribute('uv').deleteAttribute('normal'),
  );
  const p = g.getAttribute('position');
  for (let i = 0; i < p.count; i++) {
    const x = p.getX(i);
    const y = p.getY(i);
    const z = p.getZ(i);
    const k =
      1 + 0.13 * Math.sin(7.1 * x + 3.3 * y) * Math.cos(6.2 * z - 2.1 * y) + 0.06 * Math.sin(13 * y + 5 * x);
    p.setXYZ(i, x * k, y * k, z * k);
  }
  g.computeVertexNormals();
  return withLight(g, () => 1);
}

/** A pointed cup, turned from a profile of `steps` rings. */
function calyx(steps: number, segments: number) {
  const profile = [];
  for (let i = 0; i <= steps; i++) {
    const t = i / steps;
    const round = Math.max(0, Math.sin(Math.PI * Math.min(1.05 * t, 1))) ** 0.7;
    profile.push(new Vector2(0.5 * round * (1 - 0.45 * t) + 0.001, t));
  }
  const g = new LatheGeometry(profile, segments);
  const p = g.getAttribute('position');
  // Dark at the foot, between its neighbours.
  return withLight(g, (i) => 0.15 + 0.8 * sstep(0, 0.8, p.getY(i)));
}

/** For the bud material; see bud-geometry.ts. */
function withLight(g: BufferGeometry, light: (i: number) => number) {
  const values = Float32Array.from({ length: g.getAttribute('position').count }, (_, i) => light(i));
  return g.setAttribute('aLight', new BufferAttribute(values, 1));
}

/** A hair through the given points (x, y, z in a row). */
function pistil(points: number[], radius: number, along: number, around: number) {
  const curve = new CatmullRomCurve3(
    Array.from({ length: points.length / 3 }, (_, i) => new Vector3().fromArray(points, 3 * i)),
  );
  return new TubeGeometry(curve, along, radius, around);
}
