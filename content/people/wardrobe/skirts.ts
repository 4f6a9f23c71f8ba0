// Skirts, dresses and aprons. For heights on the body see top.ts.
import type { Garment } from '../sewing/garment';
import type { Colour } from '../sewing/sheet';
import type { Field } from '../shape/field';
import { drawn } from './details';
import { type TopCut, top } from './top';

export const skirt =
  (cut: TopCut): Garment =>
  (fitting) => [top(fitting, { waist: 1.06, hem: 0.52, flare: 0.14, sleeves: 0, ...cut })];

export const dress =
  (cut: TopCut): Garment =>
  (fitting) => [
    top(fitting, {
      hem: 0.52,
      flare: 0.14,
      sleeves: 0.2,
      neck: { free: 0.022, drop: 0.045 },
      folds: 0.002,
      ...cut,
    }),
  ];

interface ApronCut {
  colour: Colour;
  hem?: number;
  bib?: boolean;
  /** Trousers show beneath it when their wearer sits; a skirt moves with it. */
  over?: 'trousers' | 'skirt';
}
/** Covers the front from the chest down, or from the waist without a bib. */
export const apron =
  ({ colour, hem = 0.55, bib = true, over = 'trousers' }: ApronCut): Garment =>
  (fitting) => {
    const ease = over === 'skirt' ? 0.014 : 0.008;
    const cloth = top(fitting, { colour, hem, flare: 0.1, sleeves: 0, ease, drape: 0.3 });
    const skirt = drawn([
      [-0.2, hem],
      [0.19, hem],
      [0.2, 0.9],
      [0.165, 1.06],
      [-0.2, 1.06],
    ]);
    const chest = drawn([
      [-0.2, 1.0],
      [0.18, 1.0],
      [0.115, 1.1],
      [0.095, 1.33],
      [-0.2, 1.33],
    ]);
    const ribbon: Field = (_, y) => Math.abs(y - 1.05) - 0.011;
    const strap: Field = (x, y, z) =>
      Math.max(Math.abs(Math.abs(x) - 0.085) - 0.011, z > -0.04 ? 1.31 - y : 1);
    const parts = bib ? [skirt, ribbon, chest, strap] : [skirt, ribbon];
    return [
      {
        ...cloth,
        ends: [{ at: (x, y, z) => Math.min(...parts.map((part) => part(x, y, z))), hem: 0.007 }],
        loose: true,
        airy: over === 'skirt' ? undefined : 0.5,
      },
    ];
  };
