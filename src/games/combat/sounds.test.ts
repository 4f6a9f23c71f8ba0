/*
 * Checks the sounds against a faked `AudioContext`. Each test gets fresh modules, stubs or removes
 * the global, then calls `load()`, which unlocks the player's audio before it imports the sounds.
 * What was played is known only from the calls of the shared `start` spy.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

/** Stands in for the page's audio: every node takes everything, and sources are counted. */
function audio() {
  const started = vi.fn();
  const param = { setValueAtTime() {}, exponentialRampToValueAtTime() {} };
  const node = () => {
    const it = { frequency: { ...param }, gain: { ...param }, Q: {}, start: started, stop() {} };
    // Returning the next node, as the real `connect` does, keeps chains like
    // `harsh.connect(hum).connect(...)` working.
    return { ...it, connect: (next: object) => next };
  };
  vi.stubGlobal('AudioContext', function context() {
    const nodes = ['BufferSource', 'Oscillator', 'BiquadFilter', 'Gain', 'WaveShaper'];
    return {
      ...{ state: 'running', sampleRate: 8000, currentTime: 2, destination: {} },
      createBuffer: (_: number, length: number) => ({ getChannelData: () => new Float32Array(length) }),
      ...Object.fromEntries(nodes.map((name) => [`create${name}`, node])),
    };
  });
  return started;
}

beforeEach(() => vi.resetModules());
afterEach(() => vi.unstubAllGlobals());
/** After the player's first press. */
async function load() {
  (await import('../../player/audio')).unlock();
  return import('./sounds');
}

test('loudness falls with the distance, down to a whisper', async () => {
  const { loudness } = await load();
  // At 5 m it is 1.6 / 2.5 = 0.64; at 100 m 1.6 / 31 is about 0.05, so the floor of 0.06 takes
  // over.
  expect([undefined, 0, 2, 5, 10, 100].map((d) => Number(loudness(d).toFixed(2)))).toEqual([
    1, 1, 1, 0.64, 0.4, 0.06,
  ]);
});

// The loop runs while k < 26 * seconds: 14.3 gives 15 rounds, 41.6 gives 42.
test.each([
  [0.55, 15],
  [1.6, 42],
])('a discharge of %s s crackles %i times, within its time', async (seconds, crackles) => {
  const started = audio();
  const { SND } = await load();
  SND.zap(seconds);
  // The hum has two sources of its own.
  expect(started).toHaveBeenCalledTimes(crackles + 2);
  for (const [at] of started.mock.calls) expect(at).toBeLessThanOrEqual(2 + seconds);
});

test('without sound there is silence', async () => {
  vi.stubGlobal('AudioContext', undefined);
  const { SND } = await load();
  for (const sound of Object.values(SND)) expect(() => sound()).not.toThrow();
});
