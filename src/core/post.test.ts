/*
 * Runs batches and jars through drying, trimming and curing and compares the outcome with numbers
 * that follow from the formulas. `fresh` and `jar` build a new record on each call, because the
 * step functions change theirs in place. `days` drives those functions by tenths of a day until a
 * condition holds. A changed rate or threshold therefore shows up as a shifted duration or figure.
 */
import { describe, expect, test } from 'vitest';
import {
  burp,
  dryRate,
  dryStep,
  jarNeedsBurp,
  jarNote,
  jarPrice,
  jarStep,
  stemState,
  trimBatch,
} from './post';
import type { DryingBatch, DryRoomClimate, JarRecord } from './types';

const fresh = (more: Partial<DryingBatch> = {}): DryingBatch => ({
  id: 1,
  name: 'Ochra Kush',
  strain: 1,
  col: '#7f9a4c',
  g: 100,
  thc: 20.5,
  q: 0.8,
  progress: 0,
  moist: 0.75,
  terp: 1,
  mold: 0,
  ...more,
});

const jar = (more: Partial<JarRecord> = {}): JarRecord => ({
  id: 1,
  name: 'Ochra Kush',
  strain: 1,
  g: 50,
  thc: 20.5,
  q: 0.8,
  terp: 1,
  rh: 60,
  mold: 0,
  cureQ: 0,
  ...more,
});

/** Days, in steps of a tenth, until `done`. */
function days(step: () => unknown, done: () => unknown): number {
  // Whole steps are counted and divided once, so no rounding errors add up: 54 steps give exactly
  // 5.4. A condition that never holds ends as 100 days.
  let n = 0;
  for (; n < 1000 && !done(); n++) step();
  return n / 10;
}

describe('drying', () => {
  const room = (temp: number, rh: number): DryRoomClimate => ({ temp, rh });
  const until = (batch: DryingBatch, climate: DryRoomClimate, word: string) =>
    days(
      () => dryStep(batch, climate, 0.1),
      () => stemState(batch.moist)[0] === word,
    );

  // The two factors multiply: 28 °C and 40 % give 1.64 × 1.64 = 2.69. The last two rows meet the
  // limits: 0.52 × 0.36 = 0.19 is raised to 0.25, and 1.8 × 1.8 = 3.24 is cut to 3.
  test.each([
    [20, 60, 1],
    [20, 58, 1.064],
    [28, 40, 2.69],
    [14, 80, 0.25],
    [30, 35, 3],
  ])('at %d °C and %d %% has the rate %d', (temp, rh, rate) => {
    expect(dryRate(room(temp, rh))).toBeCloseTo(rate, 2);
  });

  // At rate 1 a step takes 0.0065 off 0.75, so 54 steps leave 0.399, just under the 0.4 of wet
  // stems. From 0.1 down a step takes only 0.0026.
  test.each([
    ['giętkie', 5.4],
    ['prawie', 8.5],
    ['gotowe', 9.5],
    ['przesuszone', 10.3],
  ])('at 20 °C and 60 %% is "%s" after %d days', (word, after) => {
    expect(until(fresh(), room(20, 60), word)).toBe(after);
  });

  test('in heat is quick and costs aroma', () => {
    const batch = fresh();
    expect(until(batch, room(28, 40), 'gotowe')).toBe(3.6);
    // Each of the 36 steps costs about 0.0042 for the high rate and 0.004 for the four degrees
    // above 24.
    expect(batch.terp).toBeCloseTo(0.71, 2);
    expect(batch).toMatchObject({ mold: 0, q: 0.8 });
  });

  // At 70 % a step adds 0.0175 of mould, so the 58th passes 1. Wet trimming lowers that to 0.0105
  // and dries faster: after 95 steps moisture reaches 0.2, where growth stops, and mould stays at
  // 0.9975.
  test.each([
    { temp: 20, rh: 70, wetTrim: false, after: 5.8 },
    { temp: 14, rh: 80, wetTrim: false, after: 2 },
    { temp: 20, rh: 70, wetTrim: true, mold: 0.997 },
    { temp: 20, rh: 66, wetTrim: false, mold: 0.36 },
  ])('in damp air catches mould: %o', ({ temp, rh, wetTrim, after, mold }) => {
    const batch = fresh({ wetTrim });
    const messages: (string | null)[] = [];
    const struck = days(
      () => messages.push(dryStep(batch, room(temp, rh), 0.1)),
      () => batch.moldy || batch.moist < 0.1,
    );
    if (after) {
      expect(struck).toBe(after);
      expect(batch.q).toBeCloseTo(0.8 * 0.35);
      // One more step shows that quality is cut once, not on every step after the strike.
      dryStep(batch, room(temp, rh), 0.1);
      expect(batch.q).toBeCloseTo(0.8 * 0.35);
    } else {
      expect(batch.mold).toBeCloseTo(mold ?? 0, 2);
    }
    expect(messages.filter(Boolean)).toEqual(
      after
        ? [
            `Ochra Kush: w suszarni pojawiła się szara pleśń! Za wilgotno (${rh}%). Ten susz nadaje się tylko na ekstrakt.`,
          ]
        : [],
    );
  });

  // Moisture is derived from progress, 0.75 - 0.64 × 0.5 = 0.43, before the step takes its 0.0065.
  test('goes on with a batch of an older game', () => {
    const old = { ...fresh(), progress: 0.5, moist: undefined, terp: undefined, mold: undefined };
    const batch = old as unknown as DryingBatch;
    dryStep(batch, room(20, 60), 0.1);
    expect(batch).toMatchObject({ moist: expect.closeTo(0.43 - 0.0065), terp: 1, mold: 0 });
  });
});

describe('trimming', () => {
  // Only trimmings beyond a share of 0.2 are taken off the jar: fast work takes 0.28, which leaves
  // 92 g of 100. A batch trimmed wet counts as careful whatever `how` says.
  test.each([
    { how: 'hand', wetTrim: false, g: 98, trim: 22, q: 0.84 },
    { how: 'fast', wetTrim: false, g: 92, trim: 28, q: 0.77 },
    { how: 'fast', wetTrim: true, g: 100, trim: 20, q: 0.84 },
  ])('$how, wet before: $wetTrim', ({ how, wetTrim, g, trim, q }) => {
    const done = trimBatch(fresh({ wetTrim, moist: 0.1, terp: 0.876 }), how, 7);
    expect(done.trim).toBeCloseTo(trim);
    expect(done.jar).toMatchObject({
      id: 7,
      g: expect.closeTo(g),
      q,
      thc: 20.5,
      terp: 0.88,
      mold: 0,
      cureQ: 0,
    });
    // The curing clock starts with the first `jarStep`, not with the trimming.
    expect(done.jar.cure0).toBeUndefined();
  });

  test.each([
    [0.05, 40],
    [0.1, 55],
    [0.135, 66.55],
    [0.2, 85],
    [0.75, 85],
  ])('at moisture %d fills a jar of %d %%', (moist, rh) => {
    expect(trimBatch(fresh({ moist }), 'hand', 1).jar.rh).toBeCloseTo(rh);
  });

  test('saves no mouldy batch', () => {
    expect(trimBatch(fresh({ moldy: true }), 'hand', 1).jar.mold).toBe(1);
  });
});

describe('curing', () => {
  /** Days until it is cured or mouldy. */
  function cure(j: JarRecord, aired = false) {
    let day = 100;
    let message: string | null = null;
    // The tiny margin on `cureQ` keeps a sum that rounding leaves just short of 1 from costing
    // another step.
    const after = days(
      () => {
        // Once there is a message, `??=` would skip the step itself; that does no harm, as mould
        // has then reached 1 and the loop ends.
        message ??= jarStep(j, 0.1, day);
        day += 0.1;
        if (aired && Math.round(day * 10) % 10 === 0) burp(j);
      },
      () => j.mold >= 1 || j.cureQ >= 1 - 1e-9,
    );
    return { after, message };
  }

  // 55 % is the lowest humidity with the 24-day pace, and it does not climb, as that begins above
  // 57.
  test('takes 24 days in a jar that is dry enough', () => {
    const j = jar({ rh: 55 });
    expect(cure(j)).toEqual({ after: 24, message: null });
    expect(j).toMatchObject({ rh: 55, cure0: 100, terp: 1 });
  });

  // The closed jar climbs from 66.55 % and gathers mould only once it is past 70, hence the range
  // of days.
  test('ends in mould when a damp jar stays closed', () => {
    const j = jar({ rh: 66.55 });
    const { after, message } = cure(j);
    expect(after).toBeGreaterThan(6);
    expect(after).toBeLessThan(8);
    expect(message).toBe(
      `🦠 Słoik Ochra Kush: pleśń! Był za długo zamknięty przy wilgotności ${Math.round(j.rh)}%. Wietrz słoiki codziennie przez pierwsze 2 tygodnie.`,
    );
    expect(j.q).toBeCloseTo(0.8 * 0.3);
    // Mould is final: neither a step nor airing changes the jar any more.
    const { rh, cureQ } = j;
    expect(jarStep(j, 0.1, 120)).toBeNull();
    burp(j);
    expect(j).toMatchObject({ rh, cureQ });
    expect(cure(jar({ rh: 85 })).after).toBeLessThanOrEqual(1);
  });

  // The first day, above 66 %, cures at the 60-day pace and loses 0.6 of a day; airing then keeps
  // the jar at the 24-day pace, so it ends near 24.6.
  test('goes well when the jar is aired daily', () => {
    const { after, message } = cure(jar({ rh: 66.55 }), true);
    expect(message).toBeNull();
    expect(after).toBeCloseTo(25, 0);
  });

  test('needs no care with a sachet', () => {
    // The sachet closes 8 % of the gap to 62 in each step, and 69 never reaches the mould limit.
    const j = jar({ rh: 69, boveda: true });
    expect(cure(j).message).toBeNull();
    expect(j.rh).toBeCloseTo(62, 3);
    expect(jarNeedsBurp({ ...j, rh: 80 }, 1)).toBe(false);
  });

  test('is slow, and loses aroma, when it is too dry', () => {
    const j = jar({ rh: 50 });
    for (let i = 0; i < 100; i++) jarStep(j, 0.1, i / 10);
    expect(j.cureQ).toBeCloseTo(10 / 90);
    expect(j.terp).toBeCloseTo(1 - 0.006 * 2 * 10);
  });
});

// Airing closes 55 % of the gap to 56, from either side: 70 - 0.55 × 14 = 62.3. From 40 that gives
// 48.8, which the floor raises to 50.
test.each([
  [70, 62.3],
  [50, 53.3],
  [40, 50],
  [56, 56],
])('airing a jar of %d %% leaves %d %%', (rh, left) => {
  const j = jar({ rh });
  burp(j);
  expect(j.rh).toBeCloseTo(left);
});

// Both limits are exclusive: 64 % is still fine, and a jar begun on day 9 is 21 days old and past
// the time of airing.
test.each<[Partial<JarRecord>, boolean]>([
  [{ rh: 64.1 }, true],
  [{ rh: 64 }, false],
  [{ rh: 70, cure0: 9.5 }, true],
  [{ rh: 70, cure0: 9 }, false],
  [{ rh: 70, mold: 1 }, false],
])('a jar with %o wants air on day 30: %s', (more, wants) => {
  expect(jarNeedsBurp(jar(more), 30)).toBe(wants);
});

// The first row is 12 × 1.05 × 1.15 = 14.49. Missing figures count as aroma 0.85 and no curing,
// and mould sets a flat price whatever the quality.
test.each<[Partial<JarRecord>, number]>([
  [{ q: 1, terp: 1, cureQ: 1 }, 14.49],
  [{ q: 0, terp: 0.4, cureQ: 0 }, 2.2185],
  [{ q: 1, mold: 1 }, 0.8],
  [{ q: 0.5, terp: undefined, cureQ: undefined }, 7.5 * 1.005 * 0.85],
])('a jar with %o costs %d zł a gram', (more, price) => {
  expect(jarPrice(jar(more))).toBeCloseTo(price, 6);
});

test('a jar in one line', () => {
  const text = 'THC 20.5% · jakość 80 · aromat 100 · leżakowanie 33% · w słoiku 62% RH';
  expect(jarNote(jar({ cureQ: 0.333, rh: 61.6 }))).toBe(text);
  expect(jarNote(jar({ cureQ: 0.333, rh: 61.6, terp: undefined, boveda: true }))).toBe(`${text} (Boveda)`);
  expect(jarNote(jar({ mold: 1.2 }))).toBe('spleśniały, tylko na ekstrakt');
});
