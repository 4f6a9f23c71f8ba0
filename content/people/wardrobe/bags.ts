// What people carry on back, shoulder or belt. For heights on the body see top.ts.
import { smooth, type Vec } from '../../kit/numbers';
import type { Fitting, Garment } from '../sewing/garment';
import type { Colour, Sheet } from '../sewing/sheet';
import { ellipsoid, type Field, frontOf, rod, roundBox, tube, union } from '../shape/field';

interface Bag {
  colour: Colour;
  strap?: Colour;
}

/** How far back the worn clothes reach at a height. */
const backOf = ({ worn }: Fitting, y: number) => -frontOf((x, up, z) => worn(x, up, -z), 0, y, 0.35);

/** Over both shoulders and under the arms. */
function shoulderStraps({ worn }: Fitting, colour: Colour): Sheet {
  return {
    colour,
    volume: (x, y, z) => worn(x, y, z) - 0.007,
    box: [0, 0.2, 1.14, 1.56, -0.24, 0.26],
    cell: 0.0065,
    ends: [
      {
        at: (x, y, z) => {
          const middle = 0.098 + (z > 0 ? 0.05 * smooth(1.34, 1.16, y) : 0);
          return Math.max(Math.abs(Math.abs(x) - middle) - 0.02, 1.17 - y);
        },
        hem: 0.006,
      },
    ],
    flat: true,
    longestEdge: 0.07,
  };
}

interface Backpack extends Bag {
  /** Half its width, height and depth. */
  size?: Vec;
  /** A rolled mat under the lid. */
  roll?: Colour;
  square?: boolean;
}
export const backpack =
  ({ colour, strap = colour, size = [0.13, 0.19, 0.075], roll, square = false }: Backpack): Garment =>
  (fitting) => {
    const [wide, high, deep] = size;
    const bottom = 1.46 - high * 2;
    const behind = backOf(fitting, 1.25) - deep + 0.012;
    const middle: Vec = [0, bottom + high, behind];
    const body = roundBox(middle, size, square ? 0.012 : 0.05);
    const pocket = roundBox(
      [0, bottom + high * 0.55, behind - deep - 0.004],
      [wide * 0.72, high * 0.42, 0.03],
      0.02,
    );
    const bag: Sheet = {
      colour,
      volume: square
        ? (x, y, z) => body(x, y, z)
        : (x, y, z) => union(body(x, y, z), pocket(Math.abs(x), y, z), 0.008),
      box: [0, wide + 0.03, bottom - 0.03, 1.5, behind - deep - 0.06, behind + deep + 0.02],
      cell: 0.009,
      bone: 'Spine2',
      patches: [{ within: (_x, y) => bottom + high * 1.62 - y, tint: 0.78 }],
      crease: square ? 40 : undefined,
      loose: true,
    };
    const items: Sheet[] = [bag, shoulderStraps(fitting, strap)];
    if (roll) {
      const mat = rod([0, 1.47, behind], [wide + 0.05, 1.47, behind], 0.05);
      items.push({
        colour: roll,
        volume: (x, y, z) => Math.max(mat(Math.abs(x), y, z), Math.abs(x) - wide - 0.04),
        box: [0, wide + 0.08, 1.4, 1.54, behind - 0.07, behind + 0.07],
        cell: 0.009,
        bone: 'Spine2',
        crease: 50,
        loose: true,
      });
    }
    return items;
  };

interface ShoulderBag extends Bag {
  /** Height at which it hangs at the left hip. */
  at?: number;
  size?: Vec;
}
/** Worn across the chest, from the right shoulder to the left hip. */
export const shoulderBag =
  ({ colour, strap = colour, at = 0.9, size = [0.04, 0.1, 0.13] }: ShoulderBag): Garment =>
  ({ worn }) => {
    const out = frontOf((_x, _y, z) => worn(z, at, -0.02), 0, 0, 0.4);
    const middle: Vec = [out + size[0] + 0.002, at, -0.02];
    const bag = roundBox(middle, size, 0.02);
    const [fromX, fromY] = [-0.078, 1.475];
    const [toX, toY] = [out + 0.01, at + size[1]];
    const length = Math.hypot(toX - fromX, toY - fromY);
    const across: Field = (x, y) => ((x - fromX) * (toY - fromY) - (y - fromY) * (toX - fromX)) / length;
    return [
      {
        colour: strap,
        volume: (x, y, z) => worn(x, y, z) - 0.011,
        box: [-0.18, 0.3, at + size[1] * 0.7, 1.55, -0.26, 0.3],
        cell: 0.007,
        ends: [{ at: (x, y, z) => Math.abs(across(x, y, z)) - 0.013, hem: 0.006 }],
        lopsided: true,
        flat: true,
        longestEdge: 0.07,
      },
      {
        colour,
        volume: bag,
        box: [out - 0.02, out + size[0] * 2 + 0.03, at - size[1] - 0.02, at + size[1] + 0.02, -0.18, 0.14],
        cell: 0.008,
        lopsided: true,
        patches: [{ within: (_x, y) => at + size[1] * 0.1 - y, tint: 0.82 }],
        bone: 'Hips',
        loose: true,
      },
    ];
  };

/** A guitar in its case, worn on the back with the neck up. */
export const guitarCase =
  ({ colour, strap = colour }: Bag): Garment =>
  (fitting) => {
    const z = backOf(fitting, 1.2) - 0.05;
    const turn: Vec = [0, 0, 14];
    const lower = ellipsoid([0.06, 0.86, z], [0.19, 0.17, 0.075], turn);
    const upper = ellipsoid([0, 1.1, z], [0.14, 0.14, 0.07], turn);
    const neck = tube([
      [0, 1.15, z, 0.05],
      [-0.09, 1.52, z, 0.04],
      [-0.13, 1.68, z, 0.05],
    ]);
    const shape: Field = (x, y, at) =>
      Math.max(
        union(union(lower(x, y, at), upper(x, y, at), 0.05), neck(x, y, at), 0.03),
        Math.abs(at - z) - 0.055,
      );
    return [
      {
        colour,
        volume: shape,
        box: [-0.24, 0.3, 0.66, 1.76, z - 0.1, z + 0.1],
        cell: 0.011,
        lopsided: true,
        bone: 'Spine2',
        crease: 45,
        loose: true,
      },
      shoulderStraps(fitting, strap),
    ];
  };

/** Hangs on the chest, ready to be lifted. */
export const camera =
  ({ colour, strap = colour }: Bag): Garment =>
  ({ worn }) => {
    // Low enough for folded arms.
    const y = 1.05;
    const z = frontOf(worn, 0, y, 0.35) + 0.03;
    const box = roundBox([0, y, z], [0.06, 0.036, 0.024], 0.008);
    const lens = rod([0, y - 0.004, z], [0, y - 0.004, z + 0.055], 0.029);
    const hump = roundBox([0, y + 0.036, z], [0.022, 0.014, 0.018], 0.006);
    return [
      {
        colour: strap,
        volume: (x, up, at) => worn(x, up, at) - 0.006,
        box: [0, 0.12, y, 1.55, -0.2, 0.28],
        cell: 0.007,
        ends: [
          {
            at: (x, up, at) => {
              // Close to the neck, so that a backpack's straps find room beside it.
              const middle = 0.052 + 0.014 * smooth(y, 1.44, up);
              const low = at < -0.02 ? 1.46 - up : -1;
              const side = Math.max(Math.abs(Math.abs(x) - middle) - 0.008, low, up - 1.478);
              const nape = at < -0.02 ? Math.max(Math.abs(up - 1.468) - 0.009, Math.abs(x) - middle) : 1;
              return Math.min(side, nape);
            },
            hem: 0.005,
          },
        ],
        flat: true,
      },
      {
        colour,
        volume: (x, up, at) => Math.min(box(x, up, at), lens(Math.abs(x), up, at), hump(x, up, at)),
        box: [0, 0.08, y - 0.06, y + 0.07, z - 0.04, z + 0.1],
        cell: 0.0055,
        bone: 'Spine',
        crease: 45,
        loose: true,
      },
    ];
  };
