import { circle, ellipse, mirrored, smooth, stroke, union } from '../kit/curve';
import type { Pen } from '../kit/press';
import { Wall } from '../kit/spray';
import { inside } from '../kit/tone';
import { block, filled, INK, star, tube, WHITE } from './paint';

/** The artist himself, with the can still in his hand. */
const MIDDLE = 262;
const head = smooth(
  mirrored(MIDDLE, [
    [262, 122],
    [330, 118],
    [398, 150],
    [428, 210],
    [392, 262],
    [320, 284],
    [262, 288],
  ]),
);
const domes = union(circle(184, 112, 54), circle(340, 112, 54));
const body = smooth(
  mirrored(MIDDLE, [
    [262, 250],
    [340, 262],
    [384, 330],
    [378, 408],
    [320, 440],
    [262, 444],
  ]),
);
const knees = union(ellipse(146, 386, 58, 62, 0.3), ellipse(378, 386, 58, 62, -0.3));
const toes = [-1, 1].flatMap((side) =>
  [-27, 0, 27].map((toe) => tube([MIDDLE + side * 100, 424, 30], [MIDDLE + side * 118 + toe, 448, 30])),
);
const feet = union(toes[0], ...toes.slice(1));
const arm = tube([352, 300, 40], [420, 318, 36], [456, 272, 36]);
const can = smooth([
  [430, 176],
  [490, 170],
  [500, 178],
  [508, 262],
  [500, 272],
  [442, 278],
  [434, 270],
]);
const cap = smooth([
  [442, 150],
  [474, 146],
  [480, 170],
  [444, 174],
]);
const eyes = union(circle(190, 110, 36), circle(334, 110, 36));

export function frogPiece() {
  const all = union(domes, head, body, knees, feet, arm, can, cap);
  const green: [string, string, string] = ['#5cc24a', '#b5ea4e', '#178a6a'];
  const wall = new Wall(555, 507)
    .spray('#ff9a3c', (pen) => block(pen, all, 18, 22), { soft: 8, mist: 0.9 })
    .spray(INK, (pen) => block(pen, all, 18, 11), { soft: 1.4, drips: 6 })
    .spray('#7a2f9c', (pen) => block(pen, all, 18, 3), { soft: 1.4, mist: 0 });
  for (const part of [body, knees, feet]) filled(wall, part, green, 15);
  wall.spray('#f6ef9a', (pen) => inside(pen, body, () => pen.fill(ellipse(MIDDLE, 366, 76, 84))), {
    soft: 4,
    mist: 0,
  });
  filled(wall, domes, green, 15);
  filled(wall, head, green, 15);
  filled(wall, can, ['#ff5a9e', '#ffb0d0', '#c22a72'], 14);
  filled(wall, cap, [WHITE, WHITE, '#cfd6e0'], 12);
  filled(wall, arm, green, 15);
  return wall
    .spray(WHITE, (pen) => pen.fill(eyes), { soft: 1, mist: 0 })
    .spray('#3f9f45', (pen) => inside(pen, eyes, () => pen.fillRect(0, 60, 555, 42)), { soft: 1, mist: 0 })
    .spray(INK, face, { soft: 1.2, mist: 0.1 })
    .spray(WHITE, shine, { soft: 1.4, mist: 0.15 }).canvas;
}

function face(pen: Pen) {
  pen.lineWidth = 8;
  pen.stroke(eyes);
  inside(pen, eyes, () => pen.fillRect(0, 98, 555, 8));
  pen.fill(circle(200, 118, 14));
  pen.fill(circle(326, 118, 14));
  pen.fill(
    stroke([
      [134, 208, 3],
      [190, 240, 10],
      [262, 250, 11],
      [334, 240, 10],
      [390, 208, 3],
    ]),
  );
  pen.fill(circle(244, 186, 5));
  pen.fill(circle(280, 186, 5));
}

function shine(pen: Pen) {
  pen.lineWidth = 8;
  pen.stroke(
    smooth(
      [
        [148, 172],
        [160, 160],
        [178, 156],
      ],
      false,
    ),
  );
  pen.stroke(
    smooth(
      [
        [450, 196],
        [453, 222],
        [456, 246],
      ],
      false,
    ),
  );
  pen.fill(circle(206, 112, 4));
  pen.fill(circle(332, 112, 4));
  for (const [x, y, r] of [
    [66, 250, 22],
    [262, 54, 18],
  ])
    pen.fill(star(x, y, r));
}
