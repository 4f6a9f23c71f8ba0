// People dress from the inside out, and every garment makes room for what is worn beneath it.
import type { Body } from '../body/body';
import type { Field } from '../shape/field';
import type { Item } from './sheet';

export interface Fitting {
  body: Body;
  /** The body without head, hands and feet, with all clothes that are worn so far. */
  worn: Field;
}
export type Garment = (fitting: Fitting) => Item[];
