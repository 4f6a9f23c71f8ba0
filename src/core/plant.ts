// One plant, from the seed in the soil to the harvest. Everything that it does depends only on its record, its
// own random stream and the environments it is given, so the same record grows the same way.
//
// The class holds the record and offers what others do with it; the work is in the files named below.
import {
  type Genotype,
  isAuto,
  LOCI,
  type LocusKey,
  MUTS,
  type MutKey,
  mutOf,
  type SownSeed,
} from './genetics';
import { type BendResult, bend, release, stiff, tape, untie } from './plant/bending';
import { diagnose, type HealthLine } from './plant/diagnosis';
import { addNode, dom, leafletsFor, leafSizeFor, newBranch } from './plant/growth';
import { lightAt, tropTo } from './plant/light';
import { type Branch, ids, type PlantNode } from './plant/parts';
import { fromJSON, type SavedPlant, toJSON } from './plant/save';
import type { Space } from './plant/space';
import { scrogTuck, step } from './plant/step';
import { defoliate, fim, layout, lollipop, lst, type TreatmentResult, topping } from './plant/training';
import { MULBERRY_STEP, mulberryAt, type Vec3 } from './rng';

export type { BendResult } from './plant/bending';
export type { HealthLine } from './plant/diagnosis';
export type { AxillaryBud, Branch, Leaf, PlantNode } from './plant/parts';
export { ids } from './plant/parts';
export type { SavedPlant } from './plant/save';
export type { TreatmentResult } from './plant/training';

/** The conditions at one pot, rewritten before every step. */
export interface PlantEnv {
  /** Light at the canopy, µmol/m²/s. */
  ppfd: number;
  /** Hours of light a day. */
  photo: number;
  /** °C. */
  temp: number;
  /** Relative humidity, %. */
  rh: number;
  /** Feed strength, mS/cm. */
  ec: number;
  /** Drip irrigation. */
  auto: boolean;
  /** pH at the roots, and the share of the feed that it locks away, 0 to 0.85. */
  ph?: number;
  lock?: number;
  /** Bloom booster, 0 to 1.3; 1 when missing. */
  pk?: number;
  /** Calcium and magnesium at hand, 0 or 1; 1 when missing. */
  cm?: number;
  /** Horizontal offset from the plant to the lamps' centre, m. */
  lampDX?: number;
  lampDZ?: number;
  /** Height of the lamp above the soil, m; 0 without one. */
  lampH?: number;
  /** Height of the net above the soil, m; 0 without one. */
  scrog?: number;
  /** How fast the substrate dries, and how easily it gets waterlogged; 1 when missing. */
  dry?: number;
  wetK?: number;
  /** Light burn from a lamp too near, 0 to 1. */
  burn?: number;
}

/** What limited the last step. The first six are factors of the growth rate. */
export interface GrowthFactors {
  fL: number;
  fT: number;
  fV: number;
  fW: number;
  fN: number;
  fA: number;
  /** Lack of nitrogen, and too much feed, 0 to 1. */
  def: number;
  tox: number;
  /** Vapour-pressure deficit, kPa. */
  vpd: number;
  /** Daily light integral, mol/m²/day. */
  DLI: number;
}

export interface TrichomeState {
  /** Density of heads on stalks, 0 to 1. */
  stalk: number;
  /** Shares of the heads; they add up to 1. */
  clear: number;
  cloudy: number;
  amber: number;
}

export interface PlantStats {
  nodes: number;
  br: number;
  /** Wet flower, g. */
  wet: number;
  /** The dry flower expected from it, g. */
  dry: number;
}

export class Plant {
  seed: SownSeed;
  g: Genotype;
  name: string;
  /** Traits: the mean of the two alleles of each locus. */
  P: Record<LocusKey, number>;
  /** Flowers by age. */
  auto: boolean;
  /** Mutations that show. */
  mut: Record<MutKey, boolean>;
  /** State of the plant's own random stream. */
  rs: number;
  /** Days since sowing. */
  day = 0;
  /** Days in flower; −1 before. */
  fDay = -1;
  /** Days with long nights, towards flowering. */
  photoDays = 0;
  /** The age at which it comes up. */
  germ = 3;
  /** Never comes up. */
  dud = false;
  sex: 'F' | 'M' = 'F';
  herm = false;
  /** Stress in flower, which can make a hermaphrodite. */
  hermS = 0;
  /** Moisture of the substrate, 0 to 1. */
  water = 0.8;
  /** Days of waterlogging. */
  wet = 0;
  /** Nitrogen in the plant; 1 when supply meets need. */
  nStat = 0.9;
  /** Days of slowed growth left after a treatment. */
  pause = 0;
  /** In creation order; the first is the main stem. */
  branches: Branch[] = [];
  /** m², now and at most so far. */
  leafArea = 0;
  peakArea = 0.0001;
  /** Height of the highest node, m. */
  top = 0;
  /** Flower sites. */
  siteCount = 0;
  /** Growth rate of the last step, and what it was made of. */
  E = 1;
  f: GrowthFactors = { fL: 1, fT: 1, fV: 1, fW: 1, fN: 1, fA: 1, def: 0, tox: 0, vpd: 1, DLI: 0 };
  /** Marks a plant kept after its harvest: it does nothing any more. */
  harvested = false;
  pollinated = false;
  /** What was done to it, each with the whole day. */
  trained: [string, number][] = [];
  env: PlantEnv = { ppfd: 450, photo: 18, temp: 25, rh: 62, ec: 1.0, auto: true };
  trich: TrichomeState = { stalk: 0, clear: 1, cloudy: 0, amber: 0 };

  /** The mesh must be rebuilt; the mesh builder clears it. Not saved, like the three below. */
  dirty = true;
  /** Share of the light that reaches a height, through the leaves above. */
  light: (y: number) => number = () => 1;
  /** Called with the moisture gained by every watering. */
  onWater?: (plant: Plant, added: number) => void;
  /** Inside of the tent that it stands in, rewritten like `env`. */
  space?: Space | null;

  // Kept here for others and saved with the plant.
  /** The player knows the sex, and the hermaphrodite's flowers. */
  sexKnown?: boolean;
  hermKnown?: boolean;
  /** Tendency to turn hermaphrodite. */
  hermG?: number;
  /** Day of the plant clock until which self-pollination is held off. */
  nanaCut?: number;
  pollenG?: Genotype;
  pollenName?: string;
  pollFem?: boolean;
  pollDay?: number;
  selfPoll?: boolean;
  /** A male that sheds pollen. */
  pollenOut?: boolean;
  /** The player was told of the mutation. */
  mutSeen?: boolean;
  /** Damage by pests, and mildew, 0 to 1. */
  pestDmg?: number;
  mildew?: number;
  /** The gardener has announced it ready. */
  _readyTold?: boolean;

  constructor(seed: SownSeed) {
    this.seed = seed;
    this.g = seed.g;
    this.name = seed.name;
    this.auto = isAuto(seed.g);
    this.P = {} as Record<LocusKey, number>;
    for (const { key } of LOCI) this.P[key] = (seed.g[key][0] + seed.g[key][1]) / 2;
    const copies = mutOf(seed.g);
    this.mut = {} as Record<MutKey, boolean>;
    for (const { key } of MUTS) this.mut[key] = copies[key] === 2;
    this.rs = (seed.id * 977 + ids.next * 31 + Math.floor(Math.random() * 1_000_000)) | 0;
  }

  /** The next number of the plant's own stream. */
  rng(): number {
    this.rs = (this.rs + MULBERRY_STEP) | 0;
    return mulberryAt(this.rs);
  }

  /** Ripeness: ready for harvest from 0.9 to 1.25. */
  get R(): number {
    return this.fDay < 0 ? 0 : this.fDay / this.flowerDays();
  }

  flowerDays(): number {
    return this.auto ? 52 : Math.round(7 * (7.5 + 4 * this.P.sativa));
  }

  phase(): string {
    if (this.harvested) return 'zebrana';
    if (this.dud && this.day < this.germ + 0.01) return 'nasiono w ziemi';
    if (this.day < this.germ) return 'kiełkowanie';
    if (this.fDay < 0) return this.day < 16 ? 'siewka' : 'wegetacja';
    const R = this.R;
    if (R < 0.3) return 'kwitnienie · stretch';
    if (R < 0.85) return 'kwitnienie · nabieranie masy';
    return 'dojrzewanie';
  }

  /** Growth factor of the mutations that show. */
  mutE(): number {
    const { varie, aurea, mono, curly, dwarf } = this.mut;
    return (
      (varie ? 0.84 : 1) * (aurea ? 0.9 : 1) * (mono ? 0.9 : 1) * (curly ? 0.95 : 1) * (dwarf ? 0.92 : 1)
    );
  }

  /** Advances the plant by `dt` days. */
  step(dt: number): void {
    step(this, dt);
  }

  /** Flowering begins now, at the tips that are there. */
  startFlower(): void {
    this.fDay = 0;
    for (const b of this.branches) {
      if (b.cut) continue;
      const first = Math.max(1, b.nodes.length - (b.order === 0 ? 6 : 4));
      for (let i = first; i < b.nodes.length; i++) b.nodes[i].site = true;
    }
  }

  doWater(level = 1): void {
    const before = this.water;
    this.water = Math.max(before, level);
    this.onWater?.(this, this.water - before);
  }

  newBranch(parent: Branch | null, pNode: PlantNode | null, dir0: Vec3, az0: number): Branch {
    return newBranch(this, parent, pNode, dir0, az0);
  }
  addNode(b: Branch): PlantNode {
    return addNode(this, b);
  }
  leafletsFor(b: Branch, idx: number): number {
    return leafletsFor(this, b, idx);
  }
  /** Target length of a leaf, m. */
  leafSizeFor(b: Branch, idx: number): number {
    return leafSizeFor(this, b, idx);
  }
  dom(b: Branch): number {
    return dom(b);
  }
  brokenMass(b: Branch): number {
    return b.broken ? 0.4 : 1;
  }
  tropTo(pos?: Vec3): Vec3 {
    return tropTo(this.env, pos);
  }
  lightAt(pos: Vec3): number {
    return lightAt(this, pos);
  }
  layout(): void {
    layout(this);
  }
  scrogTuck(netY: number): void {
    scrogTuck(this, netY);
  }

  /** Bends shoot `b` from its node `i0` on, towards a unit direction in the plant's frame. */
  bend(b: Branch | null | undefined, i0: number, target: Vec3): BendResult {
    return bend(this, b, i0, target);
  }
  /** Ends a bend; with `tie` the shoot keeps its shape. */
  release(b: Branch, tie: boolean): void {
    release(this, b, tie);
  }
  untie(b: Branch): void {
    untie(this, b);
  }
  /** Mends a broken shoot; false when it was not broken. */
  tape(b: Branch): boolean {
    return tape(this, b);
  }
  stiff(n: PlantNode): number {
    return stiff(n);
  }

  topping(): TreatmentResult {
    return topping(this);
  }
  fim(): TreatmentResult {
    return fim(this);
  }
  lst(): TreatmentResult {
    return lst(this);
  }
  defoliate(): TreatmentResult {
    return defoliate(this);
  }
  lollipop(): TreatmentResult {
    return lollipop(this);
  }

  stats(): PlantStats {
    let nodes = 0;
    let br = 0;
    let wet = 0;
    for (const b of this.branches) {
      if (b.cut) continue;
      br++;
      nodes += b.nodes.length;
      for (const n of b.nodes) if (n.site) wet += n.mass;
    }
    return { nodes, br, wet, dry: 0.23 * wet };
  }
  diagnose(): HealthLine[] {
    return diagnose(this);
  }

  /** What the saved game holds of the plant. */
  toJSON(): SavedPlant {
    return toJSON(this);
  }
  static fromJSON(saved: SavedPlant): Plant {
    return fromJSON(new Plant(saved.seed), saved);
  }
}
