// The glossary: all terms, or those of one category that the search finds.
import { esc } from '../../core/ledger';
import { homeButton, told } from './academy-markup';
import { act, choice, heading, note } from './markup';
import type { Akademia } from './types';

/**
 * Filters the terms on each drawing from the search text and the category it is handed, and keeps
 * no state of its own. The heading counts all terms, not those found.
 */
export function glossaryPage({ kat, hasla }: Akademia['slownik'], search: string, category: string) {
  const wanted = search.toLowerCase();
  // Both conditions must hold. An empty search is contained in every text, so then the category
  // alone decides; the search looks in the term and in its explanation, ignoring case.
  const found = hasla.filter(
    (term) =>
      (category === 'all' || term.kat === category) &&
      (term.t.toLowerCase().includes(wanted) || term.d.toLowerCase().includes(wanted)),
  );
  const categories = Object.entries(kat).map(([key, name]) => [key, esc(name)] as const);
  return [
    homeButton(),
    heading('Słownik', `${hasla.length} haseł`),
    `<input class="search" type="search" placeholder="Szukaj hasła…" value="${esc(search)}"${act('lpAkQ')}>`,
    choice('lpAkKat', 'k', [['all', 'Wszystkie'], ...categories], category),
    found.map(({ t, d }) => `<div class="gloss">${told('b', t)} ${told('span', d)}</div>`).join('') ||
      note('Nic nie znaleziono.'),
  ].join('');
}
