// The hall's doorways: the only places where it hears the street and the grow room.
import { DOOR_W, DOOR_X } from '../../core/layout';

interface Point {
  x: number;
  z: number;
}

/** The walls before and behind the hall. What is open lies so far to both sides of its middle. */
const WALLS = [
  { z: 8, middle: 0, open: 0.55 },
  { z: -2, middle: DOOR_X, open: DOOR_W / 2 },
];
/** Half the house's width. */
const HOUSE = 6.2;

/** Does one of these walls, windows and all, stand between these points of the district? */
export function acrossWall(a: Point, b: Point): boolean {
  for (const { z, middle, open } of WALLS) {
    if (a.z < z === b.z < z) continue;
    const x = a.x + ((b.x - a.x) * (z - a.z)) / (b.z - a.z);
    if (Math.abs(x) < HOUSE && Math.abs(x - middle) > open) return true;
  }
  return false;
}
