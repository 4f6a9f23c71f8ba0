// How the shop feels.
import { clamp } from '../../core/rng';
import type { GameState } from '../../core/types';
import { FURNITURE } from '../../room/furniture';
import type { Hall } from '../places';

const DECOS = 4;
const MOST_VIBE = 0.3;

/** 0 to 1. `dirt` is what the rubbish takes away. */
export function atmosphere(g: GameState, hall: Hall, dirt: number): number {
  const furniture = g.furn.filter(({ packed, pocket }) => !packed && !pocket);
  const cosy = furniture.filter(({ type }) => FURNITURE[type]?.cosy).length;
  const vibe = furniture.reduce((sum, { type }) => sum + (FURNITURE[type]?.vibe ?? 0), 0);
  return clamp(
    0.35 +
      0.075 * ((hall.level ?? 1) - 1) +
      (hall.ladaVibe ?? 0) +
      0.04 * cosy +
      0.05 * Math.min(DECOS, g.decos.length) +
      Math.min(MOST_VIBE, vibe) +
      (g._kelner ? 0.08 : 0) -
      dirt,
    0,
    1,
  );
}
