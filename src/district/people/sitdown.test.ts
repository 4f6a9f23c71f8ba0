import { Object3D, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { somebody } from '../people.fixture';
import { keepOffSeat } from './sitdown';

const EAST = Math.PI / 2;

test.each([
  ['a chair at a table', false, [4, 4.56]],
  ['a bench', true, [4.44, 5]],
])('people stand beside %s until they sit', (_, open, [x, z]) => {
  const p = somebody(4, 5, { phase: 'chill', seatAt: { k: 'a', x: 4, z: 5, ry: EAST, open } });
  p.o.rotation.y = 2;
  const place = () => {
    keepOffSeat(p);
    p.o.updateMatrixWorld(true);
    return p.body.getWorldPosition(new Vector3());
  };
  expect(place().x).toBeCloseTo(x);
  expect(place().z).toBeCloseTo(z);
  p.sitW = 1;
  expect(place().distanceTo(p.o.position)).toBeCloseTo(0);
  // On their way they are where they walk.
  p.sitW = 0;
  p.o.position.x = 5.2;
  expect(place().distanceTo(p.o.position)).toBeCloseTo(0);
});

test.each([
  ['the left wall', -2.4, 4, Math.PI, 1],
  ['the right wall', 2.4, 6, 0, -1],
])('nobody comes out of %s to a chair that faces along it', (_, x, z, ry, inwards) => {
  const p = somebody(x, z, { phase: 'chill', seatAt: { k: 'a', x, z, ry, obj: new Object3D() } });
  keepOffSeat(p);
  p.o.updateMatrixWorld(true);
  expect(p.body.getWorldPosition(new Vector3()).x - x).toBeCloseTo(0.44 * inwards);
});

test('on a bar stool people sit higher than on a chair, and get down from it', () => {
  const p = somebody(0, 5, { phase: 'chill', sitW: 1, seatAt: { k: 'a', x: 0, z: 5, ry: 0, up: 0.3 } });
  keepOffSeat(p);
  expect(p.o.position.y).toBeCloseTo(0.3);
  p.sitW = 0;
  keepOffSeat(p);
  expect(p.o.position.y).toBe(0);
});
