// Where customers can sit in the hall: on its own chairs, and on whatever the player has put there.
import { Vector3 } from 'three';
import { yawOf } from '../../player/carry/placing';
import { SHOPG } from '../frame';
import type { Site } from '../site';
import type { SeatSpot } from '../types';

/** By kind of furniture: where people sit on it, sideways and forward of its middle. */
const SIT: Readonly<Record<string, readonly (readonly [x: number, z: number])[]>> = {
  chair: [[0, 0]],
  stool: [[0, 0]],
  armchair: [[0, 0.05]],
  sofa: [
    [-0.36, 0.06],
    [0.36, 0.06],
  ],
  bench: [
    [-0.42, 0.02],
    [0, 0.02],
    [0.42, 0.02],
  ],
};

/** Metres by which its seat is higher than a chair's. */
const HIGHER: Readonly<Record<string, number>> = { stool: 0.3 };

const AT_TABLES = /^(chair|stool)$/;

/** Higher than this, a piece stands on something. */
const ON_FLOOR = 0.2;

const at = new Vector3();

/** Is the place within the hall as it now is, `m` metres from its side walls? */
export const inRoom = (x: number, z: number, m = 0.15): boolean =>
  x > SHOPG.xL + m && x < SHOPG.xR - m && z > 1.45 && z < 7.85;

/** Every seat in the hall at this moment, taken or not. */
export function seatList(site: Site): SeatSpot[] {
  const { world, CHAIRS } = site;
  const { carry, scene } = site.ctx;
  const held = carry.held?.obj;
  const seats: SeatSpot[] = [];
  for (const obj of CHAIRS) {
    const { x, z } = obj.position;
    if (obj.parent !== world || obj === held || !inRoom(x, z)) continue;
    seats.push({ k: obj.uuid, x, z, ry: yawOf(obj), obj });
  }
  for (const { id, type, rec, obj } of carry.movables.values()) {
    if (type !== 'furn' || !Object.hasOwn(SIT, rec.type)) continue;
    if (obj === held || rec.pocket || !hangsUnder(obj, scene)) continue;
    obj.getWorldPosition(at).sub(world.position);
    if (at.y > ON_FLOOR || !inRoom(at.x, at.z)) continue;
    const ry = yawOf(obj);
    const open = !AT_TABLES.test(rec.type);
    const [sin, cos] = [Math.sin(ry), Math.cos(ry)];
    SIT[rec.type].forEach(([ox, oz], n) => {
      const [x, z] = [at.x + ox * cos + oz * sin, at.z - ox * sin + oz * cos];
      seats.push({ k: `f${id}:${n}`, x, z, ry, obj, open, up: HIGHER[rec.type] });
    });
  }
  return seats;
}

export const seatFree = (site: Site): SeatSpot[] =>
  seatList(site).filter((seat) => !site.seatBusy.has(seat.k));

function hangsUnder(obj: SeatSpot['obj'], root: SeatSpot['obj']): boolean {
  let up = obj ?? null;
  while (up && up !== root) up = up.parent;
  return up === root;
}
