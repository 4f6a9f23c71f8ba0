// Makes the people of the city, and keeps as many of them in the streets as are wanted.
import { once } from '../room/lazy';
import { Solid } from '../room/solid';
import { facetedFigure } from './figures/faceted';
import { skinnedFigure } from './figures/skinned';
import { R } from './frame';
import { characterOf } from './people/cast';
import { persFor } from './people/personalities';
import type { Site } from './site';
import type { PedRecord } from './types';

/** A courier's parcel: a carton with tape around it and a label. */
const parcel = once(() =>
  new Solid()
    .box(0.42, 0.3, 0.32, { color: '#b98a55', roughness: 0.9 })
    .box(0.426, 0.306, 0.05, { color: '#cdb07c', roughness: 0.4 })
    .box(0.13, 0.09, 0.006, { color: '#efece3', roughness: 0.8 }, 0.11, 0.05, 0.16)
    .box(0.09, 0.02, 0.006, { color: '#2b2926', roughness: 0.8 }, 0.11, 0.032, 0.161)
    .mesh(),
);

export type Figures = ReturnType<typeof createFigures>;

/** `navSpawn` puts somebody new onto the walkways. */
export function createFigures(site: Site, navSpawn: (p: PedRecord) => void) {
  const { world, MODELS, peds, seatBusy } = site;
  /** Employees and the road crew are among them, and who is at home. */
  const everybody = new Set<PedRecord>();

  /** Person number `i`. The record is in the district, but not yet among the pedestrians. */
  const makePed = (i: number): PedRecord => (MODELS.length ? makeTripoPed(i) : makePlainPed(i));

  function makeTripoPed(i: number): PedRecord {
    const model = MODELS[i % MODELS.length];
    const who = characterOf(model);
    const pers = persFor(who, i, MODELS.length);
    const figure = skinnedFigure(model, i);
    const [slow, fast] = pers.sp;
    const p = settle({ ...figure, who, pers, speed: slow + R() * (fast - slow), chatCd: 4 + 20 * R() });
    if (pers.carry) {
      p.box = parcel().clone();
      // Who is far off takes hold of it only after some frames.
      p.box.position.copy(p.o.position);
      world.add(p.box);
    }
    return p;
  }

  const makePlainPed = (i: number): PedRecord => settle({ ...facetedFigure(i), speed: 1.15 + 0.45 * R() });

  function settle(figure: Pick<PedRecord, 'o' | 'body' | 'speed'> & Partial<PedRecord>): PedRecord {
    const p: PedRecord = {
      gait: 2 * Math.PI * R(),
      walkW: 1,
      sitW: 0,
      path: [],
      wait: 0,
      phase: 'walk',
      mv: 0,
      stop: 0,
      idle: 'Idle_Loop',
      ...figure,
    };
    everybody.add(p);
    world.add(p.o);
    navSpawn(p);
    return p;
  }

  /** A body for somebody who is no pedestrian; whoever asks for it puts it into the world. */
  function makeNPC(i: number): PedRecord {
    const p = makePed(i);
    p.o.removeFromParent();
    dropParcel(p);
    return p;
  }

  function setPedCount(n: number) {
    while (peds.length > Math.max(0, n)) {
      const p = peds.pop();
      if (!p) break;
      everybody.delete(p);
      p.o.removeFromParent();
      p.bub?.removeFromParent();
      dropParcel(p);
      if (p.seat) seatBusy.delete(p.seat);
    }
    while (peds.length < n) peds.push(makePed(peds.length));
  }

  return { everybody, makePed, makeTripoPed, makeNPC, setPedCount };
}

/** Couriers who become somebody else leave their parcel behind. */
export function dropParcel(p: PedRecord) {
  p.box?.removeFromParent();
  p.box = undefined;
}
