import type { Vec3 } from '../../../kit/vector';
import { lathe } from '../../shape/lathe';
import { type Mesh, move, polygon, turn } from '../../shape/mesh';
import { arc } from '../../shape/outline';
import { tube } from '../../shape/tube';

const small = lathe(
  'Porcelain',
  [
    [0.018, 0],
    [0.027, 0.014],
    [0.031, 0.048],
    [0.0285, 0.048],
    [0.022, 0.012],
    [0, 0.01],
  ],
  10,
);

/** Cups that warm on top of the machine: places in x and z, and how many stand on each other. */
const STACKS: [x: number, z: number, count: number][] = [
  [-0.22, -0.15, 2],
  [-0.14, -0.15, 2],
  [-0.06, -0.15, 1],
  [0.06, -0.16, 1],
  [0.14, -0.15, 2],
  [-0.18, -0.07, 1],
  [0.2, -0.075, 1],
];

export const warming = (): Mesh =>
  STACKS.flatMap(([x, z, count]) =>
    Array.from({ length: count }, (_, i) => move(small, x, i * 0.028, z)).flat(),
  );

/** A cup that is being filled. */
export function filling(): Mesh {
  const handle = tube(
    'Porcelain',
    [
      [0.027, 0.038, 0],
      [0.04, 0.036, 0],
      [0.038, 0.02, 0],
      [0.025, 0.014, 0],
    ],
    0.003,
    { sides: 5 },
  );
  const coffee = polygon(
    'Coffee',
    arc(0, 0, 0.026, 10).map(([x, z]): Vec3 => [x, 0.034, -z]),
  );
  return turn([...small, ...handle, coffee], 'y', 30);
}
