import { linear } from '../../kit/colour';
import type { Design } from '../design';
import { patchy } from '../paint/bark';
import { palmate } from '../paint/leaf';

/** Heavy limbs that show between loose masses of large leaves; its bark comes off in patches. */
export const plane: Design = {
  seed: 21,
  trunk: [
    [0, 0, 0],
    [-0.03, 1, 0.03],
    [0.04, 2, 0],
    [0, 3.1, -0.03],
  ],
  girth: 0.23,
  crown: {
    outline: [
      [3.3, 2],
      [5, 3.1],
      [7.2, 3.2],
      [9, 2.7],
      [10.2, 1.2],
    ],
    pads: 15,
    size: 0.47,
    goals: 70,
  },
  habit: { step: 0.3, stiff: 0.5, rise: 0.05 },
  clear: 2.6,
  foliage: {
    spray: {
      leaf: palmate(
        [
          [0, 1],
          [46, 0.92],
          [95, 0.68],
        ],
        0.58,
      ),
      ...{ size: 0.17, spacing: 0.1, twigs: 4, spread: 55, reach: 0.42, angle: 66 },
      colour: { hue: 78, saturation: 0.36, light: [0.24, 0.51] },
    },
    length: 1.05,
    droop: 0.2,
  },
  bark: patchy(['#8b8770', '#b9b08c', '#6e6b55', '#cfc6a4'], 2),
  twigs: linear('#8f8770'),
  autumn: ['orange', 'brown'],
};
