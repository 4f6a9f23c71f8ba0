/**
 * Smoking accessories: bought in sets, used up when rolling, sold from the shop's shelf and from counter displays.
 * Papers, cones and filters come in packs; the stock counts packs, and one pack of each kind may lie open.
 */

import { add } from './state';
import type { FurnitureRecord, GameState, Inventory } from './types';

export interface Accessory {
  name: string;
  /** What one set or piece is, as the shop shows it. */
  unit: string;
  /** zł for one pack or piece: wholesale, and to a customer. */
  buy: number;
  sell: number;
  /** Role in rolling. */
  use?: AccUse;
  /** Pieces in one pack; goods without it are counted singly and never used in rolling. */
  per?: number;
  emoji: string;
  /** Colour of the paper, cone or filter, and of a bong's glass. */
  col: string;
  /** Diameter of a filter. */
  mm?: number;
  /** What customers' preferences go by. */
  kind: string;
  /** Height of a bong, m. */
  h?: number;
  /** The furniture type of the counter display that holds its packs, and that display's picture. */
  img?: string;
  disp?: string;
}

export type AccUse = 'paper' | 'cone' | 'filt';

export const ACC: Readonly<Record<string, Accessory>> = {
  papers: {
    name: 'Bletki CBŚ King Size slim',
    unit: 'karton-display 20 paczek po 32 szt.',
    buy: 6,
    sell: 12,
    use: 'paper',
    per: 32,
    emoji: '📜',
    col: '#f4f0e6',
    kind: 'bletki',
    img: 'img/cbs-miniatura.webp',
    disp: 'cbsdisp',
  },
  papersBr: {
    name: 'Bletki niebielone (brązowe)',
    unit: 'paczka 32 szt.',
    buy: 7,
    sell: 14,
    use: 'paper',
    per: 32,
    emoji: '📜',
    col: '#c9a37a',
    kind: 'bletki',
  },
  cones: {
    name: 'Gotowe cones King Size',
    unit: 'paczka 6 szt.',
    buy: 9,
    sell: 19,
    use: 'cone',
    per: 6,
    emoji: '🍦',
    col: '#f4f0e6',
    kind: 'cones',
  },
  conesPk: {
    name: 'Gotowe cones różowe',
    unit: 'paczka 6 szt.',
    buy: 11,
    sell: 22,
    use: 'cone',
    per: 6,
    emoji: '🍦',
    col: '#f2a3c4',
    kind: 'cones',
  },
  filt6k: {
    name: 'Filterki węglowe 6 mm slim, czarne',
    unit: 'słoiczek 60 szt.',
    buy: 14,
    sell: 29,
    use: 'filt',
    per: 60,
    emoji: '⚫',
    col: '#26231f',
    mm: 6,
    kind: 'filterki',
  },
  filt6p: {
    name: 'Filterki węglowe 6 mm slim, różowe',
    unit: 'słoiczek 60 szt.',
    buy: 15,
    sell: 32,
    use: 'filt',
    per: 60,
    emoji: '🩷',
    col: '#f07fb0',
    mm: 6,
    kind: 'filterki',
  },
  filt8g: {
    name: 'Filterki węglowe 8 mm, zielone',
    unit: 'słoiczek 40 szt.',
    buy: 16,
    sell: 34,
    use: 'filt',
    per: 40,
    emoji: '🟢',
    col: '#59c27a',
    mm: 8,
    kind: 'filterki',
  },
  filt8b: {
    name: 'Filterki węglowe 8 mm, niebieskie',
    unit: 'słoiczek 40 szt.',
    buy: 16,
    sell: 34,
    use: 'filt',
    per: 40,
    emoji: '🔵',
    col: '#3fa7d6',
    mm: 8,
    kind: 'filterki',
  },
  lighter: {
    name: 'Zapalniczka',
    unit: 'sztuka',
    buy: 3,
    sell: 8,
    emoji: '🔥',
    col: '#e85d4a',
    kind: 'drobne',
  },
  grinder: {
    name: 'Młynek aluminiowy 4-częściowy',
    unit: 'sztuka',
    buy: 35,
    sell: 79,
    emoji: '⚙️',
    col: '#8fae62',
    kind: 'sprzęt',
  },
  tray: {
    name: 'Tacka do skręcania',
    unit: 'sztuka',
    buy: 12,
    sell: 29,
    emoji: '🟫',
    col: '#c9a35b',
    kind: 'sprzęt',
  },
  bongS: {
    name: 'Bongo szklane mini (20 cm)',
    unit: 'sztuka',
    buy: 60,
    sell: 139,
    emoji: '🧪',
    col: '#9fd9e8',
    kind: 'bongi',
    h: 0.2,
  },
  bongM: {
    name: 'Bongo z lodołapem (35 cm)',
    unit: 'sztuka',
    buy: 120,
    sell: 259,
    emoji: '🧪',
    col: '#7fc4a8',
    kind: 'bongi',
    h: 0.32,
  },
  bongL: {
    name: 'Bongo z perkolatorem (45 cm)',
    unit: 'sztuka',
    buy: 260,
    sell: 579,
    emoji: '🧪',
    col: '#b49be0',
    kind: 'bongi',
    h: 0.42,
  },
};

/** One set of the laptop shop. */
export interface AccSet {
  id: string;
  /** Packs or pieces. */
  n: number;
}

export const ACC_SHOP: readonly AccSet[] = [
  { id: 'papers', n: 20 },
  { id: 'papersBr', n: 5 },
  { id: 'cones', n: 4 },
  { id: 'conesPk', n: 4 },
  { id: 'filt6k', n: 2 },
  { id: 'filt6p', n: 2 },
  { id: 'filt8g', n: 2 },
  { id: 'filt8b', n: 2 },
  { id: 'lighter', n: 10 },
  { id: 'grinder', n: 2 },
  { id: 'tray', n: 2 },
  { id: 'bongS', n: 1 },
  { id: 'bongM', n: 1 },
  { id: 'bongL', n: 1 },
];

/** Packs in a new counter display. */
export const DISP_N = 20;

/** zł for one set. */
export function accPrice(set: AccSet): number {
  return ACC[set.id].buy * set.n;
}

/** The accessories with this role, in the order of the table. */
export function accOf(use: AccUse): string[] {
  return Object.keys(ACC).filter((id) => ACC[id].use === use);
}

/** The inventory with its stock in place; gives the starter stock on the first call in a game. */
export function accInit(g: GameState): StockedInventory {
  const { inv } = g;
  inv.acc ??= {};
  inv.accOpen ??= {};
  inv.joints ??= [];
  if (!inv.accStart) {
    inv.accStart = 1;
    for (const [id, packs] of Object.entries(STARTER)) add(inv.acc, id, packs);
  }
  return inv as StockedInventory;
}

export type StockedInventory = Inventory & Required<Pick<Inventory, 'acc' | 'accOpen' | 'joints'>>;

const STARTER = { papers: 2, cones: 1, filt6k: 1 };

/** The counter displays of this accessory that are not in their carton. */
export function dispsOf(g: GameState, id: string): FurnitureRecord[] {
  const type = ACC[id]?.disp;
  return type ? g.furn.filter((f) => f.type === type && !f.packed) : [];
}

/** Packs left in those displays. */
export function dispPacks(g: GameState, id: string): number {
  return dispsOf(g, id).reduce((sum, f) => sum + (f.packs ?? 0), 0);
}

/** Takes a pack out of the emptiest display that still has one and that `accept` allows; false when there is none. */
export function dispTake(
  g: GameState,
  id: string,
  accept: (f: FurnitureRecord) => boolean = () => true,
): boolean {
  let from: FurnitureRecord | null = null;
  for (const f of dispsOf(g, id)) {
    if (f.packs && (!from?.packs || f.packs < from.packs) && accept(f)) from = f;
  }
  if (!from?.packs) return false;
  from.packs--;
  return true;
}

/** Pieces at hand, those in counter displays included. */
export function accLeft(g: GameState, id: string): number {
  const { acc, accOpen } = accInit(g);
  const packs = acc[id] ?? 0;
  const per = ACC[id]?.per;
  return per ? (packs + dispPacks(g, id)) * per + (accOpen[id] ?? 0) : packs;
}

/** Uses one piece, opening a pack when needed: from the stock first, then from a display. */
export function accUse(g: GameState, id: string): boolean {
  const { acc, accOpen } = accInit(g);
  const per = ACC[id]?.per;
  if (!per) return false;
  if (!accOpen[id]) {
    if (acc[id] > 0) acc[id]--;
    else if (!dispTake(g, id)) return false;
    accOpen[id] = per;
  }
  accOpen[id]--;
  return true;
}
