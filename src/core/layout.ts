/**
 * The grow room's fixed geometry.
 *
 * Frame: metres, y up, the room centred on the origin; the back wall at z = −4, the front wall with the door to
 * the shop hall at z = +4. The district has a frame of its own, placed at `OFF`.
 */

import { POTS } from './items';
import { round, type Vec3 } from './rng';

/** Width (x), depth (z) and wall height. */
export const ROOM = { w: 10, d: 8, h: 2.7 };
/** Is the point between the grow room's walls, seen from above, or at most `margin` metres behind their faces? */
export const inGrow = ({ x, z }: { x: number; z: number }, margin = 0) =>
  Math.abs(x) < ROOM.w / 2 + margin && Math.abs(z) < ROOM.d / 2 + margin;
/** The margin for things: with it the walls and what hangs on them belong to the room, and nothing on their other side. */
export const WALL = 0.15;
/** Outer size of a grow tent. */
export const TENT = { w: 1.2, d: 1.2, h: 2.0 };
/** Door to the shop hall, in the front wall. */
export const DOOR_X = 1.4;
export const DOOR_W = 0.95;
/** Back door to the yard, in the back wall. */
export const BACK_X = 2.45;
/** Centres of the three places where a tent can stand. */
export const TENT_X = [-3.6, -1.2, 1.2] as const;
export const TENT_Z = -3.15;
/** What a tent takes up at the place of a zone, cloth and all. */
export function tentFloor(zone: number) {
  const x = TENT_X[zone - 1];
  const half = TENT.w / 2 + 0.02;
  return { x0: x - half, x1: x + half, z0: TENT_Z - half, z1: TENT_Z + half };
}
/** Where the district's frame lies in the room's. */
export const OFF = { x: 0, y: 0, z: 6.12 };

export interface ZoneLayout {
  /** Index into the state's `zones`. */
  id: number;
  name: string;
  /** Always false: whether a place has its tent is the state's zone gadget `tent`. */
  tent: boolean;
  /** Where a lamp can hang, at floor height. */
  lampSlots: Vec3[];
}

export interface SpotLayout {
  /** Index into the state's `spots`. */
  id: number;
  zone: number;
  pos: Vec3;
  /** Index of the zone's lamp slot that serves the pot. */
  lamp: number;
  /** M1.1 to M3.4. */
  label: string;
}

export interface RoomLayout {
  zones: ZoneLayout[];
  spots: SpotLayout[];
}

/** Pots stand this far off their place's centre, in x and in z. */
const POT_OFF = 0.3;
/** Back left, back right, front left, front right, seen from the room. */
const CORNERS = [
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
];

/** The zones and pot places; a new copy on every call. */
export function layout(): RoomLayout {
  const zones: ZoneLayout[] = [{ id: 0, name: 'Pokój', tent: false, lampSlots: [] }];
  const spots: SpotLayout[] = [];
  TENT_X.forEach((x, i) => {
    const zone = i + 1;
    zones.push({ id: zone, name: `Miejsce ${zone}`, tent: false, lampSlots: [{ x, y: 0, z: TENT_Z }] });
    CORNERS.forEach(([cx, cz], k) => {
      // Rounding keeps 0.9 from becoming 0.8999….
      const pos = { x: round(x + cx * POT_OFF, 2), y: 0, z: round(TENT_Z + cz * POT_OFF, 2) };
      spots.push({ id: spots.length, zone, pos, lamp: 0, label: `M${zone}.${k + 1}` });
    });
  });
  return { zones, spots };
}

/** The layout for code that only reads it. */
export const LAYOUT: Readonly<RoomLayout> = layout();

/** Height of the soil surface above the floor for a key of `POTS`; without a pot that of the 11-litre one. */
export function soilHeight(pot: string | null): number {
  return 0.24 * Math.cbrt((pot ? POTS[pot].L : 11) / 11);
}
