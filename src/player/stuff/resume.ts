// A page can end while something is in the hands. What had just been taken out of a carton or down from its slot has no
// place of its own then: it would hang in the air when the game goes on.
import type { GameState, XYZ } from '../../core/types';
import type { LampSlot } from '../../room/types';
import { rounded } from '../carry/pose';
import { BOX } from '../goods/cartons';
import { isOpen, putInto } from './contents';

/** Where the record of a piece puts it until the player does. */
export const overCarton = ([x, y, z]: XYZ): XYZ => [rounded(x), rounded(y + BOX.h + 0.02), rounded(z)];
/** The same for a lamp out of a slot. */
export const underSlot = ([x, y, z]: XYZ): XYZ => [rounded(x), rounded(Math.max(0, y - 0.1)), rounded(z)];

const same = (a: XYZ, b: XYZ) => a.every((v, k) => v === b[k]);

/** Puts such things back where Q would have: into the carton, or into the storage. */
export function emptyHands(g: GameState, slots: readonly LampSlot[]) {
  g.loose = g.loose?.filter((u) => {
    const box = g.boxes.find(({ id }) => id === u.from);
    if (u.pocket || !box?.p || !isOpen(box) || !same(overCarton(box.p), u.p)) return true;
    putInto(box, u.l);
    return false;
  });
  g.looseLamps = g.looseLamps?.filter(({ type, p, pocket }) => {
    const hangs = slots.some(({ g: { position } }) => position.x === p[0] && position.z === p[2]);
    if (pocket || !hangs || p[1] < 0.5) return true;
    g.inv.lamps[type] = (g.inv.lamps[type] ?? 0) + 1;
    return false;
  });
}
