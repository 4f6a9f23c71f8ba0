import type { Vec2 } from '../../kit/vector';
import { box } from '../shape/box';
import { type Mesh, move, polygon, turn } from '../shape/mesh';
import { letters } from './letters';

const WORD = 'TAXI';
const GAP = 0.2;
const HEIGHT = 0.085;

/** A lit sign on the roof with the word on its front and back. */
export function sign(roof: number, z: number): Mesh {
  let x = 0;
  const strokes = [...WORD].flatMap((letter) => {
    const start = x;
    x += letters[letter].width + GAP;
    return letters[letter].strokes.map((points) => points.map(([u, v]): Vec2 => [start + u, v]));
  });
  const middle = (x - GAP) / 2;
  const word = strokes.map((points) =>
    polygon(
      'Gap',
      points.map(([u, v]) => [(u - middle) * HEIGHT, v * HEIGHT, 0] as const),
    ),
  );
  const side = move(word, 0, 0.043, 0.0635);
  return move([...box('Sign', 0.4, 0.165, 0.12, 0.02), ...side, ...turn(side, 'y', 180)], 0, roof - 0.01, z);
}
