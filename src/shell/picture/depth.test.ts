import { BoxGeometry, InstancedMesh, Mesh, MeshStandardMaterial, Texture } from 'three';
import { expect, test } from 'vitest';
import { shareDepth } from './depth';

const box = new BoxGeometry();

function depthOf(mesh: Mesh, castShadow = true) {
  mesh.castShadow = castShadow;
  shareDepth(mesh);
  return mesh.customDepthMaterial;
}

test('things of one kind share a depth material, others have another', () => {
  const plain = depthOf(new Mesh(box, new MeshStandardMaterial()));
  expect(plain).toBeDefined();
  expect(depthOf(new Mesh(box, new MeshStandardMaterial({ map: new Texture() })))).toBe(plain);
  expect(depthOf(new InstancedMesh(box, new MeshStandardMaterial(), 2))).not.toBe(plain);
});

test('what has holes keeps them in its shadow, and what casts none needs no material', () => {
  expect(depthOf(new Mesh(box, new MeshStandardMaterial({ alphaTest: 0.5 })))).toBeUndefined();
  expect(
    depthOf(new Mesh(box, [new MeshStandardMaterial(), new MeshStandardMaterial({ alphaTest: 0.5 })])),
  ).toBeUndefined();
  expect(depthOf(new Mesh(box, new MeshStandardMaterial()), false)).toBeUndefined();
});
