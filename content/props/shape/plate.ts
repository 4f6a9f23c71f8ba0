import type { Vec2, Vec3 } from '../../kit/vector';
import { grid, type Mesh, polygon } from './mesh';
import { shrink } from './outline';
import { smooth } from './smooth';

/** An outline in x and y (counter-clockwise) made `depth` thick along z, centred, with bevelled rims. */
export function plate(material: string, outline: readonly Vec2[], depth: number, bevel = 0): Mesh {
  const row = (inset: number, z: number) => shrink(outline, inset).map(([x, y]): Vec3 => [x, y, z]);
  const [back, front] = [-depth / 2, depth / 2];
  const rows = bevel
    ? [row(bevel, back), row(0, back + bevel), row(0, front - bevel), row(bevel, front)]
    : [row(0, back), row(0, front)];
  return smooth([
    ...grid(material, rows, true),
    polygon(material, rows[0].toReversed()),
    polygon(material, rows[rows.length - 1]),
  ]);
}
