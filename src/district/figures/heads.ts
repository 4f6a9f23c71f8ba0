// Turns heads on top of what the clip does with them.
import { type Object3D, Quaternion, Vector3 } from 'three';
import { clamp } from '../../core/rng';
import type { PedRecord, PedRig, RigJoint } from '../types';

/** People look at a player between these distances, unless they would have to look behind them. */
const SEEN = { from: 0.2, to: 12 }; // m²
const NECK = { most: 0.9, behind: 1.6, least: 0.02 };

const UP = new Vector3(0, 1, 0);
const turn = new Quaternion();
const around = new Quaternion();
const nod = new Quaternion();
const side = new Vector3();

type Turner = Pick<PedRecord, 'rig' | 'neck' | 'turned'> & { o: Object3D };

/** To the left and down, in radians. To be called after every update of the clips. */
export function turnHead(p: Turner, yaw: number, pitch = 0) {
  const head = jointOf(p.rig, 'Head')?.b;
  if (!head?.parent || (Math.abs(yaw) <= NECK.least && Math.abs(pitch) <= NECK.least)) return;
  p.neck ??= new Quaternion();
  p.neck.copy(head.quaternion);
  p.turned = true;
  head.parent.getWorldQuaternion(around);
  const ahead = p.o.rotation.y + yaw;
  turn.setFromAxisAngle(UP, yaw);
  turn.premultiply(nod.setFromAxisAngle(side.set(Math.cos(ahead), 0, -Math.sin(ahead)), pitch));
  turn.multiply(around);
  head.quaternion.premultiply(turn).premultiply(around.invert());
}

/** The player of clips writes only bones that have changed, so what was put on top comes off first. */
export function straighten(p: Turner) {
  if (p.turned && p.neck) jointOf(p.rig, 'Head')?.b.quaternion.copy(p.neck);
  p.turned = false;
}

/** How far a head turns to whoever stands there; 0 when they are too far away, or behind. */
export function towards({ position, rotation }: Object3D, eye: Vector3): number {
  const dx = eye.x - position.x;
  const dz = eye.z - position.z;
  const d = dx * dx + dz * dz;
  if (d >= SEEN.to || d <= SEEN.from) return 0;
  const a = wrapped(Math.atan2(dx, dz) - rotation.y);
  return Math.abs(a) < NECK.behind ? clamp(a, -NECK.most, NECK.most) : 0;
}

/** An angle's equal between -π and π. */
export const wrapped = (a: number): number => Math.atan2(Math.sin(a), Math.cos(a));

export const jointOf = (rig: PedRig | undefined, name: string) => rig?.[name] as RigJoint | undefined;
