// Males shed pollen; stress turns females into hermaphrodites, which pollinate themselves.
import type { Genotype } from './genetics';
import { LAYOUT } from './layout';
import { esc, toast } from './ledger';
import type { Plant } from './plant';
import { RNG } from './rng';
import { G } from './state';

/** Chance a day that pollen reaches a flower: in the same place, and in another. */
const POLLEN = { near: 0.35, far: 0.015 };

/** The age from which the sex shows on inspection. */
export const preDay = (plant: Plant): number => (plant.auto ? 20 : 28);

export function pollinate(plant: Plant, g: Genotype, name: string, fem: boolean, self: boolean): void {
  plant.pollinated = true;
  plant.pollenG = structuredClone(g);
  plant.pollenName = name;
  plant.pollFem = fem;
  plant.pollDay = plant.fDay;
  plant.selfPoll = self;
}

export function sexStep(spot: number, plant: Plant, dt: number): void {
  if (plant.dud || plant.day < plant.germ) return;
  if (plant.sex === 'M') {
    if (plant.fDay >= 14) shed(spot, plant, dt);
    return;
  }
  if (!plant.herm && plant.fDay >= 7) turn(plant, dt);
  const plucked = plant.nanaCut !== undefined && G.day < plant.nanaCut;
  if (plant.herm && plant.fDay >= 10 && !plant.pollinated && !plucked && RNG() < dt * 0.06)
    pollinate(plant, plant.g, plant.name, true, true);
}

function shed(spot: number, male: Plant, dt: number): void {
  const { zone, label } = LAYOUT.spots[spot];
  if (!male.pollenOut) {
    male.pollenOut = true;
    if (male.sexKnown)
      toast(`⚠️ ${label}: samiec ${esc(male.name)} sypie pyłek! Zbierz go albo usuń roślinę.`, false);
  }
  G.spots.forEach(({ plant }, i) => {
    if (!plant || plant === male || plant.sex === 'M' || plant.pollinated) return;
    if (plant.fDay < 0 || plant.R > 0.75) return;
    const c = LAYOUT.spots[i].zone === zone ? POLLEN.near : POLLEN.far;
    if (RNG() < 1 - (1 - c) ** dt) pollinate(plant, male.g, male.name, false, false);
  });
}

/** Stress adds up, and with it the chance that a female grows stamens. */
function turn(plant: Plant, dt: number): void {
  const { env } = plant;
  const stress =
    (env.temp > 31 ? 0.6 : 0) +
    ((plant.pestDmg ?? 0) > 0.4 ? 0.3 : 0) +
    (plant.branches.some((b) => b.broken) ? 0.2 : 0) +
    (plant.R > 1.15 ? 0.5 : 0) +
    (plant.pause > 1 ? 0.2 : 0) +
    ((env.lock ?? 0) > 0.4 ? 0.2 : 0);
  plant.hermS += dt * stress;
  if (stress > 0 && RNG() < dt * 0.004 * plant.hermS * (plant.hermG ?? 1)) plant.herm = true;
}
