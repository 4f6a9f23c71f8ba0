// What somebody does next when they stand with nothing left to do.
import { R } from '../frame';
import type { Site } from '../site';
import { roadFree } from '../traffic/rightofway';
import { LANES } from '../traffic/zebras';
import { doorAt, isBoarding } from '../tram/rides';
import type { PedRecord } from '../types';
import type { Walkways } from '../ways/walkways';
import type { createActs } from './acts';
import type { Bubble } from './bubbles';
import type { GoPark } from './parkvisits';
import { PARK_HIGH, PARK_LINES, pick } from './personalities';
import type { PedPhase } from './phases';
import type { createVisits } from './visit';

/** Seconds until somebody no longer waits for the tram. */
const TRAM_PATIENCE = 90;
/** So many customers the shop must lack before people are sent there, and so many are on their way at most. */
const LACKS = 3;
const SENT = 8;
/** Metres from the kerb before the tram's door within which somebody gets on. */
const AT_DOOR = 0.9;

interface DecisionsContext {
  site: Site;
  ways: Walkways;
  acts: ReturnType<typeof createActs>;
  visits: ReturnType<typeof createVisits>;
  bubble: Bubble;
  goPark: GoPark;
  pedRespawn(p: PedRecord): void;
}

export function createDecisions(parts: DecisionsContext) {
  const { site, ways, acts, visits, bubble, goPark, pedRespawn } = parts;
  const { ctx } = site;

  const next: Record<PedPhase, (p: PedRecord) => void> = {
    ...visits.next,

    leave(p) {
      p.hadEnough = true;
      visits.next.leave(p);
    },

    walk(p) {
      // Whoever was kept from the shop's door is no longer on the way there.
      p.toShop = false;
      const { hadEnough } = p;
      p.hadEnough = false;
      if (!hadEnough && isShopQuiet() && ways.goShop(p)) return;
      if (p.anim && R() < 0.06 && goPark(p)) return;
      if (R() < 0.3) ways.goPortal(p, pick(ways.PORTALS));
      else ways.navWander(p);
    },

    exit(p) {
      const stop = p.portal?.tram;
      if (!stop || p.boarded) {
        p.boarded = false;
        ways.pedHide(p);
        return;
      }
      if (isBoarding(site, stop)) {
        const { kerb, inside } = doorAt(stop);
        if (p.o.position.distanceTo(kerb) > AT_DOOR) {
          p.path = [kerb];
          return;
        }
        if (roadFree(site, LANES[stop.k])) {
          p.boarded = true;
          p.tw = 0;
          p.over = inside.over;
          p.path = [inside];
          return;
        }
      }
      p.wait = 1;
      p.tw = (p.tw ?? 0) + 1;
      if (p.tw > TRAM_PATIENCE) {
        p.tw = 0;
        p.wait = 0;
        strollOn(p);
      }
    },

    hidden: pedRespawn,

    arrive(p) {
      p.phase = 'walk';
      if (isShopQuiet() && ways.goShop(p)) return;
      if (ctx.sales && R() < 2 * ctx.sales.enterChance() && ways.goShop(p)) return;
      next.walk(p);
    },

    park(p) {
      p.phase = 'psit';
      p.wait = 25 + 55 * R();
      p.face = p.seatAt?.ry;
      if (R() < 0.55) bubble(p, pick(p.smoke ? PARK_HIGH : PARK_LINES), 4);
    },

    psit: acts.parkLeave,

    pleave(p) {
      p.node = ways.NAV_PARK;
      p.prev = -1;
      strollOn(p);
    },
  };

  /** A large hall would not fill with those who happen to pass its door. */
  function isShopQuiet(): boolean {
    const missing = ctx.sales?.missing() ?? 0;
    if (missing < LACKS) return false;
    let sent = 0;
    for (const { toShop } of site.peds) if (toShop) sent++;
    return sent < SENT && missing - sent >= LACKS;
  }

  function strollOn(p: PedRecord) {
    p.phase = 'walk';
    ways.navWander(p);
  }

  return (p: PedRecord) => next[p.phase](p);
}
