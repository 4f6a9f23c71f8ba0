// Loose things in motion. A thing that is thrown, dropped or struck is a rigid body until it lies still; what stands
// near it gets a body as well, so that it can be knocked over. With the last thing at rest all bodies go.
import type * as Rapier from '@dimforge/rapier3d-compat';
import { type Camera, type Quaternion, type Scene, Vector3 } from 'three';
import type { Sfx } from './audio';
import type { CarryApi } from './carry';
import { type Hull, hullOf } from './phys-shapes';
import type { Shards } from './phys-shards';
import { createSolids, type Engine, type SolidsContext } from './phys-solids';
import { yawOf } from './placing';
import type { BreakEffect } from './stuff-throws';
import type { Movable } from './types';

export interface LooseContext extends SolidsContext {
  scene: Scene;
  camera: Camera;
  carry: CarryApi;
  shards: Shards;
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
/** A body this close to a moving one gets ready to be struck; so much more for each m/s. */
const NEAR = 0.7;
const NEAR_PER_SPEED = 0.12;
/** Half of the longest piece of furniture. */
const FURNITURE = 1.7;
/** Slower than this, in m/s and rad/s, for so many steps: it lies still. */
const CALM = { v: 0.04, spin: 0.25, steps: 30 };
/** Nothing moves longer than this, in seconds. */
const LONGEST = 20;
/** A thing that was touched but has not moved by more stays where it was. */
const STIRRED = { distance: 0.01, cosine: Math.cos(0.025) };
/** A thing whose up axis is at least this upright stands; the saved pose of a tipped one has its full rotation. */
const UPRIGHT = 0.985;
/** Below this nothing has a floor any more. */
const ABYSS = -8;
/** Seconds between two sounds of one thing. */
const HUSH = 0.12;

interface Body {
  m: Movable;
  rb: Rapier.RigidBody;
  hull: Hull;
  /** `still` until it has left its place. */
  state: 'still' | 'moving';
  /** Now, one step ago, and where it stood last; `shown` is what the thing itself was told. */
  at: Vector3;
  turn: Quaternion;
  from: Vector3;
  fromTurn: Quaternion;
  home: Vector3;
  homeTurn: Quaternion;
  shown: Vector3;
  /** Before the last step. */
  v: Vector3;
  calm: number;
  age: number;
  hush: number;
}

const BOUNCE: Partial<Record<NonNullable<Movable['type']>, number>> = { jar: 0.3, unit: 0.25 };
const LOOSE = new Set<Movable['type']>(['jar', 'unit', 'box', 'lamp']);
/** Can be knocked over. Furniture stands firm unless it is thrown itself. */
export const isLoose = (m: Movable) => LOOSE.has(m.type);

export function createLoose(ctx: LooseContext, R: Engine) {
  const { carry, shards } = ctx;
  const world = new R.World({ x: 0, y: -GRAVITY, z: 0 });
  world.timestep = STEP;
  const solids = createSolids(ctx, R, world);
  const bodies = new Map<Movable, Body>();
  const byHandle = new Map<number, Body>();
  const furniture = new Map<Movable, { rb: Rapier.RigidBody; at: Vector3 }>();
  /** They sleep after their first step: bodies that are made asleep sink into each other. */
  const fresh: Body[] = [];
  let moving = 0;
  let lag = 0;

  function addBody(m: Movable, hull: Hull): Body {
    const { obj } = m;
    if (obj.parent !== ctx.scene) ctx.scene.attach(obj);
    const { position: p, quaternion: q } = obj;
    const rb = world.createRigidBody(
      R.RigidBodyDesc.dynamic()
        .setTranslation(p.x, p.y, p.z)
        .setRotation(q)
        .setLinearDamping(0.05)
        .setAngularDamping(0.6)
        .setCcdEnabled(true),
    );
    const shape = colliderFor(R, hull)
      .setMass(ctx.kgOf(m))
      .setFriction(0.6)
      .setRestitution((m.type && BOUNCE[m.type]) ?? 0.1);
    const body: Body = {
      m,
      rb,
      hull,
      state: 'still',
      at: p.clone(),
      turn: q.clone(),
      from: p.clone(),
      fromTurn: q.clone(),
      home: p.clone(),
      homeTurn: q.clone(),
      shown: p.clone(),
      v: new Vector3(),
      calm: 0,
      age: 0,
      hush: 0,
    };
    bodies.set(m, body);
    byHandle.set(world.createCollider(shape, rb).handle, body);
    return body;
  }

  function removeBody(b: Body) {
    byHandle.delete(b.rb.collider(0).handle);
    bodies.delete(b.m);
    world.removeRigidBody(b.rb);
    if (b.state === 'moving') {
      moving--;
      b.m.flying = false;
    }
  }

  function setOff(b: Body) {
    if (b.state === 'moving') return;
    b.state = 'moving';
    b.calm = b.age = 0;
    moving++;
    b.m.flying = true;
    carry.remCol(b.m);
  }

  // What is around

  /** Whoever takes a thing, removes it or puts it somewhere else has it; the physics lets go of it. */
  function letGo() {
    for (const b of bodies.values()) {
      const { m, shown } = b;
      const elsewhere = m.obj.position.distanceToSquared(shown) > 1e-5;
      if (!isThere(m) || elsewhere) removeBody(b);
    }
    for (const [m, { rb, at }] of furniture) {
      if (isThere(m) && m.obj.position.distanceToSquared(at) < 1e-5) continue;
      world.removeRigidBody(rb);
      furniture.delete(m);
    }
  }

  const isThere = (m: Movable) => m !== carry.held && m.obj.parent !== null && carry.movables.get(m.id) === m;

  /** Everything that a moving thing may hit before the next frame gets a body. */
  function surround({ at, v }: Body) {
    solids.cover(at.x, at.z);
    const near = NEAR + NEAR_PER_SPEED * v.length();
    for (const m of carry.movables.values()) {
      if (bodies.has(m) || furniture.has(m) || !isThere(m)) continue;
      const [x, z] = [m.obj.matrixWorld.elements[12], m.obj.matrixWorld.elements[14]];
      const reach = isLoose(m) ? near : near + FURNITURE;
      if ((x - at.x) ** 2 + (z - at.z) ** 2 > reach ** 2) continue;
      const hull = hullOf(m.obj);
      if (!hull) continue;
      if (isLoose(m)) fresh.push(addBody(m, hull));
      else furniture.set(m, { rb: solids.furniture(m, hull), at: m.obj.position.clone() });
    }
  }

  // Time

  function tick() {
    for (const b of bodies.values()) if (!b.rb.isSleeping()) b.rb.linvel(b.v);
    world.step();
    for (const b of fresh) if (b.state === 'still' && b.rb.isValid()) b.rb.sleep();
    fresh.length = 0;
    for (const b of bodies.values()) {
      if (b.rb.isSleeping()) {
        if (b.state === 'moving') b.calm = CALM.steps;
        continue;
      }
      b.from.copy(b.at);
      b.fromTurn.copy(b.turn);
      b.rb.translation(b.at);
      b.rb.rotation(b.turn);
      b.age += STEP;
      b.hush -= STEP;
      b.rb.linvel(now);
      b.rb.angvel(spin);
      const slow = now.lengthSq() < CALM.v ** 2 && spin.lengthSq() < CALM.spin ** 2;
      b.calm = slow ? b.calm + 1 : 0;
      if (b.state === 'still' && hasLeft(b)) setOff(b);
      kick.subVectors(now, b.v);
      kick.y += GRAVITY * STEP;
      if (kick.lengthSq() > HIT ** 2) struck(b);
    }
  }

  function struck(b: Body) {
    const v = impactOf(b);
    const least = ctx.fragileOf(b.m);
    if (least > 0 && v >= least) shatter(b, v);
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
    // All of this is gone with the thing.
    const { at, turn, hull, m } = b;
    const far = distance(b);
    b.rb.linvel(now);
    removeBody(b);
    const effect = ctx.onBreak(m, v);
    ctx.sfx.glass(v, far);
    shards.burst(R, world, effect, { at, turn, box: hull.box, v: now });
  }

  const distance = ({ at }: Body) => at.distanceTo(ctx.camera.position);

  /** Back where it stood when nothing but a touch happened; else it lies where it lies from now on. */
  function rest(b: Body) {
    const { m, at, turn, rb } = b;
    if (b.state === 'moving') {
      m.obj.quaternion.copy(turn);
      if (up.set(0, 1, 0).applyQuaternion(turn).y >= UPRIGHT)
        turn.setFromAxisAngle(up.set(0, 1, 0), yawOf(m.obj));
      b.home.copy(at);
      b.homeTurn.copy(turn);
    }
    b.calm = 0;
    rb.setTranslation(b.home, false);
    rb.setRotation(b.homeTurn, false);
    rb.setLinvel(ZERO, false);
    rb.setAngvel(ZERO, false);
    rb.sleep();
    show(b, b.home, b.homeTurn);
    if (b.state === 'still') return;
    b.state = 'still';
    moving--;
    m.flying = false;
    ctx.onRest(m);
  }

  function show(b: Body, at: Vector3, turn: Quaternion) {
    b.at.copy(at);
    b.turn.copy(turn);
    b.m.obj.position.copy(b.shown.copy(at));
    b.m.obj.quaternion.copy(turn);
  }

  function bringBack(b: Body) {
    const { x, y, z } = ctx.playerPos();
    b.rb.setTranslation({ x, y: y + 0.5, z }, true);
    b.rb.setLinvel(ZERO, true);
  }

  return {
    /** Takes over a thing that nothing holds. */
    add(m: Movable, { v, spin }: Launch = {}) {
      letGo();
      let b = bodies.get(m);
      if (!b) {
        const hull = hullOf(m.obj);
        if (!hull) return;
        b = addBody(m, hull);
      }
      setOff(b);
      if (v) b.rb.setLinvel(v, true);
      if (spin) b.rb.setAngvel(spin, true);
      b.v.copy(v ?? ZERO);
    },
    step(dt: number) {
      letGo();
      for (const b of [...bodies.values()]) if (b.state === 'moving') surround(b);
      for (lag += dt; lag >= STEP; lag -= STEP) tick();
      const share = lag / STEP;
      for (const b of bodies.values()) {
        if (b.at.y < ABYSS) bringBack(b);
        if (b.calm >= CALM.steps || b.age > LONGEST) rest(b);
        else if (b.state === 'moving') {
          b.m.obj.position.copy(b.shown.lerpVectors(b.from, b.at, share));
          b.m.obj.quaternion.slerpQuaternions(b.fromTurn, b.turn, share);
        }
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

function colliderFor(R: Engine, { points, box, boxy }: Hull): Rapier.ColliderDesc {
  const hull = boxy ? null : R.ColliderDesc.convexHull(points);
  if (hull) return hull;
  const half = box.getSize(now).multiplyScalar(0.5);
  const { x, y, z } = box.getCenter(relative);
  return R.ColliderDesc.cuboid(half.x, half.y, half.z).setTranslation(x, y, z);
}

function hasLeft({ at, turn, home, homeTurn }: Body) {
  return at.distanceToSquared(home) > STIRRED.distance ** 2 || Math.abs(turn.dot(homeTurn)) < STIRRED.cosine;
}

/** A change of speed in one step that no push by a neighbour makes, and the slowest impact that is heard. */
const HIT = 0.4;
const QUIET = 0.8;
const ZERO = new Vector3();
const now = new Vector3();
const spin = new Vector3();
const kick = new Vector3();
const up = new Vector3();
const normal = new Vector3();
const relative = new Vector3();
