// A game in play for tests, and plants in its pots.
import type { Plant } from './plant';
import { attachHandlers } from './save';
import { G, setG } from './state';
import { newState } from './state/newgame';
import type { GameMode, GameState, SpotRecord } from './types';

export function begin(mode: GameMode = 'ogrod'): GameState {
  setG(newState(false, mode));
  return G;
}

/** Stands a plant in a plain pot with plain soil. */
export function put<P extends Plant>(spot: number, plant: P, more: Partial<SpotRecord> = {}): P {
  Object.assign(G.spots[spot], { pot: 'plastic', soil: 'uni', issues: [], plant }, more);
  attachHandlers();
  return plant;
}

/** What the account book says has come in, less what has gone out; in grosze. */
export function booked(): number {
  return G.fin.ledger.reduce((sum, { t, a }) => sum + Math.round(a * 100) * (t === 'in' ? 1 : -1), 0);
}
