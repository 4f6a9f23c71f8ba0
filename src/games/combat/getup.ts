// From the ground back onto the feet.
import { type Bone, Matrix4, Object3D, Vector3 } from 'three';
import { sstep } from '../../core/rng';
import { keepOffSeat } from '../../district/people/sitdown';
import type { PedRecord } from '../../district/types';
import { clipPose, playClip } from './clippose';
import { type BonePose, type BoneRig, bw, refresh, setPoses } from './rig';
import type { CombatCity, HurtState } from './state';

export const upright = ({ body }: PedRecord) => {
  body.rotation.set(0, 0, 0);
  body.position.y = 0;
};

const matrix = new Matrix4();
const hips = new Vector3();
const way = new Vector3();

/**
 * Sets the person down, upright, where the hips lie, facing where the head lies. The bones' poses in that new place
 * that leave the body lying as it does are the answer.
 */
export function standWhereLying(
  p: PedRecord,
  rig: BoneRig,
  D: CombatCity,
  OFF: { x: number; z: number },
): BonePose[] {
  const { bones, list } = rig;
  refresh(rig);
  const lying = new Map<Object3D, Matrix4>(list.map((bone) => [bone, bone.matrixWorld.clone()]));
  bw(bones.Hips, hips);
  bw(bones.Head, way).sub(bw(bones.LeftFoot));
  if (bones.RightFoot) way.lerp(bw(bones.Head).sub(bw(bones.RightFoot)), 0.5);
  const { position, rotation } = p.o;
  if (way.x ** 2 + way.z ** 2 > 1e-4) rotation.y = Math.atan2(way.x, way.z);
  const [x, z] = [hips.x - OFF.x, hips.z - OFF.z];
  position.set(x, D.groundL(x, z), z);
  p.body.position.set(0, 0, 0);
  upright(p);
  // Whoever lies on a bench comes to stand before it. The way out of the park begins at the seat, so it is kept.
  const { seatAt } = p;
  keepOffSeat(p);
  p.seatAt = seatAt;
  refresh(rig);
  const poses = list.map((bone) => poseIn(bone, lying));
  setPoses(rig, poses);
  return poses;
}

function poseIn(bone: Bone, lying: ReadonlyMap<Object3D, Matrix4>): BonePose {
  const { parent, matrixWorld } = bone;
  const pose = new Object3D();
  const around = parent && (lying.get(parent) ?? parent.matrixWorld);
  if (around) matrix.copy(around).invert();
  else matrix.identity();
  matrix.multiply(lying.get(bone) ?? matrixWorld).decompose(pose.position, pose.quaternion, pose.scale);
  return { p: pose.position, q: pose.quaternion, s: pose.scale };
}

/** Seconds that somebody who is up stands before they run. */
export const STEADY = 0.4;

/** Out of the lying pose into the clip's. */
export function rise(p: PedRecord, rig: BoneRig, h: HurtState, dt: number) {
  const { t, dur } = h;
  if (t > 0.9) p.anim?.play('Idle_Loop', { fade: 0.6 });
  playClip(p, rig, dt);
  h.risen = sstep(0, 1, t / dur);
  poseRisen(p, rig, h);
  // Not at once, and not for good.
  standOnGround(p, rig, Math.min(1, 4 * h.risen, 3 * (dur + STEADY - t)));
}

/** Seconds in which somebody who is up falls back. */
const SINKS = 0.5;

/** Back into the lying pose. */
export function sink(p: PedRecord, rig: BoneRig, h: HurtState, dt: number) {
  h.risen = Math.max(0, h.risen - dt / SINKS);
  poseRisen(p, rig, h);
}

function poseRisen(p: PedRecord, rig: BoneRig, { from, risen: k }: HurtState) {
  if (!from) return;
  const to = clipPose(p, rig);
  rig.list.forEach(({ position, quaternion, scale }, i) => {
    position.lerpVectors(from[i].p, to[i].p, k);
    quaternion.slerpQuaternions(from[i].q, to[i].q, k);
    scale.lerpVectors(from[i].s, to[i].s, k);
  });
}

/** Metres from the ankles to the soles. */
const ANKLE = 0.08;

/** Legs are straight before the hips are high enough for them: lifts the body by the share `w` of what is missing. */
function standOnGround({ o, body }: PedRecord, rig: BoneRig, w: number) {
  body.position.y = 0;
  refresh(rig);
  const { LeftFoot, RightFoot = LeftFoot } = rig.bones;
  const lowest = Math.min(bw(LeftFoot, way).y, bw(RightFoot, way).y) - ANKLE;
  body.position.y = w * Math.max(0, bw(o, way).y - lowest);
}
