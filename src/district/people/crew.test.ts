/*
 * Sets up the road crew with loaded characters and checks its places, its animation by distance
 * and the way it turns passers-by aside. The crew is whatever `createCrew` adds to the world, and
 * the returned `update` drives all the rest.
 */
import { Object3D } from 'three';
import { expect, test } from 'vitest';
import { createFigures } from '../figures';
import { withCharacters } from '../people.fixture';
import type { PedRecord } from '../types';
import { createCrew } from './crew';

test('the crew works while the player is near and wears no parcels; people walk round it', async () => {
  const site = await withCharacters();
  const before = site.world.children.length;
  const update = createCrew(
    site,
    createFigures(site, () => {}),
  );
  const crew = site.world.children.slice(before);
  expect(crew.map(({ position: { x, y, z } }) => [x, y, z])).toEqual([
    [-8.2, 0.12, -44.6],
    [-6.4, 0.12, -45.2],
    [-10.6, 0.12, -45.3],
  ]);
  const pose = () => {
    const bones: number[] = [];
    crew[0].traverse((o) => 'isBone' in o && bones.push(...o.quaternion.toArray()));
    return bones;
  };
  const still = pose();
  // Some 54 m away, 2940 when squared, beyond the 2000 within which they move. The next place
  // gives 74, near enough for hands and faces too.
  site.camL.set(0, 1.7, 9);
  update(0.5);
  expect(pose()).toEqual(still);
  site.camL.set(-8, 1.7, -36);
  update(0.5);
  expect(pose()).not.toEqual(still);

  // Somebody who comes along the pavement walks round the one who kneels there.
  const o = new Object3D();
  site.peds.push({ o } as PedRecord);
  let closest = 9;
  for (let x = -12; x < -4; x += 0.04) {
    // Only z keeps what `update` pushed aside, as x is set anew at each step. Unpushed, the way
    // would pass 0.1 m from the kneeling worker.
    o.position.set(x, 0.12, o.position.z || -44.5);
    update(1 / 30);
    for (const { position } of crew) closest = Math.min(closest, o.position.distanceTo(position));
  }
  expect(closest).toBeGreaterThan(0.3);
});
