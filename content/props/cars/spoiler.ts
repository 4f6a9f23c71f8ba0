import { box } from '../shape/box';
import { lathe } from '../shape/lathe';
import { bothSides, type Mesh, move, turn } from '../shape/mesh';

/** A low wing over the tail, and two exhausts beneath it. */
export function spoiler(deck: number, tail: number): Mesh {
  const wing = turn(box('Paint', 1.42, 0.025, 0.2, 0.008), 'x', 8);
  const strut = box('Paint', 0.04, 0.08, 0.1);
  const exhaust = turn(
    lathe(
      'Chrome',
      [
        [0.05, 0],
        [0.05, 0.08],
        [0.04, 0.08],
        [0.038, 0],
      ],
      10,
    ),
    'x',
    -90,
  );
  return [
    ...move(wing, 0, deck + 0.07, tail + 0.16),
    ...bothSides([...move(strut, 0.5, deck - 0.01, tail + 0.18), ...move(exhaust, 0.42, 0.3, tail + 0.05)]),
  ];
}
