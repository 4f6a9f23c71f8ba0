/*
 * Steps plants and trays through simulated months and checks both their fields and the events
 * reported. A step changes the plant in place and returns pairs of kind and text, of which most
 * tests keep only the kind. Chance is passed in as a function, so a test can rule random events
 * out, force them or set a draw between two probabilities. Weather comes from a summer default
 * that single tests override.
 */
import { expect, test } from 'vitest';
import { mulberry } from '../../core/rng';
import { finishHeal, stepPlant } from './growth';
import { type CactusEnv, type CactusPlant, newPlant, newTray, sizeAt, water } from './plant';
import { BY } from './species';

const SUMMER: CactusEnv = { m: 6, cal: 4, temp: 24, light: 1, winter: false };
/**
 * Draws lie in [0, 1), so this is close to the highest possible one: an event happens when the
 * draw is below its chance.
 */
const never = () => 1 - 1e-9;
const always = () => 0;

function live(P: CactusPlant, months: number, env: Partial<CactusEnv> = {}, random = never) {
  const kinds: string[] = [];
  // Rounded because the division can fall short: 0.3 / 0.05 gives 5.999999999999999, which must
  // still count as six steps.
  for (let n = 0; n < Math.round(months / 0.05); n++) {
    const here = { ...SUMMER, ...env };
    kinds.push(...stepPlant(P, 0.05, here, random).map(([kind]) => kind));
  }
  return kinds;
}

test.each([
  ['wil', 12, 1.12],
  ['wil', 36, 3.12],
  ['wil', 120, 8.24],
  ['var', 30, 1.37],
  ['alb', 18, 1.02],
  ['koe', 600, 5],
])('%s is as large as its age of %i months', (s, age, d) => {
  expect(sizeAt(BY[s], age)).toBeCloseTo(d, 1);
});

test('a pot dries in half a month of summer and much slower in frost', () => {
  const P = newPlant('wil', { moist: 1 });
  expect(live(P, 0.5)).toEqual([]);
  expect(live(P, 0.1)).toEqual(['dry']);
  expect(P.dry).toBeGreaterThan(0);
  const frozen = newPlant('wil', { moist: 1 });
  live(frozen, 1, { temp: -5 });
  // Frost leaves a quarter of the summer loss: 0.25 × 1.9 = 0.475 in a month, so 0.525 remains.
  expect(frozen.moist).toBeCloseTo(1 - 0.25 * 1.9);
});

test('only wet soil that is watered again rots', () => {
  const P = newPlant('wil', { moist: 0 });
  water(P);
  expect([P.moist, P.rot]).toEqual([1, 0]);
  expect(water(P)).toContain('(100%)');
  expect(P.rot).toBe(0.18);
});

test('wet and cold rots, warns once, and kills', () => {
  const P = newPlant('wil', { moist: 1 });
  live(P, 0.8, { temp: 10 });
  expect(P.rot).toBeCloseTo(0.42, 1);
  // The soil has dried during the steps before, and rot needs it wet; rot is then set just below
  // the point of warning.
  P.moist = 1;
  P.rot = 0.44;
  expect(live(P, 0.3, { temp: 10 })).toEqual(['rot']);
  P.moist = 1;
  P.rot = 0.98;
  expect(live(P, 0.2, { temp: 10 })).toEqual(['dead']);
  // A dead plant must stay exactly as it is: further steps report nothing and change no field.
  const before = structuredClone(P);
  expect(live(P, 1)).toEqual([]);
  expect(P).toEqual(before);
});

test('frost and pests cost condition but never kill', () => {
  const P = newPlant('wil', { moist: 0 });
  expect(live(P, 30, { temp: 0 }, always)).toEqual(['frost', 'pest']);
  expect([P.cond, P.dead]).toEqual([0.3, undefined]);
});

test('plants from collectors bring mealybugs four times as often, for two months', () => {
  // Twice the ordinary chance of one step, 0.0025. It lies between the ordinary 0.00125 and the
  // fourfold 0.005, so only a plant under the raised risk is infested. Bought at 12, it is past
  // that risk at 14.
  const chance = 0.05 * 0.025 * 2;
  const infested = (age: number) => {
    const P = Object.assign(newPlant('wil', { src: 'gielda', age }), { bought: 12 });
    stepPlant(P, 0.05, SUMMER, () => chance);
    return P.pest.mb > 0;
  };
  expect([infested(12), infested(14)]).toEqual([true, false]);
});

test.each([
  ['own roots', 'own', 1, 1],
  ['a trunk', 'trich', 1, 2.5],
  ['Pereskiopsis', 'pere', 1, 5],
  ['a Pereskiopsis that it has outgrown', 'pere', 1.7, 0.3],
] as const)('on %s it grows at its pace', (_, root, d, factor) => {
  const grow = (kind: typeof root | 'own') => {
    const P = newPlant('wil', { root: kind, d, moist: 1 });
    stepPlant(P, 0.05, SUMMER, never);
    return P.d - d;
  };
  // Dividing by the growth on own roots at the same size cancels the species' pace and leaves the
  // factor of the stock.
  expect(grow(root) / grow('own')).toBeCloseTo(factor, 3);
});

test('columns rest in winter and share their growth among branches', () => {
  const P = newPlant('pach', { L: 40, moist: 1 });
  stepPlant(P, 0.1, { ...SUMMER, m: 11.5 }, never);
  expect(P.L).toBe(40);
  stepPlant(P, 0.1, SUMMER, never);
  expect(P.L).toBeCloseTo(40.24);
  const branched = newPlant('pach', { L: 40, br: [5, 1], moist: 1 });
  stepPlant(branched, 0.1, SUMMER, never);
  expect(branched.L).toBe(40);
  // Two branches share 1.2 times the growth of a single column: 0.24 × 1.2 / 2 = 0.144 for each,
  // while the trunk keeps its length.
  expect(branched.br?.[1]).toBeCloseTo(1 + (0.24 * 1.2) / 2);
  const tall = newPlant('pach', { L: 149.9, moist: 1 });
  live(tall, 0.5);
  expect(tall.L).toBe(150);
});

test('blooms in spring only after a cool and dry winter', () => {
  const year = (winterTemp: number, moist: number) => {
    const P = newPlant('wil', { d: 3, moist: 0 });
    const kinds: string[] = [];
    // From the middle of November: the calendar begins in March.
    for (let cal = 8.5; cal < 17.6; cal += 0.05) {
      const m = (cal + 2) % 12;
      const cold = m > 10.5 || m < 2.5;
      // Set anew before each step, or the pot would dry out by itself and the three winters would
      // no longer differ only in warmth and moisture.
      P.moist = cold ? moist : 0.5;
      const env = { m, cal, temp: cold ? winterTemp : 23, light: 1, winter: cold };
      kinds.push(...stepPlant(P, 0.05, env, () => 0.05).map(([kind]) => kind));
    }
    return kinds.filter((kind) => kind === 'flower' || kind === 'noflower');
  };
  expect(year(10, 0)).toEqual(['flower']);
  expect(year(20, 0)).toEqual(['noflower']);
  expect(year(10, 0.2)).toEqual(['noflower']);
});

test.each([
  ['koe', 1.6, true],
  ['wil', 2.4, false],
])('%s of %d cm is large enough to bloom: %s', (s, d, able) => {
  // The winter rest is given outright, so size alone decides between these two.
  const P = Object.assign(newPlant(s, { d, moist: 0.5 }), { dorm: 2 });
  stepPlant(P, 0.05, { ...SUMMER, m: 5 }, always);
  expect(P.flower > 0).toBe(able);
});

test('a clump stops at nine heads', () => {
  const P = newPlant('cae', { d: 5, heads: 8 });
  const kinds = Array.from({ length: 5 }, () => {
    // A draw of 0 also brings pests, so water and health are restored before each step; otherwise
    // they, and not the limit, might stop the new heads.
    P.moist = 0.5;
    P.pest = { mb: 0, rm: 0 };
    return stepPlant(P, 0.05, SUMMER, always).map(([kind]) => kind);
  });
  expect(kinds.flat().filter((kind) => kind === 'pup')).toEqual(['pup']);
  expect(P.heads).toBe(9);
});

test.each([
  ['graft', { graftOk: true }, 'graft', { root: 'pere', dead: undefined }],
  ['graft', { graftOk: false }, 'dead', { root: 'pere', dead: 'szczep' }],
  ['degraft', {}, 'root', { root: 'degraft', dead: undefined }],
  ['cutting', {}, 'root', { root: 'pere', dead: undefined }],
] as const)('healing of a %s ends %j', (healKind, more, kind, end) => {
  // Two steps of 0.05 use up the healing time. Only a degraft changes the root; a failed graft
  // kills the plant but leaves its root as it was.
  const P = Object.assign(newPlant('wil', { root: 'pere', d: 1 }), { heal: 0.1, healKind }, more);
  expect(water(P)).toMatch(/goi|ukorzenia/);
  expect(live(P, 0.1)).toEqual([kind]);
  expect({ root: P.root, dead: P.dead }).toEqual(end);
  expect(finishHeal(P)).toEqual([]);
});

test('seedlings dry out in their first months and are ready in the sixth', () => {
  const T = newTray('wil', 20, mulberry(1));
  const step = () => stepPlant(T, 0.05, SUMMER)[0];
  // 130 steps are 6.5 months, enough to pass the sixth. The tray is not watered meanwhile, hence
  // the heavy loss, and steps without an event yield undefined, which the filter drops.
  const told = Array.from({ length: 130 }, step).filter(Boolean);
  expect(T.loss).toBeGreaterThan(0.9);
  expect(told).toHaveLength(1);
  expect(told[0][1]).toContain('gotowe do pikowania');
});
