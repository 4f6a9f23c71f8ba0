// Plates of the guide to the first plant and of the life cycle.
import { grow } from '../../src/core/plant.fixture';
import { ellipse, stroke } from '../pictures/kit/curve';
import { sickLeaf } from './leaves';
import { calyx, drawPlant, hair } from './plant';
import { INK, mix, PATCH, type Pen, type Plate } from './plate';
import { blooming, closeUp, stand, topped, young } from './staging';
import {
  arrow,
  clock,
  drop,
  jar,
  lamp,
  lens,
  line,
  measure,
  paint,
  pot,
  root,
  rounded,
  seed,
} from './things';

/** A dried flower lying about the point. */
function bud(pen: Pen, x: number, y: number, r: number) {
  // A spiral in steps of 2.4 radians, its square root keeping the husks evenly spread. It needs no
  // dice, so a bud of one size looks the same wherever it lies.
  for (let i = 0; i < 13; i++) {
    const a = i * 2.4;
    const d = r * 0.62 * Math.sqrt(i / 13);
    const [cx, cy] = [x + d * Math.cos(a), y + d * Math.sin(a) * 1.2];
    calyx(pen, cx, cy, r * 0.42, a, mix('#8fa15a', INK.white, (i % 4) * 0.08));
    if (i % 3 === 0) hair(pen, cx, cy, a + 0.6, r * 0.5, INK.rust);
  }
}

/** The bottle of a nutrient, standing on (x, y). */
function bottle(pen: Pen, x: number, y: number, colour: string) {
  paint(pen, rounded(x - 27, y - 110, 54, 110, 9), INK.white, 2);
  pen.fillStyle = colour;
  pen.fillRect(x - 26, y - 82, 52, 52);
  paint(pen, rounded(x - 13, y - 134, 26, 25, 4), INK.pot, 2);
}

/** Harvested branches hanging from a line. */
function hanging(pen: Pen, from: number, to: number) {
  line(
    pen,
    [
      [from, 62],
      [to, 62],
    ],
    INK.line,
    3.5,
  );
  // Branches hang 74 apart, the first half a step in: 50 to 346 gives 4, at x 87, 161, 235 and
  // 309.
  const n = Math.round((to - from) / 74);
  for (let i = 0; i < n; i++) {
    const x = from + 37 + i * 74;
    line(
      pen,
      [
        [x, 62],
        [x + 2, 150],
        [x, 218],
      ],
      '#7f7a45',
      5,
    );
    // Buds change sides, shrink from 21 to 14.7 and draw in towards the stem further down; the
    // lowest, at y 229, covers the stem's end.
    for (let k = 0; k < 8; k++) bud(pen, x + (k % 2 ? 9 : -9) * (1 - k * 0.06), 110 + k * 17, 21 - k * 0.9);
  }
}

/** A bag of soil standing on (x, y). */
function bag(pen: Pen, x: number, y: number) {
  paint(pen, rounded(x - 62, y - 158, 124, 158, 14), INK.ochre, 2.2);
  pen.fillStyle = INK.soil;
  pen.fillRect(x - 61, y - 70, 122, 44);
  // The steps act on the leaf from the last to the first: its joint at (320, 275) goes to the
  // origin, it shrinks to 0.24, a middle finger of 53 pixels, and then moves onto the bag. In
  // another order the joint would miss its place.
  pen.save();
  pen.translate(x, y - 86);
  pen.scale(0.24, 0.24);
  pen.translate(-320, -275);
  sickLeaf(pen, { colour: INK.deep });
  pen.restore();
}

function sprout(pen: Pen, x: number, y: number, size: number, length: number) {
  // Root before seed, so the seed covers its upper end. The third number of each point is the
  // width there, down to 1 at the tip.
  root(pen, [
    [x + size * 0.8, y, size * 0.4],
    [x + size * 1.5, y + length * 0.35, size * 0.34],
    [x + size * 1.3, y + length * 0.75, size * 0.22],
    [x + size * 1.6, y + length, 1],
  ]);
  seed(pen, x, y, size, 0.25);
}

/**
 * stand returns the projection it drew with, which has no use in these short plates; void drops
 * it.
 */
const GUIDE: Record<string, Plate> = {
  'pierwsza-okladka': { patch: INK.sage, draw: (pen) => void stand(pen, young(42), { lit: true }) },
  'pierwsza-1': {
    patch: INK.sand,
    draw(pen) {
      for (const [x, y, size, turn] of [
        [200, 150, 46, 0.5],
        [340, 120, 40, -0.3],
        [470, 170, 48, 0.9],
        [260, 265, 42, -0.7],
        [400, 280, 50, 0.2],
      ]) {
        pen.fillStyle = 'rgba(30,25,15,.16)';
        pen.fill(ellipse(x + 5, y + size * 0.62, size, size * 0.3));
        seed(pen, x, y, size, turn);
      }
    },
  },
  'pierwsza-2': {
    patch: INK.sky,
    draw(pen) {
      pen.fillStyle = 'rgba(30,25,15,.16)';
      pen.fill(ellipse(326, 222, 236, 126));
      paint(pen, ellipse(320, 208, 232, 124), INK.white, 2.4);
      paint(pen, ellipse(320, 204, 176, 90), '#e8e3d2', 1.4);
      pen.save();
      // The threads run from y 100 to 310, past the inner ellipse, and are cut to it. The clip has
      // to end before the drop at x = 545, which lies outside.
      pen.clip(ellipse(320, 204, 176, 90));
      for (let i = -9; i < 10; i++)
        line(
          pen,
          [
            [320 + i * 22 - 60, 100],
            [320 + i * 22 + 60, 310],
          ],
          'rgba(120,130,120,.2)',
          1.4,
        );
      pen.restore();
      sprout(pen, 235, 180, 24, 62);
      sprout(pen, 330, 160, 26, 88);
      sprout(pen, 400, 222, 22, 30);
      drop(pen, 545, 90, 34);
    },
  },
  'pierwsza-3': {
    patch: INK.rose,
    draw(pen) {
      bag(pen, 200, 338);
      pot(pen, 410, 204, 190);
      arrow(pen, [
        [272, 196],
        [330, 80],
        [400, 178],
      ]);
    },
  },
  'pierwsza-4': {
    patch: INK.sage,
    draw(pen) {
      // The lamp goes down first, so that pot and plant stand in front of it.
      lamp(pen, 320, 78, 250, 320, 0.7);
      pot(pen, 320, 300, 110);
      const plant = young(30);
      drawPlant(pen, plant, { x: 320, y: 300, scale: 420 });
      // Turns metres into pixels with the same 300 and 420 as the drawing above, less 12 of air: a
      // top of 0.3 m gives 162. Change the numbers in both places.
      const top = 300 - plant.top * 420 - 12;
      measure(pen, 455, 92, top);
    },
  },
  'pierwsza-5': {
    patch: INK.sky,
    draw(pen) {
      stand(pen, young(24), { x: 330 });
      for (const [x, y, size] of [
        [170, 120, 40],
        [130, 210, 26],
        [215, 215, 22],
      ])
        drop(pen, x, y, size);
    },
  },
  'pierwsza-6': {
    patch: INK.sand,
    draw(pen) {
      bottle(pen, 130, 330, '#5fbf4a');
      bottle(pen, 205, 330, '#c46ad8');
      bottle(pen, 280, 330, '#e8e2c8');
      stand(pen, young(38), { x: 455 });
    },
  },
  'pierwsza-7': { patch: INK.rose, draw: (pen) => void stand(pen, topped(16)) },
  'pierwsza-8': {
    patch: INK.sky,
    draw(pen) {
      clock(pen, 165, 175, 92, 12);
      stand(pen, blooming(18), { x: 440, y: 330, scale: 460 });
    },
  },
  'pierwsza-9': {
    patch: INK.sage,
    draw(pen) {
      stand(pen, young(46), { x: 250 });
      lens(
        pen,
        450,
        150,
        92,
        INK.sand,
        () => {
          // Halved and shifted, the leaf's joint comes to (10, 17.5) and its middle finger to 111
          // pixels, enough to fill a lens of radius 92.
          pen.translate(-150, -120);
          pen.scale(0.5, 0.5);
          sickLeaf(pen);
        },
        true,
      );
    },
  },
  'pierwsza-10': {
    patch: INK.rose,
    draw(pen) {
      hanging(pen, 50, 346);
      jar(pen, 495, 345, 160, (x, y, r) => bud(pen, x, y, r));
    },
  },
};

const CYCLE: Record<string, Plate> = {
  'cykl-1': {
    patch: INK.rose,
    draw(pen) {
      pen.save();
      // The soil is filled wider than the patch and cut to its rounded edge.
      pen.clip(PATCH);
      pen.fillStyle = INK.soil;
      pen.fillRect(0, 150, 640, 260);
      pen.fillStyle = mix(INK.soil, INK.white, 0.22);
      // Remainders scatter the grains without dice: i = 7 gives x = 681.1 − 640 = 41.1.
      for (let i = 0; i < 170; i++) pen.fill(ellipse((i * 97.3) % 640, 156 + ((i * 61.7) % 230), 3, 2));
      pen.restore();
      sprout(pen, 180, 220, 26, 60);
      sprout(pen, 320, 215, 26, 130);
      root(pen, [
        [470, 158, 11],
        [474, 240, 9],
        [466, 320, 5],
        [472, 362, 1],
      ]);
      paint(
        pen,
        stroke([
          [470, 160, 10],
          [466, 120, 10],
          [470, 88, 8],
        ]),
        INK.young,
      );
      // The sign of the tilt follows the side, so both leaves lift their outer ends.
      for (const side of [-1, 1]) paint(pen, ellipse(470 + side * 27, 80, 27, 12, side * -0.3), INK.leaf);
    },
  },
  'cykl-2': { patch: INK.sage, draw: (pen) => void stand(pen, young(15)) },
  'cykl-3': { patch: INK.sky, draw: (pen) => void stand(pen, young(44)) },
  'cykl-4': {
    patch: INK.sand,
    draw(pen) {
      // One scale and one foot line for both plants, so that their heights can be compared.
      stand(pen, young(40), { x: 190, y: 318, scale: 470 });
      stand(pen, blooming(20), { x: 440, y: 318, scale: 470 });
      arrow(pen, [
        [262, 150],
        [310, 110],
        [366, 128],
      ]);
    },
  },
  'cykl-5': { patch: INK.rose, draw: (pen) => closeUp(pen, blooming(44), 900) },
  'cykl-6': {
    patch: INK.sage,
    draw(pen) {
      const plant = blooming(60, 40, 3);
      // The result isn't taken: the picture relies on grow changing the plant it is given.
      grow(plant, 4, { temp: 18 });
      closeUp(pen, plant, 900, 220);
      lens(pen, 460, 170, 100, INK.sand, () => trichomes(pen), true);
    },
  },
};

/** Resin glands: clear, cloudy and amber, as the microscope shows them. */
export function trichomes(pen: Pen, many = 13) {
  // Draws about the origin, from −120 to 120 across, so place and size must be set on the pen
  // beforehand.
  pen.fillStyle = '#9cb063';
  pen.fillRect(-120, 62, 240, 60);
  for (let i = 0; i < many; i++) {
    // Even spacing from −92 to 92. It needs many to be at least 2: with 1, zero divided by zero
    // gives NaN.
    const x = -92 + (i * 184) / (many - 1);
    // Heights from 62 to 111, jumbled by the remainder: 62, 99, 86 and 73 for the first four.
    const h = 62 + ((i * 37) % 50);
    // The index runs 0, 3, 2, 1 and round again, so four in a row show one clear, one amber and
    // two cloudy heads.
    const head = ['#eef3ee', '#f7f2df', '#f7f2df', '#dc9436'][(i * 7) % 4];
    line(
      pen,
      [
        [x, 72],
        [x + 3, 66 - h],
      ],
      INK.line,
      8,
    );
    line(
      pen,
      [
        [x, 72],
        [x + 3, 66 - h],
      ],
      '#eaf0e2',
      5,
    );
    paint(pen, ellipse(x + 3, 60 - h, 12, 11), head, 1.6);
    paint(pen, ellipse(x - 1, 56 - h, 3, 2.5), INK.white, 0);
  }
}

export const guidePlates = { ...GUIDE, ...CYCLE };
