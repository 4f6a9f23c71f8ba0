// The way to a bench by the fountain.
import { R } from '../frame';
import { PARK } from '../layout';
import type { Site } from '../site';
import type { PathPoint, PedRecord, SeatSpot } from '../types';
import type { Walkways } from '../ways/walkways';
import { ground } from './visitplaces';

/** Less daylight than this, and nobody sits down in the park. */
const DAY = 0.25;

/** Sends somebody to a free bench; a `buyer` smokes there what was bought. False when nothing comes of it. */
export type GoPark = (p: PedRecord, buyer?: boolean) => boolean;

export function createParkVisits({ tod, PSEATS, seatBusy }: Site, { NAV_PARK, navGo }: Walkways): GoPark {
  return (p, buyer = false) => {
    if (tod.dayF < DAY || p.who?.box) return false;
    const free = PSEATS.filter((seat) => !seatBusy.has(seat.k));
    if (!free.length || !navGo(p, NAV_PARK)) return false;
    const seat = free[Math.floor(R() * free.length)];
    seatBusy.add(seat.k);
    p.seat = seat.k;
    p.seatAt = seat;
    p.phase = 'park';
    p.smoke = buyer;
    p.stop = 0;
    p.convo = undefined;
    p.convoGo = 0;
    p.path.push(ground(PARK.gx + 0.8 * (R() - 0.5), PARK.z0 + 0.8), ...parkWay(seat), ground(seat.x, seat.z));
    return true;
  };
}

/** Around the fountain, from the gate's side to just before the seat. */
export function parkWay({ x, z, ry }: SeatSpot): PathPoint[] {
  const side = x >= PARK.gx ? 1 : -1;
  const way = [ground(PARK.gx + 3 * side, PARK.cz - 3.2)];
  // Between the fountain and the bench beside it
  if (z > PARK.cz + 1)
    way.push(ground(PARK.gx + 3 * side, PARK.cz), ground(PARK.gx + 2.6 * side, PARK.cz + 2.7));
  way.push(ground(x + 0.75 * Math.sin(ry), z + 0.75 * Math.cos(ry)));
  return way;
}
