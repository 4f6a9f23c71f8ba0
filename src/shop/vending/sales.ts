// Customers who buy from the machines, and the employee who fills them up.
import { Vector3 } from 'three';
import { weighted } from '../../core/chance';
import type { Random } from '../../core/rng';
import type { GameState } from '../../core/types';
import type { OrderExtra } from '../../district/hooks';
import { yawOf } from '../../player/carry/placing';
import { BUY_P, DRINK_IDS, DRINKS, LIKES } from '../../player/goods/machines';
import type { Furniture, Movable } from '../../player/types';
import type { createFlights } from './flights';
import { capacityOf, countOf, laneFor, lanesOf, takeFrom } from './lanes';

/** Of kinds of customers that the tables lack. */
const BUY = 0.35;
const LIKE = 'turysta';
/** zł for goods that the catalogue lacks. */
const PRICE = 5;
/** The stock-keeper leaves a machine alone that is fuller than this. */
const FULL = 0.75;
const LOAD_MS = 110;
const SHOULDER = 1;
const STAND = 0.85;

interface Context {
  G: () => GameState;
  random: Random;
  /** Machines in the hall that nobody carries. */
  inHall: () => Furniture[];
  inWorld: (m: Movable) => boolean;
  flights: ReturnType<typeof createFlights>;
  markDirty: () => void;
}

/** What the catalogue suggests. */
export const suggested = (id: string) => (Object.hasOwn(DRINKS, id) ? DRINKS[id].sell : PRICE);

export function createVendingSales({ G, random, inHall, inWorld, flights, markDirty }: Context) {
  const priceOf = (id: string) => G().drinkPrice?.[id] ?? suggested(id);

  function shownIds(): string[] {
    const ids = new Set<string>();
    for (const m of inHall()) for (const { id, n } of lanesOf(m.rec)) if (id && n > 0) ids.add(id);
    return [...ids];
  }

  return {
    priceOf,
    shownIds,

    /** What a customer with so many zł left takes along. Nothing is reserved. */
    pick(type: string, left: number): OrderExtra | null {
      const ids = shownIds();
      if (!ids.length || random() > (BUY_P[type] ?? BUY)) return null;
      const likes = LIKES[type] ?? LIKES[LIKE];
      const affordable = ids.filter((id) => priceOf(id) <= left);
      const id = weighted(random, affordable, (one) => likes[one] ?? 1);
      if (!id) return null;
      const price = priceOf(id);
      if (price > suggested(id) * (0.85 + 0.75 * random())) return null;
      return { kind: 'drink', id, name: DRINKS[id]?.name ?? id, price };
    },

    /** Hands one piece out, from the lane that has the fewest. */
    takeOne(id: string): boolean {
      let from: { m: Furniture; lane: number; n: number } | null = null;
      for (const m of inHall()) {
        lanesOf(m.rec).forEach((one, lane) => {
          if (one.id === id && one.n > 0 && one.n < (from?.n ?? Number.POSITIVE_INFINITY))
            from = { m, lane, n: one.n };
        });
      }
      const found = from as { m: Furniture; lane: number } | null;
      if (!found) return false;
      flights.launchOut(found.m, found.lane, id);
      takeFrom(found.m.rec, found.lane);
      const g = G();
      g.drinkSold ??= {};
      g.drinkSold[id] = (g.drinkSold[id] ?? 0) + 1;
      markDirty();
      return true;
    },

    /** The machine that wants filling up, and with what from the storage. */
    staffNeed(): { m: Furniture; id: string } | null {
      const stored = DRINK_IDS.filter((id) => (G().inv.drinks?.[id] ?? 0) > 0);
      if (!stored.length) return null;
      for (const m of inHall()) {
        if (countOf(m.rec) > FULL * capacityOf(m.rec)) continue;
        const id = stored.reduce((a, b) => (countOf(m.rec, b) < countOf(m.rec, a) ? b : a));
        if (laneFor(m.rec, id) >= 0) return { m, id };
      }
      return null;
    },

    /** Moves pieces out of the storage one by one, from the hands of whoever stands at `from`. */
    staffLoad(m: Furniture, id: string, n: number, from: Vector3): number {
      const game = G();
      const hands = from.clone();
      hands.y += SHOULDER;
      let loaded = 0;
      function load() {
        const { drinks } = game.inv;
        if (game !== G() || loaded >= n || !inWorld(m) || !drinks || !(drinks[id] > 0)) return;
        const lane = laneFor(m.rec, id);
        if (lane < 0) return;
        drinks[id]--;
        flights.launchIn(m, lane, id, hands);
        loaded++;
        setTimeout(load, LOAD_MS);
      }
      load();
      return n;
    },

    /** The place before a machine, on the floor, and the way one faces it there. */
    standOf({ obj }: Movable): { p: Vector3; f: number } {
      const yaw = yawOf(obj);
      const p = obj.getWorldPosition(new Vector3());
      p.x += STAND * Math.sin(yaw);
      p.z += STAND * Math.cos(yaw);
      return { p, f: yaw + Math.PI };
    },
  };
}
