// Shapes drawn by tables of numbers: smooth curves, solids of cross-sections, flat outlines.
import { clamp, lerp } from '../../kit/numbers';
import type { Field } from './field';

type Rows = readonly (readonly number[])[];

const STEPS = 256;

/** A smooth curve through rows of [t, ...values]: fills `out` with the values at t. */
function curve(rows: Rows): (t: number, out: number[]) => number[] {
  const width = rows[0].length - 1;
  const first = rows[0][0];
  const last = rows[rows.length - 1][0];
  const table = new Float64Array((STEPS + 1) * width);
  let row = 0;
  for (let step = 0; step <= STEPS; step++) {
    const t = lerp(first, last, step / STEPS);
    while (row < rows.length - 2 && t > rows[row + 1][0]) row++;
    const gap = rows[row + 1][0] - rows[row][0];
    const u = (t - rows[row][0]) / gap;
    const ease = u * u * (3 - 2 * u);
    for (let i = 1; i <= width; i++) {
      const leave = slope(rows, row, i) * gap * u * (1 - u) ** 2;
      const arrive = slope(rows, row + 1, i) * gap * u * u * (u - 1);
      table[step * width + i - 1] = lerp(rows[row][i], rows[row + 1][i], ease) + leave + arrive;
    }
  }
  return (t, out) => {
    const at = clamp((t - first) / (last - first)) * STEPS;
    const step = Math.min(STEPS - 1, Math.floor(at));
    for (let i = 0; i < width; i++) {
      out[i] = lerp(table[step * width + i], table[(step + 1) * width + i], at - step);
    }
    return out;
  };
}

function slope(rows: Rows, row: number, i: number) {
  const rise = (a: number) => (rows[a + 1][i] - rows[a][i]) / (rows[a + 1][0] - rows[a][0]);
  if (row === 0) return rise(0);
  if (row === rows.length - 1) return rise(row - 1);
  const before = rows[row][0] - rows[row - 1][0];
  const after = rows[row + 1][0] - rows[row][0];
  return (rise(row - 1) * after + rise(row) * before) / (before + after);
}

/** The curve of a single value. */
export function profile(rows: Rows): (t: number) => number {
  const through = curve(rows);
  const out = [0];
  return (t) => through(t, out)[0];
}

/**
 * A solid of cross-sections along an axis. Each row: place on the axis, middle across and in depth,
 * half width, depth to the front, depth to the back. Limbs along x are measured up and forward, all else
 * sideways and forward (along z: sideways and up). Sections are ellipses, or somewhat
 * boxier.
 */
export function loft(axis: 'x' | 'y' | 'z', rows: Rows, boxy = false): Field {
  const section = curve(rows);
  const first = rows[0][0];
  const last = rows[rows.length - 1][0];
  const at: number[] = [];
  return (x, y, z) => {
    const t = axis === 'x' ? x : axis === 'y' ? y : z;
    section(t, at);
    const [middle, deep, width, front, back] = at;
    const across = (axis === 'x' ? y : x) - middle;
    const depth = (axis === 'z' ? y : z) - deep;
    const distance = fromOval(Math.abs(across), Math.abs(depth), width, depth > 0 ? front : back, boxy);
    const beyond = t < first ? first - t : t > last ? t - last : 0;
    if (beyond > 0) return distance > 0 ? Math.hypot(distance, beyond) : beyond;
    return Math.max(distance, -Math.min(t - first, last - t));
  };
}

function fromOval(u: number, v: number, ru: number, rv: number, boxy: boolean) {
  const a = u / ru;
  const b = v / rv;
  if (!boxy) {
    const size = Math.sqrt(a * a + b * b);
    return size < 1e-6 ? -Math.min(ru, rv) : (size * (size - 1)) / Math.hypot(a / ru, b / rv);
  }
  // The same with the exponent 2.5 instead of 2.
  const slopeA = a * Math.sqrt(a);
  const slopeB = b * Math.sqrt(b);
  const power = slopeA * a + slopeB * b;
  if (power < 1e-9) return -Math.min(ru, rv);
  const size = power ** 0.4;
  return ((size - 1) * power) / (size * Math.hypot(slopeA / ru, slopeB / rv));
}

/** Distance to a closed outline in a plane, negative inside. */
export function outline(corners: readonly (readonly [number, number])[]): (x: number, y: number) => number {
  return (x, y) => {
    let nearest = Number.POSITIVE_INFINITY;
    let side = 1;
    let [bx, by] = corners[corners.length - 1];
    for (const [ax, ay] of corners) {
      const ex = bx - ax;
      const ey = by - ay;
      const wx = x - ax;
      const wy = y - ay;
      const t = clamp((wx * ex + wy * ey) / (ex * ex + ey * ey));
      nearest = Math.min(nearest, (wx - ex * t) ** 2 + (wy - ey * t) ** 2);
      const above = y >= ay;
      const below = y < by;
      const left = ex * wy > ey * wx;
      if (above === below && below === left) side = -side;
      [bx, by] = [ax, ay];
    }
    return side * Math.sqrt(nearest);
  };
}
