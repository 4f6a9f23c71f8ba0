// Where a price tag stands: beside its goods, towards whoever put them there, and with its whole foot on the shelf.
import { Box3, type Mesh, Vector3 } from 'three';
import type { XYZ } from '../../core/types';
import type { Surface } from '../../player/types';

/** Radius of the goods' place, m. */
export const R = 0.24;
/** The foot of the card, across and deep. */
export const FOOT = [0.12, 0.03] as const;

const AWAY = R - 0.02;
/** On a shelf that is too small the card comes closer to the goods. */
const CLOSER = [AWAY, 0.18, 0.14, 0.1];
const TURN = Math.PI / 18;
const TURNS = 9;
/** Goods hover a little above what they stand on. */
const NEAR = 0.02;
const RIM = 0.12;
/** Whatever stands higher than this is on furniture. */
const FLOOR = 0.25;

interface TagPlace {
  p: XYZ;
  ry: number;
}

const point = new Vector3();

/** The top on which something stands; round ones have less room for setting things down than they show. */
export function topUnder(surfaces: readonly Surface[], [x, y, z]: XYZ): Mesh | null {
  let beside: Mesh | null = null;
  for (const { mesh, opt } of surfaces) {
    if (opt.floor) continue;
    mesh.updateWorldMatrix(true, false);
    const near = reaches(mesh, x, y, z, RIM) && Math.abs(point.y - (opt.y ?? boundsOf(mesh).max.y)) < NEAR;
    if (near && reaches(mesh, x, y, z)) return mesh;
    if (near) beside ??= mesh;
  }
  return beside;
}

/** Goods on the floor are not on show. Some shelves lie hardly higher. */
export const onFloor = (surfaces: readonly Surface[], { x, y, z }: Vector3) =>
  y < FLOOR && !topUnder(surfaces, [x, y, z]);

function boundsOf({ geometry }: Mesh): Box3 {
  if (!geometry.boundingBox) geometry.computeBoundingBox();
  return geometry.boundingBox ?? nothing;
}
const nothing = new Box3();

/** Is the place on the mesh or above or below it? Leaves it in the mesh's own frame in `point`. */
export function reaches(mesh: Mesh, x: number, y: number, z: number, beyond = 0): boolean {
  const { min, max } = boundsOf(mesh);
  mesh.worldToLocal(point.set(x, y, z));
  const across = point.x >= min.x - beyond && point.x <= max.x + beyond;
  return across && point.z >= min.z - beyond && point.z <= max.z + beyond;
}

/**
 * The card for goods at `c`, facing `eye`. It stands straight before them where it can. Where the shelf ends it moves
 * round them, and then closer; `crowd` says how much else is in the way at a place.
 */
export function placeCard(
  c: XYZ,
  eye: Vector3,
  shelf: Mesh | null,
  crowd: (p: XYZ) => number = () => 0,
): TagPlace {
  const ry = Math.atan2(eye.x - c[0], eye.z - c[2]);
  let best = spot(c, ry, AWAY);
  let least = Number.POSITIVE_INFINITY;
  for (const away of shelf ? CLOSER : []) {
    for (let k = 0; k <= 2 * TURNS && least > 0; k++) {
      const p = spot(c, ry + Math.ceil(k / 2) * (k % 2 ? TURN : -TURN), away);
      const n = shelf && stands(shelf, p, ry) ? crowd(p) : Number.POSITIVE_INFINITY;
      if (n >= least) continue;
      least = n;
      best = p;
    }
  }
  return { p: best, ry };
}

const spot = ([x, y, z]: XYZ, angle: number, away: number): XYZ => [
  x + away * Math.sin(angle),
  y,
  z + away * Math.cos(angle),
];

/** All four corners of the foot lie on the shelf. */
function stands(shelf: Mesh, [x, y, z]: XYZ, ry: number): boolean {
  const [sin, cos] = [Math.sin(ry), Math.cos(ry)];
  for (const across of [-FOOT[0] / 2, FOOT[0] / 2])
    for (const deep of [-FOOT[1] / 2, FOOT[1] / 2])
      if (!reaches(shelf, x + across * cos + deep * sin, y, z - across * sin + deep * cos)) return false;
  return true;
}
