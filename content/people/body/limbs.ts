// Trunk, arms and legs as tables of cross-sections, in metres on a body 1.75 m tall.
import { bump, lerp, smooth } from '../../kit/numbers';
import type { Joints } from '../../kit/skeleton';
import { loft } from '../shape/curve';
import type { Field } from '../shape/field';
import type { Measures } from './measures';

/** Place along the limb, its middle across and in depth, half width, depth to the front and to the back. */
export type Section = [at: number, middle: number, deep: number, width: number, front: number, back: number];
/** Clothes follow the body, wider here and longer there. */
export type Adjust = (section: Section) => Section;

// Height, half width, depth to the front, to the back.
const TORSO = {
  man: [
    [0.82, 0.14, 0.07, 0.088],
    [0.855, 0.156, 0.082, 0.104],
    [0.905, 0.165, 0.092, 0.11],
    [0.96, 0.162, 0.097, 0.102],
    [1.02, 0.151, 0.098, 0.088],
    [1.08, 0.144, 0.098, 0.08],
    [1.14, 0.147, 0.101, 0.083],
    [1.21, 0.157, 0.107, 0.094],
    [1.28, 0.165, 0.109, 0.104],
    [1.34, 0.162, 0.1, 0.107],
    [1.39, 0.142, 0.08, 0.099],
    [1.43, 0.108, 0.056, 0.082],
    [1.465, 0.066, 0.042, 0.064],
    [1.5, 0.02, 0.015, 0.03],
  ],
  woman: [
    [0.82, 0.145, 0.068, 0.092],
    [0.855, 0.166, 0.08, 0.108],
    [0.905, 0.175, 0.088, 0.114],
    [0.96, 0.165, 0.092, 0.104],
    [1.02, 0.141, 0.088, 0.084],
    [1.08, 0.122, 0.083, 0.073],
    [1.14, 0.122, 0.083, 0.077],
    [1.21, 0.131, 0.087, 0.088],
    [1.28, 0.138, 0.086, 0.096],
    [1.34, 0.134, 0.074, 0.097],
    [1.39, 0.116, 0.058, 0.088],
    [1.43, 0.086, 0.042, 0.072],
    [1.465, 0.052, 0.034, 0.056],
    [1.5, 0.02, 0.015, 0.03],
  ],
};

// Height, middle across and in depth, half width, front, back.
const LEG: Section[] = [
  [0.06, 0.086, -0.022, 0.031, 0.034, 0.038],
  [0.11, 0.086, -0.022, 0.031, 0.034, 0.037],
  [0.2, 0.086, -0.019, 0.038, 0.038, 0.046],
  [0.31, 0.087, -0.016, 0.05, 0.044, 0.06],
  [0.38, 0.087, -0.012, 0.052, 0.046, 0.059],
  [0.44, 0.087, -0.005, 0.049, 0.05, 0.05],
  [0.49, 0.087, 0.001, 0.05, 0.056, 0.05],
  [0.54, 0.088, 0.002, 0.055, 0.061, 0.054],
  [0.64, 0.09, 0.002, 0.068, 0.075, 0.068],
  [0.74, 0.089, 0, 0.078, 0.084, 0.079],
  [0.82, 0.0885, -0.002, 0.083, 0.086, 0.088],
  [0.9, 0.086, -0.004, 0.078, 0.08, 0.086],
  [0.945, 0.082, -0.004, 0.066, 0.066, 0.07],
  [0.99, 0.078, -0.004, 0.04, 0.04, 0.044],
  [1.02, 0.074, -0.004, 0.012, 0.012, 0.012],
];

// Distance from the shoulder joint, middle up and forward, half thickness up and down, front, back.
const ARM: Section[] = [
  [-0.1, -0.02, 0, 0.012, 0.012, 0.012],
  [-0.06, -0.008, 0, 0.04, 0.042, 0.042],
  [0, 0.001, 0, 0.054, 0.054, 0.054],
  [0.045, 0, 0, 0.052, 0.052, 0.053],
  [0.11, -0.002, 0.002, 0.046, 0.046, 0.046],
  [0.18, -0.003, 0.003, 0.043, 0.046, 0.042],
  [0.245, -0.001, 0.001, 0.038, 0.039, 0.039],
  [0.275, 0, 0, 0.036, 0.037, 0.039],
  [0.315, 0, 0.002, 0.038, 0.043, 0.038],
  [0.37, 0, 0.003, 0.035, 0.04, 0.035],
  [0.44, 0, 0.002, 0.027, 0.032, 0.029],
  [0.5, 0, 0.001, 0.0205, 0.0275, 0.0265],
  [0.54, 0, 0.001, 0.0185, 0.027, 0.027],
];

const same: Adjust = (section) => section;

/** `below` lengthens the trunk, for coats and skirts: rows as in the tables above. */
export function torso(m: Measures, adjust: Adjust = same, below: readonly (readonly number[])[] = []): Field {
  const rows = [...below, ...TORSO[m.sex]].map(([y, width, front, back]): Section => {
    const wider =
      m.shoulders * 0.011 * bump(1.34, 0.09, y) +
      m.chest * 0.014 * bump(1.27, 0.1, y) +
      m.waist * 0.03 * bump(1.08, 0.09, y) +
      m.hips * 0.016 * bump(0.91, 0.08, y);
    const ahead = m.chest * 0.01 * bump(1.28, 0.09, y) + Math.max(0, m.belly) * 0.08 * bump(1.045, 0.105, y);
    const behind = m.waist * 0.012 * bump(1.1, 0.25, y) + m.hips * 0.014 * bump(0.9, 0.06, y);
    return adjust([y, 0, -0.003, width + wider, front + ahead, back + behind]);
  });
  return loft('y', rows, true);
}

export function leg(m: Measures, { knee, ankle }: Joints, adjust: Adjust = same): Field {
  const slim = m.sex === 'man' ? [1, 1] : [0.92, 0.965];
  const rows = LEG.map(([y, middle, deep, width, front, back]): Section => {
    const size = slim[y > 0.6 ? 1 : 0] * (1 + m.legs * (0.07 + 0.05 * smooth(0.3, 0.8, y)));
    const shift = lerp(ankle[0] - 0.086, knee[0] - 0.087, smooth(0.1, 0.49, y)) * smooth(0.88, 0.49, y);
    return adjust([y, middle + shift, deep, width * size, front * size, back * size]);
  });
  return loft('y', rows);
}

export function arm(m: Measures, { shoulder, wrist }: Joints, adjust: Adjust = same): Field {
  const long = (wrist[0] - shoulder[0]) / 0.52;
  const rows = ARM.map(([along, up, ahead, width, front, back]): Section => {
    const upper = 0.1 * m.strong * bump(0.15, 0.15, along) + 0.08 * m.arms * smooth(0.5, 0.1, along);
    const size = (m.sex === 'man' ? 1 : 0.85) * (1 + m.arms * 0.07 + upper);
    const at = shoulder[0] + along * long;
    return adjust([at, shoulder[1] + up, shoulder[2] + ahead, width * size, front * size, back * size]);
  });
  return loft('x', rows);
}
