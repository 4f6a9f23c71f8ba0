// The grow room as the game draws it, finishing chain included.
//   --state=new,full       a new game; every place planted, shelves, rack and walls full
//   --view=overview,door   from where; see VIEWS
//   --hour=14              lamps are lit from 6 o'clock on, 18 hours a day (12 in zone 3)
//   --select=5             the selected pot place, under the shadow lamp
import { Mesh, MeshStandardMaterial, PlaneGeometry, Vector3 } from 'three';
import { ROOM } from '../../../src/core/layout';
import { newState, setG } from '../../../src/core/state';
import type { DryingBatch, GameState } from '../../../src/core/types';
import { PlantView } from '../../../src/room/render';
import { preloadTex } from '../../../src/room/tex';
import type { WorldApi } from '../../../src/room/types';
import { createWorld } from '../../../src/room/world';
import { createFX } from '../../../src/shell/fx';
import { applyLamps, updateLights } from '../../../src/shell/lights';
import { parts } from '../../../src/shell/parts';
import { installAutoStyle } from '../../../src/shell/style';
import { view } from '../../../src/shell/view';
import { grow } from '../garden';
import type { Studio } from '../studio';

type Triple = [number, number, number];
const EYES = 1.62;

/** Where from, where to; from the height of the eyes the player walks. */
const VIEWS: Record<string, [Triple, Triple]> = {
  overview: [
    [0.5, 6.2, 8.2],
    [0, 0.6, -0.6],
  ],
  door: [
    [1.4, EYES, 3.4],
    [-1.2, 1.1, -3],
  ],
  place1: [
    [-3.6, EYES, -0.9],
    [-3.6, 0.9, -3.2],
  ],
  place2: [
    [-1.2, EYES, -0.9],
    [-1.2, 0.9, -3.2],
  ],
  place3: [
    [1.2, EYES, -0.9],
    [1.2, 0.9, -3.2],
  ],
  shelf: [
    [-2.6, EYES, 1.9],
    [-4.8, 0.9, 2.2],
  ],
  rack: [
    [2.6, EYES, 1.9],
    [4.6, 1.2, 2.1],
  ],
  desk: [
    [-1.6, EYES, 1.4],
    [-2.6, 0.7, 3.5],
  ],
  exit: [
    [-0.5, EYES, -1.5],
    [1.4, 1.2, 4],
  ],
  yard: [
    [0.5, EYES, 0.5],
    [2.6, 1.2, -4],
  ],
};

export default async function room({ args, width, height, save }: Studio) {
  // The game stands at the root of the server.
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }));
  await preloadTex();
  installAutoStyle();
  const W = createWorld(document.createElement('canvas'));
  parts.W = W;
  W.renderer.setPixelRatio(1);
  W.renderer.setSize(width, height, false);
  W.camera.aspect = width / height;
  const ceiling = new Mesh(
    new PlaneGeometry(ROOM.w, ROOM.d),
    new MeshStandardMaterial({ color: '#8f887b', roughness: 0.95 }),
  );
  ceiling.rotation.x = Math.PI / 2;
  ceiling.position.y = ROOM.h;
  W.scene.add(ceiling);
  const fx = createFX(W.renderer, W.scene, W.camera);
  fx.setSize(width, height);
  fx.mood(1, 0, true);
  view.sel = args.select ? Number(args.select) : null;

  for (const name of (args.state ?? 'new,full').split(',')) {
    const G = newState(name === 'quick');
    G.clk = G.day = Math.floor(G.day) + Number(args.hour ?? 14) / 24;
    setG(G);
    if (name === 'full') fill(G, W);
    for (const [i, spot] of G.spots.entries()) {
      W.setPot(i, spot.pot);
      W.setSoil(i, spot.pot ? 'wet' : 'none');
    }
    W.setGadgets(G.zones);
    W.updateShelves(G.inv);
    W.updateDrying(G.drying);
    W.updateDecos(G.decos);
    applyLamps();
    // The decorations' pictures arrive on their own.
    await new Promise((resolve) => setTimeout(resolve, 400));
    for (const where of (args.view ?? 'overview,door').split(',')) {
      const [from, at] = VIEWS[where];
      const walking = from[1] === EYES;
      view.walk = walking;
      ceiling.visible = walking;
      W.dust.visible = !walking;
      W.camera.fov = walking ? 70 : 40;
      W.camera.position.set(...from);
      W.camera.lookAt(...at);
      W.camera.updateProjectionMatrix();
      W.updateWalls(walking);
      updateLights();
      W.renderer.info.autoReset = false;
      W.renderer.info.reset();
      fx.render(0);
      console.warn(`${name} ${where}: ${W.renderer.info.render.calls} draw calls`);
      await save(`room-${name}-${where}`, W.renderer.domElement);
    }
  }
}

const PLANTS: [strain: number, veg: number, flower: number][] = [
  [1, 20, 0],
  [2, 26, 0],
  [4, 30, 0],
  [1, 24, 0],
  [2, 34, 30],
  [3, 34, 36],
  [12, 30, 40],
  [1, 34, 44],
  [1, 34, 60],
  [3, 30, 62],
  [12, 34, 58],
  [4, 34, 64],
];

/** Twelve plants, three tents with all their gadgets, and as much stock as shows. */
function fill(G: GameState, W: WorldApi) {
  const pots = ['plastic', 'fabric', 'airpot', 'ceramic'];
  for (const [i, [strain, veg, flower]] of PLANTS.entries()) {
    G.spots[i].pot = pots[(i + Math.floor(i / 4)) % 4];
    G.spots[i].soil = 'uni';
    const pot = W.spots[i].pos;
    const y = W.setPot(i, G.spots[i].pot);
    new PlantView(W.scene, new Vector3(pot.x, y, pot.z)).build(grow({ strain, veg, flower }));
  }
  const lamps = ['led150', 'qb', 'pro'];
  for (const [i, lamp] of lamps.entries()) {
    Object.assign(G.zones[i + 1], { lamps: [lamp], lampY: 1.75, photo: i === 2 ? 12 : 18 });
    G.zones[i + 1].gad = { tent: true, carbon: true, drip: i > 0, doser: i > 1, dehum: i > 1 };
  }
  Object.assign(G.inv.nut, { grow: 1400, bloom: 1200, calmag: 700, pk: 900 });
  Object.assign(G.inv.soil, { cheap: 2, uni: 3, light: 2, super: 1 });
  Object.assign(G.inv.pots, { plastic: 4, fabric: 3, airpot: 2, ceramic: 2 });
  for (const id of Object.keys(G.inv.items)) G.inv.items[id] = 3;
  G.decos = [
    'pBob',
    'pCalm',
    'pWanted',
    'pCat',
    'pRasta',
    'pChill',
    'pSun',
    'lava',
    'radio',
    'cactus',
    'lights',
  ];
  G.drying = [0, 0.2, 0.45, 0.7, 1].map(
    (progress, i) => ({ id: i + 3, g: 30 + 22 * i, progress }) as DryingBatch,
  );
}
