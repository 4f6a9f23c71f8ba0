// Where a thing stands, as the saved game keeps it.
import { type Object3D, Quaternion, Vector3 } from 'three';
import type { Pose, XYZ } from '../../core/types';
import type { CarryApi } from '../carry';
import type { Movable } from '../types';
import { yawOf } from './placing';

/** A thing lies tipped when its up axis has less than this upright. */
const UPRIGHT = 0.985;
const up = new Vector3();

/** Adding 0 turns −0 into 0. */
export const rounded = (v: number, digits = 3) => Number(v.toFixed(digits)) + 0;

/** It doesn't stand, but lies or leans. */
export const isTipped = ({ quaternion }: Object3D) => up.set(0, 1, 0).applyQuaternion(quaternion).y < UPRIGHT;

const turn = new Quaternion();
/** It stands, or lies flat on a side. */
export function isLevel({ quaternion }: Object3D) {
  const { x, y, z } = up.set(0, 1, 0).applyQuaternion(turn.copy(quaternion).invert());
  return Math.max(Math.abs(x), Math.abs(y), Math.abs(z)) > UPRIGHT;
}

export function poseOf(obj: Object3D): Pose {
  const pose: Pose = { p: obj.position.toArray().map((v) => rounded(v)) as XYZ, ry: rounded(yawOf(obj)) };
  if (!isTipped(obj)) return pose;
  return { ...pose, q: obj.quaternion.toArray().map((v) => rounded(v, 4)) as Pose['q'] };
}

/** Moves a registered thing to a saved place. */
export function setPose(carry: Pick<CarryApi, 'restorePose' | 'addCol' | 'remCol'>, m: Movable, pose: Pose) {
  const { p, ry = 0, q } = pose;
  m.obj.rotation.set(0, ry, 0);
  carry.restorePose(m.id, p, ry);
  if (!q) return;
  carry.remCol(m);
  m.obj.quaternion.set(...q).normalize();
  m.obj.updateWorldMatrix(true, true);
  carry.addCol(m);
}
