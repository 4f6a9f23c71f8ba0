// What the shop lists in each category, apart from seeds and what is sold back.
import { ACC, ACC_SHOP, type AccSet, accInit, dispPacks } from '../../core/acc';
import {
  DECOS,
  GADGETS,
  IMG,
  itemInfo,
  LAMPS,
  POTS,
  SHOP_ITEMS,
  type ShopItem,
  SOIL_ICON,
  SOILS,
} from '../../core/items';
import { esc } from '../../core/ledger';
import type { OrderKind } from '../../core/types';
import { CARTON_N, DRINK_IDS, DRINKS, drinkThumb } from '../../player/goods/machines';
import { FURNITURE } from '../../room/furniture';
import { line } from './lines';
import { act, button, count, group, itemCard, list, money, note } from './markup';
import type { LaptopContext } from './types';

/** Price and the way into the cart. */
const buy = (kind: OrderKind, id: string) =>
  group(count(money(line(kind, id).price)), button('Do koszyka', act('lpAdd', { kind, id })));

/**
 * The file name in `icon` wins over the emoji, an empty `icon` counts as absent, and a row with
 * neither gets the parcel emoji. The resale list draws its rows through this too.
 */
export const picture = (ctx: LaptopContext, row: { icon?: string; emoji?: string }) =>
  row.icon ? IMG + row.icon : ctx.emojiImg(row.emoji ?? '📦');

/**
 * The light shown is power times efficiency, rounded to a whole number: 200 W with an `eff` of
 * 2.55 would read 510 µmol/s. Nothing here depends on the game, so no context is taken.
 */
export const lamps = () =>
  list(
    Object.entries(LAMPS).map(([id, { icon, name, note: words, W, eff }]) =>
      itemCard(IMG + icon, esc(name), `${esc(words)} · ${Math.round(W * eff)} µmol/s`, buy('lamp', id)),
    ),
  );

/**
 * The key of the table is the id that the cart button sends, and `line` looks up the price under
 * the same key.
 */
export const pots = () =>
  list(
    Object.entries(POTS).map(([id, { icon, name, note: words }]) =>
      itemCard(IMG + icon, esc(name), esc(words), buy('pot', id)),
    ),
  );

/**
 * The pH is written in the Polish way, so 6.5 becomes "6,5".
 */
export const soils = () =>
  list(
    Object.entries(SOILS).map(([id, { name, note: words, pack, ph }]) =>
      itemCard(
        IMG + SOIL_ICON,
        esc(name),
        `${esc(words)} · ${pack} worki · pH ${ph.toLocaleString('pl-PL')}`,
        buy('soil', id),
      ),
    ),
  );

/**
 * Takes the context because each row also tells how many the player has, read afresh on each call.
 */
export function gadgets(ctx: LaptopContext) {
  const owned = ctx.G().inv.gadgets;
  const row = ([id, { icon, name, note: words }]: [string, (typeof GADGETS)[string]]) => {
    // An id that is absent from the counts gives undefined, and `undefined > 0` is false, so a
    // gadget with no count and one with a count of 0 both go without the remark.
    const have = owned[id] > 0 ? ` · masz: ${owned[id]}` : '';
    return itemCard(IMG + icon, esc(name), esc(words) + have, buy('gadget', id));
  };
  return list(Object.entries(GADGETS).map(row));
}

/**
 * Expects a row of `SHOP_ITEMS`: `buy` asks `line` for the price, and that throws for an id which
 * the list lacks.
 */
function itemRow({ id, ml, n }: ShopItem) {
  const info = itemInfo(id);
  // An id without a description becomes an empty string, which adds nothing when `list` joins the
  // rows.
  if (!info) return '';
  // A volume takes precedence; without one, or with 0, the number of pieces is shown. The label in
  // `lines.ts` makes the same choice, so the catalogue and the cart agree.
  const amount = ml ? `${ml} ml` : `${n} szt.`;
  return itemCard(IMG + info.icon, esc(info.name), `${esc(info.note)} · ${amount}`, buy('item', id));
}

export const items = () => list(SHOP_ITEMS.map(itemRow));

/**
 * Types marked `hidden` are left out of the catalogue only. `line` reads the whole table and would
 * still price one.
 */
export function furniture(ctx: LaptopContext) {
  const { furn } = ctx.G();
  const rows = Object.entries(FURNITURE)
    .filter(([, { hidden }]) => !hidden)
    .map(([type, { emoji, name, note: words }]) => {
      // Packed pieces count as owned too, because a carton refers by id to an entry that is still
      // in `furn`.
      const owned = furn.filter((f) => f.type === type).length;
      const have = owned ? ` · masz: ${owned}` : '';
      return itemCard(ctx.emojiImg(emoji), esc(name), esc(words) + have, buy('furn', type));
    });
  return (
    note(
      'Meble przychodzą w kartonach. Wnieś karton, rozpakuj go (X) i postaw mebel, gdzie chcesz. Mebel, którego nie potrzebujesz, spakujesz z powrotem klawiszem X.',
    ) + list(rows)
  );
}

/**
 * The stock is read through `accInit`, and an accessory without an entry in it counts as 0. Every
 * id in `ACC_SHOP` needs an entry in `ACC`, or taking its fields apart throws.
 */
export function accessories(ctx: LaptopContext) {
  const g = ctx.G();
  const stock = accInit(g).acc;
  const row = ({ id, n }: AccSet) => {
    const { name, unit, sell, emoji, img, disp } = ACC[id];
    const stored = stock[id] ?? 0;
    // Two kinds of goods part here: plain sets, sold on by the piece, and counter displays, whose
    // row tells the packs standing in displays apart from those in store.
    if (!disp)
      return itemCard(
        ctx.emojiImg(emoji),
        `${esc(name)} ×${n}`,
        `${esc(unit)} · klient płaci ${money(sell)}/szt. · w magazynie: ${stored}`,
        buy('acc', id),
      );
    // A display shows its own picture if it has one and falls back to the emoji.
    return itemCard(
      img ?? ctx.emojiImg(emoji),
      `${esc(name)}: karton-display ${n} paczek`,
      `stawiasz go na ladzie, klienci sami wyciągają paczki · klient płaci ${money(sell)}/paczkę · w displayach: ${dispPacks(g, id)} · w magazynie: ${stored}`,
      buy('acc', id),
    );
  };
  return (
    note(
      'Bletki, cones i filterki zużywasz przy skręcaniu (stolik do skręcania albo automat, oba w Meblach). Wszystko, co leży w magazynie, wystawia regał z akcesoriami w lokalu: klienci dokupują przy kasie po cenie z regału. Cena hurtowa za zestaw, w nawiasie cena dla klienta za sztukę.',
    ) + list(ACC_SHOP.map(row))
  );
}

/**
 * The cans come from the inventory, but the cooler that sells them is a piece of furniture, so
 * both parts of the state are read.
 */
export function drinks(ctx: LaptopContext) {
  const { furn, inv } = ctx.G();
  const coolers = furn.filter(({ type }) => type === 'drinkcooler').length;
  // This piece of text ends up inside the brackets of the note below, hence the leading comma.
  const have = coolers ? `, masz: ${coolers}` : ', jeszcze jej nie masz';
  const rows = DRINK_IDS.map((id) => {
    // The field `buy` is renamed because the function `buy` is called a few lines down and would
    // otherwise be shadowed.
    const { name, sub, buy: price, sell } = DRINKS[id];
    // The text gives the wholesale price of one can, while the button beside it shows the price of
    // the whole carton from `line`. A game without `inv.drinks` shows 0 in store.
    return itemCard(
      drinkThumb(id),
      `${esc(name)}: karton ${CARTON_N} puszek`,
      `${esc(sub)} · hurt ${price.toLocaleString('pl-PL')} zł/szt. · klient płaci ok. ${money(sell)} · w magazynie: ${inv.drinks?.[id] ?? 0}`,
      buy('drink', id),
    );
  });
  return (
    note(
      `Napoje sprzedajesz z lodówki w sali (Meble → Lodówka z napojami${have}). Karton ${CARTON_N} puszek przychodzi kurierem: weź go (E), podejdź do lodówki i wciśnij E na lodówce, a puszki same wskoczą na półki. Klienci dokupują napój przy kasie. Cenę dla klienta ustawisz w lodówce (F).`,
    ) + list(rows)
  );
}

/**
 * `inv.decos` is a list of ids, not a table of counts, so owning one is a matter of `includes`. An
 * owned decoration shows "masz" in place of where it goes and can still be ordered again.
 */
export function decorations(ctx: LaptopContext) {
  const { decos } = ctx.G().inv;
  return list(
    Object.entries(DECOS).map(([id, row]) => {
      // Every slot other than "wall" is described as standing on the floor.
      const place = row.slot === 'wall' ? 'na ścianę' : 'na podłogę';
      return itemCard(picture(ctx, row), esc(row.name), decos.includes(id) ? 'masz' : place, buy('deco', id));
    }),
  );
}
