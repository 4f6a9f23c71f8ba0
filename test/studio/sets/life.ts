// Moments from the people's lives: the shop is open, time runs, and the camera goes where something happens.
//   npm run shot -- life --view=queue,till,door,seated,talk,alone,bench,crew,street --after=120 --day=0.2
import { BoxGeometry, Mesh, MeshStandardMaterial, Vector3 } from 'three';
import { createBuilding } from '../../../src/district/building';
import { loadModels } from '../../../src/district/figures/characters';
import { OFF } from '../../../src/district/frame';
import { createInterior } from '../../../src/district/interior';
import { createKit } from '../../../src/district/kit';
import { loadModel } from '../../../src/district/models';
import { createPeople } from '../../../src/district/people';
import { createSite, type DistrictContext } from '../../../src/district/site';
import { createStreets } from '../../../src/district/streets';
import type { PedRecord } from '../../../src/district/types';
import { BEFORE_SHOP, light, shineOn, walkersStage } from '../outdoors';
import type { Studio } from '../studio';

type Triple = [number, number, number];

/** A fixed place, or somebody to stand before. */
const VIEWS: Record<string, [from: Triple, at: Triple] | ((p: PedRecord) => boolean)> = {
  queue: [
    [-1.6, 1.7, 4.6],
    [1.8, 1.2, 2.2],
  ],
  till: [
    [1.7, 1.7, 0.0],
    [1.6, 1.2, 4],
  ],
  street: [
    [-9, 1.82, 9.4],
    [4, 1.3, 10.5],
  ],
  crew: [
    [-7.8, 1.82, -41.2],
    [-8.2, 0.8, -45],
  ],
  // The views from here on are conditions, not places. `found` tests them between steps, so they
  // describe a moment that the simulation has to reach by itself.
  door: ({ phase, o }) => phase === 'enter' && o.position.z < 8.5,
  seated: (p) => p.phase === 'chill' && p.sitW > 0.95,
  // A conversation without an `n` counts as 0 and so does not pass.
  talk: (p) => p.convo !== undefined && p.stop > 2 && (p.convo.n ?? 0) > 1,
  alone: (p) => !p.convo && p.phase === 'walk' && p.stop > 3,
  bench: (p) => p.phase === 'psit' && p.smoke === true && p.sitW > 0.95,
};

/**
 * Puts the place together, then its people, and runs them in simulated time that does not depend
 * on the clock. Time is not reset between views: each goes on from where the last one ended, so
 * the order of `--view` affects what is seen.
 */
export default async function life(studio: Studio) {
  const { args, save } = studio;
  const { renderer, scene, camera, fx } = await walkersStage(studio);
  const order = { jarId: 1, name: 'x', g: 1, ppg: 9, coffee: null, total: 9 };
  // Answers each customer alike: the same order of 1 g for 9, and a sale that succeeds.
  const sales = {
    enterChance: () => 0.6,
    missing: () => 0,
    newCustomer: () => ({ type: 'student', budget: 90, frac: 1, spent: 0, buys: 0 }),
    decide: () => ({ order, bubble: '🌿 Poproszę 1 g White Widow' }),
    // The customer's own count goes up before the sum is written, so a first sale reads +9 and a
    // second +18.
    serve: (c: { buys: number }) => ({ ok: true, bubble: `💶 +${9 * ++c.buys} zł · dzięki!` }),
    afterChill: () => null,
    leave() {},
    registerHint: () => '',
  };
  // The cast hides from the compiler that the context has just these members; code that reads
  // another one gets undefined.
  const ctx = { scene, camera, sales, carry: { movables: new Map() }, state: () => ({ level: 1 }) };
  const site = createSite(ctx as unknown as DistrictContext);
  const kit = createKit(site);
  const room = createInterior(site, kit, createBuilding(site, kit));
  room.setLada('maly');
  createStreets(site, kit);
  const chair = await loadModel('tamrel/chairCushion');
  // The model is loaded once and cloned for each slot; clones share its geometry and materials.
  // What `ph` lists for the slot is hidden, or it would show through the chair.
  for (const { x, z, ry, ph } of room.chairSlots) {
    const one = chair.scene.clone();
    one.position.set(x, 0, z);
    one.rotation.y = ry;
    one.scale.setScalar(1.95);
    site.world.add(one);
    site.CHAIRS.push(one);
    for (const o of ph) o.visible = false;
  }
  // The park seats are registered before the people are created and populated.
  benches();
  site.tod.dayF = Number(args.day ?? 1);
  shineOn(light(scene, site.tod.dayF), BEFORE_SHOP);

  await loadModels(site);
  const people = createPeople(site);
  people.populate();

  let t = 0;
  let ms = 0;
  // One twentieth of a second. The clock is read around `updatePeds` alone. With `--serve`,
  // `serveAuto` runs in each step of a second divisible by 12, so about twenty times in a row and
  // not once.
  function step() {
    t += 1 / 20;
    const start = performance.now();
    people.updatePeds(1 / 20, t);
    ms += performance.now() - start;
    people.updateCrew(1 / 20);
    if (args.serve && Math.floor(t) % 12 === 0) people.serveAuto();
  }
  // Takes both points in the site's own coordinates and adds OFF for the scene. `at` is changed in
  // the process, so pass a vector that is not needed afterwards.
  function stand(from: Vector3, at: Vector3) {
    site.camL.copy(from);
    camera.position.copy(from).add(OFF);
    camera.lookAt(at.add(OFF));
    camera.updateMatrixWorld();
  }

  // Gives the site a viewer's position before the first step, since a searched view runs steps
  // before it has anybody to stand before.
  stand(new Vector3(0, 1.7, 5), new Vector3(0, 1, 9));
  for (const name of (args.view ?? 'queue,seated,talk,street').split(',')) {
    const view = VIEWS[name];
    if (typeof view === 'function') {
      const p = await found(view);
      if (!p) {
        console.warn(`${name}: nothing of the kind within ten minutes`);
        continue;
      }
      // Without a partner this is the same person, and the middle is simply where they stand.
      const other = p.convo?.with ?? p;
      const middle = p.o.position.clone().add(other.o.position).divideScalar(2);
      // Two who talk are seen from a quarter turn to the side, so that both are in the picture.
      // Somebody alone is seen about 29 degrees off the front.
      const heading = p.o.rotation.y + (p.convo ? Math.PI / 2 : 0.5);
      const far = Number(args.far ?? 2.6);
      const from = new Vector3(Math.sin(heading) * far, 1.7, Math.cos(heading) * far).add(middle);
      stand(from, middle.clone().setY(1.35));
    } else {
      stand(new Vector3(...view[0]), new Vector3(...view[1]));
      // 90 seconds by default, or 1800 steps, for something to happen at a fixed place. A searched
      // view has already spent its time in `found`.
      for (let i = 0; i < 20 * Number(args.after ?? 90); i++) step();
    }
    // Another 0.6 seconds with the camera in its new place before the picture is taken.
    for (let i = 0; i < 12; i++) step();
    fx.mood(0.4, 0);
    renderer.info.reset();
    fx.render(0);
    await save(`life-${name}`, renderer.domElement);
  }
  // `t * 20` is the number of steps taken, so this is the mean over all views.
  console.warn(`${(ms / (t * 20)).toFixed(2)} ms a frame, with animation`);

  // Tests before it steps, so somebody who already fits is taken without any time passing. Gives
  // up after 12,000 steps, which are 600 simulated seconds.
  async function found(is: (p: PedRecord) => boolean) {
    for (let i = 0; i < 20 * 600; i++) {
      const p = site.peds.find(is);
      if (p) return p;
      step();
    }
    return undefined;
  }

  function benches() {
    const wood = new MeshStandardMaterial({ color: '#8a5f3a', roughness: 0.8 });
    for (const [x, z, ry] of [
      [-35.8, 27.4, Math.PI / 2],
      [-28.2, 27.4, -Math.PI / 2],
    ]) {
      const seat = new Mesh(new BoxGeometry(1.7, 0.05, 0.5), wood);
      seat.position.set(x, 0.57, z);
      seat.rotation.y = ry;
      site.world.add(seat);
      // Two seats to a bench, 0.4 to either side along z; this fits because both benches are
      // turned by a quarter. The length of the list makes each key, so keys stay distinct as long
      // as seats are only added.
      for (const o of [-0.4, 0.4]) {
        const k = `park${site.PSEATS.length}`;
        site.PSEATS.push({ k, x: x + 0.06 * Math.sin(ry), z: z + o, ry });
      }
    }
  }
}
