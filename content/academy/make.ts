// The laptop's knowledge base: its pictures in public/img/ak/ and its text in public/data/, one file a language.
import sharp from 'sharp';
import { publish } from '../kit/publish';
import { choose } from '../kit/tools';
import { ARTICLES, PROBLEMS } from './articles';
import { type Plate, print } from './plate';
import { guidePlates } from './plates-guide';
import { partPlates } from './plates-parts';
import { trainingPlates } from './plates-training';
import { de } from './texts/de';
import { en } from './texts/en';
import { pl } from './texts/pl';
import type { Words } from './texts/words';

/**
 * The keys become file names and have to agree with those compose builds from ARTICLES and
 * PROBLEMS; nothing here compares the two.
 */
const PLATES: Record<string, Plate> = { ...guidePlates, ...partPlates, ...trainingPlates };
const TEXT = 'text';
const FILES: Record<string, Words> = { akademia: pl, 'akademia-en': en, 'akademia-de': de };

const file = (plate: string) => `${plate}.webp`;
/**
 * Without parts it gives undefined, and JSON.stringify then drops the field.
 */
const titled = (parts?: [string, string][]) => parts?.map(([tytul, tekst]) => ({ tytul, tekst }));

/** What the game loads; fields without a value are left out of the file. */
function compose({ arts, stres, etykiety, problemy, kat, hasla }: Words) {
  // The czas of a guide carries three languages whichever file it lands in; the other words follow
  // the Words passed in.
  return {
    arts: ARTICLES.map(({ plates, cover, przed_po, stres: level, ...article }) => {
      // An article without words in this language stops the run here, since undefined can't be
      // taken apart. The fields held back from article are keys or plate names and return below as
      // words or file names: ['lst', 5] becomes lst-1.webp to lst-5.webp.
      const { kroki, sekcje, ...words } = arts[article.id];
      const guide = article.dzial === 'pierwsze-kroki';
      const atlas = article.id === 'atlas-problemow';
      return {
        ...article,
        ...words,
        obrazki: plates && Array.from({ length: plates[1] }, (_, i) => file(`${plates[0]}-${i + 1}`)),
        obrazki_dodatkowe: cover && { okladka: file(cover) },
        czas: guide ? { pl: pl.czas, en: en.czas, de: de.czas } : undefined,
        stres: level && stres[level],
        kroki: titled(kroki),
        sekcje: titled(sekcje),
        problemy: atlas
          ? Object.entries(PROBLEMS).map(([id, slownik]) => ({
              id,
              obrazek: file(`problem-${id}`),
              slownik,
              ...problemy[id],
            }))
          : undefined,
        etykiety: atlas ? etykiety : undefined,
        przed_po: przed_po && file(przed_po),
      };
    }),
    slownik: {
      kat,
      hasla: Object.entries(hasla).flatMap(([category, terms]) =>
        Object.entries(terms).map(([id, [t, d]]) => ({ id, kat: category, t, d })),
      ),
    },
  };
}

/** Names are those of the plates, and "text" for the files with the words. */
export default async function makeAcademy(names: string[]) {
  const wanted = choose(names, [TEXT, ...Object.keys(PLATES)]);
  // print gives a sheet 800 pixels high, twice the drawing size; brought down to 440, a plate of
  // the usual width ends up 704 wide.
  for (const name of wanted) {
    // The text has no entry in PLATES, so it waits until the pictures are done.
    if (name === TEXT) continue;
    await publish(
      `img/ak/${file(name)}`,
      await sharp(print(PLATES[name])).resize({ height: 440 }).webp({ quality: 78 }).toBuffer(),
    );
  }
  if (!wanted.includes(TEXT)) return;
  for (const [name, words] of Object.entries(FILES))
    await publish(`data/${name}.json`, `${JSON.stringify(compose(words), null, 1)}\n`);
}
