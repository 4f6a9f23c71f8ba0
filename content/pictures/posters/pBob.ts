import { circle, ellipse, polygon, smooth, stroke, union } from '../kit/curve';
import { dots, flat } from '../kit/inks';
import { leaf, veins } from '../kit/leaf';
import { arch, letters, typeface } from '../kit/letters';
import { type Pen, Press } from '../kit/press';
import { fade, flood, glow, inside } from '../kit/tone';

/** The smiling leaf: a screen print with coarse dots, some of its colours a little beside their place. */
const CREAM = '#fbf1d7';
const YELLOW = '#f9bd2b';
const RED = '#e4412b';
const GREEN = '#4fa046';
const DARK = '#1f3326';
const MIDDLE = 384;
const FOOT = 632;

const SHAPE = { size: 382, girth: 0.18, teeth: 8, stalk: 0 } as const;
const face = ellipse(MIDDLE, FOOT - 74, 126, 106);
const arms = union(
  stroke([
    [290, 610, 20],
    [224, 650, 20],
    [168, 622, 20],
    [146, 556, 20],
  ]),
  stroke([
    [478, 612, 20],
    [530, 660, 20],
    [584, 656, 20],
    [622, 630, 20],
  ]),
);
const legs = union(
  stroke([
    [350, 640, 22],
    [334, 710, 22],
    [318, 760, 22],
    [312, 830, 22],
  ]),
  stroke([
    [418, 640, 22],
    [436, 710, 22],
    [452, 760, 22],
    [460, 830, 22],
  ]),
);
const shoes = union(
  smooth([
    [334, 800],
    [338, 852],
    [290, 862],
    [222, 860],
    [216, 832],
    [256, 812],
    [294, 794],
  ]),
  smooth([
    [438, 800],
    [434, 852],
    [482, 862],
    [550, 860],
    [556, 832],
    [516, 812],
    [478, 794],
  ]),
);
const soles = union(
  stroke([
    [214, 858, 13],
    [280, 863, 15],
    [342, 856, 13],
  ]),
  stroke([
    [430, 856, 13],
    [490, 863, 15],
    [558, 858, 13],
  ]),
);
const hand = union(
  ellipse(142, 532, 33, 32),
  ...[
    [-26, -52, 20],
    [-4, -64, 21],
    [20, -56, 20],
    [44, -14, 19],
  ].map(([x, y, w]) =>
    stroke([
      [142, 530, w],
      [142 + x * 0.6, 530 + y * 0.6, w],
      [142 + x, 530 + y, w],
    ]),
  ),
  ...[
    [-26, -52],
    [-4, -64],
    [20, -56],
    [44, -14],
  ].map(([x, y]) => circle(142 + x, 530 + y, 10)),
);
const cup = smooth([
  [594, 574],
  [640, 570],
  [688, 574],
  [686, 620],
  [664, 656],
  [616, 656],
  [596, 620],
]);
const mouth = smooth([
  [306, 592],
  [384, 606],
  [462, 592],
  [440, 636],
  [384, 660],
  [328, 636],
]);
const eyes = union(ellipse(340, 536, 38, 44), ellipse(428, 536, 38, 44));

export function pBob() {
  const titan = typeface('titan-one');
  const call = letters('UŚMIECHNIJ SIĘ', titan, {
    x: 64,
    y: 182,
    width: 640,
    height: 92,
    bend: arch(MIDDLE, 182, 820),
  });
  return new Press(768, 1024, CREAM)
    .print(YELLOW, rays, { ink: flat(1) })
    .print(RED, (pen) => flood(pen, glow(pen, MIDDLE, 520, 400, 820, 0, 0.8)), { ink: dots(9, 0.4) })
    .cover(RED, (pen) => pen.fill(circle(MIDDLE, 2340, 1490)), { ink: flat(3) })
    .print(DARK, (pen) => pen.fill(ellipse(MIDDLE, 872, 236, 17)), { ink: dots(6, 0.8) })
    .cover(DARK, (pen) => keyline(pen, 11, hand, cup, shoes, call), { ink: flat(5) })
    .cover(
      GREEN,
      (pen) => {
        pen.fill(union(arms, legs, face));
        onLeaf(pen, () => pen.fill(leaf(SHAPE)));
      },
      { ink: flat(2) },
    )
    .print(DARK, shade, { ink: dots(6, 0.8) })
    .cover(CREAM, (pen) => {
      pen.fill(hand);
      pen.fill(cup);
      pen.fill(eyes);
      pen.fill(call);
    })
    .cover(RED, reds, { ink: flat(4), off: [-1.5, 1] })
    .cover(GREEN, lids)
    .cover(DARK, lines, { ink: flat(5) })
    .cover(CREAM, (pen) => {
      inside(pen, mouth, () => pen.fill(ellipse(MIDDLE, 590, 66, 24)));
      pen.fill(soles);
      pen.fill(
        letters('ROŚNIE SIĘ LEPIEJ', titan, {
          x: 120,
          y: 972,
          width: 528,
          height: 50,
          bend: arch(MIDDLE, 972, 1490),
        }),
      );
    })
    .cover(RED, (pen) => inside(pen, mouth, () => pen.fill(ellipse(MIDDLE, 660, 44, 26))))
    .finish();
}

function rays(pen: Pen) {
  for (let i = 0; i < 24; i++) {
    const a = (i * Math.PI) / 12;
    const b = a + Math.PI / 24;
    pen.fill(
      polygon([
        [MIDDLE, 540],
        [MIDDLE + 1200 * Math.sin(a), 540 - 1200 * Math.cos(a)],
        [MIDDLE + 1200 * Math.sin(b), 540 - 1200 * Math.cos(b)],
      ]),
    );
  }
  pen.fill(circle(MIDDLE, 540, 330));
}

function keyline(pen: Pen, width: number, ...shapes: Parameters<typeof union>) {
  pen.lineWidth = width;
  for (const shape of shapes) pen.stroke(shape);
}

function onLeaf(pen: Pen, draw: () => void) {
  pen.save();
  pen.translate(MIDDLE, FOOT);
  draw();
  pen.restore();
}

function shade(pen: Pen) {
  onLeaf(pen, () => {
    pen.clip(leaf(SHAPE));
    flood(pen, fade(pen, 30, -200, 260, -60, 0, 0.75));
  });
}

function reds(pen: Pen) {
  pen.fill(shoes);
  pen.fill(union(ellipse(280, 582, 21, 14), ellipse(488, 582, 21, 14)));
  pen.fill(
    smooth([
      [640, 628],
      [620, 604],
      [630, 594],
      [640, 602],
      [650, 594],
      [660, 604],
    ]),
  );
}

/** Heavy lids: he has all day. */
function lids(pen: Pen) {
  inside(pen, eyes, () => pen.fillRect(280, 480, 220, 42));
}

function lines(pen: Pen) {
  onLeaf(pen, () => {
    pen.lineWidth = 4;
    pen.stroke(veins(SHAPE, 4, 0.46));
  });
  pen.fill(mouth);
  pen.lineWidth = 6;
  pen.stroke(eyes);
  inside(pen, eyes, () => {
    pen.fillRect(280, 519, 220, 6);
  });
  pen.fill(union(circle(347, 541, 16), circle(421, 541, 16)));
  for (const side of [-1, 1])
    pen.stroke(
      smooth(
        [
          [MIDDLE + side * 20, 476],
          [MIDDLE + side * 44, 466],
          [MIDDLE + side * 70, 474],
        ],
        false,
      ),
    );
  for (const side of [-1, 1])
    pen.stroke(
      smooth(
        [
          [MIDDLE + side * 74, 584],
          [MIDDLE + side * 82, 592],
          [MIDDLE + side * 86, 602],
        ],
        false,
      ),
    );
  pen.lineWidth = 10;
  pen.stroke(
    smooth(
      [
        [688, 592],
        [718, 590],
        [716, 626],
        [680, 632],
      ],
      false,
    ),
  );
  pen.lineWidth = 6;
  for (const x of [622, 656])
    pen.stroke(
      smooth(
        [
          [x, 552],
          [x - 10, 534],
          [x + 8, 516],
          [x - 2, 496],
        ],
        false,
      ),
    );
}
