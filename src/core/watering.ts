// Water: the pH that it comes with, the nutrients that the storage gives it, and what both do to a pot.
import { isFlower, potOf, zoneOf } from './env';
import { NUTRIENTS } from './items';
import { LAYOUT } from './layout';
import { toast } from './ledger';
import type { Plant } from './plant';
import { clamp, round } from './rng';
import { flags, G } from './state';
import type { NutrientMix } from './types';

const TAP_PH = 7.4;
/** mS/cm of plain water. */
const TAP_EC = 0.3;
/** Younger plants get half the dose; days. */
const SEEDLING = 21;
const NOTHING: Readonly<NutrientMix> = { grow: 0, bloom: 0, calmag: 0, pk: 0 };

/** Feed strength of a mix, mS/cm. */
export function mixEC(mix: NutrientMix): number {
  let ec = TAP_EC;
  for (const k of Object.keys(mix) as (keyof NutrientMix)[]) ec += mix[k] * NUTRIENTS[k].ec;
  return ec;
}

/** The mix that the zone gives this place's plant. */
export function mixFor(spot: number): NutrientMix {
  const zone = zoneOf(spot);
  const { plant } = G.spots[spot];
  return plant && isFlower(plant) ? zone.mixFlo : zone.mixVeg;
}

/** pH of the water after dosing; uses pH Down from the storage. */
export function waterPH(spot: number, litres: number, ec: number): number {
  const zone = zoneOf(spot);
  const ph = TAP_PH - 0.18 * Math.max(0, ec - TAP_EC);
  if (!zone.phOn || ph <= zone.phT) return ph;
  const { nut } = G.inv;
  const dose = (ph - zone.phT) * 0.3 * litres;
  if (nut.phdown >= dose) {
    nut.phdown -= dose;
    return zone.phT;
  }
  if (!G._phWarn) {
    G._phWarn = true;
    toast('Skończył się pH Down. Woda ma pH kranówki (ok. 7,4). Zamów nowy w laptopie.', false);
  }
  return ph;
}

/** Takes the zone's nutrients from the storage: each goes in whole or not at all. */
function takeNutrients(spot: number, plant: Plant, litres: number) {
  const { nut } = G.inv;
  const mix = mixFor(spot);
  const dose = plant.day < SEEDLING ? 0.5 : 1;
  const got = { ...NOTHING };
  let short = false;
  for (const k of Object.keys(got) as (keyof NutrientMix)[]) {
    const ml = mix[k] * dose;
    if (ml <= 0) continue;
    if (nut[k] >= ml * litres) {
      nut[k] -= ml * litres;
      got[k] = ml;
    } else short = true;
  }
  return { got, short };
}

/** Every watering of a plant passes here, with the moisture that it gained, 0 to 1. */
export function onWater(spot: number, plant: Plant, gained: number): void {
  const record = G.spots[spot];
  const litres = Math.max(0.3, (potOf(spot)?.L ?? 11) * gained * 0.45);
  const withMix = record._nut ?? Boolean(zoneOf(spot).gad.doser);
  const { got, short } = withMix ? takeNutrients(spot, plant, litres) : { got: NOTHING, short: false };
  const ec = round(mixEC(got), 2);
  record.feed = { ec, pk: clamp((got.bloom + 1.8 * got.pk) / 2, 0, 1.3), cm: got.calmag };
  const drift = clamp((0.1 * gained) / 0.5, 0.03, 0.18);
  record.ph = round(record.ph + (waterPH(spot, litres, ec) - record.ph) * drift, 2);
  if (short && !record._warned) {
    record._warned = true;
    toast(
      `Brakuje nawozu w magazynie (${LAYOUT.spots[spot].label}). Roślina dostała uboższą mieszankę.`,
      false,
    );
  }
  flags.shelvesDirty = true;
}

/** A watering by hand: fills the pot, with or without the zone's nutrients. */
export function irrigate(spot: number, withMix: boolean): void {
  const record = G.spots[spot];
  record._nut = withMix;
  try {
    record.plant?.doWater(1);
  } finally {
    delete record._nut;
  }
}
