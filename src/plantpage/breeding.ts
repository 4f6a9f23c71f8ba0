// Seeds bred on the page. They are all feminised and carry no mutations, and the same crossings in the same order give
// the same seeds after every load.
import { type Genotype, genN, inherit, type SownSeed } from '../core/genetics';
import { mulberry } from '../core/rng';
import type { Plant } from './plant';

export interface BankEntry {
  seed: SownSeed;
  count: number;
}

export function createBreeding() {
  const rng = mulberry(1114);
  const crossSeeds = (A: { g: Genotype }, B: { g: Genotype }) => inherit(A, B, rng);
  /** In the order bred; each seed can be sown once. */
  const bank: BankEntry[] = [];
  /** The founders have the ids below. */
  let nextId = 10;

  /** Pollinates `mother` and puts her seeds into the bank. Gives one of them, and how many there are. */
  function cross(mother: Plant, donor: Plant): { seed: SownSeed; count: number } {
    const count = 4 + Math.floor(3 * rng());
    const selfed = donor === mother;
    const template: SownSeed = {
      id: nextId++,
      name: selfed ? `${mother.name} S1` : `${firstWord(mother.name)} × ${firstWord(donor.name)}`,
      gen: selfed ? 'S1' : `F${1 + Math.max(genN(mother.seed), genN(donor.seed))}`,
      g: crossSeeds(mother, donor),
    };
    for (let i = 0; i < count; i++) {
      const g = i ? crossSeeds(mother, donor) : template.g;
      bank.push({ seed: { ...template, id: nextId++, g }, count: 1 });
    }
    mother.pollinated = true;
    return { seed: template, count };
  }

  return { bank, cross, crossSeeds };
}
export type Breeding = ReturnType<typeof createBreeding>;

function firstWord(name: string) {
  return name.split(' ')[0];
}
