import { add, cross, distance, radians, scale, subtract, unit, upright, type Vec3 } from '../../kit/vector';
import type { Branch } from '../grow/branches';
import type { Mesh, Vertex } from './mesh';

/** Where a bark lies in its picture, which repeats upwards. */
export interface Tile {
  left: number;
  right: number;
  /** How many times as high as wide it is. */
  height: number;
}

/** Metres of a trunk's girth that one tile covers at most. */
const WIDEST = 0.9;

/** A tube along a branch. */
export function limb({ path, radii }: Branch, sides: number, tile: Tile): Mesh {
  const girth = Math.max(...radii) * 2 * Math.PI;
  const turns = Math.ceil(girth / WIDEST);
  const steps = Math.ceil(sides / turns);
  const ring = Array.from({ length: turns * (steps + 1) }, (_, i) => {
    const [turn, part] = [Math.floor(i / (steps + 1)), (i % (steps + 1)) / steps];
    return { angle: radians((360 * (turn + part)) / turns), u: tile.left + (tile.right - tile.left) * part };
  });
  const vertices: Vertex[] = [];
  let side: Vec3 = [1, 0, 0];
  let v = 0;
  path.forEach((at, i) => {
    const ahead = unit(subtract(path[i + 1] ?? at, path[i - 1] ?? at));
    side = upright(side, ahead);
    const other = cross(ahead, side);
    if (i) v += (distance(at, path[i - 1]) / girth) * (turns / tile.height);
    for (const { angle, u } of ring) {
      const normal = add(scale(side, Math.cos(angle)), scale(other, Math.sin(angle)));
      vertices.push({ at: add(at, scale(normal, radii[i])), normal, uv: [u, v], tint: [1, 1, 1] });
    }
  });
  const triangles = path.slice(1).flatMap((_, i) =>
    ring.slice(1).flatMap((_, k) => {
      const a = i * ring.length + k;
      const b = a + ring.length;
      return (k + 1) % (steps + 1)
        ? ([
            [a, a + 1, b],
            [a + 1, b + 1, b],
          ] as const)
        : [];
    }),
  );
  return { vertices, triangles };
}
