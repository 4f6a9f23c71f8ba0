import { circle, ellipse, mirrored, type Point, smooth, stroke, union } from '../kit/curve';
import { wood } from '../kit/inks';
import { leaf } from '../kit/leaf';
import { clouds, hills, ramp, speck } from '../kit/noise';
import { type Pen, Press } from '../kit/press';
import { carve } from '../kit/tone';

/** A cotton flag in three dyed bands. One black wood block gives the lion; his golden face is the cloth itself. */
const RED = '#c3352a';
const GOLD = '#f0b02e';
const GREEN = '#2f7d43';
const BLACK = '#1d1a17';
const MIDDLE = 384;
const HEART = 512;

const face = smooth(
  mirrored(MIDDLE, [
    [384, 366],
    [446, 368],
    [500, 398],
    [520, 462],
    [508, 530],
    [484, 580],
    [470, 636],
    [428, 676],
    [384, 684],
  ]),
);

export function pRasta() {
  return new Press(768, 1024, '#fff8e8')
    .print(RED, (pen) => pen.fillRect(0, 0, 768, 342))
    .print(GOLD, (pen) => pen.fillRect(0, 340, 768, 348))
    .print(GREEN, (pen) => pen.fillRect(0, 686, 768, 338))
    .cover('#f6e7c4', stitches)
    .cover(BLACK, lion, { ink: wood(4, 0.4, true) })
    .age(cloth)
    .finish();
}

function lion(pen: Pen) {
  for (const [count, reach, shift] of [
    [13, 226, 0],
    [13, 170, 0.5],
    [11, 112, 0],
  ]) {
    for (let i = 0; i < count; i++)
      for (const side of [-1, 1]) lock(pen, side, (Math.PI * (i + 0.35 + shift)) / count, reach, i + reach);
  }
  lock(pen, 1, 0, 150, 0);
  for (const side of [-1, 1]) {
    carve(pen, () => pen.fill(ellipse(MIDDLE + side * 118, 384, 42, 38, side * 0.5)));
    pen.fill(ellipse(MIDDLE + side * 120, 386, 27, 23, side * 0.5));
  }
  carve(pen, () => pen.fill(face));
  features(pen);
}

/** One lock of the mane; `angle` runs from the crown (0) to the chin (π). It grows outwards, then hangs. */
function lock(pen: Pen, side: number, angle: number, reach: number, kind: number) {
  const out: Point = [side * Math.sin(angle), -Math.cos(angle)];
  const way = (t: number): Point => [
    MIDDLE + out[0] * (92 + reach * t) + side * 26 * t * Math.cos(angle / 2) + 6 * Math.sin(t * 6 + kind),
    HEART +
      14 +
      out[1] * (120 + reach * t * 0.86) +
      reach * 0.24 * (1.15 + out[1]) * t * t * (1 + 0.3 * Math.sin(kind * 1.7)),
  ];
  const shape = union(
    stroke([0, 0.25, 0.5, 0.75, 1].map((t) => [...way(t), 42 - 12 * t])),
    circle(...way(1), 15),
  );
  carve(pen, () => {
    pen.lineWidth = 8;
    pen.stroke(shape);
  });
  pen.fill(shape);
  carve(pen, () => {
    pen.lineWidth = 3;
    for (let t = 0.1; t < 1; t += 22 / reach) {
      const [x, y] = way(t);
      pen.stroke(
        smooth(
          [
            [x - 9, y - 4],
            [x, y + 3],
            [x + 10, y + 1],
          ],
          false,
        ),
      );
    }
  });
}

function features(pen: Pen) {
  for (const side of [-1, 1]) {
    const line = (points: [number, number, number][]) =>
      pen.fill(stroke(points.map(([x, y, w]) => [MIDDLE + side * x, y, w])));
    line([
      [30, 486, 3],
      [40, 462, 12],
      [74, 448, 15],
      [112, 466, 3],
    ]);
    line([
      [44, 498, 2],
      [74, 514, 11],
      [108, 496, 3],
    ]);
    line([
      [34, 486, 2],
      [40, 530, 6],
      [54, 566, 9],
      [58, 584, 2],
    ]);
    line([
      [0, 626, 7],
      [26, 646, 9],
      [66, 640, 8],
      [88, 606, 2],
    ]);
    line([
      [96, 566, 2],
      [100, 600, 5],
      [88, 640, 2],
    ]);
    for (const [x, y] of [
      [48, 606],
      [66, 600],
      [56, 620],
      [76, 614],
    ])
      pen.fill(circle(MIDDLE + side * x, y, 3.4));
  }
  pen.fill(
    smooth(
      mirrored(MIDDLE, [
        [384, 558],
        [426, 556],
        [446, 572],
        [424, 596],
        [398, 608],
        [384, 610],
      ]),
    ),
  );
  pen.fill(
    stroke([
      [384, 604, 7],
      [384, 628, 7],
    ]),
  );
  pen.fill(
    stroke([
      [384, 660, 12],
      [384, 676, 4],
    ]),
  );
  pen.save();
  pen.translate(MIDDLE, 442);
  pen.fill(leaf({ size: 58, girth: 0.14, teeth: 0, stalk: 0.2 }));
  pen.restore();
}

function stitches(pen: Pen) {
  pen.lineWidth = 2.4;
  pen.setLineDash([9, 6]);
  pen.strokeRect(20, 20, 728, 984);
  for (const y of [332, 350, 678, 696]) {
    pen.beginPath();
    pen.moveTo(22, y);
    pen.lineTo(746, y);
    pen.stroke();
  }
}

/** Weave, soft folds as it hangs, and the sun of a few summers. */
function cloth([r, g, b]: [number, number, number], x: number, y: number): [number, number, number] {
  const thread =
    0.93 +
    0.07 * Math.sin(x * 2.6 + hills(x / 3, y / 30, 1) * 2) * Math.sin(y * 2.6 + hills(x / 30, y / 3, 2) * 2) +
    0.05 * (speck(x, y * 0.2) - 0.5);
  const sway = x / 105 + 0.6 * hills(y / 300, 2, 4) + 0.25 * Math.sin(y / 210);
  const fold = 1 + 0.055 * Math.sin(sway * 3.9) + 0.035 * Math.sin(sway * 7.3);
  const hem = 1 - 0.16 * ramp(4, 0, Math.abs(Math.min(x, 768 - x, y, 1024 - y) - 30));
  const faded = 10 * clouds(x / 200, y / 200, 7);
  const light = thread * fold * hem;
  return [r * light + faded, g * light + faded, b * light + faded];
}
