/*
 * Checks whether a wall stands between two points and how far an aiming ray gets. The table relies
 * on the room's own walls and doors. The two tests after it push a box into the shared `walls` or
 * `screens` and pop it at the end, since a box left there would shorten later rays.
 */
import { Box3, Ray, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { BACK_X, DOOR_X } from '../core/layout';
import { behindWall, screens, sight, walls } from './sight';

type Place = [x: number, y: number, z: number];

test.each<[string, boolean, Place, Place]>([
  ['across the room', false, [-4, 1.6, -3.9], [4.9, 0, 3.9]],
  ['from the room onto the shelf behind the counter', true, [-0.5, 1.6, 3], [-0.5, 1.25, 4.34]],
  ['from the hall at a shelf on the side wall', true, [-4.5, 1.6, 5], [-4.7, 1, 2.2]],
  ['through the door to the hall', false, [DOOR_X, 1.6, 3], [DOOR_X + 0.2, 0, 5]],
  ['through the back door', false, [BACK_X, 1.6, -3], [BACK_X, 0, -5]],
  ['past a door', true, [DOOR_X - 1, 1.6, 3], [DOOR_X - 1, 0, 5]],
  ['through a side wall', true, [4.5, 1.6, 0], [5.6, 1, 0]],
  ['along the outside of a wall', false, [5.6, 1.6, -3], [5.6, 1, 3]],
  ['in the street', false, [3, 1.6, 15], [-3, 0, 16]],
])('%s: in the way is %s', (_, hidden, from, to) => {
  expect(behindWall(new Vector3(...from), new Vector3(...to))).toBe(hidden);
});

test('a wall that the city has put up ends the aim and hides people', () => {
  walls.push(new Box3(new Vector3(0.55, 0, 14), new Vector3(2.6, 3, 14.2)));
  const [outside, table] = [new Vector3(1.5, 1.7, 15), new Vector3(1.5, 1, 13.5)];
  const ray = new Ray(outside, table.clone().sub(outside).normalize());
  // The near face is 0.8 m off in z, which along the sloping ray makes 0.8 × 1.655 / 1.5, about
  // 0.88.
  expect(sight(ray, 2.6)).toBeLessThan(1);
  expect([behindWall(outside, table), behindWall(table, outside)]).toEqual([true, true]);
  // Past its end.
  expect(behindWall(outside.setX(0), table.setX(0))).toBe(false);
  walls.pop();
});

test('the till hides the display case behind it', () => {
  screens.push(new Box3(new Vector3(1.8, 1.1, 6.9), new Vector3(2.2, 1.4, 7.1)));
  const at = (y: number) => {
    const eye = new Vector3(2, 1.6, 6);
    return sight(new Ray(eye, new Vector3(2, y, 7).sub(eye).normalize()), 2.6);
  };
  // This ray meets the front at z = 6.9 at a height of 1.285, inside the box.
  expect(at(1.25)).toBeCloseTo(0.96, 1);
  // At z = 6.9 this one is still 1.51 high, over the top at 1.4, so the full reach remains.
  expect(at(1.5)).toBe(2.6);
  screens.pop();
});
