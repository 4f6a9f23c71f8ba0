/*
 * Builds the training tab as HTML text: a block for each treatment in `TRAIN`, a note on how
 * flowering begins, and the treatments done so far. Nothing is carried out here; a button only
 * bears its treatment's key in `data-train`, for whoever handles the click. Without a living plant
 * at least 3 days old, one sentence takes the place of it all.
 */
import { esc } from './markup';
import { alive, type Plant } from './plant';

interface Treatment {
  /**
   * Goes into the button as it is, so whoever reads `data-train` depends on these exact words.
   */
  key: 'topping' | 'lst' | 'defoliate' | 'lollipop';
  title: string;
  desc: string;
  when: string;
}

export const TRAIN: readonly Treatment[] = [
  {
    key: 'topping',
    title: 'Topping',
    desc: 'Odcięcie wierzchołka łodygi nad 5. węzłem. Dwa pąki pachwinowe pod cięciem przejmują wzrost: zamiast jednego szczytu są dwa.',
    when: 'wegetacja, min. 5 węzłów',
  },
  {
    key: 'lst',
    title: 'LST',
    desc: 'Przygięcie i przywiązanie łodygi poziomo. Auksyna z wierzchołka słabnie, boczne pędy rosną w górę i tworzą płaski łan pod lampą.',
    when: 'wegetacja i pierwsze 3 tyg. kwitnienia',
  },
  {
    key: 'defoliate',
    title: 'Defoliacja',
    desc: 'Usunięcie ok. 35% największych liści wachlarzowych. Światło trafia do niższych miejsc kwitnienia, ale roślina traci część fotosyntezy.',
    when: 'późna wegetacja, 21. dzień kwitnienia',
  },
  {
    key: 'lollipop',
    title: 'Lollipopping',
    desc: 'Usunięcie dolnej drobnicy w cieniu. Energia idzie do szczytów zamiast w małe „popcornowe” pąki.',
    when: 'tuż przed i na początku kwitnienia',
  },
];

export function trainingTab(plant: Plant | null): string {
  if (!alive(plant) || plant.day < 3) return '<p>Trening jest dostępny, gdy roślina wyjdzie z ziemi.</p>';
  const blocks = TRAIN.map(
    ({ key, title, desc, when }) => `<section class="block">
<header><b>${title}</b><button type="button" class="btn" data-train="${key}">Wykonaj</button></header>
<p>${desc}</p>
<p class="when">Kiedy: ${when}</p>
</section>`,
  );
  const flowering = plant.auto
    ? 'Odmiana auto kwitnie sama, niezależnie od długości dnia.'
    : 'Kwitnienie zaczyna się po ok. 8 dniach długiej nocy (12/12), gdy roślina skończy 21 dni. Przełącz w panelu Środowisko.';
  // The names come from the plant's record and are escaped, unlike the constants of `TRAIN`. An
  // empty list joins to an empty string, which brings up the fallback text below.
  const history = plant.trained.map(([name, day]) => `${esc(name)} (dzień ${day})`).join(' · ');
  return `${blocks.join('')}
<section class="block"><header><b>Fotoperiod</b></header><p>${flowering}</p></section>
<h3>Historia zabiegów</h3>
<p class="note">${history || 'Brak zabiegów.'}</p>`;
}
