// The last step to a seat and the first one away from it. People's places lead right onto the seat, where a body on its
// feet would stand in it: so it keeps beside a chair, or before a bench, for as long as it is not seated.
import { clamp, sstep } from '../../core/rng';
import { groundL } from '../ground';
import type { PedPhase, PedRecord } from '../types';
import { sitPh } from './acts';

/** Metres from the seat's middle to where one stands, and from where on people make for it. */
const STAND = 0.44;
const FROM = 0.95;

/** Moves the body against the place of its person. To be called once a frame, after both have been turned. */
export function keepOffSeat(p: PedRecord) {
  const { o, body, seatAt, sitW, phase } = p;
  if (!seatAt) return;
  const { x, z, ry, obj, up, open = !obj } = seatAt;
  // Feet hang, or stand on the stool's ring.
  if (up) o.position.y = groundL(o.position.x, o.position.z) + up * sstep(0.3, 1, sitW);
  const far = Math.hypot(o.position.x - x, o.position.z - z);
  // Who has left walks past it like anybody else.
  if (far >= FROM && !wantsSeat(phase)) p.seatAt = undefined;
  const off = far < FROM ? STAND * (1 - sstep(0.3, 1, sitW)) * (1 - clamp(far / FROM, 0, 1) ** 2) : 0;
  if (off === 0 && body.position.x === 0 && body.position.z === 0) return;
  // A chair is entered from the aisle's side.
  const way = open ? ry : Math.sin(ry) < 0 ? ry - Math.PI / 2 : ry + Math.PI / 2;
  const turned = way - o.rotation.y;
  body.position.x = off * Math.sin(turned);
  body.position.z = off * Math.cos(turned);
}

/** On the way to a seat, or on it. */
const wantsSeat = (phase: PedPhase): boolean => sitPh(phase) || phase === 'park';
