import { beforeEach, expect, it, vi } from 'vitest';
import { put } from '../../core/garden.fixture';
import type { Plant } from '../../core/plant';
import { sow } from '../../core/plant.fixture';
import type { WorkerRecord } from '../../core/sections';
import { G } from '../../core/state';
import type { PestIssue } from '../../core/types';
import { openStaffed } from '../staff.fixture';

let shop: ReturnType<typeof openStaffed>;
let gardener: WorkerRecord;

beforeEach(() => {
  shop = openStaffed();
  gardener = shop.employ('ogrodnik', { name: 'Ola' });
  for (const zone of G.zones) zone.gad = {};
  for (const spot of G.spots) spot.plant = null;
  G.inv.items = {};
});

/** A young plant that wants nothing, unless it is told otherwise. */
const plant = (spot: number, more: Partial<Plant> = {}, issues: PestIssue[] = []) =>
  put(spot, Object.assign(sow(), { day: 5, water: 0.9 }, more), { issues });
const mites = (more: Partial<PestIssue> = {}): PestIssue => ({
  t: 'mites',
  sev: 0.3,
  found: true,
  treated: 0,
  ...more,
});

it('waters the driest first, and leaves drip irrigation alone', () => {
  const [a, b, c] = [plant(0, { water: 0.4 }), plant(1, { water: 0.3 }), plant(4, { water: 0.05 })];
  G.zones[2].gad.drip = true;
  shop.run(25, () => b.water > 0.9);
  expect([a.water, b.water]).toEqual([0.4, 1]);
  shop.run(25, () => a.water > 0.9);
  shop.run(10);
  expect([a.water, c.water, gardener.stats?.watered, gardener.today?.watered]).toEqual([1, 0.05, 2, 2]);
});

it('gives what is wilting its water at once, with food only when told to', () => {
  G.inv.nut = { grow: 100, bloom: 100, calmag: 100, pk: 100 };
  const stock = () => Object.values(G.inv.nut).reduce((sum, ml) => sum + ml, 0);
  G.staffCfg = { feed: false, fresh: false };
  const one = plant(0, { water: 0.1, day: 30 });
  shop.run(0.3);
  expect([one.water, stock()]).toEqual([1, 400]);
  G.staffCfg.feed = true;
  one.water = 0.1;
  shop.run(0.3);
  expect(one.water).toBe(1);
  expect(stock()).toBeLessThan(400);
});

it('sprays what was found while there is a remedy, and says once that there is none', () => {
  plant(0, {}, [mites({ found: false }), mites({ t: 'caterp', treated: 3 }), mites({ sev: 0.01 })]);
  plant(1, {}, [mites(), mites({ t: 'caterp' })]);
  shop.run(3);
  expect(shop.toasts).toEqual([
    '🌱 Ola: Przędziorki na M1.2, a w magazynie nie ma środka (olejem neem albo mydłem potasowym). Zamów w laptopie.',
    '🌱 Ola: Gąsienice na M1.2, a w magazynie nie ma środka (Bacillus (BT)). Zamów w laptopie.',
  ]);
  G.inv.items.neem = 1;
  shop.run(30);
  expect([G.spots[1].issues?.map(({ treated }) => treated), G.inv.items.neem]).toEqual([[6, 0], 0]);
  expect(gardener.stats?.sprays).toBe(1);
  expect(shop.toasts).toHaveLength(2);
});

it.each([
  { minutes: 8, times: 6 },
  { minutes: 0.1, times: 1 },
])(
  'says so again $times times in 6 days of $minutes minutes, also where nothing has to be watered',
  (row) => {
    const clock = vi.spyOn(performance, 'now');
    plant(0, {}, [mites()]);
    for (let day = 4; day < 10; day++) {
      clock.mockReturnValue(60_000 * row.minutes * day);
      shop.at(day, 12);
      shop.run(3);
    }
    clock.mockRestore();
    expect(shop.toasts.filter((text) => text.includes('nie ma środka'))).toHaveLength(row.times);
  },
);

it('inspects plants old enough, the longest unseen first', () => {
  plant(0, { day: 9.9 });
  plant(1, { day: 12 });
  plant(2, { day: 30 }, [mites({ found: false, sev: 0.5 })]);
  Object.assign(G.spots[1], { lastInspect: 9.5 });
  G.inv.items.neem = 1;
  shop.run(25, () => shop.toasts.length > 0);
  expect(shop.toasts).toEqual(['🌱 Ola: na M1.3 są przędziorki. Zaraz pryskam.']);
  shop.run(40);
  expect(G.spots.map(({ lastInspect }) => lastInspect).slice(0, 3)).toEqual([undefined, 12, 30]);
});

it.each([
  ['jest mączniak', ['mildew']],
  ['są mączniak, przędziorki', ['mildew', 'mites']],
])('says that there %s', (words, kinds) => {
  plant(
    0,
    { day: 30 },
    kinds.map((t) => ({ ...mites({ found: false, sev: 0.9 }), t })),
  );
  shop.run(25, () => shop.toasts.length > 0);
  expect(shop.toasts).toEqual([`🌱 Ola: na M1.1 ${words}.`]);
});

it('announces every ripe plant once, also one that has had too much food', () => {
  const ripe = { day: 9, fDay: 1 };
  const all = [plant(0, ripe), plant(1, ripe), plant(2, ripe), plant(3, ripe)];
  for (const one of all) one.fDay = 0.95 * one.flowerDays();
  all[1].f.tox = 0.4;
  all[2].fDay = 0.8 * all[2].flowerDays();
  all[3].sex = 'M';
  shop.run(2);
  const spots = shop.toasts.map((text) => /na (M\S+) nadaje się do zbioru/.exec(text)?.[1]);
  expect(spots).toEqual(['M1.1', 'M1.2']);
});

it('airs the jars as often as they need it', () => {
  const one = shop.stored({ rh: 70, cure0: G.day, cureQ: 0.1 });
  const air = () => {
    one.rh = 70;
    shop.run(12, () => one.rh < 70);
    return one.rh;
  };
  expect(air()).toBeLessThan(64);
  expect(shop.bodyOf(gardener).labTxt).toBe('🫙 Przewietrzone: 1');
  // In a career a day is long enough for a jar to go mouldy.
  expect(air()).toBeLessThan(64);
  shop.run(12);
  expect(one.rh).toBeGreaterThan(60);
});

it('finds time for ripe plants and jars in a room that is always thirsty', () => {
  const all = G.spots.map((_, i) => plant(i, { day: 60 }));
  all[0].fDay = 0.95 * all[0].flowerDays();
  const jar = shop.stored({ rh: 70, cure0: G.day, cureQ: 0.1 });
  shop.run(90, () => {
    for (const one of all) one.water = Math.min(one.water, 0.4);
    return false;
  });
  expect(jar.rh).toBeLessThan(64);
  expect(shop.toasts[0]).toMatch(/na M1.1 nadaje się do zbioru/);
  expect(gardener.stats?.watered).toBeGreaterThan(3);
});
