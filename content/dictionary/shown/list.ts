// Lists what is left in Polish. A process of its own, for playing changes what the clock says.
import de from '../../../src/lang/de';
import en from '../../../src/lang/en';
import { leftPolish } from './polish';

let count = 0;
for (const [lang, dictionary] of [['en', en] as const, ['de', de] as const]) {
  const left = await leftPolish(lang, dictionary);
  count += left.length;
  if (left.length) console.log(`Still Polish, ${lang}:\n  ${left.join('\n  ')}`);
}
console.log(`${count} texts are Polish on the screen`);
// Message cards that wait to go would keep it for seconds.
process.exit();
