// Fans: passers-by who were won in the street. Some time later they walk to the shop and enter as better customers.
import type { Random } from '../../core/rng';
import type { GameState } from '../../core/types';
import type { StreetContext } from '../street';
import { inTalk, type Passerby, statsOf } from './state';

export type Fans = ReturnType<typeof createFans>;

export function createFans({ D, sales }: Pick<StreetContext, 'D' | 'sales'>, random: Random) {
  /** Walks to the shop's door while it is open; there the city lets them in. Nobody breaks off a flight for that. */
  function visit(p: Passerby, dt: number) {
    if (!p.fan || p.phase !== 'walk' || p.cust || p.hurt || inTalk(p)) return;
    p.fanT = (p.fanT ?? 0) - dt;
    if (p.fanT > 0 || p.stop > 0) return;
    p.fanT = 15 + 30 * random();
    if (sales && sales.enterChance() > 0) D.goShop(p);
  }

  function enter(p: Passerby) {
    const { fan, cust } = p;
    if (!fan || !cust || cust.fan) return;
    cust.fan = true;
    cust.fav = fan.s ?? cust.fav;
    cust.budget = Math.round(1.3 * cust.budget);
    cust.frac = Math.min(1, cust.frac + 0.2);
    p.fan = null;
  }

  return {
    /** Whoever is a fan already stays the one they are. */
    win(g: GameState, p: Passerby) {
      if (p.fan) return;
      p.fan = { s: p.tk?.strain };
      p.fanT = 20 + 60 * random();
      statsOf(g).fans++;
    },

    tick(p: Passerby, dt: number) {
      visit(p, dt);
      enter(p);
    },
  };
}
