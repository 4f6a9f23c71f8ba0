import type { Vec2 } from '../../kit/vector';

const stroke = (left: number, right: number, fromY = 0, toY = 1, lean = 0): Vec2[] => [
  [left, fromY],
  [right, fromY],
  [right + lean, toY],
  [left + lean, toY],
];

/** The strokes of each letter, one unit high. */
export const letters: Record<string, { width: number; strokes: Vec2[][] }> = {
  T: { width: 0.7, strokes: [stroke(0.25, 0.45, 0, 0.82), stroke(0, 0.7, 0.8, 1)] },
  A: {
    width: 0.8,
    strokes: [stroke(0, 0.19, 0, 1, 0.31), stroke(0.61, 0.8, 0, 1, -0.31), stroke(0.2, 0.6, 0.22, 0.38)],
  },
  X: { width: 0.75, strokes: [stroke(0, 0.21, 0, 1, 0.54), stroke(0.54, 0.75, 0, 1, -0.54)] },
  I: { width: 0.2, strokes: [stroke(0, 0.2)] },
};
