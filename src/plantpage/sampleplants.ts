// What stands in the pots when the page opens: three plants in different phases, and an empty pot.
import { CATALOG } from '../core/genetics';
import { type Events, Plant, sim } from './plant';

const [ochra, haze, zorza] = CATALOG;

/** A row per pot: the seed, its age in days, the environment from sowing on, and what is done on the way. */
const SAMPLES: [seed: typeof ochra, days: number, env: Partial<Plant['env']>, events: Events][] = [
  [
    ochra,
    72,
    { ppfd: 650 },
    {
      '20.0': (p) => p.topping(),
      '24.0': (p) => p.lst(),
      '30.0': (p) => Object.assign(p.env, { photo: 12, ppfd: 850, ec: 1.6 }),
    },
  ],
  [haze, 38, {}, {}],
  [
    zorza,
    94,
    { ppfd: 600 },
    {
      '22.0': (p) => p.topping(),
      '28.0': (p) => p.lst(),
      '32.0': (p) => Object.assign(p.env, { photo: 12, ppfd: 900, ec: 1.7 }),
      '60.0': (p) => p.defoliate(),
      // Cold turns it purple, and little feed clears it before the harvest.
      '78.0': (p) => Object.assign(p.env, { temp: 18.5 }),
      '88.0': (p) => Object.assign(p.env, { ec: 0.6 }),
    },
  ],
];

export function samplePlants(): Plant[] {
  return SAMPLES.map(([seed, days, env, events]) => {
    const plant = new Plant(seed);
    Object.assign(plant.env, env);
    sim(plant, days, events);
    return plant;
  });
}
