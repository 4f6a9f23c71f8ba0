// Away from an attacker.
import { clamp } from '../../core/rng';
import { R } from '../frame';
import type { PedRecord } from '../types';
import type { Walkways } from '../ways/walkways';
import type { createActs } from './acts';
import type { VisitEnds } from './visitends';
import { ground, indoors } from './visitplaces';

/** Metres that somebody runs. */
const RUN = { from: 8, to: 34 };

export function createFlight(
  { NAV, nearEnd, navGo }: Walkways,
  { walkOut, leaveSeat }: VisitEnds,
  { parkLeave }: ReturnType<typeof createActs>,
) {
  /** False when there is nowhere to run to. */
  return function pedFlee(p: PedRecord, fx: number, fz: number): boolean {
    const { x, z } = p.o.position;
    if (p.phase === 'leave') {
      if (p.path.length) return true;
      if (indoors(x, z)) {
        walkOut(p);
        return true;
      }
    }
    if (p.phase === 'pleave') {
      // The park's only way out is its gate. Whoever was knocked down joins the way there where they got up.
      if (!p.path.length) {
        parkLeave(p);
        while (p.path.length > 1 && far(p.path[1], x, z) < far(p.path[0], x, z)) p.path.shift();
      }
      return true;
    }
    // A visit that was interrupted on the pavement is over, and so is whatever they had set out for since.
    p.cust = undefined;
    leaveSeat(p);
    p.smoke = p.boarded = false;
    p.tw = 0;
    p.node = nearEnd(x, z);
    p.phase = 'walk';
    p.wait = 0;
    let refuge = -1;
    let best = Number.NEGATIVE_INFINITY;
    NAV.n.forEach((node, i) => {
      const d = far(node, x, z);
      if (d < RUN.from || d > RUN.to) return;
      const score = far(node, fx, fz) - 0.35 * d + 3 * R();
      if (score <= best) return;
      best = score;
      refuge = i;
    });
    const near = NAV.n[p.node];
    const found = refuge >= 0 && navGo(p, refuge);
    if (!found) p.path = [];
    // Routes begin beyond the nearest node: who doesn't stand on the first link gets there by way of the node.
    if (!p.path.length || offLine(p.o.position, near, p.path[0])) p.path.unshift(ground(near.x, near.z));
    return found;
  };
}

interface Point {
  x: number;
  z: number;
}

const far = (p: Point, x: number, z: number): number => Math.hypot(p.x - x, p.z - z);

/** More than a pavement's half width beside the line from a to b? */
function offLine(p: Point, a: Point, b: Point): boolean {
  const [dx, dz] = [b.x - a.x, b.z - a.z];
  const along = clamp(((p.x - a.x) * dx + (p.z - a.z) * dz) / (dx * dx + dz * dz || 1), 0, 1);
  return Math.hypot(a.x + dx * along - p.x, a.z + dz * along - p.z) > 2;
}
