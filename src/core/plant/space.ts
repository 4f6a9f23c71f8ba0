// The tent around a plant: shoots that reach the roof lean over and grow on below it, and turn aside at the walls.
import { LAYOUT, soilHeight, TENT, TENT_X, TENT_Z } from '../layout';
import { clamp } from '../rng';
import type { PlantNode } from './parts';

/** What a tent leaves free, in the plant's frame. */
export interface Space {
  roof: number;
  x0: number;
  x1: number;
  z0: number;
  z1: number;
}

/** Above the floor, just below the lamp's highest place. */
const ROOF = 1.85;
const FROM_WALL = 0.05;
/** A shoot that leans less than this has no way of its own yet and takes the one to the tent's middle. */
const LEANS = 0.3;

/** For a pot place in a tent that stands. */
export function tentSpace(spot: number, pot: string | null): Space {
  const { pos, zone } = LAYOUT.spots[spot];
  const x = TENT_X[zone - 1] - pos.x;
  const z = TENT_Z - pos.z;
  const w = TENT.w / 2 - FROM_WALL;
  const d = TENT.d / 2 - FROM_WALL;
  return { roof: ROOF - soilHeight(pot), x0: x - w, x1: x + w, z0: z - d, z1: z + d };
}

/** Turns an internode that begins at this point and would end above the roof. */
export function leanOver(n: PlantNode, x: number, y: number, z: number, space: Space): void {
  const { len, dir } = n;
  const rise = clamp((space.roof - y) / len, -1, 1);
  const flat = Math.sqrt(1 - rise * rise);
  const toX = (space.x0 + space.x1) / 2 - x;
  const toZ = (space.z0 + space.z1) / 2 - z;
  const own = Math.hypot(dir.x, dir.z) > LEANS;
  const wayX = own ? dir.x : toX;
  const wayZ = own ? dir.z : toZ;
  const k = flat / (Math.hypot(wayX, wayZ) || 1);
  let ux = wayX * k;
  let uz = wayZ * k;
  // Along a wall it keeps to the side to which it leans.
  if (x + ux * len < space.x0 || x + ux * len > space.x1) {
    ux = clamp((clamp(x + ux * len, space.x0, space.x1) - x) / len, -flat, flat);
    uz = Math.sign(uz || toZ || 1) * Math.sqrt(flat * flat - ux * ux);
  }
  if (z + uz * len < space.z0 || z + uz * len > space.z1) {
    uz = clamp((clamp(z + uz * len, space.z0, space.z1) - z) / len, -flat, flat);
    ux = Math.sign(toX || 1) * Math.sqrt(flat * flat - uz * uz);
  }
  n.dir = { x: ux, y: rise, z: uz };
}
