// How workers get from the street through the hall and behind the counter to the grow room. Between these points they go
// round what is in their way.
import { type Object3D, Vector3 } from 'three';
import { DOOR_X, ROOM } from '../../core/layout';
import type { Random } from '../../core/rng';
import type { StaffRole } from '../../core/sections';
import { OFF, SHOPG } from '../../district/frame';
import type { FloorPoint, Stand } from './worker';

/** The grow room's walking aisle. */
const AISLE_Z = 2.35;
/** Whoever goes deeper into the grow room takes a lane at its side, and then the one before the tents. */
const DEEP = -1.4;
const LANE_X = 3.2;
const TENTS_Z = -2.1;
/** Points closer together are one. */
const SAME = 0.05;

/** A point of the district's frame. */
export const local = (x: number, z: number): FloorPoint => ({ x: x + OFF.x, z: z + OFF.z });

/** Where everybody waits who has nothing to do. */
export const POST: Readonly<Record<StaffRole, Stand>> = {
  kasjer: { go: local(SHOPG.regX, 0.22), face: 0 },
  ogrodnik: { go: { x: -1, z: 2.55 }, face: Math.PI },
  magazynier: { go: local(-0.5, -0.95), face: 0 },
  // Not where customers read the menu.
  kelner: { go: local(-2.1, 2.3), face: 0.8 * Math.PI },
};

/** Where to stand, in the storage rack's frame. */
const BEFORE_RACK = [-0.15, 0, 0.65] as const;

/** Before the storage rack, which the player may have carried elsewhere. */
export function rackStand(rack: Object3D): Stand {
  rack.updateWorldMatrix(true, false);
  const { x, z } = rack.localToWorld(new Vector3(...BEFORE_RACK));
  return { go: { x, z }, face: rack.rotation.y - Math.PI };
}

export const distance = (a: FloorPoint, b: FloorPoint) => Math.hypot(a.x - b.x, a.z - b.z);

/** On the pavement, to the left or the right of the shop. */
export function streetSpot(random: Random): FloorPoint {
  const side = random() < 0.5 ? -1 : 1;
  return local(side * (7 + 3 * random()), 9.5);
}

/** The last anchor that is passed on the way from the street into an area. */
const LAST = { street: -1, sala: 1, behind: 3, grow: 6 };

function areaOf(p: FloorPoint): keyof typeof LAST {
  // The yard, too, is reached through the grow room.
  if (p.z < ROOM.d / 2) return 'grow';
  const z = p.z - OFF.z;
  if (z >= 7.95) return 'street';
  return z >= 0.6 ? 'sala' : 'behind';
}

/** Between the hall's left wall and the counter. */
function passX(): number {
  const { xL, ladaR, ladaW } = SHOPG;
  const counter = ladaR - ladaW;
  return Math.min(counter - 0.42, Math.max(xL + 0.5, (xL + counter) / 2));
}

/** Made anew for each route: counters are swapped and the hall grows. */
function anchors(): FloorPoint[] {
  const x = passX();
  return [
    local(0, 9.4),
    local(0, 7.3),
    local(x, 2),
    local(x, 0.15),
    local(DOOR_X, -1.2),
    { x: DOOR_X, z: 3.35 },
    { x: DOOR_X, z: AISLE_Z },
  ];
}

/** From the grow room's aisle to a point in it. */
function fromAisle(to: FloorPoint): FloorPoint[] {
  if (to.z > DEEP) return [{ x: to.x, z: AISLE_Z }, to];
  const lane = to.x < 0 ? -LANE_X : LANE_X;
  return [{ x: lane, z: AISLE_Z }, { x: lane, z: TENTS_Z }, { x: to.x, z: TENTS_Z }, to];
}

/** From a point in the grow room to its aisle; the point itself is left out. */
const toAisle = (from: FloorPoint) => fromAisle(from).slice(0, -1).reverse();

/** The points to walk to, one after the other. */
export function route(from: FloorPoint, to: FloorPoint): FloorPoint[] {
  const a = areaOf(from);
  const b = areaOf(to);
  if (a === b) {
    if (a !== 'grow') return [to];
    const way = [...toAisle(from), { x: DOOR_X, z: AISLE_Z }, ...fromAisle(to)];
    return way.filter((p, i) => !i || distance(p, way[i - 1]) > SAME);
  }
  const inwards = LAST[b] > LAST[a];
  const between = inwards
    ? anchors().slice(LAST[a] + 1, LAST[b] + 1)
    : anchors()
        .slice(LAST[b] + 1, LAST[a] + 1)
        .reverse();
  return [...(a === 'grow' ? toAisle(from) : []), ...between, ...(b === 'grow' ? fromAisle(to) : [to])];
}
