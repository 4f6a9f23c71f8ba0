// The skeleton of somebody who is hurt: its bones by name, and what bends them.
import { type Bone, Euler, Light, Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import { between } from '../../core/chance';
import { canonBone } from '../../district/figures/npcanim';
import type { PedRecord } from '../../district/types';

/** Where a bone is in its parent's frame. */
export interface BonePose {
  p: Vector3;
  q: Quaternion;
  s: Vector3;
}

export interface BoneRig {
  /** The character, which its parent turns so that it looks along the parent's +z. */
  m: Object3D;
  /** By canonical name; `Chest` is the highest bone of the spine. */
  bones: Partial<Record<string, Bone>> & Record<Needed, Bone>;
  /** All of them, parents before their children. */
  list: Bone[];
  /** Their poses when they were first looked up. */
  rest: BonePose[];
}

const NEEDED = ['Hips', 'Head', 'LeftArm', 'RightUpLeg', 'LeftFoot', 'Chest'] as const;
type Needed = (typeof NEEDED)[number];

const rigs = new WeakMap<PedRecord, BoneRig>();

/** Null for figures whose skeleton cannot be posed. */
export function rigOf(p: PedRecord): BoneRig | null {
  const known = rigs.get(p);
  if (known) return known;
  const m = p.body.children.find((o) => !(o instanceof Light));
  if (!m) return null;
  const list: Bone[] = [];
  const bones: Partial<Record<string, Bone>> = {};
  m.traverse((o) => {
    if (!('isBone' in o)) return;
    const bone = o as Bone;
    list.push(bone);
    bones[canonBone(bone.name.replace(/_\d+$/, ''))] ??= bone;
  });
  bones.Chest = bones.Spine2 ?? bones.Spine1 ?? bones.Spine;
  if (!isComplete(bones)) return null;
  // Bent and fallen bodies leave the bounds that were measured when they stood.
  m.traverse((o) => {
    if (o instanceof Mesh) o.frustumCulled = false;
  });
  const rig = { m, bones, list, rest: posesOf(list) };
  rigs.set(p, rig);
  return rig;
}

const isComplete = (bones: Partial<Record<string, Bone>>): bones is BoneRig['bones'] =>
  NEEDED.every((name) => bones[name]);

export const posesOf = (list: readonly Bone[]): BonePose[] =>
  list.map(({ position, quaternion, scale }) => ({
    p: position.clone(),
    q: quaternion.clone(),
    s: scale.clone(),
  }));

export function setPoses({ list }: BoneRig, poses: readonly BonePose[]) {
  list.forEach((bone, i) => {
    const { p, q, s } = poses[i];
    bone.position.copy(p);
    bone.quaternion.copy(q);
    bone.scale.copy(s);
  });
}

/** Brings the matrices of the whole character up to date, also while it is left out of the picture. */
export const refresh = ({ m }: BoneRig) => m.updateWorldMatrix(true, true);

/** Where a bone is in the world, as of the last refresh. */
export const bw = (bone: Object3D, out = new Vector3()) => out.setFromMatrixPosition(bone.matrixWorld);

const now = new Vector3();
const wanted = new Vector3();
const turn = new Quaternion();
const around = new Quaternion();
const spin = new Quaternion();
const place = new Vector3();
const size = new Vector3();
const NONE = new Quaternion();
const SHORT = 1e-6; // m²

/**
 * Turns a bone about its own joint, so that what lies in the direction from `from` to `to` points from there at the
 * target; by the share `w` of the way. For refreshed bones.
 */
export function aimBone(bone: Object3D, from: Vector3, to: Vector3, target: Vector3, w = 1) {
  now.subVectors(to, from);
  wanted.subVectors(target, from);
  if (!bone.parent || now.lengthSq() < SHORT || wanted.lengthSq() < SHORT) return;
  turn.setFromUnitVectors(now.normalize(), wanted.normalize());
  if (w < 1) turn.slerp(NONE, 1 - w);
  bone.matrixWorld.decompose(place, spin, size);
  bone.parent.matrixWorld.decompose(place, around, size);
  bone.quaternion.copy(around.invert()).multiply(turn).multiply(spin);
  bone.updateWorldMatrix(false, true);
}

const head = new Vector3();
const chest = new Vector3();
const shoulder = new Vector3();
const elbow = new Vector3();
const hand = new Vector3();
const aim = new Vector3();

const up = new Vector3();
const ahead = new Vector3();
const left = new Vector3();
const across = new Vector3();

/** Shares or metres along the spine, to the arm's own side, and to where the body looks. */
interface Way {
  up: number;
  out: number;
  ahead: number;
}

export interface ArmPose {
  /** The direction of the upper arm. */
  elbow: Way;
  /** What the hand reaches for, from the middle of this bone. */
  hand: Way;
  from: 'Head' | 'Chest';
  /** Ahead is horizontal, however the body leans. */
  level?: boolean;
}

const SIDES = [
  ['Left', 1],
  ['Right', -1],
] as const;

/** Brings both arms the share `w` of the way into a pose. For a refreshed rig. */
export function bendArms({ m, bones }: BoneRig, pose: ArmPose, w: number) {
  up.subVectors(bw(bones.Head, head), bw(bones.Chest, chest)).normalize();
  ahead.set(0, 0, 1).transformDirection((m.parent ?? m).matrixWorld);
  if (pose.level) ahead.setY(0).normalize();
  left.crossVectors(up, ahead).normalize();
  for (const [side, s] of SIDES) {
    const upper = bones[`${side}Arm`];
    const fore = bones[`${side}ForeArm`];
    const palm = bones[`${side}Hand`];
    if (!upper || !fore || !palm) continue;
    const long = bw(upper, shoulder).distanceTo(bw(fore, elbow));
    go(aim.set(0, 0, 0), pose.elbow, s)
      .normalize()
      .multiplyScalar(long)
      .add(shoulder);
    aimBone(upper, shoulder, elbow, aim, w);
    go(aim.copy(pose.from === 'Head' ? head : chest), pose.hand, s);
    aimBone(fore, bw(fore, elbow), bw(palm, hand), aim, w);
  }
}

/** Whoever lies on the face would else stand on the tips of their toes. */
export function stretchFeet({ bones }: BoneRig) {
  up.subVectors(bw(bones.Head, head), bw(bones.Hips, chest)).normalize();
  for (const [side] of SIDES) {
    const foot = bones[`${side}Foot`];
    const toes = bones[`${side}ToeBase`];
    if (!foot || !toes) continue;
    bw(toes, hand);
    const down = Math.max(0, bw(foot, elbow).y - hand.y);
    // What points to the ground points away from the head instead: for somebody who stands that is the same.
    aim.copy(hand).addScaledVector(up, -down).y += down;
    aimBone(foot, elbow, hand, aim, 1);
  }
}

/** Metres by which hands are beside the chest of somebody who lies on it. */
const BESIDE = 0.2;

function go(point: Vector3, way: Way, s: number): Vector3 {
  const out = way.out + BESIDE * Math.max(0, -ahead.y);
  across
    .set(0, 0, 0)
    .addScaledVector(left, s * out)
    .addScaledVector(ahead, way.ahead);
  // Beneath somebody who lies there is the ground.
  across.y = Math.max(0, across.y);
  return point.addScaledVector(up, way.up).add(across);
}

/** Over the crown: heads turn at the top of the neck, and hands at the wrist. */
const COVER: ArmPose = {
  elbow: { up: 0.55, out: 0.35, ahead: 0.55 },
  hand: { up: 0.18, out: 0.05, ahead: 0.05 },
  from: 'Head',
  level: true,
};

/** Both hands on top of the head. */
export const coverHead = (rig: BoneRig, w = 1) => bendArms(rig, COVER, w);

const angles = new Euler();
const either = (a: number) => between(-a, a);

/** Turns these bones at random by up to `a` radians about each axis. */
export function shake({ bones }: BoneRig, names: readonly string[], a: number) {
  for (const name of names) {
    const bone = bones[name];
    bone?.quaternion.multiply(turn.setFromEuler(angles.set(either(a), either(a), either(a))));
  }
}
