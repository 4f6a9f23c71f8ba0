import { radians, type Vec2, type Vec3 } from '../../kit/vector';
import { grid, type Mesh } from './mesh';
import { smooth } from './smooth';

/** A profile of [radius, height] points, from the bottom up, turned around the y axis. */
export function lathe(material: string, profile: readonly Vec2[], segments: number, crease = 50): Mesh {
  const rows = profile.map(([radius, y]) =>
    Array.from({ length: segments }, (_, i): Vec3 => {
      const angle = radians((360 / segments) * i);
      return [radius * Math.cos(angle), y, -radius * Math.sin(angle)];
    }),
  );
  return smooth(grid(material, rows, true), crease);
}
