import { rounded } from '../shape/outline';
import type { Car } from './car';
import { arch, frame, gap, hole, lamp, opening, pane, plate, screen, split } from './drawing';
import { sign } from './sign';

export const taxi: Car = {
  paint: 'Yellow',
  bonnet: 0.05,
  body: [
    { y: 0.19, half: 0.8, front: 2.06, rear: -2.06, square: 6, band: 'Trim' },
    { y: 0.27, half: 0.865, front: 2.16, rear: -2.16, square: 6 },
    { y: 0.46, half: 0.89, front: 2.2, rear: -2.2, square: 6 },
    { y: 0.66, half: 0.9, front: 2.19, rear: -2.19, square: 6 },
    {
      y: [
        [-2.2, 0.9],
        [-1.4, 0.89],
        [0, 0.86],
        [1.3, 0.81],
        [2.2, 0.73],
      ],
      half: 0.88,
      front: 2.14,
      rear: -2.17,
      square: 6,
    },
    {
      y: [
        [-2.2, 0.96],
        [-1.4, 0.96],
        [0, 0.93],
        [1.3, 0.88],
        [2.2, 0.79],
      ],
      half: 0.845,
      front: 2.07,
      rear: -2.13,
      square: 6,
    },
  ],
  panels: [
    ...arch(1.37, 0.375),
    ...arch(-1.32, 0.375),
    hole(0.7, 0.97, -1.3),
    opening('front', [
      [-0.5, 0.28],
      [0.5, 0.28],
      [0.6, 0.42],
      [-0.6, 0.42],
    ]),
    opening('front', [
      [-0.4, 0.5],
      [0.4, 0.5],
      [0.46, 0.69],
      [-0.46, 0.69],
    ]),
    plate('front', 0.52, 'Gap'),
    ...lamp(
      'front corners',
      [
        [0.5, 0.55],
        [0.74, 0.58],
        [0.96, 0.73],
        [0.72, 0.735],
        [0.5, 0.7],
      ],
      0.8,
    ),
    ...lamp(
      'rear corners',
      [
        [0.44, 0.68],
        [0.86, 0.66],
        [0.96, 0.85],
        [0.44, 0.85],
      ],
      0.84,
    ),
    gap('top', [
      [-0.66, 0.9],
      [-0.64, 1.97],
      [0.64, 1.97],
      [0.66, 0.9],
    ]),
    gap('sides', [
      [0.84, 0.34],
      [0.88, 0.85],
      [-1.0, 0.9],
      [-1.03, 0.72],
      [-0.86, 0.5],
      [-0.84, 0.34],
    ]),
    split(-0.2, 0.345, 0.872),
    opening('rear', [
      [-0.56, 0.3],
      [0.56, 0.3],
      [0.62, 0.42],
      [-0.62, 0.42],
    ]),
    plate('rear', 0.7),
  ],
  roof: 0.03,
  cabin: [
    { y: 0.84, half: 0.79, front: 1.2, rear: -1.6, square: [4.5, 5] },
    { y: 0.97, half: 0.775, front: 1.06, rear: -1.5, square: [4.5, 5] },
    { y: 1.19, half: 0.72, front: 0.66, rear: -1.24, square: [4.5, 5] },
    { y: 1.37, half: 0.64, front: 0.3, rear: -0.98, square: [4.5, 5] },
    { y: 1.42, half: 0.58, front: 0.14, rear: -0.84, square: [4.5, 5] },
  ],
  windows: [
    frame(
      rounded(
        [
          [0.78, 0.95],
          [0.2, 1.33],
          [-0.74, 1.33],
          [-1.16, 1.0],
        ],
        0.05,
        1,
      ),
    ),
    pane([
      [0.71, 0.965],
      [0.17, 1.315],
      [-0.14, 1.32],
      [-0.17, 0.975],
    ]),
    pane([
      [-0.24, 0.975],
      [-0.21, 1.32],
      [-0.71, 1.315],
      [-1.1, 1.0],
    ]),
    screen(
      'front',
      rounded(
        [
          [-0.67, 0.95],
          [0.67, 0.95],
          [0.54, 1.35],
          [-0.54, 1.35],
        ],
        0.04,
        1,
      ),
    ),
    screen(
      'rear',
      rounded(
        [
          [-0.65, 1.0],
          [0.65, 1.0],
          [0.54, 1.35],
          [-0.54, 1.35],
        ],
        0.04,
        1,
      ),
    ),
  ],
  room: { floor: 0.42, sill: 0.95, dashboard: 0.62, rows: [0.1, -0.72], width: 1.5 },
  wheels: { radius: 0.315, width: 0.2, front: 1.37, rear: -1.32, track: 1.55 },
  mirrors: [0.78, 0.97, 0.64],
  extras: sign(1.45, -0.3),
  handles: [
    [0.895, 0.78, -0.08],
    [0.895, 0.79, -0.86],
  ],
};
