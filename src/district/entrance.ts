// The shop's entrance always stands open: the only place where hall and street hear each other.

interface Point {
  x: number;
  z: number;
}

const FRONT = 8;
/** Metres to both sides of the middle: the opening, and the house. */
const OPEN = 0.55;
const HOUSE = 6.2;

/** Does the shop's front, windows and all, stand between these points of the district? */
export function acrossFront(a: Point, b: Point): boolean {
  if (a.z < FRONT === b.z < FRONT) return false;
  const x = Math.abs(a.x + ((b.x - a.x) * (FRONT - a.z)) / (b.z - a.z));
  return x > OPEN && x < HOUSE;
}
