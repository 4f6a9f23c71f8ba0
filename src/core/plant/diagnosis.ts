// How a plant is doing, as a list of lines for the player.
import type { Plant } from '../plant';

/**
 * `sevOf` gives no colour to 'info', so such a line alone leaves the dot healthy.
 */
export type HealthLevel = 'crit' | 'warn' | 'info' | 'good';
export type HealthLine = [level: HealthLevel, title: string, text: string];

/**
 * Three early returns cover a harvested pot, a dead seed and a seed still in the soil. After them
 * each check adds its own line independently, so the order of the checks is the order on screen
 * and not a ranking by severity. The plant is only read.
 */
export function diagnose(p: Plant): HealthLine[] {
  if (p.harvested) return [['info', 'Zebrana', 'Doniczka czeka na nowe nasiono.']];
  // Before `germ` a dud falls through to the ordinary germination line, so the player cannot tell
  // it apart yet.
  if (p.dud && p.day >= p.germ) {
    return [
      [
        'crit',
        'Nasiono nie wykiełkowało',
        'Minęło kilka dni i nic nie wyszło z ziemi. Usuń je i posadź nowe (w Kiełkowniku sprawdzisz nasiona przed sadzeniem).',
      ],
    ];
  }
  if (p.day < p.germ) {
    const days = Math.ceil(p.germ - p.day);
    return [['info', 'Kiełkowanie', `Korzeń zarodkowy schodzi w dół, liścienie wyjdą za ok. ${days} d.`]];
  }

  const lines: HealthLine[] = [];
  const say = (level: HealthLevel, title: string, text: string) => lines.push([level, title, text]);
  // `f` describes the last step, while `env` is read as it stands now. A change of `env` shows at
  // once in the checks that use it, but reaches `f` only with the next step.
  const { f, env, R } = p;
  const male = p.sex === 'M';

  if (p.water < 0.22) say('crit', 'Przesuszenie', 'Liście opadają, wzrost stoi. Podlej.');
  if (p.wet > 3) {
    say('warn', 'Przelanie', 'Korzenie bez tlenu, liście ciężko zwisają. Odczekaj z podlewaniem.');
  }
  if (f.def > 0.15) {
    // Late in flower a weak feed makes the yellowing expected. At the same ripeness with an EC of
    // 0.9 or more it is still reported as a deficiency.
    if (R > 0.8 && env.ec < 0.9) {
      const text = 'Roślina zużywa zapasy azotu, żółknięcie liści jest teraz naturalne.';
      say('info', 'Płukanie przed zbiorem', text);
    } else {
      say('warn', 'Niedobór azotu', 'Dolne liście żółkną, bo azot przenosi się do młodych. Zwiększ EC.');
    }
  }
  if (f.tox > 0.15) say('warn', 'Przenawożenie', 'Brązowe, przypalone końcówki listków. Obniż EC.');
  if (env.temp > 30) say('warn', 'Za gorąco', 'Liście zwijają się w „taco”.');
  if (env.temp < 17) say('warn', 'Za zimno', 'Metabolizm zwalnia.');
  if (env.ppfd > 1050) {
    say('warn', 'Za dużo światła', 'Bez dodatku CO₂ szczyty bieleją i zwijają liście.');
  }
  // Up to day 10 a seedling in weak light gets no warning.
  if (env.ppfd < 300 && p.day > 10) {
    say('warn', 'Za mało światła', 'Roślina się wyciąga, międzywęźla są długie.');
  }
  if (f.vpd < 0.45) {
    say('warn', 'VPD za niskie', R > 0.5 ? 'Ryzyko szarej pleśni w szczytach.' : 'Słaba transpiracja.');
  }
  if (f.vpd > 1.8) say('warn', 'VPD za wysokie', 'Aparaty szparkowe się zamykają.');
  if ((env.lock ?? 0) > 0.15) {
    const ph = (env.ph ?? 6.4).toFixed(1);
    say(
      'warn',
      'Blokada składników (pH)',
      `pH podłoża ${ph} jest poza zakresem 6,0–6,8, więc korzenie słabo pobierają nawóz. Ustaw pH wody w sterowniku strefy.`,
    );
  }
  if (p.pause > 0) say('info', 'Regeneracja po zabiegu', `Jeszcze ${p.pause.toFixed(1)} d spowolnienia.`);
  // Plants that flower by age never wait for long nights, so they are left out.
  if (!p.auto && p.fDay < 0 && env.photo <= 12.5) {
    const text =
      p.day < 21
        ? 'Roślina jest jeszcze w fazie młodocianej (do 21. dnia).'
        : `Długa noc: ${p.photoDays.toFixed(1)} z 8 dni.`;
    say('info', 'Przełączanie na kwitnienie', text);
  }
  if (male && p.sexKnown) {
    const text =
      p.fDay >= 14
        ? 'Woreczki pyłkowe pękają. Zbierz pyłek albo usuń roślinę, zanim zapyli samice.'
        : 'Zamiast kwiatów rosną woreczki pyłkowe. Usuń go albo zbierz pyłek do krzyżówek.';
    say('warn', 'Samiec', text);
  }
  if (p.herm && p.hermKnown) {
    const text = 'Między kwiatami wyrosły banany (pręciki). Roślina może zapylić siebie i sąsiadów.';
    say('warn', 'Hermafrodyta', text);
  }
  if (p.pollinated && p.fDay >= 0) {
    say('info', 'Zapylona', 'Kwiaty zawiązują nasiona. Dojrzeją po ok. 5 tygodniach od zapylenia.');
  }
  // The two ranges meet at 1.25, so a plant is never both ready and overripe. For a plant that
  // flowers by age, with 52 flower days, ready starts at 46.8 days in flower and overripe at 65.
  if (!male && R >= 0.9 && R < 1.25) {
    say('good', 'Gotowa do zbioru', 'Większość trichomów jest mleczna, pojawia się bursztyn.');
  }
  if (!male && R >= 1.25) say('warn', 'Przejrzała', 'Dużo bursztynu, THC rozkłada się do CBN.');
  // Any earlier line, even an 'info' one, suppresses this.
  if (!lines.length) say('good', 'Wszystko w normie', 'Roślina rośnie zdrowo.');
  return lines;
}

/** The worst state of a plant, for coloured dots: '' is healthy, 'none' is no plant. */
export function sevOf(
  plant: { diagnose(): HealthLine[] } | null | undefined,
): 'none' | 'crit' | 'warn' | 'ready' | '' {
  if (!plant) return 'none';
  const lines = plant.diagnose();
  if (lines.some(([level]) => level === 'crit')) return 'crit';
  if (lines.some(([level]) => level === 'warn')) return 'warn';
  // The fallback line is 'good' as well, so the title decides. Rewording 'Gotowa do zbioru' in
  // `diagnose` would switch this state off.
  return lines.some(([level, title]) => level === 'good' && title.startsWith('Gotowa')) ? 'ready' : '';
}
