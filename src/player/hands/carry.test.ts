/*
 * Builds simple furniture-like meshes, lets the carry hold place the hands on them for a camera,
 * and checks where wrists, palms and grip end up. Each scene goes through one helper that makes a
 * fresh hold and calls `take` once, so no state passes between cases. Hand results are in the
 * camera's frame; the carton case turns them back into the object's frame to measure against its
 * faces.
 */
import { BoxGeometry, CylinderGeometry, Group, Mesh, PerspectiveCamera, Vector3 } from 'three';
import { expect, test } from 'vitest';
import type { HandState } from './action';
import { createHold } from './carry';

const hand = (): HandState => ({ p: new Vector3(), f: new Vector3(), n: new Vector3(), g: 0 });

/** The thing as the carry engine holds it before the eyes. */
function hold(obj: Mesh | Group, yaw: number, turn = 0, pitch = 0) {
  const camera = new PerspectiveCamera();
  camera.position.set(3, 1.6, -2);
  camera.rotation.set(pitch, yaw, 0, 'YXZ');
  // `take` turns the hand directions by `matrixWorldInverse`, which a camera refreshes together
  // with its world matrix.
  camera.updateMatrixWorld();
  obj.position.copy(camera.position).addScaledVector(camera.getWorldDirection(new Vector3()), 0.75);
  // The thing's origin lies 0.45 below the eyes when the view is level, so expected heights start
  // from -0.45.
  obj.position.y -= 0.45;
  obj.rotation.y = yaw + turn;
  const [right, left] = [hand(), hand()];
  return { count: createHold(camera).take(obj, right, left), right, left, camera, obj };
}

const carton = () => new Mesh(new BoxGeometry(0.46, 0.34, 0.38).translate(0, 0.17, 0));

test.each([
  [0, 0],
  [0.8, 0],
  [2.5, 0],
  [0.8, Math.PI / 2],
  [0.8, 0.35],
  [-2, -0.35],
])('facing %f with a carton turned by %f, both palms lie on its sides', (yaw, turn) => {
  const { count, right, left, camera, obj } = hold(carton(), yaw, turn);
  expect(count).toBe(2);
  for (const { p, f, n } of [right, left]) {
    // From the middle of the palm to the carton's skin, in the carton's own frame.
    const palm = obj.worldToLocal(camera.localToWorld(p.clone().addScaledVector(f, 0.08)));
    // Half extents are 0.23 and 0.19, so the larger difference is the distance outside the nearest
    // face. Unturned, a palm at x = 0.254 gives 0.024, while z stays negative.
    const gap = Math.max(Math.abs(palm.x) - 0.23, Math.abs(palm.z) - 0.19);
    expect(gap).toBeGreaterThan(0.01);
    expect(gap).toBeLessThan(0.04);
    expect(palm.y).toBeCloseTo(0.17);
    expect(n.x * p.x).toBeLessThan(0);
  }
});

test('looking up or down, the hands stay upright with what they hold', () => {
  const { right, camera } = hold(carton(), 0.8, 0, 0.5);
  // Had the fingers followed the camera's pitch of 0.5, this would be about 0.52.
  expect(right.f.clone().transformDirection(camera.matrixWorld).y).toBeCloseTo(0.05, 2);
});

test('a small thing stands on the right hand, the left stays free', () => {
  const { count, right, left } = hold(
    new Mesh(new CylinderGeometry(0.04, 0.04, 0.12).translate(0, 0.06, 0)),
    1,
  );
  expect(count).toBe(1);
  // The cylinder's middle is at -0.39; half its height and 0.02 more give -0.47.
  expect(right.p.toArray()).toEqual([0.02, -0.47, -0.69].map((v) => expect.closeTo(v)));
  expect(right.n.y).toBeGreaterThan(0.9);
  expect(left).toEqual(hand());
});

test('a table is held by its pole', () => {
  const table = new Group().add(
    new Mesh(new CylinderGeometry(0.3, 0.3, 0.03).translate(0, 0.75, 0)),
    new Mesh(new CylinderGeometry(0.03, 0.03, 0.75).translate(0, 0.375, 0)),
  );
  const { right, left } = hold(table, 0.4);
  expect(right.p.x).toBeLessThan(0.07);
  expect(left.p.x).toBeGreaterThan(-0.07);
  expect(right.g).toBeGreaterThan(0.5);
});

test('a coat rack is held by its pole, which is not in its middle', () => {
  const rack = new Group().add(
    new Mesh(new CylinderGeometry(0.02, 0.02, 1.7).translate(0, 0.85, 0)),
    new Mesh(new BoxGeometry(0.4, 0.05, 0.3).translate(0.06, 1.5, 0)),
  );
  const { right, left } = hold(rack, 0.4);
  // Each palm is 0.02 + 0.024 from the pole's axis, 0.088 between both, although the pole stands
  // 0.06 beside the outline's middle.
  expect(right.p.x - left.p.x).toBeLessThan(0.12);
});

test('fingers close around a jar and under a box, and lie flat under a tray', () => {
  const grip = (w: number, h: number) => hold(new Mesh(new BoxGeometry(w, h, w)), 0).right.g;
  expect(grip(0.1, 0.17)).toBeGreaterThan(0.5);
  expect(grip(0.2, 0.17)).toBeGreaterThan(0.5);
  // Only this box is both lower than 0.08 and wider than 0.13, which opens the hand fully.
  expect(grip(0.2, 0.02)).toBe(0);
});

test('a laptop is held by its keyboard, an open rack by its outline', () => {
  const laptop = new Group().add(
    new Mesh(new BoxGeometry(0.34, 0.02, 0.24).translate(0, 0.01, 0)),
    new Mesh(new BoxGeometry(0.34, 0.22, 0.01).translate(0, 0.13, -0.12)),
  );
  expect(hold(laptop, 0.4).right.p.y).toBeCloseTo(-0.45 + 0.015);
  const board = (y: number) => new Mesh(new BoxGeometry(0.8, 0.02, 0.3).translate(0, y, 0));
  const { right } = hold(new Group().add(board(0.01), board(0.5), board(1)), 0.4);
  // At 0.3 the sideways rays pass between the boards, so half the width, 0.4, counts.
  expect(right.p.y).toBeCloseTo(-0.45 + 0.3);
  expect(right.p.x).toBeGreaterThan(0.4);
});
