/*
 * Checks the shape builders by measuring the vertices they return, so nothing has to be rendered.
 * Bounding boxes show that bevels and roundings take nothing off the size asked for, while walks
 * over positions, normals, indices and uvs show that surfaces face outwards and prints land in
 * place. Lengths are in metres, so six digits in toBeCloseTo allow half a micrometre.
 */
import { Box3, type BufferGeometry, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { drum, lathe, pillowGeo, roundBox } from './shapes';

/**
 * The box is null until it is computed, hence the call before the cast.
 */
const sizeOf = (geometry: BufferGeometry) => {
  geometry.computeBoundingBox();
  return (geometry.boundingBox as Box3).getSize(new Vector3()).toArray();
};

test('a rounded box keeps its size, and every corner lies on the rounding', () => {
  const [w, h, d, r] = [0.2, 0.12, 0.1, 0.01];
  const box = roundBox(w, h, d, r);
  sizeOf(box).forEach((s, i) => {
    expect(s).toBeCloseTo([w, h, d][i], 6);
  });
  // A core of ±0.09, ±0.05 and ±0.04, grown from a point at the origin; a rounded box is all that
  // lies r away from it. roundBox takes 0.999 of the radius, which puts a corner about 0.000007
  // off, within the 0.00005 that four digits allow.
  const inner = new Box3(new Vector3(), new Vector3()).expandByVector(
    new Vector3(w / 2 - r, h / 2 - r, d / 2 - r),
  );
  const { position, normal } = box.attributes;
  const p = new Vector3();
  const n = new Vector3();
  for (let i = 0; i < position.count; i++) {
    p.fromBufferAttribute(position, i);
    expect(inner.distanceToPoint(p)).toBeCloseTo(r, 4);
    // Outwards, or the side is black.
    expect(n.fromBufferAttribute(normal, i).dot(p)).toBeGreaterThan(0);
  }
});

test('the faces of a rounded box look outwards and span their print', () => {
  const box = roundBox(0.3, 0.2, 0.1, 0.02, 3);
  const { position, normal, uv } = box.attributes;
  const [a, b, c, n] = [new Vector3(), new Vector3(), new Vector3(), new Vector3()];
  const index = box.index?.array ?? [];
  // Three indices make a triangle. Its cross product must point along the stored normal, so a
  // triangle without area fails too.
  for (let i = 0; i < index.length; i += 3) {
    a.fromBufferAttribute(position, index[i]);
    b.fromBufferAttribute(position, index[i + 1]).sub(a);
    c.fromBufferAttribute(position, index[i + 2]).sub(a);
    n.fromBufferAttribute(normal, index[i]);
    expect(b.cross(c).dot(n)).toBeGreaterThan(0);
  }
  const front = box.groups[4];
  for (let i = front.start; i < front.start + front.count; i++) {
    expect(uv.getX(index[i])).toBeCloseTo(position.getX(index[i]) / 0.3 + 0.5, 5);
    expect(uv.getY(index[i])).toBeCloseTo(position.getY(index[i]) / 0.2 + 0.5, 5);
  }
});

test('a radius larger than the box makes a ball, not a knot', () => {
  for (const s of sizeOf(roundBox(0.1, 0.1, 0.1, 5))) expect(s).toBeCloseTo(0.1, 4);
});

test('bevels do not change the size of a lathe or a drum', () => {
  // With 32 segments, vertices fall exactly on both ends of the x axis; a count that four does not
  // divide would measure narrower.
  const [w, h] = sizeOf(drum(0.05, 0.05, 0.02, 0.002, 32));
  expect(w).toBeCloseTo(0.1, 6);
  expect(h).toBeCloseTo(0.02, 6);
  const cup = lathe([
    [0, 0],
    [0.03, 0],
    [0.04, 0.1],
    [0, 0.1],
  ]);
  expect(sizeOf(cup)[1]).toBeCloseTo(0.1, 6);
});

test('a bag is full in the middle and flat at its seams', () => {
  const [w, h, d] = [0.36, 0.5, 0.15];
  const bag = pillowGeo(w, h, d, 0.06, 0.05);
  const { position } = bag.attributes;
  let middle = 0;
  let seam = 0;
  // pillowGeo leaves y as it was, so rows can still be told by their height: y = 0 is the fullest,
  // h / 2 the seam.
  for (let i = 0; i < position.count; i++) {
    const z = position.getZ(i);
    if (Math.abs(position.getY(i)) < 1e-6) middle = Math.max(middle, z);
    if (position.getY(i) > h / 2 - 1e-6) seam = Math.max(seam, z);
  }
  expect(middle).toBeCloseTo(d / 2, 5);
  expect(seam).toBeCloseTo(0.04 * (d / 2), 5);
});
