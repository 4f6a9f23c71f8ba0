// One cactus, or one tray of seedlings, as it is saved. A cactus lives by months: one calendar day is one month.
import { clamp, type Random, RNG } from '../../core/rng';
import { BY, type CactusSpecies, type RootKind } from './species';

export interface CactusPlant {
  id: string;
  /** Key of `BY`. */
  s: string;
  /** Of its look, and of its offspring. */
  seed: number;
  /** Months, as all times here. */
  age: number;
  root: RootKind;
  /** Heads of a clump, 1 to 9. */
  heads: number;
  /** Moisture of the substrate, 0 to 1, and the time for which there has been none. */
  moist: number;
  dry: number;
  /** 1 kills. */
  rot: number;
  /** Condition, 0.3 to 1.1. */
  cond: number;
  /** How often rot was cut out. */
  scars: number;
  /** Mealybugs on the plant and on its roots: how bad they are, 0 to 1, and whether the player knows. */
  pest: { mb: number; rm: number };
  seen: { mb: boolean; rm: boolean };
  /** Winter rest gathered in the rest year `dormY`. */
  dorm: number;
  dormY: number;
  /** Rest year of the last bloom. */
  flY: number;
  /** What is left of the bloom. */
  flower: number;
  fruit: CactusFruit | null;
  /** What is left of the healing, and what heals. */
  heal: number;
  healKind: '' | 'graft' | 'degraft' | 'cut' | 'cutting';
  /** Bought from a collector. */
  src: '' | 'gielda';
  /** Diameter in cm; 0 for Trichocereus. */
  d: number;
  /** Trichocereus: lengths of the column and of its branches in cm. */
  L?: number;
  br?: number[];

  /** What it died of. */
  dead?: 'gnicie' | 'szczep';
  /** The player was told. */
  rotWarn?: boolean;
  frostWarn?: boolean;
  pereWarn?: boolean;
  /** Rest year in which the player was told why it doesn't bloom. */
  noFlWarn?: number;
  /** How drawn out it is for want of light, 0 to 1. */
  etiol?: number;
  /** Whether the graft that heals will take. */
  graftOk?: boolean;
  /** Age at purchase. */
  bought?: number;
}

export interface CactusFruit {
  /** Since pollination. */
  t: number;
  /** Seeds. */
  n: number;
  ripe: boolean;
}

/** Seeds sown under a lid. */
export interface CactusTray {
  id: string;
  kind: 'tray';
  s: string;
  seed: number;
  /** Seeds sown. */
  n: number;
  /** Shares: of seeds that germinate, of seedlings that are lost. */
  germ: number;
  loss: number;
  age: number;
  moist: number;
  /** To be pricked out. */
  ready: boolean;
  /** 1: mutants may be among them. */
  mut: 0 | 1;
}

export type RackRecord = CactusPlant | CactusTray;

/** What the rack offers its plants. */
export interface CactusEnv {
  /** The month, 0 to 12, 0 is 1 January. */
  m: number;
  /** Calendar days. */
  cal: number;
  /** °C. */
  temp: number;
  /** 0 to 1. */
  light: number;
  winter: boolean;
}

export const TRAY_SEEDS = 20;
export const MOST_HEADS = 9;
const MUTABLE = ['wil', 'cae'];

/** The number of the next plant or tray. */
let NID = 1;
export const takeNumber = () => NID++;

/** Numbers up to this one are taken. */
export function skipNumbers(taken: number) {
  NID = Math.max(NID, taken + 1);
}

const newSeed = (random: Random = RNG) => Math.floor(1e9 * random());

export const isTray = (record: RackRecord): record is CactusTray =>
  'kind' in record && record.kind === 'tray';

type Options = Partial<
  Pick<CactusPlant, 'seed' | 'age' | 'root' | 'heads' | 'moist' | 'cond' | 'src' | 'd' | 'L' | 'br'>
>;

export function newPlant(s: string, options: Options = {}, random: Random = RNG): CactusPlant {
  const S = BY[s];
  const {
    seed = newSeed(random),
    age = 12,
    root = 'own',
    heads = 1,
    moist = 0.3,
    cond = 1,
    src = '',
  } = options;
  const size =
    S.g === 'tr'
      ? { d: 0, L: options.L ?? 30, br: [...(options.br ?? [])] }
      : { d: options.d ?? sizeAt(S, age) };
  return {
    id: `${takeNumber()}-${seed % 9973}`,
    s,
    seed,
    age,
    root,
    heads,
    moist,
    dry: 0,
    rot: 0,
    cond,
    scars: 0,
    pest: { mb: 0, rm: 0 },
    seen: { mb: false, rm: false },
    dorm: 0,
    dormY: -1,
    flY: -1,
    flower: 0,
    fruit: null,
    heal: 0,
    healKind: '',
    src,
    ...size,
  };
}

export function newTray(s: string, n: number, random: Random = RNG): CactusTray {
  return {
    id: `T${takeNumber()}`,
    kind: 'tray',
    s,
    seed: newSeed(random),
    n,
    germ: 0.75 + 0.15 * random(),
    loss: 0,
    age: 0,
    moist: 1,
    ready: false,
    mut: MUTABLE.includes(s) ? 1 : 0,
  };
}

/** Diameter that a Lophophora gains in a month, in cm. */
export function growRate({ speed, maxD }: CactusSpecies, d: number): number {
  const ageing = d < 3 ? 1 : clamp(1 - (d - 3) / 11, 0.05, 1);
  return 0.0833 * speed * ageing * clamp((maxD - d) / (0.25 * maxD), 0, 1);
}

/** Diameter in cm of a Lophophora that lacked nothing, on its own roots. */
export function sizeAt(S: CactusSpecies, age: number): number {
  let d = 0.12;
  for (let month = 0; month < age; month += 0.25) d += 0.25 * growRate(S, d);
  return Math.round(100 * d) / 100;
}

/** Column and branches, in cm. */
export const wholeLength = ({ L = 0, br = [] }: CactusPlant) => br.reduce((sum, length) => sum + length, L);

export const seedlings = ({ n, germ, loss }: CactusTray) => Math.round(n * germ * (1 - loss));

/** Those that have come up so far. */
export const seedlingsUp = ({ n, germ, loss, age }: CactusTray) =>
  Math.round(n * germ * (1 - loss) * clamp(age / 0.6, 0, 1));

/** Gives what the player is told. */
export function water(record: RackRecord): string {
  if (isTray(record)) {
    record.moist = 1;
    return 'Zraszasz siewki pod pokrywką: pierwsze 3 miesiące muszą mieć stale wilgotno.';
  }
  if (record.dead) return 'Ta roślina nie żyje.';
  if (record.heal > 0)
    return record.healKind === 'graft'
      ? 'Szczep się goi: nie podlewaj, potrzymaj w cieple.'
      : 'Rana się zasusza i roślina ukorzenia: na razie bez wody.';
  const before = record.moist;
  record.moist = 1;
  record.dry = 0;
  if (before <= 0.3)
    return 'Podlane obficie, aż woda wypłynęła dnem. Teraz czekamy, aż podłoże całkiem wyschnie.';
  record.rot += 0.18;
  return `Podlewasz mokre podłoże (${Math.round(100 * before)}%). Kaktus woli „namocz i wysusz”: ryzyko gnicia rośnie.`;
}
