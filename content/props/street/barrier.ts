import type { Model } from '../model';
import { box } from '../shape/box';
import { bothSides, move } from '../shape/mesh';
import { streetPalette } from './palette';
import { striped } from './stripes';

/** Half its length: the game sets one down every metre and a half. */
const HALF = 0.735;
const PLANKS = [
  { bottom: 0.72, top: 0.98 },
  { bottom: 0.3, top: 0.44 },
];

export function barrier(): Model {
  const planks = PLANKS.flatMap(({ bottom, top }) =>
    striped(
      move(box('White', HALF * 2, top - bottom, 0.04, 0.008), 0, bottom, 0),
      'Red',
      HALF,
      bottom,
      top,
      0.17,
    ),
  );
  const post = box('White', 0.06, 0.94, 0.07, 0.01);
  const foot = box('Rubber', 0.2, 0.1, 0.42, 0.025);
  return {
    palette: streetPalette,
    mesh: [...planks, ...bothSides(move([...move(post, 0, 0.06, 0), ...foot], HALF - 0.18, 0, 0))],
  };
}
