// People who had vanished come back, through any portal that is open.
import { R } from '../frame';
import { groundL } from '../ground';
import type { Site } from '../site';
import { roadFree } from '../traffic/rightofway';
import { LANES } from '../traffic/zebras';
import { doorAt, isBoarding } from '../tram/rides';
import type { PedRecord } from '../types';
import type { Walkways } from '../ways/walkways';
import { pick } from './personalities';
import { ground } from './visitplaces';

/** Those in shorts, by the names of their models. */
const IN_SHORTS = new Set(['p_w_adventurer', 'p_m_beach', 'p_m_casual_2', 'tourist']);
/** Seconds until they look out of the window again. */
const INDOORS = 20;

export function createRespawn(site: Site, { PORTALS, NAV }: Walkways) {
  const { peds, MODELS } = site;
  let snow = 0;

  /** Pedestrian number i has the looks of model i, from the first again after the last. */
  const inShorts = (p: PedRecord) => IN_SHORTS.has(MODELS[peds.indexOf(p) % MODELS.length]?.root.name);

  function pedRespawn(p: PedRecord) {
    if (snow > 0 && inShorts(p)) {
      p.wait = INDOORS;
      return;
    }
    const open = PORTALS.filter(
      ({ tram }) => !tram || (isBoarding(site, tram) && roadFree(site, LANES[tram.k])),
    );
    const tramHere = open.find(({ tram }) => tram);
    // Several get off at once.
    if (tramHere && R() < 0.5) open.push(tramHere, tramHere, tramHere);
    const portal = pick(open);
    const { x, z } = NAV.n[portal.at];
    const { position } = p.o;
    const { tram, path = [] } = portal;
    if (tram) {
      const { kerb, inside } = doorAt(tram);
      position.copy(inside);
      p.over = kerb.over = inside.over;
      p.path = [kerb, ground(x + 2 * (R() - 0.5), z + 0.8 * (R() - 0.5))];
    } else {
      const way = path.map((point) => point.clone()).reverse();
      position.copy(way.shift() ?? ground(x, z));
      p.path = [...way, ground(x, z)];
    }
    position.y = groundL(position.x, position.z);
    p.node = portal.at;
    p.prev = -1;
    p.o.visible = true;
    p.phase = 'arrive';
  }

  return {
    pedRespawn,
    /** To be told how much of it lies, 0 to 1. */
    snowed(cover: number) {
      snow = cover;
    },
  };
}
