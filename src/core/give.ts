// What was ordered and unpacked goes into the storage.
import { ACC_SHOP, accInit } from './acc';
import { VIABLE } from './genetics';
import { SHOP_ITEMS, SOILS } from './items';
import { addSeeds } from './planting';
import { add, flags, G } from './state';
import { SEED_PACKS, STRAINS } from './strains';
import type { OrderKind, OrderLine } from './types';

/** Cans in a wholesale carton. */
export const CARTON_N = 24;
/** Viability of regular seeds; feminised ones have the usual one. */
const REGULAR = 0.9;

/** Puts the goods of a whole order line into the inventory. */
export function give(line: OrderLine): void {
  const qty = line.qty || 1;
  GIVE[line.kind]?.(String(line.id), qty, line);
  flags.shelvesDirty = true;
}

/** Furniture is missing: it never enters the inventory. */
const GIVE: Partial<Record<OrderKind, (id: string, qty: number, line: OrderLine) => void>> = {
  drink(id, qty) {
    G.inv.drinks ??= {};
    add(G.inv.drinks, id, CARTON_N * qty);
  },
  acc(id, qty) {
    const set = ACC_SHOP.find((row) => row.id === id);
    add(accInit(G).acc, id, (set?.n ?? 1) * qty);
  },
  seed(_, qty, { id, pk = 0 }) {
    const strain = STRAINS.find((row) => row.id === id);
    const pack = SEED_PACKS[pk];
    if (!strain || !pack) return;
    addSeeds({ ...strain, fem: pack.fem, viab: pack.fem ? VIABLE : REGULAR }, pack.n * qty);
  },
  pot: (id, qty) => add(G.inv.pots, id, qty),
  lamp: (id, qty) => add(G.inv.lamps, id, qty),
  gadget: (id, qty) => add(G.inv.gadgets, id, qty),
  soil: (id, qty) => add(G.inv.soil, id, (SOILS[id]?.pack ?? 1) * qty),
  deco(id, qty) {
    for (let i = 0; i < qty; i++) {
      G.inv.decos.push(id);
      G.decos.push(id);
    }
    flags.decoDirty = true;
  },
  item(id, qty) {
    const row = SHOP_ITEMS.find((item) => item.id === id);
    if (row?.ml) add(G.inv.nut, id, row.ml * qty);
    else add(G.inv.items, id, (row?.n ?? 1) * qty);
  },
};
