// The grow room's walls end what the player can reach. Rays for aiming are cast at a few things only and pass through
// all else: the shelves behind the counter would be in reach from the room next door.
import { Ray, type Vector3 } from 'three';
import { BACK_X, DOOR_W, DOOR_X, ROOM } from '../core/layout';

/** Seen from above, a wall is a line this far behind its face in the room. */
const DEEP = 0.05;
const X = ROOM.w / 2 + DEEP;
const Z = ROOM.d / 2 + DEEP;

/** As far as `reach`, in lengths of the ray's direction, or to the first wall. Doors are open to whoever is near. */
export function sight({ origin, direction }: Ray, reach: number): number {
  let far = reach;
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

export function behindWall(from: Vector3, to: Vector3): boolean {
  line.origin.copy(from);
  line.direction.subVectors(to, from);
  return sight(line, 1) < 1;
}
