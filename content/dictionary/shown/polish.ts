// What a player would still read in Polish, whole or in part, of all the texts that the game puts together.
import { compile, type Dictionary, type Lang, tr, useLang } from '../../../src/lang/lookup';
import { SAME } from '../words';
import { shown } from './page';

/** Plays the game, which fills `shown`. Its parts look at the page while they load, so that has to be there before. */
async function play() {
  const { goods } = await import('./goods');
  const { cacti, mushrooms } = await import('./crops');
  const { garden } = await import('./garden');
  const { shop } = await import('./shop');
  goods();
  cacti();
  mushrooms();
  shop();
  await garden();
}

const wordsOf = (text: string): string[] => text.toLowerCase().match(/\p{L}+/gu) ?? [];

/** Texts with words that stand in no translation and are no names; each such word is told of once. */
export async function leftPolish(lang: Lang, dictionary: Dictionary): Promise<string[]> {
  if (!shown.size) await play();
  const known = new Set([...Object.values(dictionary), ...SAME].flatMap(wordsOf));
  useLang(lang);
  compile(dictionary);
  return [...shown].filter((text) => {
    const left = wordsOf(tr(text)).filter((word) => !known.has(word));
    for (const word of left) known.add(word);
    return left.length > 0;
  });
}
