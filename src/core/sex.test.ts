/*
 * Checks how sexStep spreads a male's pollen, gathers a female's stress and lets her turn, and how
 * pollinate hands over genes. Chance is taken out by a mocked RNG: a test sets the number with
 * draw, then steps, which allows values just below and just above a threshold. Plants are put into
 * numbered spots after begin has run, and toast is mocked so that its messages can be read.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { begin, put } from './garden.fixture';
import { toast } from './ledger';
import type { Plant } from './plant';
import { flowering, sow } from './plant.fixture';
import { RNG } from './rng';
import { pollinate, sexStep } from './sex';
import { G } from './state';

// Vitest hoists these calls above the imports, so the tested code gets the mocks too; the rest of
// both modules stays real.
vi.mock('./ledger', async (original) => ({ ...(await original<object>()), toast: vi.fn() }));
vi.mock('./rng', async (original) => ({ ...(await original<object>()), RNG: vi.fn() }));
/**
 * Every RNG call returns `v` until the next draw.
 */
const draw = (v: number) => vi.mocked(RNG).mockReset().mockReturnValue(v);

beforeEach(() => {
  vi.clearAllMocks();
  begin();
});

/** Strain 1 flowers for 59 days. */
const bloom = (spot: number, fDay: number, more: Partial<Plant> = {}) =>
  Object.assign(put(spot, sow()), { day: 60, fDay, ...more });

describe('a male', () => {
  test('sheds from flower day 14, in its own place and beyond', () => {
    // The markup in the name shows that the message escapes it while pollenName keeps it raw.
    const male = bloom(0, 13.9, { sex: 'M', sexKnown: true, name: 'Jaś <b>' });
    const near = bloom(1, 10);
    const far = bloom(4, 10);
    // Four reasons to be spared: not in flower, male, too late in flower, and already pollinated,
    // which keeps the first father's name.
    const spared = [
      bloom(2, -1),
      bloom(3, 10, { sex: 'M' }),
      bloom(5, 46),
      bloom(6, 10, { pollinated: true, pollenName: 'Inny' }),
    ];
    draw(0);
    sexStep(0, male, 0.1);
    expect(near.pollinated).toBe(false);

    male.fDay = 14;
    // Escaping for a whole unit of time has a chance of 0.65, so a step of 0.1 hits with about
    // 0.042. This draw lies just below that, but far above the 0.0015 or so for the distant plant.
    draw(1 - 0.65 ** 0.1 - 1e-9);
    sexStep(0, male, 0.1);
    expect(near).toMatchObject({ pollinated: true, pollenName: 'Jaś <b>', pollDay: 10, pollFem: false });
    expect(near.selfPoll).toBe(false);
    expect(near.pollenG).toEqual(male.g);
    // Equal but not the same object: the mother must own her copy.
    expect(near.pollenG).not.toBe(male.g);
    expect(far.pollinated).toBe(false);
    draw(1 - 0.985 ** 0.1 - 1e-9);
    sexStep(0, male, 0.1);
    expect(far.pollinated).toBe(true);
    expect(spared.map((p) => p.pollenName)).toEqual([undefined, undefined, undefined, 'Inny']);
    expect(vi.mocked(toast).mock.calls).toEqual([
      ['⚠️ M1.1: samiec Jaś &lt;b&gt; sypie pyłek! Zbierz go albo usuń roślinę.', false],
    ]);
  });

  test('whose sex nobody knows sheds silently', () => {
    // sexKnown is not set, so the pollen is out but the player gets no message that would give him
    // away.
    const male = bloom(0, 20, { sex: 'M' });
    sexStep(0, male, 0.1);
    expect(male.pollenOut).toBe(true);
    expect(toast).not.toHaveBeenCalled();
  });
});

describe('a female', () => {
  test('gathers stress in flower and may turn', () => {
    const plant = bloom(0, 7, { pestDmg: 0.5, pause: 1.1, hermG: 1.2 });
    plant.env.temp = 31.1;
    plant.env.lock = 0.41;
    draw(1);
    sexStep(0, plant, 0.1);
    // The four strains add up to 1.3, so a step of 0.1 gathers 0.13.
    expect(plant.hermS).toBeCloseTo(0.1 * (0.6 + 0.3 + 0.2 + 0.2));
    plant.hermS = 100;
    // The step adds its 0.13 to the 100 before the chance is worked out, hence 100.13; 1.2 is the
    // plant's hermG.
    const chance = 0.1 * 0.004 * 100.13 * 1.2;
    draw(chance + 1e-6);
    sexStep(0, plant, 0.1);
    expect(plant.herm).toBe(false);
    plant.hermS = 100;
    draw(chance - 1e-6);
    sexStep(0, plant, 0.1);
    expect(plant.herm).toBe(true);
  });

  test.each([
    ['is calm', { fDay: 30 }],
    ['is not in flower for a week yet', { fDay: 6.9, pestDmg: 1 }],
    ['is a dud', { fDay: 30, pestDmg: 1, dud: true }],
  ])('stays one while she %s', (_, more) => {
    // With this much stress and a draw of 0 any roll would turn her, so only the conditions
    // themselves can hold her back.
    const plant = bloom(0, 30, { ...more, hermS: 1000 });
    draw(0);
    sexStep(0, plant, 0.1);
    expect(plant.herm).toBe(false);
  });

  test('that turned pollinates herself, unless her bananas were plucked', () => {
    const cut = G.day + 4;
    const plant = bloom(0, 10, { herm: true, nanaCut: cut });
    draw(0);
    sexStep(0, plant, 0.1);
    G.day = cut - 0.01;
    sexStep(0, plant, 0.1);
    expect(plant.pollinated).toBe(false);
    // The protection ends exactly on this day; a hundredth earlier it still held against a draw of
    // 0.
    G.day = cut;
    draw(0.006);
    sexStep(0, plant, 0.1);
    expect(plant.pollinated).toBe(false);
    draw(0.0059);
    sexStep(0, plant, 0.1);
    expect(plant).toMatchObject({ pollinated: true, pollenName: plant.name, pollFem: true, selfPoll: true });
  });
});

test('broken branches and overripeness are stress, too', () => {
  const plant = put(0, flowering(15));
  plant.branches[1].broken = true;
  plant.fDay = plant.flowerDays() * 1.16;
  draw(1);
  sexStep(0, plant, 0.1);
  expect(plant.hermS).toBeCloseTo(0.1 * (0.2 + 0.5));
});

test('a pollination keeps the genes as they were', () => {
  const [mother, father] = [bloom(0, 12), bloom(1, 20)];
  // Gives the father genes of his own, so that the change below could reach the mother only
  // through what pollinate stored.
  father.g = structuredClone(father.g);
  pollinate(mother, father.g, 'x', false, false);
  father.g.sativa[0] = 9;
  expect(mother.pollenG?.sativa[0]).toBeLessThan(1);
});
