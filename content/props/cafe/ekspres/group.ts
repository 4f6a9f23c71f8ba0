import { box } from '../../shape/box';
import { curved } from '../../shape/curve';
import { lathe } from '../../shape/lathe';
import { bothSides, type Mesh, move, turn } from '../../shape/mesh';
import { tube } from '../../shape/tube';

/** A brewing group with its portafilter, below the point where it hangs from the head. */
export function group(): Mesh {
  const head = lathe(
    'Chrome',
    [
      [0, -0.05],
      [0.036, -0.05],
      [0.042, -0.044],
      [0.042, -0.026],
      [0.034, -0.02],
      [0.034, 0.02],
    ],
    18,
  );
  const basket = lathe(
    'Chrome',
    [
      [0, -0.084],
      [0.02, -0.082],
      [0.034, -0.072],
      [0.036, -0.05],
    ],
    16,
  );
  const spout = tube(
    'Chrome',
    curved(
      [
        [0, -0.08, 0],
        [0.012, -0.092, 0],
        [0.016, -0.108, 0],
      ],
      2,
    ),
    0.0055,
    { sides: 6 },
  );
  const paddle = [
    ...box('Chrome', 0.014, 0.03, 0.014),
    ...move(
      lathe(
        'Wood',
        [
          [0, 0],
          [0.009, 0.002],
          [0.012, 0.02],
          [0.008, 0.03],
          [0, 0.032],
        ],
        8,
      ),
      0,
      0.028,
      0,
    ),
  ];
  return [
    ...head,
    ...basket,
    ...bothSides(spout),
    ...handle(),
    ...move(turn(paddle, 'x', 60), 0, 0.1, 0.032),
  ];
}

function handle(): Mesh {
  const neck = lathe(
    'Chrome',
    [
      [0.0085, 0.03],
      [0.0085, 0.062],
      [0.0125, 0.066],
      [0.0125, 0.072],
    ],
    8,
  );
  const grip = lathe(
    'Wood',
    [
      [0.011, 0.072],
      [0.0135, 0.09],
      [0.0145, 0.12],
      [0.0125, 0.15],
      [0.015, 0.172],
      [0.0105, 0.184],
      [0, 0.186],
    ],
    10,
  );
  return move(turn([...neck, ...grip], 'x', 98), 0, -0.056, 0);
}
