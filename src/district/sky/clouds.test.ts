import { type InstancedMesh, Matrix4, Scene, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { createClouds } from './clouds';

/** Where the 16 clouds are drawn, and how large. */
function drawn(meshes: InstancedMesh[]) {
  const matrix = new Matrix4();
  return meshes.flatMap((mesh) =>
    Array.from({ length: mesh.count }, (_, i) => {
      mesh.getMatrixAt(i, matrix);
      return { at: new Vector3().setFromMatrixPosition(matrix), size: matrix.getMaxScaleOnAxis() };
    }),
  );
}

test('clouds drift east and stay within 130 m of the viewer; none is seen to leap', () => {
  const { group, drift } = createClouds(new Scene());
  const meshes = group.children as InstancedMesh[];
  let before = drawn(meshes);
  expect(before).toHaveLength(16);
  let leaps = 0;
  for (let s = 0; s < 300; s++) {
    const viewer = s / 10;
    drift(1, viewer);
    const now = drawn(meshes);
    now.forEach(({ at, size }, i) => {
      const way = at.x - before[i].at.x;
      expect(Math.abs(at.x - viewer)).toBeLessThanOrEqual(130);
      if (way > 0) expect(way).toBeLessThan(1.11);
      else {
        leaps++;
        expect(way).toBeLessThan(-258);
        expect(Math.max(size, before[i].size)).toBeLessThan(0.02);
      }
      expect(at.y).toBeGreaterThanOrEqual(34);
    });
    before = now;
  }
  expect(leaps).toBeGreaterThan(3);
});
