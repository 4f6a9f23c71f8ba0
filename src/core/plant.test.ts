/*
 * Grows plants in steps of a tenth of a day and checks when they flower, ripen, take water and get
 * their numbers. Most come from the fixture, which resets the id counter and fixes the random
 * state, so results repeat from run to run. Tests that need differing plants or a running counter
 * call the constructor directly. Expected days are compared loosely, since time moves in steps.
 */
import { describe, expect, test } from 'vitest';
import { CATALOG } from './genetics';
import { ids, Plant } from './plant';
import { flowering, grow, sow } from './plant.fixture';

/** The day on which a plant begins to flower, or −1 when it has not by day 80. */
function flowersOn(strain: number, photo: number): number {
  // A negative `fDay` means not yet in flower. The limit of 80 days ends the loop for plants that
  // never start.
  const p = sow(strain, { photo });
  while (p.fDay < 0 && p.day < 80) p.step(0.1);
  return p.fDay < 0 ? -1 : p.day;
}

describe('every founder grows from seed to ripe', () => {
  const regimes: [string, (day: number) => number][] = [
    ['long days first', (day) => (day < 40 ? 18 : 12)],
    ['long nights from the start', () => 12],
  ];
  const cases = CATALOG.flatMap(({ id, name }) =>
    regimes.map(([when, photo]) => ({ id, name, when, photo })),
  );

  test.each(cases)('$name, $when', ({ id, photo }) => {
    const p = sow(id);
    const phases = new Set<string>();
    // Each round is a single step, with light and feed chosen from the plant's state just before
    // it. A plant that does not ripen leaves the loop at day 200 and fails below instead of
    // hanging.
    while (p.R < 0.95 && p.day < 200) {
      phases.add(p.phase());
      grow(p, 0.1, { photo: photo(p.day), ec: p.R > 0.85 ? 0.8 : 1.6 });
    }
    // A set keeps the order of first insertion, so this checks the sequence as well. The
    // vegetative phase is left out, so the list holds whether or not a regime passes through it.
    expect([...phases].filter((phase) => phase !== 'wegetacja')).toEqual([
      'kiełkowanie',
      'siewka',
      'kwitnienie · stretch',
      'kwitnienie · nabieranie masy',
      'dojrzewanie',
    ]);
    expect(p.diagnose().map(([, title]) => title)).toContain('Gotowa do zbioru');
    expect(p.top).toBeGreaterThan(0.2);
    expect(p.top).toBeLessThan(2.5);
    expect(p.stats().dry).toBeGreaterThan(20);
    expect(p.trich.cloudy).toBeGreaterThan(0.8);
  });
});

test('a photoperiod plant flowers after eight long nights from day 21 on, and never under long days', () => {
  // 21 + 8 = 29; with 0 digits the comparison allows just under half a day either way.
  for (const photo of [8, 12, 12.5]) expect(flowersOn(1, photo)).toBeCloseTo(29, 0);
  expect(flowersOn(1, 13)).toBe(-1);
  expect(flowersOn(1, 18)).toBe(-1);
});

test('a return to long days undoes the long nights at half speed', () => {
  const p = grow(sow(1), 25);
  grow(p, 6, { photo: 12 });
  grow(p, 4, { photo: 18 });
  // Six long nights less four long days at half speed: 6 − 4 × 0.5 = 4. Another 3.9 make 7.9, just
  // short of eight, and the last 0.3 goes past it.
  expect(p.photoDays).toBeCloseTo(4, 6);
  grow(p, 3.9, { photo: 12 });
  expect(p.fDay).toBe(-1);
  // No conditions are passed, so the 12 hours of light set before still apply.
  grow(p, 0.3);
  expect(p.fDay).toBeGreaterThanOrEqual(0);
});

test('an autoflowering plant flowers by age in any light', () => {
  for (const photo of [12, 18, 24]) expect(flowersOn(4, photo)).toBeCloseTo(24 + 8 * 0.37, 0);
});

test('flowering lasts 52 days for autoflowering plants and longer the more sativa the others are', () => {
  const days = (sativa: number) => {
    const p = sow(1);
    p.P.sativa = sativa;
    return p.flowerDays();
  };
  expect([days(0), days(0.5), days(1), sow(4).flowerDays(), sow(42).flowerDays()]).toEqual([
    53, 67, 81, 52, 52,
  ]);
});

test('flowering starts at the tips that are there: six nodes of the stem, four of the others', () => {
  const p = grow(sow(2), 40);
  p.startFlower();
  expect(p.fDay).toBe(0);
  for (const b of p.branches) {
    const sites = b.nodes.filter((n) => n.site).map((n) => n.idx);
    const all = b.nodes.map((n) => n.idx).filter((idx) => idx >= 1);
    // A negative `slice` takes from the tip end and gives the whole list when a shoot has fewer
    // nodes. Node 0 is filtered out above, so it must not carry a site.
    expect(sites).toEqual(all.slice(b.order === 0 ? -6 : -4));
  }
});

test('the phase names follow a life, and a dud stays in the soil', () => {
  const p = sow();
  expect(p.phase()).toBe('kiełkowanie');
  expect(grow(p, 3.2).phase()).toBe('siewka');
  expect(grow(p, 13).phase()).toBe('wegetacja');
  p.harvested = true;
  expect(p.phase()).toBe('zebrana');

  const dud = sow();
  dud.dud = true;
  grow(dud, 60);
  // After 600 steps the dud's age still stands at its germination day, and it has no shoots.
  expect([dud.phase(), dud.day, dud.branches.length]).toEqual(['nasiono w ziemi', dud.germ, 0]);
  expect(dud.water).toBeCloseTo(0.4, 9);
});

test('traits are the mean of both alleles; a mutation shows only with two copies', () => {
  const { P, auto, mut } = sow(3);
  expect(P.sativa).toBeCloseTo(0.43, 9);
  expect(auto).toBe(false);
  expect(Object.values(mut).some(Boolean)).toBe(false);
  expect(sow(27).mut.duck).toBe(false);
  expect(sow(41).mut.duck).toBe(true);
  expect(sow(44).mutE()).toBe(0.84);
});

test('watering raises the moisture and tells the hook by how much', () => {
  const p = sow();
  const gained: number[] = [];
  p.onWater = (_, added) => gained.push(added);
  p.water = 0.25;
  p.doWater(0.8);
  p.doWater(0.5);
  p.doWater();
  expect(p.water).toBe(1);
  // The argument is the level to reach, not an amount to add: 0.25 to 0.8 gains 0.55, a target of
  // 0.5 is already met and gains 0, and the default fills the last 0.2 up to 1.
  expect(gained.map((g) => Number(g.toFixed(6)))).toEqual([0.55, 0, 0.2]);
});

test('the same record grows the same way under the same conditions', () => {
  const [a, b] = [flowering(20, 2), flowering(20, 2)];
  expect(JSON.stringify(a)).toBe(JSON.stringify(b));
});

test('two plants of one seed differ', () => {
  const [seed] = CATALOG;
  // The constructor is used because `sow` would give all twenty the same random state. The bound
  // below 20 leaves room for chance repeats.
  const streams = Array.from({ length: 20 }, () => new Plant(seed).rs);
  expect(new Set(streams).size).toBeGreaterThan(15);
});

test('shoots and nodes of all plants are numbered by one counter', () => {
  const a = grow(sow(1), 30);
  // Not `sow`, which would set the counter back to 1 and repeat the numbers of the first plant.
  const b = new Plant(CATALOG[1]);
  grow(b, 30);
  const numbers = [a, b].flatMap((p) => p.branches.flatMap((s) => [s.id, ...s.nodes.map((n) => n.id)]));
  expect(new Set(numbers).size).toBe(numbers.length);
  expect(Math.max(...numbers)).toBe(ids.next - 1);
});
