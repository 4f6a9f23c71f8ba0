// What sounds are put together from at the moment they play. `t` is a time of the audio context, in seconds.

/** Seconds after `t`, and the value there. */
export type Ramp = readonly [at: number, value: number];

/** Noise as loud as `shape` says for every part of it, from 0 to 1. */
export function burst(c: AudioContext, seconds: number, shape: (k: number) => number): AudioBufferSourceNode {
  const length = Math.max(1, Math.floor(c.sampleRate * seconds));
  const buffer = c.createBuffer(1, length, c.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < length; i++) samples[i] = (Math.random() * 2 - 1) * shape(i / length);
  const source = c.createBufferSource();
  source.buffer = buffer;
  return source;
}

export function filter(c: AudioContext, type: BiquadFilterType, hz: number, Q?: number): BiquadFilterNode {
  const f = c.createBiquadFilter();
  f.type = type;
  f.frequency.value = hz;
  if (Q !== undefined) f.Q.value = Q;
  return f;
}

/** Begins at `value` and goes exponentially through the ramps. */
export function glide(param: AudioParam, t: number, value: number, ...ramps: Ramp[]) {
  param.setValueAtTime(value, t);
  for (const [at, to] of ramps) param.exponentialRampToValueAtTime(to, t + at);
}

/** A gain that glides. */
export function envelope(c: AudioContext, t: number, value: number, ...ramps: Ramp[]): GainNode {
  const g = c.createGain();
  glide(g.gain, t, value, ...ramps);
  return g;
}

export function oscillator(c: AudioContext, type: OscillatorType, t: number, hz: number, ...ramps: Ramp[]) {
  const o = c.createOscillator();
  o.type = type;
  glide(o.frequency, t, hz, ...ramps);
  return o;
}

/** Starts a source that is heard through a chain of nodes. */
export function play(c: AudioContext, source: AudioScheduledSourceNode, t: number, ...chain: AudioNode[]) {
  let last: AudioNode = source;
  for (const node of chain) last = last.connect(node);
  last.connect(c.destination);
  source.start(t);
}

/** Plays a tone of so many seconds, whose pitch may glide. */
export function tone(
  c: AudioContext,
  type: OscillatorType,
  hz: number,
  t: number,
  gain: AudioNode,
  seconds: number,
  ...ramps: Ramp[]
) {
  const o = oscillator(c, type, t, hz, ...ramps);
  play(c, o, t, gain);
  o.stop(t + seconds);
}
