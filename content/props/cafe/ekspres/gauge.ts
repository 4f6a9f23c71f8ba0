import type { Vec2, Vec3 } from '../../../kit/vector';
import { lathe } from '../../shape/lathe';
import { type Mesh, polygon, rotate, turn } from '../../shape/mesh';
import { arc, rectangle } from '../../shape/outline';

const RADIUS = 0.026;
const MARKS = [-120, -80, -40, 0, 40, 80, 120];

/** A round pressure gauge that looks along +z; the needle turns clockwise from the top. */
export function gauge(needle: number): Mesh {
  const bezel = turn(
    lathe(
      'Chrome',
      [
        [RADIUS + 0.003, 0],
        [RADIUS + 0.003, 0.007],
        [RADIUS, 0.01],
        [RADIUS - 0.003, 0.005],
      ],
      18,
    ),
    'x',
    90,
  );
  const lie = (material: string, outline: Vec2[], z: number, degrees = 0) =>
    polygon(
      material,
      outline.map(([x, y]): Vec3 => rotate([x, y, z], 'z', -degrees)),
    );
  return [
    ...bezel,
    lie('Dial', arc(0, 0, RADIUS - 0.002, 18), 0.005),
    ...MARKS.map((degrees) => lie('Dark', rectangle(-0.0009, 0.017, 0.0009, 0.0215), 0.0054, degrees)),
    lie(
      'Needle',
      [
        [-0.0018, -0.005],
        [0.0018, -0.005],
        [0, 0.018],
      ],
      0.0058,
      needle,
    ),
  ];
}
