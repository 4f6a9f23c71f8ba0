import { Path2D, PathOp } from '@napi-rs/canvas';

export type Point = [x: number, y: number];

/** A smooth outline through the points; closed unless told otherwise. */
export function smooth(points: Point[], closed = true): Path2D {
  const path = new Path2D();
  const count = points.length;
  const at = (i: number) =>
    closed ? points[(i + count) % count] : points[Math.min(count - 1, Math.max(0, i))];
  path.moveTo(...points[0]);
  for (let i = 0; i < (closed ? count : count - 1); i++) {
    const [a, b, c, d] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
    path.bezierCurveTo(
      b[0] + (c[0] - a[0]) / 6,
      b[1] + (c[1] - a[1]) / 6,
      c[0] - (d[0] - b[0]) / 6,
      c[1] - (d[1] - b[1]) / 6,
      c[0],
      c[1],
    );
  }
  if (closed) path.closePath();
  return path;
}

/** A brush stroke: through the points, as wide at each as its third number says. */
export function stroke(points: [x: number, y: number, width: number][]): Path2D {
  const left: Point[] = [];
  const right: Point[] = [];
  points.forEach(([x, y, width], i) => {
    const [ax, ay] = points[Math.max(0, i - 1)];
    const [bx, by] = points[Math.min(points.length - 1, i + 1)];
    const length = Math.hypot(bx - ax, by - ay) || 1;
    const nx = (((ay - by) / length) * width) / 2;
    const ny = (((bx - ax) / length) * width) / 2;
    left.push([x + nx, y + ny]);
    right.unshift([x - nx, y - ny]);
  });
  return smooth([...left, ...right]);
}

/** The points, then their mirror images about the upright line at `x`, in an order that closes the outline. */
export function mirrored(x: number, points: Point[]): Point[] {
  return [
    ...points,
    ...points
      .filter(([px]) => px !== x)
      .reverse()
      .map(([px, py]): Point => [2 * x - px, py]),
  ];
}

export function circle(x: number, y: number, radius: number): Path2D {
  const path = new Path2D();
  path.arc(x, y, radius, 0, Math.PI * 2);
  return path;
}

export function ellipse(x: number, y: number, rx: number, ry: number, turn = 0): Path2D {
  const path = new Path2D();
  path.ellipse(x, y, rx, ry, turn, 0, Math.PI * 2);
  return path;
}

export function polygon(points: Point[]): Path2D {
  const path = new Path2D();
  for (const [x, y] of points) path.lineTo(x, y);
  path.closePath();
  return path;
}

/** One outline round all the shapes. */
export function union(first: Path2D, ...others: Path2D[]): Path2D {
  const all = new Path2D(first);
  for (const path of others) all.op(path, PathOp.Union);
  return all;
}
