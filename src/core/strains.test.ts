/*
 * Checks the seed shop's finished rows against fixed figures: their ids, the alleles derived from
 * each table, the labels shown to the player and the rounded pack prices. Rows are looked up by
 * id, so a failure names the strain. The last test guards the sharing of rows between all users.
 */
import { expect, test } from 'vitest';
import { MUTS } from './genetics';
import { grow, sow } from './plant.fixture';
import { packPrice, SEED_PACKS, STRAINS, strainTags } from './strains';

const strain = (id: number) => {
  const found = STRAINS.find((s) => s.id === id);
  if (!found) throw new Error(`no strain ${id}`);
  return found;
};

test('founders, older and newer strains, each with a full genotype of its own', () => {
  const ids = [1, 2, 3, 4, 11, 12, 13, 14, 15, 21, 22, 23, 24, 25, 26, 27, 28, 29];
  expect(STRAINS.map((s) => s.id)).toEqual([...ids, 31, 32, 33, 34, 41, 42, 43, 44, 45, 46, 47]);
  for (const s of STRAINS) {
    expect(s.gen).toBe('P');
    expect(s.price).toBeGreaterThan(0);
    expect(Object.keys(s.g.mut ?? {})).toEqual(MUTS.map((m) => m.key));
  }
  // A Set tells arrays apart by identity, so equal pairs such as two [0, 0] count separately; one
  // pair shared by two strains makes the set smaller.
  const pairs = STRAINS.flatMap((s) => Object.values(s.g.mut ?? {}));
  expect(new Set(pairs).size).toBe(pairs.length);
});

test('the genes of an older strain follow from its few figures', () => {
  const { g } = strain(12);
  const pairs = [g.sativa, g.wigor, g.stretch, g.zywica, g.plon, g.antocyjany, g.slupki].flat();
  // Two alleles per gene, 0.04 either side. Stretch: 0.2 + 0.5 * (1.25 - 0.6) = 0.525, hence 0.565
  // and 0.485.
  const expected = [
    0.89, 0.81, 0.8025, 0.7225, 0.565, 0.485, 0.8257, 0.7457, 0.59, 0.51, 0.19, 0.11, 0.34, 0.26,
  ];
  expect(pairs.map((a) => Number(a.toFixed(4)))).toEqual(expected);
  expect(g.auto).toEqual(['A', 'A']);
});

test('alleles around an extreme value stay in 0 to 1', () => {
  expect(strain(24).g.sativa[0]).toBeCloseTo(0.98, 9);
  expect(strain(23).g.antocyjany).toEqual([0.99, 0.95 - 0.04]);
  expect(strain(45).g.antocyjany[1]).toBeCloseTo(0.01, 9);
});

// Limits belong to the hybrids: 34, at 0.3, is no Indica, and 27, at exactly 0.5, counts as
// sativa.
test.each([
  [34, 'Hybryda 70% ind · auto'],
  [45, 'Sativa · foto'],
  [27, 'Hybryda 50% sat · foto'],
  [3, 'Hybryda 57% ind · foto'],
  [4, 'Hybryda 63% ind · auto'],
  [28, 'Hybryda 58% sat · foto'],
  [32, 'Sativa · auto'],
  [1, 'Indica · foto'],
])('strain %i is labelled %s', (id, label) => expect(strainTags(strain(id).g).label).toBe(label));

test('only the stable mutants show their mutation', () => {
  const seen = STRAINS.flatMap((s) => strainTags(s.g).vis.map((label) => [s.id, label]));
  expect(seen).toEqual([
    [41, 'Kacza stopa'],
    [42, 'Kacza stopa'],
    [43, 'Jednolistek'],
    [44, 'Pstrokata'],
    [45, 'Złota'],
    [46, 'Kędzierzawa'],
    [47, 'Karzeł'],
  ]);
});

// Halves round up: 25 * 2.7 = 67.5 gives 68.
test.each([
  [13, 1, 68],
  [13, 4, 98],
  [12, 1, 122],
  [12, 0, 45],
])('strain %i in pack %i costs %i zł', (id, pack, price) => {
  expect(packPrice(strain(id), SEED_PACKS[pack])).toBe(price);
});

test('a plant grown from a shop row leaves the row as it was', () => {
  // A deep copy, so that a changed allele inside a row shows too.
  const before = structuredClone(STRAINS);
  for (const id of [3, 41]) grow(sow(id), 60, { temp: 18 });
  expect(STRAINS).toEqual(before);
});
