// Whom the crosshair is on.
import { type Camera, Vector3 } from 'three';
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
const WALL = { high: 2.6, step: 0.25 };

export function findTarget(
  D: CombatCity,
  OFF: HurtContext['OFF'],
  camera: Camera,
  range: number,
): Target | null {
  const eye = camera.getWorldPosition(new Vector3());
  const view = camera.getWorldDirection(new Vector3());
  const reach = range < REACH.farFrom ? REACH.near : REACH.far;
  const a = new Vector3();
  let found: Target | null = null;
  for (const p of D.peds) {
    const mode = hurtOf(p)?.mode;
    if (!p.o.visible || mode === 'stun' || mode === 'ko') continue;
    const tall = p.o.scale.y || 1;
    a.copy(p.o.position).add(OFF);
    a.y += BODY.from * tall;
    const met = meet(eye, view, a, (BODY.to - BODY.from) * tall);
    if (met.off >= reach || met.t <= CLOSEST || met.t >= (found?.t ?? range)) continue;
    found = { p, t: met.t, point: a.clone().setY(a.y + met.up), high: met.high };
  }
  return found && isFree(eye, view, found.t, D.colliders()) ? found : null;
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

/** No wall between the eye and what is `t` metres away? */
function isFree(eye: Vector3, view: Vector3, t: number, walls: readonly Collider[]): boolean {
  const n = Math.ceil(t / WALL.step);
  for (let i = 1; i < n; i++) {
    const at = (t * i) / n;
    if (eye.y + view.y * at > WALL.high) continue;
    const x = eye.x + view.x * at;
    const z = eye.z + view.z * at;
    if (walls.some((c) => x > c.x0 && x < c.x1 && z > c.z0 && z < c.z1)) return false;
  }
  return true;
}
