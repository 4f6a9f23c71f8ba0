import { box } from '../shape/box';
import { type Mesh, move } from '../shape/mesh';

/** Bushes of a roof garden: x, z, width and height. */
const BUSHES = [
  [-0.34, 0.3, 0.24, 1.1],
  [-0.05, 0.34, 0.3, 0.7],
  [0.3, 0.28, 0.26, 1.7],
  [0.32, -0.1, 0.2, 1.2],
  [-0.3, -0.25, 0.3, 1.5],
];

/** A green roof of the given size. */
export const garden = (width: number, depth: number): Mesh =>
  BUSHES.flatMap(([x, z, size, height]) =>
    move(
      box('Green', size * width, height, size * depth, Math.min(height, 1) * 0.25),
      x * width,
      0,
      z * depth,
    ),
  );
