// What the weapons and those who are hurt by them share.
import type { Camera, Vector3 } from 'three';
import type { DistrictApi } from '../../district/district';
import type { PathPoint, PedRecord } from '../../district/types';
import type { Ragdoll } from './ragdoll';
import type { BonePose } from './rig';

export type HurtMode = 'none' | 'flee' | 'cower' | 'stun' | 'ko' | 'getup';

/** Lasts from the first blow until the person has run away or calmed down. Seconds are simulated ones. */
export interface HurtState {
  mode: HurtMode;
  /** Seconds in this mode, and how many it lasts. */
  t: number;
  dur: number;
  /** Weight of the blows taken, and the weight that knocks out. */
  hits: number;
  koAt: number;
  /** Where the attacker stood at the last blow, in the district's frame. */
  fx: number;
  fz: number;
  /** The person's own walking speed, once it has been raised. */
  sp0?: number;
  /** Seconds of wincing that are left. */
  flinch: number;
  /** How far the hands are on the head, 0 to 1, whichever mode comes after which. */
  cover: number;
  /** Where the flight leads. */
  refuge?: PathPoint;
  stun?: Stun;
  rd?: Ragdoll;
  /** The body has hit the ground. */
  thud: boolean;
  /** How the person lay before getting up, until they stand; and how far they have got, 0 to 1. */
  from?: BonePose[];
  risen: number;
}

export interface Stun {
  /** Seconds of cramps before the fall. */
  fallT: number;
  /** Tilt in radians, and its speed. */
  fallA: number;
  fallV: number;
  bounced: boolean;
  /** What the body tips over, in its own frame. */
  axis: Vector3;
}

export const hurtOf = (p: PedRecord) => p.hurt as HurtState | undefined;

/** What the weapons need of the city. */
export type CombatCity = Pick<
  DistrictApi,
  'world' | 'peds' | 'HURT' | 'colliders' | 'groundL' | 'bubble' | 'pedRelease' | 'pedFlee'
>;

export interface HurtContext {
  /** None until the city has been built. */
  D(): CombatCity | null;
  /** World = district's frame + OFF. */
  OFF: { x: number; y: number; z: number };
  /** The player's eyes. */
  camera: Camera;
  player: { pos: Vector3 };
}
