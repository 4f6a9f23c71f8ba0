import earcut from 'earcut';
import { add, scale, unit, type Vec2, type Vec3 } from '../../kit/vector';
import type { Corner, Face } from './mesh';
import { area } from './outline';

/** New corners that fall this close to an old one are taken to be it. */
const SNAP = 0.006;

/** Finds the corner of a face that belongs to a point of its flat image. */
export function locator(face: Face, cell: readonly Vec2[]) {
  const order = earcut(cell.flat());
  return (p: Vec2): Corner => {
    const old = cell.findIndex((q) => Math.hypot(p[0] - q[0], p[1] - q[1]) < SNAP);
    if (old >= 0) return face.corners[old];
    let best: { fit: number; shares: [number, number][] } = { fit: -Infinity, shares: [] };
    for (let i = 0; i < order.length; i += 3) {
      const [a, b, c] = order.slice(i, i + 3);
      const whole = area([cell[a], cell[b], cell[c]]);
      if (Math.abs(whole) < 1e-9) continue;
      const u = area([p, cell[b], cell[c]]) / whole;
      const v = area([cell[a], p, cell[c]]) / whole;
      const fit = Math.min(u, v, 1 - u - v);
      if (fit > best.fit)
        best = {
          fit,
          shares: [
            [a, u],
            [b, v],
            [c, 1 - u - v],
          ],
        };
    }
    const sum = (part: (corner: Corner) => Vec3) =>
      best.shares.reduce<Vec3>(
        (total, [i, share]) => add(total, scale(part(face.corners[i]), share)),
        [0, 0, 0],
      );
    const [u, v] = sum(({ uv }) => [uv[0], uv[1], 0]);
    return {
      at: sum((corner) => corner.at),
      normal: unit(sum((corner) => corner.normal)),
      tint: sum((corner) => corner.tint),
      uv: [u, v],
    };
  };
}
