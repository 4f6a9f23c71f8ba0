// Cramps, and a fall as stiff as a plank.
import { Vector3 } from 'three';
import { between } from '../../core/chance';
import { clamp } from '../../core/rng';
import type { PedRecord } from '../../district/types';
import { clipPose } from './clippose';
import { type ArmPose, type BoneRig, bendArms, refresh, setPoses, shake } from './rig';
import type { HurtState, Stun } from './state';

const UP = new Vector3(0, 1, 0);

/** Away from the attacker. */
export function startStun({ o }: PedRecord, { fx, fz }: HurtState): Stun {
  const away = new Vector3(o.position.x - fx, 0, o.position.z - fz);
  if (away.lengthSq() < 1e-8) away.set(0, 0, -1);
  else away.applyAxisAngle(UP, -o.rotation.y);
  const axis = new Vector3().crossVectors(UP, away).normalize();
  return { fallT: between(0.45, 0.7), fallA: 0, fallV: 0, bounced: false, axis };
}

const FLAT = Math.PI / 2;

/** True when the body hits the ground for the first time. */
export function topple({ body }: PedRecord, { stun: s, t }: HurtState, dt: number): boolean {
  if (!s) return false;
  let landed = false;
  if (t > s.fallT && s.fallA < FLAT) {
    s.fallV += dt * (2.5 + 7 * Math.sin(s.fallA + 0.15));
    s.fallA += s.fallV * dt;
    if (s.fallA >= FLAT) {
      landed = !s.bounced;
      s.fallV = landed ? -0.18 * s.fallV : 0;
      s.fallA = landed ? FLAT - 0.02 : FLAT;
      s.bounced = true;
    }
  }
  body.quaternion.setFromAxisAngle(s.axis, s.fallA);
  body.position.y = 0.13 * Math.sin(s.fallA);
  return landed;
}

const TRUNK = ['Spine', 'Spine1', 'Spine2', 'Neck', 'Head'];
const ARMS = ['LeftArm', 'RightArm', 'LeftForeArm', 'RightForeArm', 'LeftHand', 'RightHand'];
const LEGS = ['LeftUpLeg', 'RightUpLeg', 'LeftLeg', 'RightLeg'];

/** Fists before the chest. */
const CLENCHED: ArmPose = {
  elbow: { up: -0.75, out: 0.35, ahead: 0.35 },
  hand: { up: 0, out: 0.06, ahead: 0.16 },
  from: 'Chest',
};

export function convulse(p: PedRecord, rig: BoneRig, { stun, t, dur }: HurtState) {
  const fades = t - (stun?.fallT ?? 0) - 0.8;
  let amp = fades < 0 ? 0.16 : 0.11 * clamp(1 - fades / (dur - 0.8), 0.25, 1);
  if (Math.random() < 0.15) amp *= 2;
  setPoses(rig, clipPose(p, rig));
  shake(rig, TRUNK, amp);
  shake(rig, ARMS, 1.6 * amp);
  shake(rig, LEGS, 0.5 * amp);
  refresh(rig);
  bendArms(rig, CLENCHED, 0.9);
}
