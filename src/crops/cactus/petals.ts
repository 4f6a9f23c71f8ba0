// What is thin on a cactus: its flower, and the leaves of the Pereskiopsis that it may stand on.
import { BufferGeometry, Color, Float32BufferAttribute } from 'three';
import { TAU } from '../../core/rng';
import { finish, join, plain, STAMP } from './sculpt';
import type { CactusSpecies } from './species';

/**
 * Even, so that higher and lower tips alternate all the way round.
 */
const PETALS = 14;
const PALE = new Color('#fff6f0');

/** Lies open on the origin. */
export function flowerGeo({ look }: CactusSpecies, R: number): BufferGeometry {
  const positions: number[] = [];
  const colors: number[] = [];
  const index: number[] = [];
  const color = new Color(look.flower ?? '#ffffff');
  const pale = color.clone().lerp(PALE, 0.5);
  for (let k = 0; k < PETALS; k++) {
    const a = (TAU * k) / PETALS;
    // Index of the first of this petal's four corners, taken before they are added.
    const first = positions.length / 3;
    // Radius and height are shares of `R`; the angle is in radians.
    const corner = (angle: number, r: number, y: number, tint: Color) => {
      positions.push(R * r * Math.cos(angle), R * y, R * r * Math.sin(angle));
      colors.push(tint.r, tint.g, tint.b);
    };
    // A kite: narrow base, two sides, tip. The sides reach 0.24 either way, a little over half the
    // spacing of about 0.45, so neighbouring petals overlap.
    corner(a, 0.15, 0.05, pale);
    corner(a - 0.24, 0.68, 0.26, color);
    corner(a + 0.24, 0.68, 0.26, color);
    corner(a, 1, k % 2 ? 0.35 : 0.45, color);
    // Two triangles that share the edge between the sides.
    index.push(first, first + 1, first + 2, first + 1, first + 3, first + 2);
  }
  const petals = new BufferGeometry();
  petals.setAttribute('position', new Float32BufferAttribute(positions, 3));
  petals.setAttribute('color', new Float32BufferAttribute(colors, 3));
  petals.setIndex(index);
  petals.computeVertexNormals();
  // Cloned because `scale` changes a geometry in place and the stamp is shared.
  const middle = STAMP.ball.clone().scale(0.16 * R, 0.14 * R, 0.16 * R);
  return join([finish(petals), plain(middle.translate(0, 0.1 * R, 0), '#e9cf62')]);
}

/** Up the stem, which stands on the origin. */
export function leaves(): BufferGeometry[] {
  return Array.from({ length: 7 }, (_, k) => {
    // About 137.5°, the golden angle, so no leaf stands right above another.
    const a = 2.4 * k;
    // Tilted and turned while still at the origin, then moved to its place on the stem; moving it
    // first would swing it away.
    return plain(leaf(0.012, 0.022), k % 2 ? '#5f9c3f' : '#568f39')
      .rotateX(0.9)
      .rotateY(Math.PI / 2 - a)
      .translate(0.003 * Math.cos(a), 0.01 + 0.008 * k, 0.003 * Math.sin(a));
  });
}

/** Pointed and folded along its middle; it grows upwards from the origin. */
function leaf(width: number, length: number) {
  // Widths from base to tip as shares of `width`; the zeros make both ends pointed.
  const rows = [0, 0.55, 0.95, 1, 0.7, 0];
  const positions: number[] = [];
  const index: number[] = [];
  rows.forEach((wide, i) => {
    const y = (length * i) / (rows.length - 1);
    const x = (wide * width) / 2;
    // Left edge, middle and right edge. The edges differ in z from the middle, which makes the
    // fold.
    positions.push(-x, y, 0.25 * x, 0, y, 0, x, y, 0.25 * x);
    if (i === 0) return;
    // Joins this row to the one before with two quads, one on each side of the fold.
    for (const at of [3 * i - 3, 3 * i - 2]) index.push(at, at + 1, at + 3, at + 1, at + 4, at + 3);
  });
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(positions, 3));
  geometry.setIndex(index);
  geometry.computeVertexNormals();
  return geometry;
}
