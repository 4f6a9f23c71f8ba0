// The surface of a field as triangles (surface nets), on a grid that may be finer in places.
import type { Field } from '../shape/field';
import type { Mesh } from './mesh';

/** Between these two places the grid lines stand this close. */
export type Fine = readonly [from: number, to: number, step: number];

interface Grid {
  xs: number[];
  ys: number[];
  zs: number[];
  /** Only the left half is meshed; its edge lies on x = 0. */
  mirrored: boolean;
}

export function gridLines(from: number, to: number, step: number, fine: readonly Fine[] = []): number[] {
  const lines = [from];
  while (lines[lines.length - 1] < to) {
    const at = lines[lines.length - 1];
    const steps = fine.map(([a, b, small]) => small + Math.max(a - at, at - b, 0) * 0.35);
    lines.push(at + Math.min(step, ...steps));
  }
  return lines;
}
/** From the mirror plane outwards: the first cell lies across x = 0. */
export function halfLines(to: number, step: number, fine: readonly Fine[] = []): number[] {
  const lines = gridLines(0, to, step, fine);
  const half = (lines[1] - lines[0]) / 2;
  return [-half, ...lines.map((x) => x + half)];
}

export function surface(field: Field, grid: Grid): Mesh {
  const values = sample(field, grid);
  const { points, cells } = vertices(values, grid);
  const corners = faces(values, grid, points, cells);
  const mesh: Mesh = { points, corners, labels: new Array(corners.length / 3).fill(0) };
  settle(field, mesh, grid.mirrored);
  return mesh;
}

const BLOCK = 4;

/** The field at every crossing of the grid. Blocks far from the surface are asked once. */
function sample(field: Field, { xs, ys, zs }: Grid): Float32Array {
  const values = new Float32Array(xs.length * ys.length * zs.length);
  const middle = (lines: number[], from: number, to: number) => (lines[from] + lines[to - 1]) / 2;
  for (let i = 0; i < xs.length; i += BLOCK) {
    const iEnd = Math.min(xs.length, i + BLOCK);
    for (let j = 0; j < ys.length; j += BLOCK) {
      const jEnd = Math.min(ys.length, j + BLOCK);
      for (let k = 0; k < zs.length; k += BLOCK) {
        const kEnd = Math.min(zs.length, k + BLOCK);
        const radius = Math.hypot(xs[iEnd - 1] - xs[i], ys[jEnd - 1] - ys[j], zs[kEnd - 1] - zs[k]) / 2;
        const centre = field(middle(xs, i, iEnd), middle(ys, j, jEnd), middle(zs, k, kEnd));
        const far = Math.abs(centre) > radius * 1.5 + 0.01;
        for (let a = i; a < iEnd; a++) {
          for (let b = j; b < jEnd; b++) {
            for (let c = k; c < kEnd; c++) {
              values[(a * ys.length + b) * zs.length + c] = far ? centre : field(xs[a], ys[b], zs[c]);
            }
          }
        }
      }
    }
  }
  return values;
}

const CELL_EDGES = [
  [0, 1],
  [0, 2],
  [0, 4],
  [1, 3],
  [1, 5],
  [2, 3],
  [2, 6],
  [3, 7],
  [4, 5],
  [4, 6],
  [5, 7],
  [6, 7],
];

/** One vertex in every cell that the surface passes, amid the places where it cuts the cell's edges. */
function vertices(values: Float32Array, { xs, ys, zs, mirrored }: Grid) {
  const stepX = ys.length * zs.length;
  const stepY = zs.length;
  const cells = new Int32Array(values.length).fill(-1);
  const points: number[] = [];
  const corner = new Float64Array(8);
  for (let i = 0; i < xs.length - 1; i++) {
    for (let j = 0; j < ys.length - 1; j++) {
      for (let k = 0; k < zs.length - 1; k++) {
        const cell = i * stepX + j * stepY + k;
        let inside = 0;
        for (let c = 0; c < 8; c++) {
          corner[c] = values[cell + (c & 1 ? stepX : 0) + (c & 2 ? stepY : 0) + (c & 4 ? 1 : 0)];
          if (corner[c] < 0) inside++;
        }
        if (inside === 0 || inside === 8) continue;
        const sum = [0, 0, 0];
        let cuts = 0;
        for (const [a, b] of CELL_EDGES) {
          if (corner[a] < 0 === corner[b] < 0) continue;
          const share = corner[a] / (corner[a] - corner[b]);
          for (let axis = 0; axis < 3; axis++) {
            const from = (a >> axis) & 1;
            const to = (b >> axis) & 1;
            sum[axis] += from + (to - from) * share;
          }
          cuts++;
        }
        cells[cell] = points.length / 3;
        points.push(
          mirrored && i === 0 ? 0 : xs[i] + ((xs[i + 1] - xs[i]) * sum[0]) / cuts,
          ys[j] + ((ys[j + 1] - ys[j]) * sum[1]) / cuts,
          zs[k] + ((zs[k + 1] - zs[k]) * sum[2]) / cuts,
        );
      }
    }
  }
  return { points, cells };
}

/** Where a grid edge passes the surface, its four cells are joined by two triangles. */
function faces(values: Float32Array, { xs, ys, zs, mirrored }: Grid, points: number[], cells: Int32Array) {
  const stepX = ys.length * zs.length;
  const stepY = zs.length;
  const corners: number[] = [];
  const gap = (a: number, b: number) =>
    (points[a * 3] - points[b * 3]) ** 2 +
    (points[a * 3 + 1] - points[b * 3 + 1]) ** 2 +
    (points[a * 3 + 2] - points[b * 3 + 2]) ** 2;
  const square = (a: number, b: number, c: number, d: number, inward: boolean) => {
    if (a < 0 || b < 0 || c < 0 || d < 0) return;
    const [p, q] = inward ? [d, b] : [b, d];
    if (gap(a, c) < gap(b, d)) corners.push(a, p, c, a, c, q);
    else corners.push(p, c, q, p, q, a);
  };
  for (let i = 0; i < xs.length - 1; i++) {
    for (let j = 0; j < ys.length - 1; j++) {
      for (let k = 0; k < zs.length - 1; k++) {
        const at = i * stepX + j * stepY + k;
        const inside = values[at] < 0;
        if (j > 0 && k > 0 && !(mirrored && i === 0) && inside !== values[at + stepX] < 0) {
          square(cells[at], cells[at - stepY], cells[at - stepY - 1], cells[at - 1], !inside);
        }
        if (i > 0 && k > 0 && inside !== values[at + stepY] < 0) {
          square(cells[at], cells[at - 1], cells[at - stepX - 1], cells[at - stepX], !inside);
        }
        if (i > 0 && j > 0 && inside !== values[at + 1] < 0) {
          square(cells[at], cells[at - stepX], cells[at - stepX - stepY], cells[at - stepY], !inside);
        }
      }
    }
  }
  return corners;
}

/** Vertices even out their distances, and settle on the surface. */
function settle(field: Field, mesh: Mesh, mirrored: boolean) {
  spread(mesh, mirrored);
  for (let round = 0; round < 2; round++) {
    for (let vertex = 0; vertex < mesh.points.length / 3; vertex++) {
      ontoSurface(field, mesh.points, vertex, mirrored);
    }
  }
}

function spread({ points, corners }: Mesh, mirrored: boolean) {
  const sums = new Float64Array((points.length / 3) * 4);
  for (let i = 0; i < corners.length; i++) {
    const a = corners[i];
    const b = corners[i % 3 === 2 ? i - 2 : i + 1];
    for (const [one, other] of [
      [a, b],
      [b, a],
    ]) {
      for (let axis = 0; axis < 3; axis++) sums[one * 4 + axis] += points[other * 3 + axis];
      sums[one * 4 + 3]++;
    }
  }
  for (let vertex = 0; vertex < points.length / 3; vertex++) {
    const count = sums[vertex * 4 + 3];
    const inPlane = mirrored && points[vertex * 3] === 0;
    for (let axis = inPlane ? 1 : 0; axis < 3 && count; axis++) {
      const at = vertex * 3 + axis;
      points[at] += (sums[vertex * 4 + axis] / count - points[at]) * 0.5;
    }
  }
}

const PROBE = 0.0005;
const FURTHEST = 0.004;

/** One Newton step along the field's slope. */
function ontoSurface(field: Field, points: number[], vertex: number, mirrored: boolean) {
  const at = vertex * 3;
  const x = points[at];
  const y = points[at + 1];
  const z = points[at + 2];
  const distance = field(x, y, z);
  const gx = (field(x + PROBE, y, z) - distance) / PROBE;
  const gy = (field(x, y + PROBE, z) - distance) / PROBE;
  const gz = (field(x, y, z + PROBE) - distance) / PROBE;
  const steep = gx * gx + gy * gy + gz * gz;
  if (steep < 0.05) return;
  const way = Math.abs(distance) / Math.sqrt(steep);
  const step = (distance / steep) * Math.min(1, FURTHEST / way);
  if (!(mirrored && x === 0)) points[at] = x - gx * step;
  points[at + 1] = y - gy * step;
  points[at + 2] = z - gz * step;
}
