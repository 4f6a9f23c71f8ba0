// Stored equipment and packed furniture, taken back at half price.
import { DECOS, GADGETS, LAMPS, POTS } from '../../core/items';
import { esc } from '../../core/ledger';
import type { BoxRecord, Counts, GameState } from '../../core/types';
import { FURNITURE, furnPrice } from '../../room/furniture';
import { actions } from './actions';
import { picture } from './goods';
import { act, button, count, group, heading, itemCard, list, money, note } from './markup';
import type { LaptopContext } from './types';

/**
 * Part of the list price that is paid back: 250 zł returns 125. The texts below say "50%" and
 * "połowę" in words and have to be changed along with it.
 */
const SHARE = 0.5;
/** The storage shelf stands beyond this x. */
const SHELF = -4;

/**
 * Kinds that the inventory keeps as counts by id. Decorations are kept as a list of ids, so they
 * are handled apart wherever stock is read or reduced.
 */
type Stored = 'lamp' | 'gadget' | 'pot';
/**
 * The fields that the four tables have in common, as far as a resale row needs them. Either
 * picture may be missing; `picture` copes with that.
 */
interface Row {
  name: string;
  price: number;
  icon?: string;
  emoji?: string;
}
type Kind = Stored | 'deco';

/** In the order in which they are listed. */
const TABLES: Record<Kind, Readonly<Record<string, Row>>> = {
  lamp: LAMPS,
  gadget: GADGETS,
  pot: POTS,
  deco: DECOS,
};

/**
 * Returns the game's own counts and not a copy, which is what lets `resell` lower the stock
 * through it.
 */
const stock = (g: GameState, kind: Stored): Counts =>
  ({ lamp: g.inv.lamps, gadget: g.inv.gadgets, pot: g.inv.pots })[kind];

/** How many can be sold; decorations only while none of their kind is on show. */
function sellable(g: GameState, kind: Kind, id: string): number {
  if (kind !== 'deco') return stock(g, kind)[id] ?? 0;
  // With two copies of a poster in the inventory, 2 can be sold while none is on show, and 0 as
  // soon as one is.
  return g.decos.includes(id) ? 0 : g.inv.decos.filter((d) => d === id).length;
}

export function createResale(ctx: LaptopContext) {
  // A carton holds only the id of its furniture; type and price are found on the piece itself.
  const furnOf = (b: BoxRecord) => ctx.G().furn.find(({ id }) => id === b.furn);

  function boxRow(b: BoxRecord) {
    const f = furnOf(b);
    // A carton that leads to no furniture gives an empty string. `boxRows` drops those, so the
    // length of its result tells whether there is anything to list.
    if (!f) return '';
    // A carton without a position counts as being in the room, and so does one exactly at the
    // limit: x of -5 is on the shelf, -4 is not.
    const where = b.p && b.p[0] < SHELF ? 'na regale' : 'w pokoju';
    return itemCard(
      ctx.emojiImg('📦'),
      `${esc(FURNITURE[f.type]?.name ?? f.type)} (w kartonie)`,
      `stoi ${where} · odkup za 50% ceny`,
      group(count(money(furnPrice(f) * SHARE)), button('Sprzedaj', act('lpSellFurn', { id: b.id }))),
    );
  }

  /** Furniture in its carton, whether the player packed it or has yet to unpack it. */
  const boxRows = () => ctx.G().boxes.map(boxRow).filter(Boolean);

  // `flatMap` lets a row vanish by returning an empty array, so what cannot be sold leaves no gap.
  function storedRows(kind: Kind) {
    const g = ctx.G();
    return Object.entries(TABLES[kind]).flatMap(([id, row]) => {
      const n = sellable(g, kind, id);
      if (!(n > 0)) return [];
      const sell = button('Sprzedaj 1', act('lpResell', { kind, id }));
      return itemCard(
        picture(ctx, row),
        esc(row.name),
        `w magazynie: ${n} · odkup za 50% ceny`,
        group(count(money(row.price * SHARE)), sell),
      );
    });
  }

  // Pays, books and announces, but takes nothing away: the caller must already have removed what
  // was sold. The toast is markup, so the name is escaped there, while the book gets it as it is.
  function earn(price: number, category: string, name: string, more = '') {
    ctx.G().buds += price;
    ctx.book('in', category, price, name);
    ctx.toast(`Sprzedano: ${esc(name)} za ${money(price)}.${more}`);
  }

  function resell(kind: Kind, id: string) {
    const g = ctx.G();
    // Checked again at the click, so a button drawn earlier sells nothing once the stock is gone
    // or the decoration has been put up.
    if (!(sellable(g, kind, id) > 0)) return;
    // Removes a single copy. `indexOf` cannot miss here, because `sellable` has just counted at
    // least one; a miss would give -1 and cut off the last entry.
    if (kind === 'deco') g.inv.decos.splice(g.inv.decos.indexOf(id), 1);
    else stock(g, kind)[id]--;
    const { name, price } = TABLES[kind][id];
    earn(price * SHARE, 'Odsprzedaż sprzętu', name);
    ctx.shelves();
  }

  function sellFurniture(id: number) {
    const box = ctx.G().boxes.find((b) => b.id === id);
    // Looked up before the sale, since the name is still needed for the book and the toast
    // afterwards.
    const f = box && furnOf(box);
    const price = ctx.sellFurn(id, SHARE);
    // A price of 0 or less is taken as no sale, and then nothing is paid or booked.
    if (f && price > 0)
      earn(price, 'Odsprzedaż mebli', FURNITURE[f.type]?.name ?? f.type, ' Kurier zabierze karton.');
  }

  return {
    /** Below the furniture on sale. */
    packed: () =>
      heading('Twoje meble w kartonach', 'sprzedaż') +
      (list(boxRows()) ||
        note('Żaden mebel nie jest spakowany. Podejdź do mebla i wciśnij X, żeby go spakować.')),

    html() {
      const boxes = boxRows();
      // Key order decides the order on the page, and `flatMap` joins the rows of all kinds into
      // one list.
      const rows = (Object.keys(TABLES) as Kind[]).flatMap(storedRows);
      return [
        note('Sprzęt i meble odłożone w magazynie (niezamontowane) możesz odsprzedać za połowę ceny.'),
        boxes.length ? heading('Meble w kartonach') + list(boxes) : '',
        list(rows),
        boxes.length || rows.length ? '' : note('Nic nie leży w magazynie.'),
      ].join('');
    },

    act: actions({
      // Data attributes arrive as text. A missing id becomes an empty string, and the count that
      // `sellable` finds decides whether anything is sold.
      lpResell: ({ kind, id = '' }) => resell(kind as Kind, id),
      lpSellFurn: ({ id }) => sellFurniture(Number(id)),
    }),
  };
}
