import type { Vec2, Vec3 } from '../../kit/vector';
import type { Model } from '../model';
import { curved } from '../shape/curve';
import { lathe } from '../shape/lathe';
import { type Mesh, polygon } from '../shape/mesh';
import { arc } from '../shape/outline';
import { tube } from '../shape/tube';
import { cafePalette } from './palette';

const SEGMENTS = 28;

const disc = (material: string, outline: readonly Vec2[], y: number) =>
  polygon(
    material,
    outline.map(([x, z]): Vec3 => [x, y, -z]),
  );

/** A pulled leaf of milk foam. */
const LEAF: Vec2[] = [
  [0, -0.026],
  [0.011, -0.012],
  [0.019, 0.002],
  [0.016, 0.016],
  [0.007, 0.019],
  [0, 0.012],
  [-0.007, 0.019],
  [-0.016, 0.016],
  [-0.019, 0.002],
  [-0.011, -0.012],
];

/** Its middle lies as high as the game sets a cup on it. */
export function saucer(): Model {
  const plate = lathe(
    'Porcelain',
    [
      [0, 0.005],
      [0.036, 0.005],
      [0.038, 0],
      [0.044, 0],
      [0.047, 0.006],
      [0.064, 0.014],
      [0.08, 0.0235],
      [0.0795, 0.0255],
      [0.064, 0.0185],
      [0.052, 0.0155],
      [0.05, 0.015],
      [0, 0.015],
    ],
    SEGMENTS,
  );
  return { palette: cafePalette, mesh: [...plate, ...spoon()] };
}

function spoon(): Mesh {
  const path: Vec3[] = [
    [0.045, 0.0225, 0.049],
    [0.05, 0.0205, 0.04],
    [0.0555, 0.0205, 0.03],
    [0.06, 0.023, 0.019],
    [0.069, 0.0285, -0.033],
  ];
  return tube('Steel', path, [0.003, 0.0085, 0.0075, 0.0022, 0.0032], { sides: 6, flat: 0.35 });
}

export function mug(): Model {
  const glaze = lathe(
    'Glaze',
    [
      [0.0385, 0.026],
      [0.0395, 0.03],
      [0.0405, 0.06],
      [0.0405, 0.0875],
      [0.0395, 0.09],
      [0.037, 0.09],
      [0.036, 0.0875],
      [0.0355, 0.07],
    ],
    SEGMENTS,
  );
  const foot = lathe(
    'Clay',
    [
      [0.032, 0],
      [0.0345, 0.0025],
      [0.038, 0.012],
      [0.0385, 0.026],
    ],
    SEGMENTS,
  );
  const handle = tube(
    'Glaze',
    curved(
      [
        [0.037, 0.075, 0],
        [0.062, 0.073, 0],
        [0.063, 0.042, 0],
        [0.036, 0.035, 0],
      ],
      5,
    ),
    0.0052,
    { sides: 7, flat: 1.4 },
  );
  const coffee = [disc('Crema', arc(0, 0, 0.0362, SEGMENTS), 0.078), disc('Milk', LEAF, 0.0784)];
  return { palette: cafePalette, mesh: [...foot, ...glaze, ...handle, ...coffee] };
}
