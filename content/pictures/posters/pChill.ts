import { type Dice, dice } from '../../kit/random';
import { circle, ellipse, type Point, polygon, smooth, stroke, union } from '../kit/curve';
import { flat, wood } from '../kit/inks';
import { letters, typeface } from '../kit/letters';
import { type Pen, Press } from '../kit/press';
import { carve, inside } from '../kit/tone';

/** A linocut: two colour blocks, then the key block, whose sky is nothing but the marks of the gouge. */
const PAPER = '#f3e7cc';
const BRICK = '#d8613a';
const MUSTARD = '#e8ad3c';
const INDIGO = '#1f2a44';

const CUP: Point = [318, 470];
const snail = smooth([
  [78, 686],
  [150, 640],
  [240, 612],
  [400, 606],
  [500, 610],
  [548, 560],
  [556, 490],
  [574, 440],
  [622, 424],
  [662, 452],
  [664, 506],
  [640, 560],
  [628, 630],
  [640, 676],
  [600, 694],
  [300, 696],
]);
const stalks = union(
  stroke([
    [590, 440, 20],
    [576, 390, 17],
    [566, 352, 15],
  ]),
  stroke([
    [636, 440, 20],
    [656, 392, 17],
    [676, 360, 15],
  ]),
);
const eyes = union(circle(562, 338, 30), circle(684, 346, 30));
const cup = smooth([
  [178, 372],
  [318, 360],
  [458, 372],
  [456, 470],
  [424, 566],
  [366, 618],
  [270, 618],
  [212, 566],
  [180, 470],
]);
const handle = smooth(
  [
    [188, 410],
    [122, 400],
    [92, 452],
    [120, 520],
    [206, 540],
  ],
  false,
);
const steam = stroke([
  [316, 366, 10],
  [350, 320, 26],
  [300, 262, 34],
  [226, 226, 36],
  [214, 150, 34],
  [278, 106, 30],
  [350, 128, 26],
  [356, 190, 20],
  [306, 206, 14],
  [288, 176, 5],
]);

export function pChill() {
  return new Press(768, 1024, PAPER)
    .print(MUSTARD, (pen) => pen.fill(union(snail, stalks)), { ink: flat(1), off: [2, 1] })
    .print(
      BRICK,
      (pen) => {
        pen.fill(cup);
        pen.lineWidth = 30;
        pen.stroke(handle);
      },
      { ink: flat(2), off: [-1, 2] },
    )
    .cover(INDIGO, keyBlock, { ink: wood(6, 0.3) })
    .finish();
}

function keyBlock(pen: Pen) {
  const roll = dice(5);
  pen.fill(
    polygon([
      [26, 30],
      [384, 26],
      [743, 29],
      [745, 512],
      [741, 996],
      [384, 999],
      [27, 995],
      [24, 512],
    ]),
  );
  sky(pen, roll);
  const shapes = [steam, cup, snail, stalks, eyes];
  pen.lineWidth = 22;
  for (const shape of shapes) pen.stroke(shape);
  pen.lineWidth = 50;
  pen.stroke(handle);
  carve(pen, () => {
    pen.lineWidth = 30;
    pen.stroke(handle);
    pen.fill(steam);
  });
  carve(pen, () => pen.fill(union(snail, stalks)));
  snailMarks(pen);
  pen.lineWidth = 16;
  pen.stroke(cup);
  carve(pen, () => pen.fill(cup));
  cupMarks(pen);
  carve(pen, () => pen.fill(eyes));
  pen.fill(union(ellipse(568, 344, 13, 15), ellipse(678, 352, 13, 15)));
  quay(pen, roll);
  words(pen);
}

/** One push of the gouge: thin, wide, thin. */
function gouge(pen: Pen, x: number, y: number, angle: number, length: number, width: number) {
  const dx = (Math.cos(angle) * length) / 2;
  const dy = (Math.sin(angle) * length) / 2;
  pen.fill(
    stroke([
      [x - dx, y - dy, 0.5],
      [x, y, width],
      [x + dx, y + dy, 0.5],
    ]),
  );
}

function sky(pen: Pen, roll: Dice) {
  carve(pen, () =>
    inside(
      pen,
      polygon([
        [40, 44],
        [728, 42],
        [730, 700],
        [38, 700],
      ]),
      () => {
        for (let r = 190; r < 760; r += 34) {
          const count = Math.round(r * 0.42);
          for (let i = 0; i < count; i++) {
            const angle = ((i + ((r / 34) % 2) / 2 + roll(-0.12, 0.12)) * 2 * Math.PI) / count;
            const reach = r + roll(-7, 7);
            gouge(
              pen,
              CUP[0] + reach * Math.cos(angle),
              CUP[1] + reach * Math.sin(angle),
              angle,
              roll(34, 52),
              roll(5, 8.5),
            );
          }
        }
      },
    ),
  );
}

function snailMarks(pen: Pen) {
  inside(pen, snail, () => {
    for (let x = 100; x < 640; x += 15)
      gouge(pen, x, 690 - 3 * Math.sin(x), -1.35, 36 + 10 * Math.sin(x * 0.3), 6);
    for (let i = 0; i < 12; i++) gouge(pen, 545 + i * 1.2, 480 + i * 13, 0.25, 38, 5);
    for (let i = 0; i < 16; i++) gouge(pen, 120 + i * 26, 664 - 1.1 * i, -0.15, 26, 4.5);
  });
  pen.lineWidth = 6;
  pen.stroke(
    smooth(
      [
        [604, 500],
        [626, 514],
        [650, 498],
      ],
      false,
    ),
  );
}

function cupMarks(pen: Pen) {
  pen.lineWidth = 7;
  pen.stroke(ellipse(318, 374, 136, 20));
  pen.fill(ellipse(318, 377, 118, 13));
  const spiral: [number, number, number][] = [];
  for (let t = 0; t < 15; t += 0.5)
    spiral.push([322 + 6.3 * t * Math.cos(t), 496 + 5.6 * t * Math.sin(t), 4 + t * 0.55]);
  pen.fill(stroke(spiral));
  inside(pen, cup, () => {
    for (let i = 0; i < 17; i++)
      gouge(pen, 444 - i * 1.2 - 0.32 * Math.max(0, i - 8) ** 2, 404 + i * 12, 0.1, 46, 6);
  });
}

function quay(pen: Pen, roll: Dice) {
  pen.fillRect(30, 696, 708, 60);
  carve(pen, () => {
    for (let x = 44; x < 720; ) {
      const w = Math.min(roll(44, 78), 726 - x);
      pen.fill(
        smooth([
          [x + 3, 712],
          [x + w / 2, 707],
          [x + w - 6, 711],
          [x + w - 5, 734],
          [x + w / 2, 738],
          [x + 4, 735],
        ]),
      );
      x += w + 4;
    }
  });
}

function words(pen: Pen) {
  const face = typeface('spicy-rice');
  carve(pen, () => {
    pen.fill(letters('Tu się', face, { x: 66, y: 832, width: 232 }));
    pen.fill(letters('nie spieszy', face, { x: 66, y: 950, width: 636 }));
    pen.fill(letters('kawa, kanał, kanapa', face, { x: 356, y: 816, width: 346 }));
  });
}
