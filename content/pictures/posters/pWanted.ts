import { type Point, smooth, stroke } from '../kit/curve';
import { type Ball, engrave, limb } from '../kit/engraving';
import { wood } from '../kit/inks';
import { letters, typeface } from '../kit/letters';
import { clouds, hills, ramp } from '../kit/noise';
import { type Pen, Press } from '../kit/press';

/** A wanted notice for the spider mite: wood type, a copperplate portrait, and years on a café wall. */
const INK = '#2a1b12';
const FRAME = { x: 114, y: 262, width: 540, height: 424 };

export function pWanted() {
  return new Press(768, 1024, '#e3cd9c')
    .print(INK, portrait)
    .print(INK, headlines, { ink: wood(3, 0.55) })
    .print(INK, smallPrint, { ink: wood(8, 0.3) })
    .age(years)
    .finish();
}

function headlines(pen: Pen) {
  const slab = typeface('alfa-slab-one');
  pen.fill(letters('POSZUKIWANY', slab, { x: 50, y: 192, width: 668, height: 104 }));
  pen.fill(letters('PRZĘDZIOREK', slab, { x: 84, y: 790, width: 600, height: 72 }));
  pen.fill(letters('NAGRODA: KAWA', slab, { x: 120, y: 938, width: 528, height: 44 }));
}

function smallPrint(pen: Pen) {
  const roman = typeface('old-standard-tt', 700);
  pen.fill(letters('BIURO OCHRONY LIŚCI', roman, { x: 184, y: 66, width: 400, spacing: 0.08 }));
  pen.fill(letters('ŻYWY ALBO SPŁUKANY', roman, { x: 174, y: 240, width: 420, spacing: 0.05 }));
  pen.fill(letters('alias „Pajęczynka”. Osiem nóg, zero skrupułów.', roman, { x: 128, y: 836, width: 512 }));
  pen.fill(letters('Ostatnio widziany pod liściem.', roman, { x: 214, y: 866, width: 340 }));
  pen.fill(letters('NA KOSZT FIRMY', roman, { x: 254, y: 978, width: 260, spacing: 0.08 }));
  pen.lineWidth = 3;
  for (const y of [58, 884])
    for (const side of [0, 1]) {
      const x = side ? 606 : 50;
      pen.strokeRect(x, y, 112, 0.01);
    }
  pen.strokeRect(26, 26, 716, 972);
  pen.lineWidth = 1.2;
  pen.strokeRect(33, 33, 702, 958);
}

function portrait(pen: Pen) {
  pen.translate(FRAME.x, FRAME.y);
  pen.save();
  pen.beginPath();
  pen.rect(0, 0, FRAME.width, FRAME.height);
  pen.clip();
  rulings(pen);
  engrave(pen, mite(), FRAME.width, FRAME.height, 4.6);
  bristles(pen);
  placard(pen);
  pen.restore();
  pen.lineWidth = 5;
  pen.strokeRect(0, 0, FRAME.width, FRAME.height);
}

/** The wall of the police station, with a scale in millimetres. */
function rulings(pen: Pen) {
  for (let y = 2; y < FRAME.height; y += 4) {
    pen.lineWidth = 1 + 0.9 * Math.abs(y / FRAME.height - 0.4);
    pen.strokeRect(-5, y, FRAME.width + 10, 0.01);
  }
  const roman = typeface('old-standard-tt', 700);
  ['0,4', '0,3', '0,2', '0,1'].forEach((size, i) => {
    const y = 80 + i * 86;
    pen.lineWidth = 3;
    pen.strokeRect(0, y, FRAME.width, 0.01);
    pen.clearRect(6, y - 24, 44, 20);
    pen.fill(letters(size, roman, { x: 14, y: y - 7, width: 28 }));
  });
}

const MIDDLE = 292;

function mite(): Ball[] {
  const mask = (x: number, y: number) => (Math.abs(y - 168 - 0.0012 * (x - MIDDLE) ** 2) < 30 ? 0.97 : 0);
  const blotch = (x: number, y: number) =>
    ((Math.abs(x - MIDDLE) - 78) / 30) ** 2 + ((y - 262) / 44) ** 2 < 1 ? 0.8 : 0;
  const body: Ball = {
    at: [MIDDLE, 222, 0],
    radius: [126, 142, 110],
    along: [0.1, 0.8, 0.6],
    dark: (x, y) => Math.max(mask(x, y), blotch(x, y)),
  };
  const eyes = [-1, 1].map(
    (side): Ball => ({
      at: [MIDDLE + side * 44, 166, 96],
      radius: [27, 27, 20],
      along: [0, 0.9, 0.4],
      dark: (x, y) => (Math.hypot(x - MIDDLE - side * 38, y - 168) < 10 ? 1 : 0),
    }),
  );
  const legs = [-1, 1].flatMap((side) =>
    [
      [
        [90, 140, 30, 17],
        [140, 78, 60, 14],
        [184, 96, 70, 11],
        [204, 150, 80, 7],
      ],
      [
        [108, 190, 20, 17],
        [166, 156, 40, 14],
        [204, 196, 40, 11],
        [222, 250, 30, 7],
      ],
      [
        [110, 250, 20, 17],
        [170, 250, 30, 14],
        [206, 300, 20, 11],
        [224, 362, 10, 7],
      ],
      [
        [84, 300, 70, 17],
        [150, 324, 110, 14],
        [136, 366, 130, 12],
        [104, 372, 140, 10],
      ],
    ].flatMap((leg) => limb(leg.map(([x, y, z, r]) => [MIDDLE + side * x, y, z, r]))),
  );
  return [body, ...eyes, ...legs];
}

function bristles(pen: Pen) {
  for (let i = 0; i < 15; i++) {
    const angle = -Math.PI / 2 + (i - 7) * 0.17;
    const from: Point = [MIDDLE + 112 * Math.cos(angle), 222 + 128 * Math.sin(angle)];
    const reach = 38 + 14 * Math.sin(i * 2.4);
    pen.fill(
      stroke([
        [...from, 4],
        [from[0] + reach * 0.6 * Math.cos(angle), from[1] + reach * 0.6 * Math.sin(angle), 2.6],
        [from[0] + reach * Math.cos(angle + 0.2), from[1] + reach * Math.sin(angle + 0.2), 0.4],
      ]),
    );
  }
  pen.lineWidth = 4;
  pen.stroke(
    smooth(
      [
        [MIDDLE - 26, 232],
        [MIDDLE, 240],
        [MIDDLE + 30, 226],
      ],
      false,
    ),
  );
}

function placard(pen: Pen) {
  pen.clearRect(MIDDLE - 118, 326, 236, 76);
  pen.lineWidth = 4;
  pen.strokeRect(MIDDLE - 118, 326, 236, 76);
  pen.fill(
    letters('NR 0,4 MM', typeface('alfa-slab-one'), { x: MIDDLE - 98, y: 380, width: 196, height: 32 }),
  );
}

/** Folds, faded patches, dark edges, and the ring of a cup. */
function years([r, g, b]: [number, number, number], x: number, y: number): [number, number, number] {
  const edge = Math.min(x, 768 - x, y, 1024 - y) + 26 * clouds(x / 40, y / 40, 5) - 13;
  const fold = Math.max(
    ramp(3, 0, Math.abs(x - 384 + 3 * hills(y / 60, 1))),
    ramp(3, 0, Math.abs(y - 512 + 3 * hills(x / 60, 2))),
  );
  const ring = Math.hypot(x - 640, y - 876);
  const angle = Math.atan2(y - 876, x - 640);
  const coffee =
    ramp(7, 2, Math.abs(ring - 74)) * ramp(0.2, 0.6, clouds(angle * 1.3 + 9, 3, 8)) * 0.4 +
    ramp(78, 60, ring) * 0.05;
  const burnt = 0.3 * ramp(26, 0, edge);
  const shade =
    0.83 + 0.24 * clouds(x / 120, y / 120, 3) + 0.05 * hills(x / 1.5, y / 1.5, 4) - burnt - coffee;
  const light = fold * 26 * (0.4 + hills(x / 9, y / 9, 6));
  return [
    r * shade + light,
    g * (shade - 0.02 - coffee * 0.25 - burnt * 0.25) + light,
    b * (shade - 0.05 - coffee * 0.5 - burnt * 0.5) + light * 0.8,
  ];
}
