// The room that cars and the tram take up for somebody on foot.
import type { Object3D, Vector2 } from 'three';

/** Metres from the middle to the sides, and to the ends. */
interface Body {
  side: number;
  end: number;
}

export const CAR: Body = { side: 0.9, end: 2.1 };
/** One of the tram's two, and what is between them. */
export const SECTION: Body = { side: 1.15, end: 6.3 };
export const JOINT = 0.4;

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
  { side, end }: Body,
  x: number,
  z: number,
  r: number,
  most: number,
  aside?: Vector2,
): number {
  const dx = x - position.x;
  const dz = z - position.z;
  if (Math.abs(dx) + Math.abs(dz) > 1.5 * (end + r)) return most;
  const sin = Math.sin(rotation.y);
  const cos = Math.cos(rotation.y);
  const left = dx * cos - dz * sin;
  const out = side + r - Math.abs(left);
  const deep = Math.min(out, end + r - Math.abs(dx * sin + dz * cos));
  if (deep <= most) return most;
  const way = left < 0 ? -out : out;
  aside?.set(way * cos, -way * sin);
  return deep;
}
