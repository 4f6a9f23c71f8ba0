import { ShaderChunk } from 'three';
import { expect, test } from 'vitest';
import { difference, picture } from '../picture.fixture';
import { plainShaders, withoutPhysical } from './plainshaders';

test.each([
  ['a\n#ifdef USE_SHEEN\nb\n#else\nc\n#endif\nd', 'a\nc\nd'],
  ['#ifdef IOR\n#if N > 0\na\n#else\nb\n#endif\n#endif\nc', 'c'],
  ['#ifdef USE_MAP\n#ifdef USE_CLEARCOAT\na\n#endif\nb\n#endif', '#ifdef USE_MAP\nb\n#endif'],
  ['#if defined( USE_TRANSMISSION )\na\n#elif N > 1\nb\n#else\nc\n#endif', '#if N > 1\nb\n#else\nc\n#endif'],
  ['#if defined( USE_CLEARCOAT ) && N > 1\na\n#endif', '#if defined( USE_CLEARCOAT ) && N > 1\na\n#endif'],
])('what a plain material never has: %j', (text, plain) => expect(withoutPhysical(text)).toBe(plain));

test('plain and physical materials look as before', () => {
  const before = picture();
  const written = ShaderChunk.lights_physical_pars_fragment;
  plainShaders();
  expect(ShaderChunk.lights_physical_pars_fragment.length).toBeLessThan(0.8 * written.length);
  expect(difference(picture(), before)).toBe(0);
});
