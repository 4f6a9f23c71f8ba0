// The game menu: saving, new games, settings.
import { fmtB } from '../../core/ledger';
import { G } from '../../core/state';
import { clockTime, isKar, KAR } from '../../core/time';
import { langMenuHtml } from '../../lang/i18n';
import { act, button, choice, heading, note, row, titleRow } from '../panels/markup';
import { parts } from '../parts';
import { quality } from '../picture/quality';
import { view } from '../view';
import { appLink } from './start';

const SEASONS = [
  ['auto', 'Według kalendarza'],
  ['wiosna', '🌱 Wiosna'],
  ['lato', '☀️ Lato'],
  ['jesien', '🍂 Jesień'],
  ['zima', '❄️ Zima'],
];
const QUALITIES = [
  ['auto', 'Automatycznie'],
  ['high', 'Wysoka (PC)'],
  ['low', 'Lekka (telefon)'],
];
const CHEATS = [1000, 10_000, 100_000];

export const menuScreen = () =>
  [
    titleRow('Gra'),
    isKar() ? sleep() : career(),
    row(
      button('Zapisz teraz', act('save')),
      newGame('Nowa Kariera', { demo: 0, mode: 'kariera' }),
      newGame('Nowa gra', { demo: 0 }, 'danger'),
      newGame('Nowa gra: szybki start', { demo: 1 }),
    ),
    heading('Testy (cheaty)'),
    row(
      ...CHEATS.map((v) => button(`+${fmtB(v)}`, act('cheat', { v }))),
      button('+ słoik 50 g', act('cheat', { v: 'jar' })),
    ),
    note('Skrót: F9 dodaje 10 000 zł. Tylko do testów, wpis „Test” w Finansach.'),
    parts.touch.menuHtml(),
    appLink('📱 Gra na Androida (APK)', row, 'btn'),
    heading('Język / Language / Sprache'),
    langMenuHtml(),
    heading('Pora roku'),
    choices(SEASONS, 'season', 's', G.seasonLock ?? (isKar() ? 'auto' : 'lato')),
    note(
      'Rok w grze ma 12 dni: 1 dzień to 1 miesiąc, gra zaczyna się 1 marca. Zimą krótki dzień i śnieg, jesienią kolorowe liście. Wybór stałej pory zatrzymuje kalendarz pogody (kaktusy dalej liczą swój).',
    ),
    heading('Jakość grafiki'),
    choices(QUALITIES, 'quality', 'q', quality.choice),
    note(
      'Sterowanie: lewy przycisk obraca, prawy przesuwa, kółko przybliża. W, A, S, D albo strzałki przesuwają widok, Q i E obracają, Shift przyspiesza. Tab albo [ i ] przełączają rośliny. Podwójne kliknięcie podłogi przenosi tam kamerę.',
      'mouse',
    ),
    note(
      isKar()
        ? 'Gra zapisuje się sama co 30 s w tej przeglądarce.'
        : 'Gra zapisuje się sama co 30 s w tej przeglądarce. Gdy gra jest zamknięta, czas płynie w tempie rzeczywistym (do 30 dni).',
    ),
  ].join('');

const newGame = (text: string, choice: { demo: number; mode?: string }, look?: string) =>
  view.sure === choice.demo + (choice.mode ?? '')
    ? button('Na pewno? Obecna gra zniknie.', act('newGame', choice), 'danger')
    : button(text, act('newGame', choice), look);

const choices = (table: string[][], name: string, data: string, now: string) =>
  choice(
    table.map(([key, text]) => [text, act(name, { [data]: key }), key === now]),
    'wrap',
  );

const sleep = () =>
  row(
    button(
      `🛏 Przespij noc (od ${clockTime(KAR.close)} do ${clockTime(KAR.wake)}, lokal zamknięty)`,
      act('sleep'),
    ),
  );

const career = () =>
  row(button('🏪 Graj ten zapis jako Kariera', act('toKar'), 'pri')) +
  note(
    'Ten zapis jest w trybie Ogród (dowolne tempo czasu). W Karierze czas idzie najwyżej ×3, o północy staje, dopóki nie zamkniesz lokalu, a czynsz liczy się codziennie. Rośliny, pieniądze i lokal zostają.',
  );
