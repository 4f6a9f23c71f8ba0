// What customers take along with their order.
import { ACC } from '../../core/acc';
import { oneOf, weighted } from '../../core/chance';
import { grosze } from '../../core/ledger';
import type { Random } from '../../core/rng';
import type { JointRecord, PriceTag } from '../../core/sections';
import type { GameState } from '../../core/types';
import type { CustomerOrder, OrderExtra } from '../../district/hooks';
import type { Accessories } from './accessories';
import type { Customer, CustomerKind } from './customers';
import { RETAIL } from './prices';

/** Chance of a joint. */
const JOINT_P: Record<CustomerKind, number> = {
  turysta: 0.45,
  student: 0.35,
  bywalec: 0.22,
  koneser: 0.22,
  pacjent: 0.22,
};

type Weights = Record<string, number>;

/** How much each kind of accessory is liked, relative to the others. */
const ACC_W: Record<CustomerKind, Weights> = {
  turysta: { bletki: 3, cones: 3, filterki: 2, drobne: 3, sprzęt: 2, bongi: 1.2 },
  student: { bletki: 5, cones: 2, filterki: 3, drobne: 3, sprzęt: 0.6, bongi: 0.3 },
  bywalec: { bletki: 4, cones: 2, filterki: 3, drobne: 1, sprzęt: 1, bongi: 0.6 },
  koneser: { bletki: 2, cones: 1, filterki: 2, drobne: 0.5, sprzęt: 2, bongi: 2 },
  pacjent: { bletki: 2, cones: 3, filterki: 2, drobne: 1, sprzęt: 2, bongi: 0.5 },
};

/** One customer in 15 has saved up for an accessory: whose price bias, drawn from −0.1 to 0.1, lies above this. */
const SAVED_UP = 0.1 - 0.2 / 15;

/** What the price tags on the shelves and the drinks machines offer and hand out. */
export interface ShelfGoods {
  /** Tags that customers see, with goods beside them. */
  offer(): readonly PriceTag[];
  takeOne(id: number): boolean;
}
export interface DrinkGoods {
  pick(type: CustomerKind, left: number): OrderExtra | null | undefined;
  takeOne(id: string): boolean;
}

interface ExtrasContext {
  G: () => GameState;
  random: Random;
  repMult: () => number;
  accessories: Accessories;
  tags: ShelfGoods;
  drinks: () => DrinkGoods;
}

export function createExtras(ctx: ExtrasContext) {
  const { random, accessories } = ctx;

  const jointPrice = ({ g, q, roll = 0.6 }: Pick<JointRecord, 'g' | 'q'> & { roll?: number }) =>
    Math.max(6, Math.round(g * (3 + 9 * q) * RETAIL * ctx.repMult() * (0.95 + 0.3 * roll)));

  /** What somebody still pays for goods with this usual price. */
  const limit = (usual: number) => usual * (0.85 + 0.75 * random());

  function joint({ type }: Customer, left: number): OrderExtra | null {
    const value = ({ q, roll = 0.6 }: JointRecord) => q * (0.7 + 0.3 * roll);
    const [best] = [...(ctx.G().inv.joints ?? [])].sort((a, b) => value(b) - value(a));
    if (!best || random() >= JOINT_P[type]) return null;
    const price = jointPrice(best);
    if (price > left) return null;
    return {
      kind: 'joint',
      id: best.id,
      name: `${best.kind === 'cone' ? 'cone' : 'joint'} ${best.name}`,
      price,
    };
  }

  /** What somebody has for an accessory. Below 0, the savings have gone into another one. */
  const purse = ({ fair }: Customer, left: number) =>
    fair > SAVED_UP && left >= 0 ? Number.POSITIVE_INFINITY : left;

  function accessory(c: Customer, forVisit: number): OrderExtra | null {
    const { type } = c;
    const left = purse(c, forVisit);
    const shown = accessories.accShown();
    const inDisplays = accessories.dispShown();
    const chance = 0.35 + 0.08 * Math.max(0, accessories.accRacks() - 1) + 0.12 * inDisplays.length;
    if (!shown.length || random() >= chance) return null;
    const affordable = shown.filter((id) => ACC[id].sell <= left);
    // Nobody saves up for papers.
    const dear = affordable.filter((id) => ACC[id].sell > forVisit);
    const id = weighted(random, dear.length ? dear : affordable, (one) => ACC_W[type][ACC[one].kind] ?? 1);
    if (!id) return null;
    const { name, sell } = ACC[id];
    const price = inDisplays.includes(id) ? accessories.dispPriceOf(id) : sell;
    return price <= left && price <= limit(sell) ? { kind: 'acc', id, name, price } : null;
  }

  const drink = ({ type }: Customer, left: number) => ctx.drinks().pick(type, left);

  function shelfGoods(c: Customer, forVisit: number): OrderExtra | null {
    const tags = ctx.tags.offer();
    if (!tags.length || random() >= 0.3 + 0.05 * Math.min(4, tags.length)) return null;
    const { id, key, name, price, base } = oneOf(random, tags);
    const left = key.startsWith('acc:') ? purse(c, forVisit) : forVisit;
    return price <= left && price <= limit(base) ? { kind: 'tag', id, name, price } : null;
  }

  return {
    jointPrice,

    /** Adds extras to a fresh order, for at most `left` zł. */
    add(c: Customer, order: CustomerOrder, left: number) {
      const extra: OrderExtra[] = [];
      for (const choose of [joint, accessory, drink, shelfGoods]) {
        const one = choose(c, left);
        if (!one) continue;
        extra.push(one);
        left -= one.price;
      }
      if (!extra.length) return;
      order.extra = extra;
      order.total = grosze(extra.reduce((sum, { price }) => sum + price, order.total));
    },
  };
}
