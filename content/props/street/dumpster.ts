import type { Vec2 } from '../../kit/vector';
import type { Model } from '../model';
import { box } from '../shape/box';
import { inlay } from '../shape/inlay';
import { lathe } from '../shape/lathe';
import { bothSides, type Mesh, move, turn } from '../shape/mesh';
import { rectangle } from '../shape/outline';
import { type Ring, shell } from '../shape/shell';
import { tube } from '../shape/tube';
import { front, left, rear, right, type View } from '../shape/view';
import { streetPalette } from './palette';

const BODY: Ring[] = [
  { y: 0.19, half: 0.53, front: 0.37, rear: -0.37, square: 14 },
  { y: 0.24, half: 0.56, front: 0.4, rear: -0.4, square: 14 },
  { y: 1.06, half: 0.65, front: 0.5, rear: -0.5, square: 14 },
  { y: 1.08, half: 0.685, front: 0.535, rear: -0.535, square: 14 },
  { y: 1.14, half: 0.685, front: 0.535, rear: -0.535, square: 14 },
];
const LID: Ring[] = [
  { y: 1.13, half: 0.7, front: 0.56, rear: -0.54, square: 12 },
  { y: 1.21, half: 0.7, front: 0.56, rear: -0.54, square: 12 },
  { y: 1.3, half: 0.66, front: 0.44, rear: -0.5, square: 10 },
];

/** Sunken fields between the ribs of the walls. */
const FIELDS: [View[], Vec2[]][] = [
  [[front, rear], rectangle(-0.44, 0.34, -0.18, 0.98)],
  [[front, rear], rectangle(-0.13, 0.34, 0.13, 0.98)],
  [[front, rear], rectangle(0.18, 0.34, 0.44, 0.98)],
  [[left, right], rectangle(-0.32, 0.34, -0.04, 0.98)],
  [[left, right], rectangle(0.04, 0.34, 0.32, 0.98)],
];

export function dumpster(): Model {
  let body = shell('Bin', BODY, { columns: 24, crown: 0, steps: [1], floor: 'Bin' });
  for (const [views, field] of FIELDS) {
    for (const view of views) body = inlay(body, view, field, { moulding: [[0.018, -0.018, 'Bin']] });
  }
  const lid = shell('Lid', LID, { columns: 24, crown: 0.1, steps: [0.35, 1], floor: 'Lid' });
  const handle = tube(
    'Lid',
    [
      [-0.3, 1.19, 0.55],
      [-0.28, 1.19, 0.6],
      [0.28, 1.19, 0.6],
      [0.3, 1.19, 0.55],
    ],
    0.014,
    { sides: 6 },
  );
  const trunnion = turn(
    lathe(
      'Steel',
      [
        [0.03, 0],
        [0.03, 0.06],
        [0.022, 0.07],
        [0, 0.07],
      ],
      10,
    ),
    'z',
    -90,
  );
  const corners = [0.34, -0.34].flatMap((z) => move(castor(), 0.46, 0, z));
  return {
    palette: streetPalette,
    mesh: [...body, ...lid, ...handle, ...bothSides([...move(trunnion, 0.67, 1.02, 0), ...corners])],
  };
}

function castor(): Mesh {
  const wheel = turn(
    lathe(
      'Rubber',
      [
        [0.03, -0.022],
        [0.085, -0.022],
        [0.092, 0],
        [0.085, 0.022],
        [0.03, 0.022],
      ],
      14,
    ),
    'z',
    90,
  );
  return [...move(wheel, 0, 0.092, 0), ...move(box('Steel', 0.075, 0.13, 0.05, 0.008), 0, 0.08, 0.01)];
}
