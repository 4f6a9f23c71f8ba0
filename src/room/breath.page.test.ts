/*
 * Checks that a waiting timer runs during a breath after long work, but not during one that
 * follows at once.
 */
import { expect, test } from 'vitest';
import { breath } from './breath';

const work = (ms: number) => {
  for (const end = performance.now() + ms; performance.now() < end; );
};

test('the page gets its turn between pieces of long work, and short ones go straight on', async () => {
  await breath();
  let turns = 0;
  const count = () => {
    turns++;
  };
  setTimeout(count);
  await breath();
  expect(turns).toBe(0);
  // Well past the 16 ms limit.
  work(50);
  await breath();
  expect(turns).toBe(1);
});
