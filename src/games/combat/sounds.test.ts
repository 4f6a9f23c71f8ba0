import { afterEach, beforeEach, expect, test, vi } from 'vitest';

/** Stands in for the page's audio: every node takes everything, and sources are counted. */
function audio(state = 'running') {
  const started = vi.fn();
  const resume = vi.fn(() => Promise.resolve());
  const param = { setValueAtTime() {}, exponentialRampToValueAtTime() {} };
  const node = () => {
    const it = { frequency: { ...param }, gain: { ...param }, Q: {}, start: started, stop() {} };
    return { ...it, connect: (next: object) => next };
  };
  const make = vi.fn(function context() {
    const nodes = ['BufferSource', 'Oscillator', 'BiquadFilter', 'Gain', 'WaveShaper'];
    return {
      ...{ state, resume, sampleRate: 8000, currentTime: 2, destination: {} },
      createBuffer: (_: number, length: number) => ({ getChannelData: () => new Float32Array(length) }),
      ...Object.fromEntries(nodes.map((name) => [`create${name}`, node])),
    };
  });
  vi.stubGlobal('AudioContext', make);
  return { started, resume, make };
}

beforeEach(() => vi.resetModules());
afterEach(() => vi.unstubAllGlobals());
const load = async () => import('./sounds');

test('loudness falls with the distance, down to a whisper', async () => {
  const { loudness } = await load();
  expect([undefined, 0, 2, 5, 10, 100].map((d) => Number(loudness(d).toFixed(2)))).toEqual([
    1, 1, 1, 0.64, 0.4, 0.06,
  ]);
});

test.each([
  [0.55, 15],
  [1.6, 42],
])('a discharge of %s s crackles %i times, within its time', async (seconds, crackles) => {
  const { started } = audio();
  const { SND } = await load();
  SND.zap(seconds);
  // The hum has two sources of its own.
  expect(started).toHaveBeenCalledTimes(crackles + 2);
  for (const [at] of started.mock.calls) expect(at).toBeLessThanOrEqual(2 + seconds);
});

test('a sleeping context is woken by every sound; without one there is silence, and the next sound tries again', async () => {
  const { SND } = await load();
  vi.stubGlobal('AudioContext', function none() {
    throw new Error('no sound card');
  });
  for (const sound of Object.values(SND)) expect(() => sound()).not.toThrow();
  const { resume, make } = audio('suspended');
  SND.click();
  SND.fall(3);
  expect(make).toHaveBeenCalledOnce();
  expect(resume).toHaveBeenCalledTimes(2);
});
