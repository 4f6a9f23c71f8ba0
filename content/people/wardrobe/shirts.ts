// Shirts and jumpers. For heights on the body see top.ts.
import { lerp, smooth } from '../../kit/numbers';
import type { Body } from '../body/body';
import type { Garment } from '../sewing/garment';
import type { Colour, Patch } from '../sewing/sheet';
import { collar } from './collars';
import { buttons } from './details';
import { type TopCut, top } from './top';

export const tee =
  (cut: TopCut): Garment =>
  (fitting) => [
    top(fitting, {
      sleeves: 0.24,
      sleeveEase: 0.009,
      neck: { free: 0.014, drop: 0.025 },
      folds: 0.002,
      ...cut,
    }),
  ];

export const tankTop = (cut: TopCut): Garment =>
  tee({ sleeves: 0, neck: { free: 0.028, drop: 0.05 }, ...cut });

/** Darker at wrists and hem, where cloth is knitted tighter. */
export function ribs({ joints: { shoulder, wrist } }: Body, hem: number, sleeves: number): Patch {
  const cuff = lerp(shoulder[0], wrist[0], sleeves) - 0.047;
  return { within: (x, y) => Math.min(y - hem - 0.047, cuff - Math.abs(x)), tint: 0.82 };
}

export const jumper =
  ({ hem = 0.94, sleeves = 0.97, patches = [], ...cut }: TopCut): Garment =>
  (fitting) => [
    top(fitting, {
      hem,
      sleeves,
      ease: 0.009,
      drape: 0.6,
      sleeveEase: 0.005,
      neck: { free: 0.008, drop: 0.01 },
      folds: 0.003,
      patches: [...patches, ribs(fitting.body, hem, sleeves)],
      ...cut,
    }),
  ];

interface ShirtCut extends TopCut {
  button?: Colour;
  /** Half the gap between the collar's points; wide ones are worn open. */
  gap?: number;
}
/** With a collar, and buttons down the front. */
export const shirt =
  ({ button = '#e8e2d4', gap = 0.014, hem = 0.9, ...cut }: ShirtCut): Garment =>
  (fitting) => {
    const cloth = top(fitting, {
      hem,
      sleeves: 0.97,
      sleeveEase: 0.006,
      drape: 0.5,
      folds: 0.0025,
      neck: { free: 0.008, drop: 0.03, pointed: true },
      ...cut,
    });
    const closed = cut.open ? [] : [1.37, 1.28, 1.19, 1.1, 1.01].filter((y) => y > hem + 0.03);
    return [
      cloth,
      collar(fitting.body, cloth, { colour: cut.colour, gap }),
      ...buttons(cloth, button, closed),
    ];
  };

/** Wide sleeves, and a pointed neck without a collar. */
export const blouse =
  (cut: TopCut): Garment =>
  (fitting) => [
    top(fitting, {
      sleeves: 0.94,
      sleeveEase: 0.018,
      drape: 0.3,
      folds: 0.004,
      neck: { free: 0.012, drop: 0.06, pointed: true },
      ...cut,
    }),
  ];

/** Up to the chin. */
export const turtleneck =
  (cut: TopCut): Garment =>
  (fitting) => [
    top(fitting, {
      sleeves: 0.97,
      ease: 0.008,
      neck: (_x, y, z) => y - 1.512 + smooth(-0.02, 0.06, z) * 0.02,
      ...cut,
    }),
  ];
