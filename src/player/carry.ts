// The one way in which things are picked up, carried and set down. The engine knows what can be lifted and what things
// may stand on; whose goods they are, and where that is saved, is the business of those who register them.
import { type Camera, Color, type Mesh, type Object3D, type Ray, Raycaster, Vector2 } from 'three';
import type { Clutter } from '../room/types';
import { measure } from './carry/bounds';
import { createGlow } from './carry/glow';
import { createPlacing, stand, yawOf } from './carry/placing';
import { isTipped } from './carry/pose';
import { createThings, drawn, movableOf } from './carry/things';
import { lowest } from './phys/shapes';
import type {
  CarryTarget,
  Collider,
  Footprint,
  Movable,
  MovableOptions,
  Surface,
  SurfaceOptions,
} from './types';

export type CarryEvent = 'pick' | 'hold' | 'place' | 'cancel';

export interface CarryContext {
  /** What hangs under it is in the world. */
  scene: Object3D;
  camera: Camera;
  /** The walker's obstacles; the engine keeps the footprints of blocking things in it. */
  colliders?: Collider[];
  /** Walls and fixed furniture: nothing is set down on the floor where they stand. */
  blockers?: () => readonly Collider[];
  /** What stands on surfaces and can't be moved. */
  clutter?: readonly Clutter[];
  /** Nothing may be set down outside. */
  bounds?: Collider;
  /** Metres from the eyes. */
  reach?: number;
  /** How much of the reach is left where something solid ends it. */
  sight?: (ray: Ray, reach: number) => number;
  onChange?: (event: CarryEvent, m: Movable) => void;
  /** Asked last: true, or why the thing may not stand there. */
  canPlace?: (held: Movable, target: CarryTarget) => true | string;
}

const REACH = 2.6;
/** Whoever aims at something farther away means nothing in particular. */
const FAR = 12;
/** What lies this far behind the nearest thing hit is not what the player aims at. */
const BEHIND = 0.5;
/** An open door reaches this far out of its footprint. */
const DOOR = 0.9;

const TINT = {
  fits: new Color('#2a6a2a'),
  edge: new Color('#7a4a08'),
  refused: new Color('#7a2020'),
};
const MIDDLE = new Vector2();

export type CarryApi = ReturnType<typeof createCarry>;

export function createCarry(ctx: CarryContext) {
  const { scene, camera, colliders, onChange } = ctx;
  const things = createThings(scene);
  const { movables, inScene, printOf } = things;
  const surfaces: Surface[] = [];
  const surfMeshes: Mesh[] = [];
  const { reach = REACH, sight } = ctx;
  const ray = new Raycaster();
  const preview = createPlacing({ ...ctx, things, surfaces: surfMeshes, ray });
  const glow = createGlow();

  let nextId = 1;
  let held: Movable | null = null;
  let target: CarryTarget | null = null;
  /** Turn of the held thing, counted from where the camera looks. */
  let rot = 0;

  // The registry

  /** Surfaces that hang under the object belong to the thing and go where it goes. */
  function registerMovable(obj: Object3D, opt: MovableOptions = {}): Movable {
    const id = opt.id ?? `m${nextId++}`;
    const numbered = /^m(\d+)$/.exec(id);
    if (numbered) nextId = Math.max(nextId, Number(numbered[1]) + 1);
    const m: Movable = {
      id,
      obj,
      opt: { ...opt, block: opt.block ?? opt.kind !== 'item' },
      col: null,
      home: null,
      surface: null,
    };
    mark(obj, 'movable', m);
    obj.traverse((part) => mark(part, 'movableRoot', obj));
    const former = movables.get(id);
    if (former) remCol(former);
    movables.set(id, m);
    addCol(m);
    return m;
  }

  function registerSurface<T extends Mesh>(mesh: T, opt: SurfaceOptions = {}): T {
    mesh.userData.surface = opt;
    mesh.updateWorldMatrix(true, false);
    surfaces.push({ mesh, opt });
    surfMeshes.push(mesh);
    return mesh;
  }

  function unregister(m: Movable) {
    if (held === m) letGo(m);
    remCol(m);
    if (movables.get(m.id) === m) movables.delete(m.id);
    for (let i = surfMeshes.length - 1; i >= 0; i--) {
      if (movableOf(surfMeshes[i]) !== m) continue;
      surfaces.splice(i, 1);
      surfMeshes.splice(i, 1);
    }
    m.obj.removeFromParent();
  }

  /** Does nothing for a thing that doesn't block the way, or that is not in the world. */
  function addCol(m: Movable) {
    things.forget(m);
    if (!colliders || !m.opt.block || !m.obj.parent || m.col) return;
    const { x0, x1, z0, z1 } = printOf(m);
    m.col = { x0, x1, z0, z1, mov: m.id };
    colliders.push(m.col);
  }

  /** With `addCol` after it, the way to tell that a thing has changed its shape. */
  function remCol(m: Movable) {
    things.forget(m);
    const i = m.col && colliders ? colliders.indexOf(m.col) : -1;
    if (i >= 0) colliders?.splice(i, 1);
    m.col = null;
  }

  function restorePose(id: string, [x, y, z]: readonly [number, number, number], ry: number): Movable | null {
    const m = movables.get(id);
    if (!m) return null;
    remCol(m);
    m.obj.position.set(x, y, z);
    m.obj.rotation.y = ry;
    m.obj.updateWorldMatrix(true, true);
    addCol(m);
    return m;
  }

  // Aiming

  const near: Object3D[] = [];
  const hits: ReturnType<Raycaster['intersectObjects']> = [];

  function aimRay(far = reach) {
    camera.updateWorldMatrix(true, false);
    ray.setFromCamera(MIDDLE, camera);
    ray.far = sight?.(ray.ray, far) ?? far;
  }

  /** What the crosshair meets of the things in reach, nearest first; `tops` adds those of what never moves. */
  function meet(tops = false) {
    aimRay();
    near.length = hits.length = 0;
    for (const m of movables.values()) {
      if (m === held || m.flying || !m.obj.visible || !inScene(m.obj)) continue;
      if (withinReach(printOf(m))) near.push(m.obj);
    }
    if (tops) for (const mesh of surfMeshes) if (mesh.visible && !movableOf(mesh)) near.push(mesh);
    ray.intersectObjects(near, true, hits);
  }

  function lookMovable(): Movable | null {
    if (held) return null;
    meet();
    const part = aimedPart();
    hits.length = 0;
    return movableOf(part);
  }

  /** The first part under the crosshair that is seen, with full hands as well. Glass hides nothing. */
  function lookPart(): Object3D | null {
    meet(true);
    const hit = hits.find(
      ({ object }) => !movableOf(object) || (object.name !== 'pick' && drawn(object as Mesh)),
    );
    hits.length = 0;
    return hit?.object ?? null;
  }

  /** Is there a surface under the crosshair, only too far away? */
  function looksFar(): boolean {
    aimRay(FAR);
    ray.intersectObjects(surfMeshes, false, hits);
    const found = hits.some(({ object }) => isOpen(object));
    hits.length = 0;
    return found;
  }

  /** The surface is in the world, and not on what is held. */
  function isOpen(mesh: Object3D) {
    const owner = movableOf(mesh);
    return mesh.visible && owner !== held && (!owner || inScene(owner.obj));
  }

  function withinReach(p: Footprint) {
    const { x, y, z } = ray.ray.origin;
    const dx = Math.max(p.x0 - x, 0, x - p.x1);
    const dy = Math.max(p.y0 - y, 0, y - p.y1);
    const dz = Math.max(p.z0 - z, 0, z - p.z1);
    return Math.hypot(dx, dy, dz) < ray.far + DOOR;
  }

  /** Boxes for aiming and the glass of cases do not hide what is behind them. */
  function aimedPart(): Object3D | null {
    if (!hits.length) return null;
    let solid: Object3D | null = null;
    for (const { object, distance } of hits) {
      if (!drawn(object as Mesh)) continue;
      if (object.name !== 'pick' && distance < hits[0].distance + BEHIND) return object;
      solid ??= object;
    }
    return solid ?? hits[0].object;
  }

  // The hands

  /** Everything that stands on a thing, but for what rides along with it. */
  function onTop(m: Movable): Movable[] {
    const all: Movable[] = [];
    for (const other of movables.values()) {
      if (!m.opt.carries?.(other) && things.standsOn(other, m)) all.push(other);
    }
    return all;
  }

  /** False with full hands or for a thing that is not in the world, "busy" while something stands on it. */
  function pick(m: Movable | null): boolean | 'busy' {
    const parent = m?.obj.parent;
    if (held || !m || !parent || !inScene(parent)) return false;
    if (onTop(m).length) return 'busy';
    const { obj } = m;
    m.home = { parent, pos: [obj.position.x, obj.position.y, obj.position.z], ry: yawOf(obj) };
    // It will come back standing, on what it lies on now.
    if (isTipped(obj)) m.home.pos[1] += lowest(obj);
    remCol(m);
    held = m;
    if (parent !== scene) scene.attach(obj);
    rot = yawOf(obj) - yawOf(camera);
    onChange?.('pick', m);
    return true;
  }

  /** Takes a thing without a place of its own into the hands, out of the pocket for one. */
  function hold(m: Movable) {
    if (held) stow();
    held = m;
    rot = 0;
    m.home = null;
    remCol(m);
    scene.add(m.obj);
    onChange?.('hold', m);
  }

  function place(): boolean {
    if (!held || !target?.ok) return false;
    const m = held;
    const { name } = target.surface;
    // An arm that was about to throw it has it somewhere else.
    stand(m.obj, target);
    letGo(m);
    m.surface = name ?? null;
    addCol(m);
    onChange?.('place', m);
    return true;
  }

  /** Back to where it was picked up, or out of the world if it came from the pocket. Tells nobody. */
  function stow(): Movable | null {
    if (!held) return null;
    const m = held;
    letGo(m);
    if (m.home) {
      const { parent, pos, ry } = m.home;
      parent.add(m.obj);
      m.obj.position.set(...pos);
      m.obj.rotation.set(0, ry, 0);
      addCol(m);
    } else m.obj.removeFromParent();
    return m;
  }

  function cancel() {
    const m = stow();
    if (m) onChange?.('cancel', m);
  }

  /** Lets go of the thing where it is; whoever asked for it finishes the move. */
  function release(): Movable | null {
    if (!held) return null;
    const m = held;
    letGo(m);
    m.home = null;
    if (!m.obj.parent) scene.add(m.obj);
    return m;
  }

  function letGo(m: Movable) {
    glow.clear(m.obj);
    m.obj.visible = true;
    held = target = null;
    api.raised = false;
  }

  function rotate(d = 1) {
    rot += (d * Math.PI) / 2;
  }

  function rotateFine(d = 1) {
    rot += (d * Math.PI) / 12;
  }

  /** Every frame: moves the held thing to where it would stand. */
  function update() {
    target = null;
    if (!held) return;
    aimRay();
    target = preview(held, rot, api.grid);
    held.obj.visible = !api.hideHeld;
    const place = api.raised ? null : target;
    glow.set(held.obj, place && (place.ok ? (place.edge ? TINT.edge : TINT.fits) : TINT.refused));
  }

  const api = {
    registerMovable,
    registerSurface,
    unregister,
    lookMovable,
    lookPart,
    looksFar,
    pick,
    hold,
    stow,
    onTop,
    footprint: (obj: Object3D): Footprint => measure(obj),
    place,
    cancel,
    rotate,
    update,
    restorePose,
    movables,
    /** Footprints of those that block the way. */
    colliders: colliders ?? [],
    get held() {
      return held;
    },
    /** Good until the next `update`. */
    get target() {
      return target;
    },
    surfaces,
    surfMeshes,
    rotateFine,
    release,
    addCol,
    remCol,
    /** Snaps to 5 cm. */
    grid: false,
    hideHeld: false,
    /** The arm is about to throw the held thing: it is not seen where it would stand. */
    raised: false,
  };
  return api;
}

/** Not enumerable: a copy of a model copies its user data as text, and must not become this thing as well. */
function mark(o: Object3D, key: 'movable' | 'movableRoot', value: Movable | Object3D) {
  Object.defineProperty(o.userData, key, { value, configurable: true, writable: true });
}
