// People slow down before they turn or stop. Ways round things have points closer together than a few steps, and whoever
// slowed down at each of them would seem to limp.
import type { PathPoint } from '../types';

type Spot = Pick<PathPoint, 'x' | 'z' | 'pause'>;

/** Cosine of a turn for which nobody slows down. */
const SLIGHT = 0.7;

/** Does the way lead on from its first point, without a pause or a sharp turn? */
export function leadsOn(way: readonly Spot[], from: Spot): boolean {
  if (way.length < 2 || way[0].pause) return false;
  const x = way[1].x - way[0].x;
  const z = way[1].z - way[0].z;
  const dx = way[0].x - from.x;
  const dz = way[0].z - from.z;
  return x * dx + z * dz > SLIGHT * Math.hypot(x, z) * Math.hypot(dx, dz);
}
