// The page's plants are the game's, out of the game: no chance but their seed, no pests and no lamp to lean to. Their
// environment is what the user sets.
import type { SownSeed } from '../core/genetics';
import { Plant as GamePlant, type HealthLine, ids, type PlantStats } from '../core/plant';

/** Water that a plant of the page uses, as a share of the game's. */
const THIRST = 0.05 / 0.085;
/** Automatic watering starts below this moisture. */
const DRY = 0.32;

/** The length of a growth step, in days. */
export const STEP = 0.1;

export class Plant extends GamePlant {
  constructor(seed: SownSeed) {
    super(seed);
    this.rs = (seed.id * 977 + ids.next * 31) | 0;
    this.env.dry = THIRST;
  }

  /** The game's drip asks for less than a full pot, and sooner than this page's. */
  override doWater(level = 1) {
    if (level >= 1 || this.water < DRY) super.doWater(1);
  }

  /** `tops` are the shoots that carry the harvest. */
  override stats(): PlantStats & { tops: number } {
    const tops = this.branches.filter(
      (b) => !b.cut && b.order <= 1 && b.nodes.length > 2 && (b.apex || !b.topped),
    );
    return { ...super.stats(), tops: tops.length };
  }

  /** Seeds are harvested at once, so a pollinated plant is nothing to report. */
  override diagnose(): HealthLine[] {
    const { pollinated } = this;
    this.pollinated = false;
    const lines = super.diagnose();
    this.pollinated = pollinated;
    return lines;
  }
}

/** A plant that is there and not harvested. */
export function alive(plant: Plant | null): plant is Plant {
  return plant !== null && !plant.harvested;
}

/** Days that have passed in full. Many steps of a tenth add up to a little less than they should. */
export function wholeDays(days: number) {
  return Math.floor(days + 1e-6);
}

/** What is done to a plant on its way, by the day before whose step it happens: "20.0". */
export type Events = Record<string, (plant: Plant) => void>;

export function sim(plant: Plant, days: number, events: Events = {}) {
  for (let d = 0; d < Math.round(days / STEP); d++) {
    events[(d / 10).toFixed(1)]?.(plant);
    plant.step(STEP);
  }
}

/** Old enough to give pollen or seeds. */
export function fertile(plant: Plant | null): plant is Plant {
  return alive(plant) && plant.fDay >= 14;
}
