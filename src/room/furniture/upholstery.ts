// Soft shapes: cushions with round edges that bulge, pillows with a seam, and the piping sewn along edges. Like the
// other shapes they are centred, have the size asked for, and carry texture coordinates in metres.
import { BufferAttribute, BufferGeometry, type Shape, Vector3 } from 'three';

type Triple = [x: number, y: number, z: number];

export interface CushionOptions {
  /** Radius of the edges. */
  round?: number;
  /** How far the middle of each pair of sides stands out beyond its rims; part of the size asked for. */
  bulge?: Triple;
  /** Pieces that the flat part is cut into, for the bulge to bend. */
  cells?: number;
}

/** A grid line of a side: its place before rounding, and how far the surface leans outwards there (1 is 45°). */
type Line = [at: number, lean: number];

export function cushion(width: number, height: number, depth: number, options: CushionOptions = {}) {
  const { bulge = [0, 0, 0], cells = 5 } = options;
  const half = [width / 2 - bulge[0], height / 2 - bulge[1], depth / 2 - bulge[2]];
  const r = Math.min(options.round ?? 0.03, ...half.map((h) => 0.98 * h));
  const lines = half.map((h, a) => gridLines(h - r, bulge.some((b, i) => i !== a && b) ? cells : 1));
  const sheet = new Sheet();
  const away = new Vector3();
  for (let a = 0; a < 3; a++) {
    const u = (a + 1) % 3;
    const v = (a + 2) % 3;
    const rim = (axis: number) => half[axis] - r + r * Math.SQRT1_2;
    for (const side of [-1, 1]) {
      sheet.grid(lines[u].length, lines[v].length, side > 0, (i, j) => {
        const [atU, leanU] = lines[u][i];
        const [atV, leanV] = lines[v][j];
        away.setComponent(a, side).setComponent(u, leanU).setComponent(v, leanV).normalize();
        const p: Triple = [0, 0, 0];
        p[u] = atU + r * away.getComponent(u);
        p[v] = atV + r * away.getComponent(v);
        p[a] = side * (half[a] - r) + r * away.getComponent(a);
        p[a] += side * bulge[a] * dome(p[u] / rim(u)) * dome(p[v] / rim(v));
        return [p, p[u], p[v]];
      });
    }
  }
  return sheet.geometry();
}

const dome = (x: number) => Math.max(0, 1 - x * x);

function gridLines(flat: number, cells: number): Line[] {
  const middle = Array.from({ length: cells + 1 }, (_, i): Line => [flat * ((2 * i) / cells - 1), 0]);
  return [[-flat, -1], [-flat, -0.41], ...middle, [flat, 0.41], [flat, 1]];
}

/** A throw pillow standing upright: thick in the middle, sewn together along four edges that draw in a little. */
export function pillow(width: number, height: number, depth: number, cells = 10) {
  const sheet = new Sheet();
  for (const side of [-1, 1]) {
    sheet.grid(cells + 1, cells + 1, side > 0, (i, j) => {
      const u = Math.sin((i / cells - 0.5) * Math.PI);
      const v = Math.sin((j / cells - 0.5) * Math.PI);
      const x = (width / 2) * u * (1 - 0.07 * dome(v) * Math.abs(u));
      const y = (height / 2) * v * (1 - 0.07 * dome(u) * Math.abs(v));
      const z = (side * depth * (dome(u) * dome(v)) ** 0.42) / 2;
      return [[x, y, z], x, y];
    });
  }
  return sheet.geometry();
}

/** Piping around a lying outline (its y becomes −z). */
export function piping(outline: Shape, radius: number, curve = 4, sides = 6) {
  const path = outline.getPoints(curve);
  if (path[0].distanceTo(path[path.length - 1]) < 1e-6) path.pop();
  const n = path.length;
  const sheet = new Sheet();
  let metres = 0;
  sheet.grid(n + 1, sides + 1, true, (i, j) => {
    const here = path[i % n];
    const before = path[(i + n - 1) % n];
    const after = path[(i + 1) % n];
    if (j === 0 && i > 0) metres += here.distanceTo(before);
    const length = before.distanceTo(after);
    const outX = (after.y - before.y) / length;
    const outY = (before.x - after.x) / length;
    const angle = (2 * Math.PI * j) / sides;
    const out = radius * Math.cos(angle);
    return [[here.x + outX * out, radius * Math.sin(angle), -here.y - outY * out], metres, radius * angle];
  });
  return sheet.geometry();
}

/** Collects grids of points as triangles. */
class Sheet {
  private readonly positions: number[] = [];
  private readonly uvs: number[] = [];
  private readonly index: number[] = [];

  grid(
    columns: number,
    rows: number,
    front: boolean,
    point: (i: number, j: number) => [p: Triple, u: number, v: number],
  ) {
    const first = this.positions.length / 3;
    for (let i = 0; i < columns; i++) {
      for (let j = 0; j < rows; j++) {
        const [p, u, v] = point(i, j);
        this.positions.push(...p);
        this.uvs.push(u, v);
        if (i === 0 || j === 0) continue;
        const d = first + i * rows + j;
        const [a, b, c] = [d - rows - 1, d - 1, d - rows];
        this.index.push(...(front ? [a, b, d, a, d, c] : [a, d, b, a, c, d]));
      }
    }
  }

  geometry() {
    const g = new BufferGeometry();
    g.setAttribute('position', new BufferAttribute(new Float32Array(this.positions), 3));
    g.setAttribute('uv', new BufferAttribute(new Float32Array(this.uvs), 2));
    g.setIndex(this.index);
    g.computeVertexNormals();
    return g;
  }
}
