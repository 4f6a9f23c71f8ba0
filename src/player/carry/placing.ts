// Finds the place for what is in the hands: the surface under the crosshair or just beyond its edge, and whether the
// thing fits there. Runs every frame while something is held.
import {
  Box3,
  type Camera,
  Euler,
  Matrix4,
  type Mesh,
  type Object3D,
  Plane,
  Ray,
  type Raycaster,
  Vector3,
} from 'three';
import { inGrow, ROOM, WALL } from '../../core/layout';
import type { Clutter } from '../../room/types';
import type { CarryTarget, Collider, Footprint, Movable, SurfaceOptions } from '../types';
import { measure } from './bounds';
import { movableOf, type Things } from './things';

/** A thing hovers this far above what it stands on, so that the two surfaces do not flicker. */
const LIFT = 0.002;
/** Things may overlap by this much. */
const TOLERANCE = 0.01;
/** Its bottom counts from here on. */
const BOTTOM = 0.005;
const GRID = 0.05;
/** Share of a thing's footprint that has to lie on the top that it stands on. */
const HOLD = 0.5;
/** Share of a thing's half width that may lie beyond an edge. */
const OVERHANG = 0.8;

const IN_HANDS = { ahead: 0.75, down: 0.45 };

export interface PlacingContext {
  things: Things;
  surfaces: Mesh[];
  camera: Camera;
  /** Its ray leaves the middle of the view and ends at the reach. */
  ray: Raycaster;
  bounds?: Collider;
  blockers?: () => readonly Collider[];
  clutter?: readonly Clutter[];
  canPlace?: (held: Movable, target: CarryTarget) => true | string;
}

export function createPlacing(ctx: PlacingContext) {
  const { things, surfaces, camera, ray, bounds, blockers, clutter = [], canPlace } = ctx;
  const print: Footprint = { x0: 0, x1: 0, z0: 0, z1: 0, y0: 0, y1: 0 };
  const candidates: Mesh[] = [];
  const hits: ReturnType<Raycaster['intersectObjects']> = [];
  const below: Movable[] = [];
  /** Where the surface under the target ends. */
  const ends = new Box3();
  /** One record for all previews: it holds good until the next frame. */
  const target: CarryTarget = {
    x: 0,
    y: 0,
    z: 0,
    ry: 0,
    floor: false,
    surface: {},
    owner: null,
    edge: false,
    ok: false,
  };

  /** Puts the thing where it would stand, or holds it before the eyes and gives null. `rot` counts from the view. */
  function preview(held: Movable, rot: number, grid: boolean): CarryTarget | null {
    const ry = yawOf(camera) + rot;
    held.obj.rotation.set(0, ry, 0);
    target.ry = ry;
    if (!findSurface(held, grid) && (held.noEdge || !findEdge(held, grid))) {
      const { origin, direction } = ray.ray;
      held.obj.position.copy(origin).addScaledVector(direction, IN_HANDS.ahead);
      held.obj.position.y -= IN_HANDS.down;
      return null;
    }
    stand(held.obj, target);
    measure(held.obj, print);
    print.y0 += BOTTOM;
    judge(held);
    return target;
  }

  const usable = (mesh: Mesh, owner: Movable | null, held: Movable) =>
    mesh.visible && owner !== held && (!owner || things.inScene(owner.obj));

  function aimAt(mesh: Mesh, { x, z }: Vector3, y: number, grid: boolean, edge: boolean) {
    target.x = grid ? snap(x) : x;
    target.y = y;
    target.z = grid ? snap(z) : z;
    target.surface = mesh.userData.surface;
    target.floor = Boolean(target.surface.floor);
    target.owner = movableOf(mesh)?.obj ?? null;
    target.edge = edge;
    ends.copy(worldBox(mesh));
    return true;
  }

  function findSurface(held: Movable, grid: boolean): boolean {
    candidates.length = 0;
    for (const mesh of surfaces) if (usable(mesh, movableOf(mesh), held)) candidates.push(mesh);
    ray.intersectObjects(candidates, false, hits);
    const hit = hits[0];
    hits.length = 0;
    if (held.type === 'jar' && findInside(hit?.distance ?? ray.far, grid)) return true;
    if (!hit) return false;
    const mesh = hit.object as Mesh;
    const { y } = mesh.userData.surface as SurfaceOptions;
    const height =
      y === undefined ? worldBox(mesh).max.y : point.set(0, y, 0).applyMatrix4(mesh.matrixWorld).y;
    return aimAt(mesh, hit.point, height, grid, false);
  }

  /** The shelf below the room that the crosshair looks into, nearer than `far`; the jar goes as far back as the view. */
  function findInside(far: number, grid: boolean): boolean {
    let found: Mesh | null = null;
    for (const mesh of candidates) {
      const { room } = mesh.userData.surface as SurfaceOptions;
      if (!room) continue;
      const { origin, direction } = local.copy(ray.ray).applyMatrix4(toLocal.copy(mesh.matrixWorld).invert());
      if (!mesh.geometry.boundingBox) mesh.geometry.computeBoundingBox();
      box.copy(mesh.geometry.boundingBox as Box3);
      const { min, max } = box;
      const shelf = max.y;
      max.y += room;
      if (!local.intersectBox(box, point)) continue;
      const distance = point.distanceTo(origin);
      if (distance >= far) continue;
      far = distance;
      found = mesh;
      const end = Math.min(
        direction.y < 0 ? (shelf - origin.y) / direction.y : Number.POSITIVE_INFINITY,
        leaves(origin.x, direction.x, min.x, max.x),
        leaves(origin.z, direction.z, min.z, max.z),
      );
      inside.copy(origin).addScaledVector(direction, end).setY(shelf).applyMatrix4(mesh.matrixWorld);
    }
    return found !== null && aimAt(found, inside, inside.y, grid, false);
  }

  /** The nearest top whose edge the crosshair has just passed: the thing will stand half over it and tip off. */
  function findEdge(held: Movable, grid: boolean): boolean {
    measure(held.obj, print);
    const beyondX = (OVERHANG * (print.x1 - print.x0)) / 2;
    const beyondZ = (OVERHANG * (print.z1 - print.z0)) / 2;
    let nearest = ray.far;
    let found = false;
    for (const mesh of surfaces) {
      if (mesh.userData.surface.floor || !usable(mesh, movableOf(mesh), held)) continue;
      const { min, max } = worldBox(mesh);
      top.constant = -max.y;
      if (!ray.ray.intersectPlane(top, point)) continue;
      const distance = point.distanceTo(ray.ray.origin);
      if (distance > nearest) continue;
      const ox = Math.max(min.x - point.x, 0, point.x - max.x);
      const oz = Math.max(min.z - point.z, 0, point.z - max.z);
      if ((!ox && !oz) || ox > beyondX || oz > beyondZ) continue;
      nearest = distance;
      found = aimAt(mesh, point, max.y, grid, true);
    }
    return found;
  }

  function judge(held: Movable) {
    let why = obstacle(held);
    target.ok = !why;
    if (target.ok && canPlace) {
      const answer = canPlace(held, target);
      if (answer !== true) why = answer;
      target.ok = answer === true;
    }
    target.why = why;
  }

  function obstacle(held: Movable): string | undefined {
    if (
      bounds &&
      (print.x0 < bounds.x0 || print.x1 > bounds.x1 || print.z0 < bounds.z0 || print.z1 > bounds.z1)
    ) {
      return 'poza pokojem';
    }
    if (!target.floor && !target.edge && !holds()) return 'za mały blat';
    findBelow(movableOf(target.owner), held);
    for (const m of things.movables.values()) {
      if (m === held || m.flying || !m.obj.visible || !things.inScene(m.obj)) continue;
      if (below.includes(m) || held.opt.carries?.(m)) continue;
      if (inTheWay(things.printOf(m))) return blame(m.opt.name);
    }
    if (!target.floor && tooTall(held)) return 'za wysokie na tę półkę';
    if (meetsClutter(held)) return blame();
    if (target.floor && blockers) {
      for (const b of blockers()) {
        if (print.x1 > b.x0 && print.x0 < b.x1 && print.z1 > b.z0 && print.z0 < b.z1) {
          return 'zawadza: ściana albo mebel';
        }
      }
    }
  }

  /** Does a board or the grow room's ceiling lie between the thing's bottom and its top? */
  function tooTall(held: Movable): boolean {
    if (print.y1 > ROOM.h && inGrow(target, WALL)) return true;
    for (const mesh of surfaces) {
      if (mesh.userData.surface.floor || !usable(mesh, movableOf(mesh), held)) continue;
      const { min, max } = worldBox(mesh);
      if (max.y > print.y0 + TOLERANCE && max.y < print.y1 - TOLERANCE && overlaps(min, max)) return true;
    }
    return false;
  }

  /** Stock and the like ride along with what they stand on. */
  function meetsClutter(held: Movable): boolean {
    for (const { on, rooms } of clutter) {
      if (movableOf(on) === held || !things.inScene(on)) continue;
      for (const room of rooms) {
        const { min, max } = box.copy(room).applyMatrix4(on.matrixWorld);
        const high = Math.min(print.y1, max.y) - Math.max(print.y0, min.y);
        if (high > TOLERANCE && overlaps(min, max)) return true;
      }
    }
    return false;
  }

  const overlaps = (min: Vector3, max: Vector3) =>
    Math.min(print.x1, max.x) - Math.max(print.x0, min.x) > TOLERANCE &&
    Math.min(print.z1, max.z) - Math.max(print.z0, min.z) > TOLERANCE;

  function holds(): boolean {
    // These shelves are smaller than the room above them.
    if (target.surface.cse) return true;
    const { min, max } = ends;
    const on =
      Math.max(0, Math.min(print.x1, max.x) - Math.max(print.x0, min.x)) *
      Math.max(0, Math.min(print.z1, max.z) - Math.max(print.z0, min.z));
    return on >= HOLD * (print.x1 - print.x0) * (print.z1 - print.z0);
  }

  /** What the thing will stand on, and what that stands on: a jar goes into a case that stands in a rack. */
  function findBelow(owner: Movable | null, held: Movable) {
    below.length = 0;
    if (!owner) return;
    below.push(owner);
    for (let i = 0; i < below.length; i++) {
      for (const m of things.movables.values()) {
        if (m === held || below.includes(m) || !things.inScene(m.obj)) continue;
        if (things.standsOn(below[i], m)) below.push(m);
      }
    }
  }

  const inTheWay = (other: Footprint) =>
    Math.min(print.x1, other.x1) - Math.max(print.x0, other.x0) > TOLERANCE &&
    Math.min(print.z1, other.z1) - Math.max(print.z0, other.z0) > TOLERANCE &&
    Math.min(print.y1, other.y1) - Math.max(print.y0, other.y0) > TOLERANCE;

  return preview;
}

/** The distance at which a ray has left a range that it crosses. */
const leaves = (from: number, by: number, min: number, max: number) =>
  by ? ((by > 0 ? max : min) - from) / by : Number.POSITIVE_INFINITY;

const local = new Ray();
const toLocal = new Matrix4();
const inside = new Vector3();
const top = new Plane(new Vector3(0, 1, 0));
const point = new Vector3();
const box = new Box3();
const euler = new Euler();

const snap = (v: number) => Math.round(v / GRID) * GRID;

const blame = (name?: string) => `zawadza: ${name ? name.replace(/^Karton: /, 'karton ') : 'inna rzecz'}`;

/** Puts a thing where its preview says. */
export function stand(obj: Object3D, { x, y, z, ry }: CarryTarget) {
  obj.position.set(x, y + LIFT, z);
  obj.rotation.set(0, ry, 0);
}

/** The turn about the vertical, whatever the pitch. */
export function yawOf(o: Object3D): number {
  return euler.setFromQuaternion(o.quaternion, 'YXZ').y;
}

function worldBox({ geometry, matrixWorld }: Mesh): Box3 {
  if (!geometry.boundingBox) geometry.computeBoundingBox();
  if (geometry.boundingBox) box.copy(geometry.boundingBox).applyMatrix4(matrixWorld);
  return box;
}
