// Walls end what the player can reach. Rays for aiming are cast at a few things only and pass through all else: the
// shelves behind the counter would be in reach from the room next door.
import { type Box3, Ray, Vector3 } from 'three';
import { BACK_X, DOOR_W, DOOR_X, ROOM } from '../core/layout';

/** Seen from above, a wall is a line this far behind its face in the room. */
const DEEP = 0.05;
const X = ROOM.w / 2 + DEEP;
const Z = ROOM.d / 2 + DEEP;

/**
 * What else ends it, in the world's frame: the till, for whoever looks at its screen means it, and not the jars behind.
 * Whoever puts up such a thing adds it.
 */
export const screens: Box3[] = [];
/** The same for walls other than the grow room's. Unlike screens they also hide people. */
export const walls: Box3[] = [];
const hit = new Vector3();

/** As far as `reach`, in lengths of the ray's direction, or to the first wall or screen. */
export function sight(ray: Ray, reach: number): number {
  return toBox(ray, screens, toWall(ray, reach));
}

function toBox(ray: Ray, boxes: readonly Box3[], reach: number): number {
  let far = reach;
  for (const box of boxes)
    if (ray.intersectBox(box, hit)) far = Math.min(far, hit.distanceTo(ray.origin) / ray.direction.length());
  return far;
}

/** Doors are open to whoever is near. */
function toWall(ray: Ray, reach: number): number {
  const { origin, direction } = ray;
  let far = toBox(ray, walls, reach);
  for (let side = -1; side <= 1; side += 2) {
    const toZ = (side * Z - origin.z) / direction.z;
    const x = origin.x + toZ * direction.x;
    const inDoor = Math.abs(x - (side < 0 ? BACK_X : DOOR_X)) < DOOR_W / 2;
    if (toZ > 0 && toZ < far && Math.abs(x) < X && !inDoor) far = toZ;
    const toX = (side * X - origin.x) / direction.x;
    if (toX > 0 && toX < far && Math.abs(origin.z + toX * direction.z) < Z) far = toX;
  }
  return far;
}

const line = new Ray();

/** Screens hide nothing here: whoever stands behind the till can be talked to. */
export function behindWall(from: Vector3, to: Vector3): boolean {
  line.origin.copy(from);
  line.direction.subVectors(to, from);
  return toWall(line, 1) < 1;
}
