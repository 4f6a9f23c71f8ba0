/*
 * Checks the markup of the tabs and the timeline as strings, with no document needed. The sample
 * plants are grown once and shared by the tests, so these only read them; a test that sets fields
 * makes a plant of its own. Expected texts rely on the ages and treatments given in the samples.
 */
import { expect, test } from 'vitest';
import { CATALOG } from '../core/genetics';
import { geneticsTab } from './geneticstab';
import { Plant, sim } from './plant';
import { samplePlants } from './sampleplants';
import { harvestDialog, stateTab, thcOf } from './statetab';
import { timeline } from './timebar';
import { trainingTab } from './trainingtab';

/**
 * Indexed like the pots, with null for the empty fourth one.
 */
const plants = [...samplePlants(), null];
const [ochra, haze, zorza] = plants;

test('the harvest is judged by ripeness and amber heads', () => {
  const plant = new Plant(CATALOG[2]);
  sim(plant, 4);
  const full = 10 + 16 * 0.83;
  // The factors follow thcOf: 0.675 is 0.35 + 0.65 × 0.45 / 0.9, 0.96 is 1 - 0.4 × 0.1, and 0.8 ×
  // 0.85 joins half amber with the late loss.
  const cases: [R: number, amber: number, thc: number, verdict: string][] = [
    [0.45, 0, full * 0.675, 'Zebrano za wcześnie'],
    [0.95, 0.1, full * 0.96, 'Dobry moment zbioru.'],
    [1.3, 0.5, full * 0.8 * 0.85, 'Zebrano późno'],
  ];
  for (const [R, amber, thc, verdict] of cases) {
    // R is not set itself: it follows from the days in flower as a share of flowerDays().
    plant.fDay = R * plant.flowerDays();
    plant.trich.amber = amber;
    expect(thcOf(plant)).toBeCloseTo(thc, 6);
    expect(harvestDialog(plant)).toContain(verdict);
  }
});

test('only a plant in flower can be harvested', () => {
  expect(stateTab(haze)).not.toContain('harvestBtn');
  // The exact class also shows that the button is not highlighted yet, so R is below 0.9.
  expect(stateTab(zorza)).toContain('class="btn wide" id="harvestBtn"');
  expect(stateTab(null)).toContain('Doniczka jest pusta.');
});

test('pollen comes from plants that have flowered for two weeks, the mother too', () => {
  const markup = geneticsTab(plants, 2, []);
  // The second pot is missing because its plant is not fertile. The selected pot is offered too,
  // marked as selfing.
  expect(markup.match(/<option.*?<\/option>/g)).toEqual([
    '<option value="0">1 · Ochra Kush</option>',
    '<option value="2">3 · Fioletowa Zorza (samozapylenie S1)</option>',
  ]);
  expect(markup).toContain('Aa · nosiciel auto');
  expect(geneticsTab(plants, 1, [])).toContain('Wybierz doniczkę z rośliną kwitnącą');
  expect(geneticsTab(plants, 3, []).match(/Posadź/g)).toHaveLength(4);
});

test('training waits for the seedling and keeps a history', () => {
  expect(trainingTab(new Plant(CATALOG[0]))).toBe(
    '<p>Trening jest dostępny, gdy roślina wyjdzie z ziemi.</p>',
  );
  expect(trainingTab(ochra)).toContain('LST (dzień 24)');
  expect(trainingTab(haze)).toContain('Brak zabiegów.');
});

test('the timeline expects flowering in two weeks and ends after the harvest', () => {
  if (!haze) throw new Error('no plant');
  // The plant is 38 days old, so flowering is expected on day 52, and ten days follow its end. If
  // flowerDays() were 60, the span would be 122 and day 52 would lie at 42.62%.
  const span = 52 + haze.flowerDays() + 10;
  const at = (day: number) => `${((100 * day) / span).toFixed(2)}%`;
  expect(timeline(haze)).toContain(`left:${at(52)};width:calc(${at(0.85 * haze.flowerDays())} - 0px)`);
  expect(timeline(haze)).toContain(`<b style="left:${at(38)}">`);
});
