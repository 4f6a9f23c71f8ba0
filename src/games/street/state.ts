// What the street dealing keeps: a talk on each passer-by, never saved, and counters in the game.
import type { StreetStats } from '../../core/sections';
import type { GameState } from '../../core/types';
import type { PedRecord } from '../../district/types';

/** The player's last talk with somebody. */
export interface TalkState {
  /** Greeted, tasting, would buy, did not like it, over. */
  st: 'hi' | 'smoke' | 'liked' | 'nope' | 'done';
  /** Seconds until the other one leaves; not counted while tasting. */
  t: number;
  /** Whole zł for this talk. */
  bud: number;
  /** Seconds of smoking that are left. */
  sm: number;
  // From the tasting on
  /** Quality tasted; a joint may come out above 1. */
  q?: number;
  /** Liked or loved. */
  lv?: 1 | 2;
  /** Of the goods; not markup. */
  name?: string;
  strain?: number;
}

/** The street's own fields of a pedestrian. */
export interface Passerby extends PedRecord {
  tk?: TalkState;
  /** Milliseconds of the page's clock: when they last refused or finished a talk. */
  met?: number;
  /** A fan, with the strain that was tasted; until the next visit to the shop. */
  fan?: { s?: number } | null;
  /** Seconds until a fan next thinks of the shop. */
  fanT?: number;
}

export const inTalk = ({ tk }: Passerby): boolean => tk !== undefined && tk.st !== 'done';

export const statsOf = (g: GameState): StreetStats =>
  (g.street ??= { talks: 0, samples: 0, gifts: 0, g: 0, zl: 0, fans: 0 });
