// Whom the crosshair is on.
import { Box3, type Camera, Ray, Vector3 } from 'three';
import { clamp } from '../../core/rng';
import type { PedRecord } from '../../district/types';
import type { Collider } from '../../player/types';
import { type CombatCity, type HurtContext, hurtOf } from './state';

export interface Target {
  p: PedRecord;
  /** Metres along the view. */
  t: number;
  /** Where the body was met, in the world. */
  point: Vector3;
  /** 0 at the shins, 1 at the forehead. */
  high: number;
}

/** A body is a line between these heights over the feet. */
const BODY = { from: 0.25, to: 1.75 };
/** Metres beside that line that still count: a swing is wide, a shot is not. */
const REACH = { near: 0.55, far: 0.32, farFrom: 3 };
const CLOSEST = 0.2;
/** Metres over which a shot passes what has no top. */
const WALL = 2.6;
/** Metres that somebody is seen in what they sit or stand in. */
const SEEN_IN = 0.5;

export function findTarget(
  D: CombatCity,
  OFF: HurtContext['OFF'],
  camera: Camera,
  range: number,
): Target | null {
  // The grow room's doors are shut, and they are in nobody's list of walls.
  if (!D.world.visible) return null;
  const eye = camera.getWorldPosition(new Vector3());
  const view = camera.getWorldDirection(new Vector3());
  const reach = range < REACH.farFrom ? REACH.near : REACH.far;
  const a = new Vector3();
  let found: Target | null = null;
  for (const p of D.peds) {
    const { position, scale, visible } = p.o;
    const mode = hurtOf(p)?.mode;
    if (!visible || mode === 'stun' || mode === 'ko') continue;
    // On the metro's stairs there is no room to fall.
    if (D.groundL(position.x, position.z) < 0) continue;
    const tall = scale.y || 1;
    a.copy(position).add(OFF);
    a.y += BODY.from * tall;
    const met = meet(eye, view, a, (BODY.to - BODY.from) * tall);
    if (met.off >= reach || met.t <= CLOSEST || met.t >= (found?.t ?? range)) continue;
    found = { p, t: met.t, point: a.clone().setY(a.y + met.up), high: met.high };
  }
  if (!found) return null;
  ray.set(eye, view);
  body.copy(found.p.o.position).add(OFF);
  for (const wall of D.colliders()) if (isBetween(wall, found.t, body)) return null;
  return found;
}

/** Where a ray and an upright line of this length come closest. */
function meet(eye: Vector3, view: Vector3, foot: Vector3, long: number) {
  const w = new Vector3().subVectors(eye, foot);
  const B = view.y * long;
  const C = long * long;
  const D = view.dot(w);
  const E = w.y * long;
  const den = C - B * B;
  const high = clamp(den > 1e-6 ? (E - B * D) / den : 0, 0, 1);
  const up = high * long;
  const t = Math.max(0, view.y * up - D);
  const off = Math.hypot(w.x + view.x * t, w.y + view.y * t - up, w.z + view.z * t);
  return { high, up, t, off };
}

/** Is a point of the ground in it? */
export const holds = ({ x0, x1, z0, z1 }: Collider, x: number, z: number): boolean =>
  x > x0 && x < x1 && z > z0 && z < z1;

const ray = new Ray();
const body = new Vector3();
const box = new Box3();
const entry = new Vector3();

/**
 * Does the ray end in it before it has come `t` metres far? What somebody sits on or leans against doesn't hide them; a
 * house that they have gone into does.
 */
function isBetween(wall: Collider, t: number, { x, z }: Vector3): boolean {
  const { x0, x1, z0, z1, y1 = WALL } = wall;
  box.min.set(x0, Number.NEGATIVE_INFINITY, z0);
  box.max.set(x1, y1, z1);
  if (!ray.intersectBox(box, entry)) return false;
  return entry.distanceTo(ray.origin) < t - (holds(wall, x, z) ? SEEN_IN : 0);
}
