/*
 * Checks which places count as out of sight, by giving createSight() the houses, a camera and an
 * eye and asking misses() about an area. sees() turns the answer round, so the table reads as what
 * can be seen. The houses stand 100 m from the origin, away from the hall and the grow room that
 * sight.ts knows by itself; cases with `at: 0` put the viewer and the place there instead.
 */
import { BoxGeometry, Group, Mesh, PerspectiveCamera, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { OFF } from './frame';
import { areaOf, createSight } from './sight';

/** Far from the shop: two rows with a lane between them, the second of houses that are not equally deep. */
const X = 100;
/**
 * The first two have equal depth and share a wall, so they are merged into one block. The last two
 * differ in `z0` and stay apart, but the metres of both count together.
 */
const HOUSES = [
  { x0: -20, x1: -10, z0: -10, z1: 0, top: 12 },
  { x0: -10, x1: -1.25, z0: -10, z1: 0, top: 12 },
  { x0: 1.25, x1: 12, z0: -10, z1: 0, top: 12 },
  { x0: 12, x1: 20, z0: -6, z1: 0, top: 12 },
].map((house) => ({ ...house, x0: X + house.x0, x1: X + house.x1 }));

/** Somebody at (x, z) from the lane's mouth, seen from (0, 20) by who looks south, or turned by so much. */
function sees(x: number, z: number, { from = [0, 20], yaw = 0, pitch = 0, at = X, height = 0 } = {}) {
  const camera = new PerspectiveCamera(70, 1.8);
  camera.rotation.set(pitch, yaw, 0, 'YXZ');
  camera.updateMatrixWorld();
  const eye = new Vector3(at + from[0], 1.7, from[1]);
  const around = { x0: at + x - 0.5, x1: at + x + 0.5, z0: z - 0.5, z1: z + 0.5 };
  return !createSight(HOUSES, camera, eye).misses(around, height);
}

// With 70 degrees and 1.8 the picture widens by 1.26 m to each side per metre ahead. The place at
// (23, 5) begins 22.5 m aside and 15.5 m ahead: 19.5 m would leave it out, the shadow's margin of
// 4.8 m lets it in. Behind the house at (-5, -20) the view over the roof begins about 22 m up, so
// 12 stays hidden and 30 shows.
test.each<[string, boolean, Parameters<typeof sees>]>([
  ['in the street', true, [5, 8]],
  ['behind a house', false, [-8, -20]],
  ['behind the wall between two houses', false, [-15, -20]],
  ['behind two that are not equally deep', false, [19.2, -12]],
  ['at the end of the lane', true, [0, -30]],
  ['beside the lane, seen aslant through it', true, [-2.6, -20, { from: [1, 8] }]],
  ['in a doorway', true, [5, -0.6]],
  ['at a corner', true, [20.9, -1.4]],
  ['beside the picture', false, [40, 15]],
  ['there, once one turns to them', true, [40, 15, { yaw: -1.4 }]],
  ['just beside it, with a shadow', true, [23, 5]],
  ['behind the camera', false, [0, 34]],
  ['at the feet of who looks down', true, [2, 21, { pitch: -1.5 }]],
  ['before the house that the camera stands in', true, [-5, 8, { from: [-5, -5], yaw: Math.PI }]],
  ['behind the hall, where the grow room is', false, [0, -14, { at: 0 }]],
  ['in the hall, from before its front', true, [4, 4, { at: 0 }]],
  ['there, from beside the shop', false, [4, 4, { at: 0, from: [20, 6], yaw: 1.5 }]],
  ['there, from the grow room', true, [1, 4, { at: 0, from: [1.4, -3], yaw: Math.PI }]],
  ['before the shop, from the hall', true, [-4, 14, { at: 0, from: [0, 4], yaw: Math.PI }]],
  ['beside it, from the hall', false, [-22, 13, { at: 0, from: [0, 4], yaw: Math.PI / 2 }]],
  ['behind a house, as high as that', false, [-5, -20, { height: 12 }]],
  ['there, and high enough to look over it', true, [-5, -20, { height: 30 }]],
])('%s: %s', (_, seen, [x, z, how]) => {
  expect(sees(x, z, how)).toBe(seen);
});

test('a large place is in sight as soon as a corner of it is', () => {
  const camera = new PerspectiveCamera(70, 1.8);
  const eye = new Vector3(X, 1.7, 20);
  const houses = HOUSES.slice(0, 1);
  const sight = createSight(houses, camera, eye);
  const yard = { x0: X - 19, x1: X - 1, z0: -30, z1: -12 };
  expect(sight.misses(yard)).toBe(false);
  // Houses come one after the other.
  houses.push(HOUSES[1]);
  // The line to the yard's corner at (-1, -12) passes the back of the houses at x = -0.94, still
  // inside the lane that begins at -1.25.
  expect(sight.misses(yard)).toBe(false);
  // The sight keeps this very vector and array: it reads the eye anew and rebuilds its blocks once
  // the number of houses has changed.
  eye.x = X - 10;
  expect(sight.misses({ ...yard, x1: X - 5 })).toBe(true);
});

test('whoever stands in a yard sees it, though the house before them hides its edges', () => {
  const eye = new Vector3(X - 10, 1.7, 6);
  const sight = createSight(HOUSES, new PerspectiveCamera(70, 0.5), eye);
  expect(sight.misses({ x0: X - 19, x1: X - 1, z0: -12, z1: 14 })).toBe(false);
});

test('a place is known by where it stands in the city, also before the first picture', () => {
  const still = new Mesh(new BoxGeometry(4, 1, 6));
  still.updateMatrixWorld();
  // Its world matrix dates from before it had parents, so areaOf() must update the whole chain or
  // the city's offset would be missing.
  still.matrixAutoUpdate = false;
  const place = new Group().add(still);
  const city = new Group().add(new Group().add(place));
  city.position.copy(OFF);
  const { x0, x1, z0, z1 } = areaOf(place);
  expect([x0, x1, z0, z1].map((edge) => Number(edge.toFixed(3)))).toEqual([-2, 2, -3, 3]);
});
