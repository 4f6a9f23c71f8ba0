import type { Vec3 } from '../../kit/vector';
import { type Mesh, polygon } from '../shape/mesh';

const HEIGHT = 0.95;

/** A solid railing along the open sides of a rectangle that leans on a wall at z = 0. */
export function rail(width: number, depth: number, floor = 0): Mesh {
  const corners = [
    [-width / 2, 0],
    [-width / 2, depth],
    [width / 2, depth],
    [width / 2, 0],
  ];
  return corners.slice(1).map(([x, z], i) => {
    const [fromX, fromZ] = corners[i];
    const points: Vec3[] = [
      [fromX, floor, fromZ],
      [x, floor, z],
      [x, floor + HEIGHT, z],
      [fromX, floor + HEIGHT, fromZ],
    ];
    return polygon('Rail', points);
  });
}
