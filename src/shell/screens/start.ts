// The first thing that a new player sees.
import { isSilent } from '../../core/save';
import { langMenuHtml } from '../../lang/i18n';
import { APK_PAGE, IN_APP } from '../config';
import { act, button, note, notice, row } from '../panels/markup';

export const startScreen = () =>
  [
    '<div class="start"><h2>Valtrop 3D</h2>',
    langMenuHtml(),
    isSilent() ? mayHaveGame() : '',
    '<p>Twój coffee shop w dzielnicy: z przodu sala z kasą i gablotą, na zapleczu pokój upraw (3 miejsca po 4 doniczki, namiot dokupisz). Uprawiasz, suszysz, wystawiasz słoiki w gablocie i obsługujesz klientów przy kasie.</p>',
    row(button('Kariera (2 500 zł na start)', act('newGame', { demo: 0, mode: 'kariera' }), 'pri')),
    note('Ogród: bez presji klientów, dowolne tempo czasu. Pokaz wzrostu roślin i tryb do testów.'),
    row(
      button('Ogród: szybki start (rośliny już rosną)', act('newGame', { demo: 1 })),
      button('Ogród: czysta gra', act('newGame', { demo: 0 })),
    ),
    /android/i.test(navigator.userAgent)
      ? appLink('📱 Pobierz Valtrop jako aplikację na Androida', note)
      : '',
    '</div>',
  ].join('');

/** Who begins a new game can't get back to the old one. */
const mayHaveGame = () =>
  notice(
    'warn',
    'Być może masz tu zapisaną grę',
    'Przeglądarka nie podaje teraz zapisów. Gdy to zrobi, zapisana gra ruszy sama. Możesz też wczytać stronę jeszcze raz. Nowa gra zajmie miejsce zapisanej.',
    row('<a class="btn" href="">Wczytaj stronę jeszcze raz</a>'),
  );

/** Nothing inside the app, and nothing while the download page has no address. */
export function appLink(text: string, dress: (link: string) => string, kind = '') {
  if (IN_APP || !APK_PAGE) return '';
  return dress(
    `<a${kind && ` class="${kind}"`} href="${APK_PAGE}" target="_blank" rel="noopener">${text}</a>`,
  );
}
