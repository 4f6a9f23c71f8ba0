/*
 * Checks the watering code against its shared state `G`: the pH of the water, the use of nutrients
 * from the storage, the feed and pH left in the pot, and the warnings. Before each test the hook
 * clears the recorded toasts, calls `begin()` and puts a newly sown plant in place 0. Tests then
 * change that state and water through `waterPH`, `irrigate` or the plant's own `step`.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { begin, put } from './garden.fixture';
import { toast } from './ledger';
import type { Plant } from './plant';
import { sow } from './plant.fixture';
import { G } from './state';
import { irrigate, mixEC, waterPH } from './watering';

// Only `toast` is replaced; the rest of the ledger stays real.
vi.mock('./ledger', async (original) => ({ ...(await original<object>()), toast: vi.fn() }));
const warnings = () =>
  vi
    .mocked(toast)
    .mock.calls.filter(([, ok]) => ok === false)
    .map(([text]) => text);

let plant: Plant;
beforeEach(() => {
  vi.clearAllMocks();
  begin();
  plant = put(0, sow());
  // Past the 21 days of the half dose, so tests get full doses unless they set another day.
  plant.day = 40;
  plant.water = 0.5;
});
const zone = () => G.zones[1];

describe('pH of the water', () => {
  test('falls with the feed and is dosed down from the storage', () => {
    zone().phOn = false;
    expect(waterPH(0, 1, 0.3)).toBe(7.4);
    // 7.4 - 0.18 * (1.5 - 0.3) = 7.184.
    expect(waterPH(0, 1, 1.5)).toBeCloseTo(7.184);
    expect(G.inv.nut.phdown).toBe(250);
    zone().phOn = true;
    expect(waterPH(0, 10, 0.3)).toBe(6.3);
    expect(G.inv.nut.phdown).toBeCloseTo(250 - 1.1 * 0.3 * 10);
  });

  test('stays alkaline without pH Down, and the game says so once', () => {
    G.inv.nut.phdown = 0.01;
    expect(waterPH(0, 10, 0.3)).toBe(7.4);
    G.inv.nut.phdown = 100;
    expect(waterPH(0, 10, 0.3)).toBe(6.3);
    G.inv.nut.phdown = 0;
    expect(waterPH(0, 10, 0.3)).toBe(7.4);
    expect(warnings()).toEqual([
      'Skończył się pH Down. Woda ma pH kranówki (ok. 7,4). Zamów nowy w laptopie.',
    ]);
  });

  test('moves the pot a little, more with more water', () => {
    zone().phOn = false;
    irrigate(0, false);
    // Half a pot gained moves the pH by a tenth of the way to 7.4. The next watering finds the pot
    // full, so the smallest share, 0.03, applies: 6.59 + 0.81 * 0.03 = 6.61.
    expect(G.spots[0].ph).toBe(6.59);
    irrigate(0, false);
    expect(G.spots[0].ph).toBe(6.61);
  });
});

describe('nutrients', () => {
  /** 11 litres, half dry. */
  const LITRES = 11 * 0.5 * 0.45;

  test('go in by the phase of the plant', () => {
    irrigate(0, true);
    expect(G.spots[0].feed).toEqual({ ec: 1.45, pk: 0, cm: 0.5 });
    expect(G.inv.nut.grow).toBeCloseTo(500 - 2 * LITRES);
    expect(G.inv.nut.bloom).toBe(500);
    plant.fDay = 3;
    irrigate(0, true);
    expect(G.spots[0].feed).toEqual({ ec: 1.5, pk: 1, cm: 0.5 });
  });

  test('are halved for a plant younger than 21 days', () => {
    plant.day = 17;
    irrigate(0, true);
    // 0.3 + 1 * 0.5 + 0.25 * 0.3 = 0.875, rounded.
    expect(G.spots[0].feed.ec).toBe(0.88);
    expect(G.inv.nut.grow).toBeCloseTo(500 - LITRES);
  });

  test('are left out when the storage cannot cover them in full; the pot warns once', () => {
    G.inv.nut.grow = 2 * LITRES - 0.01;
    irrigate(0, true);
    expect(G.inv.nut.grow).toBe(2 * LITRES - 0.01);
    expect(G.spots[0].feed).toEqual({ ec: 0.45, pk: 0, cm: 0.5 });
    // Dry again, or the second watering would need so little that the storage could cover it.
    plant.water = 0.5;
    irrigate(0, true);
    expect(warnings()).toEqual(['Brakuje nawozu w magazynie (M1.1). Roślina dostała uboższą mieszankę.']);
  });

  test.each([
    { doser: false, ec: 0.3, byHand: 1.45 },
    { doser: true, ec: 1.45, byHand: 0.3 },
  ])('come with the drip only from a doser ($doser)', ({ doser, ec, byHand }) => {
    zone().gad = { drip: true, doser };
    // Differs from both expected strengths, so a feed left unchanged would fail the test.
    G.spots[0].feed = { ec: 2, pk: 1, cm: 1 };
    plant.env.auto = true;
    plant.water = 0.3;
    plant.step(0.1);
    expect(plant.water).toBe(0.8);
    expect(G.spots[0].feed.ec).toBe(ec);
    // Whoever waters by hand decides for himself.
    irrigate(0, !doser);
    expect(G.spots[0].feed.ec).toBe(byHand);
  });

  test('each add their strength to plain water', () => {
    expect(mixEC({ grow: 1, bloom: 1, calmag: 1, pk: 1 })).toBeCloseTo(0.3 + 0.5 + 0.45 + 0.3 + 0.5);
  });
});
