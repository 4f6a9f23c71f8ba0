import { expect, test } from 'vitest';
import { begin } from '../../core/garden.fixture';
import { sow } from '../../core/plant.fixture';
import { storageScreen } from './storage';

test.each([
  ['ogrod', 0, 3],
  ['ogrod', 2.1, 1],
  ['kariera', 3, 3],
  ['kariera', 41, 2],
  ['kariera', 119, 1],
] as const)('%s: a sprout of %f plant days has to be planted within %i days', (mode, age, days) => {
  const g = begin(mode);
  g.germ = [{ id: 1, seed: sow().seed, start: 0, ready: g.day - age, ok: true, done: true }];
  expect(storageScreen()).toContain(`korzonek gotowy, posadź w ciągu ${days} d `);
});
