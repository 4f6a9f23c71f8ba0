import { rounded } from '../shape/outline';
import type { Car } from './car';
import { bar, frame, gap, guardedArch, hole, lamp, opening, pane, plate, screen, split } from './drawing';
import { rails } from './rails';

export const suv: Car = {
  paint: 'Slate',
  bonnet: 0.05,
  body: [
    { y: 0.25, half: 0.82, front: 2.02, rear: -2.02, square: 7, band: 'Trim' },
    { y: 0.42, half: 0.9, front: 2.13, rear: -2.12, square: 7 },
    { y: 0.6, half: 0.91, front: 2.15, rear: -2.14, square: 7 },
    { y: 0.8, half: 0.915, front: 2.14, rear: -2.14, square: 7 },
    {
      y: [
        [-2, 1.03],
        [0, 1.02],
        [1.2, 1],
        [2, 0.95],
      ],
      half: 0.9,
      front: 2.1,
      rear: -2.12,
      square: 7,
    },
    {
      y: [
        [-2, 1.1],
        [0, 1.09],
        [1.2, 1.07],
        [2, 1.02],
      ],
      half: 0.865,
      front: 2.03,
      rear: -2.08,
      square: 7,
    },
  ],
  panels: [
    guardedArch(1.32, 0.4),
    guardedArch(-1.32, 0.4),
    hole(0.72, 0.97, -1.85),
    opening('front', [
      [-0.48, 0.62],
      [0.48, 0.62],
      [0.54, 0.9],
      [-0.54, 0.9],
    ]),
    plate('front', 0.47),
    bar(0.46, 0.69),
    bar(0.47, 0.79),
    ...lamp(
      'front corners',
      [
        [0.56, 0.76],
        [0.86, 0.78],
        [0.92, 0.93],
        [0.56, 0.91],
      ],
      0.8,
    ),
    ...lamp(
      'rear corners',
      [
        [0.7, 0.72],
        [0.88, 0.72],
        [0.9, 1.04],
        [0.7, 1.04],
      ],
      0.84,
    ),
    gap('top', [
      [-0.7, 0.9],
      [-0.68, 1.93],
      [0.68, 1.93],
      [0.7, 0.9],
    ]),
    gap('sides', [
      [0.8, 0.48],
      [0.84, 1.0],
      [-1.0, 1.03],
      [-1.03, 0.9],
      [-0.82, 0.6],
      [-0.8, 0.48],
    ]),
    split(-0.2, 0.485, 1.01),
    plate('rear', 0.78),
  ],
  roof: 0.03,
  cabin: [
    { y: 0.99, half: 0.83, front: 1.18, rear: -2.04, square: [5, 7] },
    { y: 1.12, half: 0.815, front: 1.05, rear: -2.02, square: [5, 7] },
    { y: 1.38, half: 0.77, front: 0.7, rear: -1.94, square: [5, 7] },
    { y: 1.6, half: 0.705, front: 0.38, rear: -1.8, square: [5, 7] },
    { y: 1.66, half: 0.65, front: 0.2, rear: -1.7, square: [5, 7] },
  ],
  windows: [
    frame(
      rounded(
        [
          [0.76, 1.1],
          [0.26, 1.55],
          [-1.62, 1.53],
          [-1.76, 1.13],
        ],
        0.05,
        1,
      ),
    ),
    pane([
      [0.69, 1.115],
      [0.23, 1.535],
      [-0.13, 1.54],
      [-0.16, 1.12],
    ]),
    pane([
      [-0.23, 1.12],
      [-0.2, 1.54],
      [-0.98, 1.53],
      [-1.04, 1.13],
    ]),
    pane([
      [-1.11, 1.13],
      [-1.05, 1.53],
      [-1.59, 1.515],
      [-1.71, 1.145],
    ]),
    screen(
      'front',
      rounded(
        [
          [-0.7, 1.135],
          [0.7, 1.135],
          [0.6, 1.58],
          [-0.6, 1.58],
        ],
        0.04,
        1,
      ),
    ),
    screen(
      'rear',
      rounded(
        [
          [-0.66, 1.16],
          [0.66, 1.16],
          [0.58, 1.56],
          [-0.58, 1.56],
        ],
        0.04,
        1,
      ),
    ),
  ],
  room: { floor: 0.55, sill: 1.09, dashboard: 0.62, rows: [0.1, -0.85], width: 1.54 },
  wheels: { radius: 0.36, width: 0.23, front: 1.32, rear: -1.32, track: 1.57 },
  mirrors: [0.82, 1.14, 0.64],
  extras: rails(0.62, 1.68, 0, -1.66),
  handles: [
    [0.91, 0.92, -0.08],
    [0.91, 0.92, -0.88],
  ],
};
