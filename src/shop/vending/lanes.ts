// The stock of a goods machine: lanes of one kind of goods each. They live in the record of the piece of furniture, so
// they go with it wherever it goes.
import type { VendState } from '../../core/sections';
import type { FurnitureRecord } from '../../core/types';
import { DRINK_IDS, MACHINES, type MachineDef } from '../../player/goods/machines';

type Lane = VendState['lanes'][number];

export const isMachine = (f: FurnitureRecord) => Object.hasOwn(MACHINES, f.type);
export const defOf = (f: FurnitureRecord): MachineDef => MACHINES[f.type];

export function lanesOf(f: FurnitureRecord): Lane[] {
  if (!f.vend?.lanes) f.vend = { lanes: [] };
  const { lanes } = f.vend;
  while (lanes.length < defOf(f).lanes.length) lanes.push({ id: null, n: 0 });
  return lanes;
}

/** Pieces in the machine, of one kind or of all. */
export const countOf = (f: FurnitureRecord, id?: string) =>
  lanesOf(f).reduce((sum, lane) => sum + (id === undefined || lane.id === id ? lane.n : 0), 0);

export const capacityOf = (f: FurnitureRecord) => defOf(f).lanes.length * defOf(f).cap;

export const roomIn = (f: FurnitureRecord) => capacityOf(f) - countOf(f);

/** The lane that the next piece goes into, or −1: one that is begun, then one near its like, then any. */
export function laneFor(f: FurnitureRecord, id: string): number {
  const def = defOf(f);
  const lanes = lanesOf(f);
  let begun = -1;
  lanes.forEach((lane, k) => {
    if (lane.id === id && lane.n < def.cap && (begun < 0 || lane.n > lanes[begun].n)) begun = k;
  });
  if (begun >= 0) return begun;

  const empty = (k: number) => !lanes[k].id && !lanes[k].n;
  const shelf = (k: number) => def.shelfOf(def.lanes[k]);
  const free = lanes.map((_, k) => k).filter(empty);
  const all = (level: number, test: (k: number) => boolean) =>
    lanes.every((_, k) => shelf(k) !== level || test(k));
  const near = free.find((k) => !all(shelf(k), (other) => lanes[other].id !== id));
  return near ?? free.find((k) => all(shelf(k), empty)) ?? free[0] ?? -1;
}

/** Puts a piece into a lane that has room. Gives its slot. */
export function addTo(f: FurnitureRecord, lane: number, id: string): number {
  const to = lanesOf(f)[lane];
  to.id = id;
  return to.n++;
}

/** Takes the front piece out; a lane that stays empty is free for other goods. */
export function takeFrom(f: FurnitureRecord, lane: number) {
  const from = lanesOf(f)[lane];
  from.n--;
  if (!from.n) from.id = null;
}

/** Gives every kind of goods lanes of its own. Only while nothing is on its way. */
export function sortLanes(f: FurnitureRecord) {
  const lanes = lanesOf(f);
  const counts = new Map<string, number>(DRINK_IDS.map((id) => [id, 0]));
  for (const { id, n } of lanes) if (id) counts.set(id, (counts.get(id) ?? 0) + n);
  for (const lane of lanes) Object.assign(lane, { id: null, n: 0 });
  for (const [id, total] of counts) {
    for (let left = total; left > 0; ) {
      const k = laneFor(f, id);
      if (k < 0) break;
      const n = Math.min(left, defOf(f).cap - lanes[k].n);
      lanes[k].id = id;
      lanes[k].n += n;
      left -= n;
    }
  }
}
