// Shoes, boots and sandals.
import { smooth } from '../../kit/numbers';
import type { Garment } from '../sewing/garment';
import type { Colour, Patch, Sheet } from '../sewing/sheet';
import { loft } from '../shape/curve';
import { common, type Field, rod, tube, union } from '../shape/field';

interface ShoeCut {
  colour: Colour;
  sole?: Colour;
  /** Thickness of the sole. */
  thick?: number;
  /** Height of the arch between heel and ball. */
  heel?: number;
  /** Height of the upper edge. Above 0.2 the shaft goes over trousers that were put on before. */
  shaft?: number;
  /** Metres by which the toe is longer than the foot. */
  toe?: number;
  bulk?: number;
  patches?: readonly Patch[];
}

export const shoes =
  ({ colour, sole = '#2a2420', patches = [], ...cut }: ShoeCut): Garment =>
  ({ body, worn }) => {
    const { thick = 0.022, shaft = 0.098, toe = 0 } = cut;
    const size = body.measures.sex === 'man' ? 1 : 0.92;
    const middle = body.joints.ankle[0] + 0.002;
    /** Shoes are drawn for a man's left foot around x 0, with the ankle at z -0.02. */
    const onFoot =
      (field: Field): Field =>
      (x, y, z) =>
        field((Math.abs(x) - middle) / size, y, (z + 0.02) / size - 0.02);
    const print = footprint(toe);
    const outsole = outsoleOf(cut, print);
    const leather = leatherOf(cut);
    const shoe = onFoot((x, y, z) => Math.min(leather(x, y, z), outsole(x, y, z)));
    const over = shaft > 0.2 ? shaft - 0.07 : 1;
    const volume: Field = (x, y, z) => {
      if (y < over - 0.02) return shoe(x, y, z);
      return union(shoe(x, y, z), worn(x, y, z) - 0.006 + Math.max(0, over - y), 0.008);
    };
    return [
      {
        colour,
        volume,
        box: [0, 0.2, -0.008, shaft + 0.03, -0.12, 0.24 + toe],
        cell: 0.0042,
        ends: [{ at: (_, y) => y - shaft, hem: 0.008 }],
        patches: [{ within: (_x, y, z) => y - thick - spring(z) - 0.0005, colour: sole }, ...patches],
        worth: 2.6,
        crease: 48,
        longestEdge: 0.09,
        hides: onFoot((x, y, z) => Math.max(print(x, 0, z), y - 0.03)),
        loose: true,
      },
    ];
  };

/** How far the sole rises towards the toe. */
const spring = (z: number) => 0.005 * smooth(0.13, 0.22, z);

const footprint = (toe: number) =>
  tube(
    [
      [-0.002, 0, -0.048, 0.033],
      [0, 0, 0.03, 0.033],
      [0.005, 0, 0.108, 0.0455],
      [0.003, 0, 0.162 + toe, 0.034 - toe * 0.35],
    ],
    0.05,
  );

function outsoleOf({ thick = 0.022, bulk = 0, heel = 0 }: Omit<ShoeCut, 'colour'>, print: Field): Field {
  return (x, y, z) => {
    const arch = heel && z > -0.004 && z < 0.07 ? heel - y : -1;
    const slab = Math.max(y - thick - spring(z), spring(z) * 2.4 - y, arch);
    return common(print(x, 0, z) - 0.0035 - bulk, slab, 0.004);
  };
}

function leatherOf({ thick = 0.022, bulk = 0, shaft = 0.098, toe = 0 }: Omit<ShoeCut, 'colour'>): Field {
  // From heel to toe: place, height, half width.
  const rows = [
    [-0.086, 0.05, 0.016],
    [-0.078, 0.06, 0.027],
    [-0.05, 0.07, 0.034],
    [0, 0.078, 0.035],
    [0.045, 0.07, 0.037],
    [0.085, 0.054, 0.041],
    [0.125, 0.042, 0.0435],
    [0.165 + toe * 0.7, 0.033, 0.037],
    [0.192 + toe, 0.02, 0.018],
  ].map(([z, high, wide]) => {
    const side = 0.004 * smooth(0, 0.1, z);
    return [z, side, thick - 0.004, wide + bulk * 0.7, high + bulk, 0.03];
  });
  const foot = loft('z', rows, true);
  const tall = smooth(0.12, 0.2, shaft);
  const leg = rod(
    [0, 0.06, -0.022],
    [0, shaft + 0.05, -0.02],
    0.038 + bulk * 0.6 + tall * 0.003,
    0.036 + bulk * 0.8 + tall * 0.013,
  );
  return (x, y, z) => Math.max(union(foot(x, y, z), leg(x, y, z), 0.035), thick * 0.5 - y);
}

/** With a light sole, a cap over the toes and a patch at the heel. */
export const sneakers = ({ accent, ...cut }: ShoeCut & { accent: Colour }): Garment =>
  shoes({
    sole: '#ece8df',
    thick: 0.026,
    bulk: 0.002,
    patches: [
      { within: (_x, y, z) => Math.max(0.125 - z - y * 0.5, y - 0.07), tint: 0.82 },
      { within: (_x, y, z) => Math.max(z + 0.042 - y * 0.25, y - 0.085), colour: accent },
    ],
    ...cut,
  });

export const boots = (cut: ShoeCut): Garment =>
  shoes({ shaft: 0.16, thick: 0.03, heel: 0.012, bulk: 0.005, ...cut });

/** A sole and two straps on bare feet. */
export const sandals =
  ({ colour, sole = '#6b4a30' }: { colour: Colour; sole?: Colour }): Garment =>
  ({ body }) => {
    const thick = 0.016;
    const middle = body.joints.ankle[0] + 0.002;
    const print = footprint(-0.008);
    const bottom: Sheet = {
      colour: sole,
      volume: (x, y, z) =>
        common(print(Math.abs(x) - middle, 0, z) - 0.001, Math.abs(y - thick / 2) - thick / 2, 0.004),
      box: [0, 0.17, -0.01, 0.03, -0.12, 0.22],
      cell: 0.005,
      crease: 50,
    };
    const overToes: Field = (_x, _y, z) => Math.abs(z - 0.085) - 0.016;
    const overInstep: Field = (_x, y, z) => Math.abs(z - 0.02 - (y - 0.06) * 0.4) - 0.012;
    const straps: Sheet = {
      colour,
      volume: (x, y, z) => body.skin(x, y, z) - 0.004,
      box: [0, 0.17, 0.006, 0.12, -0.12, 0.2],
      cell: 0.005,
      ends: [
        { at: (x, y, z) => Math.min(overToes(x, y, z), overInstep(x, y, z)), hem: 0.004 },
        { at: (_, y) => 0.01 - y },
      ],
      flat: true,
    };
    return [bottom, straps];
  };
