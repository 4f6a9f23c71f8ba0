// What lies under hills and houses, where no snow falls.
import { inR, OFF } from '../frame';
import { BRIDGES, LX, PASSAGES, TUNNELS } from '../layout';
import type { Rect } from '../types';

// In the city's frame. They reach beyond what is walled up, where no wind blows in.
const HILLS: readonly Rect[] = [
  [-120, LX.W, -60, 80],
  [40, 120, TUNNELS.NE.z, 140],
];
const BEYOND = 1.75;
/** The passages under houses. */
export const ARCHWAYS: readonly Rect[] = PASSAGES.map(({ x0, x1, open }) => {
  const [z0, z1] = BRIDGES.foot;
  return [x0, open ? x1 : x1 + BEYOND, z0 - BEYOND, z1 + BEYOND];
});
export const COVERED = [...HILLS, ...ARCHWAYS];
export const CEILING = 5.3;

/** Does a hill or a house lie over this point of the world? */
export function covered(x: number, y: number, z: number): boolean {
  if (y > CEILING) return false;
  for (const rect of COVERED) if (inR(rect, x - OFF.x, z - OFF.z)) return true;
  return false;
}
