import type { Path2D } from '@napi-rs/canvas';
import { dice } from '../../kit/random';
import { circle, ellipse, mirrored, type Point, polygon, smooth, stroke, union } from '../kit/curve';
import { crayon } from '../kit/inks';
import { letters, typeface } from '../kit/letters';
import { type Pen, Press } from '../kit/press';
import { fade, flood, glow, inside } from '../kit/tone';

/** A space travel poster, drawn with crayon on the litho stone. The life line is yarn, and so is the moon. */
const MIDDLE = 384;
const CREAM = '#f4e6c6';
const NIGHT = '#18233f';
const TEAL = '#2b7f83';
const GINGER = '#ef8f32';
const RED = '#d9482b';
const SUN = '#f4b942';

const both = (points: Point[]): Path2D =>
  union(smooth(points), smooth(points.map(([x, y]): Point => [2 * MIDDLE - x, y])));

const helmet = circle(MIDDLE, 410, 224);
const glass = circle(MIDDLE, 410, 204);
const head = smooth(
  mirrored(MIDDLE, [
    [384, 322],
    [446, 332],
    [506, 372],
    [536, 438],
    [522, 502],
    [466, 548],
    [384, 566],
  ]),
);
const ears = both([
  [258, 420],
  [246, 320],
  [262, 262],
  [304, 276],
  [366, 332],
  [330, 390],
]);
const innerEars = both([
  [276, 378],
  [266, 326],
  [272, 290],
  [300, 304],
  [340, 342],
  [306, 364],
]);
const moon = circle(616, 160, 94);
const thread = stroke([
  [560, 232, 5],
  [470, 160, 5],
  [336, 84, 5],
  [196, 64, 5],
  [90, 122, 5],
  [70, 214, 5],
  [130, 262, 5],
  [186, 212, 5],
  [160, 142, 5],
  [92, 148, 5],
  [46, 246, 5],
  [44, 390, 5],
  [84, 500, 5],
  [104, 580, 6],
]);
const torso = smooth([
  [384, 590],
  [500, 598],
  [602, 636],
  [662, 716],
  [694, 960],
  [384, 980],
  [122, 960],
  [128, 760],
  [166, 668],
  [268, 598],
]);
const arm = union(
  stroke([
    [236, 694, 90],
    [180, 756, 104],
    [118, 742, 100],
    [98, 670, 88],
    [100, 600, 78],
  ]),
  circle(236, 694, 45),
);
const glove = smooth([
  [62, 606],
  [54, 548],
  [78, 510],
  [122, 508],
  [150, 540],
  [148, 600],
  [106, 622],
]);
const horizon = circle(MIDDLE, 2046, 1196);

export function pCat() {
  return new Press(768, 1024, NIGHT)
    .cover(TEAL, halo, { ink: crayon(1, 1.6) })
    .cover(CREAM, stars)
    .cover(RED, (pen) => pen.fill(moon))
    .cover(NIGHT, (pen) => inside(pen, moon, () => flood(pen, glow(pen, 584, 130, 50, 140, 0, 0.9))), {
      ink: crayon(2),
    })
    .cover(CREAM, yarn)
    .cover(CREAM, (pen) => pen.fill(torso))
    .cover(TEAL, torsoShade, { ink: crayon(3) })
    .cover(CREAM, (pen) => pen.fill(arm))
    .cover(TEAL, armShade, { ink: crayon(7) })
    .cover(RED, suitMarks)
    .cover(NIGHT, seams)
    .cover(CREAM, (pen) => {
      pen.fill(helmet);
      pen.fill(glove);
      fish(pen);
    })
    .cover(NIGHT, (pen) => {
      pen.fill(glass);
      fingers(pen);
    })
    .cover(TEAL, (pen) => inside(pen, glass, () => flood(pen, fade(pen, 240, 220, 540, 620, 0.9, 0))), {
      ink: crayon(4),
    })
    .cover(GINGER, (pen) => {
      pen.fill(ears);
      pen.fill(head);
    })
    .cover(RED, fur, { ink: crayon(5) })
    .cover(CREAM, muzzle)
    .cover(SUN, (pen) => pen.fill(union(ellipse(318, 444, 41, 38), ellipse(450, 444, 41, 38))))
    .cover(NIGHT, features)
    .cover(CREAM, shine, { ink: crayon(6) })
    .cover(NIGHT, (pen) => pen.fill(horizon))
    .cover(SUN, words)
    .finish();
}

function halo(pen: Pen) {
  flood(pen, glow(pen, MIDDLE, 430, 180, 580, 0.95, 0));
}

function stars(pen: Pen) {
  const roll = dice(12);
  for (let i = 0; i < 120; i++) pen.fill(circle(roll(0, 768), roll(0, 1024), roll(0.6, 2.2)));
  for (const [x, y, r] of [
    [690, 330, 16],
    [36, 46, 12],
    [420, 46, 11],
    [716, 520, 11],
    [252, 176, 10],
    [28, 690, 10],
    [648, 600, 8],
  ]) {
    const waist = r / 6;
    pen.fill(
      polygon([
        [x, y - r],
        [x + waist, y - waist],
        [x + r, y],
        [x + waist, y + waist],
        [x, y + r],
        [x - waist, y + waist],
        [x - r, y],
        [x - waist, y - waist],
      ]),
    );
  }
}

function yarn(pen: Pen) {
  pen.fill(thread);
  pen.lineWidth = 3;
  inside(pen, moon, () => {
    for (const [turn, count, first] of [
      [0.5, 7, 0],
      [-0.75, 5, 10],
      [1.9, 4, 4],
    ]) {
      for (let i = 0; i < count; i++) {
        pen.save();
        pen.translate(616, 160);
        pen.rotate(turn);
        pen.stroke(ellipse(0, 118 - first - i * 14, 130, 92));
        pen.restore();
      }
    }
  });
}

function torsoShade(pen: Pen) {
  inside(pen, torso, () => {
    flood(pen, fade(pen, 520, 700, 690, 790, 0, 0.95));
    flood(pen, glow(pen, MIDDLE, 600, 120, 200, 0.95, 0));
    flood(pen, glow(pen, 150, 890, 30, 150, 0.95, 0));
  });
}

function armShade(pen: Pen) {
  inside(pen, arm, () => {
    flood(pen, fade(pen, 170, 744, 196, 822, 0, 0.95));
  });
}

function suitMarks(pen: Pen) {
  pen.fill(ellipse(MIDDLE, 624, 178, 44));
  pen.fill(ellipse(500, 758, 54, 42, -0.08));
  pen.fill(
    stroke([
      [50, 622, 20],
      [100, 634, 22],
      [152, 620, 20],
    ]),
  );
}

function seams(pen: Pen) {
  pen.lineWidth = 4;
  pen.stroke(
    smooth(
      [
        [384, 668],
        [386, 760],
        [384, 900],
      ],
      false,
    ),
  );
  pen.stroke(
    smooth(
      [
        [600, 716],
        [612, 790],
        [606, 900],
      ],
      false,
    ),
  );
  pen.stroke(
    smooth(
      [
        [142, 672],
        [150, 700],
        [176, 712],
      ],
      false,
    ),
  );
  pen.stroke(
    smooth(
      [
        [276, 704],
        [264, 758],
        [222, 798],
        [184, 808],
      ],
      false,
    ),
  );
  for (const y of [700, 752, 804]) pen.fill(circle(368, y, 5));
}

/** The mission's badge. */
function fish(pen: Pen) {
  pen.translate(0, 6);
  pen.lineWidth = 4.5;
  pen.stroke(
    smooth(
      [
        [466, 754],
        [500, 751],
        [534, 748],
      ],
      false,
    ),
  );
  for (const x of [490, 502, 514])
    pen.stroke(
      smooth(
        [
          [x + 4, 738],
          [x, 751],
          [x + 5, 765],
        ],
        false,
      ),
    );
  pen.fill(
    smooth([
      [462, 754],
      [478, 736],
      [484, 752],
      [480, 770],
    ]),
  );
  pen.fill(
    polygon([
      [526, 749],
      [544, 734],
      [538, 748],
      [546, 762],
    ]),
  );
}

function fingers(pen: Pen) {
  pen.lineWidth = 4;
  for (const x of [86, 112])
    pen.stroke(
      smooth(
        [
          [x, 514],
          [x + 1, 530],
          [x + 1, 546],
        ],
        false,
      ),
    );
}

function fur(pen: Pen) {
  pen.fill(innerEars);
  inside(pen, head, () => {
    for (const [x, w] of [
      [384, 18],
      [346, 15],
      [422, 15],
    ])
      pen.fill(
        stroke([
          [x, 316, w],
          [x + (384 - x) * 0.15, 356, w],
          [x + (384 - x) * 0.3, 396, 2],
        ]),
      );
    for (const side of [-1, 1])
      for (const y of [452, 484])
        pen.fill(
          stroke([
            [384 + side * 160, y - 8, 15],
            [384 + side * 134, y, 12],
            [384 + side * 106, y + 10, 2],
          ]),
        );
    flood(pen, glow(pen, 356, 420, 110, 220, 0, 0.9));
  });
}

function muzzle(pen: Pen) {
  pen.fill(union(ellipse(352, 514, 42, 32), ellipse(416, 514, 42, 32), ellipse(384, 538, 34, 24)));
  pen.lineWidth = 2.6;
  for (const side of [-1, 1])
    for (const tilt of [-20, 0, 20]) {
      pen.stroke(
        smooth(
          [
            [384 + side * 78, 508 + tilt * 0.3],
            [384 + side * 126, 504 + tilt * 0.8],
            [384 + side * 178, 512 + tilt * 1.5],
          ],
          false,
        ),
      );
    }
}

function features(pen: Pen) {
  pen.fill(union(ellipse(322, 446, 23, 32), ellipse(446, 446, 23, 32)));
  pen.fill(
    smooth([
      [366, 488],
      [384, 484],
      [402, 488],
      [384, 506],
    ]),
  );
  pen.lineWidth = 4.5;
  pen.stroke(
    smooth(
      [
        [384, 502],
        [382, 522],
        [362, 532],
        [344, 524],
      ],
      false,
    ),
  );
  pen.stroke(
    smooth(
      [
        [384, 502],
        [386, 522],
        [406, 532],
        [424, 524],
      ],
      false,
    ),
  );
}

function shine(pen: Pen) {
  pen.fill(union(circle(331, 432, 9), circle(455, 432, 9), circle(316, 460, 4), circle(440, 460, 4)));
  pen.fillStyle = fade(pen, 220, 280, 330, 400, 0.95, 0);
  pen.fill(
    stroke([
      [214, 432, 4],
      [222, 352, 28],
      [270, 276, 36],
      [338, 232, 22],
      [372, 224, 3],
    ]),
  );
}

function words(pen: Pen) {
  pen.fill(letters('KOT KOSMONAUTA', typeface('righteous'), { x: 42, y: 958, width: 684 }));
  pen.fill(letters('mruczy w każdej grawitacji', typeface('righteous'), { x: 224, y: 992, width: 320 }));
}
