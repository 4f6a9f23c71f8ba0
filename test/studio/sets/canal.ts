// Canal, park, yard and skyline from the eyes of somebody who walks there.
//   --view=quay,park,…   from where; see VIEWS
//   --light=dusk         day when missing
//   --view=plan          all of it from above, without fog
import { buildShell } from '../../../src/district/building/shell';
import { createCanal } from '../../../src/district/canal';
import { createFrontages } from '../../../src/district/frontages';
import { createKit, type Kit } from '../../../src/district/kit';
import { createPark } from '../../../src/district/park';
import { createSite, type Site } from '../../../src/district/site';
import { loadCity } from '../../../src/district/sky/backdrop';
import { createStreets } from '../../../src/district/streets';
import { car, loadProps } from '../../../src/district/streets/parkedcars';
import { loadTamrel } from '../../../src/district/streets/props';
import { createTunnels } from '../../../src/district/streets/tunnels';
import { plantTrees } from '../../../src/district/trees';
import { createYard } from '../../../src/district/yard';
import { preloadTex } from '../../../src/room/tex';
import { dayOf, outdoors, shineOn } from '../outdoors';
import type { Studio, View } from '../studio';

const EYES = 1.82;
/**
 * Fixes only the height of the eyes; the point looked at keeps its own height, so a view can go
 * down to the water or up to a tower.
 */
const stand = (x: number, z: number, at: View['at'], fov = 66): View => ({ from: [x, EYES, z], at, fov });

const VIEWS: Record<string, View> = {
  quay: stand(38.2, -6, [43.5, -0.4, -20]),
  down: stand(38.9, 2, [43, -1.1, -1]),
  bridge: stand(38, 9.5, [44, 0.2, 24]),
  side: stand(38.5, 1, [45, -0.4, 9]),
  foot: stand(37, -19, [44, 0.1, -23]),
  over: stand(40, -22, [48, 0.5, -22]),
  end: stand(42, 18.8, [43.5, 0, 60]),
  south: stand(44, -22, [43.7, 1, -52]),
  gate: stand(-32, 18.6, [-32, 1, 27]),
  fountain: stand(-29.2, 24.2, [-32, 0.9, 27.4]),
  park: stand(-27.2, 22, [-35, 1, 31]),
  corner: stand(-35.5, 32.3, [-30, 0.7, 24]),
  bench: { from: [-33.6, 1.4, 25.6], at: [-35.8, 0.5, 27.4], fov: 50 },
  yard: stand(2.4, -11.6, [-4, 0.6, -20]),
  play: stand(-2, -13, [-7, 0.8, -18]),
  slide: stand(-3.2, -16.8, [-5.4, 1, -19.4]),
  sand: stand(-6.6, -15.8, [-8.4, 0.2, -15]),
  bins: stand(0.4, -13.6, [-2.2, 0.8, -11]),
  backs: stand(-8, -23, [4, 1, -11]),
  cars: stand(-20, 6, [-24, 0.6, -6]),
  works: stand(-13, -41, [-7, 0.6, -44]),
  sky: stand(10, 9.5, [-20, 9, 20]),
  tower: stand(-22, 9, [-40, 22, -30], 75),
  plan: { from: [0, 150, -60], at: [0, 0, 20], fov: 75 },
  planter: { from: [37.6, 1.6, -8.2], at: [38.8, 0.6, -7], fov: 55 },
};

export default async function canal(studio: Studio) {
  const { args, renderer, shoot } = studio;
  await preloadTex();
  const day = dayOf(studio);
  const { scene, sun } = outdoors(studio, day);
  // The plan looks down from a height of 150, where fog would cover the ground.
  if (args.view === 'plan') scene.fog = null;
  // The site gets nothing but a scene; the cast lets this partial object pass as the full
  // argument.
  const site = createSite({ scene } as never);
  // The time of day is set before anything is built on the site.
  site.tod.dayF = day;
  const kit = createKit(site);
  // Awaiting works for makers that return a promise and for those that do not. The printed label
  // is the function's own name.
  const timed = async (make: (site: Site, k: typeof kit) => unknown) => {
    const began = performance.now();
    await make(site, kit);
    console.warn(`${make.name}: ${(performance.now() - began).toFixed()} ms`);
  };
  site.world.add(buildShell(kit));
  // createFrontages wants a third argument, so it is wrapped to fit the two that timed passes. The
  // constant's name becomes the function's name and thus the label "parked".
  const parked = (s: Site, k: Kit) => createFrontages(s, k, (...slot) => car(s, ...slot));
  // One after another, so that no maker's time includes work of the next.
  for (const make of [createStreets, createTunnels, createCanal, parked, createPark, createYard])
    await timed(make);
  // These three load side by side, and the trees wait until all are done.
  await Promise.all([loadCity(site), loadProps(site), loadTamrel(site, [])]);
  // The list of trees is read only now, after every maker has had the site in hand. With --bare
  // none are planted.
  if (!args.bare) await plantTrees(site.world, site.TREES, { lite: true });
  // The windows glow fully in the dark and fade with the day: 0 gives 1.3, 0.5 gives 1.3 × 0.35 =
  // 0.455, and from about 0.72 on they are out.
  for (const m of site.cityWin) m.emissiveIntensity = 1.3 * Math.min(1, Math.max(0, 1.15 - 1.6 * day));

  // The views are written 6.12 short along z. Both ends move by the same amount, so the direction
  // stays: the quay's eye goes from z = -6 to 0.12.
  const moved = ([x, y, z]: View['from']): View['from'] => [x, y, z + 6.12];
  for (const name of (args.view ?? 'quay,bridge,foot').split(',')) {
    const view = VIEWS[name];
    const [from, at] = [moved(view.from), moved(view.at)];
    // The light is set anew for each view, from the moved points and before its picture is taken.
    shineOn(sun, { from, at });
    // Left to itself, three clears these counts at each render call. Switched off and reset by
    // hand, they add up over all passes of one picture and start from zero for the next.
    renderer.info.autoReset = false;
    renderer.info.reset();
    await shoot(`canal-${name}`, scene, { ...view, from, at });
    const { calls, triangles } = renderer.info.render;
    console.warn(`${name}: ${calls} draw calls, ${triangles} triangles`);
  }
}
