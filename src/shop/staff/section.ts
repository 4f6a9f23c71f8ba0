// The staff's part of the saved game, made on first use.
import type { StaffConfig, WorkerRecord } from '../../core/sections';
import type { GameState } from '../../core/types';

export function configOf(g: GameState): StaffConfig {
  g.staffCfg ??= { feed: true, fresh: false };
  return g.staffCfg;
}

export function staffOf(g: GameState): WorkerRecord[] {
  g.staff ??= [];
  return g.staff;
}
