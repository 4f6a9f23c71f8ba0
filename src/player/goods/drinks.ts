export interface Drink {
  name: string;
  /** As printed on the can and the price strip. */
  short: string;
  sub: string;
  /** zł for a can: wholesale, and suggested to customers. */
  buy: number;
  sell: number;
  /** The can, the band around it, and the name on it. */
  col: string;
  band: string;
  ink: string;
  /** The word on the band. */
  logo: string;
  emoji: string;
}

/** In the order in which they are offered. */
const CATALOGUE = {
  konopton: {
    name: 'Konopton Ice Tea',
    short: 'Konopton',
    sub: 'mrożona herbata z liściem konopi i brzoskwinią',
    buy: 2.6,
    sell: 8,
    col: '#f2b134',
    band: '#2f7d3a',
    ink: '#1d3a12',
    logo: 'ICE TEA',
    emoji: '🍑',
  },
  bongacola: {
    name: 'Bonga-Cola',
    short: 'Bonga-Cola',
    sub: 'cola „z bąbelkami jak w bongu”, zero procent szkła',
    buy: 2.2,
    sell: 7,
    col: '#c3162b',
    band: '#f4f1ea',
    ink: '#ffffff',
    logo: 'ORIGINAL',
    emoji: '🥤',
  },
  redbud: {
    name: 'Red Bud',
    short: 'Red Bud',
    sub: 'energetyk: doda ci liści',
    buy: 3.4,
    sell: 10,
    col: '#1f3e8c',
    band: '#c9ccd2',
    ink: '#ffffff',
    logo: 'ENERGY',
    emoji: '⚡',
  },
  spliffanta: {
    name: 'Spliffanta',
    short: 'Spliffanta',
    sub: 'pomarańczowa, gazowana, z kroplą skórki',
    buy: 2.3,
    sell: 7,
    col: '#ff7a12',
    band: '#1f5fbf',
    ink: '#ffffff',
    logo: 'ORANGE',
    emoji: '🍊',
  },
} satisfies Record<string, Drink>;

export type DrinkId = keyof typeof CATALOGUE;
/** Saved games and cartons name them in plain text. */
export const DRINKS: Readonly<Record<string, Drink>> = CATALOGUE;
export const DRINK_IDS = Object.keys(DRINKS);
