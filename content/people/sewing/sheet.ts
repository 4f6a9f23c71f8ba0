// What people are sewn from. All places and lengths are in pattern metres (see kit/skeleton.ts).
import type { Vec } from '../../kit/numbers';
import type { BoneName } from '../../kit/skeleton';
import type { Hang } from '../body/weights';
import type { Fine } from '../mesh/surface';
import type { Field } from '../shape/field';

/** A name from the person's colours, which the game may change, or a fixed '#rrggbb'. */
export type Colour = string;

/** The surface of a volume, as far as none of its ends cuts it off: cloth, skin or hair. */
export interface Sheet {
  colour: Colour;
  volume: Field;
  /** Where to look for the surface. Mirrored sheets are made for x >= 0 only. */
  box: readonly [x0: number, x1: number, y0: number, y1: number, z0: number, z1: number];
  /** Width of the cells in which details are found before the mesh is simplified. */
  cell: number;
  fine?: { x?: Fine[]; y?: Fine[]; z?: Fine[] };
  lopsided?: boolean;
  ends?: readonly End[];
  patches?: readonly Patch[];
  /** How much an error of its shape counts: more gives it more triangles. */
  worth?: number | Field;
  longestEdge?: number | Field;
  /** Shaded softly, unless its faces meet at more than this angle in degrees. */
  crease?: number;
  /** Moves with this bone alone; else like the body beneath it. */
  bone?: BoneName;
  hang?: Hang;
  /** One sees up under it, so what it covers goes on beneath for so many metres. */
  airy?: number;
  /** Sheets before it are hidden within its volume, and here; or not at all. */
  hides?: Field | 'nothing';
  /** Clothes make no room for it: hair, hats, bags. */
  loose?: boolean;
  /** Lies flat on other cloth: casts no shade, and hides nothing. */
  flat?: boolean;
  /** Multiplied with the colour: below 1 is darker. */
  tint?: Tint | ((x: number, y: number, z: number) => Vec);
}

/** Where cloth ends: it stays where the field is negative, and its edge is turned in. */
export interface End {
  at: Field;
  /** Depth of the turned edge; `toSkin` closes the gap to the body. None: left raw. */
  hem?: number | 'toSkin';
}

/** A part of a sheet that looks different. */
export interface Patch {
  within: Field;
  colour?: Colour;
  tint?: Tint;
}

/** Less light, or less of one colour. */
export type Tint = number | Vec;

/** Small things made triangle by triangle: eyes, buttons, buckles. */
export interface Piece {
  points: number[];
  corners: number[];
  colour: Colour;
  /** A colour for every vertex, multiplied with the piece's own. */
  tints?: number[];
  normals?: number[];
  /** What the game may move of a face, for every vertex: see `MARK`. */
  marks?: number[];
  mirrored?: boolean;
  bone?: BoneName;
}

/** Eyes that shut and a mouth that opens. The game finds them by what their vertices lack of full opacity. */
export const MARK = { eye: 1, lashes: 2, upperLip: 3, lowerLip: 4 };

export type Item = Sheet | Piece;
export const isSheet = (item: Item): item is Sheet => 'volume' in item;
