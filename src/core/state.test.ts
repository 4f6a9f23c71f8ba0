/*
 * Checks the records that each way of starting a game yields, then feeds aged, damaged or
 * oversized games to migrate and checks what it adds, converts or leaves alone. Most cases take a
 * fresh newState, change it by hand and compare the outcome with literal values or with another
 * fresh game, so a change to the starting stock can fail in both halves. migrate alters the game
 * it is given, which is why many cases ignore its result and read g again.
 */
import { describe, expect, test } from 'vitest';
import { migrate, newState } from './state';
import { STRAINS } from './strains';
import type { GameState, JarRecord } from './types';

/**
 * Factories rather than finished games: each test builds its own, so a migrate in one cannot alter
 * the input of another.
 */
const CONFIGS = {
  garden: () => newState(),
  quick: () => newState(true),
  career: () => newState(false, 'kariera'),
};

/** A game as a version long ago saved it: the fields that were there from the start. */
function ancient(): GameState {
  // Fields not picked here, such as clk, mode, shop, fin and furn, are the ones the upgrade has to
  // supply.
  const { v, day, lastReal, speed, buds, zones, spots, inv, seq, sold } = newState();
  // A key named before the rest pattern is left out of the rest. That is how oldInv, nut, items
  // and gadgets lose what later saves hold.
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
  // JSON.stringify skips keys whose value is undefined, so after the round trip below these seeds
  // have no fem or viab at all.
  for (const { seed } of old.inv.seeds) {
    seed.fem = undefined;
    seed.viab = undefined;
  }
  return JSON.parse(JSON.stringify(old));
}

/**
 * Ids follow the weight, so jars within one test need different weights. The overrides come last
 * and can also blank a default with undefined.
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

describe('a new game', () => {
  test('garden', () => {
    const g = newState();
    expect(g).toMatchObject({
      day: 0.3333,
      clk: 0.3333,
      speed: 3,
      buds: 800,
      mode: 'ogrod',
      shop: { level: 1 },
    });
    // Undefined differs from false here: a career begins with open set to false.
    expect(g.shop.open).toBeUndefined();
    expect(g.fin).toEqual({ ledger: [], powerAcc: 0, kwhAcc: 0, powerDue: 7, rentDue: 7 });
    expect(g.zones.map((z) => z.lamps)).toEqual([[], ['led150'], [null], [null]]);
    expect(g.inv).toMatchObject({
      soil: { cheap: 2, uni: 2, light: 0, super: 0 },
      pots: { plastic: 4, fabric: 0, airpot: 0, ceramic: 0 },
      nut: { grow: 500, bloom: 500, calmag: 250, pk: 0, phdown: 250 },
      items: { wire: 5, clip: 0, tape: 1, strips: 1, neem: 1, sticky: 1, boveda: 2, sts: 1, jarEmpty: 8 },
      jars: [],
      papbinGift: 1,
    });
    expect(g.decos).toEqual(['pCalm', 'pSun', 'pBob']);
    expect(g.inv.decos).toEqual(g.decos);
    // Owned and shown posters need separate arrays, or taking one off the wall would also remove
    // it from the inventory.
    expect(g.inv.decos).not.toBe(g.decos);
  });

  test('quick start', () => {
    const g = newState(true);
    expect(g).toMatchObject({ buds: 2500, speed: 3, day: 0.3333, decos: ['pCalm', 'pSun', 'pChill'] });
    // The first zone has no lamp slots, so its lamps[0] reads as undefined, not as the null of an
    // empty slot.
    expect(g.zones.map((z) => [z.lamps[0], z.photo, Object.keys(z.gad).length])).toEqual([
      [undefined, 18, 0],
      ['led150', 18, 3],
      ['qb', 18, 4],
      ['pro', 12, 5],
    ]);
    expect(g.inv.nut).toEqual({ grow: 1500, bloom: 1500, calmag: 750, pk: 250, phdown: 250 });
    expect(g.inv.items.clip).toBe(8);
  });

  test('career', () => {
    const g = newState(false, 'kariera');
    expect(g).toMatchObject({ buds: 2500, speed: 1, day: 0, clk: 0.375, shop: { level: 1, open: false } });
    // The jar is the last record to draw an id, which leaves seq exactly one above it.
    expect(g.inv.jars).toMatchObject([{ name: 'Leśny Kush', g: 40, cure0: -10, cureQ: 0.6, id: g.seq - 1 }]);
  });

  test.each(Object.entries(CONFIGS))('%s: furnished, with ids in the order of the gifts', (_, make) => {
    const g = make();
    // A packed piece shows as 'boxed' in place of its position. The ids missing from this list, 2
    // and 5, belong to the boxes below.
    expect(g.furn.map((f) => [f.id, f.type, f.packed ? 'boxed' : f.p])).toEqual([
      [1, 'bin', 'boxed'],
      [3, 'chair', [-3.85, 0, 3.55]],
      [4, 'stool', 'boxed'],
      [6, 'hightable', [0.2, 0, 0.7]],
      [7, 'rack', [-4.62, 0, 0.55]],
      [8, 'gablota', [3.65, 0, -3.35]],
      [9, 'papbin', [-1.55, 0, 3.6]],
      [10, 'case4', [1.95, 1.1, 7.32]],
    ]);
    expect(g.boxes).toEqual([
      { id: 2, cat: 'mebel', furn: 1, p: null },
      { id: 5, cat: 'mebel', furn: 4, p: null },
    ]);
  });

  test('owns its seeds: the shop keeps its rows', () => {
    const { seeds } = newState().inv;
    expect(seeds.map((s) => s.n)).toEqual([3, 3, 3, 3, ...Array(18).fill(2)]);
    expect(seeds.every(({ seed }) => seed.fem === true && seed.viab === 0.94)).toBe(true);
    expect(STRAINS[0]).not.toHaveProperty('fem');
    // A shared genotype would let a change to a stack's seed reach the strain table and all later
    // games.
    expect(seeds[0].seed.g).not.toBe(STRAINS[0].g);
  });
});

describe('an older game', () => {
  test.each([...Object.entries(CONFIGS), ['ancient', () => migrate(ancient())] as const])(
    '%s: the second upgrade changes nothing',
    (_, make) => {
      const once = make();
      const copy = structuredClone(once);
      // toBe demands the same object back. As migrate works in place, the copy has to be taken
      // before this call, or the next comparison would compare the game with itself.
      expect(migrate(once)).toBe(once);
      expect(once).toEqual(copy);
    },
  );

  test('gains every field that a new one has', () => {
    const old = ancient();
    const g = migrate(old);
    // Posters stay where their player has seen them.
    const { decoPos, ...fresh } = newState();
    expect(decoPos).toHaveLength(3);
    // Comparing key names also catches a field that is present but undefined, which toEqual would
    // let pass.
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
    // clk starts from the saved day, 30.3333, and both bills fall due seven days after the whole
    // day: 30 + 7 = 37.
    expect(g).toMatchObject({ mode: 'ogrod', clk: 30.3333, fin: { powerDue: 37, rentDue: 37 } });
    // The record was saved with progress 0.5 and no moist; half dried, it is expected to hold
    // 0.43.
    expect(g.drying[0]).toMatchObject({ moist: 0.75 - 0.32, terp: 1, mold: 0 });
  });

  test('a damaged one goes on with what a new one has', () => {
    const g = newState(false, 'kariera');
    const worker = { id: 900, name: 'Ola', skill: 1, wage: 100, trait: '', model: 0 };
    const hurt = {
      ...g,
      buds: null,
      inv: { ...g.inv, soil: undefined, pots: null },
      spots: g.spots.map((spot) => ({ ...spot, issues: null })),
      staff: [worker, { ...worker, role: null }, { ...worker, role: 'kasjer' }],
    };
    const mended = migrate(hurt as never);
    const { soil, pots } = newState().inv;
    // The missing cash becomes the career's 2500, not the garden's 800, so the default depends on
    // the mode. toMatchObject also compares array lengths: the two workers without a role must be
    // gone.
    expect(mended).toMatchObject({ buds: 2500, inv: { soil, pots }, staff: [{ role: 'kasjer' }] });
    expect(mended.spots).toEqual(g.spots);
  });

  test('its jars gain their air, by their age', () => {
    const g = newState();
    const bare = { rh: undefined, terp: undefined, cureQ: undefined } as unknown as Partial<JarRecord>;
    g.day = 20;
    // On day 20 these jars have cured for 12 days, for 70 days and for an unknown time. That gives
    // 0.5, the ceiling of 1, and 0.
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
    // 120 g leaves 20 in the old jar and fills two new ones; 50.6 leaves 0.6 and fills one. 50.4
    // is close enough to a full jar to stay whole. New jars go to the end, and the total remains
    // 221 g.
    expect(g.inv.jars.map((j) => Math.round(j.g * 10) / 10)).toEqual([20, 50.4, 0.6, 50, 50, 50]);
    expect(g.inv.jars.map((j) => Boolean(j.at))).toEqual([true, false, false, false, false, false]);
    expect(new Set(g.inv.jars.map((j) => j.id)).size).toBe(6);
  });

  test('the room with four tents keeps three of them, plants and all', () => {
    const g = newState();
    const spot = g.spots[0];
    // clips carries each place's old index, so the result shows which places survived and in what
    // order.
    g.spots = Array.from({ length: 26 }, (_, i) => ({ ...spot, clips: i }));
    g.zones.push({ ...structuredClone(g.zones[1]), id: 4, lamps: ['qb', null] });
    g.zones[0].lamps = ['cheap', 'qb'];
    g.germ = [{ id: 1, seed: structuredClone(STRAINS[0]), start: 0, ready: 1, ok: true, done: false }];
    migrate(g);
    expect(g.spots.map((s) => s.clips)).toEqual([10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21]);
    expect(g.zones.map((z) => [z.id, z.lamps, z.gad.tent])).toEqual([
      [0, [], undefined],
      [1, ['led150'], true],
      [2, [null], true],
      [3, [null], true],
    ]);
    // One qb comes from the first zone and one from the dropped fourth tent; the null slot adds
    // nothing.
    expect(g.inv.lamps).toMatchObject({ cheap: 1, qb: 2 });
    expect(g.germ).toEqual([]);
  });

  test('a room of any other size begins with empty places', () => {
    const g = newState();
    g.spots = g.spots.slice(0, 7).map((s) => ({ ...s, pot: 'plastic' }));
    migrate(g);
    // Seven places match no known layout, so even their pots are not carried over.
    expect(g.spots).toEqual(newState().spots);
    expect(g.zones[1].gad.tent).toBeUndefined();
  });

  test("gadgets in the room's middle go back to the storage", () => {
    const g = newState();
    g.zones[0].gad = { drip: true, carbon: true };
    migrate(g);
    // Carbon may stay in the middle zone. Drip is switched off and counted once in the storage, so
    // the player loses nothing.
    expect(g.zones[0].gad).toEqual({ drip: false, carbon: true });
    expect(g.inv.gadgets).toMatchObject({ drip: 1, doser: 0, carbon: 0 });
  });

  // Each gnome pays 55. In the first row the one on show is among the two owned, so the refund is
  // 110 and not 165.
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
    // An empty list means that the player got rid of the things. A save without the field, such as
    // the ancient one, does receive the furniture.
    g.furn = [];
    g.boxes = [];
    g.decos = [];
    migrate(g);
    expect([g.furn, g.boxes, g.decos]).toEqual([[], [], []]);
  });

  test('power paid long ago becomes one ledger line', () => {
    const g = newState();
    g.paid = 42.5;
    // Run twice, because a second upgrade must not book the same sum again.
    migrate(migrate(g));
    expect(g.fin.ledger).toEqual([
      { d: g.day, t: 'out', c: 'Prąd', a: 42.5, n: 'Rachunki z poprzedniej wersji' },
    ]);
  });
});
