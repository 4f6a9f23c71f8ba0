// Colours, and the materials that carry them.
import { linear } from '../../kit/colour';
import type { Vec } from '../../kit/numbers';
import type { Colour } from './sheet';

export type Colours = Record<string, string>;

export interface Paint {
  material: string;
  /** Linear colour that vertices carry on top of the material's own. */
  tint: Vec;
}

/** The game recolours materials by name, but for this one: it holds all fixed colours in its vertices. */
export const FIXED = 'Grey';
const WHITE: Vec = [1, 1, 1];

/** One material for each named colour, so that the game can change it. */
export function changeable(colours: Colours): (colour: Colour) => Paint {
  return (colour) => {
    if (colour.startsWith('#')) return { material: FIXED, tint: linear(colour) };
    if (!colours[colour]) throw new Error(`No colour is named ${colour}`);
    return { material: colour, tint: WHITE };
  };
}

/** One material for everything: such people are drawn in a single call. */
export function fixed(colours: Colours): (colour: Colour) => Paint {
  return (colour) => {
    const hex = colour.startsWith('#') ? colour : colours[colour];
    if (!hex) throw new Error(`No colour is named ${colour}`);
    return { material: FIXED, tint: linear(hex) };
  };
}
