/*
 * Checks the rules of drying, spoiling, cooling and storing on plain game records, without a page.
 * A test sets up trays or a harvest, lets time pass and compares the records and the messages
 * collected in `said`. Time runs in two ways: `pass` moves the plant day by hand, while the
 * calendar tests call `advance`. In both cases `sim` has to run after every step, since it charges
 * the time since its last call.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { advance } from '../core/clock';
import { begin } from '../core/garden.fixture';
import { esc } from '../core/ledger';
import { germination } from '../core/planting';
import { cal } from '../core/time';
import type { DryerTray, FurnitureRecord, GameState } from '../core/types';
import { createDryClock } from './mushdry/clock';
import { dryOf, hoursLeft, M_DONE, M0 } from './mushdry/drying';
import { addFresh, freshQ } from './mushdry/fresh';
import { FRIDGE_SECTIONS, fridgeOn, registerFridge } from './mushdry/fridge';
import { seedSection } from './mushdry/fridge-seeds';
import { fridgePanel } from './mushdry/markup';
import { hrs, real, stars } from './mushdry/text';
import { createTrays } from './mushdry/trays';

const GT = { id: 'gt', name: 'Golden Teacher' };
let g: GameState;
let dryer: FurnitureRecord;
let fridge: FurnitureRecord;
let said: string[];
let sim: (g: GameState) => void;
/**
 * Looks `said` up on every call, so `trays`, made once for the whole file, still writes into the
 * array of the current test.
 */
const say = vi.fn((text: string) => said.push(text));
const trays = createTrays(say, esc);

// The dehydrator stands ready and the fridge is packed; tests that need the cold unpack it.
beforeEach(() => {
  g = begin();
  dryer = { id: 9001, type: 'mushdry' };
  fridge = { id: 9002, type: 'fridge', packed: true };
  g.furn = [dryer, fridge];
  said = [];
  sim = createDryClock({ toast: say, esc });
  // The first call only shows the clock its game and day, from which later calls count.
  sim(g);
});

const tray = (more: Partial<DryerTray> = {}): DryerTray => ({
  s: 'gt',
  name: 'Golden Teacher',
  g0: 60,
  m: M0,
  q: 0.8,
  pot: 1,
  mold: 0,
  seed: 1,
  ...more,
});

/** Lets game hours pass as the plant clock does, a tenth of a day at a time. */
function pass(hours: number) {
  // The small limit absorbs rounding: after repeated subtraction a tiny remainder could otherwise
  // cost one more step.
  for (let left = hours; left > 1e-9; left -= 2.4) {
    g.day += Math.min(left, 2.4) / 24;
    sim(g);
  }
}

/**
 * `batch` is the last one in the list. A harvest of 0 adds none, so it would then be an older one.
 */
function harvest(grams: number, q = 0.8) {
  const advice = addFresh(g, GT, { fresh: grams, q });
  return { advice, batch: g.mushFresh?.at(-1) };
}

// Trays

test('a harvest is spread from the bottom up; what finds no tray stays fresh', () => {
  const { batch } = harvest(230);
  trays.loadTrays(g, dryer, batch?.id ?? 0);
  // A tray holds 80 g, so 230 g fill two and leave 70 for the third.
  expect(dryOf(dryer).trays.map((t) => t?.g0)).toEqual([80, 80, 70, undefined, undefined]);
  expect(g.mushFresh).toEqual([]);
  expect(said.at(-1)).toBe('🍄 Golden Teacher: 230 g rozłożone na tackach. Włącz suszarkę.');
  // Two trays are free and take 160 of the 210 g; the other 50 stay in the batch.
  trays.loadTrays(g, dryer, harvest(210).batch?.id ?? 0);
  expect(said.at(-1)).toContain('160 g rozłożone na tackach, zostało 50 g (brak wolnych tacek).');
  expect(g.mushFresh?.map((b) => b.g)).toEqual([50]);
  trays.loadTrays(g, dryer, g.mushFresh?.[0].id ?? 0);
  expect(said.at(-1)).toBe('Wszystkie tacki są zajęte.');
  trays.swap(dryer);
  expect(dryOf(dryer).trays.map((t) => t?.g0)).toEqual([80, 80, 70, 80, 80]);
});

test('a dehydrator whose trays a damaged game has lost keeps its settings', () => {
  // The record has no `trays` at all: five empty ones are added, and `on` and `temp` are left
  // alone.
  const D = dryOf({ id: 1, type: 'mushdry', dry: { on: true, temp: 60 } as never });
  expect(D).toMatchObject({ on: true, temp: 60, trays: Array(5).fill(null) });
});

// Temperature, place, grams and hours. At the same heat a higher place or a heavier load takes
// longer: place 4 with 60 g needs as much as place 2 with 80.
test.each<[number, number, number, number]>([
  [45, 2, 60, 8.8],
  [45, 0, 60, 7.7],
  [45, 4, 60, 10.2],
  [45, 2, 80, 10.2],
  [70, 2, 60, 2.1],
  [30, 2, 60, 21.1],
])('at %i °C place %i with %i g is crisp after %f hours', (temp, place, g0, hours) => {
  const D = Object.assign(dryOf(dryer), { on: true, temp });
  const t = tray({ g0 });
  D.trays[place] = t;
  expect(hoursLeft(D, t, place)).toBeCloseTo(hours, 1);
  const due = hoursLeft(D, t, place);
  // Stops 0.05 hours, or 3 minutes, short of the time: the tray must still be wet, unless the cold
  // has ruined it.
  pass(due - 0.05);
  expect(t.ruined || t.m > M_DONE).toBe(true);
  // At 30 °C mould comes before crispness, so the rest doesn't apply.
  if (temp < 38) return;
  pass(0.1);
  expect(t.m).toBeLessThan(M_DONE);
  expect(said).toEqual(['🍄 Grzyby w suszarce są chrupkie: zdejmij je do słoików (F przy suszarce).']);
  expect(t.pot).toBeLessThanOrEqual(1);
  // Of the temperatures in the table only 70 is above 50, so only that row loses strength.
  expect(t.pot < 1).toBe(temp > 50);
});

test('too cold breeds mould, and a ruined tray is told once', () => {
  const D = Object.assign(dryOf(dryer), { on: true, temp: 30 });
  D.trays[4] = tray();
  pass(4.8);
  // Index 4 is "tacka 5" in the messages, which count from one.
  expect(D.trays[4]?.ruined).toBe(true);
  expect(said).toEqual([
    '🦠 Suszarka, tacka 5: na grzybach pojawia się biały nalot. Za niska temperatura!',
    '🦠 Suszarka, tacka 5: grzyby Golden Teacher spleśniały. Wyrzuć je z tacki.',
  ]);
  const before = structuredClone(D.trays[4]);
  pass(24);
  // A ruined tray is frozen: a further day at work changes nothing in it and adds no message.
  expect(D.trays[4]).toEqual(before);
  trays.takeTray(g, dryer, 4);
  expect(D.trays[4]).toBe(null);
  // Taking a ruined tray empties the place, but no jar comes of it.
  expect(g.mushDry).toEqual([]);
});

test('left wet in a dehydrator that is off, mushrooms get a white film but are not lost', () => {
  const t = tray();
  dryOf(dryer).trays[0] = t;
  pass(100);
  // The same mushrooms would have been ruined within 4.8 hours in a running dehydrator at 30 °C;
  // in one that is off the film grows without that end.
  expect(t.ruined).toBeUndefined();
  expect(t.mold).toBeCloseTo(0.85, 1);
  expect(said).toHaveLength(1);
  expect(said[0]).toContain('tacka 1: na grzybach pojawia się biały nalot');
});

test('the timer stops the dehydrator to the hour, however far the clock jumps', () => {
  trays.setTimer(dryer, 2);
  trays.power(dryer);
  expect(said.pop()).toBe('🍄 Suszarka włączona: 45 °C, minutnik 2 h.');
  // The jump is 2.4 hours and the timer is set to 2. Only those two may be charged, at 0.25 kWh
  // each: 0.5, where the whole jump would give 0.6.
  g.day += 0.1;
  sim(g);
  // `left` has run out, while `timer` keeps the setting for the next start.
  expect(dryOf(dryer)).toMatchObject({ on: false, left: 0, timer: 2 });
  expect(g.fin.kwhAcc).toBeCloseTo(0.5, 9);
  expect(g.fin.powerAcc).toBeCloseTo(0.45, 9);
  expect(said).toEqual(['🍄 Suszarka do grzybów: minutnik skończył, suszarka się wyłączyła.']);
});

test('jars take what is alike', () => {
  const D = dryOf(dryer);
  // The first two are alike and share a jar: 6.67 g each, with the quality averaged to 0.775. The
  // third has lost strength, 0.6 × 0.8 = 0.48, and gets its own. The fourth is still wet.
  D.trays = [tray({ m: 0.1 }), tray({ m: 0.1, q: 0.75 }), tray({ m: 0.1, q: 0.6, pot: 0.8 }), tray(), null];
  trays.takeTray(g, dryer, 3);
  expect(said.at(-1)).toBe(
    'Tacka 4: grzyby są jeszcze mokre. W słoiku by spleśniały, poczekaj aż będą chrupkie.',
  );
  trays.takeAll(g, dryer);
  expect(D.trays.map(Boolean)).toEqual([false, false, false, true, false]);
  const jars = (g.mushDry ?? []).map((j) => [j.g, Math.round(j.q * 1000)]);
  expect(jars).toEqual([
    [13.34, 775],
    [6.67, 480],
  ]);
  expect(said.at(-1)).toBe(
    '🫙 Golden Teacher: 6,7 g suszu do słoika z pochłaniaczem wilgoci, jakość ★★★☆☆ (za gorąco: część mocy uciekła).',
  );
  // Only the wet tray is left, so there is nothing to take and the jars stay as they are.
  trays.takeAll(g, dryer);
  expect(said.at(-1)).toBe('Nic jeszcze nie jest chrupkie.');
});

// Fresh mushrooms

test.each([
  ['ogrod', 'in the basket', 3, false],
  ['ogrod', 'in the fridge', 9.1, true],
  ['kariera', 'in the basket', 3, false],
  ['kariera', 'in the fridge', 9.1, true],
] as const)('%s: %s a harvest keeps for %f days of the calendar', (mode, _, days, cold) => {
  g = begin(mode);
  g.furn = [dryer, fridge];
  g.shop.open = false;
  g.speed = 3;
  sim(g);
  // Counted in days of the calendar and not of the plants, so that one figure can hold for both
  // modes.
  const from = cal();
  const until = (day: number) => {
    while (cal() < from + day) {
      advance(0.1);
      sim(g);
    }
  };
  // Must be set before the harvest, since the batch notes in `fr` whether it went into the cold.
  fridge.packed = !cold;
  const { batch } = harvest(100);
  expect(batch?.fr).toBe(cold);
  // Shortly before the end both warnings have been given, once each, and the batch is still there.
  until(days - 0.15);
  const tip = cold ? '' : ' (albo trzymaj w lodówce)';
  expect(said).toEqual([
    `🍄 Golden Teacher: świeże grzyby ciemnieją i siniaczą. Wysusz je jak najszybciej${tip}.`,
    '🍄 Golden Teacher: grzyby robią się śliskie. Ostatni dzwonek na suszarkę!',
  ]);
  expect(batch && freshQ(batch)).toBeLessThan(0.45);
  until(days + 0.15);
  expect(g.mushFresh).toEqual([]);
  expect(said.at(-1)).toBe('🦠 Golden Teacher: 100 g świeżych grzybów spleśniało. Poszły do kosza.');
});

test('a harvest comes with advice on what is missing', () => {
  expect(harvest(10).advice).toBe('Czekają na suszarkę (F przy suszarce).');
  // One in the pocket doesn't count as a dehydrator that is ready, so the advice turns to buying
  // one.
  dryer.pocket = true;
  expect(harvest(10).advice).toMatch(/^Bez suszarki zepsują się w ok\. 3 dni: kup „Suszarkę/);
  fridge.packed = false;
  expect(harvest(10).advice).toMatch(/^Świeże grzyby w lodówce\. Bez suszarki zepsują się w ok\. 9 dni/);
  expect(harvest(0).advice).toBeUndefined();
  // Four harvests but three batches: the one of 0 g was not kept.
  expect(g.mushFresh).toHaveLength(3);
});

// The fridge

test('a standing fridge draws power; a packed one keeps nothing cold', () => {
  expect(fridgeOn(g)).toBe(false);
  pass(24);
  expect(g.fin.kwhAcc).toBe(0);
  fridge.packed = false;
  // Ten days of plant time at 0.4 kWh each.
  pass(240);
  expect(g.fin.kwhAcc).toBeCloseTo(4, 6);
  expect(g.fin.powerAcc).toBeCloseTo(3.6, 6);
  // The cost is gathered in `powerAcc` for now; nothing has been booked yet.
  expect(g.fin.ledger).toEqual([]);
});

test.each(['ogrod', 'kariera'] as const)(
  'a fridge uses in a day what its panel says, in the mode %s',
  (mode) => {
    g = begin(mode);
    g.furn = [{ id: 1, type: 'fridge' }];
    // Without lamps and devices in the zones the fridge is the only thing that uses power.
    for (const zone of g.zones) Object.assign(zone, { lamps: [], gad: {} });
    sim(g);
    const from = cal();
    g.shop.open = false;
    g.speed = 3;
    while (cal() < from + 1) {
      advance(0.1);
      sim(g);
    }
    // If the panel stops naming a figure in this form, the value becomes NaN and the comparison
    // below fails.
    const [, said] = /ok\. (\S+) kWh na dobę/.exec(fridgePanel(g, esc)) ?? [];
    // What the panel says comes to the same within a step of a tenth of a plant day.
    expect(Math.abs(g.fin.kwhAcc - Number(said))).toBeLessThan(0.05);
  },
);

test('another game is not charged for the days of the last one', () => {
  const other = begin();
  Object.assign(other, { day: g.day + 50, furn: [{ id: 1, type: 'fridge' }] });
  // `sim` last saw a game 50 days younger. It must begin again from the day of the new one and not
  // charge the gap.
  sim(other);
  expect(other.fin.kwhAcc).toBe(0);
});

test('seeds lose strength with age, and hardly any in the cold', () => {
  const [warm, cold] = [0, 1].map(() => ({
    seed: { ...g.inv.seeds[0]?.seed, name: 'Ochra', viab: 0.94 },
    n: 5,
  }));
  g.inv.seeds = [warm, cold] as typeof g.inv.seeds;
  fridge.packed = false;
  expect(seedSection.act.mv(g, '1')).toContain('🫘 Ochra: nasiona w lodówce');
  // There is no packet 7, so nothing is moved and there is no message.
  expect(seedSection.act.mv(g, '7')).toBeUndefined();
  pass(2400);
  // A hundred days on, the packet left in the warmth has fallen to 83 and the one in the fridge
  // only to 92.
  expect(g.inv.seeds.map(germination)).toEqual([83, 92]);
  const pack = g.inv.seeds[0];
  // Ten seeds at 0.8 have been joined by ten new ones of full strength: (10 × 0.8 + 10 × 1) / 20 =
  // 0.9. The step of 0 days adds no ageing of its own.
  Object.assign(pack, { vk: 0.8, _n: 10, n: 20 });
  seedSection.step(g, 0, true);
  expect(pack.vk).toBeCloseTo(0.9, 9);
});

test('a section registered again keeps its place', () => {
  const before = [...FRIDGE_SECTIONS];
  const again = registerFridge({ id: 'seeds', title: 'Inne', html: () => '' });
  expect(FRIDGE_SECTIONS[0]).toBe(again);
  // The list is shared by the whole file, so the real section is put back for the other tests.
  registerFridge(before[0]);
  expect(FRIDGE_SECTIONS).toEqual(before);
});

test('words for hours and quality', () => {
  // One decimal for a few hours, none for many, minutes below an hour, and never less than one
  // minute.
  expect([8.81, 15.8, 0.5, 0.001].map(hrs)).toEqual(['8,8 h', '16 h', '30 min', '1 min']);
  // An hour of the game takes about 1.5 seconds: 8.81 hours come to 13 seconds, 60 to a minute and
  // a half.
  expect([8.81, 60].map(real)).toEqual(['13 s', '1,5 min']);
  // Even a quality of 0 shows one star, and one above the scale stops at five.
  expect([0, 0.625, 2].map(stars)).toEqual(['★☆☆☆☆', '★★★★☆', '★★★★★']);
});
