// The beeps of the player's own games. Customers play in silence.
import { audio } from '../../player/audio';
import { envelope, tone } from '../../player/synth';

/**
 * Frequencies are in hertz; the pitch slides from the first to the second.
 */
type Beep = [from: number, to: number, seconds: number, wave: OscillatorType];

const BEEPS = {
  drop: [880, 1320, 0.08, 'square'],
  gem: [660, 1760, 0.18, 'square'],
  hit: [180, 60, 0.25, 'sawtooth'],
  pulse: [300, 900, 0.2, 'triangle'],
  over: [440, 110, 0.7, 'square'],
  coin: [1200, 1800, 0.12, 'square'],
  tick: [900, 900, 0.03, 'square'],
  win: [520, 1560, 0.5, 'square'],
  spin: [200, 260, 0.3, 'triangle'],
} satisfies Record<string, Beep>;

export function beep(name: keyof typeof BEEPS) {
  const c = audio();
  // Without an audio context the game simply goes on in silence.
  if (!c) return;
  const [from, to, seconds, wave] = BEEPS[name] as Beep;
  const t = c.currentTime;
  // The tone outlasts the fade by 0.02 seconds, 0.1 for a drop of 0.08, so its end is not cut off.
  tone(c, wave, from, t, envelope(c, t, 0.05, [seconds, 0.0008]), seconds + 0.02, [seconds, to]);
}
