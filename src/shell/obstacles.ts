// What blocks the way of the player and of things that are set down or thrown: walls, the city, and whatever stands in
// the grow room.
import { BACK_X, DOOR_W, DOOR_X } from '../core/layout';
import type { Collider } from '../player/types';
import { parts } from './parts';

/** The grow room's walls, with gaps for the doors when there is a city to walk into. */
function growWalls(open: boolean): Collider[] {
  const gap = DOOR_W / 2 + 0.02;
  const row = (z0: number, z1: number, door: number): Collider[] =>
    open
      ? [
          { x0: -5.2, x1: door - gap, z0, z1 },
          { x0: door + gap, x1: 5.2, z0, z1 },
        ]
      : [{ x0: -5.2, x1: 5.2, z0, z1 }];
  return [
    ...row(-4.2, -4, BACK_X),
    { x0: -5.2, x1: -5, z0: -4.2, z1: 4.2 },
    { x0: 5, x1: 5.2, z0: -4.2, z1: 4.2 },
    ...row(3.98, 4.12, DOOR_X),
  ];
}

const shut = growWalls(false);
let city: Collider[] | null = null;
let joined = shut;

/** Everything that never moves; the same list until the city's obstacles change. */
export function statics(): Collider[] {
  if (!parts.D || parts.city === 'building') return shut;
  const now = parts.D.colliders();
  if (now !== city) {
    city = now;
    joined = [...growWalls(true), ...now];
    // A wall or a new counter may have come to stand where the player is.
    queueMicrotask(() => parts.fps.unstuck());
  }
  return joined;
}

/** Footprints of things that can be moved; the carry engine keeps it. */
export const movCols: Collider[] = [];

let fixed: [Collider[], Collider[]] = [[], []];
let blocking: Collider[] = [];

/** Where no thing can be set down on the floor; the same list while nothing changes. */
export function blockers(): Collider[] {
  const { colliders } = parts.fps;
  const still = statics();
  if (colliders !== fixed[0] || still !== fixed[1]) {
    fixed = [colliders, still];
    blocking = [...colliders, ...still];
  }
  return blocking;
}
