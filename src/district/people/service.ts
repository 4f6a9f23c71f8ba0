// Sales in the hall: at the register, by the player or a cashier, and at the tables, by a waiter.
import { R } from '../frame';
import type { Site } from '../site';
import type { PedRecord } from '../types';
import type { Bubble } from './bubbles';
import type { VisitEnds } from './visitends';
import { keptOff, QUEUE, queues } from './visitplaces';

/**
 * Metres from the first place in the queue within which somebody stands at the register; the second when the player stands
 * on that place.
 */
const AT_REGISTER = { usually: 0.6, crowded: 0.85 };

/** Seconds that somebody rests in the hall. */
export const restTime = (): number => 14 + 14 * R();

export function createService(site: Site, bubble: Bubble, { custLeave }: VisitEnds) {
  const { ctx, peds } = site;

  /** Who is to be served next, if anybody stands at the register. */
  function waiting(): PedRecord | null {
    const [x, z] = QUEUE[0];
    const reach = keptOff(site, x, z) ? AT_REGISTER.crowded : AT_REGISTER.usually;
    let first: PedRecord | null = null;
    for (const p of peds) {
      if (p.phase !== 'order' || p.served) continue;
      if (Math.hypot(p.o.position.x - x, p.o.position.z - z) >= reach) continue;
      if (!first || (p.qT ?? 0) < (first.qT ?? 0)) first = p;
    }
    return first;
  }

  /** What the player's key at the register does. */
  function serve() {
    if (!serveAuto()) ctx.toast('Nikt nie czeka przy kasie.', false);
  }

  /** Serves whoever waits, and answers who that was, whether or not anything was sold. */
  function serveAuto(): PedRecord | null {
    const p = waiting();
    if (!p) return null;
    const result = ctx.sales?.serve(p.cust, p.order);
    if (result?.bubble) bubble(p, result.bubble);
    if (result?.ok) {
      p.served = true;
      p.wait = 1.6;
      if (p.anim?.play('PickUp_Table', { once: true, fade: 0.25 })) p.oneShot = 1.5;
    } else if (result?.leave) custLeave(p, 'brak towaru');
    return p;
  }

  /** A waiter brings what was ordered at a table. */
  function tableServe(p: PedRecord): boolean {
    if (!p.waitWaiter || !p.cust || !p.order) return false;
    p.waitWaiter = false;
    const result = ctx.sales?.serve(p.cust, p.order);
    if (result?.bubble) bubble(p, result.bubble);
    p.order = undefined;
    if (!result?.ok) {
      custLeave(p, 'brak towaru');
      return false;
    }
    p.wait = restTime();
    return true;
  }

  const queueLen = (): number => peds.reduce((n, p) => n + Number(queues(p)), 0);

  return { waiting, serve, serveAuto, tableServe, queueLen };
}
