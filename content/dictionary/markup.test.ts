import { expect, it } from 'vitest';
import { cutMarkup, shownValues, valueMark } from './markup';

/** "#0" in a template of these cases is the first inserted value. */
const template = (text: string) => text.replace(/#(\d)/g, (_, n: string) => valueMark(Number(n)));

it.each([
  [
    'values are counted over the whole template',
    '<b>#0</b> ma #1 zł, <i>#2 z #3 szt.</i>',
    ['{0}', 'ma {1} zł,', '{2} z {3} szt.'],
  ],
  [
    'shown attributes are texts of their own',
    '<a class="x" title="Kup #0 > 5">Sklep</a>',
    ['Kup {0} > 5', 'Sklep'],
  ],
  ['a piece may begin or end inside a tag', ' title="Kup" data-k="#0">Sklep <b', ['Kup', 'Sklep']],
  ['what the page shows, not what is written', 'Keep&nbsp;Calm\n  &amp; Grow', ['Keep Calm & Grow']],
  [
    'the lookup takes "·" off before it tries patterns',
    ' · #0 szt. · <b>· otwarte</b>',
    ['{0} szt.', '· otwarte'],
  ],
])('%s', (_, source, texts) => {
  expect(cutMarkup(template(source), new Set())).toEqual(texts);
});

it('ends a text where a value brings markup', () => {
  expect(cutMarkup(template('Masz #0 i #1 razem'), new Set([0]))).toEqual(['Masz', 'i {1} razem']);
});

it('knows which values are seen', () => {
  const seen = shownValues(template('<a class="#0" title="#1">#2</a>'));
  expect([...seen].sort()).toEqual([1, 2]);
});
