// Customers who buy from the machines, and the employee who fills them up.
import { Vector3 } from 'three';
import { weighted } from '../../core/chance';
import type { Random } from '../../core/rng';
import type { GameState } from '../../core/types';
import type { OrderExtra } from '../../district/hooks';
import { yawOf } from '../../player/carry/placing';
import { DRINK_IDS, DRINKS, type DrinkId } from '../../player/goods/machines';
import type { Furniture, Movable } from '../../player/types';
import type { CustomerKind } from '../sales/customers';
import type { createFlights } from './flights';
import { capacityOf, countOf, laneFor, lanesOf, takeFrom } from './lanes';

interface Taste {
  /** The chance that they want a drink at all. */
  buys: number;
  /** How much they like each, relative to the others. */
  likes: Readonly<Record<DrinkId, number>>;
}

const TASTES: Readonly<Record<CustomerKind, Taste>> = {
  turysta: { buys: 0.5, likes: { konopton: 3, bongacola: 2, redbud: 1.5, spliffanta: 2 } },
  student: { buys: 0.45, likes: { konopton: 1.5, bongacola: 2.5, redbud: 3.5, spliffanta: 2 } },
  bywalec: { buys: 0.35, likes: { konopton: 2, bongacola: 3, redbud: 1.5, spliffanta: 1.5 } },
  koneser: { buys: 0.25, likes: { konopton: 3.5, bongacola: 1, redbud: 0.6, spliffanta: 1 } },
  pacjent: { buys: 0.3, likes: { konopton: 3, bongacola: 1, redbud: 0.5, spliffanta: 2 } },
};
/** Of a kind that the table lacks. */
const STRANGER: Taste = { ...TASTES.turysta, buys: 0.35 };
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
    pick(type: CustomerKind, left: number): OrderExtra | null {
      const ids = shownIds();
      const { buys, likes } = TASTES[type] ?? STRANGER;
      if (!ids.length || random() > buys) return null;
      const affordable = ids.filter((id) => priceOf(id) <= left);
      const id = weighted(random, affordable, (one) => likes[one as DrinkId] ?? 1);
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
