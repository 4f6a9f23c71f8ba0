import { beforeEach, expect, test, vi } from 'vitest';
import { CATALOG, crossSeeds, type Genotype, genN, LOCI, MUTS, mutOf } from './genetics';

// The shared stream, replaced by numbers that a test sets; with none left it draws by chance.
const script = vi.hoisted(() => ({ numbers: [] as number[], drawn: 0 }));
vi.mock('./rng', async (original) => ({
  ...(await original<typeof import('./rng')>()),
  RNG: () => {
    script.drawn++;
    return script.numbers.shift() ?? Math.random();
  },
}));
beforeEach(() => {
  script.numbers = [];
  script.drawn = 0;
});

const FIRST = 0.2;
const SECOND = 0.8;
/** Two draws that make a normal deviate of 0, of +2 and of −2. */
const STILL = [1 - Number.EPSILON / 2, 0.5];
const UP = [Math.exp(-2), 1 - Number.EPSILON / 2];
const DOWN = [Math.exp(-2), 0.5];

const [ochra, haze, zorza, rdzawa] = CATALOG;
const genes = (mut?: Genotype['mut']): { g: Genotype } => ({ g: { ...ochra.g, mut } });
const share = (n: number, happens: () => boolean) =>
  Array.from({ length: n }, happens).filter(Boolean).length / n;

test('a cross draws both picks, then both drifts, locus by locus; then the letters; then the mutations', () => {
  const picks = LOCI.flatMap((_, i) => [i % 2 ? FIRST : SECOND, i % 3 ? SECOND : FIRST, ...UP, ...DOWN]);
  const letters = [SECOND, FIRST];
  const mutations = MUTS.flatMap((_, i) => [
    FIRST,
    FIRST,
    i === 2 ? 0.0039 : 0.0041,
    i === 4 ? 0.0039 : 0.0041,
  ]);
  script.numbers = [...picks, ...letters, ...mutations];
  const child = crossSeeds(zorza, haze);

  expect(script.numbers).toEqual([]);
  LOCI.forEach(({ key }, i) => {
    expect(child[key][0]).toBeCloseTo(Math.min(1, zorza.g[key][i % 2 ? 0 : 1] + 0.07), 9);
    expect(child[key][1]).toBeCloseTo(haze.g[key][i % 3 ? 1 : 0] - 0.07, 9);
  });
  expect(child.auto).toEqual(['a', 'A']);
  expect(child.mut).toEqual({
    duck: [0, 0],
    mono: [0, 0],
    varie: [1, 0],
    dwarf: [0, 0],
    curly: [0, 1],
    aurea: [0, 0],
  });
});

test('an allele that is mutated stays so, without a draw', () => {
  const mutant = genes({ duck: [1, 1] });
  const drift = [FIRST, FIRST, ...STILL, ...STILL];
  script.numbers = [...LOCI.flatMap(() => drift), FIRST, FIRST, FIRST, FIRST];
  const child = crossSeeds(mutant, mutant);
  expect(child.mut?.duck).toEqual([1, 1]);
  expect(script.drawn).toBe(LOCI.length * 6 + 2 + 2 + (MUTS.length - 1) * 4);
});

test('alleles drift a little and never leave 0 to 1', () => {
  const edge = genes();
  edge.g.sativa = [1, 1];
  edge.g.wigor = [0, 0];
  edge.g.plon = [0.5, 0.5];
  const children = Array.from({ length: 2000 }, () => crossSeeds(edge, edge));
  const all = children.flatMap((g) => LOCI.flatMap(({ key }) => g[key]));
  expect(Math.min(...all)).toBe(0);
  expect(Math.max(...all)).toBe(1);
  const plon = children.flatMap((g) => g.plon.map((a) => a - 0.5));
  const spread = Math.sqrt(plon.reduce((sum, d) => sum + d * d, 0) / plon.length);
  expect(spread).toBeGreaterThan(0.032);
  expect(spread).toBeLessThan(0.038);
});

test('autoflowering and mutations are recessive', () => {
  const isAuto = (g: Genotype) => g.auto.join('') === 'aa';
  const hidden = genes({ curly: [0, 1] });
  expect(share(200, () => isAuto(crossSeeds(rdzawa, rdzawa)))).toBe(1);
  expect(share(4000, () => isAuto(crossSeeds(zorza, zorza)))).toBeCloseTo(0.25, 1);
  expect(share(4000, () => mutOf(crossSeeds(hidden, hidden)).curly === 2)).toBeCloseTo(0.25, 1);
});

test('counts the alleles with a mutation, also in a genotype without a record of them', () => {
  const none = { duck: 0, mono: 0, varie: 0, dwarf: 0, curly: 0, aurea: 0 };
  expect(mutOf(ochra.g)).toEqual(none);
  expect(mutOf(genes({ mono: [0, 1], aurea: [1, 1] }).g)).toEqual({ ...none, mono: 1, aurea: 2 });
});

test.each([
  ['P', 0],
  ['F1', 1],
  ['F2', 2],
  ['F12', 12],
  ['S1', 1],
  ['F', 1],
  ['F0', 1],
])('generation %s is number %i', (gen, n) => expect(genN({ gen })).toBe(n));
