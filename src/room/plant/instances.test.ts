/*
 * Checks what an instanced mesh keeps from one build to the next: its room, its values, its shape
 * and its shadow. `filled` makes a new mesh under its own parent, and `fill` runs a whole build
 * from `begin` to `end`, so a test can put a second build on top of the first. Nothing is
 * rendered; the shadow hooks are called by hand.
 */
import { BoxGeometry, Group, Matrix4, MeshBasicMaterial, SphereGeometry } from 'three';
import { describe, expect, it, vi } from 'vitest';
import { IM } from './instances';

/**
 * Fractions that a 32-bit float holds exactly, so the stored colour can be compared without
 * rounding.
 */
const colour = { r: 0.25, g: 0.5, b: 0.75 };

function filled(count: number) {
  const parent = new Group();
  const im = new IM(new BoxGeometry(), new MeshBasicMaterial(), { aStress: 4, aShape: 3 }, parent);
  fill(im, count);
  return { im, parent };
}
function fill(im: IM, count: number) {
  im.begin();
  for (let i = 0; i < count; i++) im.add(new Matrix4().makeTranslation(i, 0, 0), colour, i, 2, 3, 4, 5);
  im.end();
}

describe('IM', () => {
  it.each([
    [0, 256],
    [256, 256],
    [257, 512],
    [600, 1024],
  ])('%i instances need room for %i', (count, capacity) => {
    // Room starts at 256 and doubles until the count fits: 257 gives 512, and 600 passes 512 and
    // gives 1024.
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
    // Once for the mesh and once for its own copy of the box, the only shape shown so far.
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

  it('shows the same instances in another shape, without another copy of them', () => {
    const { im } = filled(300);
    const { mesh } = im;
    const ball = new SphereGeometry();
    im.setGeo(ball);
    expect(im.mesh).toBe(mesh);
    expect(mesh.count).toBe(300);
    expect(mesh.geometry.attributes.position.count).toBe(ball.attributes.position.count);
    const { aStress } = mesh.geometry.attributes;
    expect(aStress.array[4 * 299]).toBe(299);
    // Also those that come, and more than there was room for.
    fill(im, 600);
    im.setGeo(new BoxGeometry());
    expect(im.mesh.count).toBe(600);
    expect(im.mesh.geometry.attributes.aStress.array[4 * 599]).toBe(599);
  });

  it('draws from afar those added before the mark, until the next build', () => {
    const { im } = filled(0);
    im.begin();
    for (let i = 0; i < 30; i++) {
      if (i === 10) im.mark();
      im.add(new Matrix4(), colour);
    }
    im.end();
    const far = new BoxGeometry();
    im.setGeo(far, true);
    expect(im.mesh.count).toBe(10);
    im.setGeo(far);
    expect(im.mesh.count).toBe(30);
    im.setGeo(far, true);
    // `begin` forgets the mark but the mesh stays thin, so all 20 are drawn, not 10.
    fill(im, 20);
    expect(im.mesh.count).toBe(20);
  });

  it('casts the shadow of what its shape holds beyond the draw range', () => {
    const { im } = filled(1);
    const shape = new BoxGeometry();
    // A box has 36 indices. Drawing 30 leaves the last 6 for the shadow, and the hook afterwards
    // recovers the 30 from the range's start.
    shape.setDrawRange(0, 30);
    im.setGeo(shape);
    const { mesh } = im;
    const { geometry } = mesh;
    const pass = [null, null, null, null, geometry, null, null] as never as Parameters<
      typeof mesh.onBeforeShadow
    >;
    mesh.onBeforeShadow(...pass);
    expect(geometry.drawRange).toEqual({ start: 30, count: 6 });
    mesh.onAfterShadow(...pass);
    expect(geometry.drawRange).toEqual({ start: 0, count: 30 });
  });
});
