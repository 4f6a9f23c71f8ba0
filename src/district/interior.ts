// What stands inside the coffee shop: side walls, counter, till, shelf and menu board, the first table, the lamps.
// Expansion, carrying and serving work on what this returns.
import { Group, type Mesh, type Object3D } from 'three';
import type { Collider } from '../player/types';
import { freeGeometry } from '../room/free';
import { shade } from '../room/shade';
import type { Finish } from '../room/solid';
import type { Building } from './building';
import type { BayKey } from './building/bays';
import { GLOW, Works } from './building/works';
import { SHOPG } from './frame';
import { buildLada, isLada, LADA_TOP, LADY, type LadaType } from './hall/counters';
import { createEspresso } from './interior/espresso';
import { createLamps } from './interior/lamps';
import { createMenuBoard, SHELF_X } from './interior/menuboard';
import { createRegister, registerBody } from './interior/register';
import { createTables } from './interior/table';
import { createSideWalls } from './interior/walls';
import type { Kit } from './kit';
import type { Site } from './site';

export interface Lada {
  /** None before the first counter stands. */
  g: Group | null;
  /** One record that stays in the site's list. */
  col: Collider;
  type: LadaType;
  /** How far a new counter has grown, 0 to 1; missing once it stands. */
  pop?: number;
}

/** What others put in once they exist. */
export interface HallHooks {
  /** The counter's placement surface, made 1.4 m long. */
  ladaSurf: Mesh | null;
  /** Dust along a line at x, from the floor or from under the ceiling. */
  puff(x: number, z0: number, z1: number, top: boolean): void;
}

export type Interior = ReturnType<typeof createInterior>;

export function createInterior(site: Site, kit: Kit, { bays, inner }: Building) {
  const { SW, setWallX } = createSideWalls(site, kit, inner);
  /** What stays when the counter is replaced, and grows with the new one. */
  const onLada = new Group();
  inner.add(onLada);
  const { espresso, loadEspresso } = createEspresso(site, kit, onLada);
  const register = createRegister(onLada);
  const fittings = new Works();
  const { setMenu, under } = behindCounter(site, fittings);
  const { table, chairSlots } = createTables(site, kit);
  table(-1.3, 5.3);
  const { bayLamps, fillL } = createLamps(site, fittings, inner);
  inner.add(fittings.done());

  const hooks: HallHooks = { ladaSurf: null, puff() {} };
  /** What is too small or too dark to be seen from the other side of the street. */
  const fine: Object3D[] = [register.drawer, register.screen, under];
  const lada: Lada = { g: null, col: { x0: 0, x1: 0, z0: 0, z1: 0, y1: LADA_TOP }, type: 'maly' };
  site.colliders.push(lada.col);

  /** Puts up a counter of that type in place of the one there; with `fx` it grows out of dust. */
  function setLada(type: string, fx = false) {
    const key = isLada(type) ? type : 'maly';
    const { w } = LADY[key];
    const { ladaR, ladaZ } = SHOPG;
    const x = ladaR - w / 2;
    if (lada.g) {
      inner.remove(lada.g);
      freeGeometry(lada.g);
    }
    lada.type = key;
    lada.g = buildLada(key, (works) => registerBody(works, x));
    lada.g.position.set(x, 0, ladaZ);
    inner.add(lada.g);
    SHOPG.ladaW = w;
    Object.assign(lada.col, { x0: ladaR - w, x1: ladaR, z0: ladaZ - 0.34, z1: ladaZ + 0.34 });
    if (hooks.ladaSurf) {
      hooks.ladaSurf.scale.x = w / LADY.maly.w;
      hooks.ladaSurf.position.x = x;
    }
    lada.pop = undefined;
    if (fx) {
      hooks.puff(x, ladaZ - 0.3, ladaZ + 0.3, true);
      lada.pop = 0;
    }
    sizeLada(fx ? 0.001 : 1);
    site.moved();
  }

  /** The counter grows out of the floor, and what stands on it rises with its top. */
  function sizeLada(size: number) {
    if (!lada.g) return;
    lada.g.scale.setScalar(size);
    onLada.scale.setScalar(size);
    onLada.position.copy(lada.g.position).multiplyScalar(1 - size);
  }

  /** Shows a front segment as the shop's own or as the closed neighbour's. */
  function bayState(bay: BayKey, own: boolean, lamps = own) {
    bays[bay].open.visible = own;
    bays[bay].shut.visible = !own;
    bayLamps[bay].g.visible = own;
    for (const bulb of bayLamps[bay].bulbs) bulb.material = lamps ? GLOW.on : GLOW.off;
  }

  return {
    SW,
    setWallX,
    lada,
    setLada,
    sizeLada,
    hooks,
    bayState,
    bayLamps,
    fillL,
    table,
    chairSlots,
    register,
    fine,
    espresso,
    loadEspresso,
    setMenu,
  };
}

const DARK: Finish = { color: '#1e1d1b', roughness: 0.6 };
const OAK: Finish = { color: '#d7b48a', roughness: 0.6 };

/** Shelf and menu board, on the partition. */
function behindCounter(site: Site, works: Works) {
  const z = -1.78;
  works.box(1.8, 0.04, 0.32, SHELF_X, 0, z, DARK);
  for (const side of [-1, 1]) works.box(0.03, 1.72, 0.3, SHELF_X + side * 0.88, 0, z, DARK);
  for (const y of [0.72, 1.22, 1.72]) works.wood(1.8, 0.03, 0.3, SHELF_X, y, z, OAK, 0.006);
  site.colliders.push({ x0: -1.4, x1: 0.4, z0: -1.95, z1: -1.62 });
  const under = shade(1.8, 0.36);
  under.position.x = SHELF_X;
  under.position.z = z;
  works.group.add(under);
  return { ...createMenuBoard(works), under };
}
