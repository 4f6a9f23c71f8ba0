/*
 * Puts the crew into an empty site, checks where its three figures stand, then compares the first
 * one's bones with the player far off and near.
 */
import { expect, test, vi } from 'vitest';
import { loadModels } from './characters';
import { createCrew } from './crew';
import { createFigures } from './figures';
import { emptySite, serveFiles } from './people.fixture';

test('the crew works while the player is near, and wears no parcels', async () => {
  serveFiles();
  const { site } = emptySite();
  await loadModels(site, new URLSearchParams('bezmh'));
  vi.unstubAllGlobals();
  // Only what createCrew() adds is wanted, so the count is taken before it.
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
  // About 54 from the first figure, so half a second has to leave its bones as they were; the next
  // place is under 9 away.
  site.camL.set(0, 1.7, 9);
  update(0.5);
  expect(pose()).toEqual(still);
  site.camL.set(-8, 1.7, -36);
  update(0.5);
  expect(pose()).not.toEqual(still);
});
