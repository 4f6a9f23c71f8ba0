/*
 * Drives the game's time in its several ways: by frames, by single steps, by a night's sleep and
 * by catching up after an absence. Steps are counted through the `laptopTick` hook and messages
 * through a mocked `toast`, so a test can tell both how far time went and what the player was
 * told. A garden has one clock, while in a career `G.clk` is the calendar and `G.day` the much
 * faster time of the plants. The last tests run whole weeks and compare the balance with the
 * ledger.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { A } from './actions';
import { advance, atMidnight, catchUp, onShopOpen, resetAcc, sleeping, sleepNight, stepAll } from './clock';
import { begin, booked, put } from './garden.fixture';
import { cheat } from './harvest';
import { host, setHost } from './host';
import { toast } from './ledger';
import { flowering, sow } from './plant.fixture';
import { save } from './save';
import { G, setG } from './state';
import { newState } from './state/newgame';
import { hourNow } from './time';

vi.mock('./ledger', async (original) => ({ ...(await original<object>()), toast: vi.fn() }));
const said = () => vi.mocked(toast).mock.calls.map(([text]) => text);

/**
 * A copy taken before any test sets hooks of its own, to be put back afterwards. Tests that set a
 * few more hooks still count steps, so `setHost` must leave the others in place.
 */
const idle = { ...host };
/** Called after every simulation step. */
const stepped = vi.fn();
const steps = () => stepped.mock.calls.length;
beforeEach(() => {
  vi.clearAllMocks();
  resetAcc();
  setHost({ ...idle, laptopTick: stepped });
  // Node has no store for the saves.
  vi.spyOn(console, 'warn').mockReturnValue();
  begin();
});
afterEach(() => {
  setHost(idle);
  vi.restoreAllMocks();
});

function frames(n: number, seconds: number) {
  for (let i = 0; i < n; i++) advance(seconds);
}

/** A career at an hour of its first day, with the shop closed. */
function career(hour: number) {
  begin('kariera');
  G.clk = hour / 24;
}

describe('a garden', () => {
  // Speed 5 makes 30 steps a second, whether in 60 frames or in 10. A single frame of 10 s makes 6
  // steps and not 300, so one long frame cannot hold up the page with work.
  test.each([
    { speed: 0, n: 60, seconds: 0.1, expected: 0 },
    { speed: 3, n: 241, seconds: 0.1, expected: 10 },
    { speed: 5, n: 60, seconds: 1 / 60, expected: 30 },
    { speed: 5, n: 10, seconds: 0.1, expected: 30 },
    { speed: 5, n: 1, seconds: 10, expected: 6 },
  ])(
    'at speed $speed makes $expected steps in $n frames of $seconds s',
    ({ speed, n, seconds, expected }) => {
      G.speed = speed;
      frames(n, seconds);
      expect(steps()).toBe(expected);
      expect(G.day).toBeCloseTo(0.3333 + expected / 10);
      expect(G.clk).toBe(G.day);
    },
  );

  // The long frame makes 6 steps, and the tiny ones, which add next to no time, make 9 more from
  // what was kept. Ten frames would have had room for many more, so the rest of the 10 s is lost.
  test('drops time that it cannot step', () => {
    G.speed = 5;
    advance(10);
    frames(10, 1e-9);
    expect(steps()).toBe(15);
  });
});

describe('a career', () => {
  // 20 s at 12 s for a plant day are 1.67 days, which is 16 full steps of 0.1.
  test('has an hour in 20 s and a plant day in 12 s at its highest speed', () => {
    career(9);
    G.speed = 9;
    frames(200, 0.1);
    expect(hourNow()).toBeCloseTo(10);
    expect(steps()).toBe(16);
  });

  test('stands at midnight until the shop is closed', () => {
    career(24 - 2 / 3600);
    onShopOpen(true);
    G.shop.open = true;
    // Leaves out whatever was said on opening, so that the first message counted is the one of
    // midnight.
    vi.clearAllMocks();
    const now = vi.spyOn(performance, 'now').mockReturnValue(1000);
    frames(50, 0.1);
    // The clock stops a hair below 1, so the date does not change while customers may still be in
    // the shop.
    expect(G.clk).toBeCloseTo(1, 5);
    expect(G.clk).toBeLessThan(1);
    expect(atMidnight()).toBe(true);
    expect(said()).toEqual([expect.stringMatching(/^🕛 Północ: czas stoi\./)]);
    // 45,001 ms after the first message the reminder comes again; the 50 frames before, at an
    // unmoved clock, gave just one.
    now.mockReturnValue(46_001);
    frames(5, 0.1);
    expect(said()).toHaveLength(2);

    const stood = steps();
    G.shop.open = false;
    onShopOpen(false);
    expect(said()[2]).toContain('Zaczyna się kolejny dzień');
    frames(100, 0.1);
    expect(G.clk).toBeGreaterThan(1);
    expect(steps()).toBeGreaterThan(stood);

    // The closing also made the next midnight speak at once.
    G.clk = 2 - 1e-7;
    G.shop.open = true;
    frames(1, 0.1);
    expect(said()[3]).toMatch(/^🕛/);
  });
});

test('seeds on the plate show, wait, and go', () => {
  const seed = (name: string) => ({ ...sow().seed, name });
  const plate = [
    { name: 'Dobre', ok: true, ready: 2 },
    { name: 'Złe', ok: false, ready: 3.5 },
  ];
  G.germ = plate.map((g, id) => ({ ...g, id, seed: seed(g.name), start: 0, done: false }));
  // Sets the day one step back, so that the single step ends on `day`. The good seed shows at 2
  // and dries up 3 days later, the bad one shows at 3.5 and is cleared away after 2.
  const at = (day: number) => {
    vi.clearAllMocks();
    G.day = day - 0.1;
    stepAll(0.1);
    return [G.germ.map(({ done }) => done), ...said()];
  };
  expect(at(1.9)).toEqual([[false, false]]);
  expect(at(2.01)).toEqual([[true, false], '🌱 Nasiono Dobre wypuściło korzonek. Posadź je w ciągu 3 dni.']);
  expect(at(3.51)).toEqual([[true, true], 'Nasiono Złe nie wykiełkowało.']);
  expect(at(4.9)).toEqual([[true, true]]);
  expect(at(5.01)).toEqual([[true], 'Kiełek Dobre usechł na ręczniku. Sadź kiełki szybciej.']);
  expect(at(5.49)).toEqual([[true]]);
  expect(at(5.51)).toEqual([[]]);
});

// Plants age many times faster than the calendar here, so a sprout that counted plant days would
// be dead before the first night.
test.each([1, 3])(
  'in a career at speed %i a sprout waits for 3 days of the calendar, with nights on the sofa and past closing time',
  async (speed) => {
    career(9);
    G.speed = speed;
    G.germ = [{ id: 1, seed: sow().seed, start: 0, ready: 1, ok: true, done: false }];
    while (!G.germ[0].done) advance(0.1);
    const from = G.clk;
    for (let night = 1; night <= 3; night++) {
      G.shop.open = true;
      while (!atMidnight()) advance(0.1);
      // As long as the calendar stands, the sprout keeps.
      frames(50_000, 0.1);
      G.shop.open = false;
      // The third waking, at 8:00, is still short of 3 days, because the sprout showed after 9:00.
      // It must therefore outlast all three nights and dry up soon after.
      await sleepNight();
      expect(hourNow()).toBeCloseTo(8);
      expect(G.germ).toHaveLength(1);
    }
    while (G.germ.length) advance(0.1);
    expect(G.clk - from).toBeCloseTo(3, 1);
  },
);

// Both plants carry the same traits, but the message names just the one whose seed has id 1007.
// Both are marked as seen, and the second step says nothing more.
test('a mutant of the own breed is announced once', () => {
  const plants = [0, 1].map((spot) => put(spot, sow()));
  for (const plant of plants)
    Object.assign(plant, { day: 8.95, mut: { ...plant.mut, duck: true, dwarf: true } });
  plants[1].seed = { ...plants[1].seed, id: 1007 };
  stepAll(0.1);
  stepAll(0.1);
  expect(said()).toEqual([
    '🧬 M1.2: Ochra Kush to mutant! Widać cechę: Kacza stopa, Karzeł. Zachowaj ją krzyżówkami.',
  ]);
  expect(plants.map((p) => p.mutSeen)).toEqual([true, true]);
});

describe('a night on the sofa', () => {
  // At 40 plant days to a calendar day, the 10 hours from 22:00 to 8:00 are 16.67 plant days, or
  // 167 steps, and the 6 hours from 2:00 are 100. Progress is shown once in 20 steps, which makes
  // 9 and 5 cards. After midnight the sleeper wakes on the same date.
  test.each([
    { hour: 22, expected: 167, wakes: 1 },
    { hour: 2, expected: 100, wakes: 0 },
  ])('from $hour h is $expected steps long', async ({ hour, expected, wakes }) => {
    career(hour);
    const cards: string[] = [];
    setHost({ showProgress: (title, line) => cards.push(`${title} ${line}`) });
    await sleepNight();
    expect(steps()).toBe(expected);
    expect(G.clk).toBeCloseTo(wakes + 8 / 24, 9);
    expect(G.day).toBeCloseTo(expected / 10);
    expect(cards).toHaveLength(Math.ceil(expected / 20));
    expect(cards[1]).toBe(`Śpisz na kanapie… Rośliny rosną: 2 z ${(expected / 10).toFixed(0)} dni.`);
    expect(said().at(-1)).toBe(`☀️ Dzień ${wakes + 1}, 8:00. Lokal otwierasz o 10:00.`);
  });

  // 8:00 is the hour at which a night ends, so waking up does not allow another sleep.
  test.each([
    { hour: 21.98, open: false, reason: 'Spać można po 22:00.' },
    { hour: 8, open: false, reason: 'Spać można po 22:00.' },
    { hour: 23, open: true, reason: expect.stringMatching(/^Najpierw zamknij lokal/) },
  ])('is refused at $hour h with the shop open: $open', async ({ hour, open, reason }) => {
    career(hour);
    G.shop.open = open;
    await sleepNight();
    expect(said()).toEqual([reason]);
    expect(steps()).toBe(0);
  });

  // The hour is worked out from a fraction of a day, which can come out slightly below 22 on some
  // dates. Two weeks of nights check that rounding does not refuse a sleep at 22:00.
  test('begins at 22:00 sharp on any day, and once', async () => {
    career(22);
    for (let day = 1; day < 15; day++) {
      G.clk = day + 22 / 24;
      await sleepNight();
      await sleepNight();
      expect(said().slice(-2)).toEqual([
        `☀️ Dzień ${day + 2}, 8:00. Lokal otwierasz o 10:00.`,
        'Spać można po 22:00.',
      ]);
    }
  });

  test('stops the clocks, a second sleep and all saving', async () => {
    career(22);
    const events: string[] = [];
    setHost({
      dismissCustomers: () => events.push('customers go'),
      sendStaffHome: () => events.push('staff goes'),
      // Tries from within the night what must not happen then. A save let through would put its
      // event before `awake`, and a second sleep or a running clock would change the clock or the
      // count of steps.
      showProgress() {
        const { clk } = G;
        void save(true);
        void sleepNight();
        advance(0.1);
        if (G.clk !== clk) events.push('time ran');
      },
      hideProgress: () => events.push('awake'),
      // Node has no store, so a save that is let through fails.
      saveStatus: () => events.push('saved'),
    });
    await sleepNight();
    expect(steps()).toBe(167);
    await save(true);
    expect(events.slice(0, 4)).toEqual(['customers go', 'staff goes', 'awake', 'saved']);
  });

  // If the flag of sleeping stayed set after an error, the game would go on refusing to run its
  // clock, to sleep and to save.
  test('ends when something breaks', async () => {
    career(22);
    stepped.mockImplementationOnce(() => {
      throw new Error('courier');
    });
    await expect(sleepNight()).rejects.toThrow('courier');
    expect(sleeping()).toBe(false);
  });
});

describe('time away', () => {
  // An absence shorter than one step of 0.1 days does nothing, and a long one is cut to 30 days.
  test.each([
    [0.09, 0],
    [3, 30],
    [40, 300],
  ])('of %d days is replayed in %d steps', async (days, expected) => {
    await catchUp(days);
    expect(steps()).toBe(expected);
  });

  // 25 steps give two cards, at the start and after 20 steps. The save asked for by each card is
  // held back, so `saved` comes after `done`.
  test('is told, and saved only at its end', async () => {
    const cards: string[] = [];
    setHost({
      showProgress(title, line) {
        cards.push(`${title} ${line}`);
        void save(true);
      },
      hideProgress: () => cards.push('done'),
      saveStatus: () => cards.push('saved'),
    });
    await catchUp(2.55);
    await save(true);
    expect(cards.slice(0, 4)).toEqual([
      'Mijał czas… Rośliny rosły, gdy cię nie było: 0.0 z 2.5 dnia.',
      'Mijał czas… Rośliny rosły, gdy cię nie było: 2.0 z 2.5 dnia.',
      'done',
      'saved',
    ]);
  });
});

// The third card comes with step 41, and that step still goes to the old game. The job must then
// stop without touching the new one: no step, no waking hour, no message, and no sleep left on
// that would block it.
test.each([
  { name: 'sleep', job: () => sleepNight() },
  { name: 'catching up', job: () => catchUp(30) },
])('$name stops when another game takes the place of this one', async ({ job }) => {
  career(22);
  const old = G;
  const next = newState();
  const before = structuredClone(next);
  let cards = 0;
  setHost({
    showProgress() {
      if (++cards === 3) setG(next);
    },
  });
  await job();
  expect(steps()).toBe(41);
  expect(old.day).toBeCloseTo(4.1);
  expect(next).toEqual(before);
  expect(sleeping()).toBe(false);
  expect(said()).toEqual([]);
});

describe('the balance is what the account book says', () => {
  // In hundredths of a złoty and rounded, so that it can be compared exactly with `booked()`.
  const balance = (start: number) => Math.round(100 * (G.buds - start));
  const byCategory = () => {
    const count: Record<string, number> = {};
    for (const { c } of G.fin.ledger) count[c] = (count[c] ?? 0) + 1;
    return count;
  };

  test('after a week of a career', async () => {
    begin('kariera');
    G.speed = 3;
    G.loan = { back: 5500, due: 5.4 };
    G.zones[1].gad.drip = true;
    put(0, sow());
    for (let day = 0; day < 7; day++) {
      G.shop.open = true;
      while (hourNow() < 22) advance(0.1);
      cheat('jar');
      // Goes over a copy, so that a sale which takes a jar out of the list cannot make the loop
      // skip the next one.
      for (const { id } of [...G.inv.jars]) A.sellJar(id, 99_999);
      G.shop.open = false;
      await sleepNight();
    }
    expect(G.clk).toBeCloseTo(7 + 8 / 24);
    // 40 plant days in each calendar day.
    expect(G.day).toBeCloseTo(40 * (7 - 1 / 24), 0);
    expect(byCategory()).toEqual({ Susz: 9, Pożyczka: 1, Prąd: 1, Wynajem: 1, Odsetki: 1 });
    expect(balance(2500)).toBe(booked());
  });

  // Four ends of a week fall into the 30 days, at 7, 14, 21 and 28. Nothing is earned, so the
  // balance just falls: the 100 zł last through the first week's bills, and interest is due at the
  // other three.
  test('after a month without the player', async () => {
    G.zones[1].gad = { tent: true, drip: true, doser: true };
    for (let spot = 0; spot < 12; spot++) put(spot, flowering(spot));
    G.buds = 100;
    await catchUp(30);
    expect(G.day).toBeCloseTo(30.3333);
    expect(byCategory()).toEqual({ Wynajem: 4, Prąd: 4, Odsetki: 3 });
    expect(balance(100)).toBe(booked());
  });
});
