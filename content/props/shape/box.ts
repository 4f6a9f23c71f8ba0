import { add, axes, centre, cross, dot, subtract, unit, type Vec3 } from '../../kit/vector';
import { type Mesh, polygon } from './mesh';
import { smooth } from './smooth';

const SIGNS = [-1, 0, 1];
const DIRECTIONS = SIGNS.flatMap((x) => SIGNS.flatMap((y) => SIGNS.map((z): Vec3 => [x, y, z])));
const CORNERS = DIRECTIONS.filter((direction) => direction.every(Boolean));

/** A block with bevelled edges that stands on the ground, centred. */
export function box(material: string, width: number, height: number, depth: number, bevel = 0): Mesh {
  const half = [width / 2, height / 2, depth / 2];
  const sides = DIRECTIONS.filter((direction) => {
    const turns = direction.filter(Boolean).length;
    return turns === 1 || (turns > 1 && bevel > 0);
  });
  const faces = sides.map((direction) => {
    const touched = CORNERS.filter((corner) =>
      corner.every((sign, i) => !direction[i] || sign === direction[i]),
    );
    const points = touched.flatMap((corner) =>
      [0, 1, 2]
        .filter((axis) => direction[axis])
        .map((axis) => axes((i) => corner[i] * (half[i] - (i === axis ? 0 : bevel)))),
    );
    return polygon(
      material,
      around(points, direction).map((p) => add(p, [0, half[1], 0])),
    );
  });
  return smooth(faces);
}

/** The points in counter-clockwise order, seen from the given direction. */
function around(points: Vec3[], direction: Vec3): Vec3[] {
  const middle = centre(points);
  const side = unit(cross(direction[1] && !direction[0] ? [1, 0, 0] : [0, 1, 0], direction));
  const up = cross(unit(direction), side);
  const angle = (p: Vec3) => Math.atan2(dot(subtract(p, middle), up), dot(subtract(p, middle), side));
  return points.toSorted((a, b) => angle(a) - angle(b));
}
