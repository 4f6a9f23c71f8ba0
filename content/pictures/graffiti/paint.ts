import type { Path2D } from '@napi-rs/canvas';
import { circle, polygon, stroke, union } from '../kit/curve';
import type { Pen } from '../kit/press';
import type { Wall } from '../kit/spray';
import { fade, flood, inside } from '../kit/tone';

/** The cans in the bag. */
export const INK = '#17121d',
  WHITE = '#fdfcf4';

/** A fat, round-ended stroke; each point has its own thickness. */
export const tube = (...points: [x: number, y: number, width: number][]): Path2D =>
  union(
    stroke(points),
    ...[points[0], points[points.length - 1]].map(([x, y, width]) => circle(x, y, width / 2)),
  );

/** The shape pulled away down and to the left, as if cut from a thick board, with `rim` more all round. */
export function block(pen: Pen, shape: Path2D, depth: number, rim: number) {
  pen.lineWidth = rim * 2;
  for (let step = 0; step <= depth; step += 3) {
    pen.save();
    pen.translate(-step * 0.9, step);
    pen.stroke(shape);
    pen.fill(shape);
    pen.restore();
  }
}

/** An outlined shape, filled with a colour that turns into a second one above and a third one below. */
export function filled(
  wall: Wall,
  shape: Path2D,
  [middle, above, below]: [string, string, string],
  line = 20,
) {
  const [, top, , foot] = shape.getBounds();
  const half = (top + foot) / 2;
  const coat = (from: number, to: number) => (pen: Pen) =>
    inside(pen, shape, () => flood(pen, fade(pen, 0, from, 0, to, 1, 0)));
  wall
    .spray(
      INK,
      (pen) => {
        pen.lineWidth = line;
        pen.stroke(shape);
      },
      { soft: 1.3 },
    )
    .spray(middle, (pen) => pen.fill(shape), { soft: 1, mist: 0 })
    .spray(below, coat(foot, half), { soft: 2, mist: 0 })
    .spray(above, coat(top, half), { soft: 2, mist: 0 });
}

export function star(x: number, y: number, r: number): Path2D {
  return polygon(
    Array.from({ length: 8 }, (_, i) => {
      const reach = i % 2 ? r * 0.22 : r;
      return [x + reach * Math.sin((i * Math.PI) / 4), y - reach * Math.cos((i * Math.PI) / 4)];
    }),
  );
}
