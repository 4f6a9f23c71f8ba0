import type { Mesh } from './shape/mesh';

export interface Material {
  /** sRGB, as #rrggbb. */
  colour: string;
  /** The material that this one is a part of, drawn in the same call: only the colour stays its own. */
  within?: string;
  metal?: number;
  rough?: number;
  /** Below 1 the material is see-through. */
  alpha?: number;
  glow?: string;
  /** A WebP file's bytes. */
  picture?: Uint8Array;
  /** Its parts have their colours in a small picture and not in their corners. */
  swatches?: boolean;
  /** With swatches: when the game lets it glow, each part does so in its own colour. */
  lamp?: boolean;
}

export type Palette = Record<string, Material>;

export interface Model {
  mesh: Mesh;
  palette: Palette;
}

/** Colours that are drawn in one call, as parts of one material. */
export const within = (host: string, colours: Record<string, string>): Palette =>
  Object.fromEntries(Object.entries(colours).map(([name, colour]) => [name, { colour, within: host }]));
