/*
 * Runs `loadModels` against served files and checks which characters arrive, in what order, and
 * with what size and bounds. Each test goes through `load`, which fills an empty site and hands
 * back its `MODELS` beside the names that were asked for. Warnings are muted but counted, because
 * a file that fails to load shows up there and not as an error.
 */
import { SkinnedMesh, Vector3 } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { characterOf } from '../people/cast';
import { emptySite, serveFiles } from '../people.fixture';
import { loadModels } from './characters';
import { bakeFor } from './npcanim';

const warn = vi.spyOn(console, 'warn');
// The `void` is needed: vitest runs a function returned from this hook as clean-up, and the spy is
// itself a function. The reset drops the muting too, so it is set again.
beforeEach(() => void warn.mockReset().mockImplementation(() => {}));
afterEach(() => void vi.unstubAllGlobals());

async function load(flags = '', missing?: RegExp) {
  const asked = serveFiles(missing);
  const { site } = emptySite();
  await loadModels(site, new URLSearchParams(flags));
  return { models: site.MODELS, asked };
}

test('everybody on the list comes first, then everybody in the packs, each of them one mesh', async () => {
  const { models } = await load();
  expect(warn).not.toHaveBeenCalled();
  expect(models).toHaveLength(28);
  expect(models.slice(0, 2).map(({ f }) => f)).toEqual(['p_w_adventurer.json', 'p_m_adventurer.json']);
  expect(models[14].f).toBe('mhp/p1.wasm');
  for (const { root, f, scale, q, minY } of models) {
    expect(characterOf({ root }), root.name).toBeDefined();
    const meshes: SkinnedMesh[] = [];
    root.traverse((o) => {
      if (o instanceof SkinnedMesh) meshes.push(o);
    });
    expect(meshes, f).toHaveLength(1);
    const [mesh] = meshes;
    expect([mesh.castShadow, mesh.receiveShadow], f).toEqual([true, false]);
    // It is left out of the picture by these bounds: they hold the body however it moves, also lying at its feet.
    const reach = mesh.boundingSphere?.clone().applyMatrix4(mesh.matrixWorld);
    // These points are metres of the finished person, while `scale` is not yet applied to the
    // root; dividing by it brings them into the model's own units.
    for (const [x, y] of [
      [0, 1.8],
      [1.75, 0],
      [-1.75, 0.2],
    ])
      expect(reach?.containsPoint(new Vector3(x / scale, y / scale, 0)), f).toBe(true);
    const { min, max } = mesh.boundingBox ?? {};
    const high = ((max?.y ?? 0) - (min?.y ?? 0)) * scale;
    if (q) expect(high, f).toBeCloseTo(f.startsWith('p_w') ? 1.66 : 1.76);
    else expect([scale, high > 1.5 && high < 2], f).toEqual([1, true]);
    expect(minY, f).toBeCloseTo(0, 2);
    expect(bakeFor(root, root), f).toHaveProperty('Walk_Loop');
  }
});

// Of the 28, 14 come from the list and 14 from the packs. Without the first two packs 18 are left,
// so those two hold 10 between them.
test.each([
  ['a character is missing', /p_w_casual\.wasm/, 27, 1],
  ['two packs are missing', /p[12]\.wasm/, 18, 2],
  ['the clips are missing', /anim-ual/, 28, 1],
  ['the list is missing', /list-p/, 0, 1],
])('when %s, the others come', async (_, missing, count, warnings) => {
  const { models, asked } = await load('', missing);
  expect(models).toHaveLength(count);
  expect(warn).toHaveBeenCalledTimes(warnings);
  if (!count) expect(asked).toEqual(['models/list-p.json']);
});

test.each([
  ['proc', 0, undefined],
  ['procanim', 28, 'p_w_adventurer.json'],
  ['bezmh', 14, 'p_w_adventurer.json'],
  ['mh=tylko', 14, 'mhp/p1.wasm'],
])('the switch %s in the address', async (flags, count, first) => {
  const { models, asked } = await load(flags);
  expect([models.length, models[0]?.f]).toEqual([count, first]);
  // Both switches that begin with `proc` go without the clips: `proc` loads nothing at all,
  // `procanim` loads just the characters.
  expect(asked.includes('models/anim-ual.json')).toBe(!flags.startsWith('proc'));
});

test('the other list comes alone', async () => {
  const { asked } = await load('tripo', /list\.json/);
  expect(asked).toEqual(['models/list.json']);
});
