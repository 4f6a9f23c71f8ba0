/*
 * Pins the opening records of a garden, the quick start and a career. newState sends a sparse
 * record through migrate and afterwards applies the career's or the quick start's own changes, so
 * the literals here cover both steps and fail when either one moves.
 */
import { expect, test } from 'vitest';
import { STRAINS } from '../strains';
import { newState } from './newgame';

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
  expect(g.shop.open).toBeUndefined();
  expect(g.fin).toEqual({ ledger: [], powerAcc: 0, kwhAcc: 0, powerDue: 7, rentDue: 7 });
  expect(g.zones.map((z) => z.lamps)).toEqual([[], ['led150'], [null], [null]]);
  // phdown, boveda, sts, jarEmpty and papbinGift are not in newInventory's literal; they reach a
  // new game through migrate.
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
  expect(g.inv.decos).not.toBe(g.decos);
});

test('quick start', () => {
  const g = newState(true);
  expect(g).toMatchObject({ buds: 2500, speed: 3, day: 0.3333, decos: ['pCalm', 'pSun', 'pChill'] });
  // The gadget count includes the tent itself, hence 3, 4 and 5.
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
  // nextId returns seq and then raises it, so the jar added last has the id seq - 1.
  expect(g.inv.jars).toMatchObject([{ name: 'Leśny Kush', g: 40, cure0: -10, cureQ: 0.6, id: g.seq - 1 }]);
});

test.each([
  ['garden', newState()],
  ['quick', newState(true)],
  ['career', newState(false, 'kariera')],
])('%s: furnished, with ids in the order of the gifts', (_, g) => {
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
  // A box draws its id right after the piece inside it, 1 then 2 and 4 then 5, and furn points
  // back to that piece.
  expect(g.boxes).toEqual([
    { id: 2, cat: 'mebel', furn: 1, p: null },
    { id: 5, cat: 'mebel', furn: 4, p: null },
  ]);
});

test('owns its seeds: the shop keeps its rows', () => {
  const { seeds } = newState().inv;
  // Strains with an id below 11 come in threes, the others below 41 in twos.
  expect(seeds.map((s) => s.n)).toEqual([3, 3, 3, 3, ...Array(18).fill(2)]);
  expect(seeds.every(({ seed }) => seed.fem === true && seed.viab === 0.94)).toBe(true);
  expect(STRAINS[0]).not.toHaveProperty('fem');
  expect(seeds[0].seed.g).not.toBe(STRAINS[0].g);
});
