// What can be done to the plant's shape.
import { esc } from '../../../core/ledger';
import type { Plant } from '../../../core/plant';
import { G } from '../../../core/state';
import { byTouch, view } from '../../view';
import { act, button, heading, note, off, row } from '../markup';
import type { Planted } from '../plantpanel';
import { NONE_LEFT } from './state';

/**
 * These keys are also the names of methods on Plant: train in plantwork calls the one that the row
 * names and expects a success flag with a message. A new technique therefore needs a Plant method
 * of the same name and a row in TRAIN.
 */
type Technique = 'topping' | 'fim' | 'lst' | 'defoliate' | 'lollipop';

/** In the order shown; the key is the plant's operation. */
export const TRAIN: [key: Technique, title: string, text: string, when: string][] = [
  [
    'topping',
    'Topping',
    'Odcięcie wierzchołka łodygi nad 5. węzłem. Dwa pąki pachwinowe pod cięciem przejmują wzrost.',
    'wegetacja, min. 5 węzłów',
  ],
  [
    'fim',
    'FIM',
    'Uszczypnięcie ok. 75% najmłodszego wierzchołka paznokciami. Z resztki merystemu wyrasta 3–5 nowych szczytów, a przerwa we wzroście jest krótsza niż po toppingu.',
    'wegetacja, min. 4 węzły',
  ],
  [
    'lst',
    'LST automatyczne',
    'Przygina i przywiązuje najwyższe pędy naraz (szybka wersja ręcznego LST).',
    'wegetacja i pierwsze 3 tyg. kwitnienia',
  ],
  [
    'defoliate',
    'Defoliacja',
    'Usunięcie ok. 35% największych liści wachlarzowych.',
    'późna wegetacja, 21. dzień kwitnienia',
  ],
  ['lollipop', 'Lollipopping', 'Usunięcie dolnej drobnicy w cieniu.', 'tuż przed i na początku kwitnienia'],
];

/**
 * Cut branches are left out before counting, so a branch removed while tied or broken is not
 * offered for untying or taping. Those two controls appear only when their count is above zero.
 * The technique buttons are always enabled, and the stated timing is only text; the operation
 * itself answers whether it worked.
 */
export function trainingTab({ plant }: Planted): string {
  const shoots = plant.branches.filter(({ cut }) => !cut);
  const broken = shoots.filter((b) => b.broken).length;
  const tied = shoots.filter((b) => b.tied).length;
  return [
    bending(tied),
    broken ? mending(broken) : '',
    tied ? row(button('Odwiąż wszystkie gałęzie', act('untie'))) : '',
    cloning(),
    ...TRAIN.map(([a, title, text, when]) =>
      card(title, button('Wykonaj', act('train', { a })), text, `Kiedy: ${when}`),
    ),
    heading('Historia zabiegów'),
    note(history(plant)),
  ].join('');
}

/**
 * An empty means leaves out the ochre paragraph. The kind is glued straight onto the class name,
 * so it must bring its own leading space, as ' on' does.
 */
const card = (title: string, does: string, text: string, means = '', kind = '') =>
  `<div class="card${kind}"><h3>${title} ${does}</h3><p>${text}</p>${means && `<p class="ochre">${means}</p>`}</div>`;

function bending(tied: number) {
  const { items, gadgets } = G.inv;
  // Starting and stopping send the same action, so the label and the highlight must follow
  // view.bendMode, the flag that the quick bar reads too.
  const on = view.bendMode;
  return card(
    '✋ Ręczne LST',
    on ? button('Zakończ', act('bend'), 'pri') : button('Zacznij', act('bend')),
    byTouch()
      ? 'Złap gałąź palcem i przeciągnij w bok. Po puszczeniu gałąź zostaje przywiązana (haczyki, spinacze albo drut z magazynu). Stare, zdrewniałe pędy pękają przy zbyt mocnym zgięciu.'
      : 'Złap gałąź myszką i przeciągnij w bok. Po puszczeniu gałąź zostaje przywiązana (haczyki, spinacze albo drut z magazynu). Stare, zdrewniałe pędy pękają przy zbyt mocnym zgięciu.',
    `Przywiązane: ${tied} · drut ${items.wire ?? 0} · spinacze ${items.clip ?? 0} · haczyki ${gadgets.hooks > 0 ? 'tak' : 'nie'}`,
    on ? ' on' : '',
  );
}

/**
 * One piece of tape serves one branch. With three broken branches and two pieces, mendBranches can
 * mend two at most, and the card stays with what is left.
 */
function mending(broken: number) {
  const tape = G.inv.items.tape ?? 0;
  return card(
    `Złamane gałęzie: ${broken}`,
    button(`Zaklej taśmą (${tape})`, act('tape') + off(tape <= 0, NONE_LEFT), 'pri'),
    'Złamana gałąź nie rośnie i daje mniej kwiatów, dopóki jej nie zaklejasz.',
  );
}

function cloning() {
  const { gadgets, items, clones } = G.inv;
  // A clone is ready as soon as its ready day is reached: on day 15, clones due on days 12 and 15
  // count as ready and one due on day 20 is still rooting. The limit of 6 in the text is not
  // enforced here.
  const rooting = clones.filter(({ ready }) => ready > G.day).length;
  return card(
    '🌱 Sadzonka (klon)',
    button('Zetnij', act('clone')),
    'Ucina dolny pęd, moczy w żelu i wkłada do inkubatora. Po ok. 10 dniach klon ma korzenie i identyczne geny jak ta roślina.',
    `Inkubator ${gadgets.incub > 0 ? 'jest' : 'brak'} · żel ${items.gel ?? 0} · w inkubatorze ${rooting}/6 · gotowe ${clones.length - rooting}`,
  );
}

/**
 * An untreated plant joins to an empty string, which falls through to the text saying there were
 * no treatments.
 */
const history = ({ trained }: Plant) =>
  trained.map(([name, day]) => `${esc(name)} (dzień ${esc(day)})`).join(' · ') || 'Brak zabiegów.';
