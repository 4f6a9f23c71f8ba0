// Crouching with the hands on the head, the back to the attacker.
import { clamp } from '../../core/rng';
import { wrapped } from '../../district/figures/heads';
import type { PedRecord } from '../../district/types';
import { playClip } from './clippose';
import { type BoneRig, coverHead, refresh, shake } from './rig';
import type { HurtMode, HurtState } from './state';

export const CROUCH = 'Crouch_Idle_Loop';

/** Seconds and radians of a wince. */
export const FLINCH = { lasts: 0.35, by: 0.35 };
const TREMBLING = ['Spine', 'Head', 'LeftForeArm', 'RightForeArm'];

/** Share of the way to the head that hands take, by mode, and of it per second. */
const COVERS: Partial<Record<HurtMode, number>> = { cower: 1, flee: 0.85 };
const HASTE = 5;

/** Moves the hands on. To be called once a frame. */
export function cover(h: HurtState, dt: number) {
  h.cover += clamp((COVERS[h.mode] ?? 0) - h.cover, -HASTE * dt, HASTE * dt);
}

export function crouch(p: PedRecord, h: HurtState, rig: BoneRig, dt: number) {
  const { position, rotation } = p.o;
  const away = Math.atan2(position.x - h.fx, position.z - h.fz);
  rotation.y += wrapped(away - rotation.y) * Math.min(1, 5 * dt);
  p.anim?.play(CROUCH, { fade: 0.2 });
  playClip(p, rig, dt);
  if (h.flinch > 0) {
    h.flinch = Math.max(0, h.flinch - dt);
    const back = rig.bones.Spine1 ?? rig.bones.Spine;
    back?.rotateX(FLINCH.by * Math.sin((Math.PI * h.flinch) / FLINCH.lasts));
  }
  refresh(rig);
  coverHead(rig, h.cover);
  shake(rig, TREMBLING, 0.025);
  refresh(rig);
}
