// The owner's panel of a drinks machine: stock, sales and prices of every drink.
import type { GameState } from '../../core/types';
import { CARTON_N, DRINK_IDS, DRINKS, zl } from '../../player/goods/machines';
import { createScreen, overWalk } from '../../player/screen';
import type { Furniture } from '../../player/types';
import type { VendingContext } from '../vending';
import { capacityOf, countOf, defOf, laneFor, sortLanes } from './lanes';
import { suggested } from './sales';
import { STYLE } from './style';

const STEP = 0.5;
/** zł, and as a multiple of the suggested price. */
const LEAST = 1;
const MOST = 4;

interface Context extends Pick<VendingContext, 'G' | 'toast' | 'esc' | 'fps' | 'save'> {
  priceOf: (id: string) => number;
  inHall: (m: Furniture) => boolean;
  /** Moves out of the storage into the machine whatever fits. */
  fill: (m: Furniture) => void;
  /** Something is on its way into a machine or out of one. */
  flying: () => boolean;
  markDirty: () => void;
}

export function createVendingPanel(ctx: Context) {
  const { toast } = ctx;

  /** What changes the shelves waits until nothing moves there. */
  function isStill(): boolean {
    const still = !ctx.flying();
    if (!still) toast('Chwila, puszki jeszcze lecą.', false);
    return still;
  }

  return createScreen<Furniture>({
    ...overWalk(ctx),
    id: 'vend',
    style: STYLE,
    exits: ['Escape', 'KeyE', 'KeyF'],
    G: ctx.G,
    content: (_, m) => content(ctx, m),
    act(a, { id = '', v }, g, m) {
      if (a === 'p') setPrice(g, id, ctx.priceOf(id) + Number(v));
      if (a === 'sugg') {
        g.drinkPrice = {};
        toast('🥤 Ceny napojów: sugerowane.');
      }
      if (a === 'fill' && isStill()) ctx.fill(m);
      if (a === 'sort' && isStill()) {
        sortLanes(m.rec);
        toast('🥤 Półki poukładane.');
      }
      ctx.markDirty();
      void ctx.save();
    },
  });
}

/** Keeps a price within its limits; the suggested one needs no entry. */
function setPrice(g: GameState, id: string, wish: number) {
  const usual = suggested(id);
  const price = Math.max(LEAST, Math.min(MOST * usual, Math.round(wish / STEP) * STEP));
  g.drinkPrice ??= {};
  if (price === usual) delete g.drinkPrice[id];
  else g.drinkPrice[id] = price;
}

function content(ctx: Context, m: Furniture): string {
  const { esc } = ctx;
  const { name, unit } = defOf(m.rec);
  const { drinks = {} } = ctx.G().inv;
  const canFill = DRINK_IDS.some((id) => drinks[id] > 0 && laneFor(m.rec, id) >= 0);
  const where = ctx.inHall(m)
    ? 'Stoi w sali: klienci dokupują napój przy kasie (najczęściej turyści i studenci), a puszka znika z lodówki.'
    : '<b class="warn">Stoi poza salą: klienci jej nie widzą. Przenieś ją do sali (E).</b>';
  return [
    `<header><h2>🥤 ${esc(name)} · ${countOf(m.rec)}/${capacityOf(m.rec)} ${esc(unit)}</h2>`,
    '<button type="button" class="btn" data-a="x">✕ Zamknij</button></header>',
    `<p class="note">${where} Cenę klient porównuje z ceną sugerowaną: za drogo = nie bierze.</p>`,
    '<h3>Napoje i ceny</h3>',
    ...DRINK_IDS.map((id) => row(ctx, m, id)),
    '<h3>Uzupełnianie</h3>',
    `<p class="note">Zamów karton (${CARTON_N} puszek) w laptopie: Sklep → 🥤 Napoje. Kurier zostawi go przed lokalem. Weź karton (E), podejdź do lodówki, wyceluj w nią i wciśnij <b>E</b>: puszki same przeskakują na wolne miejsca, każdy napój w swoich rzędach. Pojedynczą puszkę wkładasz tak samo. Zatrudniony magazynier sam dokłada puszki z magazynu (karton rozpakowany klawiszem X trafia do magazynu).</p>`,
    '<div class="row wrap">',
    canFill ? '<button type="button" class="btn" data-a="fill">Dołóż z magazynu</button>' : '',
    '<button type="button" class="btn" data-a="sort">↻ Poukładaj półki (każdy napój osobno)</button>',
    '<button type="button" class="btn" data-a="sugg">Ceny sugerowane</button>',
    '</div>',
  ].join('');
}

function row({ G, esc, priceOf }: Context, { rec }: Furniture, id: string): string {
  const g = G();
  const { name, sub, buy, col, band } = DRINKS[id];
  const n = countOf(rec, id);
  const price = priceOf(id);
  const margin = Math.round(((price - buy) / price) * 100);
  const width = Math.round(((n / capacityOf(rec)) * 100 * DRINK_IDS.length) / 2);
  const stock = `w magazynie: ${g.inv.drinks?.[id] ?? 0} · sprzedane: ${g.drinkSold?.[id] ?? 0}`;
  const step = (by: number, sign: string, label: string) =>
    `<button type="button" class="btn" data-a="p" data-id="${id}" data-v="${by}" aria-label="${label}">${sign}</button>`;
  return [
    `<div class="vd" style="--c:${col};--b:${band}"><i class="can"></i><div>`,
    `<b>${esc(name)} · ${n} szt.</b>`,
    `<small>${esc(sub)} · ${stock} · hurt ${zl(buy)} zł, marża ${margin}%</small>`,
    `<div class="lvl"><i style="width:${width}%"></i></div></div>`,
    `<span>${step(-STEP, '−', 'Obniż cenę')}<b>${zl(price)} zł</b>${step(STEP, '+', 'Podnieś cenę')}</span></div>`,
  ].join('');
}
