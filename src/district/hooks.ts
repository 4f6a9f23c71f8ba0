// What the city asks the shop's business, and what it hands over. A missing hook counts as "no": then nobody enters,
// plays a machine or is served at a table.
import type { Furniture } from '../player/types';
import type { PedRecord } from './types';

/** What others may know and change of a customer's mind; the sales make it and keep more in it. Never saved. */
export interface CustomerRecord {
  /** Kind of customer: tourist, student and so on. */
  type: string;
  /** Whole zł. */
  budget: number;
  /** Share of the budget that the customer is ready to spend on this visit. */
  frac: number;
  /** zł, at the till and in the machines. */
  spent: number;
  /** Orders served. */
  buys: number;
  /** Id of the favourite strain. */
  fav?: number | null;
  /** A waiter has stopped at the customer's table. */
  greet?: boolean;
  /** Won on the street. */
  fan?: boolean;
}

export interface CustomerOrder {
  /** None for a coffee alone. */
  jarId: number | null;
  name: string;
  /** Grams, and the price of one. */
  g: number;
  ppg: number;
  coffee: { n: string; p: number } | null;
  /** zł, the extras included. */
  total: number;
  extra?: OrderExtra[];
}

/** Something that goes with an order: a rolled joint, an accessory, a can, or goods from a tagged shelf. */
export type OrderExtra = {
  /** As shown and booked; not markup. */
  name: string;
  price: number;
} & (
  | { kind: 'joint'; id: number }
  | { kind: 'acc'; id: string }
  | { kind: 'drink'; id: string }
  /** Number of the price tag. */
  | { kind: 'tag'; id: number }
);

export interface SaleDecision {
  order?: CustomerOrder | null;
  bubble?: string;
  /** Why nothing is bought. */
  why?: string;
}

export interface ServeResult {
  ok: boolean;
  /** The goods are gone: the customer leaves. */
  leave?: boolean;
  bubble?: string;
}

export interface SalesHooks {
  /** Chance that a passer-by enters now. */
  enterChance(): number;
  /** How many customers fewer than usual at this hour have come. */
  missing(): number;
  newCustomer(): CustomerRecord;
  decide(c: CustomerRecord): SaleDecision;
  serve(c: CustomerRecord | undefined, order: CustomerOrder | undefined): ServeResult | null;
  /** A seated customer has rested: something when it buys again. */
  afterChill(c: CustomerRecord): { bubble?: string } | null | undefined;
  leave(c: CustomerRecord | undefined, why: string): void;
  registerHint(c?: CustomerRecord, order?: CustomerOrder): string;
}

/** A place before an arcade or slot machine, in the district's frame. */
export interface ArcadeSpot {
  x: number;
  z: number;
  /** Where the machine faces. */
  ry: number;
  id: string;
  m: Furniture;
}

export interface GamesHooks {
  /** Chance that a customer plays. */
  chance(c: CustomerRecord | undefined): number;
  claim(p: PedRecord, okAt: (x: number, z: number) => boolean): ArcadeSpot | null;
  release(p: PedRecord, spot: ArcadeSpot): void;
  /** Seconds to stand there; the machine shortens the wait when its game ends. */
  start(p: PedRecord, spot: ArcadeSpot): number | undefined;
  end(p: PedRecord, spot: ArcadeSpot): { bubble?: string } | null;
}

export interface StaffHooks {
  waiterOn(): boolean;
  tableOrder(p: PedRecord): void;
  cancelTable(p: PedRecord): void;
}

/** The weapons put theirs in; until then hurt pedestrians do not exist. */
export interface HurtHooks {
  /** True while the weapons move and pose the pedestrian themselves. */
  tick?(p: PedRecord, dt: number, t: number): boolean;
  /** Finishes the pose after the clip. */
  post?(p: PedRecord, dt: number): void;
}

/** One row of the lit menu board. */
export interface MenuRow {
  name: string;
  type: string;
  thc: number | string;
  p1: string;
  p5: string;
  out: boolean;
}
