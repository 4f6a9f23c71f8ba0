// What time does to the dehydrators and to everything in the fridge.
import { plantDays } from '../../core/time';
import type { DehydratorState, GameState } from '../../core/types';
import { dryOf, M_DONE, stepDryer, TRAYS } from './drying';
import { freshOf, freshStep, type Say } from './fresh';
import { FRIDGE_SECTIONS, fridgeOn, stands } from './fridge';

/** A standing fridge, kWh a plant day. */
export const FRIDGE_KWH_DAY = 0.4;

export interface DryClockContext {
  toast: Say;
  esc: (value: unknown) => string;
  /** zł. */
  priceKwh?: number;
}

/** Follows the plant clock of the game in play. A game that comes into play starts at its own day. */
export function createDryClock({ toast, esc, priceKwh = 0.9 }: DryClockContext) {
  let game: GameState | undefined;
  let day = 0;

  return function sim(g: GameState) {
    freshOf(g);
    g.mushDry ??= [];
    if (g !== game) {
      game = g;
      day = g.day;
      return;
    }
    const dd = g.day - day;
    if (dd >= 0 && dd <= 0.0005) return;
    day = g.day;
    if (dd < 0) return;
    // These are days of the calendar: the player is told how many are left, and the courier goes by them, too.
    freshStep(g, dd / plantDays(g), toast, esc);
    const cold = fridgeOn(g);
    for (const section of FRIDGE_SECTIONS) if (section.id !== 'mush') section.step?.(g, dd, cold);
    let kwh = 0;
    for (const f of g.furn) {
      if (stands(f, 'fridge')) kwh += FRIDGE_KWH_DAY * dd;
      if (stands(f, 'mushdry')) kwh += run(dryOf(f), dd);
    }
    if (!(kwh > 0) || !g.fin) return;
    g.fin.powerAcc += kwh * priceKwh;
    g.fin.kwhAcc += kwh;
  };

  /** Lets a dehydrator stand for a while and tells what has become of its trays. Returns the energy used, kWh. */
  function run(D: DehydratorState, dd: number): number {
    const wasOn = D.on;
    const wet = D.trays.map((t) => t !== null && !t.ruined && t.m > M_DONE);
    const moldy = D.trays.map((t) => t !== null && t.mold > 0.5);
    const kwh = stepDryer(D, dd * 24);
    if (wasOn && !D.on) toast('🍄 Suszarka do grzybów: minutnik skończył, suszarka się wyłączyła.');
    for (let i = 0; i < TRAYS; i++) {
      const t = D.trays[i];
      if (!t) continue;
      if (!moldy[i] && t.mold > 0.5 && !t.ruined)
        toast(
          `🦠 Suszarka, tacka ${i + 1}: na grzybach pojawia się biały nalot. Za niska temperatura!`,
          false,
        );
      if (!t.ruined || t.told) continue;
      t.told = true;
      toast(`🦠 Suszarka, tacka ${i + 1}: grzyby ${esc(t.name)} spleśniały. Wyrzuć je z tacki.`, false);
    }
    const dry = D.trays.every((t, i) => !wet[i] || (t !== null && t.m <= M_DONE));
    if (wet.includes(true) && dry)
      toast('🍄 Grzyby w suszarce są chrupkie: zdejmij je do słoików (F przy suszarce).');
    return kwh;
  }
}
