// What makes the streets alive: details on the ground, parked bicycles, cars that drive.
//   --view=lawn,kerb,…   from where; see VIEWS
//   --light=dusk         day when missing
//   --lite=1             as on a phone
//   --after=40           seconds that the cars have driven
import { Vector3 } from 'three';
import { buildShell } from '../../../src/district/building/shell';
import { createCanal } from '../../../src/district/canal';
import { createDetails } from '../../../src/district/details';
import { OFF } from '../../../src/district/frame';
import { createRow, fillRow } from '../../../src/district/houses/rows';
import { createKit } from '../../../src/district/kit';
import { tunnelLane } from '../../../src/district/layout';
import { createPark } from '../../../src/district/park';
import { createSite } from '../../../src/district/site';
import { createStreets } from '../../../src/district/streets';
import { createBikes } from '../../../src/district/streets/bikes';
import { car, loadProps } from '../../../src/district/streets/parkedcars';
import { createTraffic } from '../../../src/district/traffic';
import { tramDist } from '../../../src/district/tram/line';
import { plantTrees } from '../../../src/district/trees';
import { placeTrees } from '../../../src/district/trees/slots';
import { createYard } from '../../../src/district/yard';
import { preloadTex } from '../../../src/room/tex';
import { dayOf, outdoors, shineOn } from '../outdoors';
import type { Studio, View } from '../studio';

const EYES = 1.82;
const stand = (x: number, z: number, at: View['at'], fov = 66): View => ({ from: [x, EYES, z], at, fov });

/**
 * Positions are in the district's own coordinates; `inWorld` moves them by `OFF` before the
 * picture is taken.
 */
const VIEWS: Record<string, View> = {
  lawn: stand(-30.6, 21.2, [-35.5, 0.3, 24]),
  blades: { from: [-33.4, 0.9, 21.6], at: [-34.6, 0.15, 22.6], fov: 50 },
  yard: stand(2.4, -11.2, [-1, 0.2, -18]),
  kerb: stand(-8.6, 9, [-6.4, 0.4, 10.8], 60),
  far: stand(19, 18.9, [22.2, 0.4, 17.2], 60),
  rail: stand(37, -13, [39.4, 0.5, -16.4], 60),
  backs: stand(-9.4, -11.6, [-7, 0.4, -8.4], 60),
  floor: { from: [1, 1.5, 9.6], at: [1.9, 0.1, 10.9], fov: 50 },
  gutter: { from: [4.5, 1.3, 11.9], at: [5.3, 0, 11], fov: 50 },
  street: stand(-6, 9.6, [20, 1.4, 14.2]),
  west: stand(2, 18.4, [-30, 1.4, 13.2]),
  bridge: stand(37, 18.6, [50, 0.6, 16]),
};

/**
 * Builds the district piece by piece on one `site`, lets the cars drive for a while without
 * rendering, and then shoots the views asked for. Time stands still for the cars between the
 * views, so all pictures show the same moment of traffic.
 */
export default async function traffic(studio: Studio) {
  const { args, renderer, shoot } = studio;
  await preloadTex();
  const { scene, sun } = outdoors(studio, dayOf(studio));
  const site = createSite({ scene } as never);
  const { world, camL } = site;
  const kit = createKit(site);
  createStreets(site, kit);
  placeTrees(site);
  createCanal(site, kit);
  createPark(site, kit);
  createYard(site, kit);
  world.add(buildShell(kit));
  const row = createRow({ parent: world, lit: site.cityWin });
  // The gaps between the stretches stay free of houses. The row at z = 20 is turned by half a
  // circle against the one at z = 8, and `finish` follows once both are filled.
  for (const [from, to] of [[-48, -38], [-26, 35]]) fillRow(row, { from, to, line: 20, ry: Math.PI, k0: 2, depth: 11 }); // biome-ignore format: rows
  for (const [from, to] of [[-48, -25], [-16, -6.2], [6.2, 16], [28, 35]]) fillRow(row, { from, to, line: 8, ry: 0, k0: 4, depth: 8 }); // biome-ignore format: rows
  row.finish();
  // `PARKED` stands further down as a constant, which works because this function runs only after
  // the module has been evaluated.
  for (const [x, z, kind, ry] of PARKED) car(site, x, z, '#7d2f2a', kind, ry);
  await loadProps(site);
  // Trees are planted with `lite` whatever the arguments say; `--lite` reaches only the details.
  await plantTrees(world, site.TREES, { lite: true });

  // The first time includes the waiting inside `createDetails`, the second covers just the call of
  // `createBikes`.
  const began = performance.now();
  const details = await createDetails(site, Boolean(args.lite));
  const between = performance.now();
  createBikes(site);
  console.warn(
    `details ${(between - began).toFixed()} ms, bicycles ${(performance.now() - between).toFixed()} ms,`,
    details.stats(),
  );
  const { kiez, carSlots } = site;
  // Holds just what is handed to the traffic here: no people on the streets, and a player who
  // stands at z = -90, far from all the views.
  const D = { world, OFF, carSlots, peds: [], tunnelLane, tramDist, traffic: kiez.traffic };
  const cars = createTraffic({ D, sfx: { click() {} }, playerPos: () => new Vector3(0, 0, -90) });
  // Small steps rather than one big leap: the default of 30 seconds makes about 600 updates.
  for (let t = 0; t < Number(args.after ?? 30); t += 0.05) cars.update(0.05);

  const inWorld = ([x, y, z]: View['from']): View['from'] => [x + OFF.x, y, z + OFF.z];
  for (const name of (args.view ?? 'lawn,kerb,street').split(',')) {
    const view = VIEWS[name];
    // The details get the camera in district coordinates, while the sun and the picture below need
    // world coordinates. They are updated before the shot, so that it shows them as they are for
    // this view.
    camL.set(...view.from);
    details.update(0.2, camL);
    const [from, at] = [inWorld(view.from), inWorld(view.at)];
    shineOn(sun, { from, at });
    // The counts then cover everything rendered since the reset, and start from nothing for each
    // view.
    renderer.info.autoReset = false;
    renderer.info.reset();
    // `from` and `at` come after the spread and so replace the district coordinates, while the
    // view keeps its `fov`.
    await shoot(name, scene, { ...view, from, at });
    const { calls, triangles } = renderer.info.render;
    console.warn(`${name}: ${calls} draw calls, ${triangles} triangles`);
  }
}

/**
 * Without a fourth entry `car` receives undefined as the angle.
 */
const PARKED: readonly (readonly [x: number, z: number, kind: string, ry?: number])[] = [
  [-24.05, -15, 'normalcar1', 0],
  [24.05, 1.5, 'taxi', Math.PI],
  [-15, -42.05, 'suv'],
  [16, -42.05, 'normalcar2'],
  [-24.05, 2.5, 'sportscar', 0],
];
