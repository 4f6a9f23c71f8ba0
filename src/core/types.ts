/**
 * The saved game, record by record: with things.ts and sections.ts this is the description of the save format.
 *
 * Money is in zł and may have fractions; days are fractional game days. There are two clocks: the plant clock
 * (`day`) and the shop's calendar (`clk`), see time.ts. Positions are metres in the grow room's frame, angles
 * radians. Every record of every component takes its id from `seq` (`nextId`), so ids are unique within a game.
 * An optional section is made by its owner on first use; older saves gain it that way, without an upgrade step.
 */

import type { Genotype, SeedRecord, SownSeed } from './genetics';
import type { Plant } from './plant';
import type {
  CupState,
  DriedJar,
  FreshBatch,
  JointRecord,
  RollJob,
  ShopState,
  StaffConfig,
  StaffMarket,
  StreetStats,
  WorkerRecord,
} from './sections';
import type {
  BoxRecord,
  FurnitureRecord,
  LooseLamp,
  LooseUnit,
  OrderRecord,
  Pose,
  PosterPos,
} from './things';

export type { PlantEnv } from './plant';
export type { SeasonInfo } from './season';
export type * from './sections';
export type * from './things';

/** Counts by catalogue key. */
export type Counts = Record<string, number>;
export type XYZ = [x: number, y: number, z: number];

export interface GameState {
  /** Always 1; written, never read. */
  v: number;
  /** Plant clock. */
  day: number;
  /** Shop calendar; its fraction is the hour of the day. In a garden it equals `day`. */
  clk: number;
  /** When the game was last saved, in milliseconds since 1970. A garden replays the time since then. */
  lastReal: number;
  /** Garden: index into `SPEEDS`. Career: the multiplier itself, 0 to 3. */
  speed: number;
  /** Money; may be negative. */
  buds: number;
  mode: GameMode;
  /** By layout zone. */
  zones: ZoneRecord[];
  /** By layout spot. */
  spots: SpotRecord[];
  inv: Inventory;
  /** Decorations on show, in the order in which they fill their places. What is owned: `inv.decos`. */
  decos: string[];
  /** Hanging in the dry room … */
  drying: DryingBatch[];
  /** … and taken down, waiting at the trim table. */
  toTrim: DryingBatch[];
  dryRoom: DryRoomClimate;
  /** The next record id. */
  seq: number;
  /** Grams of bud sold in all channels. */
  sold: number;
  fin: FinanceState;
  /** Paid and under way. */
  orders: OrderRecord[];
  /** Orders that arrived in older versions; emptied into cartons at start-up. */
  parcels: OrderRecord[];
  /** The germination plate. */
  germ: GermRecord[];
  furn: FurnitureRecord[];
  boxes: BoxRecord[];
  shop: ShopState;

  /** Gifts that this game has received already. */
  trashInit?: boolean;
  furnInit?: boolean;
  growInit?: boolean;
  shopInit?: boolean;

  /** Power use per plant day at the present settings. */
  kwhDay?: number;
  /** Calendar at the previous simulation step. */
  _lastDebtC?: number;
  /** The warning that pH Down ran out was shown. */
  _phWarn?: boolean;
  /** What the wholesaler took today; career only. */
  whole?: WholesaleDay;
  loan?: LoanRecord | null;
  /** Where the player stood when the game was saved. */
  me?: PlayerPos;
  /** A season that the player fixed, or "auto". */
  seasonLock?: string;
  /** Power paid in a much older version; becomes a ledger line. */
  paid?: number;

  /** The pocket, six slots: a jar's id, or a letter (f furniture, b carton, l lamp, u unit) and a record id. */
  hot?: (number | string | null)[];
  /** Goods taken out of their carton. */
  loose?: LooseUnit[];
  /** Lamps out of their carton and not mounted. */
  looseLamps?: LooseLamp[];
  /** Moved equipment, by fixture id. */
  fixPos?: Record<string, Pose>;
  /** Moved posters, by their place among the wall posters on show. */
  decoPos?: (PosterPos | null)[];

  cup?: CupState;
  staff?: WorkerRecord[];
  staffCfg?: StaffConfig;
  staffMarket?: StaffMarket;
  /** A waiter is at work. */
  _kelner?: boolean;

  /** The rubbish bag in the player's hand. */
  bag?: { kind: string; fill: number } | null;
  /** Rubbish on the shop floor, 0 to 1. */
  litter?: number;
  /** Bags carried out. */
  trashOut?: number;

  /** Prices set by the owner and cans sold, by drink. */
  drinkPrice?: Counts;
  drinkSold?: Counts;

  street?: StreetStats;
  /** The batch in the rolling machine. */
  rollJob?: RollJob | null;
  /** Joints made so far. */
  rolled?: number;

  mushFresh?: FreshBatch[];
  mushDry?: DriedJar[];
  /** Mushroom boxes (garden only) and cacti: their records stand beside their owners. */
  mush?: unknown;
  cact?: unknown;
}

export type GameMode = 'ogrod' | 'kariera';

export interface PlayerPos {
  x: number;
  z: number;
  yaw: number;
}

// ---- The grow room ----

/** Millilitres per litre of water. */
export interface NutrientMix {
  grow: number;
  bloom: number;
  calmag: number;
  pk: number;
}

/** Zone 0 is the room itself, zones 1 to 3 are the places with four pots each. */
export interface ZoneRecord {
  id: number;
  /** Lamp hours a day. */
  photo: number;
  /** Set points of the air, °C and %. */
  temp: number;
  rh: number;
  /** Lamp dimmer, %. */
  dim: number;
  /** Lamp height above the floor. */
  lampY: number;
  /** The height follows the canopy. */
  lampAuto: boolean;
  /** A key of `LAMPS` or null for every lamp slot of the zone. */
  lamps: (string | null)[];
  mixVeg: NutrientMix;
  mixFlo: NutrientMix;
  /** Installed gadgets. */
  gad: Record<string, boolean>;
  /** pH Down is dosed into the water until it has `phT`. */
  phOn: boolean;
  phT: number;
}

/** The last feed: mS/cm, bloom strength 0 to 1.3, ml of calmag per litre. */
export interface Feed {
  ec: number;
  pk: number;
  cm: number;
}

export interface SpotRecord {
  /** Key of `POTS`. */
  pot: string | null;
  /** Key of `SOILS`; one bag fills one pot. */
  soil: string | null;
  plant: Plant | null;
  feed: Feed;
  /** Plant clips in use here; they go back to the stock when the plant goes. */
  clips: number;
  /** Of the root zone. */
  ph: number;
  /** Plant clock at planting. */
  planted?: number;
  /** Missing until something is planted: readers take that as none. */
  issues?: PestIssue[];
  npk?: NpkReading;
  /** The plant's age at the last inspection. */
  lastInspect?: number;
  /** The warning about a missing nutrient was shown. */
  _warned?: boolean;
  /** During a watering by hand: whether the water carries the mix. Never saved. */
  _nut?: boolean;
  /** What shows over the pot. Never saved. */
  _icons?: StatusIcon[];
}

export type StatusIcon = [icon: string, level: 'good' | 'warn' | 'crit', text: string];

/** One pest or disease on one pot. */
export interface PestIssue {
  /** Key of `PESTS`. */
  t: string;
  /** Severity, 0 to 1. */
  sev: number;
  /** The player has seen it. */
  found: boolean;
  /** Days that the last remedy still works. */
  treated: number;
}

export type NpkLevel = 'niski' | 'dobry' | 'wysoki';

export interface NpkReading {
  N: NpkLevel;
  P: NpkLevel;
  K: NpkLevel;
  CaMg: NpkLevel;
  /** The plant's age. */
  day: number;
}

/** A seed soaking on the plate. */
export interface GermRecord {
  id: number;
  seed: SownSeed;
  /** Plant clock at soaking, and when the result shows. */
  start: number;
  ready: number;
  /** It will sprout. */
  ok: boolean;
  /** The result was shown. */
  done: boolean;
}

// ---- Stock ----

export interface Inventory {
  seeds: SeedStack[];
  /** Bags. */
  soil: Counts;
  pots: Counts;
  /** Not mounted. */
  lamps: Counts;
  /** Millilitres of nutrients and pH Down. */
  nut: Counts;
  /** Supplies and remedies. */
  items: Counts;
  /** Not installed. */
  gadgets: Counts;
  /** Owned decorations, on show or not. */
  decos: string[];
  /** In the incubator. */
  clones: CloneRecord[];
  jars: JarRecord[];
  pollen: PollenRecord[];
  /** Grams of trimmings. */
  trim: number;
  /** The paper bin was given. */
  papbinGift?: number;

  /** Smoking accessories: packs, and pieces left in the open pack; see acc.ts. */
  acc?: Counts;
  accOpen?: Counts;
  /** The starter stock was given. */
  accStart?: number;
  joints?: JointRecord[];
  /** Cans by drink. */
  drinks?: Counts;
  /** The rolling table was given. */
  rollGift?: number;
}

export interface SeedStack {
  seed: SeedRecord;
  n: number;
  /** What age has left of the seeds' viability, as a factor; written by the fridge. */
  vk?: number;
  /** In the fridge. */
  fr?: boolean;
  /** The count that the fridge saw last. */
  _n?: number;
}

export interface CloneRecord {
  id: number;
  seed: SownSeed;
  /** Plant clock at which it has roots. */
  ready: number;
  sex?: 'F' | 'M';
  sexKnown?: boolean;
}

export interface PollenRecord {
  id: number;
  /** The male's. */
  name: string;
  gen: string;
  g: Genotype;
  /** Plant clock at collection; too old after 60 days. */
  day: number;
}

export interface DryRoomClimate {
  temp: number;
  rh: number;
}

/** One harvest, until it is trimmed into jars. */
export interface DryingBatch {
  id: number;
  name: string;
  /** Id of the seed. */
  strain: number;
  /** Bud colour. */
  col: string;
  /** Dry grams before trimming. */
  g: number;
  /** %. */
  thc: number;
  /** Quality, 0 to 1. */
  q: number;
  /** Plant clock at harvest. */
  day0?: number;
  /** 0 to 1, follows from `moist`. */
  progress: number;
  /** Moisture, 0.75 when fresh. */
  moist: number;
  /** Aroma, 0.4 to 1. */
  terp: number;
  /** Grey mould strikes at 1 … */
  mold: number;
  /** … and has struck. */
  moldy?: boolean;
  /** Trimmed before hanging. */
  wetTrim?: boolean;
  /** Share of amber trichomes. */
  cbn?: number;
}

/** A jar of at most 50 g, the last one of a trim up to 51 g. */
export interface JarRecord {
  id: number;
  name: string;
  strain: number;
  /** Bud colour; missing for jars that were never grown here. */
  col?: string;
  g: number;
  /** Grams when it was filled. */
  g0?: number;
  thc: number;
  q: number;
  terp: number;
  /** Humidity in the jar, %. */
  rh: number;
  /** Mouldy from 1 on. */
  mold: number;
  /** Plant clock at which curing began; missing until the first step. */
  cure0?: number;
  /** Curing progress, 0 to 1. */
  cureQ: number;
  /** Holds a humidity sachet. */
  boveda?: boolean;
  cbn?: number;
  /** Where it stands in the world; none while it is in the storage or the pocket. */
  at?: Pose | null;
  /** An employee carries it. */
  staffHeld?: boolean;
}

// ---- Money ----

export interface LedgerLine {
  /** Calendar day. */
  d: number;
  t: 'in' | 'out';
  /** Category, as the finance tab shows and groups it. */
  c: string;
  /** Always above 0. */
  a: number;
  /** Note. */
  n: string;
  /** Grams and strain, for sales of bud. */
  g?: number;
  s?: string;
}

export interface FinanceState {
  ledger: LedgerLine[];
  /** Power used since the last bill. */
  powerAcc: number;
  kwhAcc: number;
  /** Calendar days of the next power bill and rent. */
  powerDue: number;
  rentDue: number;
}

export interface WholesaleDay {
  d: number;
  g: number;
}

export interface LoanRecord {
  /** What is to be paid back, and the calendar day on which it is taken. */
  back: number;
  due: number;
}
