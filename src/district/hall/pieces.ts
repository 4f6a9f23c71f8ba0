// The hall's own furniture: it is carried with the same hands as everything else, and stays where it was put.
import { type Mesh, type Object3D, Vector3 } from 'three';
import { inGrow } from '../../core/layout';
import type { Pose } from '../../core/types';
import { poseOf, rounded, setPose } from '../../player/carry/pose';
import type { Movable, MovableOptions, SurfaceOptions } from '../../player/types';
import { shade } from '../../room/shade';
import { plate } from '../../room/targets';
import { CURB, params, SHOPG } from '../frame';
import type { Interior } from '../interior';
import { SHELF_X } from '../interior/menuboard';
import type { Site } from '../site';
import { LADA_TOP, LADY } from './counters';

const SHELVES = [0.75, 1.25, 1.75];
/** Widths of what throws a soft shadow on the floor. */
const WIDE = { table: 0.8, chair: 0.41 };
/** Whoever sits closer to a table than this sits at it. */
const AT_TABLE = 1.25;

const at = new Vector3();

const TABLE: MovableOptions = { kind: 'furniture', name: 'Stolik', cat: 'mebel' };

export function createHallPieces(site: Site, { setLada, hooks, chairSlots }: Interior) {
  const { ctx, world, CHAIRS, TABLES, MOVABLE, peds, seatBusy } = site;
  const { carry } = ctx;
  /** Where each piece stands until the player moves it. */
  const DEF = new Map<string, Pose>();
  /** Pieces without a model this time: their saved places are kept for the next. */
  const absent = new Set<string>();
  let floorSurf: Mesh | null = null;
  const shadows: Mesh[] = [];

  /** Once, when the models of cups and chairs have come or failed to. */
  function setupCarry() {
    surfaces();
    for (const table of TABLES) {
      const { col } = table.userData;
      site.colliders.splice(site.colliders.indexOf(col), 1);
      surface({ name: 'stolik' }, 0.78, 0.78, 0, 0.76, 0, table);
    }
    for (const table of TABLES) table.add(shadow(WIDE.table));
    for (const chair of CHAIRS) chair.add(shadow(WIDE.chair));
    // A table keeps its id whether or not there are things on it and chairs around it.
    const before = 2 * TABLES.length + chairSlots.length;
    for (let i = MOVABLE.length; i < before; i++) absent.add(`mv${i}`);
    const ids = MOVABLE.map((_, i) => `mv${i}`).concat(TABLES.map((_, i) => `mv${before + i}`));
    MOVABLE.push(...TABLES.map((table): (typeof MOVABLE)[number] => [table, TABLE]));
    MOVABLE.forEach(([obj, options], i) => {
      if (obj.parent) register(ids[i], obj, options);
    });
    setLada(ctx.state().lada ?? 'maly');
    loadLayout();
    site.moved();
  }

  function shadow(width: number) {
    const patch = shade(width, width);
    shadows.push(patch);
    return patch;
  }

  /**
   * Every frame: a piece in the hands has a shadow only where it would stand on the floor. From afar, behind frosted
   * glass, nobody sees any.
   */
  function update(near: boolean) {
    const { held, target } = carry;
    for (const patch of shadows) {
      const piece = patch.parent;
      const seen = near || piece?.parent !== world;
      patch.visible = seen && (piece !== held?.obj || Boolean(target?.floor));
    }
  }

  function register(id: string, obj: Object3D, options: MovableOptions) {
    carry.registerMovable(obj, { ...options, id, packable: false }).type = 'dist';
    DEF.set(id, { p: obj.position.toArray(), ry: obj.rotation.y });
  }

  function surfaces() {
    const { ladaR, ladaZ } = SHOPG;
    floorSurf = surface({ name: 'podłoga lokalu', floor: true }, 1, 9.8, 0, 0, 3);
    syncFloor();
    surface({ name: 'chodnik przed lokalem', floor: true }, 11.8, 2.9, 0, CURB, 9.5);
    const { w } = LADY.maly;
    hooks.ladaSurf = surface({ name: 'lada' }, w, 0.56, ladaR - w / 2, LADA_TOP, ladaZ);
    SHELVES.forEach((y, i) => {
      surface({ name: `półka za ladą ${i + 1}` }, 1.74, 0.26, SHELF_X, y, -1.78);
    });
  }

  /** The top of the plate lies at y. */
  function surface(opt: SurfaceOptions, w: number, d: number, x: number, y: number, z: number, on = world) {
    const mesh = plate(w, d, x, y, z);
    on.add(mesh);
    return carry.registerSurface(mesh, opt);
  }

  /** The floor reaches from wall to wall. */
  function syncFloor() {
    if (!floorSurf) return;
    const { xL, xR } = SHOPG;
    floorSurf.scale.x = xR - xL - 0.18;
    floorSurf.position.x = (xL + xR) / 2;
  }

  function loadLayout() {
    if (params.has('poziom')) return;
    const saved = new Map<string, Pose>();
    for (const [id, p, ry] of ctx.state().layout2 ?? []) saved.set(id, { p, ry });
    for (const [id, home] of DEF) {
      const m = carry.movables.get(id);
      if (m?.type !== 'dist' || m === carry.held) continue;
      world.add(m.obj);
      setPose(carry, m, saved.get(id) ?? home);
      settle(m.obj);
    }
  }

  /** Behind shut doors the city is hidden with all that hangs in it; a piece in the grow room is to be seen there. */
  function settle(obj: Object3D) {
    const home = inGrow(obj.getWorldPosition(at)) ? ctx.scene : world;
    if (obj.parent !== home) home.attach(obj);
  }

  function saveLayout() {
    const state = ctx.state();
    const rows = (state.layout2 ?? []).filter(([id]) => absent.has(id));
    for (const { id, type, obj } of carry.movables.values()) {
      if (type !== 'dist' || obj === carry.held?.obj) continue;
      const [x, y, z] = world.worldToLocal(obj.getWorldPosition(at)).toArray();
      rows.push([id, [rounded(x), rounded(y), rounded(z)], poseOf(obj).ry ?? 0]);
    }
    state.layout2 = rows;
  }

  /** The player has set a piece down, or put it back. */
  function onCarry(event: string, { obj }: Movable) {
    if (event !== 'place' && event !== 'cancel') return;
    settle(obj);
    obj.updateWorldMatrix(true, true);
    saveLayout();
  }

  /** May this be lifted or packed now? If not, why. */
  function canTake({ id, type, obj }: Movable): true | string {
    if (CHAIRS.includes(obj) && seatBusy.has(obj.uuid)) return 'Ktoś na nim siedzi. Poczekaj, aż wstanie.';
    if (type === 'furn') {
      for (const seat of seatBusy)
        if (seat.startsWith(`f${id}:`)) return 'Ktoś na tym siedzi. Poczekaj, aż wstanie.';
    }
    if (obj.parent === world && TABLES.some((table) => table === obj)) {
      const { x, z } = obj.position;
      const near = peds.some(
        ({ seat, seatAt }) => seat && seatAt && Math.hypot(seatAt.x - x, seatAt.z - z) < AT_TABLE,
      );
      if (near) return 'Przy tym stoliku ktoś siedzi.';
    }
    return true;
  }

  return { setupCarry, update, syncFloor, loadLayout, onCarry, canTake };
}
