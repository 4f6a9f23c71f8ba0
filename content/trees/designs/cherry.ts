import { linear } from '../../kit/colour';
import type { Design } from '../design';
import { banded } from '../paint/bark';
import { simple } from '../paint/leaf';

/** Low and wide, for a yard. */
export const cherry: Design = {
  seed: 17,
  trunk: [
    [0, 0, 0],
    [0.04, 0.9, 0.02],
    [0, 1.9, 0],
  ],
  girth: 0.12,
  crown: {
    outline: [
      [2.7, 1.5],
      [3.5, 2.4],
      [4.5, 2.1],
      [5.5, 0.7],
    ],
    pads: 13,
    size: 0.42,
    goals: 60,
  },
  habit: { step: 0.2, stiff: 0.6, rise: 0 },
  clear: 2.5,
  foliage: {
    spray: {
      leaf: simple(
        [
          [0, 0.01],
          [0.15, 0.15],
          [0.45, 0.26],
          [0.8, 0.12],
          [1, 0],
        ],
        { teeth: 0.03 },
      ),
      ...{ size: 0.17, spacing: 0.09, twigs: 4, spread: 50, reach: 0.45, angle: 50 },
      colour: { hue: 88, saturation: 0.32, light: [0.21, 0.46] },
    },
    length: 0.75,
    droop: 0.2,
  },
  bark: banded('#564840', '#a08a78', { amount: 0.55, seed: 6 }),
  twigs: linear('#72605a'),
  autumn: ['orange', 'red'],
};
