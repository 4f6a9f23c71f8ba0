import type { Vec2 } from '../../../kit/vector';
import { box } from '../../shape/box';
import { lathe } from '../../shape/lathe';
import { bothSides, type Mesh, move, turn } from '../../shape/mesh';
import { rectangle, shrink } from '../../shape/outline';
import { plate } from '../../shape/plate';

export const WIDTH = 0.62;
export const TOP = 0.47;
/** Height of the grid that the cups stand on. */
export const GRID = 0.125;

/** The machine seen from its left side, front to the right: foot, back and the overhanging head. */
const SIDE: Vec2[] = [
  [-0.25, 0.04],
  [0.235, 0.04],
  [0.25, 0.06],
  [0.25, 0.11],
  [0.235, 0.125],
  [-0.06, 0.125],
  [-0.085, 0.15],
  [-0.085, 0.275],
  [-0.065, 0.295],
  [0.085, 0.295],
  [0.135, 0.315],
  [0.15, 0.36],
  [0.13, 0.42],
  [0.085, 0.46],
  [0.03, TOP],
  [-0.23, TOP],
  [-0.25, 0.45],
];

export function housing(): Mesh {
  const cheek = plate('Enamel', SIDE, 0.026, 0.006);
  const middle = plate('Steel', shrink(SIDE, 0.008), WIDTH - 0.04);
  const foot = lathe(
    'Chrome',
    [
      [0.022, 0],
      [0.022, 0.008],
      [0.014, 0.014],
      [0.014, 0.045],
    ],
    10,
  );
  return [
    ...sideways(middle),
    ...bothSides([
      ...move(sideways(cheek), WIDTH / 2 - 0.013, 0, 0),
      ...[-0.2, 0.12].flatMap((z) => move(foot, 0.25, 0, z)),
    ]),
    ...drip(),
  ];
}

const sideways = (mesh: Mesh) => turn(mesh, 'y', -90);

function drip(): Mesh {
  const well = turn(plate('Dark', rectangle(-0.26, -0.14, 0.26, 0.14), 0.004), 'x', -90);
  const slat = box('Chrome', 0.52, 0.006, 0.009);
  const slats = Array.from({ length: 12 }, (_, i) => move(slat, 0, GRID - 0.003, -0.035 + i * 0.0235));
  return [...move(well, 0, GRID - 0.007, 0.094), ...slats.flat()];
}
