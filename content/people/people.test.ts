// Whether the finished characters are what the game expects of their files.
import { readFile, stat } from 'node:fs/promises';
import { getBounds, type Node } from '@gltf-transform/core';
import { expect, test } from 'vitest';
import { BONES, PARENT } from '../kit/skeleton';
import { MODELS, readModel } from './published';
import { MARK } from './sewing/sheet';

const LIST = [
  'p_w_adventurer.json',
  'p_m_adventurer.json',
  'p_w_casual.json',
  'p_m_beach.json',
  'p_w_formal.json',
  'p_m_casual_2.json',
  'p_w_punk.json',
  'p_m_casual_hoodie.json',
  'p_w_suit.json',
  'p_m_farmer.json',
  'p_w_worker.json',
  'p_m_punk.json',
  'p_m_suit.json',
  'p_m_worker.json',
];
const PACKS = ['mhp/p1.wasm', 'mhp/p2.wasm', 'mhp/p3.wasm'];
const MOST_BYTES = 250_000;
const MOST_BYTES_OF_ALL = 6_000_000;
const MOST_TRIANGLES = 4000;

test('the list names the fourteen characters in their order', async () => {
  expect(JSON.parse(await readFile(`${MODELS}list-p.json`, 'utf8'))).toEqual(LIST);
});

test.each([...LIST, ...PACKS])(
  '%s holds people that can be animated, coloured and afforded',
  async (file) => {
    const root = (await readModel(file)).getRoot();
    const scenes = root.listScenes();
    expect(scenes.length > 1).toBe(PACKS.includes(file));

    for (const scene of scenes) {
      const nodes = new Map<string, Node>();
      scene.traverse((node) => nodes.set(node.getName(), node));
      for (const name of BONES) {
        const bone = nodes.get(name);
        expect(bone?.getRotation(), name).toEqual([0, 0, 0, 1]);
        expect(bone?.getParentNode()?.getName() ?? null, name).toBe(PARENT[name]);
      }
      const at = (name: string) => nodes.get(name)?.getWorldTranslation() ?? [0, 0, 0];
      // A T-pose that faces +Z: arms level, the left one at +X, toes ahead.
      expect(at('LeftHand')[0]).toBeGreaterThan(0.5);
      expect(at('LeftHand')[1]).toBeCloseTo(at('LeftArm')[1], 3);
      expect(at('LeftToeBase')[2]).toBeGreaterThan(at('LeftFoot')[2]);
      const { min, max } = getBounds(scene);
      expect(Math.abs(min[1])).toBeLessThan(0.003);
      expect(max[1]).toBeGreaterThan(1.5);
      expect(max[1]).toBeLessThan(2);

      const primitives = [...nodes.values()].flatMap((node) => node.getMesh()?.listPrimitives() ?? []);
      const corners = primitives.reduce(
        (sum, primitive) => sum + (primitive.getIndices()?.getCount() ?? 0),
        0,
      );
      expect(corners / 3).toBeLessThanOrEqual(MOST_TRIANGLES);
      // The game colours skin, hair and up to two more materials by name; what must keep its colour is in Grey.
      const materials = primitives.map((primitive) => primitive.getMaterial()?.getName() ?? '');
      if (PACKS.includes(file)) expect(materials).toEqual(['Grey']);
      else expect(materials).toEqual(expect.arrayContaining(['Skin', 'Hair', 'Grey']));
      // Eyes blink and lips speak by the marks that their vertices carry.
      const marks = primitives.flatMap((primitive) =>
        Array.from<number>(primitive.getAttribute('COLOR_0')?.getArray() ?? []).filter(
          (value, i) => i % 4 === 3 && value < 65535,
        ),
      );
      expect(new Set(marks).size).toBe(Object.keys(MARK).length);
      for (const name of nodes.keys()) expect(name).not.toMatch(/pistol|gun|revolver/i);
    }
    const data = `${MODELS}${file.replace('.json', '.wasm')}`;
    const bytes = (await stat(data)).size + (file.endsWith('.json') ? (await stat(MODELS + file)).size : 0);
    expect(bytes / scenes.length).toBeLessThanOrEqual(MOST_BYTES);
  },
);

test('everybody together is small enough to be sent', async () => {
  const files = [...LIST, ...LIST.map((file) => file.replace('.json', '.wasm')), ...PACKS, 'anim-ual.json'];
  const sizes = await Promise.all(files.map(async (file) => (await stat(MODELS + file)).size));
  expect(sizes.reduce((sum, size) => sum + size, 0)).toBeLessThanOrEqual(MOST_BYTES_OF_ALL);
});
