import { PerspectiveCamera, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { closest, facing } from './crosshair';

type Place = [x: number, y: number, z: number];

/** Looks from the middle of the grow room along its length, at the wall to the hall. */
const camera = new PerspectiveCamera();
camera.position.set(0, 1.6, 2);
camera.lookAt(0, 1.6, 4);

const place = new Vector3();
const placeOf = (p: Place) => place.set(...p);

test.each<[string, number | null, Place[]]>([
  [
    'the one closest to the middle, though another is nearer',
    1,
    [
      [0.2, 1.6, 3],
      [0.1, 1.6, 3.5],
      [0.5, 1.6, 3.5],
    ],
  ],
  ['nothing beside the cone', null, [[0.4, 1.6, 3]]],
  ['nothing out of reach', null, [[0, 1.6, 5.1]]],
  ['nothing right at the eyes', null, [[0, 1.6, 2.1]]],
  ['nothing behind the player', null, [[0, 1.6, 1]]],
  [
    'what stands beside the line, not what hangs behind the wall',
    1,
    [
      [0, 1.6, 4.3],
      [0.3, 1.6, 3.5],
    ],
  ],
])('of things: %s', (_, i, things) => {
  const found = closest(camera, things, placeOf, { from: 0.2, reach: 3, cone: 0.96 });
  expect(found).toBe(i === null ? null : things[i]);
});

test('a thing with a narrower cone of its own gives way to one farther off the middle', () => {
  const things: Place[] = [
    [0.25, 1.6, 3],
    [0.3, 1.6, 3],
  ];
  const cone = (thing: Place) => (thing === things[0] ? 0.98 : 0.95);
  expect(closest(camera, things, placeOf, { reach: 3, cone })).toBe(things[1]);
});

test.each<[string, number | null, Place[]]>([
  [
    'the one in front, though another stands closer to the middle',
    1,
    [
      [0, 1.2, 3.8],
      [0.3, 1.2, 3],
    ],
  ],
  [
    'somebody farther off takes up more room',
    1,
    [
      [0.57, 1.6, 3],
      [0.57, 1.6, 3.9],
    ],
  ],
  ['nobody behind the wall', null, [[0, 1.2, 4.5]]],
  ['nobody who stands too close', null, [[0, 1.2, 2.2]]],
])('of people: %s', (_, i, people) => {
  const found = facing(camera, people, placeOf, { from: 0.3, to: 4, wide: 0.5 });
  expect(found).toBe(i === null ? null : people[i]);
});
