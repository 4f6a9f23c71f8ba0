import { ShaderLib } from 'three';
import { expect, test } from 'vitest';
import { changed, extended } from './shadersteps';

const { fragmentShader } = ShaderLib.physical;

test('a step is taken out, and another one goes on', () => {
  const text = extended(changed(fragmentShader, { opaque_fragment: 'float $& = 1.0;' }), {
    map_fragment: 'diffuseColor.r = 0.0;',
  });
  expect(text).toContain('float $& = 1.0;');
  expect(text).not.toContain('#include <opaque_fragment>');
  expect(text).toContain('#include <map_fragment>\ndiffuseColor.r = 0.0;\n');
});

test('a step that the library does not have is no silent loss', () => {
  expect(() => changed(fragmentShader, { output_fragment: '' })).toThrow('output_fragment');
  expect(() => changed(fragmentShader, { 'int main() {': '' })).toThrow('int main');
});
