// Records that the player's components, the shell and the shop share. Metres and radians in the room's frame.
import type { Mesh, Object3D } from 'three';
import type { BoxRecord, FurnitureRecord, JarRecord, LooseLamp, LooseUnit } from '../core/types';

/** A floor rectangle that blocks walking, however low the thing is. */
export interface Collider {
  x0: number;
  x1: number;
  z0: number;
  z1: number;
  /** Height of its top, for what flies or is aimed over it; none for whatever is taller than people. */
  y1?: number;
  /** The movable thing that it belongs to. */
  mov?: string;
}

export interface Footprint extends Collider {
  y0: number;
  y1: number;
}

export type MovableKind = 'furniture' | 'box' | 'item' | 'lamp';

export interface MovableOptions {
  name?: string;
  kind?: MovableKind;
  /** Its footprint blocks walking; by default true for all but items. */
  block?: boolean;
  packable?: boolean;
  /** Category of the carton it is packed in. */
  cat?: string;
  id?: string;
  /** Fits into the pocket. */
  small?: boolean;
  /** Things that ride along: they neither hold this one down nor stand in its way. */
  carries?: (other: Movable) => boolean;
  kg?: number;
  use?: string;
}

interface Thing {
  id: string;
  obj: Object3D;
  opt: MovableOptions;
  col: Collider | null;
  /** Where it was picked up; null when it came from the pocket. */
  home: { parent: Object3D; pos: [number, number, number]; ry: number } | null;
  /** Name of the surface it was last set down on. */
  surface: string | null;
  /** In the air: never an obstacle, never posed. */
  flying?: boolean;
  /** Never offered a place half over an edge. */
  noEdge?: boolean;
  /** The goods that it is one piece of. */
  unit?: SaleUnit;
  /** What the room's equipment is for. */
  use?: string;
}

/** What a thing is, and the saved record behind it. */
export type Saved =
  | { type: 'jar'; rec: JarRecord }
  | { type: 'furn'; rec: FurnitureRecord }
  | { type: 'lamp'; rec: LooseLamp }
  | { type: 'box'; rec: BoxRecord }
  | { type: 'unit'; rec: LooseUnit };

/**
 * Everything that can be picked up has one of these in the carry engine's registry; `type` tells what it is. Equipment of
 * the room (`fix`) and pieces of the hall (`dist`) have no record of their own.
 */
export type Movable = Thing & (Saved | { type?: 'fix' | 'dist'; rec?: undefined });
export type Jar = Movable & { type: 'jar' };
export type Furniture = Movable & { type: 'furn' };
export type Lamp = Movable & { type: 'lamp' };
export type Carton = Movable & { type: 'box' };
export type Unit = Movable & { type: 'unit' };

export interface SurfaceOptions {
  name?: string;
  /** Height of the top in the mesh's own frame; by default the top of its bounds. */
  y?: number;
  floor?: boolean;
  /** A shelf inside a display case. */
  cse?: boolean;
  /** Metres above the top that count as well for jars: whoever looks into a case means its shelf, not what is behind. */
  room?: number;
}

export interface Surface {
  mesh: Mesh;
  opt: SurfaceOptions;
}

/** Where the held thing would stand. */
export interface CarryTarget {
  x: number;
  y: number;
  z: number;
  ry: number;
  floor: boolean;
  surface: SurfaceOptions;
  /** Root of the thing that the surface belongs to. */
  owner: Object3D | null;
  /** Half over an edge: it will tip off. */
  edge: boolean;
  ok: boolean;
  why?: string;
}

/** One kind of goods, by the piece. */
export interface SaleUnit {
  /** Kind word, colon, id: price tags match pieces by it. */
  key: string;
  name: string;
  kg: number;
  /** Speed in m/s at which it breaks on landing; 0 for what never does. */
  frag: number;
  /** Colour of the shards. */
  tint?: string;
  /** Breaking it spills water. */
  water?: boolean;
  build(): Object3D;
}

/** What a component offers when the player aims near one of its objects. */
export interface NearHint {
  /** Markup: names inside are escaped already. */
  text: string;
  /** Runs on E. */
  act?: () => void;
  /** Other keys by their physical code. */
  key?: Record<string, () => void>;
}
