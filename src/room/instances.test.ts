/*
 * Checks how room grows with the count, when a mesh is replaced and where one instance's values
 * land in the attribute arrays. Each test begins with `filled`; calling `fill` again on the same
 * object lets a test compare its mesh before and after. Instance i stands at x = i and has i as
 * its first value, so a slice of an array can be traced to its instance.
 */
import { BoxGeometry, Group, Matrix4, MeshBasicMaterial, SphereGeometry } from 'three';
import { describe, expect, it, vi } from 'vitest';
import { IM } from './instances';

const colour = { r: 0.25, g: 0.5, b: 0.75 };

function filled(count: number) {
  const parent = new Group();
  const im = new IM(new BoxGeometry(), new MeshBasicMaterial(), { aStress: 4, aShape: 3 }, parent);
  fill(im, count);
  return { im, parent };
}
function fill(im: IM, count: number) {
  im.begin();
  // Five values for the seven places of `aStress` and `aShape`: instance 299 gives 299, 2, 3, 4 to
  // the first and 5, 0, 0 to the second.
  for (let i = 0; i < count; i++) im.add(new Matrix4().makeTranslation(i, 0, 0), colour, i, 2, 3, 4, 5);
  im.end();
}

describe('IM', () => {
  // 256 still fit exactly; one more doubles the room, and 600 pass 512 and need 1024.
  it.each([
    [0, 256],
    [256, 256],
    [257, 512],
    [600, 1024],
  ])('%i instances need room for %i', (count, capacity) => {
    const { im, parent } = filled(count);
    expect(im.capacity).toBe(capacity);
    expect(im.mesh.count).toBe(count);
    expect(parent.children).toEqual([im.mesh]);
  });

  it('keeps its room, and frees a mesh that it replaces', () => {
    const { im } = filled(10);
    const freed = vi.fn();
    im.mesh.addEventListener('dispose', freed);
    im.mesh.geometry.addEventListener('dispose', freed);
    fill(im, 600);
    // One call is for the old mesh and one for its geometry.
    expect(freed).toHaveBeenCalledTimes(2);
    const { mesh } = im;
    fill(im, 3);
    expect(im.mesh).toBe(mesh);
    expect(im.capacity).toBe(1024);
    expect(im.mesh.count).toBe(3);
  });

  it('takes the values in order, and 0 for those left out', () => {
    const { im } = filled(300);
    const { aStress, aShape } = im.mesh.geometry.attributes;
    expect([...aStress.array.slice(4 * 299, 4 * 300)]).toEqual([299, 2, 3, 4]);
    expect([...aShape.array.slice(3 * 299, 3 * 300)]).toEqual([5, 0, 0]);
    expect([...(im.mesh.instanceColor?.array.slice(3 * 299, 3 * 300) ?? [])]).toEqual([0.25, 0.5, 0.75]);
  });

  it('shows the same instances in another shape', () => {
    const { im } = filled(40);
    const before = im.mesh;
    const ball = new SphereGeometry();
    im.setGeo(ball);
    expect(im.mesh).not.toBe(before);
    expect(im.mesh.count).toBe(40);
    const matrix = new Matrix4();
    im.mesh.getMatrixAt(39, matrix);
    expect(matrix.elements[12]).toBe(39);
    expect(im.mesh.geometry.attributes.aStress.array[4 * 39]).toBe(39);
    const after = im.mesh;
    im.setGeo(ball);
    expect(im.mesh).toBe(after);
  });
});
