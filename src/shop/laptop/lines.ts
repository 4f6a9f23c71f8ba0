// What can be ordered: the name and the price of one unit, and how the account book calls it.
import { ACC, ACC_SHOP, accPrice } from '../../core/acc';
import {
  DECOS,
  GADGETS,
  itemInfo,
  LAMPS,
  NUTRIENTS,
  POTS,
  SHOP_ITEMS,
  SOILS,
  TREATMENTS,
} from '../../core/items';
import { packPrice, SEED_PACKS, STRAINS } from '../../core/strains';
import type { OrderKind, OrderLine } from '../../core/types';
import { CARTON_N, DRINKS, drinkCarton } from '../../player/goods/machines';
import { FURNITURE } from '../../room/furniture';

/** Plain text, not markup. */
type Offer = [label: string, price: number];

/**
 * Binds a table first and takes the id later, which lets the plain kinds share one lookup. An id
 * that is not in the table throws when its fields are read.
 */
const row = (table: Record<string, { name: string; price: number }>) => (id: string) => {
  const { name, price } = table[id];
  return [name, price] satisfies Offer;
};

/**
 * Typed as a full record, so a new order kind does not compile until it has an offer here. `pk`
 * matters to seeds alone.
 */
const OFFERS: Record<OrderKind, (id: string, pk?: number) => Offer> = {
  pot: row(POTS),
  lamp: row(LAMPS),
  gadget: row(GADGETS),
  deco: row(DECOS),
  furn: row(FURNITURE),
  soil(id) {
    const { name, pack, price } = SOILS[id];
    return [`${name} (${pack} worki)`, price];
  },
  // `pk` is an index into `SEED_PACKS`, with the first pack as the default. The id arrives as text
  // and goes back to a number, because `find` compares strictly and "3" would not match 3.
  seed(id, pk = 0) {
    const strain = find(STRAINS, Number(id));
    const pack = SEED_PACKS[pk];
    const sex = pack.fem ? 'feminizowane' : 'regularne';
    return [`${strain.name} · ${sex} ×${pack.n}`, packPrice(strain, pack)];
  },
  drink: (id) => [`${DRINKS[id].name} · karton ${CARTON_N} puszek`, drinkCarton(id)],
  acc(id) {
    const set = find(ACC_SHOP, id);
    return [`${ACC[id].name} ×${set.n}`, accPrice(set)];
  },
  // The name and the price come from different places: `itemInfo` describes the item, the shop's
  // own row holds its size and price.
  item(id) {
    const item = find(SHOP_ITEMS, id);
    return [`${itemInfo(id)?.name} (${item.ml ? `${item.ml} ml` : `${item.n} szt.`})`, item.price];
  },
};

/**
 * Throws rather than returning undefined, so an unknown id stops the order before a line without a
 * price can reach the cart.
 */
function find<Id, Row extends { id: Id }>(rows: readonly Row[], id: Id): Row {
  const found = rows.find((one) => one.id === id);
  if (!found) throw new Error(`The shop has no "${id}".`);
  return found;
}

/** One unit of what the shop offers. The data attributes of a button give its id as text. */
export function line(kind: OrderKind, id: string | number, pk?: number): OrderLine {
  // Every offer takes text, so a numeric id is turned into a string whatever its kind.
  const [label, price] = OFFERS[kind](String(id), pk);
  // Strains are keyed by number and all other goods by text, and the line keeps the id in that
  // form: a button's "7" is stored as 7 for a seed.
  const key = kind === 'seed' ? Number(id) : String(id);
  return { kind, id: key, pk, price, label };
}

/**
 * Items are excluded because their category depends on the id and not on the kind alone; `CAT_OF`
 * settles those itself.
 */
const CATEGORIES: Record<Exclude<OrderKind, 'item'>, string> = {
  drink: 'Napoje',
  acc: 'Akcesoria',
  seed: 'Nasiona',
  furn: 'Meble',
  lamp: 'Lampy',
  pot: 'Doniczki',
  soil: 'Ziemia',
  gadget: 'Sprzęt',
  deco: 'Dekoracje',
};

/** Category of the account book. */
export function CAT_OF(kind: OrderKind, id: string | number): string {
  // Past this return the kind can only be an item. Nutrients are tried first, then treatments, and
  // whatever is in neither table is booked as an accessory.
  if (kind !== 'item') return CATEGORIES[kind];
  if (Object.hasOwn(NUTRIENTS, id)) return 'Nawozy';
  return Object.hasOwn(TREATMENTS, id) ? 'Środki ochrony' : 'Akcesoria';
}
