/*
 * Follows a grow box through its whole life on plain data, without a scene: ageing, neglect, care,
 * harvest, old saves and the layout of its mushrooms. Boxes start from `newBox` with a fixed seed
 * and a few fields overridden, often just short of the threshold under test. Chance reaches
 * `stepBox` only as a constant function, so outcomes are fixed. Stepping, care and harvest change
 * the box in place, so the order of calls within a test matters.
 */
import { expect, test } from 'vitest';
import { boxStage, fixBox, type MushBox, newBox, STAGES, stepBox } from './box';
import { airBox, boxInfo, canHarvest, cleanBox, harvestBox, sprayBox } from './care';
import { flushSet } from './flush';
import { MUSH } from './species';

/**
 * A chance comes true when the draw lies below it, and no step here has a chance near 0.99.
 */
const never = () => 0.99;
/**
 * Passes any chance above zero, but not zero itself: 0 < 0 is false. A box with `clean` at 92 or
 * more therefore gets no mould even with this.
 */
const always = () => 0;
const box = (s: string, more: Partial<MushBox> = {}): MushBox => ({ ...newBox(s, 1000), ...more });
/**
 * Steps the box in place and keeps only the kinds of event. 23 °C suits 'gt', so by default
 * temperature does it no harm.
 */
const kinds = (b: MushBox, days: number, random = never, temp = 23) =>
  stepBox(b, days, { temp }, random).map(([kind]) => kind);

// Each boundary belongs to the later stage. Pins come at 7 days in a first flush and at 2 in later
// ones; the window opens 4 days after that and lasts 1.5. A blob waits until 26 and has 4 days.
test.each<[string, number, [age: number, ph: number][]]>([
  [
    'gt',
    1,
    [
      [0, 1],
      [1.99, 1],
      [2, 2],
      [7, 3],
      [9, 4],
      [11, 5],
      [12.5, 6],
      [40, 6],
    ],
  ],
  [
    'gt',
    3,
    [
      [0, 7],
      [2, 8],
      [6, 5],
      [7.5, 6],
    ],
  ],
  [
    'enigma',
    1,
    [
      [2, 2],
      [7, 3],
      [9, 4],
      [25.9, 4],
      [26, 5],
      [30, 6],
    ],
  ],
])('%s in flush %i ages through its stages', (s, flush, ages) => {
  // The age stands in the compared pair so that a failure shows which row broke.
  for (const [age, ph] of ages) expect([age, boxStage(box(s, { flush, age })).ph]).toEqual([age, ph]);
});

// Harvest is allowed from 0.8 days before the window, that moment itself excluded: 11 - 0.8 =
// 10.2, 6 - 0.8 = 5.2 and 26 - 0.8 = 25.2.
test.each<[string, number, number]>([
  ['gt', 1, 10.2],
  ['gt', 2, 5.2],
  ['enigma', 1, 25.2],
])('%s in flush %i is ripe just before its window opens', (s, flush, age) => {
  expect(canHarvest(box(s, { flush, age }))).toBe(false);
  expect(canHarvest(box(s, { flush, age: age + 0.01 }))).toBe(true);
  // There is no upper limit: an overripe flush can still be picked.
  expect(canHarvest(box(s, { flush, age: age + 20 }))).toBe(true);
  expect(canHarvest(box(s, { flush, age: age + 1, done: true }))).toBe(false);
});

test('time that does not pass changes nothing, and at most 60 days pass at once', () => {
  const b = box('gt');
  // NaN is refused too, because `stepBox` asks for days above zero instead of turning away those
  // at or below it.
  for (const days of [0, -1, Number.NaN]) expect(kinds(b, days, always)).toEqual([]);
  expect(b).toEqual(box('gt'));
  const [long, longest] = [box('bm'), box('bm')];
  kinds(long, 60);
  kinds(longest, 100);
  expect(longest).toEqual(long);
  // Humidity falls by at least 7 a day, so 88 reaches the floor of 40 within a week and stays
  // there.
  expect(long.hum).toBe(40);
});

// Both boxes are younger than 2 days, in stages 1 and 7, where a step ends before quality, damage,
// cobweb and mould. Air loses 22 and cleanliness 0.6 in the day.
test('a box that activates or rests gets drier and dirtier, but no worse', () => {
  for (const resting of [box('gt'), box('gt', { flush: 2 })]) {
    const before = { ...resting, mold: 0.5, web: 0.5 };
    const b = { ...before };
    expect(kinds(b, 1, always)).toEqual([]);
    // Humidity is taken from the box itself because the two differ: the resting one dries 1.3
    // times as fast.
    expect(b).toEqual({ ...before, hum: b.hum, air: 48, clean: b.clean, age: 0.95 });
    expect(b.clean).toBeCloseTo(95.4, 9);
    expect(b.hum).toBeLessThan(before.hum);
  }
});

test('comfort makes the quality, and cold slows growth', () => {
  const good = box('gt', { age: 3, hum: 93, air: 100 });
  kinds(good, 0.1);
  // With `qN` at 0 the first step outweighs everything, so nothing remains of the starting 0.8.
  expect(good.q).toBe(1);
  const cold = box('gt', { age: 3, hum: 93, air: 100 });
  // Two degrees too cold: the temperature part of the score drops from 0.3 to 0.18, which leaves
  // 0.88, and the pace is 1 - 0.15 * 2 = 0.7.
  kinds(cold, 0.1, never, 19);
  expect(cold.q).toBeCloseTo(0.88, 9);
  expect(cold.age - 3).toBeCloseTo(0.1 * 0.95 * 0.7, 9);
});

// Each box starts just under its mark. Long stems, for example, go from 0.29 to 0.325 in a tenth
// of a day and pass 0.3; the next step begins above the mark and stays silent.
test.each<[string, Partial<MushBox>, string, string]>([
  ['stale air', { age: 9.1, air: 0, leggy: 0.29 }, 'leggy', 'długie nogi'],
  ['dry air', { age: 7.1, hum: 60, dryPins: 0.22 }, 'dry', 'zaschnięte zawiązki'],
  ['standing water', { age: 9.1, hum: 100, air: 100, wet: 0.29 }, 'wet', 'mokre plamy'],
])('%s does its harm and is told once', (_, state, kind, problem) => {
  const b = box('gt', state);
  expect(kinds(b, 0.1)).toEqual([kind]);
  expect(kinds(b, 0.1)).toEqual([]);
  expect(boxInfo(b).problems).toContain(problem);
});

test('cobweb comes to stale wet air, mould to dirt, and mould ends the block', () => {
  const b = box('gt', { age: 9.1, hum: 100, air: 10, clean: 100 });
  expect(kinds(b, 0.1, always)).toEqual(['web']);
  // A new cobweb starts at 0.1 and already grows by 0.03 in the same step. New mould is set last,
  // so it stays at exactly 0.05.
  expect(b.web).toBeCloseTo(0.13, 9);
  b.clean = 91;
  expect(kinds(b, 0.1, always)).toEqual(['mold']);
  expect(b.mold).toBe(0.05);
  // Mould gains 0.055 in each quarter-day step, so from 0.05 it needs 18 steps, or 4.5 days. Long
  // stems are reported on the way, hence the look at the last event only.
  const events = kinds(b, 60);
  expect(events.at(-1)).toBe('ruined');
  expect([b.ruined, b.mold]).toEqual([true, 1]);
  // What was left of the 60 days is gone with the block.
  expect(b.age).toBeLessThan(15);
  const after = { ...b };
  expect(kinds(b, 5)).toEqual([]);
  expect(b).toEqual(after);
  expect(boxInfo(b).stage).toBe('Zniszczony');
  expect([sprayBox(b), airBox(b), cleanBox(b)]).toEqual([null, null, null]);
});

test('what the player does in a box', () => {
  const b = box('gt', { hum: 98, air: 80, clean: 90 });
  expect(sprayBox(b)).toBe('Zroszone. Uwaga, robi się bardzo mokro.');
  expect(b.hum).toBe(100);
  // 92 + 5 is exactly 97, and the warning needs more than that.
  b.hum = 92;
  expect(sprayBox(b)).toBe('Zroszone ścianki pojemnika.');
  expect(airBox(b, 7)).toBe('Wywietrzone: pokrywa uchylona na chwilę.');
  expect([b.air, b.hum, b.lastAir]).toEqual([100, 93, 7]);
  expect(cleanBox(b)).toBe('Ręce i pojemnik odkażone.');
  expect(b.clean).toBe(100);
  b.web = 0.7;
  expect(cleanBox(b)).toBe('Odkażone. Pajęczyna słabnie, powtórz jeszcze raz.');
  expect(b.web).toBeCloseTo(0.15, 9);
  expect(cleanBox(b)).toBe('Pajęczyna usunięta, pojemnik odkażony.');
  expect(b.web).toBe(0);
});

test('a block bears four flushes; a blob only one', () => {
  const b = box('gt', { q: 1, age: 15 });
  // The first flush weighs what is seen: grown mushrooms by the power 2.2 of their size.
  const raw = flushSet(b).reduce((sum, m) => sum + (m.abort ? 0 : 9 * m.size ** 2.2), 0);
  // Still before the window ends at 12.5, so nothing is lost to overripeness.
  b.age = 12.4;
  const first = harvestBox(b);
  expect(first.fresh).toBe(Math.round(1.1 * raw));
  expect(first).toMatchObject({ dry: first.fresh / 10, q: 1, stars: 5, last: false, over: 0 });
  expect(b).toMatchObject({ flush: 2, age: 0, q: 0.8, qN: 0, hum: 73, clean: 92 });
  const grams = [first.fresh];
  while (!b.done) {
    // Every harvest sets the age back to 0; 7 lies in the later flushes' window from 6 to 7.5.
    b.age = 7;
    grams.push(harvestBox(b).fresh);
  }
  expect(grams).toHaveLength(4);
  expect(grams[3]).toBeGreaterThan(0);
  expect(grams[3]).toBeLessThan(grams[0]);
  // The last harvest marks the block as done instead of counting on.
  expect(b.flush).toBe(4);
  expect(boxInfo(b).stage).toBe(STAGES[9]);
  // A spent block can still be disinfected, unlike a ruined one.
  expect([sprayBox(b), airBox(b), cleanBox(b)]).toEqual([null, null, 'Ręce i pojemnik odkażone.']);
  expect(harvestBox(box('enigma', { age: 27 })).last).toBe(true);
});

test('neglect and waiting cost quality and weight', () => {
  const best = harvestBox(box('gt', { q: 1, age: 12 }));
  const late = harvestBox(box('gt', { q: 1, age: 15, wet: 1, leggy: 1, dryPins: 1 }));
  expect(late.over).toBe(1);
  // Overripeness, wet spots and long stems lower the quality; dried pins take weight only, and
  // overripeness takes both.
  expect(late.q).toBeCloseTo(0.75 * 0.7 * 0.85, 9);
  expect(late.fresh / best.fresh).toBeCloseTo(0.65 * 0.85, 1);
  // These qualities give 3.5 and 4.5 before rounding, and halves round up.
  expect([0.625, 0.875].map((q) => harvestBox(box('gt', { q, age: 12 })).stars)).toEqual([4, 5]);
});

test('the report reads the species, not one rule for all', () => {
  const words = (s: string, more: Partial<MushBox>, temp = 23) => {
    const { hum, air, temp: warm, clean } = boxInfo(box(s, more), { temp });
    return [hum, air, warm, clean];
  };
  expect(words('gt', { hum: 80, air: 37, clean: 81 })).toEqual(['dobrze', 'duszno', 'dobrze', 'czysto']);
  expect(words('enigma', { hum: 80, air: 37, clean: 56 }, 25)).toEqual([
    'sucho',
    'świeże',
    'za ciepło',
    'średnio',
  ]);
  expect(words('bm', { hum: 96, clean: 55 })).toEqual(['mokro', 'świeże', 'za zimno', 'brudno']);
});

test('older saves: growth from the day the flush began, missing fields as in a new box', () => {
  const old = { s: 'bm', seed: 5, fs: 10, hum: 50, air: null } as unknown as MushBox;
  // 4.5 days since `fs` at a speed of 0.9 make 4.05. Null counts as missing, while the saved
  // humidity stays.
  expect(fixBox(old, 14.5)).toBe(old);
  expect(old).toEqual({ ...newBox('bm', 5), fs: 10, age: 4.05, hum: 50 });
  // An unknown species ages at the pace of the first in the list.
  expect(fixBox({ s: 'unknown', fs: 2 } as MushBox, 5).age).toBe(3);
  expect(fixBox({ s: 'gt' } as MushBox, 5).age).toBe(0);
});

test('every layout stays the same and inside its tub', () => {
  const b = box('pe');
  const before = structuredClone(flushSet(b));
  // More than are kept.
  for (let seed = 1; seed < 20; seed++)
    for (const { id, look } of MUSH) {
      const set = flushSet(box(id, { seed }));
      // The crop reserves room for 1.3 times `look.n` plus 4 and draws no more than that.
      expect(set.length / look.n).toBeGreaterThan(0.8);
      expect(set.length / look.n).toBeLessThan(1.2);
      for (const { x, y, z, dir } of set) {
        expect(Math.abs(x)).toBeLessThanOrEqual(0.1441);
        expect(Math.abs(z)).toBeLessThanOrEqual(0.0941);
        expect(y).toBeGreaterThan(0.01);
        // The crop multiplies this by the stem's length, so it must be a unit vector.
        expect(Math.hypot(dir.x, dir.y, dir.z)).toBeCloseTo(1, 9);
      }
    }
  expect(flushSet(b)).not.toBe(before);
  // A save holds the seed but no positions, so the same box has to give the same layout again.
  expect(flushSet(b)).toEqual(before);
});
