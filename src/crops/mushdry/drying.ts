// How mushrooms dry on the dehydrator's trays. Moisture is a share of the mass, rates are per game hour.
import { clamp } from '../../core/rng';
import type { DehydratorState, DryerTray, FurnitureRecord } from '../../core/types';

export const TRAYS = 5;
/** Grams of fresh mushrooms on a tray. */
export const TRAY_CAP = 80;
/** Watts. */
export const DRY_W = 250;
/** Moisture of fresh mushrooms, that of crisp ones, and what drying tends to. */
export const M0 = 0.9;
export const M_DONE = 0.1;
export const M_EQ = 0.03;
/** The fan is at the bottom. */
const POS = [1.15, 1.06, 1, 0.93, 0.86];

/** Of a dehydrator, which gets it at first use. */
export function dryOf(f: FurnitureRecord): DehydratorState {
  // Damaged games lack the trays.
  if (!f.dry?.trays)
    f.dry = { on: false, temp: 45, timer: 0, left: 0, flip: false, ...f.dry, trays: Array(TRAYS).fill(null) };
  return f.dry;
}

export const kOf = (temp: number) => 0.286 * 1.06 ** (temp - 45);
export const loadF = (g0: number) => Math.sqrt(Math.min(1, 60 / Math.max(1, g0)));
export const gramsNow = ({ g0, m }: DryerTray) => (g0 * (1 - M0)) / (1 - m);
export const finalQ = ({ q, pot, mold }: DryerTray) => clamp(q * pot * (1 - 0.5 * mold), 0, 1);
/** For the jar. */
export const isCrisp = (t: DryerTray | null): t is DryerTray => Boolean(t && !t.ruined && t.m <= M_DONE);

/** From fresh to crisp on the middle tray. */
export const fullHours = (temp: number) => Math.log((M0 - M_EQ) / (M_DONE - M_EQ)) / kOf(temp);

/** Until the tray in place `i` is crisp. */
export function hoursLeft({ temp }: DehydratorState, { m, g0 }: DryerTray, i: number): number {
  if (m <= M_DONE) return 0;
  return Math.log((m - M_EQ) / (M_DONE - M_EQ)) / (kOf(temp) * POS[i] * loadF(g0));
}

/** Longest step; the timer may end one sooner. */
const STEP = 0.5;
const TINY = 1e-6;

/** Lets a dehydrator stand for so many hours, or run while its timer does. Returns the energy used, kWh. */
export function stepDryer(D: DehydratorState, hours: number): number {
  let kwh = 0;
  for (let h = hours; h > TINY; ) {
    const timed = D.on && D.timer > 0;
    const s = Math.min(h, STEP, timed ? D.left : STEP);
    if (D.on) kwh += (DRY_W / 1000) * s;
    for (let i = 0; i < TRAYS; i++) {
      const tray = D.trays[i];
      if (tray) stepTray(D, tray, i, s);
    }
    if (timed) {
      D.left -= s;
      if (D.left <= TINY) {
        D.on = false;
        D.left = 0;
      }
    }
    h -= s;
    if (s <= 0) break;
  }
  return kwh;
}

function stepTray({ on, temp }: DehydratorState, t: DryerTray, i: number, s: number) {
  if (t.ruined) return;
  const k = on ? kOf(temp) * POS[i] * loadF(t.g0) : 0.02;
  t.m = M_EQ + (t.m - M_EQ) * Math.exp(-k * s);
  if (on && temp > 50) t.pot *= Math.exp(-0.004 * (temp - 50) ** 1.3 * (t.m > 0.15 ? 1 : 0.5) * s);
  if (t.m > 0.4) {
    if (!on) t.mold += 0.02 * s;
    else if (temp < 38) t.mold += s * 0.03 * (38 - temp) ** 1.2;
  }
  if (t.mold >= 1) t.ruined = true;
}
