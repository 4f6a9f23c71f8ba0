/*
 * Sorts seven made-up things with the comparison from `byShader`, using a bare object with
 * `properties.get` in place of a renderer, so no graphics context is needed.
 */
import { Material, type WebGLRenderer } from 'three';
import { expect, test } from 'vitest';
import { byShader } from './draworder';

test('things are drawn by order, then by shader, then by material', () => {
  const shaders = new Map<Material, number>();
  const properties = { get: (m: Material) => ({ currentProgram: { id: shaders.get(m) } }) };
  const compare = byShader({ properties } as unknown as WebGLRenderer);
  const thing = (id: number, material: Material, renderOrder = 0, z = 0) =>
    ({ id, material, renderOrder, z, groupOrder: 0 }) as Parameters<typeof compare>[0];
  const [a, b, c] = [new Material(), new Material(), new Material()];
  shaders.set(a, 2).set(b, 1).set(c, 2);
  const things = [
    thing(1, c),
    thing(2, b),
    thing(3, a, 0, 9),
    thing(4, b, -1),
    thing(5, a, 0, 4),
    thing(6, c),
    thing(7, b, 1),
  ];
  // Orders −1 and 1 put 4 first and 7 last. Shader 1 brings 2 forward; `a` precedes `c` by
  // material id, 5 precedes 3 by depth.
  expect(things.sort(compare).map(({ id }) => id)).toEqual([4, 2, 5, 3, 1, 6, 7]);
});
