// Streets, tunnels, metro and tram from the eyes of somebody who walks there.
//   --view=shop,crossing,…   from where; see VIEWS
//   --tram=12                x of a tram on the main street; away when missing
//   --light=dusk             day when missing
import { BoxGeometry, Mesh, MeshStandardMaterial, type Scene } from 'three';
import { createKit } from '../../../src/district/kit';
import { createSite } from '../../../src/district/site';
import { createStreets } from '../../../src/district/streets';
import { createMetro } from '../../../src/district/streets/metro';
import { createTunnels } from '../../../src/district/streets/tunnels';
import { createTram } from '../../../src/district/tram';
import { tramS } from '../../../src/district/tram/line';
import { createTramMotion } from '../../../src/district/tram/motion';
import { createTramStops } from '../../../src/district/tram/stops';
import { preloadTex } from '../../../src/room/tex';
import { dayOf, outdoors, shineOn } from '../outdoors';
import type { Studio, View } from '../studio';

const EYES = 1.82;
/**
 * For views at eye height; those with an unusual height or angle are written out in full below.
 */
const stand = (x: number, z: number, at: View['at']): View => ({ from: [x, EYES, z], at, fov: 66 });

/**
 * All in the district's coordinates, with z not yet shifted; the loop at the end does that for eye
 * and target alike.
 */
const VIEWS: Record<string, View> = {
  shop: stand(2, 9.3, [-20, 0.6, 14]),
  east: stand(2, 9.3, [30, 0.8, 15]),
  corner: stand(-17, 9, [-21, 0, 12.5]),
  kerb: { from: [-17.6, 1, 9.8], at: [-19.5, 0, 11.6], fov: 50 },
  crossing: stand(-12, 9.5, [-12.4, 0, 14]),
  loop: stand(-17.5, 6, [-21, 0.5, -30]),
  south: stand(-17, -35, [10, 0.3, -41]),
  metro: stand(6.5, 17.6, [10, 0.6, 19.1]),
  stairs: stand(7.7, 19.1, [11, -1, 19.1]),
  stop0: stand(-17, 17.5, [-21, 1.3, 19]),
  stop1: stand(7, 12, [12, 1.3, 8.6]),
  tram: stand(-12, 9.3, [-3, 1.6, 14]),
  door: stand(7.5, 10.2, [10.5, 1.5, 13]),
  front: { from: [24.5, 1.7, 12.4], at: [19, 1.5, 14], fov: 55 },
  sign: { from: [6, 1.7, 16], at: [8.6, 2.4, 19.7], fov: 60 },
  plate: { from: [12.6, 1.7, 11], at: [12, 1.6, 8.5], fov: 60 },
  roof: { from: [8, 6.5, 9], at: [4, 3.2, 14], fov: 60 },
  nose: stand(15.5, 11, [8, 1.8, 14]),
  west: stand(-30, 12.5, [-48, 3, 14]),
  mouth: stand(-44, 10, [-56, 1.5, 17]),
  inside: stand(-55, 14, [-66, 1.5, 26]),
  out: stand(-56, 13, [-40, 2, 15]),
  north: stand(51, 40, [53.4, 4, 62]),
  bank: stand(48.5, 26, [50, 0, 16]),
  bridge: stand(38, 9, [52, 0, 16]),
  above: { from: [-10, 60, -30], at: [-2, 0, 0], fov: 60 },
  bend: { from: [40, 12, 8], at: [50, 0, 18], fov: 50 },
};

/** Plain blocks where the houses stand. */
function blocks(scene: Scene) {
  const brick = new MeshStandardMaterial({ color: '#7d5142', roughness: 0.9 });
  const plaster = new MeshStandardMaterial({ color: '#b9ab92', roughness: 0.9 });
  // Each row is x from and to, then z from and to. The second one is 9.7 wide with its middle at x
  // -11.15, and at z 1 + 6.12 = 7.12.
  for (const [x0, x1, z0, z1] of [
    [-48, -28, -6, 8],
    [-16, -6.3, -6, 8],
    [-6.3, 6.3, -6, 7.9],
    [6.3, 16, -6, 8],
    [28, 35, -20, 8],
    [-48, -38, 20, 30],
    [-26, 35, 20, 30],
    [59, 68, 8, 62],
    [-40, -28, -46, -6],
  ]) {
    // Any remainder means plaster: -48 divides by 4 and gives brick, while -26 and -6.3 give
    // plaster. It only serves to tell neighbouring blocks apart.
    const m = new Mesh(new BoxGeometry(x1 - x0, 12, z1 - z0), x0 % 4 ? plaster : brick);
    // Boxes are placed by their middle, so 6 puts a block 12 high on the ground. The 6.12 is the
    // same shift as that of the views.
    m.position.set((x0 + x1) / 2, 6, (z0 + z1) / 2 + 6.12);
    m.castShadow = m.receiveShadow = true;
    scene.add(m);
  }
}

export default async function streets(studio: Studio) {
  const { args, renderer, shoot } = studio;
  await preloadTex();
  const { scene, sun } = outdoors(studio, dayOf(studio));
  const site = createSite({ scene } as never);
  const kit = createKit(site);
  // Made in the order written here, since objects keep the order of such keys. The names double as
  // labels for the times printed. The tram is last.
  const makers = { createStreets, createTunnels, createMetro, createTramStops, createTram };
  for (const [name, make] of Object.entries(makers)) {
    // Covers only the building of the objects; what the graphics card does at the first picture is
    // not in it.
    const began = performance.now();
    make(site, kit);
    console.warn(`${name}: ${(performance.now() - began).toFixed()} ms`);
  }
  // The option is text, so --tram=0 counts as given and puts the tram at x 0. Without it the tram
  // stays as its maker left it.
  if (args.tram && site.kiez.tram) {
    Object.assign(site.kiez.tram, { st: 'stop', t: 99, s: tramS(Number(args.tram)) });
    // No time passes: the update only carries the new place over to the model.
    createTramMotion(site).updateKiez(0);
  }
  blocks(scene);

  // From the district's coordinates to the world's: the eye of shop goes from z 9.3 to 15.42.
  const moved = ([x, y, z]: View['from']): View['from'] => [x, y, z + 6.12];
  for (const name of (args.view ?? 'shop,corner,crossing,bank').split(',')) {
    const view = VIEWS[name];
    const [from, at] = [moved(view.from), moved(view.at)];
    // The sun is aimed anew for every view, with the shifted points, so that the light belongs to
    // the part of the street in the picture.
    shineOn(sun, { from, at });
    // The shifted points come after the spread and so replace the plain ones; only the angle is
    // kept from the view.
    await shoot(`streets-${name}`, scene, { ...view, from, at });
    // Read straight after the picture, before the next view overwrites the numbers.
    const { calls, triangles } = renderer.info.render;
    console.warn(`${name}: ${calls} draw calls, ${triangles} triangles`);
  }
}
