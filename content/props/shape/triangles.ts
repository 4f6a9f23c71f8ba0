import earcut, { refine } from 'earcut';
import { dot, length, subtract, type Vec2, type Vec3 } from '../../kit/vector';
import { areaVector, type Corner, type Face } from './mesh';

/** Splits a face into triangles that keep its winding. */
export function triangles({ corners }: Face): Corner[][] {
  if (corners.length === 3) return [corners];
  if (corners.length === 4) return quad(corners);
  const flat = flatten(corners).flat();
  const order = earcut(flat);
  refine(order, flat);
  return Array.from({ length: order.length / 3 }, (_, i) => [0, 1, 2].map((k) => corners[order[i * 3 + k]]));
}

function quad([a, b, c, d]: Corner[]): Corner[][] {
  const across = [
    [a, b, c],
    [a, c, d],
  ];
  const other = [
    [b, c, d],
    [b, d, a],
  ];
  const normal = areaVector([a.at, b.at, c.at, d.at]);
  const sound = (pair: Corner[][]) =>
    pair.every((piece) => dot(areaVector(piece.map((corner) => corner.at)), normal) > 0);
  if (!sound(across)) return other;
  if (!sound(other)) return across;
  return length(subtract(a.at, c.at)) <= length(subtract(b.at, d.at)) * 1.001 ? across : other;
}

/** The corners seen along the axis that the face looks at most, counter-clockwise. */
function flatten(corners: Corner[]): Vec2[] {
  const normal = areaVector(corners.map((corner) => corner.at));
  const size = normal.map(Math.abs);
  const axis = size.indexOf(Math.max(...size));
  const pick = (p: Vec3): Vec2 => [p[(axis + 1) % 3], p[(axis + 2) % 3]];
  return corners.map(({ at }) => (normal[axis] > 0 ? pick(at) : [-pick(at)[0], pick(at)[1]]));
}
