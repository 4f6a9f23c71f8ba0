// Seeds out of their stacks and into pots, and pots emptied again.
import { applyEnv } from './env';
import { crossSeeds, type SeedRecord, type SownSeed, VIABLE } from './genetics';
import { host } from './host';
import { SOILS } from './items';
import { Plant } from './plant';
import { RNG, round } from './rng';
import { add, flags, G, nextId, plainFeed } from './state';
import type { SeedStack } from './types';
import { onWater } from './watering';

/** Ids of seeds that were bred or cut here; the catalogue's lie below. */
export const ownSeedId = () => 1000 + nextId();

/**
 * One seed from a stack: aged as the stack has, and, when it was bred here, with genes rolled now from its parents.
 */
export function takeSeed(stack: number): SownSeed {
  const { seeds } = G.inv;
  const from = seeds[stack];
  const seed = structuredClone(from.seed);
  if (from.vk !== undefined && from.vk < 0.999) seed.viab = round((seed.viab ?? VIABLE) * from.vk, 3);
  if (seed.parents) {
    const [mother, father] = seed.parents;
    seed.id = ownSeedId();
    seed.g = crossSeeds({ g: mother }, { g: father });
    delete seed.parents;
  }
  from.n--;
  if (from.n <= 0) seeds.splice(stack, 1);
  return seed as SownSeed;
}

/** Adds seeds of one kind to the storage. */
export function addSeeds(seed: SeedRecord, n: number): void {
  const same = (s: SeedStack) =>
    s.seed.id === seed.id && Boolean(s.seed.fem) === Boolean(seed.fem) && !s.seed.parents;
  const stack = G.inv.seeds.find(same);
  if (stack) stack.n += n;
  else G.inv.seeds.push({ seed: structuredClone(seed), n });
}

/** Per cent of a stack's seeds that come up at its age. */
export const germination = ({ seed, vk = 1 }: Pick<SeedStack, 'seed' | 'vk'>) =>
  Math.round((seed.viab ?? VIABLE) * vk * 100);

/**
 * Makes one stack of those that were bred here and differ in nothing: every harvest adds its own, year after year. Seeds
 * that have aged stay apart from fresh ones, which they would spoil.
 */
export function joinSeeds(): void {
  const stacks = new Map<string, SeedStack>();
  G.inv.seeds = G.inv.seeds.filter((stack) => {
    const { id, viab, ...kind } = stack.seed;
    if (!kind.parents) return true;
    const key = JSON.stringify([kind, Boolean(stack.fr), germination(stack)]);
    const same = stacks.get(key);
    if (!same) {
      stacks.set(key, stack);
      return true;
    }
    // Added to what the fridge has counted, too, or it would take them for new.
    same._n = (same._n ?? same.n) + (stack._n ?? stack.n);
    same.n += stack.n;
    return false;
  });
}

/** Puts a plant into a pot with soil; what the pot remembers belongs to this plant from now on. */
export function newPlant(spot: number, seed: SownSeed, sex?: 'F' | 'M'): Plant {
  const record = G.spots[spot];
  const soil = SOILS[record.soil ?? ''];
  const plant = new Plant(seed);
  const regular = seed.fem === false;
  plant.nStat = 0.5 + 0.35 * (soil?.n ?? 0);
  plant.sex = sex ?? (RNG() < (regular ? 0.5 : 0.004) ? 'M' : 'F');
  plant.hermG = regular ? 0.7 : 1.2;
  plant.water = 0.75;
  plant.onWater = (p, gained) => onWater(spot, p, gained);
  record.plant = plant;
  record.feed = plainFeed();
  record.planted = G.day;
  record.issues = [];
  record.ph = soil?.ph ?? 6.5;
  delete record.npk;
  delete record.lastInspect;
  applyEnv(spot);
  host.syncSpot(spot);
  flags.shelvesDirty = true;
  return plant;
}

/** Takes the plant out with its soil; its clips go back to the storage, the pot stays. */
export function emptySpot(spot: number): void {
  const record = G.spots[spot];
  add(G.inv.items, 'clip', record.clips ?? 0);
  record.clips = 0;
  record.plant = null;
  record.soil = null;
  record.issues = [];
  host.clearPlant(spot);
  host.syncSpot(spot);
  flags.shelvesDirty = true;
}
