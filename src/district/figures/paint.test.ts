/*
 * Builds small characters of one triangle per material, recolours or joins them, and compares what
 * each triangle looks like. The helper that reads the looks multiplies vertex colour by material
 * colour, which works for separate meshes and for a joined one, so the two ways of colouring can
 * be compared directly.
 */
import {
  Bone,
  BufferAttribute,
  BufferGeometry,
  Color,
  Group,
  MeshStandardMaterial,
  Skeleton,
  SkinnedMesh,
} from 'three';
import { expect, test } from 'vitest';
import { joinParts, recolor } from './paint';

const NAMES = ['Skin', 'Top', 'SkinDarker', 'Grey', 'Trousers', 'Hair', 'Shoes', 'Worker_Vest', 'Hat'];
const OWN = '#102030';

/** One triangle for each material; all corners are half as bright as it. */
function character(names = NAMES) {
  const root = new Group();
  const skeleton = new Skeleton([new Bone()]);
  for (const name of names) {
    const geometry = new BufferGeometry();
    geometry.setAttribute('position', new BufferAttribute(new Float32Array(9), 3));
    geometry.setAttribute('color', new BufferAttribute(new Uint16Array(12).fill(32768), 4, true));
    geometry.setIndex([0, 1, 2]);
    const mesh = new SkinnedMesh(geometry, new MeshStandardMaterial({ name, color: OWN }));
    // Joining needs one skeleton and one parent for all meshes.
    mesh.bind(skeleton);
    root.add(mesh);
  }
  return root;
}

/** What each material looks like, over the vertices' own colours. */
function looks(root: Group): string[] {
  const colour = new Color();
  return (root.children as SkinnedMesh<BufferGeometry, MeshStandardMaterial>[]).flatMap((mesh) => {
    const { index, attributes } = mesh.geometry;
    return Array.from({ length: (index?.count ?? 0) / 3 }, (_, i) => {
      colour.fromBufferAttribute(attributes.color as BufferAttribute, index?.getX(3 * i) ?? 0);
      // Takes the corners' half brightness out again, so an untouched material reads as `OWN`.
      colour.multiply(mesh.material.color).multiplyScalar(65535 / 32768);
      return `#${colour.getHexString()}`;
    });
  });
}

test('skin and hair always change, at most two garments, and some things never', () => {
  const changes = new Set<number>();
  for (let i = 0; i < 60; i++) {
    const person = character();
    recolor(person, i);
    const [skin, top, darker, grey, trousers, hair, shoes, vest, hat] = looks(person);
    expect([grey, vest]).toEqual([OWN, OWN]);
    expect(hair).not.toBe(OWN);
    const shadow = new Color(skin).multiplyScalar(0.8);
    // Compared loosely, because hex colours have been rounded.
    expect(new Color(darker).r).toBeCloseTo(shadow.r, 1);
    changes.add([top, trousers, shoes, hat].filter((colour) => colour !== OWN).length);
  }
  expect([...changes].sort()).toEqual([0, 1, 2]);
});

test('a character made into one mesh looks the same, in its own colours and in any others', () => {
  const joined = character();
  joinParts(joined);
  expect(joined.children).toHaveLength(1);
  expect(looks(joined)).toEqual(looks(character()));
  for (let i = 0; i < 10; i++) {
    // The clone shares its geometry with the joined character, which is how `recolor` finds its
    // parts; it must replace that geometry and leave the original alone.
    const [one, many] = [joined.clone(), character()];
    recolor(one, i);
    // Both draw the same colours, as parts keep the order in which separate meshes are visited.
    recolor(many, i);
    expect(looks(one)).toEqual(looks(many));
  }
  expect(looks(joined)).toEqual(looks(character()));
});

test('a character that wears glass stays as it is', () => {
  const root = character(['Skin', 'Glass']);
  const [, glass] = root.children as SkinnedMesh[];
  // One transparent mesh is enough to keep all from being joined.
  Object.assign(glass.material, { transparent: true });
  joinParts(root);
  expect(root.children).toHaveLength(2);
});
