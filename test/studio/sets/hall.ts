// The coffee shop in the light of day or evening, without the city around it.
//   npm run shot -- hall --view=door,counter,barista,street --lada=bar --level=3 --night=1 --count=1
//   npm run shot -- hall --view=growth --level=2 --grow=0.5,2,3.5,7   seconds into the works for that level
//   npm run shot -- hall --view=counter --lada=dab --swap=0.1,0.3     seconds after it was put up
//   npm run shot -- hall --view=till --pay=0,0.3,2                    seconds after somebody has paid; 0 is just before
import { BoxGeometry, Mesh, MeshStandardMaterial } from 'three';
import { createBuilding } from '../../../src/district/building';
import { CURB, OFF } from '../../../src/district/frame';
import { createHall } from '../../../src/district/hall';
import { createInterior } from '../../../src/district/interior';
import { createKit } from '../../../src/district/kit';
import { createSigns } from '../../../src/district/signs';
import { createSite, type DistrictContext } from '../../../src/district/site';
import { loadTamrel } from '../../../src/district/streets/props';
import type { PedRecord } from '../../../src/district/types';
import { createCarry } from '../../../src/player/carry';
import { buildDoor } from '../../../src/room/doors';
import { BEFORE_SHOP, light, shineOn, walkersStage } from '../outdoors';
import type { Studio } from '../studio';

type Triple = [number, number, number];

/** Eyes and what they look at, in the district's frame. */
const VIEWS: Record<string, [from: Triple, at: Triple]> = {
  door: [
    [0, 1.7, 7.3],
    [0.3, 1.35, 0],
  ],
  step: [
    [0.2, 1.82, 8.7],
    [0.3, 1.3, 0],
  ],
  customer: [
    [1.5, 1.65, 2.3],
    [1.4, 1.25, 0.9],
  ],
  queue: [
    [1.4, 1.62, 3.5],
    [1.1, 0.69, 0.6],
  ],
  showcase: [
    [0.5, 1.35, 2.4],
    [0.25, 0.62, 1.3],
  ],
  counter: [
    [0.9, 1.7, 3.1],
    [1.3, 1.05, 0.6],
  ],
  menu: [
    [0.2, 1.7, 2.6],
    [-0.5, 1.9, -1.9],
  ],
  barista: [
    [1.0, 1.7, -0.7],
    [0.2, 1.2, 6],
  ],
  till: [
    [1.6, 1.7, 0.1],
    [1.7, 1.0, 1.0],
  ],
  table: [
    [0.7, 1.65, 3.9],
    [-1.4, 0.7, 5.4],
  ],
  window: [
    [-0.4, 1.7, 3.2],
    [0.4, 1.4, 8],
  ],
  left: [
    [1.9, 1.7, 5.0],
    [-2.7, 1.2, 2.6],
  ],
  corner: [
    [-2.2, 1.7, 7.2],
    [2.2, 1.2, 0],
  ],
  growth: [
    [-1.6, 1.7, 4.6],
    [2.9, 1.5, 3.4],
  ],
  street: [
    [-1.5, 1.82, 16.5],
    [0, 2.4, 8],
  ],
  pavement: [
    [-4.2, 1.82, 10.6],
    [0.6, 1.7, 8],
  ],
  across: [
    [5, 1.82, 19.5],
    [0, 3.2, 8],
  ],
  bays: [
    [5.6, 1.82, 10.8],
    [3.6, 1.6, 8],
  ],
  bays2: [
    [-5.6, 1.82, 10.8],
    [-3.9, 1.6, 8],
  ],
  yard: [
    [4, 1.7, -19],
    [0, 3, -10],
  ],
};

const MENU = [
  { name: 'White Widow', type: 'H', thc: 18, p1: '11', p5: '52', out: false },
  { name: 'Amsterdam Haze', type: 'S', thc: 21, p1: '13', p5: '60', out: false },
  { name: 'Northern Lights', type: 'I', thc: 17, p1: '10', p5: '47', out: true },
  { name: 'Blueberry', type: 'I', thc: '?', p1: '12', p5: '55', out: false },
];

const ORDER = {
  g: 2,
  name: 'Amsterdam Haze',
  coffee: { n: 'latte', p: 12 },
  extra: [{ name: 'Bletki niebielone (brązowe)', price: 14 }],
  total: 52.5,
};

/**
 * Builds the shop, then takes either one picture for each view or, with --grow, --swap or --pay,
 * one for each view at every moment asked for.
 */
export default async function (studio: Studio) {
  const { args, save } = studio;
  const { renderer, scene, camera, fx } = await walkersStage(studio);

  const start = performance.now();
  const grow = args.grow?.split(',').map(Number);
  // With --grow the level names the goal, so the shop starts one below: --level=2 begins at 1 and
  // the works lead to 2.
  const level = Number(args.level ?? 1) - (grow ? 1 : 0);
  // A swap starts from 'maly', so that the counter named by --lada is still to come.
  const shop = { level, lada: args.swap ? 'maly' : args.lada };
  const site = createSite({
    scene,
    camera,
    carry: createCarry({ scene, camera }),
    // Hands out the same object on every call, so a change made to it by one caller is seen by the
    // next. The money below agrees to every expense, so no order here fails for lack of it.
    state: () => shop,
    toast: console.warn,
    money: { spend: () => true },
  } as unknown as DistrictContext);
  const kit = createKit(site);
  const kitDone = performance.now();
  const building = createBuilding(site, kit);
  const room = createInterior(site, kit, building);
  const signs = createSigns(site, building);
  console.warn(`kit ${(kitDone - start).toFixed(0)} ms, hall ${(performance.now() - kitDone).toFixed(0)} ms`);
  room.setMenu(args.menu === '0' ? [] : MENU);
  // The chairs need the room's slots, so this can only follow createInterior.
  await Promise.all([room.loadEspresso(), furnish()]);
  const customer = { order: ORDER, served: false } as unknown as PedRecord;
  const hall = createHall(site, room, {
    // Asked anew each time: the customer waits only with --pay, and is gone once the loop below
    // marks him as served.
    waiting: () => (args.pay && !customer.served ? customer : null),
    serve() {},
  });
  hall.furnish();

  const night = Number(args.night ?? 0);
  // Night runs from 0 to 1 and may lie between. The shop's lamp goes the other way from the
  // daylight: 9 by day, 11.5 at a half, 14 at night.
  shineOn(light(scene, 1 - night), BEFORE_SHOP);
  if (site.shopLight) site.shopLight.intensity = 9 + 5 * night;
  signs.shine(0, 1 - night);
  const views = (args.view ?? 'door,barista,street').split(',');
  // If several are given, --grow wins over --swap and --swap over --pay. With none of them there
  // are no moments, and the hall is photographed without a single update.
  const moments = grow ?? (args.swap ?? args.pay)?.split(',').map(Number);
  if (!moments) for (const name of views) await shoot(name);
  else {
    site.camL.set(0, 1.7, 4);
    if (grow) hall.lokal.act({ act: 'lpExpBuy', k: args.level });
    else if (args.swap) hall.lokal.act({ act: 'lpLada', k: args.lada });
    // A step of no length lets the hall take in the order, or the waiting customer, before the
    // clock starts.
    hall.update(0);
    // Runs on through all moments and is never set back, so they have to be given in rising order.
    // For 0.5,2 the second picture comes after 1.5 more seconds; a smaller number later on would
    // add no step.
    let t = 0;
    for (const moment of moments) {
      // Set before the steps, so that the hall notices the payment in the first of them. At moment
      // 0 the customer is still unserved.
      customer.served = moment > 0;
      // Small even steps, as in a game at 60 frames a second, rather than one leap: half a second
      // takes about 30.
      for (; t < moment; t += 1 / 60) hall.update(1 / 60);
      for (const name of views) await shoot(name, `-${moment}`);
    }
  }

  async function shoot(name: string, tag = '') {
    const [from, at] = VIEWS[name];
    // VIEWS are in the district's frame, while the camera stands in the scene's; OFF leads from
    // one to the other.
    camera.position.set(...from).add(OFF);
    camera.lookAt(at[0], at[1], at[2] + OFF.z);
    // Eyes nearer than z 8 count as inside: 'door' at 7.3 gives 1, 'step' at 8.7 gives 0.
    fx.mood(from[2] < 8 ? 1 : 0, night);
    renderer.info.reset();
    fx.render(0);
    if (args.count) console.warn(`${name}: ${renderer.info.render.calls} draw calls with finishing`);
    // The moment is part of the name, as in hall-till-0.3, so the pictures of a series don't
    // replace each other.
    await save(`hall-${name}${tag}${args.tag ?? ''}`, renderer.domElement);
  }

  /** Chairs as they will be placed, the back room's door, and enough street to look out on. */
  async function furnish() {
    await loadTamrel(site, room.chairSlots);
    scene.add(buildDoor());
    // Lays a box with its underside at height 0, whatever its thickness. It goes into the world,
    // so z is in the district's frame.
    const ground = (w: number, h: number, d: number, z: number, material: MeshStandardMaterial) => {
      const mesh = new Mesh(new BoxGeometry(w, h, d), material);
      mesh.position.set(0, h / 2, z);
      mesh.receiveShadow = true;
      site.world.add(mesh);
    };
    // The strips meet without gaps: pavement from z 8 to 11, road to 17, the other pavement to 20,
    // then a wall of 8 metres to close the view. The last strip lies behind, from -40 to -10.
    ground(60, CURB, 3, 9.5, kit.texRep(kit.MAT.pavement, 25, 1.25));
    ground(60, 0.01, 6, 14, kit.texRep(kit.MAT.asphalt, 20, 2));
    ground(60, CURB, 3, 18.5, kit.texRep(kit.MAT.pavement, 25, 1.25));
    ground(60, 8, 1, 20.5, kit.texRep(kit.MAT.facade, 10, 2));
    ground(60, 0.01, 30, -25, new MeshStandardMaterial({ color: '#6f7d4c' }));
  }
}
