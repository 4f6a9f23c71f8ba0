// The room that cars and the tram take up for somebody on foot.
import type { Object3D, Vector2 } from 'three';

/** Half the width and half the length. */
const CAR = [0.9, 2.1] as const;
const SECTION = [1.15, 6.3] as const;

export interface Driving {
  cars: readonly { g: Object3D }[];
  /** Sections of the tram; the group that holds them is visible while it is there. */
  tramCars?: readonly Object3D[];
}

/**
 * How deep a round body with this place and radius is in something that drives; 0 when it touches nothing. `aside` gets
 * the way out, to the nearer side. All in the district's frame.
 */
export function deepIn(
  { cars, tramCars }: Driving,
  x: number,
  z: number,
  r: number,
  aside?: Vector2,
): number {
  let most = 0;
  for (const { g } of cars) if (g.visible) most = deeper(g, CAR, x, z, r, most, aside);
  if (tramCars?.[0]?.parent?.visible)
    for (const section of tramCars) most = deeper(section, SECTION, x, z, r, most, aside);
  return most;
}

function deeper(
  { position, rotation }: Object3D,
  [wide, long]: readonly [number, number],
  x: number,
  z: number,
  r: number,
  most: number,
  aside?: Vector2,
): number {
  const dx = x - position.x;
  const dz = z - position.z;
  if (Math.abs(dx) + Math.abs(dz) > 1.5 * (long + r)) return most;
  const sin = Math.sin(rotation.y);
  const cos = Math.cos(rotation.y);
  const left = dx * cos - dz * sin;
  const out = wide + r - Math.abs(left);
  const deep = Math.min(out, long + r - Math.abs(dx * sin + dz * cos));
  if (deep <= most) return most;
  const way = left < 0 ? -out : out;
  aside?.set(way * cos, -way * sin);
  return deep;
}
