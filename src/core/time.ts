/**
 * Two clocks: `day` grows the plants, `clk` is the shop's calendar, by which bills, deliveries, seasons and the
 * hour of the day go. In a garden they are one; in a career 40 plant days pass in one calendar day.
 */

import { G } from './state';
import { START_CASH } from './state/blank';
import type { GameState } from './types';

/** Career. */
export const KAR = {
  /** Real seconds per calendar day and per plant day at speed 1. */
  calSec: 1440,
  plantSec: 36,
  /**
   * The shop's day, in hours: the player wakes, the first customers may come, the player is to open, the day's customers
   * have come and the player may sleep.
   */
  wake: 8,
  first: 8.5,
  open: 10,
  close: 22,
  /** When employees are at work, in a garden, too. */
  shift: { from: 9.5, to: 22.5 },
  /** A calendar day's rent; taken for 7 days at a time. */
  rentDay: 180,
  startCash: START_CASH.kariera,
  /** Wholesale: price factor, and grams accepted in a calendar day. */
  wholeMult: 0.5,
  wholeCap: 80,
  /** The laptop's loan, its fee as a share, and its term in calendar days. */
  loan: 5000,
  loanFee: 0.1,
  loanDays: 14,
} as const;

/** The highest speed of a career. */
export const KAR_MAX = 3;

/** Speeds of a garden: game seconds per real second. The state's `speed` is an index into it. */
export const SPEEDS = [
  { rate: 0, label: '❚❚' },
  { rate: 1, label: '1×' },
  { rate: 60, label: '60×' },
  { rate: 3600, label: '1 h/s' },
  { rate: 86_400, label: '1 d/s' },
  { rate: 259_200, label: '3 d/s' },
] as const;

/** zł. */
export const PRICE_KWH = 0.9;

/** Plant days in a calendar day: power is used by the one and paid by the other. */
export const plantDays = ({ mode }: Pick<GameState, 'mode'>) =>
  mode === 'kariera' ? KAR.calSec / KAR.plantSec : 1;

/** What a calendar day of power costs at the present settings, in zł. */
export const powerADay = ({ mode, kwhDay = 0 }: Pick<GameState, 'mode' | 'kwhDay'>) =>
  kwhDay * plantDays({ mode }) * PRICE_KWH;

/** The hour at which the grow lamps switch on. */
export const LIGHT_START = 6;

export function isKar(): boolean {
  return G?.mode === 'kariera';
}

/** The calendar, in days. */
export function cal(): number {
  return isKar() ? G.clk : G.day;
}

/** The hour of the calendar day, 0 to 24. */
export function hourNow(): number {
  const day = cal();
  return (day - Math.floor(day)) * 24;
}

/** An hour as texts name it: "9:30". Rounded to minutes before they are split, so that 6:59.7 reads 7:00. */
export function clockTime(hour: number): string {
  const minutes = Math.round(hour * 60);
  return `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;
}

/** A calendar day as the player counts it, from 1; the long form also tells how far away it is. */
export function dayLabel(d: number, short = false): string {
  const n = Math.floor(d) + 1;
  if (short) return `dzień ${n}`;
  const away = Math.floor(d) - Math.floor(cal());
  // A due hour such as 10/24 may lie a hair below its whole number.
  const hour = String(Math.floor((d - Math.floor(d)) * 24 + 1e-6)).padStart(2, '0');
  if (away === 0) return `dnia ${n} (dziś, ok. ${hour}:00)`;
  if (away === 1) return `dnia ${n} (jutro, ok. ${hour}:00)`;
  return away > 1 ? `dnia ${n} (za ${away} dni)` : `dnia ${n} (${-away} d temu)`;
}
