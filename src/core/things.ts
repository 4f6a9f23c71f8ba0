/**
 * Things that stand and lie about in the world, and the orders that bring them, as the saved game holds them. See
 * types.ts for the rest.
 */

import type { DehydratorState, MachineCashBox, VendState } from './sections';
import type { XYZ } from './types';

/** Rounded to 3 decimals. `q`, a full rotation, is there only while the thing lies tipped. */
export interface Pose {
  p: XYZ;
  ry: number;
  q?: [x: number, y: number, z: number, w: number];
}

/** A poster's place on a wall; beyond z 4.15 it hangs in the hall. */
export interface PosterPos extends Omit<Pose, 'q'> {
  /** Its height; by default that of its ordinal's own place. */
  h?: number;
}

/** A piece of furniture, standing or in its carton. */
export interface FurnitureRecord extends Partial<Pose> {
  id: number;
  /** Key of `FURNITURE`. */
  type: string;
  /** Inside a carton, with no picture of its own. */
  packed?: boolean;
  /** In the player's pocket. */
  pocket?: boolean;
  /** A display case: open, locked. */
  door?: boolean;
  lock?: boolean;
  /** A counter display of accessories: packs left, full when missing, and the price set for one. */
  packs?: number;
  price?: number;
  /** A bin: how full, 0 to 1. */
  fill?: number;
  /** Machines. */
  gm?: MachineCashBox;
  vend?: VendState;
  dry?: DehydratorState;
}

export interface BoxRecord extends Partial<Omit<Pose, 'p'>> {
  id: number;
  /** Key of `BOX_CATS`. */
  cat: string;
  /** None until the carton is first set down by the shop's entrance. */
  p: XYZ | null;
  /** Inside is one of: goods, a piece of furniture, a lamp. */
  lines?: OrderLine[];
  furn?: number;
  lamp?: string;
  /** The order that brought it. */
  order?: number;
  open?: boolean;
  /** Empty and flattened. */
  folded?: boolean;
  pocket?: boolean;
}

/** One piece of goods out of its carton. */
export interface LooseUnit extends Pose {
  id: number;
  /** The order line that it came from. */
  l: OrderLine;
  /** The carton that it was taken from. */
  from?: number;
  pocket?: boolean;
  /** Its price tag was taken down: it gets no other one by itself until it has been in the hands. */
  plain?: true;
}

export interface LooseLamp extends Pose {
  id: number;
  /** Key of `LAMPS`. */
  type: string;
  pocket?: boolean;
}

// ---- Orders ----

export type OrderKind =
  'seed' | 'pot' | 'soil' | 'lamp' | 'gadget' | 'deco' | 'furn' | 'drink' | 'acc' | 'item';

export interface OrderLine {
  kind: OrderKind;
  /** Strain id, or the key in the kind's catalogue. */
  id: number | string;
  /** Index into `SEED_PACKS`. */
  pk?: number;
  label: string;
  /** Of one unit. */
  price: number;
  /** 1 when missing. */
  qty?: number;
  /** Pieces still in the carton, once they are counted. */
  left?: number;
}

export interface OrderRecord {
  id: number;
  items: OrderLine[];
  /** Calendar days of payment and arrival. */
  day: number;
  eta: number;
  /** Key of `DELIVERY`. */
  deliv: string;
  total: number;
}
