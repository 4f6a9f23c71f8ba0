// What is in a carton, and what it is called.
import { ACC_SHOP } from '../../core/acc';
import { LAMPS, NUTRIENTS } from '../../core/items';
import { esc } from '../../core/ledger';
import type { BoxRecord, GameState, OrderLine } from '../../core/types';
import { FURNITURE } from '../../room/furniture';
import { BOX_CATS } from '../goods/cartons';
import { piecesOf } from '../goods/units';
import type { Carton, Movable } from '../types';

export const isGoods = (b: BoxRecord) => b.lamp === undefined && b.furn === undefined;
/** Open and not flattened. */
export const isOpen = (b: BoxRecord) => Boolean(b.open && !b.folded);
export const isOpenCarton = (m: Movable): m is Carton => m.type === 'box' && isOpen(m.rec);

export const piecesIn = (line: OrderLine) => piecesOf(line, ACC_SHOP);
export const pieces = (b: BoxRecord) => (b.lines ?? []).reduce((sum, line) => sum + piecesIn(line), 0);
export const nextLine = (b: BoxRecord) => b.lines?.find((line) => piecesIn(line) > 0);

/** Any carton takes any piece. */
export function putInto(b: BoxRecord, { kind, id, pk, label, price }: OrderLine) {
  b.lines ??= [];
  // A pack that the save left out is missing or null.
  const line = b.lines.find((l) => l.kind === kind && l.id === id && (l.pk ?? null) === (pk ?? null));
  if (line) line.left = piecesIn(line) + 1;
  else b.lines.push({ kind, id, pk, label, price, qty: 1, left: 1 });
}

/** Cardboard for the bin. */
export function isEmptyBox(b: BoxRecord): boolean {
  return isGoods(b) && Boolean(b.folded || ((b.open || b.lines) && !pieces(b)));
}
export const isEmptyCarton = (m: Movable): m is Carton => m.type === 'box' && isEmptyBox(m.rec);

export function boxName(g: GameState, b: BoxRecord): string {
  return `Karton: ${contents(g, b)}`;
}

function contents(g: GameState, b: BoxRecord): string {
  if (b.lamp !== undefined) return LAMPS[b.lamp]?.name ?? 'lampa';
  if (b.furn === undefined) return (BOX_CATS[b.cat] ?? BOX_CATS.inne).label.toLowerCase();
  const furn = g.furn.find(({ id }) => id === b.furn);
  return (furn && FURNITURE[furn.type]?.name) ?? 'mebel';
}

export const lineText = ({ qty = 1, label }: OrderLine) => (qty > 1 ? `${qty}× ${label}` : label);

/** The goods still inside, as plain text. */
export const goodsIn = ({ lines = [] }: BoxRecord): string[] =>
  lines
    .filter((line) => piecesIn(line) > 0)
    .map((line) => (line.left === undefined ? lineText(line) : `${line.left} szt. ${line.label}`));
export const boxList = (b: BoxRecord) => goodsIn(b).join(', ');

/** Goods as markup. Each stands in an element of its own, for only whole names are found in a dictionary. */
export const listed = (names: readonly string[]) =>
  names.map((name) => `<span>${esc(name)}</span>`).join(', ');

const CATS: Partial<Record<OrderLine['kind'], string>> = {
  seed: 'nasiona',
  lamp: 'sprzet',
  gadget: 'sprzet',
  pot: 'ziemia',
  soil: 'ziemia',
  deco: 'dekor',
  furn: 'mebel',
  acc: 'akcesoria',
  drink: 'napoje',
};

/** The category of the carton that a line travels in. */
export function boxCat({ kind, id }: Pick<OrderLine, 'kind' | 'id'>): string {
  if (CATS[kind]) return CATS[kind];
  if (id === 'jarEmpty') return 'sloiki';
  return Object.hasOwn(NUTRIENTS, id) ? 'nawozy' : 'inne';
}
