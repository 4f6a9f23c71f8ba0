// The city's models and trees, finished as the game finishes them.
//   npm run shot -- city                                    every model on one sheet, and the trees in a row
//   npm run shot -- city --show=models --only=cars/taxi,ekspres --from=1,0.4,1
//   npm run shot -- city --show=canal,loop,works --month=11 --lite=1
import {
  type Material,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  PlaneGeometry,
  Vector3,
} from 'three';
import { seasonInfo } from '../../../src/core/season';
import { createKit } from '../../../src/district/kit';
import { loadModel } from '../../../src/district/models';
import { createSeasons } from '../../../src/district/seasons';
import { createSite } from '../../../src/district/site';
import { MODELS as SKYLINE } from '../../../src/district/sky/backdrop';
import { createStreets } from '../../../src/district/streets';
import { MODELS as CARS } from '../../../src/district/streets/parkedcars';
import { MODELS as THINGS } from '../../../src/district/streets/props';
import { plantTrees } from '../../../src/district/trees';
import type { TreeSlot } from '../../../src/district/types';
import { preloadTex } from '../../../src/room/tex';
import { outdoors, shineOn } from '../outdoors';
import type { Studio, View } from '../studio';

/** In the district's frame. */
const VIEWS: Record<string, View> = {
  row: { from: [0, 1.7, 32], at: [0, 5, 0], fov: 34 },
  canal: { from: [37, 1.82, 22], at: [43, 2.9, -10], fov: 66 },
  loop: { from: [-20.6, 1.82, 7.2], at: [-23.6, 0.9, -6], fov: 66 },
  works: { from: [-12.4, 1.82, -40.4], at: [-7, 0.7, -44], fov: 60 },
  street: { from: [-8, 1.82, 9.3], at: [20, 2.2, 15], fov: 66 },
  under: { from: [37.5, 1.82, 3], at: [38.6, 5, 8], fov: 66 },
  trunk: { from: [37.4, 1.7, -4.5], at: [38.6, 3.4, -2], fov: 40 },
};

/**
 * Every name in --show other than 'models' is taken as a key of VIEWS and gets a picture of trees.
 * Without --show, the sheet of models comes first and then the row. Each is awaited before the
 * next begins, as they share one studio.
 */
export default async function city(studio: Studio) {
  const { args } = studio;
  for (const show of (args.show ?? 'models,row').split(',')) {
    if (show === 'models') await sheet(studio);
    else await trees(studio, show);
  }
}

async function sheet(studio: Studio) {
  const { args } = studio;
  // Names given with --only replace the whole list and needn't be in it; each goes to loadModel as
  // it stands, so cars keep their folder, as in cars/taxi.
  const names = args.only?.split(',') ?? [...CARS, ...THINGS, 'ekspres', ...SKYLINE];
  // The models load side by side, yet the cells keep the order of the names, whichever arrives
  // first.
  const cells = await Promise.all(names.map(async (label) => ({ label, object: await finished(label) })));
  // '1,0.4,1' becomes [1, 0.4, 1]. The cast checks nothing, so three numbers are up to the caller;
  // without --from the value stays undefined.
  const from = args.from?.split(',').map(Number) as [number, number, number] | undefined;
  // Up to four models get two columns of large pictures, and from five on there are five columns
  // of small ones.
  const big = names.length < 5;
  await studio.sheet('models', cells, { cell: big ? [640, 480] : [300, 240], columns: big ? 2 : 5, from });
}

/** As the game shows it. */
async function finished(name: string): Promise<Object3D> {
  const { scene } = await loadModel(name);
  scene.traverse((part) => {
    if (!(part instanceof Mesh)) return;
    // Models under city/ neither cast nor receive shadows; all the others do both.
    part.castShadow = part.receiveShadow = !name.startsWith('city/');
    finish(part.material, name);
  });
  // The studio is too small for houses.
  if (name.startsWith('city/')) scene.scale.setScalar(0.1);
  return scene;
}

/**
 * The start of the model's name picks the finish, and within a car the material's own name does.
 * The material is changed in place. One that is not a MeshStandardMaterial keeps what it came
 * with.
 */
function finish(material: Material, name: string) {
  if (!(material instanceof MeshStandardMaterial)) return;
  const { name: kind } = material;
  if (name.startsWith('cars/')) {
    const glass = kind.includes('Windows');
    Object.assign(material, { metalness: glass ? 0.4 : 0.15, roughness: glass ? 0.15 : 0.5 });
    // Lamps glow in their own paint. The emissive colour is the same Color object as the base
    // colour, so a later change to one shows in both.
    if (kind.includes('Lights'))
      Object.assign(material, { emissive: material.color, emissiveIntensity: 0.6 });
  } else if (name.startsWith('city/')) {
    // With vertexColors off, colours stored in the geometry no longer tint the material.
    Object.assign(material, { metalness: 0, roughness: 0.92, vertexColors: false });
  } else if (name.startsWith('tamrel/')) {
    Object.assign(material, { metalness: 0, roughness: 0.75 });
  } else {
    // A ceiling, not a fixed value: 0.9 comes down to 0.3, while 0.1 stays.
    material.metalness = Math.min(material.metalness, 0.3);
  }
}

/**
 * Builds a new scene for each view: first the ground, then the trees, then the season on those
 * trees, and the picture last.
 */
async function trees(studio: Studio, show: string) {
  const { args, renderer, shoot } = studio;
  const view = VIEWS[show];
  const { scene, sun } = outdoors(studio, 1);
  shineOn(sun, view, new Vector3(-18, 22, 26));
  // The site gets a scene and nothing else of its context; `as never` keeps the type checker quiet
  // about the rest. Whatever is called with this site here has to manage without it.
  const site = createSite({ scene } as never);
  const { world } = site;
  // The views are in its frame.
  world.position.set(0, 0, 0);
  // The row needs only a plain floor; every other view gets the streets with some cars and
  // roadworks.
  if (show === 'row') {
    const lawn = new Mesh(new PlaneGeometry(300, 300), new MeshStandardMaterial({ color: '#8d8a82' }));
    // A PlaneGeometry stands upright and faces +z; this quarter turn lays it flat with its front
    // upwards.
    lawn.rotation.x = -Math.PI / 2;
    lawn.receiveShadow = true;
    world.add(lawn);
  } else {
    await preloadTex();
    createStreets(site, createKit(site));
    for (const [name, scale, x, z, turn] of STANDING) {
      const model = await finished(name);
      // Replaces any scale that finished() has set, rather than multiplying it.
      model.scale.setScalar(scale);
      // Cars stand on the road at 0, the rest at 0.12, the same height as the trees in STREETS.
      model.position.set(x, name.startsWith('cars/') ? 0 : 0.12, z);
      model.rotation.y = turn;
      world.add(model);
    }
  }
  // The same slots go to plantTrees and to createSeasons, so that both speak of the same trees.
  const slots = show === 'row' ? ROW : STREETS;
  await plantTrees(world, slots, { lite: Boolean(args.lite) });
  const seasons = createSeasons({ D: { world, trees: slots }, camera: new PerspectiveCamera(), scene });
  // Each day of the calendar is a month, and the first one March.
  seasons.apply(seasonInfo(Number(args.month ?? 6) - 3));
  await shoot(show, scene, view);
  console.warn(
    `${show}: ${renderer.info.render.calls} draw calls, ${renderer.info.render.triangles} triangles`,
  );
}

/** Each design in full size, and narrow as in the park. */
const ROW = [0, 1, 2, 3].flatMap((k): TreeSlot[] => [
  { x: k * 7 - 12.5, z: 0, k, s: 1, y: 0, mr: 3.1 },
  { x: k * 7 - 9, z: -4, k, s: 0.85, y: 0, mr: 1.9 },
]);

/** Some of what stands in the streets: scale, x, z and turn. */
const STANDING: [name: string, scale: number, x: number, z: number, turn: number][] = [
  ['cars/normalcar1', 1, -24.05, -15, 0],
  ['cars/sportscar', 1, -24.05, 2.5, 0],
  ['cars/normalcar2', 1, -24.05, -6, 0],
  ['cars/suv', 1, -24.05, -27, 0],
  ['cars/taxi', 1, -6, -42.05, -Math.PI / 2],
  ...[0, 1, 2].map((i): (typeof STANDING)[number] => {
    // Three barriers 1.5 apart, at x -9.5, -8 and -6.5.
    return ['tamrel/construction-barrier', 7.5, 1.5 * i - 9.5, -43.6, 0];
  }),
  ...[0, 1, 2, 3, 4].map((i): (typeof STANDING)[number] => {
    // Five cones from x -10 to -5.6, in zigzag: z is -43.2 for even i and -43.4 for odd. Using i
    // as the angle turns each one differently.
    return ['tamrel/construction-cone', 7.5, 1.1 * i - 10, -43.2 - 0.2 * (i % 2), i];
  }),
  ['tamrel/construction-light', 7, -10.4, -43.6, 0],
  ['tamrel/construction-light', 7, -5.6, -43.6, 0],
];

/**
 * Makes a line of trees from a rule for the i-th one. The height is filled in here, which is why
 * the rule's type leaves y out.
 */
const run = (count: number, slot: (i: number) => Omit<TreeSlot, 'y'>) =>
  Array.from({ length: count }, (_, i): TreeSlot => ({ y: 0.12, ...slot(i) }));
/**
 * The first run along z 17.5 leaves a gap: x goes -32, -20, -8, 4 and then, with 12 added from the
 * fifth tree on, 28 and 40. No tree stands at 16.
 */
const STREETS = [
  ...[-38, -26, -14, 10, 34].map(
    (x, i): TreeSlot => ({ x, z: 10.5, k: [0, 2, 0, 2, 2][i], s: 0.85, y: 0.12, mr: 2.3 }),
  ),
  ...run(6, (i) => ({ x: i * 12 - 32 + (i > 3 ? 12 : 0), z: 17.5, k: 1, s: 0.8, mr: 2.3 })),
  ...run(6, (i) => ({ x: 38.6, z: i * 10 - 42, k: 1, s: 1, mr: 3.2 })),
  ...run(6, (i) => ({ x: 48.9, z: i * 10 - 47, k: 0, s: 0.95, mr: 3.2 })),
  ...run(4, (i) => ({ x: 38.6, z: i * 10 + 25, k: 2, s: 1, mr: 3.2 })),
  ...run(4, (i) => ({ x: 48.8, z: i * 10 + 30, k: 1, s: 0.9, mr: 3.2 })),
];
