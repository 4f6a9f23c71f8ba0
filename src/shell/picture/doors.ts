// The grow room's two doors open by themselves for whoever comes near.
import type { Group, Object3D } from 'three';
import { BACK_X, DOOR_X } from '../../core/layout';
import { parts } from '../parts';

const DOOR_REACH = 1.9;
const OPEN_ANGLE = 1.45;
/** Below this a door counts as shut. */
export const AJAR = 0.02;

export const doors = {
  /** To the hall and to the yard: 0 shut, 1 open. */
  a: 0,
  b: 0,
  /** How far the walking player is inside the grow room. */
  inside: 1,
};

export type Point = { x: number; z: number };

/** Gets there in the end: light that still changed, however little, would be sent to the graphics card every frame. */
export function towards(value: number, on: boolean, share: number) {
  const target = on ? 1 : 0;
  return Math.abs(target - value) < 1e-4 ? target : value + (target - value) * Math.min(1, share);
}

function swing(door: Group, value: number, near: boolean, dt: number) {
  const next = towards(value, near, 6 * dt);
  const hinge = door.userData.hinge as Object3D | undefined;
  if (hinge) hinge.rotation.y = OPEN_ANGLE * next;
  return next;
}

/** A worker on the way opens it, too, seen or not. */
const WORKER_REACH = 1.2;

function isNear(p: Point | null, x: number, z: number) {
  // Without a city, or while it is not ready, there is nothing behind them.
  if (!parts.D || parts.city === 'building') return false;
  if (p && Math.hypot(p.x - x, p.z - z) < DOOR_REACH) return true;
  for (const { o, path } of parts.staff?.workers.values() ?? [])
    if (path.length && Math.hypot(o.position.x - x, o.position.z - z) < WORKER_REACH) return true;
  return false;
}

/** Swings them for who is near: the walking player at `p`, and workers. */
export function moveDoors(p: Point | null, dt: number) {
  const { W } = parts;
  doors.a = swing(W.door, doors.a, isNear(p, DOOR_X, 4), dt);
  doors.b = swing(W.door2, doors.b, isNear(p, BACK_X, -4), dt);
}
