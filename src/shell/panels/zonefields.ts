// What sliders, tick boxes and choice lists do to the zone that the left panel shows.
import { GADGETS } from '../../core/items';
import { tentFloor } from '../../core/layout';
import { toast } from '../../core/ledger';
import { add, flags, G, takeOne } from '../../core/state';
import type { Counts, NutrientMix, ZoneRecord } from '../../core/types';
import { parts } from '../parts';
import { applyLamps } from '../picture/lights';
import { lampTop, type SHOWN } from './zonepanel';

type Slide = (zone: ZoneRecord, value: number, data: DOMStringMap) => void;

/** While a slider moves. */
export const INPUTS: Record<keyof typeof SHOWN, Slide> = {
  mix(zone, value, { m, k }) {
    zone[m === 'mixFlo' ? 'mixFlo' : 'mixVeg'][k as keyof NutrientMix] = value;
  },
  lampY(zone, value) {
    zone.lampY = value;
    applyLamps();
  },
  dim(zone, value) {
    zone.dim = value;
  },
  temp(zone, value) {
    zone.temp = value;
  },
  rh(zone, value) {
    zone.rh = value;
  },
  phT(zone, value) {
    zone.phT = value;
  },
};

type Change = (zone: ZoneRecord, field: HTMLInputElement, data: DOMStringMap) => void;

/** When a choice or a tick was changed. */
export const CHANGES: Record<string, Change> = {
  lamp(zone, { value }, { k }) {
    const slot = Number(k);
    const { lamps } = G.inv;
    if (value && !takeOne(lamps, value)) return;
    const old = zone.lamps[slot];
    if (old) store(lamps, old);
    zone.lamps[slot] = value || null;
    applyLamps();
  },
  gad(zone, { checked }, { k = '' }) {
    if (!checked) unmount(zone, k);
    else if (needsMore(zone, k)) toast('Dozownik wymaga kroplownika w tej strefie.', false);
    else mount(zone, k);
  },
  lampAuto(zone, { checked }) {
    zone.lampAuto = checked;
  },
  phOn(zone, { checked }) {
    zone.phOn = checked;
  },
};

function store(counts: Counts, key: string) {
  add(counts, key);
  flags.shelvesDirty = true;
}

function needsMore(zone: ZoneRecord, key: string) {
  const { needs } = GADGETS[key];
  return needs !== undefined && !zone.gad[needs];
}

/** Puts a thing from the storage up in a zone; false when there is none. */
export function mount(zone: ZoneRecord, key: string): boolean {
  if (!takeOne(G.inv.gadgets, key)) return false;
  zone.gad[key] = true;
  if (key === 'tent') parts.stuff.makeWay(tentFloor(zone.id));
  // A tent has a low roof.
  zone.lampY = Math.min(zone.lampY, lampTop(zone.id));
  flags.lampsDirty = true;
  return true;
}

/** What cannot work without it comes down as well. */
function unmount(zone: ZoneRecord, key: string) {
  for (const [other, { needs }] of Object.entries(GADGETS)) {
    if (!zone.gad[other] || (other !== key && needs !== key)) continue;
    zone.gad[other] = false;
    store(G.inv.gadgets, other);
  }
}
