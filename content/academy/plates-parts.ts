// Plates of the plant's parts and of the atlas of problems.
import { grow } from '../../src/core/plant.fixture';
import { ellipse, type Point, smooth } from '../pictures/kit/curve';
import { aphid, bite, caterpillar, fly, mite, sickLeaf, somewhere } from './leaves';
import { calyx, hair, sow } from './plant';
import { INK, mix, PATCH, type Pen, type Plate } from './plate';
import { trichomes } from './plates-guide';
import { closeUp, ring, stand, young } from './staging';
import { drop, lamp, line, paint, pot } from './things';

/** The roots of a pot cut open. */
function roots(pen: Pen) {
  const [x, y, w] = [320, 142, 300];
  pot(pen, x, y, w);
  const inner = smooth([
    [x - 128, y + 34],
    [x, y + 52],
    [x + 128, y + 34],
    [x + 104, y + 196],
    [x, y + 218],
    [x - 104, y + 196],
  ]);
  paint(pen, inner, mix(INK.soil, INK.white, 0.1));
  pen.save();
  // Roots that grow beyond the cut earth end at its edge. The plant comes after the restore, or
  // the clip would hide what stands above the pot.
  pen.clip(inner);
  // Draws one piece of root and calls itself from its end: a thinner continuation and, below a
  // width of 7, a side root too. Widths shrink by 0.82 or 0.6 and stop under 0.7, so a root of 6
  // runs to 11 pieces at most. Sines of the seed take the place of dice, so the tangle repeats
  // exactly.
  const grown = (from: Point, angle: number, length: number, width: number, seed: number): void => {
    if (width < 0.7) return;
    const bend = angle + 0.45 * Math.sin(seed * 12.9);
    const to: Point = [from[0] + length * Math.cos(bend), from[1] + length * Math.sin(bend)];
    line(pen, [from, to], INK.white, width);
    // Pulls the angle towards 0.31 / 0.2 = 1.55, nearly straight down on the sheet: 0.35 becomes
    // 0.59.
    grown(to, bend * 0.8 + 0.31, length * 0.86, width * 0.82, seed + 1.7);
    if (width < 7)
      grown(to, bend + (Math.sin(seed * 5) > 0 ? 0.8 : -0.8), length * 0.74, width * 0.6, seed + 3.1);
  };
  // The angles fan from 0.35 to 2.75. The fourth, at 1.55 and 9 wide, is the main root; its first
  // two pieces, 9 and 7.38, are too thick to branch.
  for (let i = 0; i < 7; i++) grown([x, y + 42], 0.35 + i * 0.4, 34, i === 3 ? 9 : 6, i * 2.3);
  pen.restore();
  const plant = young(22);
  stand(pen, plant, { x, y, scale: 850, bare: true });
}

/** A female flower, large: its husks lie over one another like scales. */
function flower(pen: Pen) {
  const rows = 9;
  // From top to bottom, so that lower rows overlap those above.
  for (let row = 0; row < rows; row++) {
    // Half the row's width: 47 in the first and last rows, 128 in the fifth. count comes out odd,
    // 3 in the narrowest rows and 7 in the widest, so a husk stands on the axis.
    const half = 128 * Math.sin(Math.PI * (0.12 + (0.76 * row) / (rows - 1)));
    const count = 2 * Math.floor(half / 40) + 1;
    for (let i = 0; i < count; i++) {
      const across = count > 1 ? (2 * i) / (count - 1) - 1 : 0;
      // across runs from −1 to 1; its square lowers the ends of a row by 14 and so curves it.
      const [x, y] = [320 + across * half, 96 + row * 31 + 14 * across * across];
      const out = -Math.PI / 2 + across * 0.95;
      // Hairs go before their husk, which reaches 43.5 from its centre and covers their start at
      // 30.
      for (const side of [-0.35, 0.25])
        hair(
          pen,
          x + 30 * Math.cos(out),
          y + 30 * Math.sin(out),
          out + side,
          44,
          (row + i) % 3 ? INK.white : INK.rust,
        );
      calyx(pen, x, y, 29, out, mix('#8fa855', INK.white, ((row * 3 + i) % 5) * 0.07));
    }
  }
}

const PARTS: Record<string, Plate> = {
  'budowa-1': { patch: INK.sand, draw: roots },
  'budowa-2': {
    patch: INK.sage,
    draw(pen) {
      const plant = young(37);
      const see = stand(pen, plant, { yaw: 0.9 });
      // Nodes 3 to 7 of the first branch. see is the projection stand drew with, so the rings stay
      // on the nodes if the yaw changes.
      for (const n of plant.branches[0].nodes.slice(3, 8)) ring(pen, see(n.pos), 11);
    },
  },
  'budowa-3': { patch: INK.sky, draw: (pen) => sickLeaf(pen) },
  'budowa-4': {
    patch: INK.rose,
    draw(pen) {
      const plant = young(44);
      const see = closeUp(pen, plant, 1300);
      // Fourth from the end; undefined on a branch with fewer nodes, hence the test.
      const node = plant.branches[0].nodes.at(-4);
      if (node) ring(pen, see(node.pos), 34);
    },
  },
  'budowa-5': { patch: INK.sky, draw: flower },
  'budowa-6': {
    patch: INK.rose,
    draw(pen) {
      // The clip comes before the move and the scaling, as PATCH is in plate pixels. Stretched
      // 2.55 times, the green band runs from x 14 to 626, past the patch's 22 to 618. print
      // restores the pen afterwards.
      pen.clip(PATCH);
      pen.translate(320, 215);
      pen.scale(2.55, 1.75);
      trichomes(pen, 14);
    },
  },
};

const dry = (pen: Pen, water: number, wet: number) => {
  const plant = young(40);
  plant.water = water;
  plant.wet = wet;
  // Both values are set again before each step, so the plant goes through all 25 at a fixed level
  // whatever step does to them. Drought and flooding both use this, with water at 0.01 and 0.95.
  for (let i = 0; i < 25; i++) {
    plant.water = water;
    plant.wet = wet;
    plant.env.auto = false;
    plant.step(0.1);
  }
  return stand(pen, plant, {});
};

/**
 * What follows "problem-" has to be a key of PROBLEMS in articles.ts, since compose builds the
 * picture's name from it.
 */
const PROBLEMS: Record<string, Plate> = {
  'problem-azot': {
    patch: INK.sage,
    draw(pen) {
      // Grown with the usual settings first, so the low ec meets a plant that already has its
      // leaves.
      const plant = grow(sow(1), 30);
      stand(pen, grow(plant, 18, { ec: 0.12 }));
    },
  },
  'problem-przenawozenie': {
    patch: INK.rose,
    draw: (pen) => sickLeaf(pen, { colour: INK.deep, tips: ['#9a4a1c', 0.3] }),
  },
  'problem-ph': { patch: INK.sky, draw: (pen) => sickLeaf(pen, { colour: '#8aa04a', between: '#e3c65a' }) },
  'problem-susza': { patch: INK.sand, draw: (pen) => void dry(pen, 0.01, 0) },
  'problem-przelanie': {
    patch: INK.sky,
    draw(pen) {
      dry(pen, 0.95, 5);
      for (const [x, y, size] of [
        [130, 130, 40],
        [185, 205, 26],
        [510, 150, 36],
      ])
        drop(pen, x, y, size);
    },
  },
  'problem-lampa': {
    patch: INK.sand,
    draw(pen) {
      lamp(pen, 320, 70, 330, 380, 0.9);
      pen.translate(0, 26);
      sickLeaf(pen, { colour: '#93a552', folded: true, tips: ['#f3ead0', 0.4] });
    },
  },
  'problem-przedziorki': {
    patch: INK.sage,
    draw: (pen) =>
      sickLeaf(pen, {
        mark(p, at, roll) {
          for (let i = 0; i < 190; i++) paint(p, ellipse(...somewhere(at, roll), 1.9, 1.9), '#f0e8b4', 0);
          for (let i = 0; i < 16; i++) {
            // Threads run from the middle finger to its right and left neighbours in turn, ending
            // at 0.7 to 1 of the same share of their length.
            const k = roll(0.35, 0.95);
            line(p, [at(0, k), at(i % 2 ? 1 : -1, k * roll(0.7, 1))], 'rgba(255,255,255,.75)', 1.1);
          }
          for (const [i, k] of [
            [0, 0.48],
            [1, 0.56],
            [-2, 0.5],
            [-1, 0.75],
          ])
            mite(p, ...at(i, k, 0.03), 11);
        },
      }),
  },
  'problem-mszyce': {
    patch: INK.rose,
    draw: (pen) =>
      sickLeaf(pen, {
        mark(p, at, roll) {
          // Kept close to the midrib and to the lower 0.6 of the finger. Rounding −2 to 2 gives
          // fingers −2 and 2 half the chance of the others.
          for (let i = 0; i < 34; i++)
            aphid(
              p,
              ...at(Math.round(roll(-2, 2)), roll(0.12, 0.6), roll(-0.035, 0.035)),
              roll(8, 12),
              roll(0, 6),
            );
        },
      }),
  },
  'problem-wciornastki': {
    patch: INK.sky,
    draw: (pen) =>
      sickLeaf(pen, {
        mark(p, at, roll) {
          for (let i = 0; i < 46; i++) {
            const f = Math.round(roll(-2.4, 2.4));
            const [k, side] = [roll(0.15, 0.75), roll(-0.06, 0.06)];
            line(
              p,
              [at(f, k, side), at(f, k + 0.05, side + 0.012), at(f, k + 0.1, side)],
              '#dfe3d3',
              roll(2.5, 5),
            );
          }
          for (let i = 0; i < 80; i++) paint(p, ellipse(...somewhere(at, roll), 1.4, 1.4), INK.line, 0);
          for (const [i, k] of [
            [0, 0.6],
            [-1, 0.45],
            [2, 0.5],
          ]) {
            const [x, y] = at(i, k);
            paint(p, ellipse(x, y, 3.4, 12, 0.5), INK.ochre, 1.3);
          }
        },
      }),
  },
  'problem-gasienice': {
    patch: INK.sand,
    draw(pen) {
      sickLeaf(pen, {
        within: true,
        mark(p, at, roll) {
          for (let i = 0; i < 15; i++) {
            const f = Math.round(roll(-2.4, 2.4));
            // Filled with the plate's own patch colour, so that a bite looks like a hole; the two
            // have to change together.
            paint(p, bite(...at(f, roll(0.3, 0.8), roll(-0.05, 0.05)), roll(6, 14), roll), INK.sand, 1.8);
          }
          for (let i = 0; i < 9; i++) paint(p, ellipse(...somewhere(at, roll), 3, 2.4), INK.soil, 0);
        },
      });
      // After the leaf, so that neither its clip nor its outline cuts the animal.
      caterpillar(pen, 285, 190, 17);
    },
  },
  'problem-ziemiorki': {
    patch: INK.sage,
    draw(pen) {
      pot(pen, 320, 235, 380, INK.pot, '#2c1f17');
      stand(pen, young(17), { y: 235, scale: 1500, bare: true });
      // Remainders strew the flies over x 140 to 509 and y 90 to 254 without dice: i = 3 gives
      // (181, 138).
      for (let i = 0; i < 11; i++)
        fly(pen, 140 + ((i * 137) % 370), 90 + ((i * 71) % 165), 15 + (i % 3) * 3, i * 1.7);
    },
  },
  'problem-maczniak': {
    patch: INK.rose,
    draw: (pen) =>
      sickLeaf(pen, {
        within: true,
        mark(p, at, roll) {
          for (let i = 0; i < 52; i++) {
            const [x, y] = somewhere(at, roll);
            const r = roll(7, 19);
            // Dense in the middle and fading to nothing at r, so that overlapping spots merge into
            // a film.
            const dust = p.createRadialGradient(x, y, 0, x, y, r);
            dust.addColorStop(0, 'rgba(252,251,245,.95)');
            dust.addColorStop(0.6, 'rgba(252,251,245,.7)');
            dust.addColorStop(1, 'rgba(252,251,245,0)');
            p.fillStyle = dust;
            p.fill(ellipse(x, y, r, r * 0.8));
          }
        },
      }),
  },
};

export const partPlates = { ...PARTS, ...PROBLEMS };
