// Machines that sell goods by the piece: today the drink cooler. The player, an employee and customers put pieces in and
// take them out; everything they hold is in the record of the piece of furniture.
import { type Object3D, type PerspectiveCamera, Raycaster, type Scene, Vector2, type Vector3 } from 'three';
import { type Random, RNG } from '../core/rng';
import type { GameState } from '../core/types';
import type { Sfx } from '../player/audio';
import { movableOf } from '../player/carry/things';
import type { FpsApi } from '../player/fps';
import { DRINK_IDS } from '../player/goods/machines';
import { hintText } from '../player/hint';
import { sight } from '../player/sight';
import type { StuffApi } from '../player/stuff';
import type { Furniture, Movable } from '../player/types';
import { createPlaces } from './places';
import { clink } from './vending/clink';
import { createFlights } from './vending/flights';
import { capacityOf, countOf, defOf, isMachine, roomIn } from './vending/lanes';
import { look } from './vending/look';
import { createVendingPanel } from './vending/panel';
import { createRestock } from './vending/restock';
import { createVendingSales } from './vending/sales';

export interface VendingContext {
  scene: Scene;
  camera: PerspectiveCamera;
  G: () => GameState;
  stuff: Pick<StuffApi, 'carry' | 'markDirty' | 'sel' | 'select'>;
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  fps: Pick<FpsApi, 'unlock' | 'lock'>;
  save: () => Promise<unknown>;
  sfx: Pick<Sfx, 'tape'>;
  /** Does a point of the world lie in the hall? */
  inSala: (p: Vector3) => boolean;
  random?: Random;
}

export type VendingApi = ReturnType<typeof createVending>;

/** Seconds between two looks at what the machines hold. */
const LOOK = 0.5;
const REACH = 2.9;
/** No machine is larger. */
const SIZE = 2.5;
const MIDDLE = new Vector2();

export function createVending(ctx: VendingContext) {
  const { scene, camera, G, stuff, toast, esc, random = RNG } = ctx;
  const { carry } = stuff;
  const { inWorld, inHall } = createPlaces(scene, ctx);
  let dirty = true;
  let since = 0;
  const markDirty = () => {
    dirty = true;
  };

  const isStanding = (m: Movable): m is Furniture =>
    m.type === 'furn' && isMachine(m.rec) && !m.rec.pocket && inWorld(m);
  const machines = () => [...carry.movables.values()].filter(isStanding);

  const flights = createFlights({
    scene,
    random,
    inWorld,
    onArrive() {
      clink();
      markDirty();
    },
  });
  const restock = createRestock({ ...ctx, flights, random, inWorld });
  const { priceOf, ...sales } = createVendingSales({
    G,
    random,
    inWorld,
    flights,
    markDirty,
    inHall: () => machines().filter((m) => m !== carry.held && inHall(m)),
  });
  const panel = createVendingPanel({
    ...ctx,
    priceOf,
    inHall,
    markDirty,
    fill(m) {
      // All drinks at the same time: each gets some of the room.
      const { drinks = {} } = G().inv;
      for (const id of DRINK_IDS) sales.staffLoad(m, id, drinks[id] ?? 0, sales.standOf(m).p);
    },
    flying: () => flights.any,
  });

  // The player

  const ray = new Raycaster();
  const hits: ReturnType<Raycaster['intersectObjects']> = [];

  const near: Object3D[] = [];

  /** The machine under the crosshair. */
  function aimMachine(): Furniture | null {
    camera.updateWorldMatrix(true, false);
    ray.setFromCamera(MIDDLE, camera);
    ray.far = sight(ray.ray, REACH);
    near.length = 0;
    for (const m of carry.movables.values()) {
      if (m === carry.held || m.flying || !isStanding(m)) continue;
      if (m.obj.position.distanceTo(ray.ray.origin) < REACH + SIZE) near.push(m.obj);
    }
    ray.intersectObjects(near, true, hits);
    const m = movableOf(hits[0]?.object ?? null);
    hits.length = 0;
    return m?.type === 'furn' ? m : null;
  }

  /** Only cartons and single pieces can go into a machine. */
  function aimWithGoods() {
    const { held } = carry;
    const m = held?.type === 'unit' || held?.type === 'box' ? aimMachine() : null;
    const goods = m && restock.heldGoods(m);
    return goods ? { m, goods } : null;
  }

  const title = ({ rec }: Furniture) => {
    const { icon, name, unit } = defOf(rec);
    return `${icon} ${esc(name)} · ${countOf(rec)}/${capacityOf(rec)} ${esc(unit)}`;
  };

  function hint(mv: Movable | null): string | null {
    if (restock.moved !== null)
      return hintText(`🥤 Przekładam puszki… ${restock.moved}`, `${E} przerwij · odejście też przerywa`);
    if (carry.held) {
      const at = aimWithGoods();
      if (!at) return null;
      const free = roomIn(at.m.rec);
      const what = at.goods.kind === 'unit' ? 'włóż puszkę' : `przełóż puszki z kartonu (${at.goods.n})`;
      const first = free ? `${E}/<kbd>LPM</kbd> ${what}` : '⛔ lodówka pełna';
      return hintText(`${title(at.m)} · wolne ${free}`, `${first} · <kbd>Q</kbd> odłóż`);
    }
    if (!mv || !isStanding(mv)) return null;
    const { label } = defOf(mv.rec);
    const there = DRINK_IDS.filter((id) => countOf(mv.rec, id));
    const stock =
      there.map((id) => `${esc(label(id))} ${countOf(mv.rec, id)}`).join(' · ') ||
      'pusta: przynieś karton napojów i wciśnij E na lodówce';
    const warning = inHall(mv) ? '' : ' · <b>poza salą, klienci jej nie widzą</b>';
    return hintText(
      title(mv),
      stock + warning,
      `<kbd>F</kbd> ceny i stan · ${E} przenieś · <kbd>X</kbd> spakuj do kartonu`,
    );
  }

  /** A key while something is held. */
  function heldKey(code: string): boolean {
    if (restock.moved !== null) {
      if (code !== 'KeyE' && code !== 'KeyQ') return false;
      restock.stop('przerwano');
      return true;
    }
    const at = code === 'KeyE' ? aimWithGoods() : null;
    if (!at) return false;
    if (roomIn(at.m.rec)) restock.start(at.m, at.goods);
    else toast(`${esc(defOf(at.m.rec).name)}: pełna.`, false);
    return true;
  }

  return {
    ...sales,

    /** Every frame. */
    update(dt: number) {
      restock.step(dt);
      flights.update(dt);
      since += dt;
      if (dirty || since >= LOOK) {
        since = 0;
        dirty = false;
        for (const m of machines()) look(m, priceOf, flights.coming);
      }
      panel.update(dt);
    },
    hint,
    heldKey,
    furnKey(m: Movable, code: string): boolean {
      if (code !== 'KeyF' || !isStanding(m)) return false;
      panel.open(m);
      return true;
    },
    aimMachine,
    /** The owner's panel of a machine. */
    open: panel.open,
    /** A carton is being emptied into a machine. */
    get busy() {
      return restock.moved !== null;
    },
    markDirty,
  };
}

const E = '<kbd>E</kbd>';
