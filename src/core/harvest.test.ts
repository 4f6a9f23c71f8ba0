/*
 * Drives the way from a flowering plant to sold jars through the actions in `A` and checks what
 * they leave in the global `G`. Before each test `begin` sets up the game anew; plants, batches
 * and jars are then put straight into the state, so a later stage needs no earlier one. Messages
 * are read from a mocked `toast`.
 */
import { Color } from 'three';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { A, staffCare } from './actions';
import { begin, put } from './garden.fixture';
import { budColor, cheat, harvestOf, jarColor, wholePrice } from './harvest';
import { toast } from './ledger';
import type { Plant } from './plant';
import { flowering, sow } from './plant.fixture';
import { G } from './state';
import type { DryingBatch, JarRecord } from './types';

// Only `toast` is replaced; bookings still reach the real `G.fin.ledger`, which the sales tests
// read.
vi.mock('./ledger', async (original) => ({ ...(await original<object>()), toast: vi.fn() }));
const said = () => vi.mocked(toast).mock.calls.map(([text]) => text);

beforeEach(() => {
  vi.clearAllMocks();
  begin();
});

/** A plant in flower that weighs 40 g dry. */
function ripe(R: number, more: Partial<Plant> = {}): Plant {
  const plant = put(0, sow());
  // Ripeness is set through the flowering day: `R` times the days this plant needs. `more` is
  // spread last and may override it.
  Object.assign(plant, { fDay: R * plant.flowerDays(), ...more });
  // Fixed weights keep growth out of the sums; 40 g at 0.23 of the wet mass gives the 174 g in the
  // message.
  plant.stats = () => ({ nodes: 1, br: 1, wet: 40 / 0.23, dry: 40 });
  return plant;
}

describe('a harvest', () => {
  /** Full ripeness under an LED of 150 W. */
  const THC = (10 + 16 * 0.79) * 0.97;

  // `thc` and `timing` are the factors expected on top of full ripeness. At R 0.45 the THC factor
  // is 0.35 + 0.65 × 0.5 = 0.675, and cutting that early leaves 0.6 of the quality. Mildew of 0.5
  // costs a quarter of the quality; half amber trichomes cost 0.4 × 0.5, a fifth of the THC. Seeds
  // lower 40 g to 32, or to 36.8 after self-pollination.
  test.each<{ R: number; thc?: number; timing: number; more?: Partial<Plant>; g?: number; seeded?: number }>([
    { R: 1, timing: 1 },
    { R: 1.25, timing: 1 },
    { R: 1.3, timing: 0.85, thc: 0.85 },
    { R: 0.85, timing: 0.85, thc: 0.35 + (0.65 * 0.85) / 0.9 },
    { R: 0.45, timing: 0.6, thc: 0.675 },
    { R: 1, timing: 0.75, more: { mildew: 0.5 } },
    { R: 1, timing: 1, thc: 0.8, more: { trich: { stalk: 1, clear: 0, cloudy: 0.5, amber: 0.5 } } },
    { R: 1, timing: 1, more: { pollinated: true }, g: 32, seeded: 0.82 },
    { R: 1, timing: 1, more: { pollinated: true, selfPoll: true }, g: 36.8, seeded: 0.82 },
  ])('at ripeness $R: $more', ({ R, timing, thc = 1, more = {}, g = 40, seeded = 1 }) => {
    ripe(R, more);
    A.harvest(0, false);
    const [batch] = G.drying;
    expect(batch.thc).toBeCloseTo(THC * thc, 1);
    // The odd precision allows about 0.0063, just more than the 0.005 that rounding `q` to two
    // places can cost.
    expect(batch.q).toBeCloseTo(Math.min(1, (THC * thc) / 26) * timing * seeded, 1.9);
    expect(batch).toMatchObject({ g: expect.closeTo(g), moist: 0.75, terp: 1, mold: 0, progress: 0 });
  });

  test('owes something to pot, soil and lamp', () => {
    ripe(1);
    Object.assign(G.spots[0], { pot: 'airpot', soil: 'super' });
    G.zones[1].lamps = ['pro'];
    // Must be asked before the harvest, which empties the place; an empty place gives 0.
    const expected = harvestOf(0);
    A.harvest(0, true);
    expect(expected).toBeCloseTo(40 * 1.15 * 1.08);
    expect(G.drying[0]).toMatchObject({ g: expected, wetTrim: true });
    // The better lamp takes the place of the 0.97 in `THC` instead of multiplying it.
    expect(G.drying[0].thc).toBeCloseTo((THC / 0.97) * 1.08, 1);
    expect(said()).toEqual([
      'Zebrano: Ochra Kush, 174 g mokrej masy, przycięte na mokro. Wisi w suszarni. Pilnuj temperatury i wilgotności, a gdy łodyżki zaczną pękać, zdejmij i przytnij.',
    ]);
  });

  test('of a seedling is nothing, of a male it is refused', () => {
    put(0, sow(), { clips: 2 });
    A.harvest(0, false);
    expect([G.drying, G.spots[0].plant, G.inv.items.clip]).toEqual([[], null, 2]);
    const male = ripe(1, { sex: 'M' });
    A.harvest(0, false);
    expect(G.spots[0].plant).toBe(male);
    expect(said()).toEqual([
      'Z tej rośliny nie było czego zebrać.',
      'Samiec nie daje suszu. Zbierz z niego pyłek albo usuń roślinę.',
    ]);
  });

  const { g: pollenG } = sow(2);
  // The count comes from the 40 g of dry mass before seeds take their share: 40 × 0.9 = 36, and
  // with selfing 36 × 0.3 = 10.8, so 11. Pollination on day 45 leaves about 14 of the 35 days that
  // ripening takes: 0.15 + 0.8 × 0.4 = 0.47. A name ending in S12 loses that suffix before S1 is
  // added.
  test.each<{ more: Partial<Plant>; name: string; gen: string; n?: number; viab?: number }>([
    { more: { pollenName: 'Mglisty Haze' }, name: 'Ochra × Mglisty', gen: 'F1' },
    { more: { pollenName: 'Ochra Kush' }, name: 'Ochra Kush', gen: 'P' },
    { more: { selfPoll: true, pollFem: true }, name: 'Ochra Kush S1', gen: 'S1', n: 11 },
    { more: { selfPoll: true, name: 'Ochra Kush S12' }, name: 'Ochra Kush S1', gen: 'S1', n: 11 },
    { more: { pollenName: 'Mglisty Haze', pollDay: 45 }, name: 'Ochra × Mglisty', gen: 'F1', viab: 0.47 },
  ])('of a pollinated plant gives seeds: $more', ({ more, name, gen, n = 36, viab = 0.95 }) => {
    const mother = ripe(1, { pollinated: true, pollenG, pollDay: 20, ...more });
    A.harvest(0, false);
    const { seed, n: count } = G.inv.seeds.at(-1) ?? {};
    expect(count).toBe(n);
    expect(seed).toMatchObject({ name, gen, viab, fem: Boolean(more.pollFem), parents: [mother.g, pollenG] });
    const kind = more.pollFem ? 'feminizowane' : 'regularne';
    const state = viab > 0.9 ? 'dojrzałe' : 'w większości niedojrzałe';
    expect(said()[0]).toContain(` W szczytach było ${n} nasion ${name} (${kind}, ${state}). Leżą na regale.`);
  });
});

test('the next harvest of the same cross adds its seeds to those of the last', () => {
  const { g: pollenG } = sow(2);
  // Each harvest frees place 0 for the next plant. The first two crosses agree in everything
  // including viability and join to 72; the third differs in viability and stays a stack of its
  // own.
  for (const pollDay of [20, 20, 45]) {
    ripe(1, { pollinated: true, pollenG, pollDay });
    A.harvest(0, false);
  }
  // The last ones are less ripe.
  expect(G.inv.seeds.filter(({ seed }) => seed.parents).map(({ n }) => n)).toEqual([72, 36]);
});

describe('jars', () => {
  const batch = (g: number, more: Partial<DryingBatch> = {}): DryingBatch => ({
    id: 900,
    name: 'Ochra Kush',
    strain: 1,
    col: '#123456',
    g,
    thc: 20,
    q: 0.8,
    progress: 1,
    moist: 0.1,
    terp: 1,
    mold: 0,
    ...more,
  });

  // Up to one gram over is squeezed into the last jar: 50.9 / 50 − 0.02 is just under 1, while
  // 51.5 gives 1.01 and needs a second one. Less than a gram asks for no jar, yet still fills one.
  test.each([
    { g: 50.9, need: 1, filled: [50.9] },
    { g: 51.5, need: 2, filled: [50, 1.5] },
    { g: 101, need: 2, filled: [50, 51] },
    { g: 0.9, need: 0, filled: [0.9] },
  ])('$g g need $need', ({ g, need, filled }) => {
    const wet = batch(g, { wetTrim: true });
    G.drying = [wet];
    expect(A.jarsNeeded(wet, 'hand')).toBe(need);
    // Taken after `jarsNeeded` and before `takeDown`: the first jar getting exactly this id shows
    // that counting jars uses up none.
    const { seq } = G;
    A.takeDown(900);
    expect(G.inv.jars.map((jar) => jar.g)).toEqual(filled.map((v) => expect.closeTo(v)));
    expect(G.inv.jars.map(({ id }) => id)).toEqual(filled.map((_, i) => seq + i));
    expect(G.inv.items.jarEmpty).toBe(8 - filled.length);
    expect(G.inv.trim).toBeCloseTo(0.2 * g);
  });

  test('must be there before the trimming', () => {
    G.toTrim = [batch(80)];
    // One jar too few has to leave the batch on the table untouched.
    G.inv.items.jarEmpty = 1;
    A.trim(900, 'hand');
    expect(G.toTrim).toHaveLength(1);
    G.inv.items.jarEmpty = 2;
    A.trim(900, 'fast');
    expect([G.toTrim.length, G.inv.jars.length, G.inv.items.jarEmpty]).toEqual([0, 2, 0]);
    expect(said()).toEqual([
      'Potrzebujesz 2 pustych słoików (po 50 g), a masz 1. Zamów słoiki w laptopie: Sklep → Nawozy i środki.',
      'Przycięto: Ochra Kush, 74 g szczytów w 2 słoikach i 22 g ścinek. Wietrz słoik codziennie przez pierwsze 2 tygodnie.',
    ]);
  });

  test('are aired where it is needed, and spared it by a sachet', () => {
    const damp = { rh: 70 };
    G.inv.jars = [jar(1, damp), jar(2, damp), jar(3)];
    A.boveda(2);
    // The second call must not use up another sachet on the same jar.
    A.boveda(2);
    expect(G.inv.items.boveda).toBe(1);
    expect(staffCare.burpNeeded()).toBe(true);
    // Only jar 1 is aired: jar 2 is as damp but has a sachet, and jar 3 is dry enough. Asking for
    // jar 2 by its id airs it all the same.
    expect(staffCare.burpAll()).toBe(1);
    expect(staffCare.burpNeeded()).toBe(false);
    A.burp(2);
    expect(G.inv.jars.map(({ rh }) => rh)).toEqual([62.3, 62.3, 60].map((v) => expect.closeTo(v)));
  });
});

const jar = (id: number, more: Partial<JarRecord> = {}): JarRecord => ({
  id,
  name: 'Ochra Kush',
  strain: 1,
  g: 50,
  thc: 20,
  q: 0.8,
  terp: 1,
  rh: 60,
  mold: 0,
  cureQ: 1,
  ...more,
});

describe('the wholesaler', () => {
  test('takes 80 g a day in a career, for half the price', () => {
    begin('kariera');
    G.inv.jars = [jar(1), jar(2), jar(3)];
    // Jar 1 uses 50 g of the day's 80, so jar 2 gives only 30 and keeps 20, and jar 3 is refused.
    // Moving the clock by a whole day opens a new allowance, and jar 3 then sells out.
    A.sellJar(1, 50);
    A.sellJar(2, 50);
    A.sellJar(3, 50);
    expect(G.inv.jars.map(({ g }) => g)).toEqual([20, 50]);
    expect(said().at(-1)).toMatch(/^Hurtownik bierze najwyżej 80 g dziennie\./);
    expect(G.fin.ledger.map(({ g }) => g)).toEqual([50, 30]);
    expect(G.buds).toBeCloseTo(2500 + 80 * wholePrice(jar(1)), 1);
    G.clk += 1;
    A.sellJar(3, 50);
    expect(G.inv.jars.map(({ id }) => id)).toEqual([2]);
  });

  test('leaves no crumbs in a jar', () => {
    G.inv.jars = [jar(1, { g: 10.5 })];
    A.sellJar(1, 10);
    // The half gram left is under the limit of one gram: it goes to the trimmings and the emptied
    // jar returns to the stock of 8.
    expect(G).toMatchObject({ sold: 10, inv: { jars: [], trim: 0.5, items: { jarEmpty: 9 } } });
    expect(G.fin.ledger[0]).toMatchObject({
      c: 'Susz',
      n: 'Ochra Kush: 10 g po 12.3 zł/g',
      g: 10,
      s: 'Ochra Kush',
    });
  });

  test('hardly pays for mould', () => {
    expect(wholePrice(jar(1, { mold: 1 }))).toBe(0.8);
    begin('kariera');
    expect(wholePrice(jar(1, { mold: 1 }))).toBe(0.4);
  });
});

test.each([1, 2, 3])('buds of strain %d are mixed from green, purple and lime', (strain) => {
  const plant = sow(strain);
  const { antocyjany, sativa } = plant.P;
  // `Color` mixes in linear light, so equal results hold the conversions in `budColor` to the same
  // curve. Purple has to come before lime, as the order changes the result.
  const color = new Color('#7f9a4c');
  if (antocyjany > 0.55) color.lerp(new Color('#5d4a78'), (antocyjany - 0.5) * 1.6);
  color.lerp(new Color('#a7a65c'), sativa * 0.25);
  expect(budColor(plant)).toBe(`#${color.getHexString()}`);
});

test('a jar without a colour has that of its strain', () => {
  expect([1, 3, 1234].map((strain) => jarColor({ strain }))).toEqual(['#7f9a4c', '#6b5a86', '#7f9a4c']);
});

test('money for testing is booked', () => {
  cheat(10_000);
  // Zero must neither book nor report anything.
  cheat(0);
  expect(G.buds).toBe(10_800);
  expect(G.fin.ledger).toMatchObject([{ c: 'Test', a: 10_000 }]);
  // The Polish number format groups digits with a non-breaking space, which is turned into a plain
  // one for the comparison.
  expect(said()[0].replace(/\s/g, ' ')).toBe('🧪 Test: +10 000 zł.');
  cheat('jar');
  expect(G.inv.jars).toMatchObject([{ g: 50, q: 0.8, cureQ: 1 }]);
});

test('what a grown plant really weighs comes into the jars', () => {
  // Read before the harvest clears the place; this time the weights are the plant's own and not
  // the fixed ones of `ripe`.
  const { wet, dry } = put(0, flowering(50)).stats();
  A.harvest(0, false);
  expect(G.drying[0].g).toBeCloseTo(dry);
  expect(dry).toBeCloseTo(0.23 * wet);
});
