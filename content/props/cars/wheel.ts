import type { Vec3 } from '../../kit/vector';
import { lathe } from '../shape/lathe';
import { around, grid, type Mesh, turn } from '../shape/mesh';

const SEGMENTS = 16;

/** A wheel whose outer side looks along +x, its axle at the origin. */
export function wheel(radius: number, width: number): Mesh {
  const half = width / 2;
  const rim = radius * 0.72;
  const tyre = lathe(
    'Tyre',
    [
      [radius, -half],
      [radius, half * 0.65],
      [radius * 0.94, half],
      [rim, half * 0.95],
    ],
    SEGMENTS,
    60,
  );
  const lip = lathe(
    'Rim',
    [
      [rim, half * 0.95],
      [rim * 0.9, half * 0.75],
    ],
    SEGMENTS,
  );
  const well = lathe(
    'Gap',
    [
      [rim * 0.9, half * 0.75],
      [0, half * 0.1],
    ],
    SEGMENTS,
  );
  const hub = lathe(
    'Rim',
    [
      [rim * 0.2, half * 0.6],
      [rim * 0.16, half * 0.8],
      [0, half * 0.85],
    ],
    5,
  );
  return turn([...tyre, ...lip, ...well, ...around(spoke(rim, half), 5), ...hub], 'z', -90);
}

/** A ridge with sloping sides from the hub to the lip. */
function spoke(rim: number, half: number): Mesh {
  const section = (x: number, width: number, y: number): Vec3[] => [
    [x, y - half * 0.3, width],
    [x, y, width * 0.55],
    [x, y, -width * 0.55],
    [x, y - half * 0.3, -width],
  ];
  return grid('Rim', [
    section(rim * 0.93, rim * 0.13, half * 0.78),
    section(rim * 0.1, rim * 0.2, half * 0.8),
  ]);
}
