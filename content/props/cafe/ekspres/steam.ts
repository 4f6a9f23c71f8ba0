import { curved } from '../../shape/curve';
import { lathe } from '../../shape/lathe';
import { type Mesh, move, turn } from '../../shape/mesh';
import { tube } from '../../shape/tube';

/** A steam wand and the knob above it, from the front of the head. */
export function steam(): Mesh {
  const knob = turn(
    [
      ...lathe(
        'Chrome',
        [
          [0.008, 0],
          [0.008, 0.018],
        ],
        8,
      ),
      ...lathe(
        'Wood',
        [
          [0, 0.018],
          [0.019, 0.018],
          [0.0215, 0.024],
          [0.019, 0.036],
          [0, 0.039],
        ],
        12,
      ),
    ],
    'x',
    90,
  );
  const wand = tube(
    'Chrome',
    curved(
      [
        [0, 0, -0.02],
        [0, -0.012, 0.03],
        [0.006, -0.07, 0.052],
        [0.01, -0.165, 0.058],
      ],
      4,
    ),
    0.0048,
    { sides: 6 },
  );
  const grip = tube(
    'Dark',
    [
      [0.0068, -0.08, 0.0528],
      [0.0086, -0.125, 0.056],
    ],
    0.0072,
    { sides: 8 },
  );
  return [...knob, ...move([...wand, ...grip], 0, -0.05, 0)];
}
