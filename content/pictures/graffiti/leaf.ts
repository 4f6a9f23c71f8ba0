import { Path2D } from '@napi-rs/canvas';
import { smooth } from '../kit/curve';
import { type LeafShape, leaf, veins } from '../kit/leaf';
import type { Pen } from '../kit/press';
import { Wall } from '../kit/spray';
import { block, filled, INK, star, WHITE } from './paint';

const SHAPE: LeafShape = { size: 300, girth: 0.15, teeth: 7, stalk: 0.36 };
const FOOT = [298, 344] as const;

function placed(path: Path2D) {
  const moved = new Path2D();
  moved.addPath(path, { a: 1, b: 0, c: 0, d: 1, e: FOOT[0], f: FOOT[1] });
  return moved;
}

export function leafPiece() {
  const shape = placed(leaf(SHAPE)).simplify();
  const wall = new Wall(568, 497)
    .spray('#ffd23f', (pen) => block(pen, shape, 21, 24), { soft: 9, mist: 0.9 })
    .spray(INK, (pen) => block(pen, shape, 21, 12), { soft: 1.5, drips: 7 })
    .spray('#d13a7a', (pen) => block(pen, shape, 21, 3), { soft: 1.5, mist: 0 });
  filled(wall, shape, ['#4fc04a', '#c8ee52', '#12805a'], 14);
  return wall
    .spray(
      '#0d5a3c',
      (pen) => {
        pen.lineWidth = 5;
        pen.stroke(placed(veins(SHAPE, 5)));
      },
      { soft: 1.2, mist: 0 },
    )
    .spray(WHITE, shine, { soft: 1.5, mist: 0.15 }).canvas;
}

function shine(pen: Pen) {
  pen.lineWidth = 8;
  pen.stroke(
    smooth(
      [
        [284, 100],
        [277, 134],
        [275, 162],
      ],
      false,
    ),
  );
  for (const [x, y, r] of [
    [468, 80, 26],
    [96, 120, 20],
    [470, 420, 18],
  ])
    pen.fill(star(x, y, r));
}
