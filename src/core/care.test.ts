/*
 * Follows the pests of one pot from their first draw to their cure, and the signs that a player
 * sees. Chance is passed in as a function, so a test can sit just beside a threshold and count the
 * draws. The tests share `plant` and `spot`, which are set up anew before each test and changed
 * freely within it. Many values lie right at a limit of the code, so a changed comparison shows up
 * here.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { inspect, npkStrip, PESTS, pestTick, statusIcons, TREAT_FX, treat } from './care';
import { begin, put } from './garden.fixture';
import { TREATMENTS } from './items';
import type { Plant } from './plant';
import { sow } from './plant.fixture';
import { G } from './state';
import type { PestIssue, SpotRecord } from './types';

let plant: Plant;
let spot: SpotRecord;
beforeEach(() => {
  begin();
  // Old enough for pests, wet enough for gnats and in flower for mildew, so that all six kinds can
  // come.
  plant = Object.assign(put(0, sow()), { day: 30, water: 0.8, fDay: 5 });
  spot = G.spots[0];
});

const issue = (t: string, sev: number, more: Partial<PestIssue> = {}): PestIssue => ({
  t,
  sev,
  found: false,
  treated: 0,
  ...more,
});
/**
 * A draw of 1 lies above any chance, so by default nothing new arises and a tick just develops the
 * issues that are there.
 */
const tick = (random = () => 1, rh = 60, dt = 0.1) =>
  pestTick(spot, G.zones[1], { ...plant.env, rh }, dt, random);

/** The kinds that arise in a day when every draw is `v`. */
const arising = (v: number, rh?: number) => {
  // A kind that is already in the pot would not arise a second time. With a step of one whole day,
  // the chance drawn against is the daily one.
  spot.issues = [];
  return tick(() => v, rh, 1);
};

describe('pests arise', () => {
  const ALL = ['mites', 'aphids', 'thrips', 'caterp', 'gnats', 'mildew'];

  // Mites at 60% humidity: 0.012 * (1.2 - 0.5) = 0.0084, and with the carbon filter 0.012 * (1.2 -
  // 0.8) = 0.0048. Mildew alone looks at humidity: at 80% its resistance falls from 0.5 to 0,
  // which gives 0.012 * 1.3 = 0.0156.
  test.each<{ gad: Record<string, boolean>; rh: number; chances: number[] }>([
    { gad: {}, rh: 60, chances: [0.0084, 0.007, 0.0056, 0.0042, 0.0126, 0.0096] },
    { gad: { carbon: true }, rh: 60, chances: [0.0048, 0.004, 0.0032, 0.0024, 0.0072, 0.0078] },
    { gad: {}, rh: 80, chances: [0.0084, 0.007, 0.0056, 0.0042, 0.0126, 0.0156] },
    { gad: { carbon: true, dehum: true }, rh: 40, chances: [0.0048, 0.004, 0.0032, 0.0024, 0.0072, 0.0018] },
  ])('at these daily chances with $gad at $rh %', ({ gad, rh, chances }) => {
    G.zones[1].gad = gad;
    ALL.forEach((kind, i) => {
      expect(arising(chances[i] - 1e-6, rh)).toContain(kind);
      expect(arising(chances[i] + 1e-6, rh)).not.toContain(kind);
    });
  });

  // A kind that cannot come is skipped before its draw, so the number of draws depends on the
  // state of the plant. Water of exactly 0.7 is still too dry for gnats.
  test('in a fixed order, one draw for each kind that can come now', () => {
    const draws = (more: Partial<Plant>) => {
      Object.assign(plant, { day: 30, water: 0.8, fDay: 5 }, more);
      spot.issues = [];
      const random = vi.fn(() => 0);
      return [tick(random).join(' '), random.mock.calls.length];
    };
    expect(draws({})).toEqual([ALL.join(' '), 6]);
    expect(draws({ water: 0.7 })).toEqual(['mites aphids thrips caterp mildew', 5]);
    expect(draws({ fDay: -1 })).toEqual(['mites aphids thrips caterp gnats', 5]);
    expect(draws({ day: 9.9 })).toEqual(['', 0]);
    expect(draws({ harvested: true })).toEqual(['', 0]);
  });

  test('as one issue of each kind, that grows at once', () => {
    tick(() => 0);
    expect(spot.issues).toHaveLength(6);
    expect(spot.issues?.[0]).toEqual(issue('mites', expect.closeTo(0.038)));
    expect(spot.issues?.[5]).toEqual(issue('mildew', expect.closeTo(0.037)));
    // All six are drawn again and win, but a kind that is present is refused.
    expect(tick(() => 0)).toEqual([]);
    expect(spot.issues).toHaveLength(6);
  });
});

test('an issue grows, harms, and is over after one treatment', () => {
  spot.issues = [issue('mites', 0.03), issue('aphids', 0.9), issue('mildew', 0.03)];
  // In 12.2 days mites reach the cap of 1, while mildew grows by 0.07 a day: 0.03 + 12.2 * 0.07 =
  // 0.884. Damage is 0.6 for each of the two full pests, and mildew is kept apart from it.
  for (let i = 0; i < 122; i++) tick();
  expect(spot.issues.map(({ sev }) => sev)).toEqual([1, 1, expect.closeTo(0.884)]);
  expect(plant).toMatchObject({ pestDmg: expect.closeTo(1.2), mildew: expect.closeTo(0.884) });
  expect(treat(spot, 'neem')).toEqual(['mites', 'aphids']);
  expect(spot.issues[0]).toMatchObject({ treated: 6, found: true });
  // Treated issues lose 0.35 a day, so 2.9 days take off 1.015 and end them. After 28 ticks 0.02
  // would be left, still above the limit for removal.
  for (let i = 0; i < 29; i++) tick();
  expect(spot.issues.map(({ t }) => t)).toEqual(['mildew']);
  expect(plant.pestDmg).toBe(0);
});

// A spray pauses the plant even if it cures nothing, as `bt` does here; sticky traps do not. An
// issue under treatment counts as cured again and gets its full days back.
test.each([
  ['bt', [], 0.3],
  ['sticky', ['thrips', 'gnats'], 0],
  ['sulfur', ['mildew'], 0.3],
])('%s cures %j and pauses the plant for %d days', (remedy, cured, pause) => {
  spot.issues = [issue('thrips', 0.2), issue('gnats', 0.2, { treated: 2 }), issue('mildew', 0.2)];
  expect(treat(spot, remedy)).toEqual(cured);
  expect(plant.pause).toBe(pause);
});

test('a look at the leaves misses half of what is small, unless through the loupe', () => {
  spot.issues = [issue('mites', 0.12), issue('aphids', 0.1201), issue('thrips', 0.03), issue('gnats', 0.05)];
  // Aphids at 0.1201 are seen without a draw, so the three draws go to mites, thrips and gnats.
  // Exactly 0.5 misses, and the loupe needs no draw.
  const random = vi.fn().mockReturnValueOnce(0.5).mockReturnValueOnce(0.499).mockReturnValueOnce(0.9);
  expect(inspect(spot, false, random)).toEqual(['aphids', 'thrips']);
  expect(random).toHaveBeenCalledTimes(3);
  expect(spot.lastInspect).toBe(30);
  expect(inspect(spot, true, random)).toEqual(['mites', 'gnats']);
  expect(random).toHaveBeenCalledTimes(3);
});

test('a test strip', () => {
  plant.fDay = -1;
  expect(npkStrip(plant)).toEqual({ N: 'dobry', P: 'dobry', K: 'dobry', CaMg: 'niski' });
  Object.assign(plant, { fDay: 3, nStat: 1.36 });
  // Phosphorus reads 0.5 in flower, which is low; before flowering the factor 1.1 would lift it to
  // 0.55, which is good. Potassium reads 0.5 * 0.95 + 0.05 = 0.525.
  Object.assign(plant.env, { pk: 0.5, cm: 1 });
  expect(npkStrip(plant)).toEqual({ N: 'wysoki', P: 'niski', K: 'niski', CaMg: 'dobry' });
});

test('every pest has a sign, and remedies that can be bought', () => {
  // Compares code points, because the variation selector `fe0f` cannot be seen in the source.
  const signs = Object.values(PESTS).map(({ icon }) =>
    [...icon].map((c) => c.codePointAt(0)?.toString(16)).join(' '),
  );
  expect(signs).toEqual(['1f577 fe0f', '1f41c', '1f99f', '1f41b', '1fab0', '1f344']);
  for (const remedy of Object.values(PESTS).flatMap(({ cure }) => cure)) {
    expect(TREAT_FX[remedy]).toMatch(/^(Oprysk|Zawieszenie) /);
    expect(TREATMENTS[remedy]).toBeDefined();
  }
});

describe('signs over the pot', () => {
  const signs = () => statusIcons(spot).map(([icon, level]) => `${icon}${level}`);

  test.each<[string, Partial<Plant>, string[]]>([
    ['nothing for a healthy plant', {}, []],
    ['nothing after the harvest', { harvested: true, water: 0 }, []],
    ['only that for a dud', { dud: true, day: 5, germ: 5, water: 0 }, ['🥀warn']],
    ['a seed may still come up', { dud: true, day: 4.9, germ: 5 }, []],
    ['a known male', { sex: 'M', sexKnown: true, fDay: 13 }, ['♂warn']],
    ['a ripe known male', { sex: 'M', sexKnown: true, fDay: 60 }, ['♂crit']],
    ['an unknown male', { sex: 'M', fDay: 8 }, ['❓warn']],
    ['a hermaphrodite that was noticed', { herm: true, hermKnown: true }, ['🍌warn']],
    ['a hermaphrodite that was not', { herm: true }, []],
    ['thirst', { water: 0.21 }, ['💧crit']],
    ['some thirst', { water: 0.34 }, ['💧warn']],
    ['too much water', { wet: 3.1 }, ['🌊warn']],
    ['ripe', { fDay: 54 }, ['✂️good']],
    ['overripe', { fDay: 75 }, ['✂️warn']],
  ])('%s', (_, more, expected) => {
    // With automatic watering, the milder warning of thirst would not show.
    plant.env.auto = false;
    Object.assign(plant, more);
    expect(signs()).toEqual(expected);
  });

  test('the most important first', () => {
    Object.assign(plant, { water: 0.1, wet: 4, fDay: 54, herm: true, hermKnown: true });
    Object.assign(plant.env, { lock: 0.3, burn: 0.1 });
    Object.assign(plant.f, { def: 0.2, tox: 0.2 });
    spot.issues = [
      issue('mites', 0.51, { found: true }),
      issue('gnats', 0.5, { found: true }),
      issue('thrips', 0.36),
    ];
    // Nitrogen deficiency is missing although `def` is high enough, because its sign is dropped
    // once `R` is above 0.8. At day 40 of flowering it appears.
    expect(signs().join(' ')).toBe('🍌warn ⚗️warn 💧crit 🌊warn 🔥warn ☀️crit 🕷️crit 🪰warn ❓warn ✂️good');
    plant.fDay = 40;
    expect(signs()).toContain('🧪warn');
  });
});
