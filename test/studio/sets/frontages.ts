// The lined streets from the eyes of somebody who walks there: houses, shops, gateways, lamps, trees.
//   --view=east,west,…   from where; see VIEWS
//   --light=dusk         day when missing
//   --trees=no           without them
import { type Mesh, type MeshBasicMaterial, PerspectiveCamera, Vector3 } from 'three';
import { createBuilding } from '../../../src/district/building';
import { createCanal } from '../../../src/district/canal';
import { createFrontages } from '../../../src/district/frontages';
import { createKit } from '../../../src/district/kit';
import { createSite } from '../../../src/district/site';
import { createStreets } from '../../../src/district/streets';
import { car } from '../../../src/district/streets/parkedcars';
import { plantTrees } from '../../../src/district/trees';
import { preloadTex } from '../../../src/room/tex';
import { dayOf, outdoors, shineOn } from '../outdoors';
import type { Studio, View } from '../studio';

/**
 * A view at the eye height of 1.82 with a wide angle, so that an entry needs only where one stands
 * and what one looks at.
 */
const stand = (x: number, z: number, at: View['at']): View => ({ from: [x, 1.82, z], at, fov: 70 });

/** In the district's frame. */
const VIEWS: Record<string, View> = {
  east: stand(1, 9.4, [30, 3.5, 15]),
  west: stand(-2, 9.4, [-30, 3.5, 15]),
  far: stand(20, 18.4, [-10, 3, 13]),
  loop: stand(-17.4, 3, [-23, 3, -30]),
  south: stand(-20, -35.4, [14, 3, -42]),
  inner: stand(22, -36, [14, 3, -10]),
  canal: stand(38, -5, [47, 3, -40]),
  north: stand(49.2, 22, [44, 4, 55]),
  bank: stand(49.3, -12, [36, 4, -28]),
  gate: stand(43, -21.6, [30, 3, -22.2]),
  gate2: stand(46, -22.3, [56, 2.6, -21.9]),
  under: stand(34, -22.3, [24, 1.6, -21.8]),
  under2: stand(53, -22.3, [62, 1.5, -21.8]),
  back: stand(26.4, -30, [29, 3.4, -18]),
  yard: stand(4, -12, [-9, 4, -24]),
  shop: stand(-22, 16.5, [-18, 3, 20.4]),
  lamp: stand(-17.4, 9.6, [-15.4, 3, 11.8]),
  corner: stand(-21, 12, [-16, 4, 4]),
  corner2: stand(24, 14.5, [30, 3.5, 7]),
  corner3: stand(45, 14, [60, 3.5, 9.5]),
  gap: stand(56, 9.5, [66, 2, 9.5]),
  park: stand(-32, 13, [-27, 3, 24]),
  slit: stand(29, 14, [28.2, 4, 20]),
  house: stand(-2, 18.5, [-5, 4, 8]),
  shut: stand(4.4, 10.3, [4.4, 1.7, 8]),
  doors: stand(22, -40, [24, 2.5, -46]),
  above: { from: [-30, 26, -10], at: [10, 2, 14], fov: 60 },
};

/** On the fronts of the main street's shop side, which the game's own sun leaves in the shade. */
const FROM_STREET = new Vector3(-18, 22, 26);

/**
 * Builds the frontages first and by themselves, then the rest of the district around them. Each
 * view is then drawn twice: once whole, for the picture, and once with the frontages alone, for
 * their share of the cost.
 */
export default async function frontages(studio: Studio) {
  const { args, renderer, save, width, height } = studio;
  await preloadTex();
  const { scene, sun } = outdoors(studio, dayOf(studio));
  const site = createSite({ scene } as never);
  site.world.position.set(0, 0, 0);
  const kit = createKit(site);
  const began = performance.now();
  // Frontages ask for parked cars through this callback, which only puts the site before the slot.
  // The clock runs around this call alone, so textures and kit are not in the time reported.
  await createFrontages(site, kit, (...slot) => car(site, ...slot));
  const took = performance.now() - began;
  // Has to be taken before the building, streets, canal and trees are added, since it is how the
  // second drawing tells frontages from everything else. It holds the direct children of the
  // world, not what is nested in them.
  const frontage = new Set(site.world.children);
  createBuilding(site, kit);
  createStreets(site, kit);
  createCanal(site, kit);
  const planted = args.trees === 'no' ? undefined : await plantTrees(site.world, site.TREES, { lite: true });
  // Comes after all the builders, so that the windows and bulbs they have listed on the site are
  // there to be lit.
  if (args.light === 'dusk') {
    site.tod.dayF = 0;
    for (const m of site.cityWin) m.emissiveIntensity = 1.3;
    for (const { material } of site.streetBulbs as Mesh<never, MeshBasicMaterial>[]) {
      // The colour is set afresh before it is multiplied, so bulbs that share a material don't
      // grow brighter with each pass. Full red, 1, becomes 4.
      material.color.set('#ffd38a').multiplyScalar(4);
    }
  }

  const lines = [
    `built in ${took.toFixed()} ms, ${frontage.size} meshes, ${planted ? 'with' : 'without'} trees`,
  ];
  // Otherwise three sets the counts back inside render, after the shadow maps are drawn, and their
  // calls would be lost. From here on they have to be reset by hand before each drawing.
  renderer.info.autoReset = false;
  for (const name of (args.view ?? 'east,west,loop,canal').split(',')) {
    const { from, at, fov } = VIEWS[name];
    const camera = new PerspectiveCamera(fov, width / height, 0.02, 160);
    camera.position.set(...from);
    camera.lookAt(...at);
    shineOn(sun, { from, at }, FROM_STREET);
    renderer.info.reset();
    renderer.render(scene, camera);
    // Saved before the second drawing, which goes over the same canvas.
    await save(`frontages-${name}`, renderer.domElement);
    lines.push(`${name}: ${count(renderer.info.render)}`);
    for (const part of site.world.children) part.visible = frontage.has(part);
    renderer.info.reset();
    renderer.render(scene, camera);
    lines.push(`  frontages alone: ${count(renderer.info.render)}`);
    // Without this the next view would show the frontages alone.
    for (const part of site.world.children) part.visible = true;
  }
  console.warn(lines.join('\n'));
}

/**
 * Turns the counts into text at once, because the next reset empties the object they are read
 * from.
 */
const count = ({ calls, triangles }: { calls: number; triangles: number }) =>
  `${calls} draw calls, ${triangles} triangles, shadows included`;
