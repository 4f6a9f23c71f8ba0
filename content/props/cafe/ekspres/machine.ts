import type { Vec3 } from '../../../kit/vector';
import type { Model } from '../../model';
import { lathe } from '../../shape/lathe';
import { bothSides, type Mesh, move, turn } from '../../shape/mesh';
import { rectangle, rounded } from '../../shape/outline';
import { plate } from '../../shape/plate';
import { tube } from '../../shape/tube';
import { filling, warming } from './cups';
import { gauge } from './gauge';
import { group } from './group';
import { GRID, housing, TOP, WIDTH } from './housing';
import { machinePalette } from './palette';
import { steam } from './steam';

const GROUPS = 0.14;
/** The head's front leans back by this many degrees where the gauges sit. */
const LEAN = 18;

export function machine(): Model {
  const face = turn([...move(gauge(-35), -0.034, 0, 0), ...move(gauge(50), 0.034, 0, 0)], 'x', -LEAN);
  const front: Mesh = [
    ...housing(),
    ...bothSides([...move(group(), GROUPS, 0.3, 0.085), ...move(steam(), 0.262, 0.36, 0.14)]),
    ...move(face, 0, 0.385, 0.138),
    ...rail(),
    ...move(warming(), 0, TOP + 0.006, 0),
    ...move(filling(), -GROUPS, GRID, 0.085),
  ];
  return { palette: machinePalette, mesh: turn(front, 'y', 90) };
}

/** The tray on top and the rail that keeps the cups on it. */
function rail(): Mesh {
  const edge = rounded(rectangle(0.03 - WIDTH / 2, -0.225, WIDTH / 2 - 0.03, -0.005), 0.03);
  const tray = turn(plate('Steel', edge.map(([x, z]) => [x, -z] as const).reverse(), 0.006), 'x', -90);
  const post = lathe(
    'Chrome',
    [
      [0.004, 0],
      [0.004, 0.045],
    ],
    5,
  );
  const corners = [-0.2, -0.03].flatMap((z) => move(post, WIDTH / 2 - 0.035, TOP, z));
  const bar = tube(
    'Chrome',
    edge.map(([x, z]): Vec3 => [x, TOP + 0.045, z]),
    0.005,
    { sides: 6, closed: true },
  );
  return [...move(tray, 0, TOP + 0.003, 0), ...bothSides(corners), ...bar];
}
