/*
 * Compares pictures drawn before and after the shader chunks are rewritten; the first must come
 * before `shareLights`, which changes `ShaderChunk` for all shaders made later.
 */
import { expect, test } from 'vitest';
import { shortenLightLoops } from '../shell/picture/lightloops';
import { difference, picture } from '../shell/picture.fixture';
import { feedLights, shareLights } from './lightblock';

test('lamps that all shaders share light everything as before', () => {
  const before = picture();
  shortenLightLoops();
  shareLights();
  expect(Math.max(...before)).toBeGreaterThan(100);
  expect(difference(picture(feedLights), before)).toBeLessThanOrEqual(1);
  // Without them it is dark.
  expect(difference(picture(), before)).toBeGreaterThan(50);
});
