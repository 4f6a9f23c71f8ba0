// The first page of the knowledge base: all articles as cards, and the way to the glossary.
import { picture, told } from './academy-markup';
import { act, heading, note } from './markup';
import type { Akademia, AkademiaArticle } from './types';

/**
 * Sorts the articles onto three shelves by their section and draws each as a button that carries
 * the article's id. The click goes to `lpAk`, which stores that id as the open page. The glossary
 * button uses the same action with the reserved key "slownik", which is tested before the articles
 * are searched, so no article may have that id.
 */
export function homePage({ arts, slownik }: Akademia) {
  const section = (key: string) => arts.filter(({ dzial }) => dzial === key);
  // Anything outside the two named sections lands here, so an article with a new section still
  // shows up.
  const others = arts.filter(({ dzial }) => dzial !== 'encyklopedia' && dzial !== 'treningi');
  return [
    note('Baza wiedzy z poprzedniej wersji Valtropa: poradniki krok po kroku, encyklopedia i słownik.'),
    shelf('Pierwsze kroki', others),
    shelf('Encyklopedia', section('encyklopedia')),
    shelf('Treningi', section('treningi')),
    heading('Słownik'),
    `<button type="button" class="akc wide"${act('lpAk', { k: 'slownik' })}><b>📖 Słownik uprawy</b><small>${slownik.hasla.length} haseł od „korzenia” po „trichomy”, prostym językiem.</small></button>`,
  ].join('');
}

const shelf = (title: string, arts: AkademiaArticle[]) =>
  arts.length ? `${heading(title)}<div class="akgrid">${arts.map(card).join('')}</div>` : '';

/**
 * The cover is preferred, then the first picture of the steps; with neither, the card has no
 * image.
 */
const card = ({ id, ikona, tytul, jednym_zdaniem, obrazki, obrazki_dodatkowe }: AkademiaArticle) =>
  `<button type="button" class="akc"${act('lpAk', { k: id })}>${picture(obrazki_dodatkowe?.okladka ?? obrazki?.[0])}${told('b', `${ikona} ${tytul}`)}${told('small', jednym_zdaniem)}</button>`;
