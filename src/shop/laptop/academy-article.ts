// An article of the knowledge base. What its record lacks is left out.
import { esc } from '../../core/ledger';
import { homeButton, picture, told } from './academy-markup';
import { heading } from './markup';
import type { AkademiaArticle, AkademiaProblem, AkademiaStep, LaptopContext } from './types';

/**
 * Turns one record of the knowledge base into an HTML string. The page is a list of sections in
 * fixed order joined without a separator, so a section that is missing comes back as an empty
 * string and leaves no trace. The small helpers below keep to that: each takes an absent list or
 * text and answers with nothing. The context supplies only the language and the drawing of a stat
 * box.
 */
type Tools = Pick<LaptopContext, 'stat' | 'lang'>;

export function articlePage(a: AkademiaArticle, { stat, lang }: Tools): string {
  // The days are keys and so arrive as text; they are compared as numbers, because as text "14"
  // would stand before "7".
  const after = Object.entries(a.po_zabiegu ?? {}).sort(([x], [y]) => Number(x) - Number(y));
  return [
    homeButton(),
    `<div class="akh"><span>${esc(a.ikona)}</span><div>${told('h2', a.tytul)}<p class="note">${esc(facts(a, lang))}</p></div></div>`,
    told('p', a.jednym_zdaniem, 'lead'),
    part('Dlaczego', a.dlaczego && told('p', a.dlaczego)),
    part('Kiedy', a.kiedy && told('p', a.kiedy)),
    part('Potrzebujesz', bullets(a.potrzebujesz)),
    part('Krok po kroku', steps(a.kroki, a.obrazki, true)),
    steps(a.sekcje, a.obrazki),
    a.problemy ? `<div class="steps">${a.problemy.map(problem).join('')}</div>` : '',
    part('Przed i po', picture(a.przed_po, 'wide')),
    part(
      'Po zabiegu',
      after.length
        ? `<div class="stats">${after.map(([days, text]) => stat(`${esc(days)} dni`, told('small', text))).join('')}</div>`
        : '',
    ),
    part('Częste błędy', bullets(a.bledy)),
    a.zaawansowane
      ? `<details><summary>Dla zaawansowanych</summary>${told('p', a.zaawansowane)}</details>`
      : '',
    typeof a.wiecej === 'string' ? told('p', a.wiecej, 'note') : '',
    a.uwaga_prawna ? told('p', a.uwaga_prawna, 'note') : '',
  ].join('');
}

/** The line under the title. */
function facts({ trudnosc = 1, czas_min, czas, stres, dla_automatow }: AkademiaArticle, lang: string) {
  // The duration is either one text for all languages or a table by language, where a missing
  // language falls back to Polish.
  const time = typeof czas === 'object' ? (czas[lang] ?? czas.pl) : czas;
  // Whatever is falsy drops out before the joining. That is why the last entry is compared with
  // undefined first: a plain false has to give its own text. A difficulty of 0 still shows one
  // star.
  return [
    '★'.repeat(Math.max(1, trudnosc)),
    czas_min && `ok. ${czas_min} min`,
    time,
    stres && `stres: ${stres}`,
    dla_automatow !== undefined && (dla_automatow ? 'także dla automatów' : 'nie dla automatów'),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** A heading over something, or nothing at all. */
const part = (title: string, body = '') => body && heading(title) + body;

const bullets = (texts: string[] = []) =>
  texts.length ? `<ul>${texts.map((text) => told('li', text)).join('')}</ul>` : '';

/**
 * Pictures belong to steps by position. A list of pictures that is shorter than the steps leaves
 * the later ones without an image.
 */
const steps = (all: AkademiaStep[] = [], pictures: string[] = [], numbered = false) =>
  all.length
    ? `<div class="steps">${all
        .map(
          ({ tytul, tekst }, i) =>
            `<div class="step">${picture(pictures[i])}${told('b', numbered ? `${i + 1}. ${tytul}` : tytul)}${told('p', tekst)}</div>`,
        )
        .join('')}</div>`
    : '';

/**
 * The labels stay outside the `told` spans, so only the text of the record is marked as not to be
 * translated.
 */
const problem = ({ obrazek, tytul, objawy, przyczyna, co_zrobic }: AkademiaProblem) =>
  `<div class="step">${picture(obrazek)}${told('b', tytul)}${[
    ['Objawy:', objawy],
    ['Przyczyna:', przyczyna],
    ['Co zrobić:', co_zrobic],
  ]
    .map(([label, text]) => `<p><i>${label}</i> ${told('span', text)}</p>`)
    .join('')}</div>`;
