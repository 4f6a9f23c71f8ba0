import { linear } from '../../kit/colour';
import type { Design } from '../design';
import { furrowed } from '../paint/bark';
import { simple } from '../paint/leaf';

/** Tall and vase-shaped: the limbs rise steeply and spread out high above the street. */
export const elm: Design = {
  seed: 11,
  trunk: [
    [0, 0, 0],
    [0.03, 1, 0.02],
    [-0.02, 2, 0.05],
    [0, 3, 0],
    [0.04, 3.8, 0.02],
  ],
  girth: 0.21,
  crown: {
    outline: [
      [3.2, 0.7],
      [5, 1.4],
      [7.5, 2.7],
      [9.6, 3.2],
      [11, 2.5],
      [12, 1],
    ],
    ...{ pads: 22, size: 0.42, goals: 60 },
  },
  habit: { step: 0.25, stiff: 0.7, rise: 0.15 },
  clear: 2.6,
  foliage: {
    spray: {
      leaf: simple(
        [
          [0, 0.01],
          [0.12, 0.17],
          [0.4, 0.29],
          [0.7, 0.2],
          [1, 0],
        ],
        { teeth: 0.07, ribs: 7 },
      ),
      ...{ size: 0.13, spacing: 0.07, twigs: 5, spread: 52, reach: 0.45, angle: 52 },
      colour: { hue: 88, saturation: 0.36, light: [0.2, 0.44] },
    },
    length: 0.95,
    droop: 0.15,
  },
  bark: furrowed('#3a322a', '#8a7d6b', { across: 13, up: 9, seed: 3 }),
  twigs: linear('#75695a'),
  autumn: ['yellow', 'brown'],
};
