import type { Vec2 } from '../../kit/vector';

type Shape = readonly [colour: string, outline: readonly Vec2[]];

const block = (colour: string, left: number, top: number, right: number, bottom: number): Shape => [
  colour,
  [
    [left, top],
    [right, top],
    [right, bottom],
    [left, bottom],
  ],
];

/** What can stand in a room, drawn in a window one unit wide and high, y down. */
export const things = {
  sofa: [
    block('#7d5a46', 0.2, 0.6, 0.72, 0.76),
    block('#96705a', 0.17, 0.68, 0.75, 0.84),
    block('#c78b4a', 0.26, 0.61, 0.38, 0.7),
  ],
  lamp: [
    block('#3b332c', 0.815, 0.5, 0.83, 0.84),
    [
      '#fff1c4',
      [
        [0.77, 0.38],
        [0.87, 0.38],
        [0.91, 0.52],
        [0.73, 0.52],
      ],
    ],
  ],
  pendant: [
    block('#3b332c', 0.495, 0.1, 0.505, 0.26),
    [
      '#fff4cf',
      [
        [0.46, 0.26],
        [0.54, 0.26],
        [0.6, 0.36],
        [0.4, 0.36],
      ],
    ],
  ],
  tube: [block('#fdfdf4', 0.28, 0.13, 0.72, 0.17)],
  shelf: [
    block('#5a4233', 0.18, 0.26, 0.46, 0.82),
    block('#b5533c', 0.2, 0.3, 0.27, 0.42),
    block('#d8b26a', 0.28, 0.32, 0.35, 0.42),
    block('#5f8a86', 0.37, 0.29, 0.44, 0.42),
    block('#e8dcc0', 0.2, 0.49, 0.33, 0.6),
    block('#7d3f34', 0.35, 0.47, 0.43, 0.6),
    block('#4f7568', 0.21, 0.67, 0.4, 0.78),
  ],
  picture: [block('#efe6d2', 0.54, 0.27, 0.74, 0.47), block('#c56b45', 0.57, 0.3, 0.71, 0.44)],
  desk: [
    block('#d3c3a5', 0.2, 0.66, 0.8, 0.7),
    block('#8a7a62', 0.23, 0.7, 0.26, 0.86),
    block('#8a7a62', 0.74, 0.7, 0.77, 0.86),
    block('#22282e', 0.38, 0.46, 0.6, 0.62),
    block('#9fd0e6', 0.395, 0.475, 0.585, 0.605),
  ],
  plant: [
    block('#b56a44', 0.68, 0.72, 0.79, 0.84),
    [
      '#3f7a4a',
      [
        [0.73, 0.72],
        [0.6, 0.6],
        [0.62, 0.48],
        [0.7, 0.58],
        [0.72, 0.4],
        [0.79, 0.57],
        [0.87, 0.47],
        [0.87, 0.62],
        [0.75, 0.72],
      ],
    ],
  ],
  person: [
    [
      '#2d2f3a',
      [
        [0.44, 0.84],
        [0.42, 0.56],
        [0.46, 0.5],
        [0.56, 0.5],
        [0.6, 0.56],
        [0.58, 0.84],
      ],
    ],
    [
      '#b98a6b',
      [
        [0.47, 0.46],
        [0.47, 0.38],
        [0.51, 0.35],
        [0.55, 0.38],
        [0.55, 0.46],
        [0.51, 0.5],
      ],
    ],
  ],
  kitchen: [
    block('#e9e4d8', 0.18, 0.24, 0.62, 0.42),
    block('#cfc7b6', 0.18, 0.6, 0.82, 0.84),
    block('#6a5a4a', 0.17, 0.58, 0.83, 0.615),
    block('#33383c', 0.64, 0.44, 0.74, 0.58),
  ],
} satisfies Record<string, Shape[]>;

export type Thing = keyof typeof things;
