// What weapons and falling bodies sound like, made at the moment it plays, in an audio context of its own.

/** Seconds after the start, and the value there. */
type Ramp = readonly [at: number, value: number];

let context: AudioContext | null = null;

/** Ready to play, or null: the next sound tries again. */
function audio(): AudioContext | null {
  try {
    context ??= new AudioContext();
    if (context.state === 'suspended') {
      void context.resume().catch(() => {
        context = null;
      });
    }
  } catch {
    context = null;
  }
  return context;
}

/** Loudness at a distance in metres; full when there is none. */
export const loudness = (dist?: number) =>
  dist === undefined ? 1 : Math.max(0.06, Math.min(1, 1.6 / (1 + 0.3 * dist)));

/** Noise that dies away, the faster the greater `shape` is. */
function burst(c: AudioContext, seconds: number, shape: number): AudioScheduledSourceNode {
  const length = Math.max(1, Math.floor(c.sampleRate * seconds));
  const buffer = c.createBuffer(1, length, c.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < length; i++) samples[i] = (Math.random() * 2 - 1) * (1 - i / length) ** shape;
  const source = c.createBufferSource();
  source.buffer = buffer;
  return source;
}

/** Begins at `value` and goes exponentially through the ramps. */
function glide(param: AudioParam, t: number, value: number, ...ramps: Ramp[]) {
  param.setValueAtTime(value, t);
  for (const [at, to] of ramps) param.exponentialRampToValueAtTime(to, t + at);
}

function filter(c: AudioContext, type: BiquadFilterType, hz: number) {
  const f = c.createBiquadFilter();
  f.type = type;
  f.frequency.value = hz;
  return f;
}

function gain(c: AudioContext, t: number, value: number, ...ramps: Ramp[]) {
  const g = c.createGain();
  glide(g.gain, t, value, ...ramps);
  return g;
}

function oscillator(c: AudioContext, type: OscillatorType, t: number, hz: number, ...ramps: Ramp[]) {
  const o = c.createOscillator();
  o.type = type;
  glide(o.frequency, t, hz, ...ramps);
  return o;
}

/** Starts a source that is heard through a chain of nodes. */
function play(c: AudioContext, source: AudioScheduledSourceNode, t: number, ...chain: AudioNode[]) {
  let last: AudioNode = source;
  for (const node of chain) last = last.connect(node);
  last.connect(c.destination);
  source.start(t);
}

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
    const band = filter(c, 'bandpass', 300);
    band.Q.value = 1.2;
    glide(band.frequency, t, 300, [0.16, 1600], [0.28, 500]);
    play(c, burst(c, 0.28, 1.5), t, band, gain(c, t, 0.0001, [0.12, 0.28], [0.28, 0.001]));
  }),

  hit: sound((c, t, dist?: number) => {
    const v = loudness(dist);
    play(c, burst(c, 0.16, 4), t, filter(c, 'lowpass', 900), gain(c, t, 0.75 * v, [0.16, 0.001]));
    const thump = oscillator(c, 'sine', t, 140, [0.12, 55]);
    play(c, thump, t, gain(c, t, 0.5 * v, [0.14, 0.001]));
    thump.stop(t + 0.15);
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
    high.connect(gain(c, t, 0.06)).connect(harsh);
    for (const o of [low, high]) {
      o.start(t);
      o.stop(t + seconds);
    }
    for (let k = 0; k < 26 * seconds; k++) {
      const at = t + Math.random() * seconds;
      const loud = gain(c, at, 0.35 * v * Math.random());
      play(c, burst(c, 0.012, 1), at, filter(c, 'highpass', 2500), loud);
    }
  }),

  /** The taser's cartridge fires. */
  pop: sound((c, t) => {
    play(c, burst(c, 0.09, 5), t, filter(c, 'bandpass', 1300), gain(c, t, 0.6, [0.09, 0.001]));
  }),

  click: sound((c, t) => {
    const tick = oscillator(c, 'square', t, 1700);
    play(c, tick, t, gain(c, t, 0.05, [0.04, 0.0005]));
    tick.stop(t + 0.05);
  }),

  /** A body reaches the ground. */
  fall: sound((c, t, dist?: number) => {
    const thud = gain(c, t, 0.7 * loudness(dist), [0.25, 0.001]);
    play(c, burst(c, 0.25, 3), t, filter(c, 'lowpass', 420), thud);
  }),
};

const HARSH = Float32Array.from({ length: 256 }, (_, i) => Math.tanh(6 * (i / 128 - 1)));
