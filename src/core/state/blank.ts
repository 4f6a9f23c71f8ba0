/** The records that a game begins with. An older game gets from them what it lacks. */
import { GADGETS, LAMPS, POTS, SOILS } from '../items';
import { LAYOUT } from '../layout';
import { plainFeed } from '../state';
import { STRAINS } from '../strains';
import type { Counts, FinanceState, Inventory, SpotRecord, ZoneRecord } from '../types';

export const START_CASH = { ogrod: 800, quick: 2500, kariera: 2500 } as const;

export function newZone(id: number): ZoneRecord {
  const lamps: (string | null)[] = Array(LAYOUT.zones[id]?.lampSlots.length ?? 0).fill(null);
  if (id === 1) lamps[0] = 'led150';
  return {
    id,
    photo: 18,
    temp: 23,
    rh: 55,
    dim: 100,
    lampY: 1.7,
    lampAuto: true,
    lamps,
    mixVeg: { grow: 2, bloom: 0, calmag: 0.5, pk: 0 },
    mixFlo: { grow: 0.3, bloom: 2, calmag: 0.5, pk: 0 },
    gad: {},
    phOn: true,
    phT: 6.3,
  };
}

export function newSpot(): SpotRecord {
  return { pot: null, soil: null, plant: null, feed: plainFeed(), clips: 0, ph: 6.5 };
}

export function newInventory(): Inventory {
  return {
    // The dear mutants, from id 41 on, have to be bought. Stacks own their seeds: the shop's rows stay as they are.
    seeds: STRAINS.filter((s) => s.id < 41).map((s) => ({ seed: structuredClone(s), n: s.id < 11 ? 3 : 2 })),
    soil: { ...none(SOILS), cheap: 2, uni: 2 },
    pots: { ...none(POTS), plastic: 4 },
    lamps: none(LAMPS),
    nut: { grow: 500, bloom: 500, calmag: 250, pk: 0 },
    items: { wire: 5, clip: 0, tape: 1, strips: 1, neem: 1, soap: 0, bt: 0, sticky: 1, sulfur: 0, gel: 0 },
    gadgets: none(GADGETS),
    decos: [],
    jars: [],
    pollen: [],
    trim: 0,
    clones: [],
  };
}

export function newFinance(day: number): FinanceState {
  const due = Math.floor(day) + 7;
  return { ledger: [], powerAcc: 0, kwhAcc: 0, powerDue: due, rentDue: due };
}

function none(table: object): Counts {
  return Object.fromEntries(Object.keys(table).map((key) => [key, 0]));
}
