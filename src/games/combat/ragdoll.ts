// A body that falls by itself: weights at its joints, what ties them together, the ground and the walls. World metres.
// ragdoll-bones.ts brings the bones along.
import { type Quaternion, Vector3 } from 'three';
import type { PedRecord } from '../../district/types';
import type { Collider } from '../../player/types';
import { JN, type Joint, LINKS, MINL, RAD, TORSO } from './joints';
import { type BoneDrive, drivesOf, torsoLeft, torsoQ } from './ragdoll-bones';
import { type BoneRig, bw } from './rig';

export interface RagdollParticle {
  x: Vector3;
  /** Where it was one step before: that is its speed. */
  o: Vector3;
  /** Where it was when the body began to lie still. */
  lay: Vector3;
  r: number;
}
export type Particles = Partial<Record<Joint, RagdollParticle>>;
/** Of a body that has all its joints. */
export type Body = Record<Joint, RagdollParticle>;

/** A joint as it is drawn: between where it was before the last step, and after it. */
interface Shown {
  x: Vector3;
  from: Vector3;
}

interface RagdollConstraint {
  a: RagdollParticle;
  b: RagdollParticle;
  /** Metres. */
  length: number;
  stiffness: number;
  /** Only keeps them from coming closer. */
  least: boolean;
}

export interface Ragdoll {
  P: Body;
  C: RagdollConstraint[];
  /** Undoes the turn that the torso had when the body began to fall. */
  TI: Quaternion;
  drive: BoneDrive[];
  near: Collider[];
  /** Seconds simulated, and without motion. */
  t: number;
  still: number;
  /** At rest: nothing moves any more. */
  sleep: boolean;
  /** Seconds that wait for the next step. */
  lag: number;
  shown: Record<Joint, Shown>;
}

/** Seconds of a frame that count. */
const LONGEST = 1 / 30;
/** Seconds. In longer steps, or in some of changing length, a body that lies trembles and never comes to rest. */
const STEP = 1 / 120;
const PASSES = 8;
const GRAVITY = 9.8;
const KEPT = 0.992;
const FRICTION = 0.55;
const REBOUND = 0.2;
const KNEE = { ahead: 0.02, share: 0.3 };
const NEAR = 6;
/** Metres by which the ground rises at once: no slope does. */
const KERB = 0.02;
/** Height of what has no top. */
const WALL = 3;
/** m/s at which a joint comes out of a thing that it lies in: bodies begin to fall with a shoulder in a wall, or seated. */
const OUT = 1.2;
/** Metres and seconds. Some who lie never stop trembling a little: at rest is who stays in place for a while. */
const REST = { within: 0.02, from: 1.2, after: 0.8 };

/** m/s in any direction, so that no two fall alike. */
const CHANCE = 0.12;

/** How much of the push each joint gets: the legs swing out from under the body. */
const SHARE: Partial<Record<Joint, number>> = {
  Hips: 0.55,
  LeftUpLeg: -0.25,
  LeftLeg: -0.25,
  LeftFoot: -0.25,
  RightUpLeg: -0.25,
  RightLeg: -0.25,
  RightFoot: -0.25,
};

/** `vel` in m/s. Null when the rig lacks one of the joints. */
export function makeRagdoll(
  p: PedRecord,
  rig: BoneRig,
  vel: Vector3,
  { colliders, OFF }: { colliders(): readonly Collider[]; OFF: { x: number; z: number } },
): Ragdoll | null {
  p.o.updateWorldMatrix(true, false);
  rig.m.updateWorldMatrix(true, true);
  const found: Particles = {};
  const shown: Partial<Ragdoll['shown']> = {};
  for (const name of JN) {
    const bone = rig.bones[name];
    if (!bone) return null;
    const x = bw(bone);
    const o = x.clone().addScaledVector(vel, -(SHARE[name] ?? 1) * STEP);
    o.x += (Math.random() * 2 - 1) * CHANCE * STEP;
    o.z += (Math.random() * 2 - 1) * CHANCE * STEP;
    found[name] = { x, o, lay: x.clone(), r: RAD[name] ?? 0.05 };
    shown[name] = { x: x.clone(), from: x.clone() };
  }
  const P = found as Body;
  const { x, z } = p.o.position;
  const near = colliders().filter(({ x0, x1, z0, z1 }) => {
    const far = Math.hypot((x0 + x1) / 2 - x - OFF.x, (z0 + z1) / 2 - z - OFF.z);
    return far < NEAR + Math.max(x1 - x0, z1 - z0) / 2;
  });
  return {
    P,
    C: tie(P),
    TI: torsoQ(P).invert(),
    drive: drivesOf(rig, shown as Ragdoll['shown']),
    near,
    t: 0,
    still: 0,
    sleep: false,
    lag: 0,
    shown: shown as Ragdoll['shown'],
  };
}

function tie(P: Body): RagdollConstraint[] {
  const link = (from: Joint, to: Joint, stiffness: number, share = 1, least = false) => {
    const [a, b] = [P[from], P[to]];
    return { a, b, length: a.x.distanceTo(b.x) * share, stiffness, least };
  };
  return [
    ...LINKS.map(([a, b, stiffness = 1]) => link(a, b, stiffness)),
    ...TORSO.flatMap((a, i) => TORSO.slice(i + 1).map((b) => link(a, b, 1))),
    ...MINL.map(([a, b, share]) => link(a, b, 1, share, true)),
  ];
}

/** Wakes a body up and pushes each part of it by a share of `vel`, in m/s. */
export function pushRagdoll(rd: Ragdoll, vel: Vector3) {
  rd.sleep = false;
  rd.still = 0;
  for (const name of JN) rd.P[name].o.addScaledVector(vel, -STEP * (0.2 + 0.8 * Math.random()));
}

/** `ground` is its height at a point of the world. */
export function stepRagdoll(rd: Ragdoll, dt: number, { ground }: { ground(x: number, z: number): number }) {
  if (rd.sleep) return;
  const { P, shown } = rd;
  for (rd.lag += Math.min(dt, LONGEST); rd.lag >= STEP; rd.lag -= STEP) {
    for (const name of JN) shown[name].from.copy(P[name].x);
    move(P);
    for (let k = 0; k < PASSES; k++) {
      for (const c of rd.C) hold(c);
      for (const name of JN) keepOut(P[name], rd.near, ground);
    }
    bendKnees(P);
    rest(rd);
  }
  for (const name of JN) shown[name].x.lerpVectors(shown[name].from, P[name].x, rd.lag / STEP);
}

function rest(rd: Ragdoll) {
  rd.t += STEP;
  rd.still = hasMoved(rd.P) ? 0 : rd.still + STEP;
  if (!rd.still) for (const name of JN) rd.P[name].lay.copy(rd.P[name].x);
  rd.sleep = rd.t > REST.from && rd.still > REST.after;
}

function hasMoved(P: Body): boolean {
  for (const name of JN) if (P[name].x.distanceToSquared(P[name].lay) > REST.within ** 2) return true;
  return false;
}

const way = new Vector3();

function move(P: Body) {
  for (const name of JN) {
    const { x, o } = P[name];
    way.subVectors(x, o).multiplyScalar(KEPT);
    o.copy(x);
    x.add(way);
    x.y -= GRAVITY * STEP * STEP;
  }
}

function hold({ a, b, length, stiffness, least }: RagdollConstraint) {
  way.subVectors(b.x, a.x);
  const d = way.length() || 1e-6;
  if (least && d >= length) return;
  way.multiplyScalar(((d - length) / d) * 0.5 * stiffness);
  a.x.add(way);
  b.x.sub(way);
}

function keepOut(p: RagdollParticle, near: readonly Collider[], ground: (x: number, z: number) => number) {
  const { x, o, r } = p;
  let floor = ground(x.x, x.z) + r;
  if (floor - x.y > KERB) {
    const before = ground(o.x, o.z) + r;
    // Whoever lies beside a kerb would be flung up as soon as a joint slides under it.
    if (floor - before > KERB) {
      x.x = o.x;
      x.z = o.z;
      floor = before;
    }
  }
  if (x.y < floor) {
    x.y = floor;
    rub(p);
    if (o.y < floor) o.y = floor + (o.y - floor) * REBOUND;
  }
  for (const { x0, x1, z0, z1, y1 } of near) {
    const below = (y1 ?? WALL) + r - x.y;
    const west = x.x - (x0 - r);
    const east = x1 + r - x.x;
    const south = x.z - (z0 - r);
    const north = z1 + r - x.z;
    const side = Math.min(west, east, south, north);
    if (below <= 0 || side <= 0) continue;
    if (y1 !== undefined && below < side) {
      push(p, 'y', below);
      rub(p);
    } else if (side === west) push(p, 'x', -west);
    else if (side === east) push(p, 'x', east);
    else if (side === south) push(p, 'z', -south);
    else push(p, 'z', north);
  }
}

/** Against what it lies on. */
function rub({ x, o }: RagdollParticle) {
  o.x += (x.x - o.x) * FRICTION;
  o.z += (x.z - o.z) * FRICTION;
}

/** Out of a thing by so many metres; what was in there before comes nearer to its side at `OUT`. */
function push({ x, o }: RagdollParticle, axis: 'x' | 'y' | 'z', way: number) {
  const out = Math.sign(way);
  const gone = out * (x[axis] - o[axis]);
  x[axis] += out * Math.min(Math.abs(way), Math.max(0, OUT * STEP - gone));
}

const up = new Vector3();
const left = new Vector3();
const ahead = new Vector3();
const LEGS = [
  ['LeftUpLeg', 'LeftLeg', 'LeftFoot'],
  ['RightUpLeg', 'RightLeg', 'RightFoot'],
] as const;

/** Knees bend forwards only. */
function bendKnees(P: Body) {
  up.subVectors(P.Chest.x, P.Hips.x).normalize();
  ahead.crossVectors(torsoLeft(P, left), up);
  for (const [hip, knee, foot] of LEGS) {
    way.addVectors(P[hip].x, P[foot].x).multiplyScalar(-0.5).add(P[knee].x);
    const d = way.dot(ahead);
    if (d < KNEE.ahead) P[knee].x.addScaledVector(ahead, (KNEE.ahead - d) * KNEE.share);
  }
}
