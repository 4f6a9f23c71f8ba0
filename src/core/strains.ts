// The strains that the seed shop sells. The rows are shared by everybody: whoever needs values of its own
// in one (a stack, a clone, a sown seed) takes a copy.
import {
  type AutoAllele,
  CATALOG,
  type Genotype,
  isAuto,
  MUTS,
  type MutKey,
  mutOf,
  type Pair,
  type SownSeed,
} from './genetics';
import { clamp } from './rng';

export interface Strain extends Readonly<SownSeed> {
  /** zł per seed; a pack multiplies it. */
  readonly price: number;
}

export interface SeedPack {
  /** Feminised seeds. */
  readonly fem: boolean;
  /** Seeds in the pack. */
  readonly n: number;
  /** Multiplies the price of one seed. */
  readonly k: number;
  readonly label: string;
}

/** Carts and orders refer to a pack by its place in this list. */
export const SEED_PACKS: readonly SeedPack[] = [
  { fem: true, n: 1, k: 1, label: 'Fem ×1' },
  { fem: true, n: 3, k: 2.7, label: 'Fem ×3' },
  { fem: true, n: 5, k: 4.2, label: 'Fem ×5' },
  { fem: false, n: 5, k: 2.2, label: 'Reg ×5' },
  { fem: false, n: 10, k: 3.9, label: 'Reg ×10' },
];

/** zł for one pack. */
export function packPrice(strain: { price: number }, pack: SeedPack): number {
  return Math.round(strain.price * pack.k);
}

export interface StrainTags {
  type: 'Indica' | 'Sativa' | 'Hybryda';
  /** Flowers by age. */
  auto: boolean;
  /** Share of sativa, 0 to 1. */
  sat: number;
  /** Labels of the mutations that show. */
  vis: string[];
  label: string;
}

/** How labels and shop filters sort a genotype. */
export function strainTags(g: Genotype): StrainTags {
  const sat = (g.sativa[0] + g.sativa[1]) / 2;
  const auto = isAuto(g);
  const copies = mutOf(g);
  const vis = MUTS.filter(({ key }) => copies[key] === 2).map(({ label }) => label);
  const type = sat < 0.3 ? 'Indica' : sat > 0.7 ? 'Sativa' : 'Hybryda';
  let share = '';
  if (type === 'Hybryda') {
    share = sat >= 0.5 ? ` ${Math.round(sat * 100)}% sat` : ` ${Math.round(100 - sat * 100)}% ind`;
  }
  return { type, auto, sat, vis, label: `${type}${share} · ${auto ? 'auto' : 'foto'}` };
}

const FOUNDER_PRICES: Record<number, number> = { 1: 40, 2: 45, 3: 55, 4: 30 };

type OldRow = [
  id: number,
  name: string,
  sat: number,
  kind: 'foto' | 'auto',
  yieldFactor: number,
  heightFactor: number,
  thc: number,
  colour: 'green' | 'purple',
  price: number,
];

// biome-ignore format: a table
const OLD: OldRow[] = [
  // id, name,             sativa, kind, yield, height, THC %, colour, price
  [11, 'Leśny Kush',        0.15, 'foto', 1.05, 0.85, 19, 'green',  30],
  [12, 'Złota Haze',        0.85, 'foto', 1.1,  1.25, 21, 'green',  45],
  [13, 'Mazurska Mgła',     0.5,  'foto', 1,    1,    17, 'purple', 25],
  [14, 'Szybki Bolek Auto', 0.35, 'auto', 0.6,  0.65, 15, 'green',  20],
  [15, 'Tatrzański Wiatr',  0.65, 'foto', 0.95, 1.1,  18, 'green',  30],
];

type NewRow = [
  id: number,
  name: string,
  sat: number,
  kind: 'foto' | 'auto',
  vigour: number,
  stretch: number,
  resin: number,
  plon: number,
  purple: number,
  pistils: number,
  price: number,
  note: string,
  mutation?: MutKey,
  alleles?: Pair,
];

// One mutated allele is carried unseen, two show.
const HIDDEN: Pair = [0, 1];
const SEEN: Pair = [1, 1];

// biome-ignore format: a table
const NEW: NewRow[] = [
  // id, name,                  sativa, kind,  vigour, stretch, resin, yield, purple, pistils, price, note, mutation
  [21, 'Afgański Kamień',        0.06, 'foto', 0.55, 0.2,  0.86, 0.8,  0.2,  0.6,   45, 'czysta indica z gór, gruba żywica'],
  [22, 'Bałtycki Kush',          0.14, 'foto', 0.62, 0.28, 0.78, 0.76, 0.3,  0.4,   40, 'krępa, szybka', 'mono', HIDDEN],
  [23, 'Czarna Pierzyna',        0.1,  'foto', 0.5,  0.25, 0.8,  0.7,  0.95, 0.85,  60, 'prawie czarny fiolet w chłodne noce'],
  [24, 'Tropikalny Świt',        0.95, 'foto', 0.85, 0.95, 0.62, 0.55, 0.08, 0.25,  55, 'długie kwitnienie, olbrzymi stretch', 'aurea', HIDDEN],
  [25, 'Andyjska Iskra',         0.9,  'foto', 0.78, 0.85, 0.7,  0.58, 0.15, 0.35,  50, 'smukłe, wąskie listki'],
  [26, 'Cytrynowa Strzała',      0.8,  'foto', 0.75, 0.75, 0.72, 0.62, 0.1,  0.2,   45, 'sativa z cytrusowym aromatem'],
  [27, 'Wiśniowy Sad',           0.5,  'foto', 0.66, 0.5,  0.76, 0.68, 0.75, 0.9,   50, 'zbalansowana, czerwonawe słupki', 'duck', HIDDEN],
  [28, 'Miodowy Kompromis',      0.58, 'foto', 0.7,  0.55, 0.74, 0.72, 0.2,  0.55,  45, 'hybryda z lekką przewagą sativy'],
  [29, 'Nocna Mgła',             0.4,  'foto', 0.6,  0.45, 0.8,  0.7,  0.4,  0.5,   45, 'hybryda z przewagą indiki', 'varie', HIDDEN],
  [31, 'Błyskawica Auto',        0.2,  'auto', 0.58, 0.3,  0.68, 0.6,  0.2,  0.5,   35, 'indica-auto, ok. 10 tygodni od nasiona'],
  [32, 'Kolibrowa Auto',         0.75, 'auto', 0.68, 0.55, 0.62, 0.55, 0.1,  0.3,   40, 'sativa-auto, wyższa i lżejsza'],
  [33, 'Fioletowy Ekspres Auto', 0.5,  'auto', 0.6,  0.45, 0.7,  0.6,  0.85, 0.8,   45, 'hybryda-auto, fioletowieje'],
  [34, 'Mini Bolek Auto',        0.3,  'auto', 0.5,  0.25, 0.6,  0.5,  0.2,  0.4,   30, 'mała na parapet', 'dwarf', HIDDEN],
  [41, 'Kacza Stopa',            0.45, 'foto', 0.6,  0.45, 0.72, 0.62, 0.3,  0.6,  120, 'legendarna mutacja: liście jak płetwy', 'duck', SEEN],
  [42, 'Kacza Stopa Auto',       0.4,  'auto', 0.55, 0.35, 0.66, 0.55, 0.3,  0.6,  140, 'kacza stopa w wersji auto', 'duck', SEEN],
  [43, 'Jednolistny Mnich',      0.2,  'foto', 0.58, 0.3,  0.76, 0.64, 0.25, 0.5,  110, 'każdy liść to jeden szeroki listek', 'mono', SEEN],
  [44, 'Biała Pstrokatka',       0.5,  'foto', 0.6,  0.5,  0.72, 0.6,  0.2,  0.4,  130, 'liście w kremowe smugi, wolniej rośnie', 'varie', SEEN],
  [45, 'Złoty Smok',             0.72, 'foto', 0.7,  0.7,  0.7,  0.58, 0.05, 0.25, 120, 'limonkowo-złote liście', 'aurea', SEEN],
  [46, 'Kędzior',                0.35, 'foto', 0.6,  0.4,  0.74, 0.62, 0.3,  0.7,  100, 'skręcone, pofalowane listki', 'curly', SEEN],
  [47, 'Leśny Krasnal',          0.25, 'foto', 0.55, 0.2,  0.74, 0.58, 0.4,  0.6,   90, 'karzeł: dorasta do kolan', 'dwarf', SEEN],
];

// Ids come in groups that others select by: 1–4 founders, 11–15 older strains, 21–29 newer ones, 31–34 newer
// autoflowering ones, 41–47 stable mutants.
export const STRAINS: readonly Strain[] = [
  ...CATALOG.map((seed) => ({
    ...seed,
    g: { ...seed.g, mut: noMutations() },
    price: FOUNDER_PRICES[seed.id],
  })),
  ...OLD.map(older),
  ...NEW.map(newer),
];

function older([id, name, sat, kind, yieldFactor, heightFactor, thc, colour, price]: OldRow): Strain {
  const g: Genotype = {
    sativa: around(sat),
    wigor: around(0.45 + 0.25 * heightFactor),
    stretch: around(0.2 + 0.5 * (heightFactor - 0.6)),
    zywica: around((thc - 10) / 14),
    plon: around(0.3 + 0.5 * (yieldFactor - 0.6)),
    antocyjany: around(colour === 'purple' ? 0.88 : 0.15),
    slupki: around(0.3 + 0.2 * (id % 3)),
    auto: autoPair(kind),
    mut: noMutations(),
  };
  return { id, name, gen: 'P', price, g };
}

function newer(row: NewRow): Strain {
  const [id, name, sat, kind, vigour, stretch, resin, plon, purple, pistils, price, note, mutation, alleles] =
    row;
  const mut = noMutations();
  if (mutation && alleles) mut[mutation] = [...alleles];
  const g: Genotype = {
    sativa: around(sat, 0.03),
    wigor: around(vigour),
    stretch: around(stretch),
    zywica: around(resin),
    plon: around(plon),
    antocyjany: around(purple),
    slupki: around(pistils),
    auto: autoPair(kind),
    mut,
  };
  return { id, name, gen: 'P', price, note, g };
}

/** Two alleles on both sides of a value. */
function around(value: number, spread = 0.04): Pair {
  return [clamp(value + spread, 0, 1), clamp(value - spread, 0, 1)];
}

function autoPair(kind: 'foto' | 'auto'): [AutoAllele, AutoAllele] {
  return kind === 'auto' ? ['a', 'a'] : ['A', 'A'];
}

function noMutations(): Record<MutKey, Pair> {
  return { duck: [0, 0], mono: [0, 0], varie: [0, 0], dwarf: [0, 0], curly: [0, 0], aurea: [0, 0] };
}
