// Plants for tests and for drawings. They grow the same way in every run.
import { type Branch, ids, Plant, type PlantEnv } from './plant';
import { STRAINS } from './strains';

const GOOD: PlantEnv = { ppfd: 600, photo: 18, temp: 25, rh: 60, ec: 1.5, auto: true };

export function sow(strain = 1, env: Partial<PlantEnv> = {}): Plant {
  const seed = STRAINS.find((s) => s.id === strain);
  if (!seed) throw new Error(`no strain ${strain}`);
  ids.next = 1;
  const plant = new Plant(seed);
  plant.rs = 4242;
  Object.assign(plant.env, GOOD, env);
  return plant;
}

export function grow(plant: Plant, days: number, env: Partial<PlantEnv> = {}): Plant {
  Object.assign(plant.env, env);
  for (let i = 0; i < Math.round(days * 10); i++) plant.step(0.1);
  return plant;
}

/** Grown under long days, then flowering for so many days. */
export function flowering(days: number, strain = 1): Plant {
  const plant = grow(sow(strain), 40);
  plant.startFlower();
  return grow(plant, days, { photo: 12 });
}

/** Puts all shoots into a state. */
export function setAll(plant: Plant, state: Partial<Branch>): void {
  for (const b of plant.branches) Object.assign(b, state);
}
