/*
 * Brings plants into one state after another and compares the lines that `diagnose` gives with the
 * exact Polish texts. Most states are grown through the fixture, so they also depend on the growth
 * model; flags that are awkward to grow are set by hand. Later tests check the order of several
 * lines, the silence about a male of unknown sex, and how `sevOf` reduces the list to one state.
 */
import { expect, test } from 'vitest';
import type { Plant, PlantEnv } from '../plant';
import { flowering, grow, sow } from '../plant.fixture';
import { type HealthLine, sevOf } from './diagnosis';

/**
 * Changes the plant in place and returns the same object, so changes made to one plant in several
 * calls add up.
 */
const kept = (p: Plant, change: Partial<Plant>) => Object.assign(p, change);
/**
 * Thirty days in the fixture's conditions come first, so the plant is past the limits of day 10
 * for weak light and day 21 for long nights when `env` changes.
 */
const young = (env: Partial<PlantEnv>, days = 1) => grow(grow(sow(1), 30), days, env);

function waterlogged(): Plant {
  const p = grow(sow(1), 30);
  // Watering before each short step keeps the substrate full; 3.5 leaves a margin over the limit
  // of 3 days in `diagnose`.
  while (p.wet < 3.5) {
    p.doWater();
    p.step(0.1);
  }
  return p;
}

function topped(): Plant {
  const p = grow(sow(2), 50);
  p.topping();
  return grow(p, 0.6);
}

/**
 * Each row holds the expected line and a function that builds its plant, so a plant is grown only
 * inside its own test. The conditions must trigger that one line and no other, which is why many
 * values lie just past a limit, such as 31 °C against 30. The harvested plant is kept at 40 °C to
 * show that the heat goes unmentioned. With `germ` at 5.5 and one day grown, 4.5 days remain and
 * the text says 5.
 */
const LIFE: [...HealthLine, () => Plant][] = [
  [
    'info',
    'Zebrana',
    'Doniczka czeka na nowe nasiono.',
    () => kept(young({ temp: 40 }), { harvested: true }),
  ],
  [
    'crit',
    'Nasiono nie wykiełkowało',
    'Minęło kilka dni i nic nie wyszło z ziemi. Usuń je i posadź nowe (w Kiełkowniku sprawdzisz nasiona przed sadzeniem).',
    () => grow(kept(sow(), { dud: true }), 8),
  ],
  [
    'info',
    'Kiełkowanie',
    'Korzeń zarodkowy schodzi w dół, liścienie wyjdą za ok. 5 d.',
    () => grow(kept(sow(), { germ: 5.5 }), 1),
  ],
  ['crit', 'Przesuszenie', 'Liście opadają, wzrost stoi. Podlej.', () => young({ auto: false, dry: 9 }, 5)],
  ['warn', 'Przelanie', 'Korzenie bez tlenu, liście ciężko zwisają. Odczekaj z podlewaniem.', waterlogged],
  [
    'info',
    'Płukanie przed zbiorem',
    'Roślina zużywa zapasy azotu, żółknięcie liści jest teraz naturalne.',
    () => grow(flowering(35), 14, { ec: 0.3 }),
  ],
  [
    'warn',
    'Niedobór azotu',
    'Dolne liście żółkną, bo azot przenosi się do młodych. Zwiększ EC.',
    () => young({ ec: 0.3 }, 15),
  ],
  ['warn', 'Przenawożenie', 'Brązowe, przypalone końcówki listków. Obniż EC.', () => young({ ec: 3 })],
  ['warn', 'Za gorąco', 'Liście zwijają się w „taco”.', () => young({ temp: 31 })],
  ['warn', 'Za zimno', 'Metabolizm zwalnia.', () => young({ temp: 16 })],
  [
    'warn',
    'Za dużo światła',
    'Bez dodatku CO₂ szczyty bieleją i zwijają liście.',
    () => young({ ppfd: 1100 }),
  ],
  ['warn', 'Za mało światła', 'Roślina się wyciąga, międzywęźla są długie.', () => young({ ppfd: 200 })],
  ['warn', 'VPD za niskie', 'Słaba transpiracja.', () => young({ rh: 90 })],
  ['warn', 'VPD za niskie', 'Ryzyko szarej pleśni w szczytach.', () => grow(flowering(35), 1, { rh: 90 })],
  ['warn', 'VPD za wysokie', 'Aparaty szparkowe się zamykają.', () => young({ rh: 30 })],
  [
    'warn',
    'Blokada składników (pH)',
    'pH podłoża 7.4 jest poza zakresem 6,0–6,8, więc korzenie słabo pobierają nawóz. Ustaw pH wody w sterowniku strefy.',
    () => young({ ph: 7.4, lock: 0.61 }),
  ],
  ['info', 'Regeneracja po zabiegu', 'Jeszcze 1.4 d spowolnienia.', topped],
  [
    'info',
    'Przełączanie na kwitnienie',
    'Roślina jest jeszcze w fazie młodocianej (do 21. dnia).',
    () => grow(sow(1), 15, { photo: 12, ec: 0.6 }),
  ],
  ['info', 'Przełączanie na kwitnienie', 'Długa noc: 4.0 z 8 dni.', () => young({ photo: 12 }, 4)],
  [
    'warn',
    'Samiec',
    'Zamiast kwiatów rosną woreczki pyłkowe. Usuń go albo zbierz pyłek do krzyżówek.',
    () => kept(flowering(13), { sex: 'M', sexKnown: true }),
  ],
  [
    'warn',
    'Samiec',
    'Woreczki pyłkowe pękają. Zbierz pyłek albo usuń roślinę, zanim zapyli samice.',
    () => kept(flowering(15), { sex: 'M', sexKnown: true }),
  ],
  [
    'warn',
    'Hermafrodyta',
    'Między kwiatami wyrosły banany (pręciki). Roślina może zapylić siebie i sąsiadów.',
    () => kept(flowering(15), { herm: true, hermKnown: true }),
  ],
  [
    'info',
    'Zapylona',
    'Kwiaty zawiązują nasiona. Dojrzeją po ok. 5 tygodniach od zapylenia.',
    () => kept(flowering(15), { pollinated: true }),
  ],
  [
    'good',
    'Gotowa do zbioru',
    'Większość trichomów jest mleczna, pojawia się bursztyn.',
    () => grow(flowering(49), 6, { ec: 0.9 }),
  ],
  [
    'warn',
    'Przejrzała',
    'Dużo bursztynu, THC rozkłada się do CBN.',
    () => grow(flowering(49), 28, { ec: 0.6 }),
  ],
  ['good', 'Wszystko w normie', 'Roślina rośnie zdrowo.', () => young({})],
];

test.each(LIFE)('%s: %s, %s', (level, title, text, plant) => {
  // Comparing the whole list also proves that no second line slipped in.
  expect(plant().diagnose()).toEqual([[level, title, text]]);
});

test('several troubles stand in a fixed order', () => {
  const p = kept(flowering(15), { water: 0.1, pause: 0.5, pollinated: true, herm: true, hermKnown: true });
  // No step follows, so `f` keeps the values of the last one: the lines for heat and light read
  // `env` directly, while the VPD line does not react to the new temperature.
  Object.assign(p.env, { temp: 31, ppfd: 1100 });
  expect(p.diagnose().map(([, title]) => title)).toEqual([
    'Przesuszenie',
    'Za gorąco',
    'Za dużo światła',
    'Regeneracja po zabiegu',
    'Hermafrodyta',
    'Zapylona',
  ]);
});

test('a male is never ready, and hides until its sex is known', () => {
  // Grown like the plant of the ready row, but `sexKnown` stays unset, so neither the ready line
  // nor the male line appears and the fallback is left.
  const p = kept(grow(flowering(49), 6, { ec: 0.9 }), { sex: 'M' });
  expect(p.diagnose().map(([, title]) => title)).toEqual(['Wszystko w normie']);
});

test('the dot shows the worst of it', () => {
  const ripe = grow(flowering(49), 6, { ec: 0.9 });
  expect(sevOf(null)).toBe('none');
  expect(sevOf(young({}))).toBe('');
  expect(sevOf(ripe)).toBe('ready');
  expect(sevOf(kept(ripe, { pause: 1 }))).toBe('ready');
  // The same plant gets worse from here on: the heat outranks its ready line, and the dryness set
  // below outranks the heat, which is still there.
  ripe.env.temp = 31;
  expect(sevOf(ripe)).toBe('warn');
  expect(sevOf(kept(ripe, { water: 0.1 }))).toBe('crit');
});
