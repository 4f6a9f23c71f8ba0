import { rounded } from '../shape/outline';
import type { Car } from './car';
import { arch, frame, gap, hole, lamp, opening, pane, plate, screen } from './drawing';
import { spoiler } from './spoiler';

export const sportscar: Car = {
  paint: 'Red',
  bonnet: 0.03,
  body: [
    { y: 0.14, half: 0.8, front: 2.04, rear: -1.98, square: 5, band: 'Trim' },
    { y: 0.21, half: 0.87, front: 2.13, rear: -2.08, square: 5 },
    {
      y: 0.38,
      half: [
        [-1.2, 0.92],
        [0.1, 0.885],
        [1.3, 0.91],
      ],
      front: 2.14,
      rear: -2.12,
      square: 5,
    },
    {
      y: 0.52,
      half: [
        [-1.2, 0.925],
        [0.1, 0.865],
        [1.3, 0.91],
      ],
      front: 2.1,
      rear: -2.13,
      square: 5,
    },
    {
      y: [
        [-2.1, 0.78],
        [-1.2, 0.8],
        [0, 0.73],
        [1.3, 0.7],
        [2.1, 0.56],
      ],
      half: [
        [-1.2, 0.9],
        [0.1, 0.85],
        [1.3, 0.88],
      ],
      front: 2.02,
      rear: -2.12,
      square: 5,
    },
    {
      y: [
        [-2.1, 0.84],
        [-1.2, 0.87],
        [0, 0.79],
        [1.3, 0.76],
        [2.1, 0.6],
      ],
      half: [
        [-1.2, 0.84],
        [0.1, 0.81],
        [1.3, 0.82],
      ],
      front: 1.92,
      rear: -2.08,
      square: 5,
    },
  ],
  panels: [
    ...arch(1.28, 0.375),
    ...arch(-1.22, 0.385),
    hole(0.62, 0.6, -1.0),
    opening('front', [
      [-0.62, 0.24],
      [0.62, 0.24],
      [0.5, 0.4],
      [-0.5, 0.4],
    ]),
    ...lamp(
      'front corners',
      [
        [0.58, 0.47],
        [0.8, 0.5],
        [0.98, 0.61],
        [0.78, 0.61],
        [0.6, 0.55],
      ],
      0.84,
    ),
    ...lamp(
      'rear corners',
      [
        [0.3, 0.64],
        [0.88, 0.62],
        [0.9, 0.73],
        [0.3, 0.73],
      ],
      0.8,
    ),
    gap('sides', [
      [0.66, 0.28],
      [0.72, 0.7],
      [-0.5, 0.74],
      [-0.56, 0.56],
      [-0.48, 0.28],
    ]),
    opening('sides', [
      [-0.62, 0.36],
      [-0.76, 0.4],
      [-0.8, 0.62],
      [-0.68, 0.6],
    ]),
    opening('rear', [
      [-0.6, 0.24],
      [0.6, 0.24],
      [0.66, 0.38],
      [-0.66, 0.38],
    ]),
    plate('rear', 0.46),
  ],
  roof: 0.02,
  cabin: [
    { y: 0.7, half: 0.76, front: 0.92, rear: -1.85, square: [4, 3] },
    { y: 0.8, half: 0.74, front: 0.8, rear: -1.7, square: [4, 3] },
    { y: 1.0, half: 0.66, front: 0.36, rear: -1.3, square: [4, 3] },
    { y: 1.15, half: 0.56, front: 0.0, rear: -0.9, square: [4, 3] },
    { y: 1.19, half: 0.5, front: -0.14, rear: -0.74, square: [4, 3] },
  ],
  windows: [
    frame(
      rounded(
        [
          [0.5, 0.81],
          [0.0, 1.11],
          [-0.6, 1.11],
          [-1.15, 0.86],
        ],
        0.04,
      ),
    ),
    pane([
      [0.42, 0.825],
      [-0.02, 1.095],
      [-0.4, 1.1],
      [-0.46, 0.84],
    ]),
    pane([
      [-0.53, 0.845],
      [-0.47, 1.1],
      [-0.6, 1.095],
      [-1.05, 0.87],
    ]),
    screen(
      'front',
      rounded(
        [
          [-0.61, 0.815],
          [0.61, 0.815],
          [0.46, 1.13],
          [-0.46, 1.13],
        ],
        0.04,
        1,
      ),
    ),
    screen(
      'rear',
      rounded(
        [
          [-0.46, 0.92],
          [0.46, 0.92],
          [0.4, 1.13],
          [-0.4, 1.13],
        ],
        0.04,
        1,
      ),
    ),
  ],
  room: { floor: 0.25, sill: 0.77, dashboard: 0.4, rows: [-0.2], width: 1.4 },
  wheels: { radius: 0.335, width: 0.25, front: 1.28, rear: -1.22, track: 1.51 },
  mirrors: [0.74, 0.84, 0.44],
  extras: spoiler(0.87, -2.1),
  handles: [],
};
