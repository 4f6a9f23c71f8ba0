// What a plant is made of. A shoot is a chain of nodes, each with the internode below it, its leaves and the
// buds from which side shoots grow.
//
// Metres in the plant's own frame: the origin is the centre of the soil surface, y points up. An azimuth is an
// angle in radians whose direction is (cos az, 0, sin az).
import type { Vec3 } from '../rng';

export interface Branch {
  id: number;
  /** The shoot it grows from; null for the main stem. */
  parent: Branch | null;
  /** The node it grows from; null for the main stem. */
  pNode: PlantNode | null;
  /** 0 main stem, 1 side shoot, 2 side shoot of a side shoot. There is no higher order. */
  order: number;
  /** From base to tip. */
  nodes: PlantNode[];
  /** The tip still grows; false after topping. */
  apex: boolean;
  topped: boolean;
  /** Bent down by training. */
  lst: boolean;
  /** Progress towards the next node, which is made at 1. */
  prog: number;
  /** Unit direction of the first internode. */
  dir0: Vec3;
  az0: number;
  /** Removed. */
  cut: boolean;
  /** The base; set by `layout`. */
  start: Vec3;
  /** Tied down after a bend by hand. */
  tied: boolean;
  /** Snapped by a bend, until taped. */
  broken: boolean;
  /** Being bent by the player at this moment; never saved. */
  holding: boolean;
  /** Tucked under the net. */
  scrog: boolean;
  /** Pinched instead of cut. */
  fim: boolean;
}

export interface PlantNode {
  id: number;
  b: Branch;
  /** Place along the shoot, 0 at the base. */
  idx: number;
  /** Days. */
  age: number;
  /** Length of the internode now, and what it grows to. */
  len: number;
  tLen: number;
  /** Unit direction of the internode. */
  dir: Vec3;
  /** Where the internode springs back to after a bend by hand. */
  rest: Vec3 | null;
  /** Azimuth of the leaves. */
  az: number;
  /** Leaves stand in an opposite pair. */
  opp: boolean;
  leaves: Leaf[];
  /** One beside each true leaf. */
  buds: AxillaryBud[];
  /** Flowers here. */
  site: boolean;
  /** Wet flower, g. */
  mass: number;
  /** Days in flower. */
  flAge: number;
  /** The upper end of the internode. `layout` replaces the point and never moves it, so it may be kept. */
  pos: Vec3;
  /** Weight carried above, for the stem's thickness; kept by the mesh builder, not saved. */
  load: number;
}

export interface Leaf {
  az: number;
  /** Leaflets; 0 marks a cotyledon. */
  n: number;
  /** Length now, and what it grows to. */
  size: number;
  tSize: number;
  /** Yellowing: 0 healthy, falls above 1.4. */
  y: number;
  /** Burnt tips, 0 to 1. */
  burn: number;
  /** Purple, 0 to 1. */
  pur: number;
  /** Senescence: falls above 1.15. */
  sen: number;
  /** Upward curl. */
  cup: number;
  droop: number;
  /** Fallen or removed. */
  gone: boolean;
  /** A fixed tilt, −0.2 to 0.2. */
  tilt: number;
}

export interface AxillaryBud {
  az: number;
  /** The shoot grown from it. */
  br: Branch | null;
  /** It will never grow. */
  lost: boolean;
}

/** One counter numbers the shoots and nodes of all plants; node ids feed `hashN`. */
export const ids = {
  next: 1,
  /** Keeps new ids above one that is in use. */
  above(id: number) {
    if (id >= this.next) this.next = id + 1;
  },
};
