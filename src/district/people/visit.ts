// A customer's visit, from the door to the pavement: what comes next when somebody has done what they came to a place for.
import { atMidnight } from '../../core/clock';
import { clamp } from '../../core/rng';
import { R } from '../frame';
import { seatFree } from '../hall/seats';
import type { Site } from '../site';
import type { PedRecord, SeatSpot } from '../types';
import type { Walkways } from '../ways/walkways';
import type { Bubble } from './bubbles';
import type { GoPark } from './parkvisits';
import { pick } from './personalities';
import type { PedPhase } from './phases';
import { restTime } from './service';
import { besideSeat } from './sitdown';
import type { VisitEnds } from './visitends';
import {
  AISLE,
  ground,
  inAisle,
  indoors,
  keptOff,
  MENU_SPOTS,
  PAVEMENT_Z,
  QUEUE,
  qIndex,
  wayIn,
} from './visitplaces';

const MOST_CUSTOMERS = 9;
/** Seconds: in the queue before somebody gives up, and at a table before somebody fetches the order themselves. */
const PATIENCE = 60;
const WAITER = 45;

interface VisitContext {
  site: Site;
  ways: Walkways;
  ends: VisitEnds;
  bubble: Bubble;
  goPark: GoPark;
}

type VisitPhase = Extract<
  PedPhase,
  'enter' | 'menu' | 'queue' | 'order' | 'play' | 'playing' | 'sit' | 'chill' | 'leave'
>;

export function createVisits({ site, ways, ends, bubble, goPark }: VisitContext) {
  const { ctx, peds, seatBusy } = site;
  const { custLeave, goPlay, goRound } = ends;

  /** For whoever strolls along the shop's pavement: one chance to enter each time they pass the door. */
  function passDoor(p: PedRecord) {
    const { x, z } = p.o.position;
    if (Math.abs(z - PAVEMENT_Z) >= 1.2) return;
    if (Math.abs(x) > 4) p.rolled = false;
    if (Math.abs(x) >= 1.2 || p.rolled) return;
    p.rolled = true;
    const sent = p.toShop;
    p.toShop = false;
    // Nobody waits before a closed door, or for somebody to leave a full shop.
    if (sent) p.hadEnough = true;
    const { sales } = ctx;
    // Whoever was sent while the shop was open may come to a closed door, or when its day is over.
    if (!sales || ctx.state().open === false || atMidnight() || customers() >= MOST_CUSTOMERS) return;
    if (!sent && R() >= sales.enterChance()) return;
    p.cust = sales.newCustomer();
    p.phase = 'enter';
    p.path = wayIn();
    p.wait = 0;
  }

  function customers(): number {
    let n = 0;
    for (const p of peds) if (p.cust) n++;
    return n;
  }

  /** For whoever stands in the queue. */
  function waitTick(p: PedRecord, dt: number) {
    if (p.served) return;
    p.patience = (p.patience ?? PATIENCE) - dt;
    if (p.patience > 0) return;
    bubble(p, '😤 Za długo czekam!');
    custLeave(p, 'kolejka');
  }

  const next: Record<VisitPhase, (p: PedRecord) => void> = {
    enter(p) {
      p.phase = 'menu';
      let n = 0;
      for (const q of peds) if (q.phase === 'menu') n++;
      goRound(p, ground(...MENU_SPOTS[n % MENU_SPOTS.length]));
      p.read = true;
    },

    menu(p) {
      if (p.read) {
        p.read = false;
        p.wait = 2 + 3 * R();
        p.face = Math.PI;
      } else choose(p);
    },

    queue(p) {
      p.phase = 'order';
      p.patience = PATIENCE;
    },

    order(p) {
      if (p.served) {
        p.served = false;
        p.order = undefined;
        if (plays(p)) return;
        const seat = freeSeat();
        if (p.who?.box) custLeave(p, 'koniec');
        else if (seat) sitDown(p, seat);
        else custLeave(p, 'brak miejsc');
        return;
      }
      // Asked every frame: the queue moves up.
      const k = qIndex(peds, p);
      if (k >= QUEUE.length) return;
      const [x, z] = QUEUE[k];
      const near = keptOff(site, x, z) ? 0.8 : 0.3;
      if (Math.hypot(x - p.o.position.x, z - p.o.position.z) > near) p.path = [ground(x, z)];
    },

    play(p) {
      p.phase = 'playing';
      p.face = (p.game?.ry ?? 0) + Math.PI;
      p.wait = (p.game && ctx.games?.start(p, p.game)) ?? 0.1;
    },

    playing(p) {
      const result = p.game && ctx.games?.end(p, p.game);
      p.game = undefined;
      if (result?.bubble) bubble(p, result.bubble, 4);
      const seat = p.noBuy || p.who?.box ? undefined : freeSeat();
      if (seat && R() < 0.6) sitDown(p, seat);
      else custLeave(p, 'koniec');
    },

    sit(p) {
      p.phase = 'chill';
      p.wait = restTime();
    },

    chill(p) {
      if (p.waitWaiter) {
        p.waitWaiter = false;
        ctx.staff?.cancelTable(p);
        ends.leaveSeat(p);
        if (p.order) joinQueue(p, true);
        else custLeave(p, 'koniec');
      } else if (ctx.staff?.waiterOn()) orderAtTable(p);
      else {
        ends.leaveSeat(p);
        const again = p.cust && ctx.sales?.afterChill(p.cust);
        if (!again) {
          custLeave(p, 'koniec');
          return;
        }
        if (again.bubble) bubble(p, again.bubble);
        p.phase = 'menu';
        p.read = false;
        goRound(p, ground(p.o.position.x, AISLE), ground(...MENU_SPOTS[0]));
      }
    },

    leave(p) {
      const { x, z } = p.o.position;
      if (indoors(x, z)) {
        // Somebody knocked them off their way.
        ends.walkOut(p);
        return;
      }
      const bought = Number(p.cust?.buys) > 0;
      p.cust = undefined;
      if (bought && R() < 0.4 && goPark(p, true)) return;
      p.phase = 'walk';
      p.rolled = true;
      ways.navWander(p);
    },
  };

  /** Before the menu board. */
  function choose(p: PedRecord) {
    const decision = p.cust && ctx.sales?.decide(p.cust);
    if (decision?.bubble) bubble(p, decision.bubble);
    if (decision?.order) {
      p.order = decision.order;
      joinQueue(p);
    } else if (plays(p)) p.noBuy = true;
    else custLeave(p, decision?.why ?? 'nic');
  }

  /** Two who join within the same tick of the clock must not both be first. */
  let lastJoined = 0;

  function joinQueue(p: PedRecord, fromTable = false) {
    lastJoined = Math.max(performance.now(), lastJoined + 0.01);
    p.phase = 'queue';
    p.qT = lastJoined;
    const place = ground(...QUEUE[clamp(qIndex(peds, p), 0, QUEUE.length - 1)]);
    if (fromTable) goRound(p, ground(p.o.position.x, AISLE), place);
    else goRound(p, place);
  }

  const plays = (p: PedRecord): boolean => Math.random() < (ctx.games?.chance(p.cust) ?? 0) && goPlay(p);

  function freeSeat(): SeatSpot | undefined {
    const free = seatFree(site);
    return free.length ? pick(free) : undefined;
  }

  /** From the counter by way of the aisle. */
  function sitDown(p: PedRecord, seat: SeatSpot) {
    seatBusy.add(seat.k);
    p.seat = seat.k;
    p.seatAt = seat;
    p.phase = 'sit';
    const aisle = p.o.position.z > AISLE ? [] : [ground(seat.x, inAisle(seat.z - 0.9))];
    goRound(p, ...aisle, besideSeat(seat), ground(seat.x, seat.z));
  }

  function orderAtTable(p: PedRecord) {
    const again = p.cust && ctx.sales?.afterChill(p.cust);
    if (!p.cust || !again) {
      custLeave(p, 'koniec');
      return;
    }
    const decision = ctx.sales?.decide(p.cust);
    if (!decision?.order) {
      if (decision?.bubble) bubble(p, decision.bubble);
      custLeave(p, decision?.why ?? 'nic');
      return;
    }
    // A raised hand takes the place of the sign that the line begins with.
    bubble(p, `🙋 ${(decision.bubble ?? '').replace(/^\S+\s/, '')}`);
    p.order = decision.order;
    p.waitWaiter = true;
    p.wait = WAITER;
    ctx.staff?.tableOrder(p);
  }

  return { passDoor, waitTick, next };
}
