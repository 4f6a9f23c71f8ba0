/*
 * Fails with the list of leftover texts if either dictionary leaves Polish on the screen.
 */
import { expect, test } from 'vitest';
import de from '../../../src/lang/de';
import en from '../../../src/lang/en';
import { leftPolish } from './polish';

// "npm run content dictionary" lists the same.
test('nothing that the game puts together stays Polish', { timeout: 120_000 }, async () => {
  expect(await leftPolish('en', en)).toEqual([]);
  // The texts are already collected, so the game isn't played again.
  expect(await leftPolish('de', de)).toEqual([]);
});
