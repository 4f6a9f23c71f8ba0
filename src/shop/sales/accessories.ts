// Accessories that customers can see: on the racks in the hall, which show the stock, and in counter displays.
import { ACC, dispsOf } from '../../core/acc';
import type { FurnitureRecord, GameState } from '../../core/types';
import type { CarryApi } from '../../player/carry';
import type { Furniture, Movable } from '../../player/types';
import { FURNITURE } from '../../room/furniture';
import type { Places } from '../places';

const ON_RACK = 9;

/** A counter display: its packs have a price of their own. */
export const isDisplay = (m: Movable): m is Furniture =>
  m.type === 'furn' && Boolean(FURNITURE[m.rec.type]?.perPack);

interface AccessoriesContext {
  G: () => GameState;
  carry: Pick<CarryApi, 'movables' | 'held'>;
  places: Places;
}

export type Accessories = ReturnType<typeof createAccessories>;

export function createAccessories({ G, carry, places }: AccessoriesContext) {
  /** Racks in the hall. */
  function accRacks(): number {
    let n = 0;
    for (const m of carry.movables.values()) {
      if (m.type === 'furn' && m.rec.type === 'accrack' && places.inWorld(m) && places.inHall(m)) n++;
    }
    return n;
  }

  /** Tells the displays that customers reach. */
  function reachable(): (f: FurnitureRecord) => boolean {
    const ids = new Set<number>();
    for (const m of carry.movables.values()) {
      if (!isDisplay(m) || m === carry.held || !places.inWorld(m)) continue;
      if (places.onShow(places.where(m))) ids.add(m.rec.id);
    }
    return ({ id }) => ids.has(id);
  }

  const filled = (id: string) => {
    const reached = reachable();
    return dispsOf(G(), id).filter((f) => Number(f.packs) > 0 && reached(f));
  };

  const dispShown = () => Object.keys(ACC).filter((id) => ACC[id].disp && filled(id).length);

  return {
    accRacks,
    reachable,
    /** Accessories in counter displays. */
    dispShown,

    /** All accessories on show, those in displays first. */
    accShown(): string[] {
      const inDisplays = dispShown();
      const { acc = {} } = G().inv;
      const stocked = Object.keys(ACC).filter((id) => acc[id] > 0 && !inDisplays.includes(id));
      return [...inDisplays, ...stocked.slice(0, ON_RACK * accRacks())];
    },

    /** zł: the cheapest display counts. */
    dispPriceOf(id: string): number {
      const { sell } = ACC[id];
      const prices = filled(id).map(({ price }) => price ?? sell);
      return prices.length ? Math.min(...prices) : sell;
    },
  };
}
