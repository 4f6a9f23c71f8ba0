import { add, cross, radians, scale, subtract, UP, unit, upright, type Vec3 } from '../../kit/vector';
import { grid, type Mesh, polygon } from './mesh';
import { smooth } from './smooth';

const CREASE = 70;

interface TubeOptions {
  sides?: number;
  closed?: boolean;
  /** Height of the section as a part of its width. */
  flat?: number;
}

/** A pipe along a path; the radius may change from point to point. */
export function tube(
  material: string,
  path: readonly Vec3[],
  radius: number | readonly number[],
  { sides = 8, closed = false, flat = 1 }: TubeOptions = {},
): Mesh {
  const last = path.length - 1;
  let before: Vec3 | undefined;
  const rows = path.map((p, i) => {
    const from = path[i > 0 ? i - 1 : closed ? last : 0];
    const to = path[i < last ? i + 1 : closed ? 0 : last];
    const ahead = unit(subtract(to, from));
    const side = upright(before ?? (Math.abs(ahead[1]) > 0.9 ? [1, 0, 0] : cross(UP, ahead)), ahead);
    before = side;
    const up = cross(ahead, side);
    const r = typeof radius === 'number' ? radius : radius[i];
    return Array.from({ length: sides }, (_, k) => {
      const angle = radians((360 / sides) * (k + 0.5));
      return add(p, add(scale(side, r * Math.cos(angle)), scale(up, r * flat * Math.sin(angle))));
    });
  });
  if (closed) return smooth(grid(material, [...rows, rows[0]], true), CREASE);
  const caps = [polygon(material, rows[0].toReversed()), polygon(material, rows[last])];
  return smooth([...grid(material, rows, true), ...caps], CREASE);
}
