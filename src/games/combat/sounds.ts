// What weapons and falling bodies sound like, made at the moment it plays.
import { audio } from '../../player/audio';
import { burst, envelope, filter, glide, oscillator, play, tone } from '../../player/synth';

/** Loudness at a distance in metres; full when there is none. */
export const loudness = (dist?: number) =>
  dist === undefined ? 1 : Math.max(0.06, Math.min(1, 1.6 / (1 + 0.3 * dist)));

/** Noise that dies away, the faster the greater `shape` is. */
const noise = (c: AudioContext, seconds: number, shape: number) => burst(c, seconds, (k) => (1 - k) ** shape);

/** Plays when there is a context; a sound never fails whoever makes it. */
function sound<Args extends unknown[]>(make: (c: AudioContext, t: number, ...args: Args) => void) {
  return (...args: Args) => {
    const c = audio();
    if (!c) return;
    try {
      make(c, c.currentTime, ...args);
    } catch (error) {
      console.warn('dźwięk', error);
    }
  };
}

export const SND = {
  swing: sound((c, t) => {
    const band = filter(c, 'bandpass', 300, 1.2);
    glide(band.frequency, t, 300, [0.16, 1600], [0.28, 500]);
    play(c, noise(c, 0.28, 1.5), t, band, envelope(c, t, 0.0001, [0.12, 0.28], [0.28, 0.001]));
  }),

  hit: sound((c, t, dist?: number) => {
    const v = loudness(dist);
    play(c, noise(c, 0.16, 4), t, filter(c, 'lowpass', 900), envelope(c, t, 0.75 * v, [0.16, 0.001]));
    tone(c, 'sine', 140, t, envelope(c, t, 0.5 * v, [0.14, 0.001]), 0.15, [0.12, 55]);
  }),

  /** A discharge of so many seconds, 0.6 when missing. */
  zap: sound((c, t, dur?: number, dist?: number) => {
    const seconds = dur ?? 0.6;
    const v = 0.5 * loudness(dist);
    const harsh = c.createWaveShaper();
    harsh.curve = HARSH;
    const hum = c.createGain();
    glide(hum.gain, t, 0.0001, [0.02, 0.22 * v]);
    hum.gain.setValueAtTime(0.22 * v, t + seconds - 0.05);
    hum.gain.exponentialRampToValueAtTime(0.001, t + seconds);
    harsh.connect(hum).connect(c.destination);
    const low = oscillator(c, 'sawtooth', t, 62);
    const high = oscillator(c, 'square', t, 3100);
    low.connect(harsh);
    high.connect(envelope(c, t, 0.06)).connect(harsh);
    for (const o of [low, high]) {
      o.start(t);
      o.stop(t + seconds);
    }
    for (let k = 0; k < 26 * seconds; k++) {
      const at = t + Math.random() * seconds;
      const loud = envelope(c, at, 0.35 * v * Math.random());
      play(c, noise(c, 0.012, 1), at, filter(c, 'highpass', 2500), loud);
    }
  }),

  /** The taser's cartridge fires. */
  pop: sound((c, t) => {
    play(c, noise(c, 0.09, 5), t, filter(c, 'bandpass', 1300), envelope(c, t, 0.6, [0.09, 0.001]));
  }),

  click: sound((c, t) => {
    tone(c, 'square', 1700, t, envelope(c, t, 0.05, [0.04, 0.0005]), 0.05);
  }),

  /** A body reaches the ground. */
  fall: sound((c, t, dist?: number) => {
    const thud = envelope(c, t, 0.7 * loudness(dist), [0.25, 0.001]);
    play(c, noise(c, 0.25, 3), t, filter(c, 'lowpass', 420), thud);
  }),
};

const HARSH = Float32Array.from({ length: 256 }, (_, i) => Math.tanh(6 * (i / 128 - 1)));
