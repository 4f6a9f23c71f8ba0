/*
 * Cuts the rot out of plants in different states of healing, then steps them until the healing
 * ends, to check that the cut keeps what was already healing. The bench is a stub with fixed
 * draws.
 */
import { expect, test } from 'vitest';
import type { CactusBench } from '../cactus';
import { stepPlant } from './growth';
import { createKnife } from './knife';
import { newPlant } from './plant';

const SUMMER = { m: 6, cal: 4, temp: 24, light: 1, winter: false };
const knife = createKnife({ money: { spend: () => true, earn() {} } }, {
  done() {},
  build() {},
  random: () => 0.5,
} as Partial<CactusBench> as CactusBench);

test.each([
  ['on its own roots', {}, { root: 'own', dead: undefined }],
  ['just off its stock', { heal: 2.5, healKind: 'degraft' }, { root: 'degraft', dead: undefined }],
  [
    'whose graft will fail',
    { root: 'pere', heal: 0.5, healKind: 'graft', graftOk: false },
    { root: 'pere', dead: 'szczep' },
  ],
] as const)('cutting the rot out of a plant %s does not change how its healing ends', (_, more, end) => {
  const P = Object.assign(newPlant('wil', { d: 1.5 }), { rot: 0.5 }, more);
  knife(P)?.run();
  expect(P).toMatchObject({ rot: 0, scars: 1 });
  // The cut raises shorter healings to 2 months and keeps 2.5, so 1.9 leaves some and 2.6 in all
  // ends each. Draws of 0.99 keep pests away.
  stepPlant(P, 1.9, SUMMER, () => 0.99);
  expect(P.heal).toBeGreaterThan(0);
  stepPlant(P, 0.7, SUMMER, () => 0.99);
  expect({ heal: P.heal, root: P.root, dead: P.dead }).toEqual({ heal: 0, ...end });
});
