/**
 * The game year: 12 days, one calendar day is one month, and day 1 of a game is 1 March. A month `m` is fractional,
 * 0 to 12, with 0 = 1 January.
 */

import { clamp, hashF, sstep } from './rng';

export type SeasonKey = 'wiosna' | 'lato' | 'jesien' | 'zima';

/** Hours. */
export interface SunTimes {
  rise: number;
  set: number;
  len: number;
}

export interface SeasonInfo {
  m: number;
  /** Its whole number, and name. */
  month: number;
  monthName: string;
  key: SeasonKey;
  name: string;
  emo: string;
  /** Each 0 to 1: snow on the ground, leaves on the trees, their autumn colour, leaves on the ground. */
  snow: number;
  leaves: number;
  autumn: number;
  litter: number;
  /** Outdoors, °C. */
  temp: number;
  sun: SunTimes;
  /** Falling snow, 0 to 1. */
  falling: number;
}

export const YEAR_DAYS = 12;

export const MONTHS = [
  'styczeń',
  'luty',
  'marzec',
  'kwiecień',
  'maj',
  'czerwiec',
  'lipiec',
  'sierpień',
  'wrzesień',
  'październik',
  'listopad',
  'grudzień',
] as const;

export const SEASONS: Readonly<Record<SeasonKey, { name: string; emoji: string }>> = {
  wiosna: { name: 'Wiosna', emoji: '🌱' },
  lato: { name: 'Lato', emoji: '☀️' },
  jesien: { name: 'Jesień', emoji: '🍂' },
  zima: { name: 'Zima', emoji: '❄️' },
};

/** The month that a locked season stands still at. */
export const LOCKS: Readonly<Record<string, number>> = { wiosna: 4.45, lato: 6.5, jesien: 10.15, zima: 0.55 };

/** Multipliers of the grass colour: month, red, green, blue. */
export const GRASS: readonly (readonly [number, number, number, number])[] = [
  [0, 0.82, 0.78, 0.62],
  [2.3, 0.86, 0.84, 0.66],
  [3.5, 0.96, 1.12, 0.82],
  [5.5, 1, 1, 1],
  [7.6, 1.1, 1.0, 0.78],
  [9.5, 1.18, 0.98, 0.68],
  [10.8, 1.0, 0.86, 0.62],
  [12, 0.82, 0.78, 0.62],
];

/** The month of a calendar day, or the fixed one of a locked season. */
export function monthF(calendar: number, lock?: string | null): number {
  if (lock && Object.hasOwn(LOCKS, lock)) return LOCKS[lock];
  return (((calendar + 2) % YEAR_DAYS) + YEAR_DAYS) % YEAR_DAYS;
}

export function seasonKey(m: number): SeasonKey {
  if (m >= 2 && m < 5) return 'wiosna';
  if (m >= 5 && m < 8) return 'lato';
  if (m >= 8 && m < 11) return 'jesien';
  return 'zima';
}

export function seasonInfo(calendar: number, lock?: string | null, hour = 12): SeasonInfo {
  const m = monthF(calendar, lock);
  const month = Math.floor(m);
  const key = seasonKey(m);
  const locked = !!lock && Object.hasOwn(LOCKS, lock);
  return {
    m,
    month,
    monthName: MONTHS[month],
    key,
    name: SEASONS[key].name,
    emo: SEASONS[key].emoji,
    snow: snowCover(m),
    leaves: leafCover(m),
    autumn: autumnTint(m),
    litter: litter(m),
    temp: outdoorTemp(m, hour),
    sun: sunTimes(m),
    falling: locked ? (lock === 'zima' ? 0.8 : 0) : snowfall(calendar, m, hour),
  };
}

/** Daylight: 0 at night, 1 by day. */
export function dayFromSun(hour: number, sun: SunTimes): number {
  return hour < 12.5
    ? sstep(sun.rise - 1.2, sun.rise + 1.4, hour)
    : 1 - sstep(sun.set - 1, sun.set + 1.6, hour);
}

export function snowCover(m: number): number {
  return m >= 11 ? sstep(11.25, 11.8, m) : 1 - sstep(1.7, 2.4, m);
}

export function leafCover(m: number): number {
  return sstep(3.2, 4.3, m) * (1 - sstep(10, 11, m));
}

export function autumnTint(m: number): number {
  return m < 6 ? 0 : sstep(8.6, 9.95, m);
}

export function litter(m: number): number {
  if (m >= 9) return sstep(9.3, 10.8, m);
  return m < 2.4 ? 1 : 0.35 * (1 - sstep(2.4, 4, m));
}

/** °C. */
export function outdoorTemp(m: number, hour = 14): number {
  return 9 + 12 * Math.sin((2 * Math.PI * (m - 3.8)) / 12) + 3.5 * Math.sin((2 * Math.PI * (hour - 9)) / 24);
}

export function sunTimes(m: number): SunTimes {
  const len = 12.3 + 4.3 * Math.sin((2 * Math.PI * (m - 2.7)) / 12);
  // Summer time, from the end of March to the end of October.
  const noon = 12.2 + sstep(2.75, 2.95, m) - sstep(9.75, 9.95, m);
  return { rise: noon - len / 2, set: noon + len / 2, len };
}

/** It snows on about 55 % of the winter's days, in showers. */
export function snowfall(calendar: number, m: number, hour: number): number {
  if (m < 11.1 && m >= 2.2) return 0;
  const day = Math.floor(calendar);
  if (hashF(3.1 * day) > 0.55) return 0;
  return clamp(0.35 + 0.65 * Math.sin(0.7 * hour + 6.28 * hashF(day)), 0, 1);
}

export interface RGB {
  r: number;
  g: number;
  b: number;
}

/** The grass colour's multiplier, written into `out`, which may be a colour of the 3D library. */
export function grassTint<T extends RGB>(m: number, out: T): T;
export function grassTint(m: number): RGB;
export function grassTint(m: number, out: RGB = { r: 1, g: 1, b: 1 }): RGB {
  out.r = out.g = out.b = 1;
  for (let i = 1; i < GRASS.length; i++) {
    const a = GRASS[i - 1];
    const b = GRASS[i];
    if (m < a[0] || m > b[0]) continue;
    const t = (m - a[0]) / (b[0] - a[0]);
    out.r = a[1] + (b[1] - a[1]) * t;
    out.g = a[2] + (b[2] - a[2]) * t;
    out.b = a[3] + (b[3] - a[3]) * t;
    break;
  }
  return out;
}
