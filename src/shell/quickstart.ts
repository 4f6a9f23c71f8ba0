// A garden whose plants already grow: twelve of them, in all ages and moods.
import { turn } from '../core/clock';
import { applyEnv, autoLampY, zoneOf } from '../core/env';
import { Plant } from '../core/plant';
import { flags, G, nextId } from '../core/state';
import { STRAINS } from '../core/strains';
import type { JarRecord } from '../core/types';
import { onWater } from '../core/watering';
import { parts } from './parts';
import { hideProgress, showProgress } from './progress';
import { syncSpotVisual } from './spots';

/** Pot place, id of the strain, days grown. */
const PLAN: [spot: number, strain: number, days: number][] = [
  [0, 2, 25],
  [1, 1, 30],
  [2, 12, 20],
  [3, 13, 28],
  [4, 4, 55],
  [5, 14, 40],
  [6, 41, 50],
  [7, 45, 30],
  [8, 1, 70],
  [9, 3, 85],
  [10, 21, 36],
  [11, 15, 75],
];

const JARS: Omit<JarRecord, 'id'>[] = [
  { name: 'Ochra Kush', strain: 1, g: 46, thc: 21.4, q: 0.8, cure0: -12, cureQ: 0.5 },
  { name: 'Mazurska Mgła', strain: 13, g: 18, thc: 17.2, q: 0.72, cure0: -18, cureQ: 0.75, col: '#6b5a86' },
].map((jar) => ({ ...jar, terp: 0.9, rh: 60, mold: 0, cbn: 0.1 }));

const STEPS_A_DAY = 10;
const FLOWERING_LIGHT = 12;
const GROWING_LIGHT = 18;
/** Days. */
const TOPPED = 22;
const BENT = 28;
const TO_FLOWER = 30;

/** Grows one plant on its own, the way a careful grower would. */
function grow(i: number, days: number) {
  const plant = G.spots[i].plant;
  const zone = zoneOf(i);
  if (!plant) return;
  const { photo } = zone;
  const waits = photo <= FLOWERING_LIGHT && !plant.auto;
  if (waits) zone.photo = GROWING_LIGHT;
  for (let step = 0; step < days * STEPS_A_DAY; step++) {
    if (step % STEPS_A_DAY === 0) {
      if (waits && step === TO_FLOWER * STEPS_A_DAY) zone.photo = FLOWERING_LIGHT;
      zone.lampY = autoLampY(zone.id);
      applyEnv(i);
    }
    if (step === TOPPED * STEPS_A_DAY) plant.topping();
    if (step === BENT * STEPS_A_DAY) plant.lst();
    plant.step(1 / STEPS_A_DAY);
  }
  zone.photo = photo;
}

/**
 * Plants the garden, one plant after the other with frames in between. Stops when another game has taken this one's
 * place; the nutrients that it lends itself are put back whatever happens.
 */
export async function seedDemo() {
  const state = G;
  const plan = PLAN.filter(([spot]) => state.spots[spot]);
  const { nut } = state.inv;
  const stock = { ...nut };
  for (const k of Object.keys(nut)) nut[k] = 1e9;
  try {
    showProgress('Sadzenie przykładowych roślin…');
    for (const [n, [i, strain, days]] of plan.entries()) {
      if (G !== state) return;
      const seed = STRAINS.find((s) => s.id === strain);
      if (!seed) continue;
      const spot = state.spots[i];
      spot.pot = n % 3 === 0 ? 'plastic' : 'fabric';
      spot.soil = n % 4 === 0 ? 'super' : 'uni';
      spot.plant = new Plant(structuredClone(seed));
      spot.plant.onWater = (plant, gained) => onWater(i, plant, gained);
      syncSpotVisual(i);
      grow(i, days);
      showProgress('Sadzenie przykładowych roślin…', `${n + 1}/${plan.length}`);
      await turn();
    }
  } finally {
    Object.assign(nut, stock);
    hideProgress();
  }
  if (G !== state) return;
  for (const jar of JARS) state.inv.jars.push({ id: nextId(), ...jar });
  state.inv.items.jarEmpty = 10;
  flags.shelvesDirty = true;
  parts.stuff.sync();
}
