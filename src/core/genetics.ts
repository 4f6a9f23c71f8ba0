// What a plant inherits, and how two parents make a child.
import { clamp, type Random, RNG, TAU } from './rng';

export type LocusKey = 'sativa' | 'wigor' | 'stretch' | 'zywica' | 'plon' | 'antocyjany' | 'slupki';
export type MutKey = 'duck' | 'mono' | 'varie' | 'dwarf' | 'curly' | 'aurea';

/** One value from the mother, one from the father. */
export type Pair = [number, number];
/** 'a' makes a plant flower by age, but only when both parents gave it. */
export type AutoAllele = 'A' | 'a';

export interface Genotype extends Record<LocusKey, Pair> {
  auto: [AutoAllele, AutoAllele];
  /** 1 marks an allele with the mutation. It shows on the plant only when both have it. */
  mut?: Partial<Record<MutKey, Pair>>;
}

/** Chance to germinate of seeds that tell none. */
export const VIABLE = 0.94;

/** One kind of seed. */
export interface SeedRecord {
  /** Below 1000 for the shop's strains. */
  id: number;
  name: string;
  /** "P" for a shop strain, "F" and a number for a cross, "S1" for a self-pollinated seed. */
  gen: string;
  /** Missing on bred seeds until they are sown: each then rolls its own from `parents`. */
  g?: Genotype;
  parents?: [Genotype, Genotype];
  /** zł per seed, of shop strains. */
  price?: number;
  note?: string;
  /** Feminised; true when missing. */
  fem?: boolean;
  /** Chance to germinate; `VIABLE` when missing. */
  viab?: number;
}

/** A seed that can be sown: its genes are settled. */
export interface SownSeed extends SeedRecord {
  g: Genotype;
}

export interface Trait<K> {
  key: K;
  label: string;
  desc: string;
}

export const LOCI: readonly Trait<LocusKey>[] = [
  { key: 'sativa', label: 'Indica↔Sativa', desc: 'Szerokość listków, wysokość, długość kwitnienia' },
  { key: 'wigor', label: 'Wigor', desc: 'Tempo wzrostu' },
  { key: 'stretch', label: 'Stretch', desc: 'Wydłużenie po przejściu na 12/12' },
  { key: 'zywica', label: 'Żywica', desc: 'Gęstość trichomów główkowych' },
  { key: 'plon', label: 'Plon', desc: 'Gęstość kielichów w szczytach' },
  { key: 'antocyjany', label: 'Antocyjany', desc: 'Fiolet przy chłodzie i pod koniec' },
  { key: 'slupki', label: 'Słupki', desc: 'Barwa znamion po dojrzeniu' },
];

export const MUTS: readonly Trait<MutKey>[] = [
  { key: 'duck', label: 'Kacza stopa', desc: 'Listki zrośnięte w szeroką płetwę jak stopa kaczki' },
  { key: 'mono', label: 'Jednolistek', desc: 'Każdy liść ma tylko jeden szeroki listek' },
  { key: 'varie', label: 'Pstrokata', desc: 'Biało-kremowe smugi na liściach, słabsza fotosynteza' },
  { key: 'dwarf', label: 'Karzeł', desc: 'Bardzo krótkie międzywęźla, zwarta i niska' },
  { key: 'curly', label: 'Kędzierzawa', desc: 'Skręcone, pofalowane listki' },
  { key: 'aurea', label: 'Złota', desc: 'Limonkowo-złote liście, mniej chlorofilu' },
];

/** The chance that an allele gains a mutation in a cross. */
export const MUT_RATE = 0.004;

/** Standard deviation by which an allele drifts in a cross. */
const DRIFT = 0.035;

/** The founders, from which all strains come. */
export const CATALOG: readonly SownSeed[] = [
  {
    id: 1,
    name: 'Ochra Kush',
    gen: 'P',
    g: {
      sativa: [0.18, 0.26],
      wigor: [0.6, 0.66],
      stretch: [0.3, 0.36],
      zywica: [0.82, 0.76],
      plon: [0.82, 0.72],
      antocyjany: [0.2, 0.3],
      slupki: [0.35, 0.45],
      auto: ['A', 'A'],
    },
  },
  {
    id: 2,
    name: 'Mglisty Haze',
    gen: 'P',
    g: {
      sativa: [0.86, 0.9],
      wigor: [0.8, 0.74],
      stretch: [0.86, 0.92],
      zywica: [0.6, 0.7],
      plon: [0.5, 0.56],
      antocyjany: [0.1, 0.12],
      slupki: [0.2, 0.3],
      auto: ['A', 'A'],
    },
  },
  {
    id: 3,
    name: 'Fioletowa Zorza',
    gen: 'P',
    g: {
      sativa: [0.46, 0.4],
      wigor: [0.56, 0.62],
      stretch: [0.5, 0.56],
      zywica: [0.78, 0.88],
      plon: [0.66, 0.6],
      antocyjany: [0.92, 0.86],
      slupki: [0.9, 0.84],
      auto: ['A', 'a'],
    },
  },
  {
    id: 4,
    name: 'Rdzawa Auto',
    gen: 'P',
    g: {
      sativa: [0.4, 0.34],
      wigor: [0.5, 0.52],
      stretch: [0.4, 0.44],
      zywica: [0.7, 0.66],
      plon: [0.56, 0.6],
      antocyjany: [0.4, 0.3],
      slupki: [0.62, 0.7],
      auto: ['a', 'a'],
    },
  },
];

/** How many alleles of a genotype carry each mutation: 2 shows on the plant. */
export function mutOf(g: Genotype): Record<MutKey, number> {
  const counts = {} as Record<MutKey, number>;
  for (const { key } of MUTS) {
    const pair = g.mut?.[key];
    counts[key] = pair ? (pair[0] ? 1 : 0) + (pair[1] ? 1 : 0) : 0;
  }
  return counts;
}

/** Whether a plant flowers by age, whatever the light. */
export function isAuto(g: Genotype): boolean {
  return g.auto[0] === 'a' && g.auto[1] === 'a';
}

/** A child of two plants or seeds. `A` is the mother. */
export function crossSeeds(A: { g: Genotype }, B: { g: Genotype }): Genotype {
  const child = inherit(A, B, RNG);
  child.mut = {};
  for (const { key } of MUTS) {
    const a = pick(A.g.mut?.[key] ?? NONE, RNG);
    const b = pick(B.g.mut?.[key] ?? NONE, RNG);
    const fromA = mutate(a);
    child.mut[key] = [fromA, mutate(b)];
  }
  return child;
}

/** A child without mutations, by the chance of `random`. `A` is the mother. */
export function inherit(A: { g: Genotype }, B: { g: Genotype }, random: Random): Genotype {
  const child = {} as Genotype;
  for (const { key } of LOCI) {
    const a = pick(A.g[key], random);
    const b = pick(B.g[key], random);
    const fromA = clamp(a + DRIFT * gauss(random), 0, 1);
    child[key] = [fromA, clamp(b + DRIFT * gauss(random), 0, 1)];
  }
  const auto = pick(A.g.auto, random);
  child.auto = [auto, pick(B.g.auto, random)];
  return child;
}

/** The generation number of a seed: 0 for shop strains. */
export function genN(seed: { gen: string }): number {
  return seed.gen === 'P' ? 0 : Number.parseInt(seed.gen.slice(1), 10) || 1;
}

const NONE: Pair = [0, 0];

function pick<T>(pair: readonly [T, T], random: Random): T {
  return random() < 0.5 ? pair[0] : pair[1];
}

function mutate(allele: number): number {
  return allele || (RNG() < MUT_RATE ? 1 : 0);
}

/** A normal deviate. */
function gauss(random: Random): number {
  let u = 0;
  let v = 0;
  while (u === 0) u = random();
  while (v === 0) v = random();
  return Math.sqrt(-2 * Math.log(u)) * Math.cos(TAU * v);
}
