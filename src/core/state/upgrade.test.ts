/*
 * Runs migrate over games that are old, damaged or laid out for another room, and checks that they
 * end up with what a new game has while the player's things survive. Inputs are made from
 * newState, which has itself been through migrate once, and then stripped or altered by hand. The
 * upgrade changes its argument in place and has to be repeatable, since a current game passes
 * through it too.
 */
import { expect, test } from 'vitest';
import { STRAINS } from '../strains';
import type { GameState, JarRecord } from '../types';
import { newState } from './newgame';
import { migrate } from './upgrade';

/** A game as a version long ago saved it: the fields that were there from the start. */
function ancient(): GameState {
  // Destructuring works as the list of what the old save knew; what isn't named here, in the game
  // or in the nested records below, has to come from the upgrade.
  const { v, day, lastReal, speed, buds, zones, spots, inv, seq, sold } = newState();
  const { pollen, trim, clones, papbinGift, ...oldInv } = inv;
  const { phdown, ...nut } = inv.nut;
  const { boveda, sts, jarEmpty, ...items } = inv.items;
  const { tent, ...gadgets } = inv.gadgets;
  const old = {
    v,
    day: day + 30,
    lastReal,
    speed,
    buds,
    zones: zones.map(({ phOn, phT, gad, ...zone }) => zone),
    spots: spots.map(({ ph, ...spot }) => spot),
    inv: { ...oldInv, nut, items, gadgets, decos: [], seeds: inv.seeds.slice(0, 2) },
    decos: [],
    drying: [
      { id: 900, name: 'Ochra Kush', strain: 1, col: '#7f9a4c', g: 60, thc: 18, q: 0.7, progress: 0.5 },
    ],
    seq: seq + 1000,
    sold,
  };
  // These seeds are clones made by newInventory, so blanking them leaves STRAINS as it was. The
  // JSON round trip then removes the undefined keys.
  for (const { seed } of old.inv.seeds) {
    seed.fem = undefined;
    seed.viab = undefined;
  }
  return JSON.parse(JSON.stringify(old));
}

/**
 * The weight also sets the id, which keeps jars of different weights apart.
 */
const jar = (g: number, more: Partial<JarRecord> = {}): JarRecord => ({
  id: 500 + g,
  name: 'Ochra Kush',
  strain: 1,
  g,
  thc: 20,
  q: 0.8,
  terp: 1,
  rh: 60,
  mold: 0,
  cureQ: 0,
  ...more,
});

// The table builds its games once, while the tests are being collected. That works because each
// row serves a single test.
test.each([
  ['garden', newState()],
  ['quick', newState(true)],
  ['career', newState(false, 'kariera')],
  ['ancient', migrate(ancient())],
])('%s: the second upgrade changes nothing', (_, once) => {
  // Without a snapshot taken first, an in-place change would show on both sides of the comparison
  // and go unnoticed.
  const copy = structuredClone(once);
  expect(migrate(once)).toBe(once);
  expect(once).toEqual(copy);
});

test('an older game gains every field that a new one has', () => {
  const old = ancient();
  const g = migrate(old);
  // Posters stay where their player has seen them.
  const { decoPos, ...fresh } = newState();
  expect(decoPos).toHaveLength(3);
  expect(Object.keys(g).sort()).toEqual(Object.keys(fresh).sort());
  expect(Object.keys(g.inv).sort()).toEqual(Object.keys(fresh.inv).sort());
  expect(g.inv.items).toEqual(fresh.inv.items);
  expect(g.inv.nut).toEqual(fresh.inv.nut);
  expect(g.inv.gadgets).toEqual(fresh.inv.gadgets);
  expect(g.zones).toEqual(fresh.zones);
  expect(g.spots).toEqual(fresh.spots);
  expect(g.furn.map((f) => f.type)).toEqual(fresh.furn.map((f) => f.type));
  expect(g.inv.seeds.map(({ seed }) => [seed.fem, seed.viab])).toEqual([
    [true, 0.94],
    [true, 0.94],
  ]);
  expect(g).toMatchObject({ mode: 'ogrod', clk: 30.3333, fin: { powerDue: 37, rentDue: 37 } });
  expect(g.drying[0]).toMatchObject({ moist: 0.75 - 0.32, terp: 1, mold: 0 });
});

test('a damaged one goes on with what a new one has', () => {
  const g = newState(false, 'kariera');
  const worker = { id: 900, name: 'Ola', skill: 1, wage: 100, trait: '', model: 0 };
  // The spread copies the game and each spot, so g.spots keeps its state without issues and can
  // serve as the expected result.
  const hurt = {
    ...g,
    buds: null,
    inv: { ...g.inv, soil: undefined, pots: null },
    spots: g.spots.map((spot) => ({ ...spot, issues: null })),
    staff: [worker, { ...worker, role: null }, { ...worker, role: 'kasjer' }],
  };
  const mended = migrate(hurt as never);
  const { soil, pots } = newState().inv;
  expect(mended).toMatchObject({ buds: 2500, inv: { soil, pots }, staff: [{ role: 'kasjer' }] });
  // A null in issues must vanish: toEqual treats a missing key and undefined alike, but not null.
  expect(mended.spots).toEqual(g.spots);
});

test('its jars gain their air, by their age', () => {
  const g = newState();
  const bare = { rh: undefined, terp: undefined, cureQ: undefined } as unknown as Partial<JarRecord>;
  g.day = 20;
  // Cure time is counted from cure0 to day 20: 12 days give 0.5, 70 days stop at 1, and a jar
  // without cure0 starts at 0.
  g.inv.jars = [jar(10, { ...bare, cure0: 8 }), jar(11, { ...bare, cure0: -50 }), jar(12, bare)];
  migrate(g);
  expect(g.inv.jars.map((j) => [j.rh, j.terp, j.cureQ])).toEqual([
    [60, 0.9, 0.5],
    [60, 0.9, 1],
    [60, 0.9, 0],
  ]);
});

test('big jars are split into full ones; what was in them stays', () => {
  const g = newState();
  const at = { p: [1, 0, 1] as [number, number, number], ry: 0 };
  g.inv.jars = [jar(120, { at }), jar(50.4), jar(50.6)];
  migrate(g);
  // Rounded to a tenth because 50.6 - 50 isn't exactly 0.6 in floating point. The first three
  // entries are the old jars with what is left in them; the three 50s are new.
  expect(g.inv.jars.map((j) => Math.round(j.g * 10) / 10)).toEqual([20, 50.4, 0.6, 50, 50, 50]);
  // The place on the shelf stays with the old jar. A new one that copied it would stand in the
  // same spot.
  expect(g.inv.jars.map((j) => Boolean(j.at))).toEqual([true, false, false, false, false, false]);
  expect(new Set(g.inv.jars.map((j) => j.id)).size).toBe(6);
});

test('the room with four tents keeps three of them, plants and all', () => {
  const g = newState();
  const spot = g.spots[0];
  g.spots = Array.from({ length: 26 }, (_, i) => ({ ...spot, clips: i }));
  g.zones.push({ ...structuredClone(g.zones[1]), id: 4, lamps: ['qb', null] });
  g.zones[0].lamps = ['cheap', 'qb'];
  g.germ = [{ id: 1, seed: structuredClone(STRAINS[0]), start: 0, ready: 1, ok: true, done: false }];
  migrate(g);
  // Of the 26 old places the first ten and the last four go, which leaves the twelve numbered 10
  // to 21.
  expect(g.spots.map((s) => s.clips)).toEqual([10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21]);
  expect(g.zones.map((z) => [z.id, z.lamps, z.gad.tent])).toEqual([
    [0, [], undefined],
    [1, ['led150'], true],
    [2, [null], true],
    [3, [null], true],
  ]);
  expect(g.inv.lamps).toMatchObject({ cheap: 1, qb: 2 });
  // A seed still germinating is dropped along with the old room.
  expect(g.germ).toEqual([]);
});

test('a room of any other size begins with empty places', () => {
  const g = newState();
  g.spots = g.spots.slice(0, 7).map((s) => ({ ...s, pot: 'plastic' }));
  migrate(g);
  expect(g.spots).toEqual(newState().spots);
  expect(g.zones[1].gad.tent).toBeUndefined();
});

test("gadgets in the room's middle go back to the storage", () => {
  const g = newState();
  g.zones[0].gad = { drip: true, carbon: true };
  migrate(g);
  // The flag becomes false and isn't deleted; toEqual would tell the two apart.
  expect(g.zones[0].gad).toEqual({ drip: false, carbon: true });
  expect(g.inv.gadgets).toMatchObject({ drip: 1, doser: 0, carbon: 0 });
});

// In the second row the gnome stands on show without being listed as owned, and still pays 55. The
// poster stays in both lists.
test.each([
  [['gnome', 'pSun', 'gnome'], ['pSun', 'gnome'], 110],
  [['pSun'], ['gnome', 'pSun'], 55],
  [['pSun'], ['pSun'], 0],
])('gnomes owned %j, on show %j: %i zł back', (owned, shown, zl) => {
  const g = newState();
  g.inv.decos = owned;
  g.decos = shown;
  migrate(g);
  expect([g.inv.decos, g.decos, g.buds]).toEqual([['pSun'], ['pSun'], 800 + zl]);
});

test('gifts that were given away do not come back', () => {
  const g = newState();
  g.furn = [];
  g.boxes = [];
  g.decos = [];
  migrate(g);
  // Emptied lists must be told apart from absent ones, or each load would hand out the gifts
  // again.
  expect([g.furn, g.boxes, g.decos]).toEqual([[], [], []]);
});

test('power paid long ago becomes one ledger line', () => {
  const g = newState();
  g.paid = 42.5;
  // The second pass sees a game whose old sum has already been booked, and must leave the ledger
  // at one line.
  migrate(migrate(g));
  expect(g.fin.ledger).toEqual([
    { d: g.day, t: 'out', c: 'Prąd', a: 42.5, n: 'Rachunki z poprzedniej wersji' },
  ]);
});
