import { linear } from '../../kit/colour';
import type { Design } from '../design';
import { furrowed } from '../paint/bark';
import { simple } from '../paint/leaf';

/** Broad and dense, with a straight trunk up to the top. */
export const lime: Design = {
  seed: 6,
  trunk: [
    [0, 0, 0],
    [0.02, 1.5, 0],
    [0, 3, 0.03],
    [0.03, 4.5, 0],
    [0, 6, 0.02],
  ],
  girth: 0.2,
  crown: {
    outline: [
      [2.9, 2.4],
      [4, 3.2],
      [5.6, 3],
      [7.8, 1.9],
      [9.8, 0.4],
    ],
    pads: 24,
    size: 0.42,
    goals: 60,
  },
  habit: { step: 0.25, stiff: 0.6, rise: 0.08 },
  clear: 2.8,
  foliage: {
    spray: {
      leaf: simple(
        [
          [0, 0.12],
          [0.03, 0.3],
          [0.25, 0.43],
          [0.6, 0.29],
          [0.85, 0.07],
          [1, 0],
        ],
        { teeth: 0.03 },
      ),
      ...{ size: 0.135, spacing: 0.08, twigs: 5, spread: 55, reach: 0.44, angle: 60 },
      colour: { hue: 82, saturation: 0.38, light: [0.23, 0.48] },
    },
    length: 0.95,
    droop: 0.25,
  },
  bark: furrowed('#4f473d', '#8f8676', { across: 18, up: 8, wide: 0.4, moss: 0.15, seed: 5 }),
  twigs: linear('#776b5f'),
  autumn: ['yellow'],
};
