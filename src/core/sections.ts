/**
 * What the shop, the street, the machines and the other crops keep in the saved game. Each section belongs to one
 * component, which makes it on first use; the game without a picture hardly reads them. See types.ts for the rest.
 */

import type { Counts, XYZ } from './types';

// ---- The shop ----

export interface ShopState {
  /** Size of the hall, 1 to 5. */
  level: number;
  /** False is closed; missing is open. */
  open?: boolean;
  banner?: SignConfig;
  /** Counter in place, and those owned; only the first one, "maly", when missing. */
  lada?: string;
  ladyOwned?: string[];
  /** Where the hall's own pieces stand, in the district's frame: id, position, turn. */
  layout2?: [id: string, p: XYZ, ry: number][];
  /** Prices per gram that the player set, by jar id; the others sell at the suggested price. */
  prices?: Counts;
  /** At most 200, oldest first, and those that are not written yet. */
  reviews?: ReviewRecord[];
  pending?: { due: number; r: ReviewRecord }[];
  stats?: ShopStats;
  /** Customers counted on calendar day `d`; career only. */
  daily?: { d: number; n: number };
  /** The strain that the regulars like best. */
  fav?: number;
  tags?: PriceTag[];
}

/** The sign above the entrance; the sign painter knows the keys. */
export interface SignConfig {
  name: string;
  sub: string;
  font: string;
  bg: string;
  fg: string;
  frame: string;
  emoL: string;
  emoR: string;
  leaf: number;
  shadow: number;
  outline: number;
  outlineC: string;
  glow: number;
  size: number;
  spacing: number;
}

export interface ReviewRecord {
  /** Calendar time at which the customer left. */
  d: number;
  type: string;
  /** Stars, 1 to 5. */
  st: { towar?: number; cena?: number; obsluga: number; klimat: number };
  avg: number;
  text: string;
  reply: string | null;
}

export interface ShopStats {
  /** Customers, grams sold, zł taken, customers lost, zł from extras. */
  cust: number;
  g: number;
  zl: number;
  lost: number;
  extra?: number;
}

/** A price tag on a shelf. */
export interface PriceTag {
  id: number;
  /** The `SaleUnit` key of the goods. */
  key: string;
  name: string;
  /** Middle of the goods' place, and where the card stands. */
  c: XYZ;
  p: XYZ;
  ry: number;
  price: number;
  base: number;
  /** Made by itself; `e` counts the seconds without goods. */
  auto?: boolean;
  e?: number;
}

/** The growers' cup; `round` is the index of the edition under way. */
export interface CupState {
  round: number;
  entry?: { name: string; score: number; day: number } | null;
  /** Past editions with an entry, newest first; the table's third member marks the player. */
  hist: { round: number; place: number; score: number; name: string; table: [string, number, boolean?][] }[];
  medals: { round: number; place: number; name: string }[];
}

// ---- Staff ----

export type StaffRole = 'kasjer' | 'ogrodnik' | 'magazynier' | 'kelner';

/** An employee, or a candidate, who has only the fields up to `model`. */
export interface WorkerRecord {
  id: number;
  role: StaffRole;
  name: string;
  /** Base speed of work, 0.45 to 1. */
  skill: number;
  /** zł a day. */
  wage: number;
  trait: string;
  /** Index of the figure. */
  model: number;
  hired?: number;
  /** The last calendar day that was paid. */
  paidTo?: number;
  stats?: Counts;
  today?: { d: number; done?: Record<string, boolean | number>; [count: string]: unknown };
  /** Calendar times: end of the bonus, last raise. */
  boost?: number;
  raised?: number;
}

export interface StaffConfig {
  /** The gardener waters with the mix. */
  feed: boolean;
  /** The stock-keeper takes fresh jars too. */
  fresh: boolean;
}

/** The candidates of calendar day `d`. */
export interface StaffMarket {
  d: number;
  list: WorkerRecord[];
}

// ---- Street and rolling ----

export interface StreetStats {
  talks: number;
  samples: number;
  gifts: number;
  g: number;
  zl: number;
  fans: number;
}

/** A rolled joint. */
export interface JointRecord {
  id: number;
  name: string;
  strain: number;
  thc: number;
  g: number;
  /** Of the herb, and of the rolling; 0 to 1. */
  q: number;
  roll: number;
  kind: 'paper' | 'cone';
  /** Colours of paper, filter and bud. */
  pcol: string;
  fcol: string | null;
  col: string;
  /** Made by the machine. */
  auto?: boolean;
}

/** A batch in the rolling machine. */
export interface RollJob {
  jarId: number;
  name: string;
  /** Accessory ids of the paper or cone, and of the filter. */
  sku: string;
  filt: string | null;
  /** Herb in each. */
  g: number;
  left: number;
  /** Seconds to the next one. */
  t: number;
}

// ---- Machines, kept on their furniture ----

/** Cash box of an arcade or slot machine; zł. */
export interface MachineCashBox {
  cash: number;
  /** The player's own coins less the player's wins since the last emptying. */
  own: number;
  /** Loss carried forward against the tax. */
  carry: number;
  plays: number;
  inTot: number;
  outTot: number;
  tax: number;
  net: number;
  /** High scores, best first. */
  hi: { n: string; s: number }[];
  last?: { d: number; cash: number; tax: number };
  /** What the player's spin brings while its reels still run: the page may be closed before they stop. */
  due?: number;
}

/** Goods in a vending machine: id and pieces of every lane. */
export interface VendState {
  lanes: { id: string | null; n: number }[];
}

/** The mushroom dehydrator. */
export interface DehydratorState {
  on: boolean;
  /** °C. */
  temp: number;
  /** Game hours: set, and left. */
  timer: number;
  left: number;
  flip: boolean;
  /** From the fan up. */
  trays: (DryerTray | null)[];
}

export interface DryerTray {
  s: string;
  name: string;
  g0: number;
  /** Moisture, quality, potency, mould. */
  m: number;
  q: number;
  pot: number;
  mold: number;
  seed: number;
  ruined?: boolean;
  told?: boolean;
}

// ---- Mushrooms ----

/** A harvest that waits to be dried. */
export interface FreshBatch {
  id: number;
  s: string;
  name: string;
  g: number;
  q: number;
  day0: number;
  /** Age in days as it counts: the fridge slows it. */
  ea: number;
  /** In the fridge. */
  fr?: boolean;
}

export interface DriedJar {
  id: number;
  s: string;
  name: string;
  g: number;
  q: number;
  day: number;
}
