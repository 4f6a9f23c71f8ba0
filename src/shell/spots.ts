import { G } from '../core/state';
import type { SoilLook } from '../room/types';
import { parts } from './parts';
import { view } from './view';

/** Soil looks dry below this share of water. */
const DRY = 0.25;
/** Where a plant's drawing stands while there is no pot. */
const BARE = 0.24;

export function soilLook(i: number): SoilLook {
  const { pot, soil, plant } = G.spots[i];
  if (!pot || (!soil && !plant)) return 'none';
  return plant && plant.water < DRY ? 'dry' : 'wet';
}

/** Brings pot, soil and plant of a place in line with its record; after whatever changed one of them. */
export function syncSpotVisual(i: number) {
  const { W, views } = parts;
  const { pot, plant } = G.spots[i];
  view.collDirty = true;
  views[i].g.position.y = W.setPot(i, pot) || BARE;
  W.setSoil(i, soilLook(i));
  if (plant) plant.dirty = true;
  else views[i].clear();
}
