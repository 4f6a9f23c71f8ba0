// The beeps of the player's own games. Customers play in silence.
import { envelope, tone } from '../../player/synth';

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

let context: AudioContext | null = null;

export function beep(name: keyof typeof BEEPS) {
  const [from, to, seconds, wave] = BEEPS[name] as Beep;
  try {
    context ??= new AudioContext();
    // A call on a phone interrupts it.
    if (context.state !== 'running') void context.resume().catch(() => {});
    const t = context.currentTime;
    const gain = envelope(context, t, 0.05, [seconds, 0.0008]);
    tone(context, wave, from, t, gain, seconds + 0.02, [seconds, to]);
  } catch {
    // Without sound the game goes on.
  }
}
