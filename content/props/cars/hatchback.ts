import { rounded } from '../shape/outline';
import type { Car } from './car';
import { arch, frame, gap, hole, lamp, opening, pane, plate, screen } from './drawing';

export const hatchback: Car = {
  paint: 'Teal',
  bonnet: 0.06,
  body: [
    { y: 0.19, half: 0.79, front: 1.9, rear: -1.88, square: 6, band: 'Trim' },
    { y: 0.28, half: 0.855, front: 2.0, rear: -1.96, square: 6 },
    { y: 0.46, half: 0.88, front: 2.04, rear: -2.0, square: 6 },
    { y: 0.66, half: 0.89, front: 2.03, rear: -2.0, square: 6 },
    {
      y: [
        [-2, 0.92],
        [0, 0.89],
        [1.2, 0.85],
        [2, 0.77],
      ],
      half: 0.875,
      front: 1.98,
      rear: -1.98,
      square: 6,
    },
    {
      y: [
        [-2, 0.99],
        [0, 0.965],
        [1.2, 0.92],
        [2, 0.83],
      ],
      half: 0.845,
      front: 1.92,
      rear: -1.94,
      square: 6,
    },
  ],
  panels: [
    ...arch(1.27, 0.37),
    ...arch(-1.27, 0.37),
    hole(0.7, 1, -1.75),
    opening('front', [
      [-0.5, 0.3],
      [0.5, 0.3],
      [0.58, 0.49],
      [-0.58, 0.49],
    ]),
    plate('front', 0.35, 'Gap'),
    opening('front', [
      [-0.4, 0.675],
      [0.4, 0.675],
      [0.43, 0.735],
      [-0.43, 0.735],
    ]),
    ...lamp(
      'front corners',
      [
        [0.46, 0.61],
        [0.68, 0.63],
        [0.96, 0.79],
        [0.7, 0.79],
        [0.46, 0.74],
      ],
      0.78,
    ),
    ...lamp(
      'rear corners',
      [
        [0.56, 0.7],
        [0.84, 0.68],
        [0.94, 0.93],
        [0.6, 0.92],
      ],
      0.84,
    ),
    gap('top', [
      [-0.66, 0.9],
      [-0.63, 1.83],
      [0.63, 1.83],
      [0.66, 0.9],
    ]),
    gap(
      'sides',
      rounded(
        [
          [0.78, 0.34],
          [0.82, 0.9],
          [-0.5, 0.94],
          [-0.5, 0.34],
        ],
        0.05,
        1,
      ),
    ),
    gap('rear', [
      [-0.5, 0.54],
      [0.5, 0.54],
      [0.53, 0.96],
      [-0.53, 0.96],
    ]),
    opening('rear', [
      [-0.5, 0.3],
      [0.5, 0.3],
      [0.56, 0.42],
      [-0.56, 0.42],
    ]),
    plate('rear', 0.64),
  ],
  roof: 0.03,
  cabin: [
    { y: 0.88, half: 0.8, front: 1.18, rear: -1.9, square: [4.5, 6] },
    { y: 1.01, half: 0.785, front: 1.04, rear: -1.86, square: [4.5, 6] },
    { y: 1.24, half: 0.73, front: 0.64, rear: -1.77, square: [4.5, 6] },
    { y: 1.42, half: 0.65, front: 0.3, rear: -1.62, square: [4.5, 6] },
    { y: 1.47, half: 0.59, front: 0.14, rear: -1.5, square: [4.5, 6] },
  ],
  windows: [
    frame(
      rounded(
        [
          [0.76, 0.99],
          [0.2, 1.38],
          [-1.3, 1.37],
          [-1.58, 1.05],
        ],
        0.05,
        1,
      ),
    ),
    pane([
      [0.69, 1.005],
      [0.17, 1.365],
      [-0.42, 1.37],
      [-0.46, 1.015],
    ]),
    pane([
      [-0.53, 1.015],
      [-0.49, 1.37],
      [-1.27, 1.36],
      [-1.53, 1.055],
    ]),
    screen(
      'front',
      rounded(
        [
          [-0.67, 1.005],
          [0.67, 1.005],
          [0.55, 1.4],
          [-0.55, 1.4],
        ],
        0.04,
        1,
      ),
    ),
    screen(
      'rear',
      rounded(
        [
          [-0.6, 1.06],
          [0.6, 1.06],
          [0.5, 1.4],
          [-0.5, 1.4],
        ],
        0.04,
        1,
      ),
    ),
  ],
  room: { floor: 0.45, sill: 1, dashboard: 0.6, rows: [0.05, -0.95], width: 1.5 },
  wheels: { radius: 0.31, width: 0.2, front: 1.27, rear: -1.27, track: 1.53 },
  mirrors: [0.79, 1, 0.62],
  handles: [[0.885, 0.8, -0.36]],
};
