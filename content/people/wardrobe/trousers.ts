// Everything with two legs. For heights on the body see top.ts.
import { bump, clamp, lerp, smooth } from '../../kit/numbers';
import type { Section } from '../body/limbs';
import type { Fitting, Garment } from '../sewing/garment';
import type { Colour, Patch, Sheet } from '../sewing/sheet';
import { common, type Field, remembered, union } from '../shape/field';
import { band, drawn, knob, sewnOn } from './details';

interface TrouserCut {
  colour: Colour;
  ease?: number;
  /** Heights of the upper and lower edge. */
  waist?: number;
  hem?: number;
  /** Half the width of a leg at knee and hem. */
  knee?: number;
  ankle?: number;
  /** Height of a turned-up hem. */
  cuff?: number;
  /** What ends them above instead of a waist. */
  upper?: Field;
  patches?: readonly Patch[];
}

function legs(fitting: Fitting, cut: TrouserCut): Sheet {
  const { colour, waist = 1.04, hem = 0.066, cuff = 0, upper, patches } = cut;
  return {
    colour,
    volume: legsVolume(fitting, cut),
    box: [0, 0.32, hem - 0.02, upper ? 1.55 : waist + 0.03, -0.28, 0.3],
    cell: 0.009,
    fine: { x: [[0, 0.014, 0.0045]], y: cuff ? [[hem - 0.01, hem + cuff + 0.01, 0.004]] : [] },
    ends: [
      { at: (_, y) => hem - y, hem: 'toSkin' },
      { at: upper ?? ((_, y) => y - waist), hem: upper ? 0.014 : 0.008 },
    ],
    patches,
    worth: 0.8,
    longestEdge: (_, y) => (Math.abs(y - 0.49) < 0.07 ? 0.075 : y > 0.78 && y < 1 ? 0.085 : 0.16),
  };
}

function legsVolume({ body, worn }: Fitting, cut: TrouserCut): Field {
  const { ease = 0.006, hem = 0.066, knee = 0.056, ankle = 0.052, cuff = 0 } = cut;
  const tube = body.leg(([y, middle, deep, width, front, back]): Section => {
    const low = smooth(0.52, 0.1, y);
    const wanted = lerp(knee, ankle, low) * smooth(0.9, 0.6, y);
    const hang = (own: number, wish: number) =>
      Math.max(own + ease, lerp(own + ease, wish, smooth(0.78, 0.5, y)));
    return [
      y,
      middle,
      lerp(deep, -0.012, low * 0.8),
      hang(width, wanted),
      hang(front, wanted * 1.02),
      hang(back, wanted * 1.06),
    ];
  });
  const top = hem + cuff;
  return remembered((X, y, z) => {
    const x = Math.abs(X);
    let distance = worn(x, y, z) - ease;
    if (y < 0.95) distance = union(distance, tube(x, y, z), 0.012);
    const breaks =
      0.0014 * Math.sin(y * 70 + z * 30 + x * 20) * smooth(0.34, 0.2, y) * smooth(top, top + 0.06, y);
    distance -= breaks + 0.002 * Math.sin(y * 95 - z * 40) * bump(0.49, 0.07, y);
    if (cuff) distance -= 0.005 * smooth(top + 0.002, top - 0.002, y);
    return y < 0.86 ? common(distance, -Math.max(x - 0.007, y - 0.8), 0.008) : distance;
  });
}

export const trousers =
  (cut: TrouserCut): Garment =>
  (fitting) => [legs(fitting, cut)];

/** With a waistband, pockets and a lighter fold where the hem is turned up. */
export const jeans =
  ({ waist = 1.03, hem = 0.07, cuff = 0, patches = [], ...cut }: TrouserCut): Garment =>
  (fitting) => {
    const seams: Patch[] = [
      ...patches,
      band(waist - 0.034, 2, { tint: 0.76 }),
      { within: drawn(FRONT_POCKET), tint: 0.7 },
    ];
    if (cuff) seams.push(band(0, hem + cuff, { tint: 1.4 }));
    const cloth = legs(fitting, { waist, hem, cuff, patches: seams, ...cut });
    return [cloth, sewnOn(cloth, BACK_POCKET, { back: true, lift: 0.003, tint: 0.8 })];
  };
const FRONT_POCKET = [
  [0.07, 0.996],
  [0.078, 0.996],
  [0.098, 0.965],
  [0.15, 0.945],
  [0.15, 0.934],
  [0.092, 0.956],
] as const;
const BACK_POCKET = [
  [0.04, 0.965],
  [0.125, 0.972],
  [0.122, 0.885],
  [0.082, 0.862],
  [0.044, 0.88],
] as const;

/** Trousers with a bib and straps. */
export const dungarees =
  ({ buckle = '#cdbb88', ...cut }: TrouserCut & { buckle?: Colour }): Garment =>
  (fitting) => {
    const cloth = legs(fitting, { ease: 0.012, knee: 0.08, ankle: 0.076, upper: aboveBib, ...cut });
    const pocket = sewnOn(
      cloth,
      [
        [-0.06, 1.265],
        [0.06, 1.265],
        [0.06, 1.175],
        [0.045, 1.16],
        [-0.06, 1.16],
      ],
      { tint: 0.88 },
    );
    return [cloth, pocket, knob(cloth, { colour: buckle, x: 0.082, y: 1.285, radius: 0.011 })];
  };
const BIB = drawn([
  [-0.01, 1.05],
  [0.165, 1.05],
  [0.128, 1.12],
  [0.104, 1.2],
  [0.096, 1.315],
  [-0.01, 1.315],
]);
/** The straps lean outwards over the shoulders, and meet on the back. */
const STRAP: Field = (x, y, z) => {
  const lean = z > -0.02 ? 0 : clamp(1.46 - y, 0, 0.3) * 0.22;
  const middle = lerp(0.082, 0.112, smooth(1.3, 1.45, y)) - lean;
  return Math.max(Math.abs(Math.abs(x) - middle) - 0.0155, 1.05 - y);
};
const aboveBib: Field = (x, y, z) => Math.min(y - 1.075 - (z < 0 ? 0.02 : 0), BIB(x, y, z), STRAP(x, y, z));

/** With pockets on the thighs. */
export const cargos =
  (cut: TrouserCut): Garment =>
  (fitting) => {
    const cloth = legs(fitting, { ease: 0.012, knee: 0.074, ankle: 0.064, ...cut });
    const flap = 0.675;
    const pocket: Sheet = {
      colour: cut.colour,
      volume: (x, y, z) => cloth.volume(x, y, z) - 0.012,
      box: [0.1, 0.24, 0.53, 0.74, -0.1, 0.1],
      cell: 0.006,
      ends: [
        {
          at: (x, y, z) => Math.max(Math.abs(y - 0.635) - 0.07, Math.abs(z + 0.005) - 0.058, 0.11 - x),
          hem: 0.012,
        },
      ],
      patches: [{ within: (_, y) => flap - y, tint: 0.86 }],
      tint: 0.92,
      flat: true,
    };
    return [cloth, pocket];
  };

/** Trousers that end at a height of your choice. */
export const shorts = (cut: TrouserCut): Garment =>
  trousers({ hem: 0.56, ease: 0.012, knee: 0.092, ankle: 0.092, ...cut });
export const leggings = (cut: TrouserCut): Garment =>
  trousers({ ease: 0.003, knee: 0.04, ankle: 0.03, hem: 0.1, ...cut });
