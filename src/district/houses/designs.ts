// The twelve houses that the city's rows repeat, and what their shops sell.
import type { HouseRecord } from './house';

/**
 * Designs are chosen by position, so inserting or reordering entries changes which one an index
 * gives. A missing `win`, and a shop's missing `doorLeft`, are drawn from the house's seed.
 */
export const PRESETS: readonly Readonly<HouseRecord>[] = [
  {
    w: 6.0,
    floors: 4,
    gable: 'gzyms',
    ground: 'schodki',
    wall: 'brick',
    tint: 'czarna',
    paint: 'zielen',
    win: 'naswietle',
  },
  {
    w: 6.6,
    floors: 4,
    gable: 'gzyms',
    ground: 'magazyn',
    wall: 'brick',
    tint: 'czerwona',
    paint: 'zielen',
    win: 'szprosy',
  },
  { w: 5.2, floors: 4, gable: 'schodkowy', ground: 'zwykly', wall: 'brick', tint: 'brazowa', paint: 'czern' },
  {
    w: 5.6,
    floors: 4,
    gable: 'dzwonowy',
    ground: 'schodki',
    wall: 'brick',
    tint: 'ciemna',
    paint: 'bordo',
    doorLeft: true,
  },
  {
    w: 7.2,
    floors: 5,
    gable: 'gzyms',
    ground: 'sklep',
    wall: 'plaster',
    tint: 'biel',
    paint: 'granat',
    win: 'szprosy',
  },
  {
    w: 4.8,
    floors: 5,
    gable: 'szyjowy',
    ground: 'zwykly',
    wall: 'brick',
    tint: 'czerwona',
    paint: 'zielen',
    doorLeft: true,
  },
  { w: 6.4, floors: 4, gable: 'gzyms', ground: 'schodki', wall: 'plaster', tint: 'szary', paint: 'czern' },
  { w: 5.0, floors: 3, gable: 'dzwonowy', ground: 'sklep', wall: 'brick', tint: 'jasna', paint: 'grafit' },
  {
    w: 6.8,
    floors: 4,
    gable: 'gzyms',
    ground: 'magazyn',
    wall: 'brick',
    tint: 'szara',
    paint: 'szalwia',
    win: 'szprosy',
  },
  {
    w: 5.4,
    floors: 4,
    gable: 'schodkowy',
    ground: 'schodki',
    wall: 'brick',
    tint: 'czarna',
    paint: 'zielen',
  },
  {
    w: 6.2,
    floors: 5,
    gable: 'gzyms',
    ground: 'zwykly',
    wall: 'plaster',
    tint: 'krem',
    paint: 'zielen',
    win: 'naswietle',
  },
  { w: 4.6, floors: 4, gable: 'szyjowy', ground: 'sklep', wall: 'brick', tint: 'ciemna', paint: 'zielen' },
];
const AMS_PRESETS = PRESETS.length;

/**
 * Some of these are keys of WARES_OF in ground.ts, which picks what the shop window shows; a board
 * renamed here but not there shows trifles.
 */
export const SIGNS = [
  'ANTYKWARIAT',
  'KWIATY',
  'ROWERY · NAPRAWA',
  'GALERIA',
  'PIEKARNIA',
  'ZEGARMISTRZ',
  'WINA',
  'SKLEP RAMEN',
  'KAWIARNIA',
  'PŁYTY · WINYLE',
  'SER I CHLEB',
  'OPTYK',
];

/** A copy of design `i`, counted around the table; the seed also chooses what a shop is called. */
export function amsPreset(i: number, seed = i): HouseRecord {
  // A fresh object, because groundShop writes `_sign` into its record and the table is shared.
  // Adding the length before the second remainder brings negative indices back: -1 gives 11, and
  // 14 gives 2.
  const h: HouseRecord = {
    ...PRESETS[((i % AMS_PRESETS) + AMS_PRESETS) % AMS_PRESETS],
    seed: 101 + 17 * seed,
  };
  // Design 4 is a shop: with the default seed it is called PIEKARNIA, with seed 10 SER I CHLEB.
  if (h.ground === 'sklep') h.sign = SIGNS[seed % SIGNS.length];
  return h;
}
