// Cuts a mesh along the line where a field is zero.
import type { Field } from '../shape/field';
import { compact, type Mesh } from './mesh';

/** Vertices nearer to the line than this share of their edge move onto it, so that no slivers are cut. */
const NEAR = 0.22;
const DROP = -1;

/** `inside` and `outside` say what becomes of a triangle's label on either side; null drops the triangle. */
export function cut(
  mesh: Mesh,
  line: Field,
  inside: (label: number) => number | null,
  outside: (label: number) => number | null,
): Mesh {
  const points = mesh.points.slice();
  const side: number[] = [];
  for (let i = 0; i < points.length; i += 3) side.push(line(points[i], points[i + 1], points[i + 2]));
  snap(mesh, points, side);

  const middles = new Map<string, number>();
  const between = (a: number, b: number) => {
    const key = a < b ? `${a} ${b}` : `${b} ${a}`;
    let middle = middles.get(key);
    if (middle === undefined) {
      const share = side[a] / (side[a] - side[b]);
      middle = points.length / 3;
      for (let axis = 0; axis < 3; axis++) {
        points.push(points[a * 3 + axis] + (points[b * 3 + axis] - points[a * 3 + axis]) * share);
      }
      side.push(0);
      middles.set(key, middle);
    }
    return middle;
  };

  const corners: number[] = [];
  const labels: number[] = [];
  const keep = (a: number, b: number, c: number, mark: number) => {
    if (mark === DROP || a === b || b === c || c === a) return;
    corners.push(a, b, c);
    labels.push(mark);
  };
  mesh.labels.forEach((mark, triangle) => {
    const three = mesh.corners.slice(triangle * 3, triangle * 3 + 3);
    const out = outside(mark) ?? DROP;
    const into = inside(mark) ?? DROP;
    const mine = (vertex: number) => (side[vertex] > 0 ? out : into);
    const [some, others] = [three.some((v) => side[v] > 0), three.some((v) => side[v] < 0)];
    if (!some || !others) {
      keep(three[0], three[1], three[2], some ? out : into);
      return;
    }
    const onLine = three.findIndex((v) => side[v] === 0);
    // Turned so that the line leaves from the first corner, or cuts it off from the other two.
    const first =
      onLine >= 0
        ? onLine
        : three.findIndex((v) => three.every((w) => w === v || side[w] > 0 !== side[v] > 0));
    const [a, b, c] = [three[first], three[(first + 1) % 3], three[(first + 2) % 3]];
    if (onLine >= 0) {
      const middle = between(b, c);
      keep(a, b, middle, mine(b));
      keep(a, middle, c, mine(c));
    } else {
      const ab = between(a, b);
      const ac = between(a, c);
      keep(a, ab, ac, mine(a));
      keep(ab, b, c, mine(b));
      keep(ab, c, ac, mine(b));
    }
  });
  return compact({ points, corners, labels });
}

function snap({ corners }: Mesh, points: number[], side: number[]) {
  const nearest = new Float64Array(side.length).fill(NEAR);
  const target = new Map<number, number[]>();
  for (let i = 0; i < corners.length; i++) {
    const a = corners[i];
    const b = corners[i % 3 === 2 ? i - 2 : i + 1];
    if (side[a] * side[b] >= 0) continue;
    const share = side[a] / (side[a] - side[b]);
    const [near, far] = share < 0.5 ? [a, b] : [b, a];
    const way = Math.min(share, 1 - share);
    const leavesPlane = points[near * 3] === 0 && points[far * 3] !== 0;
    if (way >= nearest[near] || leavesPlane) continue;
    nearest[near] = way;
    target.set(
      near,
      [0, 1, 2].map(
        (axis) => points[near * 3 + axis] + (points[far * 3 + axis] - points[near * 3 + axis]) * way,
      ),
    );
  }
  for (const [vertex, place] of target) {
    points.splice(vertex * 3, 3, ...place);
    side[vertex] = 0;
  }
}
