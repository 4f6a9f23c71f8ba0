/*
 * Checks how saved sign settings are completed and cut to size, and which name the shop goes by.
 */
import { expect, test } from 'vitest';
import type { SignConfig } from '../../core/sections';
import { DEFAULT, normCfg, shopName } from './config';

// `made` lists only what differs from DEFAULT. Names like `constructor` exist on every plain
// object, so a lookup that accepts inherited keys would let them through. In the emoji case, 21
// letters leave one unit for an emoji of two, so it is dropped whole.
test.each<[what: string, saved: Partial<SignConfig> | undefined, made: Partial<SignConfig>]>([
  ['no sign at all', undefined, {}],
  ['the leaf as a switch of its own', { leaf: 1, emoL: '' }, { emoL: 'leaf' }],
  ['the switch beside an icon', { leaf: 1, emoL: '🌿' }, { emoL: '🌿' }],
  ['keys that no table has', { font: 'constructor', bg: 'x', frame: 'toString' }, {}],
  [
    'long texts',
    { name: 'n'.repeat(30), sub: 's'.repeat(40) },
    { name: 'n'.repeat(22), sub: 's'.repeat(34) },
  ],
  ['an emoji across the cut', { name: `${'n'.repeat(21)}🌿` }, { name: 'n'.repeat(21) }],
  ['an icon nobody offers', { emoL: '👩‍🌾', emoR: 'abcdefghij' }, { emoL: '👩‍🌾', emoR: 'abcdefgh' }],
  ['no name', { name: undefined }, { name: '' }],
])('a saved sign becomes one that can be drawn: %s', (_what, saved, made) => {
  const before = structuredClone(saved);
  expect(normCfg(saved)).toEqual({ ...DEFAULT, ...made });
  // The saved record belongs to the game and must come out unchanged.
  expect(saved).toEqual(before);
});

test('a shop without a name has the default one', () => {
  expect([shopName(), shopName({ name: ' ' }), shopName({ name: ' Pod Lipą ' })]).toEqual([
    'Valtrop',
    'Valtrop',
    'Pod Lipą',
  ]);
});
