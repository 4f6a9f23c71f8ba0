/*
 * Grows plants from catalogue seeds without a page and checks the rules that the page lays over
 * the game's plant: repeatable growth, watering, flowering and diagnosis. Most tests take a plant
 * of a given age from `grown`, which sets the environment before the first step, then step it
 * further or set its fields by hand. Time moves in steps of 0.1 day, so days are compared with
 * some tolerance.
 */
import { expect, test } from 'vitest';
import { CATALOG } from '../core/genetics';
import { ids } from '../core/plant';
import { Plant, STEP, sim } from './plant';

const [ochra, , zorza, auto] = CATALOG;

function grown(seed: typeof ochra, days: number, env: Partial<Plant['env']> = {}) {
  const plant = new Plant(seed);
  Object.assign(plant.env, env);
  sim(plant, days);
  return plant;
}

test('the same seed grows the same plant after every load', () => {
  const heights = [1, 2].map(() => {
    // The constructor mixes ids.next into the plant's random state, so the counter has to start
    // equal, as after a load.
    ids.next = 1;
    return grown(ochra, 30).top;
  });
  expect(heights[0]).toBe(heights[1]);
});

test('the seedling comes up on day 3', () => {
  const plant = grown(ochra, 2.9);
  expect([plant.phase(), plant.branches.length]).toEqual(['kiełkowanie', 0]);
  // The tiny surplus covers rounding in the sum of 29 steps, which might otherwise end just short
  // of 3.
  plant.step(STEP + 1e-9);
  expect(plant.branches[0].nodes[0].leaves.map((leaf) => leaf.n)).toEqual([0, 0]);
});

// The last column is the age at which flowering starts, 24 + 8 × 0.37 being 26.96. Infinity stands
// for never, where fDay stays -1.
test.each([
  ['long nights count from day 21', ochra, { photo: 12 }, 29],
  ['it never flowers under long days', ochra, { photo: 18 }, Number.POSITIVE_INFINITY],
  ['an autoflowering plant goes by age', auto, { photo: 18 }, 24 + 8 * 0.37],
])('%s', (_name, seed, env, start) => {
  const plant = grown(seed, 45, env);
  if (start > 45) expect(plant.fDay).toBe(-1);
  else expect(Math.abs(plant.day - plant.fDay - start)).toBeLessThan(0.21);
});

test('one step uses 0.05 of a day of transpiration', () => {
  const plant = grown(ochra, 20, { auto: false });
  // Copied before the step, which changes both water and leaf area.
  const { water, leafArea, env } = plant;
  plant.step(STEP);
  const used = (0.2 + 9 * leafArea) * (0.4 + plant.f.vpd) * (env.photo / 18) * Math.sqrt(env.ppfd / 600);
  expect(water - plant.water).toBeCloseTo(0.05 * STEP * used, 9);
});

test('automatic watering fills the pot, and only when it is dry', () => {
  const plant = grown(ochra, 20);
  // Just above the page's limit of 0.32, so the drip must not fill the pot. From 0.321 the step's
  // own use takes it below.
  plant.water = 0.335;
  plant.step(STEP);
  expect(plant.water).toBeLessThan(0.335);
  plant.water = 0.321;
  plant.step(STEP);
  expect(plant.water).toBe(1);

  Object.assign(plant, { water: 0.05 }).env.auto = false;
  plant.step(STEP);
  expect(plant.diagnose()[0][1]).toBe('Przesuszenie');
});

test('a pollinated plant has nothing to report of it', () => {
  const plant = grown(zorza, 70, { photo: 12, ppfd: 800, ec: 1.7 });
  const before = plant.diagnose();
  // diagnose() clears this flag while it works, so the last line checks that it is put back.
  plant.pollinated = true;
  expect(plant.diagnose()).toEqual(before);
  expect(plant.pollinated).toBe(true);
});

test('events happen before the step of their day', () => {
  const days: number[] = [];
  // Keys are days with one decimal. '2.0' runs after 20 steps and before the 21st.
  sim(new Plant(ochra), 3, { '0.0': (p) => days.push(p.day), '2.0': (p) => days.push(p.day) });
  expect(days[0]).toBe(0);
  expect(days[1]).toBeCloseTo(2, 9);
});
