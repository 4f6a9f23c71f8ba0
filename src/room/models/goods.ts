/*
 * Maps the ids of nutrients, remedies and supplies to functions that build their models, and
 * serves copies of the results. The looks of the bottles are plain data here, while the shapes
 * come from the bottle and supply builders. `ITEM_IDS` is taken from the same map, so an entry
 * added there is at once both listed and available.
 */
import type { Group } from 'three';
import { type BottleLook, dropperBottle, nutrientBottle, sprayBottle } from './bottles';
import { copyOf } from './copies';
import {
  bovedaPack,
  clipsBag,
  doypack,
  gelTub,
  stickyTraps,
  stripsTube,
  tapeRoll,
  wireSpool,
} from './supplies';

/**
 * Both measures shrink, which leaves about 0.816² · 0.825 = 0.55 of the default bottle's volume,
 * fitting 250 ml beside 500 ml.
 */
const SMALL = { r: 0.031, h: 0.165 };

const NUT_LOOK: Record<string, BottleLook> = {
  grow: { title: 'GROW', sub: 'azot · faza wzrostu', vol: '500 ml', color: '#4f9a3a' },
  bloom: { title: 'BLOOM', sub: 'fosfor i potas · kwitnienie', vol: '500 ml', color: '#9a4fb5' },
  calmag: { title: 'CALMAG', sub: 'wapń i magnez', vol: '250 ml', color: '#8a8270', ...SMALL },
  pk: {
    title: 'PK BOOSTER',
    sub: 'dopalacz kwitnienia',
    vol: '250 ml',
    color: '#d0862a',
    body: '#1d1d1d',
    ...SMALL,
  },
};

/**
 * The id becomes both the key in the map and the key of the label, so a label belongs to one
 * product.
 */
const nutrients = Object.entries(NUT_LOOK).map(([id, look]): [string, () => Group] => [
  id,
  () => nutrientBottle(id, look),
]);

/**
 * A later entry with the same id would replace an earlier one, including those spread in from
 * `nutrients`.
 */
const BUILDERS = new Map<string, () => Group>([
  ...nutrients,
  [
    'phdown',
    () =>
      nutrientBottle('phdown', {
        title: 'pH DOWN',
        sub: 'kwas fosforowy 81%',
        vol: '250 ml',
        color: '#c8362b',
        cap: '#c8362b',
        ...SMALL,
      }),
  ],
  [
    'neem',
    () =>
      sprayBottle('neem', {
        title: 'OLEJ NEEM',
        sub: 'przędziorki · mszyce',
        vol: '500 ml',
        color: '#6f7d2a',
        body: '#e9e3c8',
        opacity: 0.75,
        liquid: '#a7882c',
      }),
  ],
  [
    'soap',
    () =>
      sprayBottle('soap', {
        title: 'MYDŁO POTAS.',
        sub: 'mszyce · przędziorki',
        vol: '500 ml',
        color: '#2f78b0',
      }),
  ],
  [
    'sulfur',
    () =>
      sprayBottle('sulfur', {
        title: 'SPRAY Z SODĄ',
        sub: 'na mączniaka',
        vol: '500 ml',
        color: '#d8a72a',
        head: '#e9ebed',
        trigger: '#d8a72a',
      }),
  ],
  [
    'bt',
    () =>
      doypack('bt', {
        title: 'BACILLUS BT',
        sub: 'na gąsienice · proszek',
        vol: '50 g',
        color: '#3a7f6a',
      }),
  ],
  [
    'sts',
    () => dropperBottle('sts', { title: 'STS', sub: 'srebro koloidalne', vol: '30 ml', color: '#6a7480' }),
  ],
  ['sticky', stickyTraps],
  ['wire', wireSpool],
  ['clip', clipsBag],
  ['tape', tapeRoll],
  ['strips', stripsTube],
  ['gel', gelTub],
  ['boveda', bovedaPack],
]);

/** The nutrients, remedies and supplies that have a model. */
export const ITEM_IDS: ReadonlySet<string> = new Set(BUILDERS.keys());

/** The model of a nutrient, remedy or supply; null for every id outside `ITEM_IDS`. */
export function itemModel(id: string): Group | null {
  const build = BUILDERS.get(id);
  // The prefix keeps these ids apart from gadgets and decorations, whose originals are in the same
  // store. An unknown id returns before anything is stored.
  return build ? copyOf(`item:${id}`, build) : null;
}
