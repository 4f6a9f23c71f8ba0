// What lines the streets: rows of houses with their shops and gateways, lamps, trees and parked cars.
import { breath } from '../room/breath';
import { Batch } from './facade/batch';
import { createGateways } from './houses/gateways';
import { masonry } from './houses/masonry';
import { createRow, fillRow, type RowSegment, type RowSign } from './houses/rows';
import { shopNames } from './houses/shopnames';
import type { Kit } from './kit';
import type { Site } from './site';
import { type ParkCar, parkCars } from './streets/carslots';
import { createStreetLamps } from './streets/lamps';
import { placeTrees } from './trees/slots';

/** Which way the houses of a row look. */
const [NORTH, EAST, SOUTH, WEST] = [0, Math.PI / 2, Math.PI, -Math.PI / 2];
/** Backs need no more than a wall; where rows meet, one ends a hand's breadth beyond the other. */
const BACK = { depth: 0.4, rear: true };

/** A park lies between the two rows of the far side, the shop between those of its own. Doors are used in this order. */
const ROWS: readonly RowSegment[] = [
  // Main street: the shop's side, then the far one
  { from: -48, to: -28, line: 8, ry: NORTH, k0: 4, depth: 10.5, corner: 'to' },
  { from: -6.25, to: -16, line: 8, ry: NORTH, k0: 6, depth: 13.8, corner: 'to' },
  // A tram stop's shelter stands where its first stairs would be.
  { from: 6.25, to: 16, line: 8, ry: NORTH, k0: 0, depth: 13.8, doorLeft: true, corner: 'to' },
  { from: -48, to: -38, line: 20, ry: SOUTH, k0: 9, depth: 11, corner: 'to' },
  { from: -26, to: 28, line: 20, ry: SOUTH, k0: 2, depth: 11, corner: 'from' },
  // The loop: outside west and south, then inside west, south and east
  { from: -2.5, to: -46, line: -28, axis: 'z', ry: EAST, k0: 1, depth: 10 },
  { from: -28, to: 28, line: -46, ry: NORTH, k0: 7, depth: 10, modernEnd: 13 },
  { from: -6, to: -34, line: -16, axis: 'z', ry: WEST, k0: 3, depth: 5.8, corner: 'to' },
  { from: 10, to: -10, line: -34, ry: SOUTH, k0: 5, depth: 9.8 },
  { from: -6, to: -34, line: 16, axis: 'z', ry: EAST, k0: 8, depth: 5.8, corner: 'to' },
  // The yard
  { from: -6, to: -24, line: -10, axis: 'z', ry: EAST, k0: 2, ...BACK },
  { from: -24, to: -6, line: 10, axis: 'z', ry: WEST, k0: 5, ...BACK },
  { from: -10, to: 10, line: -24, ry: NORTH, k0: 1, ...BACK },
  { from: -10, to: -6.2, line: -6, ry: SOUTH, k0: 3, ...BACK },
  { from: 6.2, to: 10, line: -6, ry: SOUTH, k0: 4, ...BACK },
  // The canal's west bank, and its backs to the loop
  { from: 8, to: -20.75, line: 35, axis: 'z', ry: EAST, k0: 0, depth: 6.8, corner: 'from' },
  { from: -23.25, to: -52, line: 35, axis: 'z', ry: EAST, k0: 5, depth: 6.8 },
  { from: 20, to: 62, line: 35, axis: 'z', ry: EAST, k0: 8, depth: 6.8, corner: 'from' },
  { from: 8, to: -20.75, line: 28, axis: 'z', ry: WEST, k0: 3, ...BACK },
  { from: -23.25, to: -46, line: 28, axis: 'z', ry: WEST, k0: 6, ...BACK },
  // Its far bank
  { from: 8, to: -20.75, line: 52.5, axis: 'z', ry: WEST, k0: 2, depth: 9.5, corner: 'from' },
  { from: -23.25, to: -52, line: 52.5, axis: 'z', ry: WEST, k0: 10, depth: 9.5, modernEnd: 15 },
  { from: 11, to: 62, line: 59, axis: 'z', ry: WEST, k0: 6, depth: 10, modernEnd: 16, corner: 'from' },
];

/** Resolves when everything stands: a hundred houses take a while, and the page gets its turn between them. */
export async function createFrontages(site: Site, kit: Kit, car: ParkCar) {
  const { world, colliders, cityWin: lit, HOUSE_DOORS, ROOFS } = site;
  const { M } = masonry(kit);
  const areas = createAreas(() => new Batch(M));

  const signs: RowSign[] = [];
  for (const segment of ROWS) {
    const row = createRow({ lit, batchAt: areas.at });
    fillRow(row, segment);
    const built = row.finish();
    colliders.push(...built.colliders);
    ROOFS.push(...built.roofs);
    if (!segment.rear) HOUSE_DOORS.push(...built.doors);
    signs.push(...built.signs);
    await breath();
  }
  createGateways(site, M, areas.at);
  for (const batch of areas.all()) {
    batch.build(world);
    await breath();
  }
  world.add(shopNames(signs));

  createStreetLamps(site);
  placeTrees(site);
  parkCars(car);
}

const CUTS = { x: [-22, 22], z: [-22, 8] };

/** Houses of an area are one mesh, whatever their row, and areas behind the camera are not drawn. */
function createAreas(make: () => Batch) {
  const batches = new Map<string, Batch>();
  const part = (cuts: readonly number[], v: number) => cuts.filter((cut) => v > cut).length;
  return {
    at(x: number, z: number) {
      const key = `${part(CUTS.x, x)} ${part(CUTS.z, z)}`;
      let batch = batches.get(key);
      if (!batch) {
        batch = make();
        batches.set(key, batch);
      }
      return batch;
    },
    all: () => batches.values(),
  };
}
