// After the harvest: branches dry, are trimmed into jars, and the jars cure.
import { clamp, round } from './rng';
import type { DryingBatch, DryRoomClimate, JarRecord } from './types';

/** Grams in a full jar. */
export const JAR_G = 50;

/** Moisture of fresh branches, and what they lose until the drying counts as done. */
const FRESH = 0.75;
const TO_DRY = 0.64;
const LEAST_AROMA = 0.4;

const lose = (aroma: number, by: number) => Math.max(LEAST_AROMA, aroma - by);

/** Drying speed, 1 at 20 °C and 60 %. */
export function dryRate(room: DryRoomClimate, batch?: Pick<DryingBatch, 'wetTrim'>): number {
  const climate = (1 + 0.08 * (room.temp - 20)) * (1 + 0.032 * (60 - room.rh));
  return clamp(climate * (batch?.wetTrim ? 1.3 : 1), 0.25, 3);
}

/** How the stems feel, from this moisture up. */
const STEMS: [above: number, word: string, text: string][] = [
  [0.4, 'mokre', 'gałązki są miękkie i wilgotne'],
  [0.2, 'giętkie', 'łodyżki się wyginają, jeszcze nie pękają'],
  [0.135, 'prawie', 'cienkie łodyżki trzeszczą, grube jeszcze się gną'],
  [0.09, 'gotowe', 'łodyżki pękają z trzaskiem: czas zdjąć i przyciąć'],
  [Number.NEGATIVE_INFINITY, 'przesuszone', 'szczyty kruszą się w palcach, aromat ucieka'],
];

export function stemState(moist: number): [word: string, text: string] {
  const [, word, text] = STEMS.find(([above]) => moist > above) ?? STEMS[STEMS.length - 1];
  return [word, text];
}

/** `dt` days in the dry room. Gives a message when mould strikes. */
export function dryStep(batch: DryingBatch, room: DryRoomClimate, dt: number): string | null {
  batch.moist ??= FRESH - TO_DRY * Math.min(1, batch.progress ?? 0);
  batch.terp ??= 1;
  batch.mold ??= 0;
  const rate = dryRate(room, batch);
  batch.moist = Math.max(0.05, batch.moist - 0.065 * rate * dt * (batch.moist > 0.1 ? 1 : 0.4));
  batch.progress = clamp((FRESH - batch.moist) / TO_DRY, 0, 1);
  if (rate > 1.45) batch.terp = lose(batch.terp, 0.03 * (rate - 1.3) * dt);
  if (batch.moist < 0.09) batch.terp = lose(batch.terp, 0.025 * dt);
  if (room.temp > 24) batch.terp = lose(batch.terp, 0.01 * (room.temp - 24) * dt);
  if (room.rh > 65 && batch.moist > 0.2)
    batch.mold += 0.035 * (room.rh - 65) * dt * (batch.wetTrim ? 0.6 : 1);
  if (batch.mold < 1 || batch.moldy) return null;
  batch.moldy = true;
  batch.q *= 0.35;
  return `${batch.name}: w suszarni pojawiła się szara pleśń! Za wilgotno (${room.rh}%). Ten susz nadaje się tylko na ekstrakt.`;
}

/** Trims a batch, carefully by `hand` or fast. Gives one jar, before it is split, and the grams of trimmings. */
export function trimBatch(batch: DryingBatch, how: string, id: number): { jar: JarRecord; trim: number } {
  const careful = batch.wetTrim || how === 'hand';
  const share = batch.wetTrim ? 0.2 : careful ? 0.22 : 0.28;
  const jar = {
    id,
    name: batch.name,
    strain: batch.strain,
    col: batch.col,
    g: batch.g * (1 - (share - 0.2)),
    thc: batch.thc,
    q: round(clamp(batch.q + (careful ? 0.04 : -0.03), 0, 1), 2),
    terp: round(batch.terp, 2),
    rh: clamp(55 + 330 * (batch.moist - 0.1), 40, 85),
    mold: batch.moldy ? 1 : 0,
    cureQ: 0,
  };
  return { jar, trim: batch.g * share };
}

/** `dt` days of curing at plant-clock day `day`. Gives a message when mould strikes. */
export function jarStep(jar: JarRecord, dt: number, day: number): string | null {
  jar.cure0 ??= day;
  if (jar.mold >= 1) return null;
  let message: string | null = null;
  if (jar.boveda) jar.rh += (62 - jar.rh) * Math.min(1, 0.8 * dt);
  else if (day - jar.cure0 < 10 && jar.rh > 57) jar.rh = Math.min(85, jar.rh + 0.09 * (jar.rh - 55) * dt);
  if (jar.rh > 70) {
    jar.mold += 0.07 * (jar.rh - 70) * dt;
    if (jar.mold >= 1) {
      jar.q *= 0.3;
      message = `🦠 Słoik ${jar.name}: pleśń! Był za długo zamknięty przy wilgotności ${Math.round(jar.rh)}%. Wietrz słoiki codziennie przez pierwsze 2 tygodnie.`;
    }
  }
  const days = jar.rh < 55 ? 90 : jar.rh > 66 ? 60 : 24;
  jar.cureQ = Math.min(1, jar.cureQ + dt / days);
  if (jar.rh < 52) jar.terp = lose(jar.terp, 0.006 * (52 - jar.rh) * dt);
  return message;
}

/** Airs the jar. */
export function burp(jar: JarRecord): void {
  if (jar.mold < 1) jar.rh = Math.max(50, jar.rh + 0.55 * (56 - jar.rh));
}

export function jarNeedsBurp(jar: JarRecord, day: number): boolean {
  return !jar.boveda && jar.mold < 1 && jar.rh > 64 && day - (jar.cure0 ?? day) < 21;
}

/** zł per gram before anybody's margin. Without those figures a jar counts as uncured, of middling aroma. */
export function jarPrice(jar: JarRecord): number {
  if (jar.mold >= 1) return 0.8;
  return (3 + 9 * jar.q) * (0.75 + 0.3 * (jar.terp ?? 0.85)) * (0.85 + 0.3 * (jar.cureQ ?? 0));
}

export function jarNote(jar: JarRecord): string {
  if (jar.mold >= 1) return 'spleśniały, tylko na ekstrakt';
  const percent = (v: number) => Math.round(v * 100);
  const { thc, q, terp = 1, cureQ = 0, rh } = jar;
  return `THC ${thc}% · jakość ${percent(q)} · aromat ${percent(terp)} · leżakowanie ${percent(cureQ)}% · w słoiku ${Math.round(rh)}% RH${jar.boveda ? ' (Boveda)' : ''}`;
}
