// Canned drinks: the catalogue, and the registry of goods machines with the cooler as its first row. Loading this module
// also puts the cooler on sale and the drinks into cartons of their own.
import type { BufferGeometry, Material } from 'three';
import { counted } from '../../core/decimals';
import { CARTON_N } from '../../core/give';
import type { OrderLine } from '../../core/types';
import { FURNITURE, MODELS } from '../../room/furniture';
import { canGeo, canMat } from './can';
import { BOX_CATS } from './cartons';
import { cooler, LANES } from './cooler';
import { DRINKS } from './drinks';

export { CARTON_N } from '../../core/give';
export { canMat, canModel, drinkThumb } from './can';
export { DRINK_IDS, DRINKS, type Drink, type DrinkId } from './drinks';

/** zł for a carton. */
export function drinkCarton(id: string): number {
  return Math.round(100 * DRINKS[id].buy * CARTON_N) / 100;
}

type Triple = [x: number, y: number, z: number];

/** A place into which pieces slide one behind another, in the machine's frame. */
export interface MachineLane {
  /** The front piece. */
  p: Triple;
  /** The step from one piece to the one behind it. */
  d: Triple;
  shelf: number;
}

/** A machine that sells goods by the piece. Its stock lives in the record of its piece of furniture. */
export interface MachineDef {
  name: string;
  icon: string;
  /** The word for pieces, as in "12 puszek". */
  unit: string;
  lanes: MachineLane[];
  /** Pieces in a lane. */
  cap: number;
  shelfOf(lane: MachineLane): number;
  /** The goods that an order line puts into the machine, or null. */
  accepts(line: OrderLine): string | null;
  /** One piece; all pieces share it. */
  readonly geo: BufferGeometry;
  mat(id: string): Material[];
  /** A short name for the goods. */
  label(id: string): string;
}

/** By type of furniture. */
export const MACHINES: Record<string, MachineDef> = {};

export function registerMachine(type: string, def: MachineDef): MachineDef {
  MACHINES[type] = def;
  return def;
}

const known = (id: string) => Object.hasOwn(DRINKS, id);

registerMachine('drinkcooler', {
  name: 'Lodówka z napojami',
  icon: '🥤',
  unit: 'puszek',
  lanes: LANES,
  cap: 4,
  shelfOf: (lane) => lane.shelf,
  accepts: ({ kind, id }) => (kind === 'drink' && known(String(id)) ? String(id) : null),
  get geo() {
    return canGeo();
  },
  mat: canMat,
  label: (id) => (known(id) ? DRINKS[id].short : id),
});

FURNITURE.drinkcooler = {
  name: 'Lodówka z napojami',
  price: 1450,
  emoji: '🥤',
  note: 'przeszklona, podświetlana, na 120 puszek: postaw w sali, klienci dokupują napoje przy kasie. Uzupełniasz ją kartonem w rękach (E na lodówce), F otwiera panel z cenami',
};
MODELS.drinkcooler = cooler;
BOX_CATS.napoje ??= { icon: '🥤', label: 'NAPOJE', col: '#b48a55' };

/** The form of "puszka" that follows a number. */
export const plural = (n: number): string => counted(n, 'puszkę', 'puszki', 'puszek');

/** An amount without its unit: "7", "7,50". */
export function zl(v: number): string {
  const rounded = Math.round(100 * v) / 100;
  return rounded.toFixed(Number.isInteger(rounded) ? 0 : 2).replace('.', ',');
}
