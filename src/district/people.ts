// The people of the city and their lives: made once, when houses, park and hall stand.
import { createFigures } from './figures';
import { createPoses } from './figures/poses';
import { params } from './frame';
import { createActs } from './people/acts';
import { createBubbles } from './people/bubbles';
import { createCrew } from './people/crew';
import { createDecisions } from './people/decisions';
import { createFlight } from './people/flee';
import { createParkVisits, parkWay } from './people/parkvisits';
import { createPedsUpdate } from './people/peds';
import { createRespawn } from './people/respawn';
import { createService } from './people/service';
import { createParkSmoke } from './people/smoke';
import { createStreetLife } from './people/streetlife';
import { createVisits } from './people/visit';
import { createVisitEnds } from './people/visitends';
import type { Site } from './site';
import type { PedRecord } from './types';
import { createSolid } from './ways/solid';
import { createWalkways } from './ways/walkways';

const CROWD = 26;

export type People = ReturnType<typeof createPeople>;

/** To be called when `site.HOUSE_DOORS` is complete; the streets stay empty until `populate`. */
export function createPeople(site: Site) {
  const ways = createWalkways(site);
  const bubbles = createBubbles(site);
  const { bubble } = bubbles;
  const acts = createActs(site, { bubble, parkWay });
  const solid = createSolid(site);
  const life = createStreetLife({ site, acts, bubble, solid });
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
    updatePeds: createPedsUpdate({ site, acts, bubbles, life, poses, smoke, solid, visits, pedTarget }),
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
