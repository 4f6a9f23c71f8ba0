import { stepAll } from '../../src/core/clock';
import { newPlant } from '../../src/core/planting';
import { newState, setG } from '../../src/core/state';
import { STRAINS } from '../../src/core/strains';
import type { Figure } from '../bench';

const PLANTS = 12;
const STEPS = 300;

/** A month that a garden of grown plants has been closed for. */
export default async function simulation(): Promise<Figure[]> {
  const g = newState(true);
  setG(g);
  for (const [i, spot] of g.spots.entries()) {
    if (i >= PLANTS) break;
    spot.pot = 'fabric';
    spot.soil = 'uni';
    newPlant(i, structuredClone(STRAINS[i]), 'F').germ = 1;
  }
  for (const zone of g.zones) zone.gad.drip = true;
  for (let i = 0; i < 500; i++) stepAll(0.1);
  // Processor time: what else the machine does counts for nothing.
  const start = process.cpuUsage();
  for (let i = 0; i < STEPS; i++) stepAll(0.1);
  const ms = process.cpuUsage(start).user / 1000;
  return [{ what: `${STEPS} steps with ${PLANTS} grown plants`, value: ms, unit: 'ms', limit: 300 }];
}
