import { Box3, BoxGeometry, Group, Mesh, MeshStandardMaterial, PlaneGeometry, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { merge } from './merge';

const red = new MeshStandardMaterial();
const blue = new MeshStandardMaterial();

test('parts of one material become one mesh in the same place', () => {
  const group = new Group();
  for (const x of [-1, 1]) {
    const box = new Mesh(new BoxGeometry(0.2, 0.4, 0.2), red);
    box.position.set(x, 0.5, 0);
    box.rotation.z = Math.PI / 2;
    group.add(box);
  }
  const before = new Box3().setFromObject(group, true);
  merge(group);
  expect(group.children).toHaveLength(1);
  const after = new Box3().setFromObject(group, true);
  expect(after.min.distanceTo(before.min)).toBeLessThan(1e-6);
  expect(after.max.distanceTo(before.max)).toBeLessThan(1e-6);
});

test('a box with a printed front keeps its print on the front', () => {
  const group = new Group();
  group.add(new Mesh(new BoxGeometry(1, 1, 1), [red, red, red, red, blue, red]));
  merge(group);
  const [sides, front] = [red, blue].map(
    (m) => group.children.find((c) => (c as Mesh).material === m) as Mesh,
  );
  expect(front.geometry.index?.count).toBe(6);
  expect(sides.geometry.index?.count).toBe(30);
  const box = new Box3().setFromObject(front);
  expect(box.getSize(new Vector3()).z).toBe(0);
  expect(box.min.z).toBe(0.5);
});

test('what others look for stays apart', () => {
  const group = new Group();
  const named = new Mesh(new PlaneGeometry(), red);
  named.name = 'led';
  const withData = new Mesh(new PlaneGeometry(), red);
  withData.userData.cv = {};
  const shadowless = new Mesh(new PlaneGeometry(), red);
  const solid = new Mesh(new PlaneGeometry(), red);
  solid.castShadow = true;
  const pivot = new Group();
  group.add(named, withData, shadowless, solid, pivot);
  merge(group);
  expect(group.children).toHaveLength(5);
  for (const kept of [named, withData, pivot]) expect(kept.parent).toBe(group);
});
