// The shapes of leaf, bud, calyx and pistil in unit size; instances scale them. A grown plant has thousands of them, so
// each shape comes in several finenesses: as seen from a hand's breadth to a metre, from there on (`Lo`), from the
// other end of the room (`Far`) and from where one sees all of it (`Dot`).
import { BufferAttribute, BufferGeometry, PlaneGeometry, SphereGeometry } from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { sstep } from '../../core/rng';
import { lazy, once } from '../lazy';
import { budBody, budFar, budLoose } from './buds';

const leaf = once(() => blade(4, 8));

/** Shared: free none of them. */
export const G = lazy({
  leaf,
  leafLo: () => blade(2, 4),
  leafFar: () => blade(1, 2),
  leafDot: () => blade(1, 1),
  coty: leaf,
  /** Wrapped in bracts. */
  core: (): BufferGeometry => budBody(lumpy(new SphereGeometry(1, 8, 6)), true),
  coreLo: (): BufferGeometry => budBody(lumpy(new SphereGeometry(1, 7, 5)), false),
  /** On the trim table. */
  coreTrimmed: (): BufferGeometry => budLoose(lumpy(new SphereGeometry(1, 7, 5)), true),
  coreFar: (): BufferGeometry => budFar(lumpy(new SphereGeometry(1, 5, 3)), 1),
  coreDot: (): BufferGeometry => budFar(lumpy(new SphereGeometry(1, 5, 3)), 2),
  calyx: () => calyx([0.1, 0.36, 0.68], 6),
  calyxLo: () => calyx([0, 0.4], 4),
  calyxFar: () => calyx([0.3], 4),
  pistil: () => hair([0, 0, 0, 0.04, 0.35, 0, 0.16, 0.7, 0.04, 0.34, 0.98, 0.1], 0.048),
  pistilLo: () => hair([0, 0, 0, 0.34, 0.98, 0.1], 0.07),
});

/**
 * A leaf's plane in columns and rows. Beyond its draw range stand two triangles from corner to corner: they cast its
 * shadow, which does not bend.
 */
function blade(columns: number, rows: number): BufferGeometry {
  const g = new PlaneGeometry(1, 1, columns, rows).translate(0, 0.5, 0);
  const drawn = [...(g.index?.array ?? [])];
  const last = (columns + 1) * rows;
  g.setIndex([...drawn, 0, last, columns, last, last + columns, columns]);
  g.setDrawRange(0, drawn.length);
  return g;
}

function lumpy(ball: BufferGeometry): BufferGeometry {
  const g = mergeVertices(ball.deleteAttribute('uv').deleteAttribute('normal'));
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
  return g;
}

/** A pointed cup with rings at the given heights. Its foot is open: it stands in the bud. */
function calyx(heights: number[], sides: number) {
  const g = spindle(
    heights.map((t) => {
      const round = Math.sin(Math.PI * 1.05 * t) ** 0.7;
      return [0, t, 0, 0.5 * round * (1 - 0.45 * t)];
    }),
    [0, 0.97, 0],
    sides,
  );
  const p = g.getAttribute('position');
  // Dark at the foot, between its neighbours. For the bud material; see buds.ts.
  const light = Float32Array.from({ length: p.count }, (_, i) => 0.15 + 0.8 * sstep(0, 0.8, p.getY(i)));
  return g.setAttribute('aLight', new BufferAttribute(light, 1));
}

/** A hair of three sides through the given points (x, y, z in a row), thinner towards its end. */
function hair(points: number[], radius: number) {
  const last = points.length - 3;
  const rings = [];
  for (let i = 0; i < last; i += 3)
    rings.push([points[i], points[i + 1], points[i + 2], radius * (1 - (0.4 * i) / last)]);
  return spindle(rings, points.slice(last), 3);
}

/** Level rings, each of them x, y, z and a radius, and a tip. */
function spindle(rings: number[][], tip: number[], sides: number) {
  const positions: number[] = [];
  const indices: number[] = [];
  for (const [x, y, z, radius] of rings)
    for (let s = 0; s < sides; s++) {
      const angle = (2 * Math.PI * s) / sides;
      positions.push(x + radius * Math.sin(angle), y, z + radius * Math.cos(angle));
    }
  const end = positions.length / 3;
  positions.push(...tip);
  for (let a = 0; a < end; a++) {
    const b = (a + 1) % sides ? a + 1 : a + 1 - sides;
    // A first ring of radius 0 is a point.
    if (a >= sides || rings[0][3]) indices.push(a, b, Math.min(a + sides, end));
    if (a + sides < end) indices.push(b, b + sides, a + sides);
  }
  const g = new BufferGeometry();
  g.setAttribute('position', new BufferAttribute(new Float32Array(positions), 3));
  g.setIndex(indices);
  g.computeVertexNormals();
  return g;
}
