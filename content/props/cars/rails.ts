import { bothSides, type Mesh } from '../shape/mesh';
import { tube } from '../shape/tube';

/** Two rails along the roof, which lies at the given height. */
export const rails = (x: number, roof: number, front: number, rear: number): Mesh =>
  bothSides(
    tube(
      'Trim',
      [
        [x, roof - 0.05, front],
        [x, roof + 0.035, front - 0.12],
        [x, roof + 0.035, rear + 0.12],
        [x, roof - 0.05, rear],
      ],
      0.017,
      { sides: 4 },
    ),
  );
