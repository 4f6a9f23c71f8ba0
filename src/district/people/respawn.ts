// People who had vanished come back, through any portal that is open.
import { R } from '../frame';
import { groundL } from '../ground';
import type { Site } from '../site';
import { roadFree } from '../traffic/rightofway';
import { LANES } from '../traffic/zebras';
import { doorAt, isBoarding } from '../tram/rides';
import type { PedRecord } from '../types';
import type { Walkways } from '../ways/walkways';
import { facePt } from './acts';
import { pick } from './personalities';
import { ground } from './visitplaces';

/** Seconds until they look out of the window again. */
const INDOORS = 20;
/** Cover that no snowfall leaves in one frame: another game or season has begun. */
const SUDDEN = 0.3;

export function createRespawn(site: Site, { PORTALS, NAV, pedHide }: Walkways) {
  const { peds } = site;
  /** Below 0 until the season is known. */
  let snow = -1;

  function pedRespawn(p: PedRecord) {
    if (snow > 0 && p.who?.shorts) {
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
    // Whoever vanished here looks the other way.
    facePt(p, p.path[0].x, p.path[0].z);
    p.o.rotation.y = p.face ?? 0;
    p.node = portal.at;
    p.prev = -1;
    p.o.visible = true;
    p.phase = 'arrive';
  }

  return {
    pedRespawn,
    /** To be told how much of it lies, 0 to 1. */
    snowed(cover: number) {
      const sudden = cover > 0 && cover - snow > SUDDEN;
      snow = cover;
      if (!sudden) return;
      // Snow that falls finds them on their way home; snow that lies finds them there.
      for (const p of peds) if (p.who?.shorts && p.phase === 'walk' && !p.hurt) pedHide(p);
    },
  };
}
