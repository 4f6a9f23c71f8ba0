// One loose thing in the physics' world: a convex body with the thing's weight.
import type * as Rapier from '@dimforge/rapier3d-compat';
import { Box3, Matrix4, type Object3D, type Quaternion, Vector3 } from 'three';
import { yawOf } from '../carry/placing';
import type { Movable } from '../types';
import type { Engine } from './engine';
import type { Hull } from './shapes';

export interface Body {
  m: Movable;
  rb: Rapier.RigidBody;
  hull: Hull;
  /** `still` is fixed, `roused` can be moved but is where it was, `moving` is on its way. */
  state: 'still' | 'roused' | 'moving';
  /** Where it is, and where it was a step ago. */
  at: Vector3;
  turn: Quaternion;
  from: Vector3;
  fromTurn: Quaternion;
  /** Bounds in the world. */
  bounds: Box3;
  /** Where it stood last. */
  home: Vector3;
  homeTurn: Quaternion;
  /** Where the thing was put; it is found elsewhere when somebody else has moved it. */
  shown: Vector3;
  /** Before the last step. */
  v: Vector3;
  /** Steps for which it has hardly moved away from this pose; what stands is never quite still. */
  calm: number;
  anchor: Vector3;
  anchorTurn: Quaternion;
  /** Seconds since it was roused. */
  age: number;
  /** Seconds until it is heard again. */
  hush: number;
}

/** Metres and radians: a thing that moves by less hardly moves … */
const CALM = { distance: 0.003, angle: 0.025 };
/** … and one that was touched and has not moved by more stays where it was. */
const STIRRED = { distance: 0.01, angle: 0.05 };
/** A thing whose up axis is at least this upright stands; the saved pose of a tipped one has its full rotation. */
const UPRIGHT = 0.985;
const BOUNCE: Partial<Record<NonNullable<Movable['type']>, number>> = { jar: 0.3, unit: 0.25 };

/** The thing must hang right under the scene. */
export function makeBody(R: Engine, world: Rapier.World, m: Movable, hull: Hull, kg: number): Body {
  const { position: p, quaternion: q } = m.obj;
  const rb = world.createRigidBody(
    R.RigidBodyDesc.fixed()
      .setTranslation(p.x, p.y, p.z)
      .setRotation(q)
      .setLinearDamping(0.05)
      .setAngularDamping(0.4)
      .setCcdEnabled(true),
  );
  const shape = colliderFor(R, hull)
    .setMass(kg)
    .setFriction(0.6)
    .setRestitution((m.type && BOUNCE[m.type]) ?? 0.1);
  world.createCollider(shape, rb);
  const body: Body = {
    m,
    rb,
    hull,
    state: 'still',
    at: p.clone(),
    turn: q.clone(),
    from: p.clone(),
    fromTurn: q.clone(),
    bounds: new Box3(),
    home: p.clone(),
    homeTurn: q.clone(),
    shown: p.clone(),
    v: new Vector3(),
    calm: 0,
    anchor: p.clone(),
    anchorTurn: q.clone(),
    age: 0,
    hush: 0,
  };
  measure(body);
  return body;
}

function colliderFor(R: Engine, { points, box, boxy }: Hull): Rapier.ColliderDesc {
  const hull = boxy ? null : R.ColliderDesc.convexHull(points);
  if (hull) return hull;
  const { x: w, y: h, z: d } = box.getSize(vector);
  const { x, y, z } = box.getCenter(vector);
  return R.ColliderDesc.cuboid(w / 2, h / 2, d / 2).setTranslation(x, y, z);
}

/** After a step: takes over where the body is by now. */
export function follow(b: Body, dt: number) {
  b.from.copy(b.at);
  b.fromTurn.copy(b.turn);
  b.rb.translation(b.at);
  b.rb.rotation(b.turn);
  measure(b);
  b.age += dt;
  b.hush -= dt;
  b.calm++;
  if (near(b.at, b.turn, b.anchor, b.anchorTurn, CALM)) return;
  b.calm = 0;
  b.anchor.copy(b.at);
  b.anchorTurn.copy(b.turn);
}

/** Shows the thing between its last two poses. */
export function show(b: Body, share: number) {
  b.m.obj.position.copy(b.shown.lerpVectors(b.from, b.at, share));
  b.m.obj.quaternion.slerpQuaternions(b.fromTurn, b.turn, share);
}

export const hasLeft = ({ at, turn, home, homeTurn }: Body) => !near(at, turn, home, homeTurn, STIRRED);

const near = (a: Vector3, aTurn: Quaternion, b: Vector3, bTurn: Quaternion, most: typeof CALM) =>
  a.distanceToSquared(b) < most.distance ** 2 && Math.abs(aTurn.dot(bTurn)) > Math.cos(most.angle / 2);

/** Fixes it where it lies, or where it was when no more than a touch happened. */
export function fix(R: Engine, b: Body) {
  const { obj } = b.m;
  if (b.state === 'moving') {
    b.home.copy(b.at);
    b.homeTurn.copy(b.turn);
    level(b.homeTurn, obj);
  }
  b.state = 'still';
  b.rb.setBodyType(R.RigidBodyType.Fixed, false);
  b.rb.setTranslation(b.home, false);
  b.rb.setRotation(b.homeTurn, false);
  b.v.set(0, 0, 0);
  obj.position.copy(b.shown.copy(b.at.copy(b.home)));
  obj.quaternion.copy(b.turn.copy(b.homeTurn));
  measure(b);
}

function level(turn: Quaternion, obj: Object3D) {
  if (vector.set(0, 1, 0).applyQuaternion(turn).y < UPRIGHT) return;
  obj.quaternion.copy(turn);
  turn.setFromAxisAngle(vector.set(0, 1, 0), yawOf(obj));
}

function measure(b: Body) {
  b.bounds.copy(b.hull.box).applyMatrix4(pose.compose(b.at, b.turn, ONE));
}

const vector = new Vector3();
const ONE = new Vector3(1, 1, 1);
const pose = new Matrix4();
