import { expect, test } from 'vitest';
import { gather } from './news';

test('the same news of many is one message, in the order in which things happened', () => {
  const told: [string, string, boolean][] = [];
  gather(
    (...news) => told.push(news),
    2,
    (tell) => {
      tell('Ecuador', 'za sucho', true);
      tell('Enigma', 'pleśń', false);
      for (const name of ['Tidal Wave', 'Ecuador', 'Jack Frost', 'B+']) tell(name, 'za sucho', true);
    },
  );
  expect(told).toEqual([
    ['Ecuador · Tidal Wave · +2', 'za sucho', true],
    ['Enigma', 'pleśń', false],
  ]);
});
