import { Path2D } from '@napi-rs/canvas';
import { dice } from '../../kit/random';
import { circle, type Point, polygon, stroke } from '../kit/curve';
import { crayon, flat } from '../kit/inks';
import { letters, typeface } from '../kit/letters';
import { type Pen, Press } from '../kit/press';
import { fade, flood, inside } from '../kit/tone';

/** A travel poster with one idea: the stripes that go round the sun come down again as the canal. */
const SAND = '#f5e2b8';
const PLUM = '#47203a';
const YELLOW = '#f6bd45';
const STRIPES = ['#f0a03a', '#e57a34', '#cf5133', '#9c3540', '#2f7c78'];

const SUN: Point = [384, 392];
const INNER = 178;
const WIDE = 34;
const BEND: Point = [480, 486];
/** Where the houses stand: the upper edge of the first stripe, once it runs level. */
const QUAY = BEND[1] + SUN[0] + INNER - BEND[0];

export function pSun() {
  const press = new Press(768, 1024, SAND);
  for (const [i, colour] of STRIPES.entries()) press.cover(colour, (pen) => stripe(pen, i), { ink: flat(i) });
  return press
    .cover(YELLOW, (pen) => pen.fill(circle(...SUN, 150)), { ink: flat(7) })
    .cover(
      STRIPES[1],
      (pen) => inside(pen, circle(...SUN, 150), () => flood(pen, fade(pen, 0, 330, 0, 520, 0, 1))),
      { ink: crayon(8) },
    )
    .print(
      PLUM,
      (pen) => {
        pen.fillStyle = '#000000b0';
        reflections(pen);
      },
      { ink: flat(9) },
    )
    .cover(PLUM, houses, { ink: flat(10) })
    .cover(YELLOW, windows)
    .cover(PLUM, words, { ink: flat(11) })
    .finish();
}

function stripe(pen: Pen, i: number) {
  const radius = INNER + WIDE * (i + 0.5);
  const turn = SUN[0] + radius - BEND[0];
  const way = new Path2D();
  way.moveTo(SUN[0] - radius, QUAY);
  way.lineTo(SUN[0] - radius, SUN[1]);
  way.arc(...SUN, radius, Math.PI, 0);
  way.lineTo(BEND[0] + turn, BEND[1]);
  way.arc(...BEND, turn, 0, Math.PI / 2);
  way.lineTo(-20, BEND[1] + turn);
  pen.lineWidth = WIDE + 0.6;
  pen.lineCap = 'butt';
  pen.stroke(way);
}

type Gable = 'step' | 'neck' | 'bell' | 'point';
interface House {
  x: number;
  width: number;
  height: number;
  gable: Gable;
}

const ROW: House[] = [
  [-14, 74, 190, 'neck'],
  [60, 62, 226, 'step'],
  [122, 70, 178, 'bell'],
  [192, 60, 210, 'point'],
  [252, 72, 168, 'neck'],
  [324, 66, 138, 'step'],
].map(([x, width, height, gable]) => ({ x, width, height, gable }) as House);

function front({ x, width: w, height: h, gable }: House): Path2D {
  const top = QUAY - h;
  const at = (dx: number, dy: number): Point => [x + w * dx, top + dy];
  const half: Record<Gable, [number, number][]> = {
    step: [
      [0, 34],
      [0.14, 34],
      [0.14, 20],
      [0.28, 20],
      [0.28, 6],
      [0.4, 6],
      [0.4, -8],
    ],
    neck: [
      [0, 34],
      [0.1, 30],
      [0.26, 22],
      [0.28, 0],
      [0.34, -4],
      [0.42, -12],
    ],
    bell: [
      [0, 32],
      [0.08, 30],
      [0.2, 16],
      [0.28, 2],
      [0.36, -4],
      [0.44, -8],
    ],
    point: [
      [-0.04, 32],
      [0.46, -12],
    ],
  };
  const left = half[gable];
  return polygon([
    [x, QUAY],
    ...left.map((p) => at(...p)),
    ...left
      .slice()
      .reverse()
      .map(([dx, dy]) => at(1 - dx, dy)),
    [x + w, QUAY],
  ]);
}

function houses(pen: Pen) {
  for (const house of ROW) pen.fill(front(house));
  bicycle(pen);
}

function windows(pen: Pen) {
  const roll = dice(4);
  for (const { x, width, height } of ROW) {
    for (let y = QUAY - height + 44; y < QUAY - 36; y += 30) {
      for (let i = 0; i < 3; i++)
        if (roll() < 0.72) pen.fillRect(x + width * (0.14 + 0.27 * i), y, width * 0.18, 19);
    }
  }
}

/** The row of houses once more, head down and broken up by the ripples. */
function reflections(pen: Pen) {
  const roll = dice(6);
  for (const { x, width, height } of ROW) {
    for (let y = 8; y < Math.min(height * 0.82, WIDE * 5 - 6); y += roll(8, 12)) {
      const reach = width * (0.5 - (0.3 * y) / height) * roll(0.75, 1.05);
      const middle = x + width / 2 + roll(-9, 9);
      pen.fill(
        stroke([
          [middle - reach, QUAY + y, 0.5],
          [middle, QUAY + y + 1.5, 7 - (4 * y) / height],
          [middle + reach, QUAY + y, 0.5],
        ]),
      );
    }
  }
}

function bicycle(pen: Pen) {
  const [back, front]: Point[] = [
    [420, QUAY - 18],
    [470, QUAY - 18],
  ];
  const line = (...points: Point[]) => {
    pen.beginPath();
    for (const p of points) pen.lineTo(...p);
    pen.stroke();
  };
  pen.lineWidth = 3;
  pen.stroke(circle(...back, 16.5));
  pen.stroke(circle(...front, 16.5));
  line(back, [440, QUAY - 17], [434, QUAY - 42], back);
  line([440, QUAY - 17], [463, QUAY - 41], [435, QUAY - 39]);
  line(front, [461, QUAY - 50], [452, QUAY - 53]);
  pen.lineWidth = 4.5;
  line([427, QUAY - 43], [440, QUAY - 43]);
}

function words(pen: Pen) {
  const face = typeface('shrikhand');
  pen.fill(letters('Zachód słońca', face, { x: 48, y: 890, width: 672 }));
  pen.fill(letters('codziennie, wstęp wolny', face, { x: 150, y: 960, width: 468 }));
}
