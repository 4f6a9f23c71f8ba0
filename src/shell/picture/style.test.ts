/*
 * Styles real three.js meshes and reads roughness and facets back from their materials. A material
 * is judged only once, so a fresh case needs a fresh material, while the box can be shared. The
 * last test replaces a prototype method for good, hence the clean-up after all tests.
 */
import {
  BoxGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Object3D,
  SkinnedMesh,
} from 'three';
import { afterAll, expect, test } from 'vitest';
import { installAutoStyle, stylize } from './style';

const box = new BoxGeometry();
/**
 * Has to be read before installAutoStyle replaces the method, or the clean-up would put the
 * patched one back.
 */
const add = Object3D.prototype.add;
afterAll(() => {
  Object3D.prototype.add = add;
});

test('matte and glossy materials get facets, only matte ones a new roughness', () => {
  // With 0.6 at or above the limit of 0.45, roughness becomes 0.8; 0.3 is below it, and a
  // metalness of 0.5 exceeds 0.3, so those two keep theirs.
  const cases: [Partial<MeshStandardMaterial>, number, boolean][] = [
    [{ roughness: 0.6 }, 0.8, true],
    [{ roughness: 0.3 }, 0.3, true],
    [{ roughness: 0.6, metalness: 0.5 }, 0.6, true],
    [{ roughness: 0.6, transparent: true }, 0.6, false],
    [{ roughness: 0.6, alphaTest: 0.5 }, 0.6, false],
    [{ roughness: 0.6, vertexColors: true }, 0.6, false],
    [{ roughness: 0.6, onBeforeCompile: () => {} }, 0.6, false],
    [{ roughness: 0.6, userData: { noStyle: true } }, 0.6, false],
  ];
  for (const [given, roughness, flat] of cases) {
    const m = Object.assign(new MeshStandardMaterial(), given);
    stylize(new Mesh(box, m));
    expect([m.roughness, m.flatShading], JSON.stringify(Object.keys(given))).toEqual([roughness, flat]);
  }
});

test('a material first seen on a skinned mesh is never styled, a marked mesh is skipped', () => {
  const skin = new MeshStandardMaterial({ roughness: 0.6 });
  stylize(new SkinnedMesh(box, skin));
  // The skinned mesh has already marked the material as handled, so a plain mesh no longer changes
  // it.
  stylize(new Mesh(box, skin));
  expect(skin.flatShading).toBe(false);

  const label = new MeshStandardMaterial({ roughness: 0.6 });
  const marked = new Mesh(box, label);
  marked.userData.noStyle = true;
  stylize(marked);
  expect(label.flatShading).toBe(false);
  // The marked mesh was passed over before its material was recorded, so the label can still be
  // styled here.
  stylize(new Mesh(box, [new MeshBasicMaterial(), label]));
  expect(label.flatShading).toBe(true);
});

test('what is added to a group outside the scene is styled too', () => {
  installAutoStyle();
  const m = new MeshStandardMaterial({ roughness: 0.6 });
  new Group().add(new Group().add(new Mesh(box, m)));
  expect(m.flatShading).toBe(true);
});
