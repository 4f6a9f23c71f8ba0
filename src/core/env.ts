// The climate of each pot: its zone's air, and the light, heat and burn of the lamps above it.
import { LAMPS, POTS, SOILS } from './items';
import { LAYOUT, soilHeight, TENT } from './layout';
import type { Plant } from './plant';
import { tentSpace } from './plant/space';
import { clamp, round } from './rng';
import { G } from './state';
import { hourNow, isKar, LIGHT_START } from './time';
import type { PlantEnv, ZoneRecord } from './types';

/** Light without any lamp, µmol/m²/s. */
const AMBIENT = 15;
/** The lamp's panel hangs this far below its mounting. */
const PANEL = 0.03;

export const zoneOf = (spot: number): ZoneRecord => G.zones[LAYOUT.spots[spot].zone];
export const tentOn = (zone: number): boolean => Boolean(G.zones[zone]?.gad.tent);
export const potOf = (spot: number) => POTS[G.spots[spot].pot ?? ''];
export const isFlower = (plant: Plant): boolean => plant.fDay >= 0;

/** Photon output in µmol/s; the dimmer in %. */
export function lampPPF(lamp: string | null | undefined, dim: number): number {
  const row = lamp ? LAMPS[lamp] : undefined;
  return row ? (row.W * row.eff * dim) / 100 : 0;
}

/** Whether the lamps are seen to burn; plants get their daily amount of light whatever the hour. */
export function lightsOn(zone: ZoneRecord): boolean {
  return isKar() || (hourNow() - LIGHT_START + 24) % 24 < zone.photo;
}

/** Height of the highest plant in the zone, from the floor. */
function canopy(zone: number): number {
  let top = 0;
  LAYOUT.spots.forEach((s, i) => {
    const { pot, plant } = G.spots[i];
    if (s.zone === zone && plant) top = Math.max(top, soilHeight(pot) + plant.top);
  });
  return top || 0.3;
}

/** The height at which a zone's lamps light well without burning, m. */
export function autoLampY(zone: number): number {
  let burn = 15;
  for (const lamp of G.zones[zone].lamps) if (lamp) burn = Math.max(burn, LAMPS[lamp].burn);
  return clamp(canopy(zone) + burn / 100 + 0.22, 0.6, tentOn(zone) ? 1.9 : 2.5);
}

/** Share of the feed that a bad pH locks away; none between 5.95 and 6.85. */
export const phLock = (ph: number): number => clamp((Math.abs(ph - 6.4) - 0.45) / 0.9, 0, 0.85);

/** µmol/m²/s from one lamp at `h` above the canopy, `d2` the squared horizontal distance. */
function lightAt(ppf: number, h: number, d2: number, tent: boolean): number {
  if (!tent) {
    const spread = 0.22 + 0.42 * h;
    return ((ppf * 0.9) / (2 * Math.PI * spread * spread)) * Math.exp(-d2 / (2 * spread * spread));
  }
  // Reflecting walls keep the light inside: brighter in the middle, and height matters little.
  const middle = 1.18 - 0.5 * (d2 / 0.36) * Math.min(1, h / 0.6);
  const fall = clamp(1.15 - 0.25 * h, 0.7, 1.1);
  return ((ppf * 0.82) / (TENT.w * TENT.d)) * clamp(middle, 0.8, 1.3) * fall;
}

/** What the zone's lamps do to the plant of this place, whose top is `top` above the floor. */
function lampsOver(spot: number, top: number) {
  const { pos, zone: id } = LAYOUT.spots[spot];
  const { lamps, dim, lampY } = G.zones[id];
  const tent = tentOn(id);
  const h = Math.max(0.03, lampY - PANEL - top);
  let light = AMBIENT;
  let watts = 0;
  let burn = 0;
  let weight = 0;
  let dx = 0;
  let dz = 0;
  for (const [k, lamp] of lamps.entries()) {
    const row = lamp ? LAMPS[lamp] : undefined;
    const slot = LAYOUT.zones[id].lampSlots[k];
    if (!row || !slot) continue;
    const ppf = lampPPF(lamp, dim);
    const x = slot.x - pos.x;
    const z = slot.z - pos.z;
    const d2 = x * x + z * z;
    light += lightAt(ppf, h, d2, tent);
    watts += (row.W * dim) / 100;
    const w = ppf / (0.05 + d2);
    weight += w;
    dx += w * x;
    dz += w * z;
    if (d2 < 0.36 && h * 100 < row.burn) burn = Math.max(burn, (row.burn - h * 100) / row.burn);
  }
  return { light, watts, burn, weight, dx, dz };
}

export function envFor(spot: number): PlantEnv {
  const { zone: id } = LAYOUT.spots[spot];
  const { pot, soil: soilKey, plant, feed, ph } = G.spots[spot];
  const zone = G.zones[id];
  const tent = tentOn(id);
  const soilY = soilHeight(pot);
  const { light, watts, burn, weight, dx, dz } = lampsOver(spot, soilY + (plant?.top ?? 0));
  const { carbon, dehum, scrog, drip } = zone.gad;
  const heat = tent ? (watts / 150) * (carbon ? 0.35 : 1) : watts / 900;
  const soil = SOILS[soilKey ?? 'uni'] ?? SOILS.uni;
  const fresh = plant ? 0.55 * soil.n * Math.exp(-plant.day / 30) : 0;
  const lock = phLock(ph);
  const potRow = POTS[pot ?? ''];
  return {
    ph,
    lock,
    ppfd: Math.round(clamp(light, 15, 2200) + burn * 300),
    photo: zone.photo,
    temp: round(zone.temp + heat + burn * 4, 1),
    rh: clamp(zone.rh - (dehum ? 12 : 0) + (tent && !carbon ? 4 : 0), 20, 95),
    ec: round((feed.ec + fresh) * (1 - 0.7 * lock), 2),
    pk: feed.pk * (1 - 0.5 * lock),
    cm: feed.cm > 0 || (plant && plant.day < 30 && soil.cm >= 0.4) ? 1 : 0,
    lampDX: weight ? dx / weight : 0,
    lampDZ: weight ? dz / weight : 0,
    lampH: weight ? Math.max(0.2, zone.lampY - soilY) : 0,
    scrog: scrog ? 0.3 : 0,
    dry: (potRow?.dry ?? 1) * soil.dry,
    wetK: (potRow?.wet ?? 1) * (soilKey === 'light' ? 0.6 : 1),
    auto: Boolean(drip),
    burn,
  };
}

/** Gives the plant of this place its conditions of the moment. */
export function applyEnv(spot: number): void {
  const { plant, pot } = G.spots[spot];
  if (!plant) return;
  Object.assign(plant.env, envFor(spot));
  plant.space = tentOn(LAYOUT.spots[spot].zone) ? tentSpace(spot, pot) : null;
}
