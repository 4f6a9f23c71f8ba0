/*
 * Checks the numbering, naming and inheritance of crossings with plants grown from the catalogue.
 * Each test makes a breeding of its own, so the bank, the ids and the random draws begin afresh.
 * The four plants are shared between the tests, and a mother stays marked as pollinated after her
 * crossing.
 */
import { expect, test } from 'vitest';
import { CATALOG, isAuto, LOCI, type SownSeed } from '../core/genetics';
import { createBreeding } from './breeding';
import { Plant } from './plant';

const [ochra, haze, zorza, auto] = CATALOG.map((seed) => new Plant(seed));

test('a crossing fills the bank with single seeds of one name and different genes', () => {
  const { bank, cross } = createBreeding();
  const { seed, count } = cross(ochra, haze);
  expect([seed.name, seed.gen]).toEqual(['Ochra × Mglisty', 'F1']);
  expect(count).toBeGreaterThanOrEqual(4);
  expect(count).toBeLessThanOrEqual(6);
  expect(bank.map((e) => [e.seed.name, e.seed.gen, e.count])).toEqual(
    Array(count).fill([seed.name, 'F1', 1]),
  );
  // The returned seed takes id 10, so the bank runs from 11, although its first entry has the same
  // genes.
  expect(bank.map((e) => e.seed.id)).toEqual(bank.map((_, i) => 11 + i));
  expect(bank[0].seed.g).toEqual(seed.g);
  expect(new Set(bank.map((e) => JSON.stringify(e.seed.g))).size).toBe(count);
  expect(ochra.pollinated).toBe(true);
  for (const { key } of LOCI)
    for (const e of bank)
      for (const allele of e.seed.g[key]) {
        expect(allele).toBeGreaterThanOrEqual(0);
        expect(allele).toBeLessThanOrEqual(1);
      }
});

test('generations count on from the younger parent, and selfing starts anew', () => {
  const { cross } = createBreeding();
  const grow = ({ seed }: { seed: SownSeed }) => new Plant(seed);
  const f1 = grow(cross(ochra, haze));
  const s1 = grow(cross(zorza, zorza));
  expect(s1.name).toBe('Fioletowa Zorza S1');
  // Selfing is told by object identity, so `f1` with itself gives S1. The F2s are 1 + max(1, 0):
  // an F1 or S1 parent counts as 1, a founder as 0.
  const names = [cross(f1, f1), cross(f1, ochra), cross(s1, ochra), cross(s1, s1)].map(
    ({ seed }) => seed.gen,
  );
  expect(names).toEqual(['S1', 'F2', 'F2', 'S1']);
});

test('autoflowering needs the allele from both parents', () => {
  const { crossSeeds } = createBreeding();
  const share = (a: Plant, b: Plant) =>
    Array.from({ length: 400 }, () => isAuto(crossSeeds(a, b))).filter(Boolean).length / 400;
  // Half is expected when one parent passes the allele on each time and the other every second
  // time.
  expect(share(auto, zorza)).toBeGreaterThan(0.4);
  expect(share(auto, zorza)).toBeLessThan(0.6);
  expect(share(auto, ochra)).toBe(0);
});

test('the same crossings give the same seeds after a reload', () => {
  const [a, b] = [createBreeding(), createBreeding()];
  for (const { cross } of [a, b]) {
    cross(haze, auto);
    cross(haze, zorza);
  }
  expect(a.bank).toEqual(b.bank);
});
