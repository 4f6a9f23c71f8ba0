// Loose things in motion. A thing that is thrown, dropped or struck is a rigid body until it lies still. What stands
// near it is a fixed one, and can be knocked over from the moment that something is about to touch it. With the last
// thing at rest all bodies go.
import { Box3, type Camera, type Scene, Vector3 } from 'three';
import type { Sfx } from '../audio';
import type { CarryApi } from '../carry';
import type { BreakEffect } from '../stuff/throws';
import type { Movable } from '../types';
import { type Body, fix, follow, hasLeft, makeBody, show } from './body';
import type { Engine } from './engine';
import { type Hull, hullOf } from './shapes';
import type { Shards } from './shards';
import { createSolids, type SolidsContext } from './solids';

export interface LooseContext extends SolidsContext {
  scene: Scene;
  camera: Camera;
  carry: CarryApi;
  shards: Pick<Shards, 'burst' | 'rest' | 'falling'>;
  sfx: Pick<Sfx, 'glass' | 'thud'>;
  playerPos: () => { x: number; y: number; z: number };
  kgOf: (m: Movable) => number;
  /** The speed in m/s from which it breaks; 0 for never. */
  fragileOf: (m: Movable) => number;
  onRest: (m: Movable) => void;
  /** The thing is gone after it; what is returned is drawn. */
  onBreak: (m: Movable, v: number) => BreakEffect;
}

export interface Launch {
  v?: Vector3;
  /** Radians per second. */
  spin?: Vector3;
}

const STEP = 1 / 120;
const GRAVITY = 9.81;
/** Things so near to a moving one get bodies; so much farther for each m/s. */
const NEAR = 0.7;
const NEAR_PER_SPEED = 0.12;
/** Bodies this close may touch in the next step. */
const TOUCH = 0.015;
/** What has been calm for so many steps touches nothing new. */
const STILL = 10;
/** After so many calm steps a thing lies still, and after so many seconds in any case. */
const CALM = 40;
const LONGEST = 20;
/** Below this nothing has a floor any more. */
const ABYSS = -8;
/** No push by a neighbour changes the speed this much in one step; and the slowest impact that is heard, in m/s. */
const HIT = 0.4;
const QUIET = 0.8;
/** Seconds between two sounds of one thing. */
const HUSH = 0.12;

const LOOSE = new Set<Movable['type']>(['jar', 'unit', 'box', 'lamp']);
/** Can be knocked over. Furniture stands firm unless it is thrown itself. */
export const isLoose = (m: Movable) => LOOSE.has(m.type);
/** Furniture with things in it. As one solid body it would throw them about. */
export const isLaden = (carry: Pick<CarryApi, 'onTop'>, m: Movable) =>
  !isLoose(m) && carry.onTop(m).length > 0;

export function createLoose(ctx: LooseContext, R: Engine) {
  const { carry, shards } = ctx;
  const world = new R.World({ x: 0, y: -GRAVITY, z: 0 });
  world.timestep = STEP;
  const solids = createSolids(ctx, R, world);
  const bodies = new Map<Movable, Body>();
  const byHandle = new Map<number, Body>();
  const furniture = new Map<Movable, { rb: Body['rb']; at: Vector3 }>();
  let moving = 0;
  let lag = 0;

  // Who has a body

  function add(m: Movable, hull: Hull): Body {
    if (m.obj.parent !== ctx.scene) ctx.scene.attach(m.obj);
    const b = makeBody(R, world, m, hull, ctx.kgOf(m));
    bodies.set(m, b);
    byHandle.set(b.rb.collider(0).handle, b);
    return b;
  }

  function remove(b: Body) {
    byHandle.delete(b.rb.collider(0).handle);
    bodies.delete(b.m);
    world.removeRigidBody(b.rb);
    if (b.state !== 'moving') return;
    moving--;
    b.m.flying = false;
  }

  /** Whoever takes a thing, removes it or puts it somewhere else has it; the physics lets go of it. */
  function letGo() {
    for (const b of bodies.values()) if (!isThere(b.m) || isElsewhere(b.m, b.shown)) remove(b);
    for (const [m, { rb, at }] of furniture) {
      if (isThere(m) && !isElsewhere(m, at)) continue;
      world.removeRigidBody(rb);
      furniture.delete(m);
    }
  }

  const isThere = (m: Movable) => m !== carry.held && m.obj.parent !== null && carry.movables.get(m.id) === m;

  /** Everything that a moving thing may hit before the next frame. */
  function surround({ at, v }: Body) {
    solids.cover(at.x, at.z);
    const radius = NEAR + NEAR_PER_SPEED * v.length();
    for (const m of carry.movables.values()) {
      if (bodies.has(m) || furniture.has(m) || !isThere(m)) continue;
      if (distanceTo(m, at.x, at.z) > radius) continue;
      const hull = hullOf(m.obj);
      if (isLoose(m)) add(m, hull);
      else furniture.set(m, { rb: solids.furniture(m, hull), at: m.obj.position.clone() });
    }
  }

  // Who can move

  /** From now on it can be moved, and so can what stands on it. */
  function rouse(b: Body) {
    if (b.state !== 'still') return;
    b.state = 'roused';
    b.age = 0;
    b.calm = 0;
    b.rb.setBodyType(R.RigidBodyType.Dynamic, true);
    const top = b.bounds.max.y;
    for (const other of bodies.values()) {
      if (other.state !== 'still' || Math.abs(other.bounds.min.y - top) > TOUCH) continue;
      if (overlap(other.bounds, b.bounds)) rouse(other);
    }
  }

  function rouseAhead() {
    for (const b of bodies.values()) {
      if (b.state === 'still' || b.calm > STILL) continue;
      reach.copy(b.bounds).expandByScalar(TOUCH + 2 * STEP * b.v.length());
      for (const other of bodies.values())
        if (other.state === 'still' && other.bounds.intersectsBox(reach)) rouse(other);
    }
  }

  function setOff(b: Body) {
    rouse(b);
    if (b.state === 'moving') return;
    b.state = 'moving';
    moving++;
    b.m.flying = true;
    carry.remCol(b.m);
  }

  function rest(b: Body) {
    const flew = b.state === 'moving';
    fix(R, b);
    if (!flew) return;
    moving--;
    b.m.flying = false;
    ctx.onRest(b.m);
  }

  // A step

  function tick() {
    rouseAhead();
    for (const b of bodies.values()) if (b.state !== 'still') b.rb.linvel(b.v);
    world.step();
    for (const b of bodies.values()) {
      if (b.state === 'still') continue;
      follow(b, STEP);
      if (b.state === 'roused' && hasLeft(b)) setOff(b);
      b.rb.linvel(now);
      change.subVectors(now, b.v);
      change.y += GRAVITY * STEP;
      if (change.lengthSq() > HIT ** 2) struck(b);
    }
  }

  function struck(b: Body) {
    const v = impactOf(b);
    const weakness = ctx.fragileOf(b.m);
    if (weakness > 0 && v >= weakness) shatter(b, v);
    else if (v > QUIET && b.hush <= 0) {
      b.hush = HUSH;
      ctx.sfx.thud(v, b.m.type === 'box', distance(b));
    }
  }

  /** The speed along the normal with which it met whatever it touches. */
  function impactOf(b: Body): number {
    const own = b.rb.collider(0);
    let most = 0;
    world.contactPairsWith(own, (other) => {
      relative.copy(b.v);
      const met = byHandle.get(other.handle);
      if (met) relative.sub(met.v);
      world.contactPair(own, other, (manifold) => {
        manifold.normal(normal);
        for (let i = 0; i < manifold.numContacts(); i++)
          if (manifold.contactImpulse(i) > 0) most = Math.max(most, Math.abs(relative.dot(normal)));
      });
    });
    return most;
  }

  function shatter(b: Body, v: number) {
    // Where it was is gone with the thing.
    const { at, turn, hull, m } = b;
    const far = distance(b);
    // The pieces bounce off what it met.
    b.rb.linvel(now);
    change.subVectors(now, b.v).setLength(0.3 * v);
    const bounce = now.multiplyScalar(0.4).add(change).clone();
    remove(b);
    const effect = ctx.onBreak(m, v);
    ctx.sfx.glass(v, far);
    shards.burst(R, world, effect, { at, turn, box: hull.box, v: bounce });
  }

  const distance = ({ at }: Body) => at.distanceTo(ctx.camera.position);

  function bringBack(b: Body) {
    const { x, y, z } = ctx.playerPos();
    b.rb.setTranslation({ x, y: y + 0.5, z }, true);
    b.rb.setLinvel(ZERO, true);
  }

  return {
    /** Takes over a thing that nothing holds. */
    add(m: Movable, { v = ZERO, spin = ZERO }: Launch = {}) {
      letGo();
      const b = bodies.get(m) ?? add(m, hullOf(m.obj));
      setOff(b);
      b.rb.setLinvel(b.v.copy(v), true);
      b.rb.setAngvel(spin, true);
    },
    step(dt: number) {
      letGo();
      for (const b of bodies.values()) if (b.state === 'moving') surround(b);
      for (lag += dt; lag >= STEP; lag -= STEP) tick();
      for (const b of bodies.values()) {
        if (b.state === 'still') continue;
        if (b.at.y < ABYSS) bringBack(b);
        if (b.calm >= CALM || b.age > LONGEST) rest(b);
        else if (b.state === 'moving') show(b, lag / STEP);
      }
    },
    /** All is at rest: the world can go. */
    get idle() {
      return moving === 0 && !shards.falling;
    },
    free() {
      shards.rest();
      world.free();
    },
  };
}
export type Loose = ReturnType<typeof createLoose>;

const isElsewhere = ({ obj }: Movable, at: Vector3) => obj.position.distanceToSquared(at) > 1e-5;

/** On the floor; to the middle of what doesn't block the way, for that is small. */
function distanceTo({ obj, col }: Movable, x: number, z: number) {
  const { elements } = obj.matrixWorld;
  if (!col) return Math.hypot(elements[12] - x, elements[14] - z);
  return Math.hypot(Math.max(col.x0 - x, 0, x - col.x1), Math.max(col.z0 - z, 0, z - col.z1));
}

const overlap = (a: Box3, b: Box3) =>
  a.max.x > b.min.x && a.min.x < b.max.x && a.max.z > b.min.z && a.min.z < b.max.z;

const ZERO = new Vector3();
const now = new Vector3();
const change = new Vector3();
const normal = new Vector3();
const relative = new Vector3();
const reach = new Box3();
