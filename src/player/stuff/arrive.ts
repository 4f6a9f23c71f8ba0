// Sets down what the courier has brought, or what comes back to the entrance.
import { Vector3 } from 'three';
import { isLevel } from '../carry/pose';
import type { Carton, Movable } from '../types';
import { isOpen } from './contents';
import { dropSpot, INDOORS, type Standing } from './drop';
import { isFlat, pose, printAt } from './poses';
import type { Stuff } from './record';

/** Nothing stands on an open carton, nor on one that leans. */
const carries = (m: Movable) => m.type === 'box' && !isOpen(m.rec) && isLevel(m.obj);

const asStanding = ({ carry }: Stuff, m: Movable): Standing => {
  const print = carry.footprint(m.obj);
  return { ...print, carries: isFlat(print) || carries(m) };
};

const home = new Vector3();

export function arrive(s: Stuff, cartons: readonly Carton[]) {
  if (!cartons.length) return;
  const { carry, ctx } = s;
  const { held } = carry;
  const standing: Standing[] = [];
  for (const m of carry.movables.values()) {
    if (m === held || m.flying || !m.obj.parent || cartons.some((one) => one === m)) continue;
    standing.push(asStanding(s, m));
  }
  if (held?.home) {
    // It may go back to its place.
    const { parent, pos, ry } = held.home;
    const at = parent.localToWorld(home.set(...pos)).toArray();
    standing.push({ ...printAt(held, at, ry), carries: false });
  }
  for (const m of cartons) {
    const { rec } = m;
    rec.p = dropSpot(standing, ctx.drop ?? INDOORS, rec.lamp !== undefined);
    // It may have stood turned or tipped elsewhere before.
    delete rec.ry;
    delete rec.q;
    pose(s, m, rec.p);
    standing.push(asStanding(s, m));
  }
  // The player may have stood where a carton stands now.
  ctx.onMoved(cartons[0]);
}
