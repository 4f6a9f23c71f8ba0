// Where customers can sit in the hall: on its own chairs, and on whatever the player has put there.
import { Vector3 } from 'three';
import { yawOf } from '../../player/carry/placing';
import type { Seat } from '../../room/furniture';
import { SHOPG } from '../frame';
import { BESIDE_COUNTER } from '../ground';
import type { Site } from '../site';
import type { SeatSpot } from '../types';

/** Higher than this, a piece stands on something. */
const ON_FLOOR = 0.2;

const at = new Vector3();

/** Is the place within the hall as it now is, `m` metres from its walls? */
export const inRoom = (x: number, z: number, m = 0.15): boolean =>
  x > SHOPG.xL + m && x < SHOPG.xR - m && z > (Math.abs(x) > BESIDE_COUNTER ? m - 1.9 : 1.45) && z < 7.85;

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
    const places: Seat[] | undefined = obj.userData.seats;
    if (type !== 'furn' || !places || obj === held || rec.pocket || !hangsUnder(obj, scene)) continue;
    obj.getWorldPosition(at).sub(world.position);
    if (at.y > ON_FLOOR || !inRoom(at.x, at.z)) continue;
    const ry = yawOf(obj);
    const [sin, cos] = [Math.sin(ry), Math.cos(ry)];
    places.forEach(({ x: ox, z: oz, open = false, up }, n) => {
      const [x, z] = [at.x + ox * cos + oz * sin, at.z - ox * sin + oz * cos];
      seats.push({ k: `f${id}:${n}`, x, z, ry, obj, open, up });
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
