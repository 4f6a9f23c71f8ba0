// A plant's step runs for up to twelve plants, up to six times a frame, and hundreds of times in a row while the
// player sleeps.
import { CATALOG } from '../../src/core/genetics';
import { Plant } from '../../src/core/plant';
import type { Figure } from '../bench';

const UNDER_A_LAMP = { ppfd: 700, temp: 25, rh: 60, ec: 1.6, lampH: 1.6, lampDX: 0.3, lampDZ: 0.3 };
/** Day from which nights are long, and day by which all founders are in full flower. */
const SWITCH = 45;
const GROWN = 90;
const PLANTS_EACH = 3;
const BATCHES = 20;
const STEPS = 20;

export default async function (): Promise<Figure[]> {
  const means: number[] = [];
  for (const seed of CATALOG) {
    for (let i = 0; i < PLANTS_EACH; i++) means.push(measure(grown(new Plant(seed))));
  }
  const mean = means.reduce((a, b) => a + b) / means.length;
  return [{ what: 'one 0.1-day step of one grown plant', value: mean, unit: 'ms', limit: 0.06 }];
}

function grown(plant: Plant): Plant {
  Object.assign(plant.env, UNDER_A_LAMP);
  while (plant.day < GROWN) {
    plant.env.photo = plant.day < SWITCH ? 18 : 12;
    plant.step(0.1);
  }
  return plant;
}

/** ms a step, in the quickest batch: the others were held up by whatever else the machine does. */
function measure(plant: Plant): number {
  let best = Number.POSITIVE_INFINITY;
  for (let batch = 0; batch < BATCHES; batch++) {
    const start = performance.now();
    for (let i = 0; i < STEPS; i++) plant.step(0.1);
    best = Math.min(best, (performance.now() - start) / STEPS);
  }
  return best;
}
