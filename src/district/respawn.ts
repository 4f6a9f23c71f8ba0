// People who had vanished come back, through any portal that is open.
import { R } from './frame';
import { groundL } from './ground';
import { pick } from './personalities';
import type { Site } from './site';
import { boardingZ, isBoarding } from './tramrides';
import type { PedRecord } from './types';
import { ground } from './visitplaces';
import type { Walkways } from './walkways';

export const createRespawn = (site: Site, { PORTALS, NAV }: Walkways) =>
  function pedRespawn(p: PedRecord) {
    const open = PORTALS.filter(({ tram }) => !tram || isBoarding(site, tram));
    const tramHere = open.find(({ tram }) => tram);
    // Several get off at once.
    if (tramHere && R() < 0.5) open.push(tramHere, tramHere, tramHere);
    const portal = pick(open);
    const { x, z } = NAV.n[portal.at];
    const { position } = p.o;
    const { tram, path = [] } = portal;
    if (tram) {
      position.set(tram.x + 8 * (R() - 0.5), 0, boardingZ(tram));
      p.path = [ground(x + 2 * (R() - 0.5), z + 0.8 * (R() - 0.5))];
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
  };
