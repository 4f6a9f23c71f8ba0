// The last step to a seat and the first one away from it. People's places lead right onto the seat, where a body on its
// feet would stand in it: so it keeps beside a chair, or before a bench, for as long as it is not seated.
import { clamp, sstep } from '../../core/rng';
import { SHOPG } from '../frame';
import { groundL } from '../ground';
import type { PathPoint, PedRecord, SeatSpot } from '../types';
import { PHASES } from './phases';
import { AISLE, ground } from './visitplaces';

/** Metres from the seat's middle to where one stands, and from where on people make for it. */
const STAND = 0.44;
const FROM = 0.95;
/** And to where the last step begins. */
const ASIDE = 0.6;
/** Whoever sits is so near to the middle. */
const ON = 0.3;

/** Moves the body against the place of its person. To be called once a frame, after both have been turned. */
export function keepOffSeat(p: PedRecord) {
  const { o, body, seatAt, sitW, phase } = p;
  if (!seatAt) return;
  const { x, z, up } = seatAt;
  // Feet hang, or stand on the stool's ring.
  if (up) o.position.y = groundL(o.position.x, o.position.z) + up * sstep(0.3, 1, sitW);
  const far = Math.hypot(o.position.x - x, o.position.z - z);
  // Who has left walks past it like anybody else.
  if (far >= FROM && PHASES[phase].seat === 'none') p.seatAt = undefined;
  const off = far < FROM ? STAND * (1 - sstep(0.3, 1, sitW)) * (1 - clamp(far / FROM, 0, 1) ** 2) : 0;
  if (off === 0 && body.position.x === 0 && body.position.z === 0) return;
  const turned = sideOf(seatAt) - o.rotation.y;
  body.position.x = off * Math.sin(turned);
  body.position.z = off * Math.cos(turned);
}

/**
 * The heading from a seat to where one stands before sitting down: before a bench, and on that side of a chair on which
 * the hall's middle lies, for on the other there may be a wall.
 */
function sideOf({ x, z, ry, obj, open = !obj }: SeatSpot): number {
  if (open) return ry;
  const left = ry + Math.PI / 2;
  const middle = (SHOPG.xL + SHOPG.xR) / 2;
  return Math.sin(left) * (middle - x) + Math.cos(left) * (AISLE - z) > 0 ? left : left - Math.PI;
}

/** Where ways to a seat and from it lead by, or people would walk through it. */
export function besideSeat(seat: SeatSpot): PathPoint {
  const side = sideOf(seat);
  return ground(seat.x + ASIDE * Math.sin(side), seat.z + ASIDE * Math.cos(side));
}

export const isOn = ({ x, z }: SeatSpot, { o: { position } }: PedRecord): boolean =>
  Math.hypot(x - position.x, z - position.z) < ON;

/** Does the last step to the seat begin here? */
export const sitsDown = ({ phase, seatAt, o: { position } }: PedRecord): boolean =>
  phase === 'sit' && !!seatAt && Math.hypot(seatAt.x - position.x, seatAt.z - position.z) < FROM;
