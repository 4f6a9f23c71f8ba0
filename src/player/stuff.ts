// The things in the world that the player takes, puts down, opens, packs and throws: jars, furniture, cartons, loose
// goods and lamps. The game's records are the truth; every placement goes into them, and `sync` brings what is seen in
// line with them. The one carry engine of the game is made here.
import type { PerspectiveCamera, Scene } from 'three';
import { flags } from '../core/state';
import type { BoxRecord, GameState, JarRecord, OrderLine, OrderRecord, XYZ } from '../core/types';
import { lampModel } from '../room/models';
import type { WorldApi } from '../room/types';
import type { Sfx } from './audio';
import { type CarryEvent, createCarry } from './carry';
import { rounded } from './carry/pose';
import { isLaden } from './phys/world';
import { sight } from './sight';
import { REACH } from './stuff/aim';
import { makeWay, reachedBy } from './stuff/aside';
import { deliver, unpackAll } from './stuff/cartons';
import { closedCase, doorAim, doorKey, drawDisplay, easeDoors, isDisplay } from './stuff/cases';
import { boxList, boxName, isEmptyBox } from './stuff/contents';
import type { DropPlaces } from './stuff/drop';
import { sellFurn } from './stuff/furniture';
import { back, boxKey, packUnpack, placeHeld, take } from './stuff/hands';
import { doorHint, hint } from './stuff/hints';
import { drawHotbar, select, wheel } from './stuff/hotbar';
import { lookMounted, type MountedLamp } from './stuff/lamps';
import { leaningOn, placed, setDown } from './stuff/poses';
import { gameOf, type Stuff } from './stuff/record';
import { createShades } from './stuff/shades';
import { makeEmpties, onShelf } from './stuff/storage';
import { sync } from './stuff/sync';
import { broke, comeDown, fragOf, kgOf, landed, throwable } from './stuff/throws';
import type { CarryTarget, Collider, Furniture, Movable } from './types';

export { JAR_G, makeJar, setJarFill } from './goods/jar';
export { boxCat } from './stuff/contents';
export { type DropPlaces, PAVEMENT } from './stuff/drop';
export type { MountedLamp } from './stuff/lamps';
export { HOT_N } from './stuff/record';
export type { BreakEffect } from './stuff/throws';
export const makeLampModel = lampModel;

export interface StuffContext {
  /** The walker's obstacles; the footprints of blocking things are kept in it. */
  cols: Collider[];
  scene: Scene;
  camera: PerspectiveCamera;
  W: Pick<WorldApi, 'surfaces' | 'shelf' | 'SH' | 'lampSlots' | 'zones'> & Partial<Pick<WorldApi, 'clutter'>>;
  G: () => GameState;
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  /** Colour of the buds in a jar that carries none. */
  jarColor: (jar: JarRecord) => string;
  /** Puts the goods of a whole order line into the inventory. */
  give: (line: OrderLine) => void;
  /** Walls and whatever never moves. */
  blockers: () => readonly Collider[];
  /** Height of the ground. */
  groundY: (x: number, z: number) => number;
  /** A thing or its record has changed. */
  onMoved: (m: Movable) => void;
  canPlace: (held: Movable, target: CarryTarget) => true | string;
  /** Things of other owners were placed, or put back: equipment of the room (`fix`) and of the hall (`dist`). */
  onOther: (event: 'place' | 'cancel', m: Movable) => void;
  /** Where the courier leaves cartons; without it they stand by the grow room's door. */
  readonly drop?: DropPlaces;
  /** Lamps were mounted or taken down. */
  onLamp: () => void;
  sfx?: Pick<Sfx, 'click' | 'tape'>;
  /** A thing has lost its hold: it falls from where it is. */
  onEdge: (m: Movable) => void;
  /** A bin is fuller than before. */
  onBin: (m: Furniture) => void;
}

/** Frames between two looks at whether customers have taken papers from a display. */
const DISPLAYS = 15;

/** What is picked up stands upright from then on, also when the game ends before it is put down. */
function standUp({ type, rec, home }: Movable) {
  const pose = type === 'jar' ? rec.at : rec;
  if (!pose?.q || !home) return;
  delete pose.q;
  pose.p = home.pos.map((v) => rounded(v)) as XYZ;
}

export function createStuff(ctx: StuffContext) {
  const empties = makeEmpties(ctx.W);
  const carry = createCarry({
    scene: ctx.scene,
    camera: ctx.camera,
    colliders: ctx.cols,
    blockers: ctx.blockers,
    clutter: [empties.clutter, ...(ctx.W.clutter ?? [])],
    reach: REACH,
    sight,
    canPlace: ctx.canPlace,
    onChange,
  });
  for (const { mesh, name, floor } of ctx.W.surfaces) carry.registerSurface(mesh, { name, floor });
  const s: Stuff = {
    ctx,
    carry,
    objs: new Map(),
    showEmpties: empties.show,
    beside: [],
    sel: -1,
    dirty: true,
    game: null,
  };

  function onChange(event: CarryEvent, m: Movable) {
    if (event === 'place') placed(s, m);
    if (event === 'cancel' && m.type === 'dist') ctx.onOther('cancel', m);
    if (event !== 'pick') return;
    flags.shelvesDirty = true;
    s.beside = reachedBy(s, m);
    standUp(m);
    for (const other of above(m)) ctx.onEdge(other);
  }

  /** Whatever has no hold without a thing, and what that holds. What stands in furniture goes with it. */
  function above(m: Movable, all = new Set<Movable>()) {
    for (const other of leaningOn(s, m)) {
      if (all.has(other)) continue;
      all.add(other);
      if (!isLaden(carry, other)) above(other, all);
    }
    return all;
  }

  const shades = createShades(s);
  let frame = 0;
  /** Every frame. */
  function update() {
    easeDoors(s);
    frame++;
    if (s.dirty) sync(s);
    else if (frame % DISPLAYS === 0) for (const m of s.objs.values()) if (isDisplay(m)) drawDisplay(m);
    carry.update();
    shades();
  }

  return {
    doorAim: () => doorAim(s),
    doorKey: (m: Furniture, code: string) => doorKey(s, m, code),
    doorHint: (m: Furniture) => doorHint(s, m),
    closedCase,
    carry,
    cols: ctx.cols,
    /** Brings the world's things in line with the game at once. */
    sync: () => sync(s),
    update,
    /** What the crosshair is on; nothing with full hands. */
    look: (): Movable | MountedLamp | null => (carry.held ? null : (carry.lookMovable() ?? lookMounted(s))),
    hint: (m: Movable | MountedLamp | null) => hint(s, m),
    take: (m: Movable | MountedLamp | null, whole = false) => take(s, m, whole),
    placeHeld: () => placeHeld(s),
    back: () => back(s),
    packUnpack: (m: Movable | null) => packUnpack(s, m),
    boxKey: (m: Movable) => boxKey(s, m),
    throwable: (m: Movable | null) => throwable(s, m),
    kgOf,
    fragOf,
    landed: (m: Movable) => landed(s, m),
    comeDown: () => comeDown(s),
    /** The thing is gone; what is returned is to be drawn. `_v` is the speed of the impact. */
    broke: (m: Movable, _v?: number) => broke(s, m),
    isEmptyBox,
    /** Something goes up on a part of the floor. */
    makeWay: (at: Collider) => makeWay(s, at),
    /** Bounds of what stands on the storage shelf, for the stock that is shown there. */
    onShelf: () => onShelf(s),
    deliver: (order: Pick<OrderRecord, 'id' | 'items'>) => deliver(s, order),
    unpackAll: () => unpackAll(s),
    sellFurn: (boxId: number, share?: number) => sellFurn(s, boxId, share),
    select: (k: number) => select(s, k),
    wheel: (d: number) => wheel(s, d),
    hotbar: () => drawHotbar(s),
    boxName: (b: BoxRecord) => boxName(gameOf(s), b),
    boxList,
    /** The next frame does what `sync` does. */
    markDirty() {
      s.dirty = true;
    },
    objs: s.objs,
    get sel() {
      return s.sel;
    },
    get held() {
      return carry.held;
    },
    /** Stands a thing that nothing holds on what is right below it: a fall without physics. */
    settle(m: Movable) {
      setDown(s, m);
      landed(s, m);
    },
  };
}
export type StuffApi = ReturnType<typeof createStuff>;
