// Cramps, and a fall as stiff as a plank.
import { Vector3 } from 'three';
import { between } from '../../core/chance';
import { clamp } from '../../core/rng';
import type { PedRecord } from '../../district/types';
import { playClip } from './clippose';
import { sink } from './getup';
import { JN, RAD } from './joints';
import { type ArmPose, type BoneRig, bendArms, bw, refresh, shake, stretchFeet } from './rig';
import type { HurtState, Stun } from './state';

/** Is something in the way at this place of the district? */
export type Taken = (x: number, z: number) => boolean;

/** Whoever sits is on their feet before they fall, and nobody lies there with a leg in the air. */
export function startStun({ anim }: PedRecord): Stun {
  anim?.play('Idle_Loop', { fade: 0.3 });
  return { fallT: between(0.45, 0.7), fallA: 0, fallV: 0, bounced: false, axis: new Vector3() };
}

const FLAT = Math.PI / 2;

/** True when the body hits the ground for the first time. */
export function topple(p: PedRecord, h: HurtState, dt: number, taken: Taken): boolean {
  const { body } = p;
  const { stun: s, t } = h;
  if (!s) return false;
  let landed = false;
  // Whoever was getting up has nowhere to fall from.
  if (!h.from && t > s.fallT && s.fallA < FLAT) {
    if (!s.fallA) {
      const way = wayToFall(p, h, taken);
      s.axis.set(Math.cos(way), 0, -Math.sin(way));
    }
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

const UP = new Vector3(0, 1, 0);
const foot = new Vector3();
/** Radians beside the way that is wanted, and metres from the feet that have to be free. */
const ASIDE = [0, 0.7, -0.7, 1.4, -1.4, 2.1, -2.1, Math.PI];
const LONG = [0.5, 0.9, 1.3, 1.7];

/** A heading in the person's own frame: away from the attacker, or from the seat; but not into a wall if there is room. */
function wayToFall({ o, body }: PedRecord, { fx, fz }: HurtState, taken: Taken): number {
  const { x, z } = body.position;
  const heading = o.rotation.y;
  const [dx, dz] = [o.position.x - fx, o.position.z - fz];
  let away = dx || dz ? Math.atan2(dx, dz) - heading : Math.PI;
  if (x || z) away = Math.atan2(x, z);
  foot.set(x, 0, z).applyAxisAngle(UP, heading).add(o.position);
  const isFree = (aside: number) => {
    const to = heading + away + aside;
    return !LONG.some((far) => taken(foot.x + far * Math.sin(to), foot.z + far * Math.cos(to)));
  };
  return away + (ASIDE.find(isFree) ?? 0);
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

export function convulse(p: PedRecord, rig: BoneRig, h: HurtState, dt: number) {
  const { stun, t, dur } = h;
  const fades = t - (stun?.fallT ?? 0) - 0.8;
  let amp = fades < 0 ? 0.16 : 0.11 * clamp(1 - fades / (dur - 0.8), 0.25, 1);
  if (Math.random() < 0.15) amp *= 2;
  if (h.from) sink(p, rig, h, dt);
  else playClip(p, rig, dt);
  shake(rig, TRUNK, amp);
  shake(rig, ARMS, 1.6 * amp);
  shake(rig, LEGS, 0.5 * amp);
  refresh(rig);
  bendArms(rig, CLENCHED, 0.9);
  stretchFeet(rig);
}

const LYING = [...JN, 'LeftToeBase', 'RightToeBase'] as const;
const THICK: Partial<Record<string, number>> = { ...RAD, LeftToeBase: 0.02, RightToeBase: 0.02 };
const at = new Vector3();

/**
 * Lifts the body until no joint lies deeper than it is thick, and lets it down onto the ground when it has fallen. For a
 * rig whose bones are where they are drawn.
 */
export function keepAbove(
  { body }: PedRecord,
  { bones }: BoneRig,
  { stun }: HurtState,
  ground: (x: number, z: number) => number,
) {
  let missing = Number.NEGATIVE_INFINITY;
  for (const name of LYING) {
    const bone = bones[name];
    if (!bone) continue;
    const { x, y, z } = bw(bone, at);
    missing = Math.max(missing, ground(x, z) + (THICK[name] ?? 0.05) - y);
  }
  const fallen = ((stun?.fallA ?? 0) / FLAT) ** 3;
  body.position.y += missing > 0 ? missing : missing * fallen;
}
