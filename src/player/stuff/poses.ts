// Where things stand: poses into the game and out of it, and what a thing comes to stand on by itself.
import { Box3, Matrix4, Quaternion, Vector3 } from 'three';
import { inGrow, WALL } from '../../core/layout';
import type { Pose, XYZ } from '../../core/types';
import { isTipped, poseOf, rounded, setPose } from '../carry/pose';
import { movableOf } from '../carry/things';
import { BOX } from '../goods/cartons';
import { hullOf, lowest } from '../phys/shapes';
import { behindWall } from '../sight';
import type { Collider, Footprint, Movable } from '../types';
import { drawHotbar } from './hotbar';
import { freeSlot, type Stuff } from './record';

/** A thing stands where it was put, or has come to rest: writes that down. */
export function placed(s: Stuff, m: Movable) {
  const { ctx } = s;
  if (m.type === 'fix' || m.type === 'dist') {
    ctx.onOther('place', m);
    ctx.onMoved(m);
    return;
  }
  const pose = poseOf(m.obj);
  if (m.type === 'jar') {
    m.rec.at = pose;
    freeSlot(s, m);
  } else if (m.rec) {
    delete m.rec.q;
    Object.assign(m.rec, pose);
    if (m.rec.pocket) {
      delete m.rec.pocket;
      freeSlot(s, m);
    }
  }
  drawHotbar(s);
  ctx.onMoved(m);
}

/** What is not in the hands or in the air is free to be posed and hidden. */
const free = (s: Stuff, m: Movable) => s.carry.held !== m && !m.flying;

const wanted = new Quaternion();
const up = new Vector3();
const origin = new Vector3();
const there = new Vector3();
const way = new Vector3();

export function pose(s: Stuff, m: Movable, p: XYZ, ry = 0, q?: Pose['q']) {
  if (!free(s, m)) return;
  const { obj } = m;
  // Whatever hid it, a thing that is set down outside the room is seen.
  if (!inGrow({ x: p[0], z: p[2] }, WALL)) obj.visible = true;
  if (q) wanted.set(...q).normalize();
  else wanted.setFromAxisAngle(up.set(0, 1, 0), ry);
  if (obj.parent && up.set(...p).equals(obj.position) && Math.abs(wanted.dot(obj.quaternion)) > 1 - 1e-9)
    return;
  if (!obj.parent) s.ctx.scene.add(obj);
  setPose(s.carry, m, { p, ry, q });
}

/** Into the pocket, or into an employee's hands. What stood on it comes down. */
export function hide(s: Stuff, m: Movable) {
  if (!free(s, m)) return;
  const above = heldUpBy(s, m);
  m.obj.removeFromParent();
  s.carry.remCol(m);
  for (const other of above) setDown(s, other);
}

/** Furniture that was put where a thing lies may have pressed it into the ground, out of sight. */
export function raiseToGround({ carry, ctx }: Stuff, { obj }: Movable) {
  const { x0, x1, z0, z1 } = carry.footprint(obj);
  const heights = [x0, x1].flatMap((x) => [z0, z1].map((z) => ctx.groundY(x, z)));
  const deep = Math.min(...heights) - obj.position.y - lowest(obj);
  if (deep > STEP) obj.position.y += deep;
}

// What is below

/** A top this little above a thing's bottom still counts as below it. */
const STEP = 0.03;
const FLAT = 0.01;
/** Things that were set down hover by less than this. */
const HOVERS = 0.005;
const OVERLAP = 0.01;
const plate = new Box3();

export const overlap = (a: Collider, b: Collider) =>
  Math.min(a.x1, b.x1) - Math.max(a.x0, b.x0) > OVERLAP &&
  Math.min(a.z1, b.z1) - Math.max(a.z0, b.z0) > OVERLAP;

/** Height of the highest top below a footprint; of floors alone for what doesn't belong on a table. */
function topBelow(s: Stuff, print: Footprint, self: Movable | null, floors = false): number {
  const { surfaces, movables, held, footprint } = s.carry;
  let top = Number.NEGATIVE_INFINITY;
  const consider = (at: Collider, y: number) => {
    if (y > top && y < print.y0 + STEP && overlap(print, at)) top = y;
  };
  for (const { mesh, opt } of surfaces) {
    const owner = movableOf(mesh);
    if (owner && (owner === self || owner === held || !owner.obj.parent)) continue;
    if (floors && !opt.floor) continue;
    const { min, max } = plate.setFromObject(mesh);
    consider({ x0: min.x, x1: max.x, z0: min.z, z1: max.z }, max.y);
  }
  if (!floors) {
    for (const other of movables.values()) {
      if (other === self || other === held || other.flying || !other.obj.parent) continue;
      const at = footprint(other.obj);
      consider(at, at.y1);
    }
  }
  if (top === Number.NEGATIVE_INFINITY)
    top = s.ctx.groundY((print.x0 + print.x1) / 2, (print.z0 + print.z1) / 2);
  return rounded(top);
}

/** Moves things that stand where they were put, all by the same way. */
export function shift(s: Stuff, things: readonly Movable[], way: Vector3) {
  for (const m of things) {
    s.carry.remCol(m);
    m.obj.position.add(way);
    m.obj.updateWorldMatrix(true, true);
    s.carry.addCol(m);
  }
  for (const m of things) placed(s, m);
}

/** Lets a thing down onto whatever is right below it, with what is in it, and after it what stands on it. */
export function setDown(s: Stuff, m: Movable) {
  const { carry } = s;
  const print = carry.footprint(m.obj);
  if (isTipped(m.obj)) print.y0 = m.obj.position.y + lowest(m.obj);
  const fall = print.y0 - topBelow(s, print, m);
  if (fall < HOVERS || !free(s, m)) return;
  const above = carry.onTop(m);
  const inside = above.filter(({ obj }) => carry.footprint(obj).y0 < print.y1 - STEP);
  shift(s, [m, ...inside], way.set(0, -fall, 0));
  for (const other of above) if (!inside.includes(other)) setDown(s, other);
}

/**
 * What loses its hold without a thing: it touches the thing's top, be it with an edge, for it may have lain across two; it
 * lies on a seat or some other part below the top; or it leans on the thing. Of what has no record only the room's small
 * equipment does any of that.
 */
export function leaningOn(s: Stuff, m: Movable): Movable[] {
  const { footprint } = s.carry;
  const at = footprint(m.obj);
  return [...s.carry.movables.values()].filter((other) => {
    if (other === m || !other.obj.parent || !free(s, other) || m.opt.carries?.(other)) return false;
    if (!other.rec && !(other.type === 'fix' && other.opt.small)) return false;
    const print = footprint(other.obj);
    if (print.y0 > at.y1 + STEP || print.y1 < at.y0 || !overlap(print, at)) return false;
    // What is as flat as a sheet of cardboard holds up nothing that stands beside it.
    const onTop = print.y0 > Math.max(at.y1 - STEP, at.y0 + FLAT);
    return onTop || isTipped(other.obj) || print.y0 - topBelow(s, print, other) > STEP;
  });
}

/** Everything that has to come down when a thing leaves its place; nothing for what is in the hands or nowhere. */
export const heldUpBy = (s: Stuff, m: Movable): Movable[] =>
  m.obj.parent && m !== s.carry.held ? [...new Set([...s.carry.onTop(m), ...leaningOn(s, m)])] : [];

// The floor

export const around = (x: number, z: number, { w, d }: { w: number; d: number } = BOX): Collider => ({
  x0: x - w / 2,
  x1: x + w / 2,
  z0: z - d / 2,
  z1: z + d / 2,
});

const moved = ({ x0, x1, z0, z1 }: Collider, x: number, z: number): Collider => ({
  x0: x0 + x,
  x1: x1 + x,
  z0: z0 + z,
  z1: z1 + z,
});

const body = new Box3();
const turn = new Matrix4();

/** The room that a thing would take up if it stood upright at a place, however it lies, flies or is held now. */
export function printAt({ obj }: Movable, [x, y, z]: XYZ, ry = 0): Footprint {
  const { min, max } = body.copy(hullOf(obj).box).applyMatrix4(turn.makeRotationY(ry).setPosition(x, y, z));
  return { x0: min.x, x1: max.x, z0: min.z, z1: max.z, y0: min.y, y1: max.y };
}

/** How far from its place a thing is set down at most. */
const FAR = 2.4;

/** The floor right below a point: a room's, or the pavement; the highest one that reaches below `print`. */
export function floorAt(s: Stuff, [x, y, z]: XYZ, print = around(x, z)): XYZ {
  return [x, topBelow(s, { ...print, y0: y, y1: y }, null, true), z];
}

/** What the held carton stood on has been knocked away since: where it would go back to, it would fall. */
export function isUprooted(s: Stuff, m: Movable): boolean {
  if (m.type !== 'box' || m !== s.carry.held || !m.home) return false;
  const [x, y, z] = m.home.pos;
  return y - topBelow(s, { ...around(x, z), y0: y, y1: y }, m) > STEP;
}

/** A rug, for one: things stand on it. */
export const isFlat = ({ y0, y1 }: Footprint) => y1 - y0 < FLAT;

/** What can't share its place on the floor with a thing, however small it is. */
function besides({ carry }: Stuff, m: Movable, riding: readonly Movable[]): Collider[] {
  const all: Collider[] = [];
  for (const other of carry.movables.values()) {
    if (other === m || other === carry.held || other.flying || !other.obj.parent) continue;
    if (riding.includes(other) || m.opt.carries?.(other)) continue;
    if (other.col) {
      all.push(other.col);
      continue;
    }
    const print = carry.footprint(other.obj);
    if (!isFlat(print)) all.push(print);
  }
  return all;
}

export interface Move {
  /** The room that is needed, where the thing is now; by default that of a carton around its origin. */
  print?: Collider;
  /** What goes along. */
  riding?: readonly Movable[];
  /** Other places that are taken. */
  coming?: readonly Collider[];
}

/**
 * Where a thing, or the carton that takes its place, finds free floor. Where a counter, a table or a wall is in the way,
 * that is beside it, on the player's side.
 */
export function floorFor(s: Stuff, m: Movable, move: Move = {}): XYZ {
  const { blockers, camera } = s.ctx;
  const from = m.obj.getWorldPosition(origin);
  const { x, y, z } = from;
  const { print = around(x, z), riding = [], coming = [] } = move;
  const obstacles = [...besides(s, m, riding), ...blockers(), ...coming];
  const towards = Math.atan2(camera.position.z - z, camera.position.x - x);
  for (let away = 0; away < FAR; away += 0.1) {
    for (let k = 0; k < 16; k++) {
      // First straight towards the player, then ever more to both sides.
      const angle = towards + (Math.ceil(k / 2) * (k % 2 ? 1 : -1) * Math.PI) / 8;
      const px = rounded(x + away * Math.cos(angle));
      const pz = rounded(z + away * Math.sin(angle));
      const at = moved(print, px - x, pz - z);
      if (obstacles.some((c) => overlap(at, c)) || behindWall(from, there.set(px, y, pz))) continue;
      return floorAt(s, [px, y, pz], at);
    }
  }
  return floorAt(s, [rounded(x), y, rounded(z)]);
}
