// The people of the city and their lives: made once, when houses, park and hall stand.
import { createActs } from './acts';
import { createBubbles } from './bubbles';
import { createCrew } from './crew';
import { createDecisions } from './decisions';
import { createFigures } from './figures';
import { createFlight } from './flee';
import { params } from './frame';
import { createParkVisits, parkWay } from './parkvisits';
import { createPedsUpdate } from './peds';
import { createPoses } from './poses';
import { createRespawn } from './respawn';
import { createService } from './service';
import type { Site } from './site';
import { createParkSmoke } from './smoke';
import { createStreetLife } from './streetlife';
import type { PedRecord } from './types';
import { createVisits } from './visit';
import { createVisitEnds } from './visitends';
import { createWalkways } from './walkways';

const CROWD = 26;

export type People = ReturnType<typeof createPeople>;

/** To be called when `site.HOUSE_DOORS` is complete; the streets stay empty until `populate`. */
export function createPeople(site: Site) {
  const ways = createWalkways(site);
  const bubbles = createBubbles(site);
  const { bubble } = bubbles;
  const acts = createActs(site, { bubble, parkWay });
  const life = createStreetLife(site, acts, bubble);
  const poses = createPoses(site, life);
  const figures = createFigures(site, ways.navSpawn);
  const goPark = createParkVisits(site, ways);
  const ends = createVisitEnds({ site, ways, acts });
  const visits = createVisits({ site, ways, ends, bubble, goPark });
  const { pedRespawn, snowed } = createRespawn(site, ways);
  const pedTarget = createDecisions({ site, ways, acts, visits, bubble, goPark, pedRespawn });
  const smoke = createParkSmoke(site);

  /** Sends somebody who strolls to the shop's door, by way of where the stroll leads: routes begin there. */
  function goShop(p: PedRecord): boolean {
    const stroll = p.path;
    if (!ways.goShop(p)) return false;
    p.path = [...stroll, ...p.path];
    return true;
  }

  let updateCrew = (_dt: number) => {};

  return {
    ...createService(site, bubble, ends),
    updatePeds: createPedsUpdate({ site, acts, bubbles, life, poses, smoke, visits, pedTarget }),
    updateCrew: (dt: number) => updateCrew(dt),

    /** Brings everybody into the streets. To be called once, when `loadModels` is done. */
    populate(count = Number(params.get('peds') ?? CROWD)) {
      figures.setPedCount(count);
      updateCrew = createCrew(site, figures);
    },

    bubble,
    goPark,
    goShop,
    snowed,
    makeNPC: figures.makeNPC,
    everybody: figures.everybody,
    dismissCustomers: ends.dismissCustomers,
    pedRelease: ends.pedRelease,
    pedFlee: createFlight(ways, ends, acts),
  };
}
