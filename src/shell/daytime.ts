// The season and the light of the day as the world shows them: smoothed, so that a load, a night's sleep or a new
// speed never makes the sky jump.
import { dayFromSun, LOCKS, type SeasonInfo, seasonInfo } from '../core/season';
import { G } from '../core/state';
import { cal, hourNow, isKar } from '../core/time';

/** From this garden speed on (a day per second) it is always day: anything else would flicker. */
const ALWAYS_DAY = 4;
const SMOOTHING = 2.5;
/** Nearer than that nobody sees a difference. */
const CLOSE = 1e-4;
/** Milliseconds for which the light stands still: only when it changes is it sent to the graphics card. */
const STEP = 80;

const asked = typeof location === 'undefined' ? null : new URLSearchParams(location.search).get('pora');
const urlPora = asked !== null && (asked === 'auto' || Object.hasOwn(LOCKS, asked)) ? asked : null;

/** The season that holds whatever the calendar says; null follows the calendar. */
export function seasonLock(): string | null {
  const lock = urlPora ?? G?.seasonLock ?? (isKar() ? 'auto' : 'lato');
  return lock === 'auto' ? null : lock;
}

let season: SeasonInfo | null = null;
let seasonMinute = -1;
let seasonLocked: string | null = null;

/** The same record until a minute of the calendar has passed: it is asked for several times a frame. */
export function curSeason(): SeasonInfo {
  const lock = seasonLock();
  const minute = G ? Math.floor(cal() * 1440) : -1;
  if (!season || minute !== seasonMinute || lock !== seasonLocked) {
    season = seasonInfo(G ? cal() : 0, lock, G ? hourNow() : 12);
    seasonMinute = minute;
    seasonLocked = lock;
  }
  return season;
}

export function dayTarget(): number {
  if (!G || (!isKar() && G.speed >= ALWAYS_DAY)) return 1;
  return dayFromSun(hourNow(), curSeason().sun);
}

let smoothed: number | null = null;
let last = 0;
let shown = 1;
let shownAt = 0;

/** 1 by day, 0 at night. Counts real time. */
export function dayFactor(): number {
  const target = dayTarget();
  const now = performance.now();
  const jumps = smoothed === null;
  if (smoothed === null || Math.abs(target - smoothed) < CLOSE) smoothed = target;
  else smoothed += (target - smoothed) * (1 - Math.exp(-Math.min(1, (now - last) / 1000) / SMOOTHING));
  last = now;
  if (jumps || now - shownAt >= STEP) {
    shown = smoothed;
    shownAt = now;
  }
  return shown;
}

/** A new game has its own daylight from its first frame on. */
export function resetDay() {
  smoothed = null;
}
