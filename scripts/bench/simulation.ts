// What it takes to replay the month that a garden of grown plants has been closed for.
import { stepAll } from '../../src/core/clock';
import { begin, put } from '../../src/core/garden.fixture';
import { grow, sow } from '../../src/core/plant.fixture';
import { attachHandlers, fromText, toText } from '../../src/core/save';
import { setG } from '../../src/core/state';
import type { Figure } from '../bench';

const PLANTS = 12;
const STEPS = 300;
const MONTHS = 8;

export default async function simulation(): Promise<Figure[]> {
  const garden = begin();
  for (const zone of garden.zones) Object.assign(zone, { photo: 12, gad: { tent: true, drip: true } });
  for (let spot = 0; spot < PLANTS; spot++) put(spot, grown(1 + (spot % 4)));
  const text = toText(garden);

  // Processor time of the quickest month: what else the machine does, and the compiler, count for nothing.
  let best = Number.POSITIVE_INFINITY;
  for (let month = 0; month < MONTHS; month++) {
    setG(fromText(text));
    attachHandlers();
    const start = process.cpuUsage();
    for (let i = 0; i < STEPS; i++) stepAll(0.1);
    best = Math.min(best, process.cpuUsage(start).user / 1000);
  }
  return [{ what: `${STEPS} steps with ${PLANTS} grown plants`, value: best, unit: 'ms', limit: 300 }];
}

/** Large, and in full flower. */
function grown(strain: number) {
  const plant = grow(sow(strain), 50);
  plant.topping();
  return grow(plant, 35, { photo: 12 });
}
