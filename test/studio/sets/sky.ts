// The streets under the sky at any time of the day and the year, drawn as the game draws them.
//   --when=noon,dusk,…     see MOMENTS; or a month and an hour, as in 10.2@15.5
//   --view=street,canal,…  from where; see VIEWS
//   --quality=low          as on phones: no shadows, nothing finished
import {
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  PerspectiveCamera,
  Scene,
  SphereGeometry,
} from 'three';
import { dayFromSun, seasonInfo } from '../../../src/core/season';
import type { SeasonInfo } from '../../../src/core/types';
import { createBuilding } from '../../../src/district/building';
import { createCanal } from '../../../src/district/canal';
import { CURB, OFF } from '../../../src/district/frame';
import { groundL } from '../../../src/district/ground';
import { createRow, fillRow } from '../../../src/district/houses/rows';
import { createInterior } from '../../../src/district/interior';
import { createKit, type Kit } from '../../../src/district/kit';
import { createSeasons } from '../../../src/district/seasons';
import { createSite, type Site } from '../../../src/district/site';
import { createSky } from '../../../src/district/sky';
import { createStreets } from '../../../src/district/streets';
import { createMetro } from '../../../src/district/streets/metro';
import { createTunnels } from '../../../src/district/streets/tunnels';
import { createTram } from '../../../src/district/tram';
import { tramS } from '../../../src/district/tram/line';
import { createTramMotion } from '../../../src/district/tram/motion';
import { createTramStops } from '../../../src/district/tram/stops';
import { plantTrees } from '../../../src/district/trees';
import type { TreeSlot } from '../../../src/district/types';
import { preloadTex } from '../../../src/room/tex';
import { createFX } from '../../../src/shell/picture/fx';
import type { Studio, View } from '../studio';

/** Month (0 is the 1st of January) and hour, and what falls from the sky. */
const MOMENTS: Record<string, [month: number, hour: number, falling?: number]> = {
  noon: [6.4, 12.5],
  golden: [6.4, 21.3],
  dusk: [6.4, 22.2],
  night: [6.4, 23.9],
  spring: [4, 11],
  autumn: [9.8, 13],
  late: [10.5, 11],
  firstsnow: [11.5, 12, 0.5],
  winter: [0.5, 12],
  snowing: [0.5, 13, 0.9],
  winternight: [0.5, 20, 0.8],
  thaw: [2.1, 12],
};

/**
 * Eye height 1.82 and a wide angle. Coordinates are those of the district; its offset in the world
 * is added only when the camera is placed.
 */
const stand = (x: number, z: number, at: View['at']): View => ({ from: [x, 1.82, z], at, fov: 70 });
const VIEWS: Record<string, View> = {
  street: stand(-3, 10.2, [24, 3.4, 15]),
  west: stand(12, 18.4, [-30, 3.5, 12]),
  shop: stand(3, 18.6, [0, 2.2, 8]),
  canal: stand(39, -8, [45, -0.5, -30]),
  litter: stand(8.6, 9.4, [10.4, 0, 11.5]),
  sky: stand(44, 12, [20, 17, -26]),
  east: stand(44, 18, [60, 9, 60]),
  tunnel: stand(-44, 10, [-56, 1.2, 17]),
  metro: stand(6.5, 17.6, [10, 0.6, 19.1]),
  tram: stand(5, 9, [10, 1.5, 13]),
  hall: stand(0.5, 3.6, [1, 1.6, 12]),
};

export default async function sky({ args, environment, renderer, save, width, height }: Studio) {
  // Awaited before anything is built, so that no picture is taken while textures are still
  // loading.
  await preloadTex();
  const low = args.quality === 'low';
  renderer.shadowMap.enabled = !low;
  const camera = new PerspectiveCamera(70, width / height, 0.05, 160);
  const scene = new Scene();
  scene.environment = environment;
  scene.environmentIntensity = 0.22;
  // Only the scene, the camera and a level are given; a maker that reads anything else from the
  // context would find it undefined.
  const site = createSite({ scene, camera, state: () => ({ level: 1 }) } as never);
  // Must finish before the sky and the seasons are made: it fills site.TREES and site.streetBulbs
  // and plants the trees.
  await build(site, createKit(site), low);
  const { setTod, applySky, updateClouds, sunFollow, skyCol, fog, lamps } = createSky(site);
  setTod(1, 0);
  const D = { world: site.world, trees: site.TREES, groundL, skyCol, fog, lamps };
  const seasons = createSeasons({ D, camera, scene, lite: low });
  // On low quality there is no finishing, and the loop renders straight to the canvas.
  const fx = low ? null : createFX(renderer, scene, camera);
  fx?.setSize(width, height);

  for (const when of (args.when ?? 'noon').split(',')) {
    const [month, hour, falling = 0] = MOMENTS[when] ?? when.split('@').map(Number);
    // seasonInfo is given months two lower than here: noon passes 4.4 for 6.4, and January's 0.5
    // becomes -1.5. The falling of the moment replaces whatever seasonInfo says.
    const info: SeasonInfo = { ...seasonInfo(month - 2, null, hour), falling };
    const dayF = dayFromSun(hour, info.sun);
    for (const name of (args.view ?? 'street').split(',')) {
      const { from, at, fov } = VIEWS[name];
      camera.fov = fov ?? 70;
      // The camera lives in world coordinates, so the offset is added to the place here and to the
      // target below. site.camL keeps the place without it, and both must be set for each view.
      camera.position.set(...from).add(OFF);
      camera.lookAt(at[0], at[1], at[2] + OFF.z);
      camera.updateProjectionMatrix();
      site.camL.set(...from);
      const outdoors = name !== 'hall';
      // Fifteen seconds in steps of 0.1, after the camera has moved. One seasons object serves all
      // the moments, so it needs time to get from the last one to this.
      for (let i = 0; i < 150; i++) seasons.update(0.1, info, { outdoors });
      setTod(dayF, 0);
      applySky(true);
      updateClouds(1);
      // The last two numbers are the direction of sight on the ground, target minus eye; the
      // offset would cancel out.
      sunFollow(camera.position.x, camera.position.z, at[0] - from[0], at[2] - from[2]);
      // Finishing takes several passes, and by default three.js starts counting anew at each
      // render. Counting by hand adds them all up.
      renderer.info.autoReset = false;
      renderer.info.reset();
      // Read as a number before the picture, because the list itself grows. The difference
      // afterwards is how many shaders this view had to compile, which tends to be most for the
      // first one.
      const programs = renderer.info.programs?.length;
      fx?.mood(outdoors ? 0 : 1, 1 - dayF);
      if (fx) fx.render(1);
      else renderer.render(scene, camera);
      const { calls, triangles } = renderer.info.render;
      const compiled = (renderer.info.programs?.length ?? 0) - (programs ?? 0);
      console.warn(`${when} ${name}: ${calls} draw calls, ${triangles} triangles, ${compiled} new programs`);
      await save(`sky-${when}-${name}${low ? '-low' : ''}`, renderer.domElement);
    }
  }
}

/**
 * Sets up the district in order: the building comes first because the interior needs it, and the
 * tram before its motion. It is async only for the trees, so callers must await it or the first
 * picture may lack them.
 */
async function build(site: Site, kit: Kit, lite: boolean) {
  createInterior(site, kit, createBuilding(site, kit));
  createStreets(site, kit);
  createCanal(site, kit);
  createTunnels(site, kit);
  createMetro(site, kit);
  createTramStops(site, kit);
  createTram(site);
  lamps(site, kit);
  // Parks the tram at x 12 on its line. The update with no time passing moves the model there
  // without driving it on. Without a tram the values land in an object that nobody keeps.
  Object.assign(site.kiez.tram ?? {}, { st: 'stop', t: 99, s: tramS(12) });
  createTramMotion(site).updateKiez(0);
  const { MAT } = kit;
  // Houses are gathered in one row object: every fillRow has to come before finish.
  const row = createRow({
    maps: { brick: MAT.brick.map, plaster: MAT.plaster.map, concrete: MAT.concrete.map } as never,
    parent: site.world,
    lit: site.cityWin,
  });
  const front = { depth: 8 };
  fillRow(row, { from: -48, to: -28, line: 8, k0: 4, ...front });
  fillRow(row, { from: -6.25, to: -16, line: 8, k0: 6, ...front });
  fillRow(row, { from: 6.25, to: 16, line: 8, k0: 0, ...front });
  fillRow(row, { from: -26, to: 28, line: 20, ry: Math.PI, k0: 2, ...front });
  // With axis z the line is an x instead: the two rows beside the canal stand at 35 and 52.5 and
  // are turned opposite ways.
  fillRow(row, { from: 8, to: -20.75, line: 35, axis: 'z', ry: Math.PI / 2, k0: 0, depth: 6.8 });
  fillRow(row, { from: 8, to: -20.75, line: 52.5, axis: 'z', ry: -Math.PI / 2, k0: 2, depth: 8 });
  row.finish();
  // Added to the array already in site, which the seasons receive later.
  site.TREES.push(...TREES);
  const planted = new Group();
  site.world.add(planted);
  await plantTrees(planted, TREES, { lite });
}

/** Poles with a bulb each, where lamps stand. */
function lamps(site: Site, { MAT }: Kit) {
  // Each entry is x, z and the direction in which the bulb hangs out from its pole: [-44, 10.6, 0,
  // 1] has its bulb at z 10.6 + 0.9 = 11.5.
  const at = [
    ...[-44, -30, -16, 26].map((x) => [x, 10.6, 0, 1]),
    ...[-37, -9, 5, 19, 33].map((x) => [x, 17.4, 0, -1]),
    ...[-48, -33, -3].map((z) => [39.2, z, 1, 0]),
  ];
  for (const [x, z, dx, dz] of at) {
    const pole = new Mesh(new CylinderGeometry(0.06, 0.09, 4.8), MAT.dark);
    // 4.8 high around a middle at 2.52, so the foot is at 0.12 and the tip at 4.92.
    pole.position.set(x, 2.52, z);
    const bulb = new Mesh(new SphereGeometry(0.13), new MeshBasicMaterial({ color: '#555' }));
    bulb.position.set(x + 0.9 * dx, 4.54, z + 0.9 * dz);
    site.streetBulbs.push(bulb);
    site.world.add(pole, bulb);
  }
}

/**
 * slot and TREES are constants set after the functions that use them. That works because those run
 * only once the whole module has been read; a use at the top of the module would fail.
 */
const slot = (x: number, z: number, k: number, s: number, mr: number): TreeSlot => ({
  x,
  z,
  k,
  s,
  mr,
  y: CURB,
});
/**
 * Two rows along the street at z 10.5 and 17.5, then one on each side of the canal. In the first
 * row the inner list goes by position, so the tree at x -26 gets 2; both lists must stay equally
 * long.
 */
const TREES = [
  ...[-38, -26, -14, 10, 34].map((x, i) => slot(x, 10.5, [0, 2, 0, 2, 2][i], 0.85, 2.3)),
  ...[-32, -20, -8, 4, 28, 40].map((x) => slot(x, 17.5, 1, 0.8, 2.3)),
  ...[-42, -32, -12, -2].map((z) => slot(38.6, z, 1, 1, 3.2)),
  ...[-37, -17, -7, 3].map((z) => slot(48.9, z, 0, 0.95, 3.2)),
];
