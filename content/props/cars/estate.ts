import { rounded } from '../shape/outline';
import type { Car } from './car';
import { arch, bar, frame, gap, hole, lamp, opening, pane, plate, screen, split } from './drawing';
import { rails } from './rails';

export const estate: Car = {
  paint: 'Rust',
  bonnet: 0.05,
  body: [
    { y: 0.19, half: 0.8, front: 2.06, rear: -2.1, square: 6, band: 'Trim' },
    { y: 0.27, half: 0.865, front: 2.16, rear: -2.2, square: 6 },
    { y: 0.46, half: 0.89, front: 2.2, rear: -2.24, square: 6 },
    { y: 0.66, half: 0.9, front: 2.19, rear: -2.24, square: 6 },
    {
      y: [
        [-2.2, 0.92],
        [0, 0.87],
        [1.3, 0.82],
        [2.2, 0.74],
      ],
      half: 0.88,
      front: 2.14,
      rear: -2.22,
      square: 6,
    },
    {
      y: [
        [-2.2, 0.99],
        [0, 0.94],
        [1.3, 0.89],
        [2.2, 0.8],
      ],
      half: 0.845,
      front: 2.07,
      rear: -2.18,
      square: 6,
    },
  ],
  panels: [
    ...arch(1.37, 0.375),
    ...arch(-1.32, 0.375),
    hole(0.7, 0.97, -1.95),
    opening('front', [
      [-0.54, 0.29],
      [0.54, 0.29],
      [0.62, 0.45],
      [-0.62, 0.45],
    ]),
    plate('front', 0.31, 'Gap'),
    opening('front', [
      [-0.36, 0.57],
      [0.36, 0.57],
      [0.42, 0.7],
      [-0.42, 0.7],
    ]),
    bar(0.38, 0.625),
    ...lamp(
      'front corners',
      [
        [0.48, 0.56],
        [0.78, 0.6],
        [0.94, 0.74],
        [0.74, 0.745],
        [0.48, 0.71],
      ],
      0.8,
    ),
    ...lamp(
      'rear corners',
      [
        [0.66, 0.62],
        [0.84, 0.62],
        [0.9, 0.93],
        [0.68, 0.93],
      ],
      0.82,
    ),
    gap('top', [
      [-0.66, 0.9],
      [-0.64, 1.97],
      [0.64, 1.97],
      [0.66, 0.9],
    ]),
    gap('sides', [
      [0.84, 0.34],
      [0.88, 0.86],
      [-1.0, 0.92],
      [-1.03, 0.72],
      [-0.86, 0.5],
      [-0.84, 0.34],
    ]),
    split(-0.2, 0.345, 0.885),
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
    { y: 0.85, half: 0.79, front: 1.2, rear: -2.14, square: [4.5, 6] },
    { y: 0.98, half: 0.775, front: 1.06, rear: -2.1, square: [4.5, 6] },
    { y: 1.21, half: 0.72, front: 0.66, rear: -1.98, square: [4.5, 6] },
    { y: 1.39, half: 0.64, front: 0.3, rear: -1.82, square: [4.5, 6] },
    { y: 1.44, half: 0.58, front: 0.14, rear: -1.7, square: [4.5, 6] },
  ],
  windows: [
    frame(
      rounded(
        [
          [0.78, 0.96],
          [0.2, 1.35],
          [-1.58, 1.34],
          [-1.8, 1.04],
        ],
        0.05,
        1,
      ),
    ),
    pane([
      [0.71, 0.975],
      [0.17, 1.335],
      [-0.14, 1.34],
      [-0.17, 0.985],
    ]),
    pane([
      [-0.24, 0.985],
      [-0.21, 1.34],
      [-0.94, 1.335],
      [-1.02, 1.01],
    ]),
    pane([
      [-1.09, 1.015],
      [-1.01, 1.335],
      [-1.55, 1.325],
      [-1.74, 1.045],
    ]),
    screen(
      'front',
      rounded(
        [
          [-0.67, 0.96],
          [0.67, 0.96],
          [0.54, 1.37],
          [-0.54, 1.37],
        ],
        0.04,
        1,
      ),
    ),
    screen(
      'rear',
      rounded(
        [
          [-0.6, 1.04],
          [0.6, 1.04],
          [0.5, 1.37],
          [-0.5, 1.37],
        ],
        0.04,
        1,
      ),
    ),
  ],
  room: { floor: 0.42, sill: 0.95, dashboard: 0.62, rows: [0.1, -0.78], width: 1.5 },
  wheels: { radius: 0.315, width: 0.2, front: 1.37, rear: -1.32, track: 1.55 },
  mirrors: [0.78, 0.98, 0.64],
  extras: rails(0.55, 1.46, -0.05, -1.6),
  handles: [
    [0.895, 0.78, -0.08],
    [0.895, 0.8, -0.86],
  ],
};
