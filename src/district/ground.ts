// How high the ground lies, where the hall is, and what blocks walking, for whoever moves through the city.
import type { Vector3 } from 'three';
import type { Collider } from '../player/types';
import { CURB, inR, OFF, SHOPG } from './frame';
import { LX, METRO, offTramCorner, PARK, TUNNELS, tunLocal, WALKS } from './layout';
import type { Site } from './site';
import type { Rect } from './types';

const RAISED: readonly Rect[] = [...WALKS, [PARK.x0, PARK.x1, PARK.z0, PARK.z1]];

/** The metro's stairs fall by so much over the length of their opening. */
const STAIRS = { drop: 2.7, length: 3.1 };

/** Height of the ground at a point of the district's frame. */
export function groundL(x: number, z: number): number {
  if (x > METRO[0] && x < 11.7 && z > 18.3 && z < 19.9) {
    return CURB - Math.min(STAIRS.drop, ((x - METRO[0]) / STAIRS.length) * STAIRS.drop);
  }
  for (const rect of RAISED) if (inR(rect, x, z)) return offTramCorner(x, z) ? 0 : CURB;
  if (x < LX.W + 0.5 || z > TUNNELS.NE.z - 0.5) return inTunnel(x, z);
  return 0;
}

/** The same at a point of the world. */
export const groundY = (x: number, z: number) => groundL(x - OFF.x, z - OFF.z);

type FloorPoint = Pick<Vector3, 'x' | 'z'>;

/** Within the first steps a point counts as outside the tunnel, but its walks begin at the mouth. */
const MOUTH = 0.6;

function inTunnel(x: number, z: number) {
  const west = x > LX.W - MOUTH && x < LX.W + 0.5;
  const north = z < TUNNELS.NE.z + MOUTH && z > TUNNELS.NE.z - 0.5;
  const at = tunLocal(west ? LX.W - MOUTH : x, north ? TUNNELS.NE.z + MOUTH : z);
  return at && (at.o < at.T.road[0] || at.o > at.T.road[1]) ? CURB : 0;
}

// Points of the world

/** From here on outwards lie the rooms that were bought: they reach back past the counter, to the wall behind it. */
export const BESIDE_COUNTER = 2.7;

/** Is it in the shop's hall? */
export function inSala(p: FloorPoint): boolean {
  const x = p.x - OFF.x;
  const z = p.z - OFF.z;
  return x > SHOPG.xL && x < SHOPG.xR && z > (Math.abs(x) > BESIDE_COUNTER ? -1.9 : 1.6) && z < 7.95;
}

/** The same for the whole shop, the barista's side included; in the district's frame. */
export const inShopL = (x: number, z: number) => x > SHOPG.xL && x < SHOPG.xR && z > -1.9 && z < 7.9;
export const inShop = (p: FloorPoint) => inShopL(p.x - OFF.x, p.z - OFF.z);

/** Is it in a part of the shop's building that does not belong to the hall yet? */
export function hiddenAt(p: FloorPoint): boolean {
  const x = p.x - OFF.x;
  const z = p.z - OFF.z;
  if (z <= -1.95 || z >= 7.95 || Math.abs(x) >= 6.05) return false;
  return x < SHOPG.xL + 0.1 || x > SHOPG.xR - 0.1;
}

/** Does it lie on the counter? */
export function onLada(p: Vector3): boolean {
  const x = p.x - OFF.x;
  const z = p.z - OFF.z;
  const along = x > SHOPG.ladaR - SHOPG.ladaW - 0.05 && x < SHOPG.ladaR + 0.05;
  return along && Math.abs(z - SHOPG.ladaZ) < 0.45 && p.y > 0.9 && p.y < 1.6;
}

/**
 * The city's obstacles in world coordinates. The list stays the same object until something changed: others join it
 * with their own and look only whether it is a new one.
 */
export function worldColliders(site: Site): () => Collider[] {
  let list: Collider[] | undefined;
  let version = -1;
  return () => {
    if (!list || version !== site.colVer || list.length !== site.colliders.length) {
      version = site.colVer;
      list = site.colliders.map((c) => ({
        ...c,
        x0: c.x0 + OFF.x,
        x1: c.x1 + OFF.x,
        z0: c.z0 + OFF.z,
        z1: c.z1 + OFF.z,
      }));
    }
    return list;
  };
}
