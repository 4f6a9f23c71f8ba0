// Every sound is made at the moment it plays; no sound files exist. Nothing is heard before the player's first gesture.
import { between } from '../core/chance';
import { clamp } from '../core/rng';
import { burst, envelope, filter, play, tone } from './synth';

let context: AudioContext | null = null;
let failed = false;

/** When a gesture has last asked for sound, and how many milliseconds it may take to wake. */
let asked = 0;
const WAKING = 500;

/**
 * The page's only one, for whoever makes a sound: phones wake none outside a gesture. Null before the first, and while it
 * sleeps, as after a phone's call: all that was played then would be heard at once when it wakes.
 */
export const audio = () =>
  context?.state === 'running' || performance.now() - asked < WAKING ? context : null;

/** Makes the audio ready; only works inside a gesture. */
export function unlock() {
  if (failed) return;
  try {
    context ??= new AudioContext();
    // A call on a phone interrupts it, which is a state of its own.
    if (context.state !== 'running') void context.resume().catch(() => {});
    asked = performance.now();
  } catch {
    failed = true;
    context = null;
  }
}

// A touch counts as a gesture only when the finger lifts. Controls and screens keep many a press to themselves.
if (typeof window !== 'undefined')
  for (const gesture of ['pointerdown', 'keydown', 'touchstart', 'pointerup', 'touchend'])
    addEventListener(gesture, unlock, { passive: true, capture: true });

/** Loudness at a distance in metres. */
export const fall = (dist?: number) => (dist === undefined ? 1 : clamp(1.4 / (1 + 0.35 * dist), 0.08, 1));

/** Noise that fades by itself. */
const noise = (c: AudioContext, dur: number) => burst(c, dur, (k) => (1 - k) ** 3);

export const sfx = {
  /** Glass breaks at `v` m/s. */
  glass(v = 4, dist?: number) {
    const c = audio();
    if (!c) return;
    const t = c.currentTime;
    const volume = clamp(v / 6, 0.35, 1) * fall(dist);
    play(c, noise(c, 0.5), t, filter(c, 'highpass', 1800), envelope(c, t, 0.55 * volume, [0.5, 0.001]));
    for (let i = 0; i < 9; i++) {
      const at = t + between(0, 0.25);
      const dur = between(0.05, 0.2);
      tone(c, 'sine', between(2500, 7500), at, envelope(c, at, 0.07 * volume, [dur, 0.0005]), dur + 0.02);
    }
  },

  /** Something lands at `v` m/s; soft for cartons. */
  thud(v = 2, soft = false, dist?: number) {
    const c = audio();
    if (!c || v < 0.8) return;
    const t = c.currentTime;
    const volume = clamp(v / 7, 0.05, 0.6) * fall(dist);
    play(
      c,
      noise(c, 0.12),
      t,
      filter(c, 'lowpass', soft ? 380 : 1100),
      envelope(c, t, volume, [0.12, 0.001]),
    );
  },

  click(freq = 800) {
    const c = audio();
    if (!c) return;
    const t = c.currentTime;
    tone(c, 'square', freq, t, envelope(c, t, 0.05, [0.06, 0.0005]), 0.07);
  },

  tape() {
    const c = audio();
    if (!c) return;
    const t = c.currentTime;
    const band = filter(c, 'bandpass', 900, 2);
    band.frequency.setValueAtTime(900, t);
    band.frequency.linearRampToValueAtTime(2600, t + 0.3);
    play(c, noise(c, 0.35), t, band, envelope(c, t, 0.3, [0.35, 0.001]));
  },

  /** The till. */
  cash() {
    const c = audio();
    if (!c) return;
    for (const [hz, after] of [
      [1318, 0],
      [1760, 0.09],
    ]) {
      const t = c.currentTime + after;
      tone(c, 'triangle', hz, t, envelope(c, t, 0.1, [0.5, 0.0005]), 0.55);
    }
  },

  whoosh(p = 0.5) {
    const c = audio();
    if (!c) return;
    const t = c.currentTime;
    const band = filter(c, 'bandpass', 500);
    band.frequency.setValueAtTime(500, t);
    band.frequency.linearRampToValueAtTime(1400, t + 0.25);
    play(c, noise(c, 0.3), t, band, envelope(c, t, 0.05 + 0.12 * p, [0.3, 0.001]));
  },

  /** A tongue along the glue of a paper: a wet, trembling burst and two clicks. */
  lick(dur = 0.32) {
    const c = audio();
    if (!c) return;
    const t = c.currentTime;
    const wet = burst(
      c,
      dur,
      (k) => Math.sin(Math.PI * k) * (0.55 + 0.45 * Math.sin(70 * k + 3 * Math.sin(23 * k))),
    );
    const band = filter(c, 'bandpass', 520, 3.5);
    band.frequency.setValueAtTime(520, t);
    band.frequency.exponentialRampToValueAtTime(1900, t + 0.7 * dur);
    band.frequency.exponentialRampToValueAtTime(900, t + dur);
    const lips = filter(c, 'peaking', 3200);
    lips.gain.value = 6;
    play(c, wet, t, band, lips, envelope(c, t, 0.0001, [0.03, 0.5], [dur, 0.001]));
    for (const after of [0.02, 0.6 * dur]) {
      const at = t + after;
      tone(c, 'sine', 380, at, envelope(c, at, 0.18, [0.06, 0.001]), 0.07, [0.05, 140]);
    }
  },

  grind(v = 1) {
    const c = audio();
    if (!c) return;
    for (let i = 0; i < 3; i++) {
      const t = c.currentTime + between(0, 0.08);
      const band = filter(c, 'bandpass', between(1400, 4000), 1.5);
      play(c, noise(c, 0.05), t, band, envelope(c, t, 0.12 * clamp(v, 0.2, 1), [0.05, 0.001]));
    }
  },

  /** Paper in the hands. */
  rustle() {
    const c = audio();
    if (!c) return;
    const t = c.currentTime;
    play(c, noise(c, 0.18), t, filter(c, 'highpass', 3500), envelope(c, t, 0.06, [0.18, 0.001]));
  },
};
export type Sfx = typeof sfx;
