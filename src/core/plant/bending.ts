// Bending a shoot by hand: it is held, then springs back, is tied down, or breaks.
import { angle, blend, clamp, normalize, type Vec3, vec } from '../rng';
import type { Branch, PlantNode } from './parts';
import { finish, type PlantShape } from './training';

/** Angles in radians. `strain` reaches 1 at the stiffness `max`; the shoot breaks at 1.3. */
export type BendResult =
  | { ok: true; broke?: false; ang: number; max: number; strain: number }
  | { ok: false; broke: true; ang: number; max: number }
  | { ok: false; broke?: false };

const BREAKS_AT = 1.3;
const UP = vec(0, 1, 0);

/** The angle that a node takes safely. */
export function stiff(n: PlantNode): number {
  return n.age < 12 ? 1.7 : n.age < 30 ? 1.25 : 0.7;
}

export function bend(
  p: PlantShape & { harvested: boolean },
  b: Branch | null | undefined,
  i0: number,
  target: Vec3,
): BendResult {
  const pivot = b?.nodes[i0];
  if (p.harvested || !b || b.cut || !pivot) return { ok: false };
  // Only the first call of a drag finds the shape from which the shoot is bent.
  for (let i = i0; i < b.nodes.length; i++) b.nodes[i].rest ??= { ...b.nodes[i].dir };
  const ang = angle(pivot.rest ?? pivot.dir, target);
  const max = stiff(pivot);
  if (ang > BREAKS_AT * max) {
    b.broken = true;
    b.holding = false;
    finish(p, 'Złamana gałąź', 2);
    return { ok: false, broke: true, ang, max };
  }
  b.holding = true;
  for (let i = i0; i < b.nodes.length; i++) {
    b.nodes[i].dir = normalize(blend({ ...target }, UP, clamp(0.03 * (i - i0), 0, 0.25)));
  }
  p.dirty = true;
  return { ok: true, ang, max, strain: ang / max };
}

export function release(p: PlantShape, b: Branch, tie: boolean): void {
  b.holding = false;
  for (const n of b.nodes) {
    if (n.rest && !tie) n.dir = n.rest;
    n.rest = null;
  }
  if (tie) {
    b.tied = true;
    b.lst = true;
    finish(p, 'LST ręczne', 0.3);
  }
  p.dirty = true;
}

/** The shoot keeps its shape: tying it made the shape its own. */
export function untie(p: PlantShape, b: Branch): void {
  b.tied = false;
  p.dirty = true;
}

export function tape(p: PlantShape, b: Branch): boolean {
  if (!b.broken) return false;
  b.broken = false;
  p.pause = Math.max(p.pause, 1);
  p.dirty = true;
  return true;
}
