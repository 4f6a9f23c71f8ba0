// The stock of a goods machine: lanes of one kind of goods each, with pieces that are still on their way to them. The
// lanes live in the record of the piece of furniture, so they go with it wherever it goes.
import type { VendState } from '../core/sections';
import type { FurnitureRecord } from '../core/types';
import { DRINK_IDS, MACHINES, type MachineDef } from '../player/vending';

type Lane = VendState['lanes'][number];

/** Pieces in the air, for each lane; never saved. */
const coming = new WeakMap<FurnitureRecord, number[]>();

export const isMachine = (f: FurnitureRecord) => Object.hasOwn(MACHINES, f.type);
export const defOf = (f: FurnitureRecord): MachineDef => MACHINES[f.type];

export function lanesOf(f: FurnitureRecord): Lane[] {
  f.vend ??= { lanes: [] };
  const { lanes } = f.vend;
  while (lanes.length < defOf(f).lanes.length) lanes.push({ id: null, n: 0 });
  return lanes;
}

function comingTo(f: FurnitureRecord): number[] {
  let list = coming.get(f);
  if (!list) {
    list = defOf(f).lanes.map(() => 0);
    coming.set(f, list);
  }
  return list;
}

const used = (f: FurnitureRecord, lane: number) => lanesOf(f)[lane].n + comingTo(f)[lane];

/** Pieces in the machine, of one kind or of all. */
export const countOf = (f: FurnitureRecord, id?: string) =>
  lanesOf(f).reduce((sum, lane) => sum + (id === undefined || lane.id === id ? lane.n : 0), 0);

export const capacityOf = (f: FurnitureRecord) => defOf(f).lanes.length * defOf(f).cap;

export const roomIn = (f: FurnitureRecord) =>
  defOf(f).lanes.reduce((sum, _, lane) => sum + defOf(f).cap - used(f, lane), 0);

/** The lane that the next piece goes into, or −1: one that is begun, then one near its like, then any. */
export function laneFor(f: FurnitureRecord, id: string): number {
  const def = defOf(f);
  const lanes = lanesOf(f);
  let begun = -1;
  lanes.forEach((lane, k) => {
    const n = used(f, k);
    if (lane.id === id && n < def.cap && (begun < 0 || n > used(f, begun))) begun = k;
  });
  if (begun >= 0) return begun;

  const empty = (k: number) => !lanes[k].id && !used(f, k);
  const shelf = (k: number) => def.shelfOf(def.lanes[k]);
  const free = lanes.map((_, k) => k).filter(empty);
  const all = (level: number, test: (k: number) => boolean) =>
    lanes.every((_, k) => shelf(k) !== level || test(k));
  const near = free.find((k) => !all(shelf(k), (other) => lanes[other].id !== id));
  return near ?? free.find((k) => all(shelf(k), empty)) ?? free[0] ?? -1;
}

/** Keeps a place in the lane for a piece that is on its way. Gives the slot that it will have. */
export function reserve(f: FurnitureRecord, lane: number, id: string): number {
  comingTo(f)[lane]++;
  lanesOf(f)[lane].id = id;
  return used(f, lane) - 1;
}

/** The piece has arrived. */
export function arrive(f: FurnitureRecord, lane: number, id: string) {
  const list = comingTo(f);
  list[lane] = Math.max(0, list[lane] - 1);
  const to = lanesOf(f)[lane];
  to.id = id;
  to.n = Math.min(defOf(f).cap, to.n + 1);
}

/** Takes the front piece out; a lane that stays empty is free for other goods. */
export function takeFrom(f: FurnitureRecord, lane: number) {
  const from = lanesOf(f)[lane];
  from.n--;
  if (!from.n && !comingTo(f)[lane]) from.id = null;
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
