// Cardboard goes into the bins: from the hands, set down in one, or thrown.
import type { Carton, Furniture, Movable } from '../types';
import { aimedThing } from './aim';
import { isEmptyCarton } from './contents';
import { discard, freeSlot, gameOf, removeRecord, type Stuff } from './record';
import { sync } from './sync';

const BINS = ['bin', 'papbin'];
const FILL = 0.12;
/** A carton lands in a bin from this far beside it. */
const RIM = 0.08;

export const isBin = (type: string) => BINS.includes(type);
const isBinThing = (m: Movable): m is Furniture => m.type === 'furn' && isBin(m.rec.type);

export const isFull = (bin: Furniture) => (bin.rec.fill ?? 0) >= 1;

/** The bin that takes the cardboard in the hands: under the crosshair, or where it would stand or fall. */
export function nextBin(s: Stuff): Furniture | null {
  const { held, target } = s.carry;
  if (!held || !isEmptyCarton(held)) return null;
  const aimed = aimedThing(s, isBinThing);
  if (aimed || !target?.ok || !(target.floor || target.edge)) return aimed;
  const under = binUnder(s, held);
  return under && !isFull(under) ? under : null;
}

/** The bin that a carton stands in. */
export function binUnder(s: Stuff, { obj }: Movable): Furniture | null {
  const { x, z } = obj.position;
  for (const bin of s.objs.values()) {
    if (!isBinThing(bin) || !bin.obj.parent || bin === s.carry.held) continue;
    const { x0, x1, z0, z1 } = s.carry.footprint(bin.obj);
    if (x > x0 - RIM && x < x1 + RIM && z > z0 - RIM && z < z1 + RIM) return bin;
  }
  return null;
}

export function dispose(s: Stuff, m: Carton, bin: Furniture): boolean {
  const { toast, sfx, onBin, onMoved } = s.ctx;
  if (isFull(bin)) {
    toast('🗑️ Kosz pełny: wyjmij worek (PPM albo B na koszu) i wynieś go do kontenera na podwórku.', false);
    return false;
  }
  bin.rec.fill = Math.min(1, (bin.rec.fill ?? 0) + FILL);
  onBin(bin);
  freeSlot(s, m);
  removeRecord(gameOf(s).boxes, m.rec);
  discard(s, m);
  sync(s);
  sfx?.tape();
  toast('🗑️ Tektura poszła na makulaturę.');
  onMoved(m);
  return true;
}
