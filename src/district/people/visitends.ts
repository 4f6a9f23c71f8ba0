// Every way a visit ends, and what is given back then: the machine, the seat, the order.
import { dropThing } from '../figures/held';
import { inR } from '../frame';
import { inRoom } from '../hall/seats';
import { PARK } from '../layout';
import type { Site } from '../site';
import type { PathPoint, PedRecord } from '../types';
import { createHallWays } from '../ways/hallways';
import type { Walkways } from '../ways/walkways';
import type { createActs } from './acts';
import { hush } from './bubbles';
import { PHASES } from './phases';
import { besideSeat, isOn } from './sitdown';
import { ground, inAisle, wayOut } from './visitplaces';

interface VisitEndsContext {
  site: Site;
  ways: Walkways;
  acts: ReturnType<typeof createActs>;
}

export type VisitEnds = ReturnType<typeof createVisitEnds>;

export function createVisitEnds({ site, ways, acts }: VisitEndsContext) {
  const { ctx, peds, seatBusy } = site;
  const hall = createHallWays(site);

  /** Round the furniture from place to place; from a seat first to its side. */
  function goRound(p: PedRecord, ...places: PathPoint[]) {
    const { seatAt } = p;
    if (seatAt && isOn(seatAt, p)) places.unshift(besideSeat(seatAt));
    hall.goRound(p, ...places);
  }

  /** A customer leaves, and the shop hears why. */
  function custLeave(p: PedRecord, why: string) {
    giveBack(p);
    if (p.cust) ctx.sales?.leave(p.cust, why);
    walkOut(p);
  }

  /** Nothing of a visit that was cut short may be left for the next one. */
  function giveBack(p: PedRecord) {
    gameFree(p);
    leaveSeat(p);
    p.order = undefined;
    p.served = p.noBuy = p.waitWaiter = p.read = false;
  }

  function gameFree(p: PedRecord) {
    if (p.game) ctx.games?.release(p, p.game);
    p.game = undefined;
  }

  function leaveSeat(p: PedRecord) {
    if (p.seat) seatBusy.delete(p.seat);
    p.seat = null;
  }

  function walkOut(p: PedRecord) {
    // Whoever is already leaving goes on.
    if (p.phase !== 'leave' || !p.path.length) goRound(p, ...wayOut(p.o.position));
    p.phase = 'leave';
    // Whoever was seated or served would else wait on, and then count as having left.
    p.wait = 0;
    p.node = ways.NAV_SHOP;
    p.prev = -1;
  }

  /** Claims a machine and sends the customer to it. */
  function goPlay(p: PedRecord): boolean {
    const spot = ctx.games?.claim(p, inRoom);
    if (!spot) return false;
    p.game = spot;
    p.phase = 'play';
    goRound(p, ground(spot.x, inAisle(spot.z)), ground(spot.x, spot.z));
    return true;
  }

  /** Everybody out at once; nobody is asked for an opinion. */
  function dismissCustomers() {
    for (const p of peds) {
      if (!p.cust && !PHASES[p.phase].inShop) continue;
      giveBack(p);
      p.cust = undefined;
      hush(p);
      walkOut(p);
    }
  }

  /** Frees somebody who was attacked from whatever they were doing. */
  function pedRelease(p: PedRecord, why = 'atak') {
    if (p.cust) custLeave(p, why);
    else {
      if (p.phase === 'park' || p.phase === 'psit') leaveBench(p);
      giveBack(p);
    }
    dropThing(p);
    p.toShop = false;
    p.hadEnough = true;
    p.stop = 0;
    p.convo = undefined;
    p.convoGo = 0;
    p.sitW = 0;
    hush(p);
  }

  /** Somebody else may take the seat now, so they can't stay on it or go on to it. */
  function leaveBench(p: PedRecord) {
    const { x, z } = p.o.position;
    p.wait = 0;
    if (inR([PARK.x0, PARK.x1, PARK.z0, PARK.z1], x, z)) {
      acts.parkLeave(p);
      return;
    }
    p.phase = 'walk';
    p.smoke = false;
    p.node = ways.nearEnd(x, z);
    p.prev = -1;
    const { x: toX, z: toZ } = ways.NAV.n[p.node];
    p.path = [ground(toX, toZ)];
  }

  return { goRound, custLeave, leaveSeat, walkOut, goPlay, dismissCustomers, pedRelease };
}
