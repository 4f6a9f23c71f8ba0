// The columns of a Trichocereus: ribs, spines and a rounded or cut top. Metres; they stand on the origin.
import { type BufferGeometry, Color, Matrix4, Quaternion, Vector3 } from 'three';
import { clamp, mulberry, sstep, TAU } from '../../core/rng';
import { Sculpt, STAMP } from './sculpt';
import type { CactusSpecies } from './species';

const SEGMENTS = 32;
const TOP_RINGS = 3;
/** Between two areoles of a rib. */
const AREOLES = 0.035;
/** The column is a little narrower where it rested in winter. */
const YEAR = 0.24;
/** Of the radius: how far the slope around a cut comes down, and what it leaves of the flat face. */
const SLOPE = 0.3;
const FACE = 0.68;

const CUT = new Color('#c9c08e');
const CORK = new Color('#8b7c58');
const FELT = new Color('#d9d2b8');
const GOLD = new Color('#c9a24a');
const BROWN = new Color('#7a5a3a');
const UP = new Vector3(0, 1, 0);

interface Ends {
  /** Where branches or a graft stand on the column. */
  cut?: boolean;
  /** It grows out of another column instead of the soil. */
  branch?: boolean;
}

/** `length` in cm. */
export function trColumn(
  S: CactusSpecies,
  length: number,
  seed: number,
  { cut = false, branch = false }: Ends = {},
): BufferGeometry {
  const { body, ribs, shape, spine = 0, rad = 0.032 } = S.look;
  const phase = TAU * mulberry(seed)();
  const height = length / 100;
  const monster = shape === 'monst';
  /** 1 on a ridge, −1 in a furrow. */
  const bulge = (theta: number, y: number) =>
    monster ? Math.sin(3 * theta + 40 * y + phase) * Math.sin(31 * y - 2 * theta) : Math.cos(ribs * theta);
  const relief = monster ? 0.35 : 0.16;
  const girth = (y: number) => 1 + 0.035 * Math.sin((TAU * y) / YEAR + phase);

  const column = new Sculpt();
  const color = new Color(body);
  const deep = color.clone().multiplyScalar(0.75);
  // Rings from the top down: a dome, or the slope that the knife leaves around a cut, then the sides.
  const dome = cut ? 1 : TOP_RINGS;
  const rings = Math.max(4, Math.floor((monster ? 90 : 30) * height));
  const segments = monster ? SEGMENTS : ribs * Math.round(SEGMENTS / ribs);
  column.skin(
    dome + rings + 1,
    segments,
    (row, k, out) => {
      const theta = (TAU * k) / segments;
      const a = row < dome ? (1 - row / dome) * (Math.PI / 2) : 0;
      const side = cut ? Math.max(0, height - SLOPE * rad) : height;
      const y = row < dome ? height : side * (1 - (row - dome) / rings);
      const share = cut ? (row < dome ? FACE : 1) : Math.cos(a);
      const r = rad * girth(y) * share * (1 + relief * bulge(theta, y));
      out.set(Math.cos(theta) * r, cut ? y : y + 0.7 * rad * Math.sin(a), Math.sin(theta) * r);
    },
    (_, k, { y }, out) => {
      const b = bulge((TAU * k) / segments, Math.min(y, height));
      out.lerpColors(deep, color, 0.5 + 0.5 * b);
      // Fresh at the top, corky at the foot.
      out.multiplyScalar(1 + 0.16 * sstep(height - 0.08, height, y));
      out.lerp(CORK, branch ? 0 : 0.55 * (1 - sstep(0.01, 0.07, y)) * clamp(4 * height, 0, 1));
    },
  );
  if (cut)
    column.skin(
      3,
      segments,
      (row, k, out) => {
        const theta = (TAU * k) / segments;
        const r = [0, 0.9, 1][row] * FACE * rad * girth(height) * (1 + relief * bulge(theta, height));
        out.set(Math.cos(theta) * r, height, Math.sin(theta) * r);
      },
      (row, _k, _at, out) => out.lerpColors(CUT, color, row === 2 ? 0.7 : 0),
    );
  if (!monster)
    for (let y = 0.03; y < height - (cut ? SLOPE * rad : 0); y += AREOLES)
      for (let k = 0; k < ribs; k++) areole(column, (TAU * k) / ribs, y, 1.16 * rad * girth(y), spine);
  return column.geometry();
}

const out = new Vector3();
const at = new Vector3();
const turn = new Quaternion();
const size = new Vector3();
const matrix = new Matrix4();

/** How far the spines of an areole lean to the side and upwards; short-spined species have only the first. */
const LEANS = [
  [0, 0.25],
  [0.55, -0.15],
  [-0.55, -0.15],
  [0, -0.7],
];

function areole(column: Sculpt, theta: number, y: number, r: number, spine: number) {
  at.set(Math.cos(theta) * r, y, Math.sin(theta) * r);
  out.set(Math.cos(theta), 0, Math.sin(theta));
  column.stamp(
    STAMP.crumb,
    matrix.compose(at, turn.setFromUnitVectors(UP, out), size.set(0.0024, 0.0014, 0.0024)),
    FELT,
  );
  const length = 0.004 + 0.01 * spine;
  const tint = spine > 0.6 ? GOLD : BROWN;
  for (const [aside, up] of spine > 0.6 ? LEANS : LEANS.slice(0, 1)) {
    out.set(Math.cos(theta + aside), up, Math.sin(theta + aside)).normalize();
    turn.setFromUnitVectors(UP, out);
    column.stamp(STAMP.thorn, matrix.compose(at, turn, size.set(0.0009, length, 0.0009)), tint);
  }
}
