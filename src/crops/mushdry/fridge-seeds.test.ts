import { beforeEach, expect, test } from 'vitest';
import { begin } from '../../core/garden.fixture';
import type { Genotype } from '../../core/genetics';
import { joinSeeds } from '../../core/planting';
import { G } from '../../core/state';
import type { SeedStack } from '../../core/types';
import { seedSection } from './fridge-seeds';

beforeEach(() => begin());

test.each<[what: string, other: Partial<SeedStack>, stacks: number]>([
  ['as fresh', {}, 1],
  ['aged as much by another way', { vk: 0.9, seed: { viab: 0.889 } as never }, 1],
  ['older', { vk: 0.9 }, 2],
  ['in the fridge', { fr: true }, 2],
  ['of the other kind', { seed: { fem: true } as never }, 2],
  ['of other parents', { seed: { parents: [{ auto: ['a', 'a'] }, {}] } as never }, 2],
])('seeds of one cross and others %s: %o', (_, { seed, ...other }, stacks) => {
  const parents = [{}, {}] as [Genotype, Genotype];
  const bred = { id: 1001, name: 'A × B', gen: 'F1', fem: false, viab: 0.8, parents };
  G.inv.seeds = [
    { seed: bred, n: 10 },
    { seed: { ...bred, id: 1002, ...seed }, n: 5, ...other },
  ];
  joinSeeds();
  expect(G.inv.seeds.map(({ n }) => n)).toEqual(stacks === 1 ? [15] : [10, 5]);
});

test('seeds that come to aged ones make them no younger', () => {
  const parents = [{}, {}] as [Genotype, Genotype];
  const stack = (n: number): SeedStack => ({ seed: { id: 1000 + n, name: 'A', gen: 'F1', parents }, n });
  G.inv.seeds = [stack(10), stack(20)];
  seedSection.step(G, 100, false);
  joinSeeds();
  const [{ vk }] = G.inv.seeds;
  seedSection.step(G, 0, false);
  expect(G.inv.seeds).toMatchObject([{ n: 30, vk }]);
  expect(vk).toBeLessThan(0.9);
});
