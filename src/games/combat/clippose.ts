// Poses on top of the clip player's. It writes only the bones whose value has changed since it last did, so whatever
// was added has to come off before it runs again; otherwise a trembling head would wander off for good.
import { type Bone, Quaternion } from 'three';
import type { PedRecord } from '../../district/types';
import { type BonePose, type BoneRig, coverHead, posesOf, refresh, setPoses } from './rig';

interface ClipPose {
  /** The bones as the clip player left them, while they are posed here. */
  kept: BonePose[] | null;
  /** The arms of somebody who runs: as the clip has them, and as they were raised. */
  arms: { bone: Bone; clip: Quaternion; raised: Quaternion }[];
}

const poses = new WeakMap<BoneRig, ClipPose>();

function poseOf(rig: BoneRig): ClipPose {
  let pose = poses.get(rig);
  if (!pose) {
    const { LeftArm, LeftForeArm, RightArm, RightForeArm } = rig.bones;
    const arms = [LeftArm, LeftForeArm, RightArm, RightForeArm].filter((bone) => bone !== undefined);
    pose = {
      kept: null,
      arms: arms.map((bone) => ({ bone, clip: new Quaternion(), raised: new Quaternion(0, 0, 0, 0) })),
    };
    poses.set(rig, pose);
  }
  return pose;
}

/** The district no longer moves this body. */
export function takeOver(p: PedRecord, rig: BoneRig) {
  const pose = poseOf(rig);
  if (pose.kept) return;
  lowerArms(pose);
  // The district turns heads on top of the clip, too.
  if (p.turned && p.neck) rig.bones.Head.quaternion.copy(p.neck);
  p.turned = false;
  pose.kept = posesOf(rig.list);
}

/** The district moves it again. */
export function giveBack(rig: BoneRig) {
  const pose = poseOf(rig);
  lowerArms(pose);
  if (pose.kept) setPoses(rig, pose.kept);
  pose.kept = null;
}

/** The bones as the clip player last left them, or at rest where there is none. Only after `takeOver`. */
export const clipPose = (p: PedRecord, rig: BoneRig): readonly BonePose[] =>
  (p.anim && poseOf(rig).kept) || rig.rest;

/** Lets the clip move the bones on; what was put on top is gone then. */
export function playClip(p: PedRecord, rig: BoneRig, dt: number) {
  const clip = clipPose(p, rig);
  setPoses(rig, clip);
  if (!p.anim) return;
  p.anim.update(dt);
  rig.list.forEach(({ position, quaternion, scale }, i) => {
    clip[i].p.copy(position);
    clip[i].q.copy(quaternion);
    clip[i].s.copy(scale);
  });
}

function lowerArms({ arms }: ClipPose) {
  for (const { bone, clip, raised } of arms) if (bone.quaternion.equals(raised)) bone.quaternion.copy(clip);
}

/** Hands on the head of somebody whom the district has just animated. */
export function coverRunning(rig: BoneRig, w: number) {
  const pose = poseOf(rig);
  lowerArms(pose);
  for (const { bone, clip } of pose.arms) clip.copy(bone.quaternion);
  refresh(rig);
  coverHead(rig, w);
  for (const { bone, raised } of pose.arms) raised.copy(bone.quaternion);
}
