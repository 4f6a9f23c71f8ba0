// What is worn over shirts: jackets, coats, vests. For heights on the body see top.ts.
import { clamp, smooth } from '../../kit/numbers';
import type { Garment } from '../sewing/garment';
import type { Colour, Patch, Sheet } from '../sewing/sheet';
import { collar, hood } from './collars';
import { band, buttons, sewnOn } from './details';
import { ribs } from './shirts';
import { type TopCut, top } from './top';

interface BlazerCut extends TopCut {
  /** Height of the upper button; the lapels meet there. */
  button?: number;
  buttonColour?: Colour;
}

/** With lapels, for suits; long ones are coats. */
export const blazer =
  ({ button = 1.085, buttonColour = '#1d2026', hem = 0.815, ...cut }: BlazerCut): Garment =>
  (fitting) => {
    const cloth = top(fitting, {
      hem,
      ease: 0.009,
      drape: fitting.body.measures.sex === 'man' ? 0.55 : 0.15,
      flare: 0.05,
      sleeves: 0.955,
      folds: 0.0025,
      neck: { free: 0.014 },
      open: buttonedAt(button, hem),
      ...cut,
    });
    const lapel = sewnOn(
      cloth,
      [
        [0.004, button + 0.004],
        [0.026, button + 0.085],
        [0.055, 1.27],
        [0.07, 1.36],
        [0.062, 1.435],
        [0.104, 1.41],
        [0.108, 1.365],
        [0.096, 1.352],
        [0.114, 1.335],
        [0.09, 1.23],
        [0.046, button + 0.045],
      ],
      { lift: 0.006, tint: 0.74 },
    );
    const behind = collar(fitting.body, cloth, {
      colour: cut.colour,
      deep: 0.055,
      spread: 0.12,
      gap: 0.2,
      reach: 0.066,
      off: 0.02,
    });
    const lower = Math.max(button - 0.09, hem + 0.1);
    return [
      cloth,
      lapel,
      { ...behind, tint: 0.74 },
      ...buttons(cloth, buttonColour, [button - 0.004, lower]),
    ];
  };

/** Runs up from the button to the neck, and falls open below the second one. */
const buttonedAt = (button: number, hem: number) => (y: number) => {
  if (y > button) return 0.074 * clamp((y - button) / 0.37, 0, 1.2) ** 0.9;
  const below = button - 0.095;
  return y < below ? 0.055 * ((below - y) / (below - hem)) ** 1.4 : -0.02;
};

export const coat = (cut: BlazerCut): Garment =>
  blazer({ button: 1.15, hem: 0.5, ease: 0.016, flare: 0.12, sleeveEase: 0.008, drape: 0.7, ...cut });

/** With a small collar; closed by a zip up to a height. */
export const zipJacket =
  ({ zipped = 1.3, patches = [], ...cut }: TopCut & { zipped?: number }): Garment =>
  (fitting) => {
    const zip: Patch = { within: (x, _, z) => (z > 0 ? Math.abs(x) - 0.006 : 0.05), tint: 0.55 };
    const cloth = top(fitting, {
      hem: 0.9,
      ease: 0.01,
      drape: 0.7,
      sleeves: 0.97,
      sleeveEase: 0.005,
      folds: 0.004,
      neck: { free: 0.012 },
      open: (y) => (y > zipped ? 0.06 * smooth(zipped, 1.45, y) + 0.004 : -0.02),
      patches: [...patches, zip],
      ...cut,
    });
    return [cloth, collar(fitting.body, cloth, { colour: cut.colour, deep: 0.05, spread: 0.22, gap: 0.03 })];
  };

/** With a hood, and a pocket for both hands. */
export const hoodie =
  ({ hem = 0.9, sleeves = 0.97, cord = '#f0ece2', ...cut }: TopCut & { cord?: Colour }): Garment =>
  (fitting) => {
    const cloth = top(fitting, {
      hem,
      sleeves,
      ease: 0.01,
      drape: 0.8,
      sleeveEase: 0.008,
      folds: 0.005,
      neck: { free: 0.01, drop: 0.02 },
      patches: [ribs(fitting.body, hem, sleeves)],
      ...cut,
    });
    const pouch = sewnOn(
      cloth,
      [
        [-0.1, 1.085],
        [0.068, 1.085],
        [0.11, 1.0],
        [0.11, 0.96],
        [-0.1, 0.96],
      ],
      { tint: 0.86 },
    );
    const cords = sewnOn(
      cloth,
      [
        [0.026, 1.41],
        [0.034, 1.41],
        [0.037, 1.275],
        [0.027, 1.275],
      ],
      { colour: cord, lift: 0.006 },
    );
    return [cloth, hood(cut.colour), pouch, cords];
  };

interface VestCut extends TopCut {
  /** Half the width of the open front; negative for a closed one. */
  gap?: number;
}
export const vest =
  ({ gap = 0.04, ...cut }: VestCut): Garment =>
  (fitting) => [
    top(fitting, {
      sleeves: 0.005,
      ease: 0.011,
      drape: 0.45,
      neck: { free: 0.014 },
      open: (y) => gap + 0.012 * smooth(1.2, 1.42, y),
      ...cut,
    }),
  ];

/** Filled with down, which puffs it up between its seams. */
export const quiltedVest =
  (cut: VestCut): Garment =>
  (fitting) => {
    const [cloth] = vest({ ease: 0.018, ...cut })(fitting) as Sheet[];
    const puffed: Sheet = {
      ...cloth,
      volume: (x, y, z) => cloth.volume(x, y, z) - 0.012 * Math.abs(Math.sin((y - 0.95) * 44)) ** 0.7,
      worth: 2,
    };
    return [
      puffed,
      collar(fitting.body, puffed, { colour: cut.colour, deep: 0.05, spread: 0.2, gap: 0.035 }),
    ];
  };

/** Bright, with reflecting bands around the body and over the shoulders. */
export const safetyVest = ({ colour, bands = '#e9ecdf' }: { colour: Colour; bands?: Colour }): Garment =>
  vest({
    colour,
    hem: 0.92,
    gap: -0.02,
    neck: { free: 0.02, drop: 0.07, pointed: true },
    patches: [
      band(1.12, 1.16, { colour: bands }),
      band(1.0, 1.04, { colour: bands }),
      { within: (x, y) => Math.max(Math.abs(Math.abs(x) - 0.098) - 0.02, 1.16 - y), colour: bands },
    ],
  });

/** Knitted and worn open. */
export const cardigan =
  ({ hem = 0.86, sleeves = 0.95, ...cut }: TopCut): Garment =>
  (fitting) => [
    top(fitting, {
      hem,
      sleeves,
      ease: 0.01,
      drape: 0.4,
      flare: 0.06,
      sleeveEase: 0.004,
      folds: 0.003,
      neck: { free: 0.016 },
      open: (y) => 0.045 + 0.015 * smooth(1.1, 1.42, y),
      patches: [ribs(fitting.body, hem, sleeves)],
      ...cut,
    }),
  ];

/** Against rain: wide from the shoulders down, with a hood. */
export const cape =
  ({ colour, hem = 0.62, bands }: { colour: Colour; hem?: number; bands: Colour }): Garment =>
  (fitting) => [
    top(fitting, {
      colour,
      hem,
      ease: 0.014,
      drape: 1,
      flare: 0.22,
      sleeves: 0.6,
      sleeveEase: 0.032,
      wings: 0.07,
      folds: 0.006,
      patches: [band(hem + 0.06, hem + 0.1, { colour: bands })],
    }),
    hood(colour, 0.012),
  ];
