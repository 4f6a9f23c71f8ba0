import { circle, ellipse, type Point, smooth, union } from '../kit/curve';
import type { Pen } from '../kit/press';
import { Wall } from '../kit/spray';
import { inside } from '../kit/tone';
import { block, filled, INK, star, tube, WHITE } from './paint';

const four = union(
  tube([168, 104, 92], [150, 190, 88], [140, 256, 94]),
  tube([140, 256, 92], [240, 252, 78], [356, 236, 88]),
  tube([292, 92, 96], [290, 220, 88], [310, 384, 108]),
);
const two = tube(
  [430, 176, 86],
  [484, 104, 94],
  [580, 108, 98],
  [600, 196, 92],
  [530, 284, 84],
  [452, 374, 98],
  [540, 384, 82],
  [664, 366, 102],
);
const nought = ellipse(814, 240, 146, 178, 0.09);
const hole = ellipse(820, 246, 40, 74, 0.09);

export function fourTwenty() {
  const all = union(four, two, nought);
  const wall = new Wall(1024, 512)
    .spray('#3fd0d6', (pen) => block(pen, all, 30, 30), { soft: 9, mist: 0.9 })
    .spray(INK, (pen) => block(pen, all, 30, 14), { soft: 1.5, drips: 9 })
    .spray('#5a2a9c', (pen) => block(pen, all, 30, 4), { soft: 1.5, mist: 0 });
  for (const figure of [four, nought, two]) {
    filled(wall, figure, ['#b9e34a', '#ffe94d', '#2f9e4f']);
    wall.spray('#e8f7a0', (pen) => inside(pen, figure, () => bubbles(pen)), { soft: 1.2, mist: 0 });
    if (figure === nought) wall.spray(INK, (pen) => pen.fill(hole), { soft: 1.4 });
  }
  return wall.spray(WHITE, shine, { soft: 1.6, mist: 0.15 }).canvas;
}

function bubbles(pen: Pen) {
  const places = [
    [330, 398, 15],
    [286, 372, 9],
    [312, 350, 6],
    [166, 268, 8],
    [470, 396, 13],
    [508, 376, 7],
    [676, 388, 12],
    [640, 372, 6],
    [880, 356, 16],
    [846, 384, 9],
    [912, 322, 7],
    [770, 372, 8],
  ];
  for (const [x, y, r] of places) pen.fill(circle(x, y, r));
}

function shine(pen: Pen) {
  const marks: Point[][] = [
    [
      [136, 88],
      [128, 126],
      [124, 164],
    ],
    [
      [264, 76],
      [258, 116],
      [256, 146],
    ],
    [
      [420, 152],
      [444, 102],
      [488, 80],
    ],
    [
      [694, 188],
      [714, 130],
      [758, 94],
    ],
  ];
  pen.lineWidth = 13;
  for (const mark of marks) pen.stroke(smooth(mark, false));
  for (const [x, y, r] of [
    [344, 64, 30],
    [690, 70, 24],
    [956, 396, 26],
  ])
    pen.fill(star(x, y, r));
}
