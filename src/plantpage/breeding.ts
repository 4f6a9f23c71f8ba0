// Seeds bred on the page. They are all feminised and carry no mutations, and the same crossings in the same order give
// the same seeds after every load.
import { type Genotype, genN, LOCI, type SownSeed } from '../core/genetics';
import { clamp, mulberry, TAU } from '../core/rng';
import type { Plant } from './plant';

export interface BankEntry {
  seed: SownSeed;
  count: number;
}

/** Standard deviation by which an allele drifts in a cross. */
const DRIFT = 0.035;

export function createBreeding() {
  const rng = mulberry(1114);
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

  /** A child of two plants or seeds. `A` is the mother. */
  function crossSeeds(A: { g: Genotype }, B: { g: Genotype }): Genotype {
    const child = {} as Genotype;
    for (const { key } of LOCI) {
      const a = pick(A.g[key]);
      const b = pick(B.g[key]);
      const fromA = clamp(a + DRIFT * gauss(), 0, 1);
      child[key] = [fromA, clamp(b + DRIFT * gauss(), 0, 1)];
    }
    const auto = pick(A.g.auto);
    child.auto = [auto, pick(B.g.auto)];
    return child;
  }

  function pick<T>(pair: readonly [T, T]): T {
    return rng() < 0.5 ? pair[0] : pair[1];
  }

  /** A normal deviate. */
  function gauss() {
    let u = 0;
    let v = 0;
    while (u === 0) u = rng();
    while (v === 0) v = rng();
    return Math.sqrt(-2 * Math.log(u)) * Math.cos(TAU * v);
  }

  return { bank, cross, crossSeeds };
}
export type Breeding = ReturnType<typeof createBreeding>;

function firstWord(name: string) {
  return name.split(' ')[0];
}
