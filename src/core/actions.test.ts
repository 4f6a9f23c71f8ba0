/*
 * Runs the player's and the gardener's actions on the shared game state G and checks three things:
 * what they change, what they use up and what they say. Messages are caught by a mocked toast, and
 * chance comes from a mocked RNG whose next values a test can queue. Before each test the mocks
 * are cleared and begin() sets up the garden, so tests may change G freely. One long test follows
 * a seed from the pot to the sale; the others look at single actions, their limits and their
 * refusals.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { A, addSeeds, staffCare, takeSeed } from './actions';
import { statusIcons } from './care';
import { stepAll } from './clock';
import { begin, booked, put } from './garden.fixture';
import { toast } from './ledger';
import { sow } from './plant.fixture';
import { stemState } from './post';
import { RNG } from './rng';
import { toText } from './save';
import { G } from './state';
import type { PestIssue } from './types';

// The rest of the ledger stays real, so bookings can still be checked; toast alone is replaced, to
// record the texts.
vi.mock('./ledger', async (original) => ({ ...(await original<object>()), toast: vi.fn() }));
vi.mock('./rng', async (original) => ({ ...(await original<object>()), RNG: vi.fn() }));
const said = () => vi.mocked(toast).mock.calls.map(([text]) => text);
/**
 * Queues values for the next calls of RNG, in the order the action draws them; after them every
 * draw is 0.5. The reset drops values left over from an earlier queue.
 */
const draw = (...first: number[]) => {
  vi.mocked(RNG).mockReset().mockReturnValue(0.5);
  for (const v of first) vi.mocked(RNG).mockReturnValueOnce(v);
};

beforeEach(() => {
  vi.clearAllMocks();
  // Chance is pinned before begin() runs, so a draw made during the setup is fixed as well.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  draw();
  begin();
});

/**
 * Finds a stack by the id of its seed, because positions shift when a stack is used up. Gives -1
 * when there is none.
 */
const stack = (id: number) => G.inv.seeds.findIndex(({ seed }) => seed.id === id);
/** A place ready for a seed. */
function soil(spot: number) {
  Object.assign(G.spots[spot], { pot: 'plastic', soil: 'uni' });
}

test('a seed goes all the way to the wholesaler', () => {
  // One day is ten steps of 0.1, with the care given once at its end.
  const day = (care: () => void) => {
    for (let i = 0; i < 10; i++) stepAll(0.1);
    care();
  };
  // Lets days pass until `done` holds. The limit of 120 days turns a plant or jar that never gets
  // there into a failed test instead of an endless loop.
  const until = (done: () => unknown, care = () => {}) => {
    for (let days = 0; !done(); days++) {
      expect(days).toBeLessThan(120);
      day(care);
    }
  };
  // These are the live objects of the inventory, so the checks further down see what later actions
  // do to them.
  const { pots, soil: bags, items } = G.inv;
  A.placePot(0, 'plastic');
  A.fillSoil(0, 'uni');
  A.plant(0, stack(4));
  expect([pots.plastic, bags.uni, G.inv.seeds[stack(4)].n]).toEqual([3, 1, 2]);

  until(
    () => statusIcons(G.spots[0]).some(([, , text]) => text === 'Gotowa do zbioru'),
    () => {
      A.waterZone(1, true);
      A.inspect(0);
    },
  );
  expect(G.spots[0].plant?.sexKnown).toBe(true);
  A.harvest(0, false);
  // The harvest leaves the pot standing but uses up the soil.
  expect(G.spots[0]).toMatchObject({ pot: 'plastic', soil: null, plant: null });

  const [batch] = G.drying;
  expect(batch.g).toBeGreaterThan(20);
  until(() => stemState(batch.moist)[0] === 'gotowe');
  A.takeDown(batch.id);
  A.trim(batch.id, 'hand');
  expect([G.drying, G.toTrim]).toEqual([[], []]);
  const jars = [...G.inv.jars];
  // Each filled jar takes one of the 8 empty ones, and selling gives them back below.
  expect(items.jarEmpty).toBe(8 - jars.length);
  // Trimming by hand keeps 98% of the batch's weight.
  expect(jars.reduce((g, jar) => g + jar.g, 0)).toBeCloseTo(0.98 * batch.g);

  until(
    () => jars.every(({ cureQ }) => cureQ > 0.99),
    () => A.burp(),
  );
  const before = G.buds;
  const paid = booked();
  // Walks through the copy made above, since each sale takes a jar out of G.inv.jars. The amount
  // is far more than a jar holds, so each is sold whole.
  for (const { id } of jars) A.sellJar(id, 99_999);
  expect(G.inv.jars).toEqual([]);
  expect(items.jarEmpty).toBe(8);
  expect(G.sold).toBeCloseTo(0.98 * batch.g);
  expect(G.buds - before).toBeGreaterThan(8 * G.sold);
  // booked() counts in hundredths, so the money gained is multiplied by 100 and rounded before the
  // two are compared.
  expect(Math.round(100 * (G.buds - before))).toBe(booked() - paid);
});

describe('pots', () => {
  test('are never lost to a second click', () => {
    A.placePot(0, 'plastic');
    // The second pot and the second soil must not leave the store: the place is checked before
    // anything is taken.
    A.placePot(0, 'plastic');
    A.fillSoil(0, 'uni');
    A.fillSoil(0, 'cheap');
    expect([G.inv.pots.plastic, G.inv.soil.uni, G.inv.soil.cheap]).toEqual([3, 1, 2]);
    A.removePot(0);
    expect(G.inv.pots.plastic).toBe(4);
    expect(G.spots[0]).toMatchObject({ pot: null, soil: null });
  });

  test('that are emptied give the clips back', () => {
    put(0, sow(), { clips: 3, issues: [{ t: 'mites', sev: 0.5, found: true, treated: 0 }] });
    // Does nothing while a plant stands in the pot. The clips come back through trash, which
    // leaves the empty pot in its place.
    A.removePot(0);
    A.trash(0);
    expect(G.inv.items.clip).toBe(3);
    expect(G.spots[0]).toMatchObject({ pot: 'plastic', soil: null, plant: null, clips: 0, issues: [] });
  });
});

describe('seeds', () => {
  test('age in their stack, which goes with the last one', () => {
    const [first, second] = G.inv.seeds;
    Object.assign(first, { n: 1, vk: 0.5 });
    // The stack's `vk` scales the viability of the seed handed out, 0.94 × 0.5 = 0.47, while the
    // stack's own seed keeps 0.94.
    expect(takeSeed(0)).toMatchObject({ id: first.seed.id, viab: 0.47 });
    expect(first.seed.viab).toBe(0.94);
    expect(G.inv.seeds[0]).toBe(second);
  });

  test('of the own breed roll their genes when they are taken', () => {
    const [a, b] = [structuredClone(sow(1).g), structuredClone(sow(2).g)];
    G.inv.seeds.unshift({ seed: { id: 1005, name: 'A × B', gen: 'F1', parents: [a, b] }, n: 5 });
    const { seq } = G;
    const [one, two] = [takeSeed(0), takeSeed(0)];
    // Each seed taken gets an id of its own, 1000 plus the next number of the game's counter,
    // while the stack keeps 1005 and its parents.
    expect([one.id, two.id]).toEqual([1000 + seq, 1001 + seq]);
    expect(one.g.sativa).toHaveLength(2);
    expect(one.parents).toBeUndefined();
    expect(G.inv.seeds[0]).toMatchObject({ n: 3, seed: { id: 1005, parents: [a, b] } });
  });

  test('join the stack of their kind', () => {
    const { seed, n } = G.inv.seeds[0];
    addSeeds(seed, 5);
    expect(G.inv.seeds[0].n).toBe(n + 5);
    const stacks = G.inv.seeds.length;
    // The same id is not enough to share a stack: a seed that differs in `fem` starts a new one.
    addSeeds({ ...seed, fem: false }, 5);
    expect(G.inv.seeds).toHaveLength(stacks + 1);
  });

  // Both sides of each limit: a feminised seed becomes male below 0.004, a regular one below 0.5.
  test.each([
    { fem: true, first: 0.0039, sex: 'M', hermG: 1.2 },
    { fem: true, first: 0.004, sex: 'F', hermG: 1.2 },
    { fem: false, first: 0.499, sex: 'M', hermG: 0.7 },
    { fem: false, first: 0.5, sex: 'F', hermG: 0.7 },
  ])('that are feminised ($fem) become $sex at $first', ({ fem, first, sex, hermG }) => {
    soil(0);
    G.inv.seeds[0].seed.fem = fem;
    // The draws are used for sex, days to sprout and dud, in this order. 0 gives the shortest wait
    // of 4 days, and 0.8742 is just the limit 0.94 × 0.93, which still makes a healthy seed.
    draw(first, 0, 0.8742);
    A.plant(0, 0);
    expect(G.spots[0].plant).toMatchObject({ sex, hermG, germ: 4, dud: false, water: 0.75, nStat: 0.85 });
    expect(said()).toEqual([expect.stringContaining(' w M1.1. Kiełek wyjdzie z ziemi za ok. 4 dni (')]);
  });

  test('may be duds', () => {
    soil(0);
    // A draw of 1 gives the longest wait, 4 + 3 days, and 0.8743 is just over the limit for a dud.
    draw(0.5, 1, 0.8743);
    A.plant(0, 0);
    expect(G.spots[0].plant).toMatchObject({ germ: 7, dud: true });
  });

  test('germinate on the plate, eight at a time', () => {
    // The first seed uses two values: 0.9399 is below 0.94, so it is good, and 1 makes it take 1 +
    // 2 days. The second draws 0.94, which is not below the limit; a bad seed draws no delay and
    // has a fixed 4 days.
    draw(0.9399, 1, 0.94);
    G.inv.seeds[0].n = 20;
    for (let i = 0; i < 9; i++) A.germ(0);
    expect(G.germ).toHaveLength(8);
    expect(said().at(-1)).toBe('Na talerzu mieści się 8 nasion naraz.');
    expect(G.germ[0]).toMatchObject({ ok: true, done: false, ready: G.day + 3 });
    expect(G.germ[1]).toMatchObject({ ok: false, ready: G.day + 4 });

    soil(0);
    // Refused, since the sprout is not done yet.
    A.plantSprout(0, 0);
    expect(G.spots[0].plant).toBeNull();
    // A finished seed no longer takes room on the plate, so another can be added. That makes nine
    // entries, and planting the sprout brings them back to eight.
    G.germ[0].done = true;
    A.germ(0);
    A.plantSprout(0, 0);
    expect(G.germ).toHaveLength(8);
    expect(G.spots[0].plant).toMatchObject({ germ: 1.5, dud: false });
  });

  test('find a pot that has forgotten the last plant', () => {
    // Sets the age of the plant that put() returns; the pH belongs to the place.
    put(0, sow(), { ph: 5 }).day = 50;
    G.inv.items.strips = 1;
    A.strips(0);
    A.inspect(0);
    expect(G.spots[0]).toMatchObject({ lastInspect: 50, npk: { day: 50 } });
    A.trash(0);
    // Trash took the old soil away, and a seed can't be planted without any.
    G.spots[0].soil = 'super';
    A.plant(0, 0);
    expect(G.spots[0]).toMatchObject({
      ph: 6.6,
      planted: G.day,
      issues: [],
      feed: { ec: 0.3, pk: 0, cm: 0 },
    });
    expect(G.spots[0]).not.toHaveProperty('lastInspect');
    expect(G.spots[0]).not.toHaveProperty('npk');
  });
});

describe('clones', () => {
  beforeEach(() => {
    G.inv.gadgets.incub = 1;
    G.inv.items.gel = 9;
  });

  test('are refused for one reason after the other', () => {
    const plant = put(0, sow());
    Object.assign(G.inv, { gadgets: {}, items: { gel: 0 } });
    const rooting = { id: 1, seed: plant.seed, ready: G.day + 1 };
    // All six entries are one and the same object. The second fix therefore replaces an entry,
    // since changing `ready` on it would make all six rooted.
    G.inv.clones = Array(6).fill(rooting);
    const fixes = [
      () => Object.assign(G.inv.gadgets, { incub: 1 }),
      () => G.inv.clones.splice(0, 1, { ...rooting, ready: G.day }),
      () => Object.assign(G.inv.items, { gel: 1 }),
      () => Object.assign(plant, { day: 21 }),
    ];
    // Each fix removes the reason for the refusal just given, so the next call gets as far as the
    // next check. After four refusals the last call succeeds and uses the gel.
    for (const fix of fixes) {
      A.clone(0);
      fix();
    }
    A.clone(0);
    expect(said().map((text) => text.split(' ').slice(0, 3).join(' '))).toEqual([
      'Potrzebujesz inkubatora z',
      'Inkubator jest pełny',
      'Potrzebujesz żelu do',
      'Sadzonki tnie się',
      'Sadzonka Ochra Kush',
    ]);
    expect(G.inv.items.gel).toBe(0);
  });

  test('are their mother again, two weeks old', () => {
    const mother = put(0, sow(), {});
    Object.assign(mother, { day: 40, sex: 'M', sexKnown: true });
    // A regular seed, so that the clone's sex can't follow from its being feminised. The copy
    // keeps the change away from the seed that sow() used.
    mother.seed = { ...mother.seed, fem: false };
    // Read before cloning, because the seed's id takes this number and the clone's entry the next
    // one.
    const { seq } = G;
    A.clone(0);
    expect(mother.pause).toBe(0.5);
    expect(G.inv.clones[0]).toMatchObject({
      id: seq + 1,
      seed: { id: 1000 + seq, name: 'Ochra Kush (klon)' },
    });

    soil(4);
    A.plantClone(4, 0);
    // The clone is not rooted yet; after ten days the same call works.
    expect(G.spots[4].plant).toBeNull();
    G.day += 10;
    const zone = G.zones[2];
    // With 12 hours of light the clone would count flowering days while it is grown to its age.
    // `photoDays` of 0 shows that it had long days, and the zone must have its 12 hours back
    // afterwards.
    Object.assign(zone, { photo: 12, lamps: ['qb'] });
    A.plantClone(4, 0);
    const clone = G.spots[4].plant;
    expect(clone).toMatchObject({ sex: 'M', sexKnown: true, hermG: 0.7, germ: 0, dud: false, photoDays: 0 });
    // The sum of 140 steps of 0.1, which is not exactly 14 in floating point.
    expect(clone?.day).toBeCloseTo(14);
    expect(clone?.g).toEqual(mother.g);
    expect(clone?.stats().nodes).toBeGreaterThan(1);
    expect(clone?.env.photo).toBe(12);
    expect(zone.photo).toBe(12);
    expect(G.inv.clones).toEqual([]);

    // Old enough to be cut itself; the clone of a clone must not get the suffix twice.
    Object.assign(clone ?? {}, { day: 30 });
    A.clone(4);
    expect(G.inv.clones[0].seed.name).toBe('Ochra Kush (klon)');
  });
});

describe('a close look', () => {
  test('tells the sex, a hermaphrodite, and then what sits on the leaves', () => {
    const plant = put(0, sow(), {
      issues: [
        { t: 'mites', sev: 0.2, found: false, treated: 0 },
        { t: 'gnats', sev: 0.2, found: false, treated: 0 },
      ],
    });
    Object.assign(plant, { day: 28, herm: true });
    // Without a loupe the bananas are seen when the draw is below 0.6, so 0.6 misses them and 0.59
    // shows them.
    draw(0.6);
    A.inspect(0);
    expect(plant).toMatchObject({ sexKnown: true });
    expect(plant.hermKnown).toBeFalsy();
    draw(0.59);
    A.inspect(0);
    expect(plant.hermKnown).toBe(true);
    // The second look calls the leaves clean although the pests are still there: it names just
    // what it newly finds, and both were found by the first.
    expect(said()).toEqual([
      '♀ M1.1: w węzłach widać białe włoski słupków. To samica.',
      'Inspekcja M1.1: 🕷️ Przędziorki, 🪰 Ziemiórki. Szczegóły w zakładce Zdrowie.',
      '🍌 M1.1: między kwiatami są banany! Roślina zrobiła się hermafrodytą ze stresu.',
      'Inspekcja M1.1: liście czyste, bez szkodników.',
    ]);
  });

  test.each([
    { strain: 1, day: 27.9, known: false },
    { strain: 4, day: 19.9, known: false },
    { strain: 4, day: 20, known: true },
  ])('on day $day shows the sex of strain $strain: $known', ({ strain, day, known }) => {
    const plant = put(0, sow(strain));
    plant.day = day;
    A.inspect(0);
    expect(Boolean(plant.sexKnown)).toBe(known);
  });

  test('without a loupe may only leave a suspicion', () => {
    // Too slight to be found with the bare eye, so the issue stays unfound and the player gets a
    // hint instead of a name.
    put(0, sow(), { issues: [{ t: 'mites', sev: 0.05, found: false, treated: 0 }] });
    A.inspect(0);
    expect(said()).toEqual([expect.stringMatching(/^Coś tu nie gra/)]);
  });
});

describe('treatments', () => {
  const issue = (t: string): PestIssue => ({ t, sev: 0.3, found: true, treated: 0 });
  beforeEach(() => {
    // Places 0 and 1 share a zone, and 4 lies in another, so the reach of the traps shows.
    for (const spot of [0, 1, 4]) put(spot, sow(), { issues: [issue('thrips'), issue('mites')] });
  });

  test('are used up; traps work in the whole zone', () => {
    A.treat(0, 'sticky');
    // The one set of traps is used up by now, so this call changes nothing and says nothing.
    A.treat(0, 'sticky');
    expect(G.inv.items.sticky).toBe(0);
    expect(G.spots.map(({ issues }) => issues?.[0]?.treated)).toMatchObject({ 0: 6, 1: 6, 4: 0 });
    A.treat(4, 'neem');
    expect(G.spots[4].issues?.map(({ treated }) => treated)).toEqual([6, 6]);
    expect(G.spots[0].issues?.[1].treated).toBe(0);
    expect(said()).toEqual([
      'Zawieszenie tablic lepowych w całej strefie. Działa na: Wciornastki. Za kilka dni problem zniknie.',
      'Oprysk olejem neem. Działa na: Wciornastki, Przędziorki. Za kilka dni problem zniknie.',
    ]);
  });

  test('by the gardener are silent', () => {
    expect(staffCare.cureFor('mites')).toBe('neem');
    expect(staffCare.treat(0, 'neem')).toBe(true);
    expect(staffCare.treat(0, 'neem')).toBe(false);
    // The neem is gone, so no cure for mites is in stock. The names below are given whether or not
    // the remedy is at hand.
    expect(staffCare.cureFor('mites')).toBeNull();
    expect(staffCare.cureNames('thrips')).toBe('olejem neem albo tablic lepowych');
    expect([staffCare.pestName('mites'), staffCare.pestName('wolf')]).toEqual(['Przędziorki', 'wolf']);
    expect(staffCare.inspect(2)).toEqual([]);
    expect(said()).toEqual([]);
  });
});

test('a zone is watered where it is dry', () => {
  // The array holds the plants themselves, so their water can be read again after the action. 0.6
  // is the limit and is not watered; 0.59 is.
  const water = [0.59, 0.6, 0.3].map((v, spot) => Object.assign(put(spot, sow()), { water: v }));
  // The driest plant of all stands in another zone and must not be counted.
  put(4, sow()).water = 0.1;
  A.waterZone(1, false);
  expect(water.map((p) => p.water)).toEqual([1, 0.6, 1]);
  water[0].water = 0.5;
  A.waterZone(1, true);
  A.waterZone(1, true);
  // Watering a single plant has no such limit: it works on the soil that is already wet.
  A.water(0, true);
  expect(said()).toEqual([
    'Podlano 2 rośliny w strefie.',
    'Podlano 1 roślinę w strefie.',
    'Żadna roślina w strefie nie potrzebuje wody (podłoże > 60%).',
    'Podlano mieszanką EC 0.9.',
  ]);
});

test('flushing washes the feed out and passes by the dosing', () => {
  // The pH of 7 and the full bottle of pH-down show that flushing does not go through the dosing
  // that watering does.
  const plant = put(0, sow(), { feed: { ec: 2, pk: 1, cm: 1 }, ph: 7 });
  A.flush(0);
  expect(plant).toMatchObject({ nStat: 0.9 * 0.55, water: 1, wet: 0.8 });
  expect(G.spots[0]).toMatchObject({ feed: { ec: 0.3, pk: 0, cm: 0 }, ph: 7 });
  expect(G.inv.nut.phdown).toBe(250);
});

test('pollen is taken from males that are ready, and ends them', () => {
  // One tenth of a day too early; pollen is ready from day 10 of flowering.
  const male = Object.assign(put(0, sow()), { sex: 'M' as const, fDay: 9.9 });
  A.pollen(0);
  expect(G.inv.pollen).toEqual([]);
  male.fDay = 10;
  A.pollen(0);
  expect(G.inv.pollen).toEqual([{ id: G.seq - 1, name: 'Ochra Kush', gen: 'P', g: male.g, day: G.day }]);
  expect(G.spots[0].plant).toBeNull();
});

// The rows rely on the places prepared below: 0 holds a plant, 1 has pot and soil, 2 has a pot
// without soil.
test.each<[string, () => void]>([
  ['a plant in a full pot', () => A.plant(0, 0)],
  ['a seed that is not there', () => A.plant(1, 999)],
  ['a seed without soil', () => A.plant(2, 0)],
  ['a sprout that is not there', () => A.plantSprout(1, 0)],
  ['a clone that is not there', () => A.plantClone(1, 0)],
  ['water for nobody', () => A.water(1, true)],
  ['a look at nobody', () => A.inspect(1)],
  ['a remedy for nobody', () => A.treat(1, 'neem')],
  ['a remedy that is out', () => A.treat(0, 'bt')],
  ['pollen of a female', () => A.pollen(0)],
  ['bananas of a female', () => A.nana(0)],
  ['a harvest of nobody', () => A.harvest(1, false)],
  ['a batch that is not there', () => A.takeDown(7)],
  ['a jar that is not there', () => A.sellJar(7, 10)],
  ['a pot that is in use', () => A.removePot(0)],
])('nothing happens with %s', (_, action) => {
  put(0, sow());
  soil(1);
  G.spots[2].pot = 'plastic';
  // Compares the whole game as its save text, so a change anywhere in the saved state fails the
  // test.
  const before = toText(G);
  action();
  expect(toText(G)).toBe(before);
  expect(said()).toEqual([]);
});
