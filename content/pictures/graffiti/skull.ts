import { circle, ellipse, mirrored, type Point, smooth, stroke, union } from '../kit/curve';
import type { Pen } from '../kit/press';
import { Wall } from '../kit/spray';
import { inside } from '../kit/tone';
import { block, filled, INK, star, WHITE } from './paint';

/** He has been up there for years: hence the woolly hat, against the draught from the tunnel, and the hot coffee. */
const MIDDLE = 300;
const skull = smooth(
  mirrored(MIDDLE, [
    [300, 104],
    [416, 116],
    [498, 184],
    [510, 270],
    [472, 326],
    [436, 344],
    [424, 402],
    [386, 434],
    [300, 442],
  ]),
);
const hat = smooth([
  [130, 196],
  [142, 108],
  [216, 62],
  [316, 52],
  [416, 74],
  [476, 128],
  [478, 200],
  [386, 170],
  [300, 162],
  [206, 172],
]);
const cuff = smooth([
  [106, 206],
  [122, 156],
  [206, 136],
  [300, 128],
  [396, 136],
  [482, 158],
  [498, 208],
  [476, 232],
  [386, 200],
  [300, 192],
  [212, 200],
  [128, 232],
]);
const bobble = circle(316, 52, 28);
const eyes = union(ellipse(216, 282, 60, 54, -0.2), ellipse(384, 282, 60, 54, 0.2));
const nose = smooth([
  [300, 322],
  [320, 350],
  [314, 368],
  [300, 360],
  [286, 368],
  [280, 350],
]);

const mug = smooth([
  [536, 292],
  [598, 286],
  [662, 292],
  [660, 370],
  [650, 430],
  [600, 440],
  [550, 432],
  [540, 370],
]);
const grip = smooth(
  [
    [656, 316],
    [694, 308],
    [708, 350],
    [688, 398],
    [654, 404],
  ],
  false,
).stroke({ width: 30 });
const steam = union(
  stroke([
    [576, 268, 4],
    [560, 232, 20],
    [592, 196, 24],
    [566, 156, 16],
    [580, 120, 3],
  ]),
  stroke([
    [632, 268, 4],
    [620, 236, 18],
    [652, 198, 22],
    [630, 160, 14],
    [646, 130, 3],
  ]),
);

export function skullPiece() {
  const all = union(skull, cuff, hat, bobble, mug, grip);
  const wall = new Wall(768, 521)
    .spray('#ff5a9e', (pen) => block(pen, all, 24, 26), { soft: 9, mist: 0.9 })
    .spray(INK, (pen) => block(pen, all, 24, 13), { soft: 1.5, drips: 8 })
    .spray('#4a2a8c', (pen) => block(pen, all, 24, 4), { soft: 1.5, mist: 0 });
  filled(wall, skull, ['#f2f1ee', WHITE, '#b9a4e0']);
  wall.spray(INK, holes, { soft: 1.4, drips: 2 });
  filled(wall, hat, ['#23b3a4', '#7fe3c4', '#14707e'], 18);
  filled(wall, bobble, ['#ffe27a', '#fff6c8', '#f0a93c'], 18);
  filled(wall, cuff, ['#8fe6cc', '#d6f8e6', '#23a396'], 18);
  filled(wall, grip, ['#ff8a2c', '#ffc23a', '#e2452c'], 16);
  filled(wall, mug, ['#ff8a2c', '#ffc23a', '#e2452c'], 18);
  return wall
    .spray(INK, ribs, { soft: 1.2, mist: 0 })
    .spray('#ffe94d', glints, { soft: 2.2, mist: 0.5 })
    .spray(WHITE, (pen) => pen.fill(steam), { soft: 3, mist: 0.6 })
    .spray(WHITE, shine, { soft: 1.6, mist: 0.15 }).canvas;
}

function holes(pen: Pen) {
  pen.fill(eyes);
  pen.fill(nose);
  pen.lineWidth = 8;
  pen.stroke(
    smooth(
      [
        [206, 378],
        [248, 397],
        [300, 402],
        [352, 397],
        [394, 378],
      ],
      false,
    ),
  );
  for (let x = -68; x <= 68; x += 27)
    pen.stroke(
      smooth(
        [
          [MIDDLE + x, 384 + 12 * Math.cos(x / 60)],
          [MIDDLE + x, 404],
          [MIDDLE + x * 0.96, 425 - 0.0012 * x * x],
        ],
        false,
      ),
    );
  pen.fill(
    stroke([
      [488, 250, 2],
      [462, 262, 7],
      [474, 284, 6],
      [452, 304, 2],
    ]),
  );
}

function ribs(pen: Pen) {
  pen.lineWidth = 5;
  inside(pen, cuff, () => {
    for (let i = -8; i <= 8; i++)
      pen.stroke(
        smooth(
          [134, 170, 192].map((y): Point => [MIDDLE + i * 24, y + 0.5 * i * i]),
          false,
        ),
      );
  });
  inside(pen, mug, () => pen.fill(ellipse(599, 292, 52, 12)));
}

/** A light is on in there, and one tooth is gold. */
function glints(pen: Pen) {
  pen.fill(circle(228, 290, 15));
  pen.fill(circle(372, 290, 15));
  inside(pen, skull, () => pen.fillRect(317, 405, 20, 20));
}

function shine(pen: Pen) {
  pen.lineWidth = 11;
  pen.stroke(
    smooth(
      [
        [168, 122],
        [200, 92],
        [238, 78],
      ],
      false,
    ),
  );
  pen.stroke(
    smooth(
      [
        [560, 328],
        [562, 366],
        [568, 400],
      ],
      false,
    ),
  );
  for (const [x, y, r] of [
    [520, 82, 26],
    [66, 110, 22],
    [56, 330, 18],
    [716, 220, 20],
  ])
    pen.fill(star(x, y, r));
}
