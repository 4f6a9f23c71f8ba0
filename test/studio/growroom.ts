// The grow room as the game draws it, without the game around it: the shell's own lamps, light and finishing.
import { Vector3 } from 'three';
import { G, setG } from '../../src/core/state';
import { newState } from '../../src/core/state/newgame';
import type { DryingBatch, GameState } from '../../src/core/types';
import { makeCeiling } from '../../src/room/ceiling';
import { PlantView } from '../../src/room/plant/render';
import { preloadTex } from '../../src/room/tex';
import { createWorld } from '../../src/room/world';
import { parts } from '../../src/shell/parts';
import { createFX } from '../../src/shell/picture/fx';
import { applyLamps, updateLights } from '../../src/shell/picture/lights';
import { quality } from '../../src/shell/picture/quality';
import { installAutoStyle } from '../../src/shell/picture/style';
import { createPlantViews } from '../../src/shell/picture/views';
import { view } from '../../src/shell/view';
import { grow } from './garden';

type Triple = [number, number, number];
/**
 * A camera position and its target in room coordinates. With walking left out, draw() takes the
 * view from above: no ceiling, dust visible, a narrow lens.
 */
export interface Look {
  from: Triple;
  at: Triple;
  walking?: boolean;
}

export const OVERVIEW: Look = { from: [0.5, 6.2, 8.2], at: [0, 0.6, -0.6] };

/**
 * Builds the world once and returns it with two closures that share its camera, views and ceiling.
 * Call show() before the first draw(), since the plant views read the state it sets.
 */
export async function growRoom(width: number, height: number) {
  // The game stands at the root of the server.
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }));
  await preloadTex();
  installAutoStyle();
  const W = await createWorld(document.createElement('canvas'));
  parts.W = W;
  const { renderer, scene, camera } = W;
  renderer.setPixelRatio(1);
  renderer.setSize(width, height, false);
  // With autoReset off, three.js keeps adding to its counters across render calls, so a frame made
  // of several passes can be counted as a whole. In return draw() has to reset them itself.
  renderer.info.autoReset = false;
  camera.aspect = width / height;
  const ceiling = makeCeiling(W.roomLight);
  scene.add(ceiling);
  const fx = createFX(renderer, scene, camera);
  fx.setSize(width, height);
  fx.mood(1, 0, true);
  const views = W.spots.map(({ pos }) => new PlantView(scene, new Vector3(pos.x, 0, pos.z)));
  const plantViews = createPlantViews({
    W,
    views,
    camera,
    // Getters, not values: show() replaces the state and the selection long after this call, and a
    // copy taken here would go stale.
    G: () => G,
    selected: () => view.sel,
    quality: () => quality.Q,
  });

  /** Brings the room in line with the state, as the game does when it starts. */
  async function show(state: GameState, selected: number | null = null) {
    setG(state);
    view.sel = selected;
    for (const [i, { pot, plant }] of G.spots.entries()) {
      // The height setPot returns lifts the plant to its place; a result of 0 or nothing falls
      // back to 0.24.
      views[i].g.position.y = W.setPot(i, pot) || 0.24;
      W.setSoil(i, pot ? 'wet' : 'none');
      // A plant is marked for rebuilding and a spot without one is cleared, so a second show()
      // leaves nothing standing from the state before it.
      if (plant) plant.dirty = true;
      else views[i].clear();
      // A selection of null equals no index, so then no marker shows.
      W.potGroups[i].sel.visible = i === selected;
    }
    W.setGadgets(G.zones);
    W.updateShelves(G.inv);
    W.updateDrying(G.drying);
    W.updateDecos(G.decos);
    applyLamps();
    // The posters' pictures arrive on their own.
    await new Promise((resolve) => setTimeout(resolve, 400));
  }

  /** Draws one frame, on request without its finishing; gives its draw calls, those for shadows included. */
  function draw({ from, at, walking = false }: Look, finishing = true) {
    view.walk = walking;
    ceiling.visible = walking;
    W.dust.visible = !walking;
    // The new angle takes effect with updateProjectionMatrix() further down.
    camera.fov = walking ? 70 : 40;
    camera.position.set(...from);
    camera.lookAt(...at);
    camera.updateProjectionMatrix();
    W.updateWalls(walking);
    updateLights();
    plantViews.update(1000);
    // Reset right before rendering, so that the returned number covers this frame alone.
    renderer.info.reset();
    if (finishing) fx.render(0);
    else renderer.render(scene, camera);
    return renderer.info.render.calls;
  }

  return { W, show, draw };
}

export function emptyRoom(hour = 14): GameState {
  const state = newState();
  // Clock and day get the same value, the whole day plus the hour as a fraction: day 1.3 at hour
  // 14 becomes 1 + 14/24, about 1.583.
  state.clk = state.day = Math.floor(state.day) + hour / 24;
  return state;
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
const POTS = ['plastic', 'fabric', 'airpot', 'ceramic'];
const LAMPS = ['led150', 'qb', 'pro'];

/** Twelve plants, three tents with their gadgets, and as much of everything as shows. */
export function fullRoom(hour = 14): GameState {
  const state = emptyRoom(hour);
  for (const [i, [strain, veg, flower]] of PLANTS.entries()) {
    // Moves the sequence of pots on by one after each four plants: spots 0 to 3 take kinds 0, 1,
    // 2, 3, spots 4 to 7 take 1, 2, 3, 0 and spots 8 to 11 take 2, 3, 0, 1.
    const pot = POTS[(i + Math.floor(i / 4)) % 4];
    Object.assign(state.spots[i], { pot, soil: 'uni', plant: grow({ strain, veg, flower }) });
  }
  for (const [i, lamp] of LAMPS.entries()) {
    const gad = { tent: true, carbon: true, drip: i > 0, doser: i > 1, dehum: i > 1 };
    // The lamps go to zones 1 to 3, and zone 0 stays as newState() made it. Object.assign puts the
    // new gad in place of the old one and does not merge the two.
    Object.assign(state.zones[i + 1], { lamps: [lamp], lampY: 1.75, photo: i === 2 ? 12 : 18, gad });
  }
  const { inv } = state;
  Object.assign(inv.nut, { grow: 1400, bloom: 1200, calmag: 700, pk: 900 });
  Object.assign(inv.soil, { cheap: 2, uni: 3, light: 2, super: 1 });
  Object.assign(inv.pots, { plastic: 4, fabric: 3, airpot: 2, ceramic: 2 });
  for (const id of Object.keys(inv.items)) inv.items[id] = 3;
  state.decos = [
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
  // Five batches from just hung to done, with ids 3 to 7 and weights of 30, 52, 74, 96 and 118 g.
  state.drying = [0, 0.2, 0.45, 0.7, 1].map(
    (progress, i) => ({ id: i + 3, g: 30 + 22 * i, progress }) as DryingBatch,
  );
  return state;
}
