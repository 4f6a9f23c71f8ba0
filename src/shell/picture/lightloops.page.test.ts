import { ShaderChunk } from 'three';
import { expect, test } from 'vitest';
import { difference, picture } from '../picture.fixture';
import { shortenLightLoops } from './lightloops';

test('the shorter loops light everything as before', () => {
  const before = picture();
  const written = ShaderChunk.lights_fragment_begin;
  shortenLightLoops();
  expect(ShaderChunk.lights_fragment_begin.length).toBeLessThan(written.length);
  expect(Math.max(...before)).toBeGreaterThan(100);
  expect(difference(picture(), before)).toBeLessThanOrEqual(1);
});
