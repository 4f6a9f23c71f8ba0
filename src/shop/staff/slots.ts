// Free places for jars in the display cases of the shop.
import { Vector3 } from 'three';
import { yawOf } from '../../player/carry/placing';
import type { Furniture, Movable } from '../../player/types';
import type { CaseSurface } from '../../room/furniture';
import type { Places } from '../places';
import type { StaffContext } from '../staff';
import type { CaseSlot, WorkerBody } from './worker';

/** A place is taken by a jar this near, across and up, or when somebody is bringing a jar to one this near. */
const TAKEN = { across: 0.08, up: 0.12 };
const KEPT = 0.05;
/** A jar has come into the place meanwhile; the case stands elsewhere now. */
const OCCUPIED = 0.06;
const MOVED = 0.01;

const point = new Vector3();

export function createSlots(
  { getD, getSales, stuff: { carry } }: StaffContext,
  places: Places,
  workers: Map<number, WorkerBody>,
) {
  const inUse = (m: Movable) => m === carry.held || !places.inWorld(m);

  /** Does a jar stand there? */
  function taken(p: Vector3, across: number): boolean {
    for (const m of carry.movables.values()) {
      if (m.type !== 'jar' || inUse(m)) continue;
      const at = places.where(m);
      if (Math.hypot(at.x - p.x, at.z - p.z) < across && Math.abs(at.y - p.y) < TAKEN.up) return true;
    }
    return false;
  }

  function kept(p: Vector3): boolean {
    for (const { slot } of workers.values()) if (slot && slot.p.distanceTo(p) < KEPT) return true;
    return false;
  }

  function firstFree(m: Furniture, lada: boolean): CaseSlot | null {
    const shelves: CaseSurface[] = m.obj.userData.surfs ?? [];
    for (const { y, z, jars = [] } of shelves) {
      for (const x of jars) {
        const inCase = new Vector3(x, y, z);
        const p = m.obj.localToWorld(inCase.clone());
        if (!taken(p, TAKEN.across) && !kept(p)) return { p, ry: yawOf(m.obj), m, inCase, lada };
      }
    }
    return null;
  }

  return {
    /** Can the jar that was brought for this place stand there? */
    isOpen({ m, p, inCase }: CaseSlot): boolean {
      if (inUse(m) || taken(p, OCCUPIED)) return false;
      return m.obj.localToWorld(point.copy(inCase)).distanceTo(p) < MOVED;
    },

    /** On the counter before all others. */
    freeSlot(): CaseSlot | null {
      const D = getD();
      let found: CaseSlot | null = null;
      for (const { m } of getSales()?.cases() ?? []) {
        if (inUse(m) || m.rec.pocket) continue;
        const at = places.where(m);
        const lada = D?.onLada(at) ?? false;
        if (!lada && (found || !D?.inSala(at))) continue;
        const free = firstFree(m, lada);
        if (free?.lada) return free;
        found ??= free;
      }
      return found;
    },
  };
}
