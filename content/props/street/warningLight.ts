import type { Model } from '../model';
import { box } from '../shape/box';
import { lathe } from '../shape/lathe';
import { move, turn } from '../shape/mesh';
import { rectangle, rounded } from '../shape/outline';
import { plate } from '../shape/plate';
import { streetPalette } from './palette';

const LAMP = 1.045;

/** A warning light with a lens on either side, on a post in a rubber foot. */
export function warningLight(): Model {
  const foot = box('Rubber', 0.34, 0.1, 0.44, 0.03);
  const post = [
    ['White', 0.1],
    ['Red', 0.3],
    ['White', 0.5],
    ['Red', 0.7],
  ] as const;
  const battery = box('Yellow', 0.2, 0.17, 0.13, 0.018);
  const housing = plate('Yellow', rounded(rectangle(-0.1, -0.1, 0.1, 0.1), 0.09, 4), 0.07, 0.012);
  const lens = turn(
    lathe(
      'LightsAmber',
      [
        [0.086, 0.034],
        [0.082, 0.05],
        [0.058, 0.066],
        [0, 0.074],
      ],
      18,
    ),
    'x',
    90,
  );
  const hood = turn(
    lathe(
      'Yellow',
      [
        [0.092, 0.03],
        [0.096, 0.045],
        [0.09, 0.048],
        [0.086, 0.034],
      ],
      18,
    ),
    'x',
    90,
  );
  return {
    palette: streetPalette,
    mesh: [
      ...foot,
      ...post.flatMap(([material, y]) => move(box(material, 0.05, 0.2, 0.05, 0.006), 0, y, 0)),
      ...move(battery, 0, 0.79, 0),
      ...move([...housing, ...lens, ...hood, ...turn([...lens, ...hood], 'y', 180)], 0, LAMP, 0),
    ],
  };
}
