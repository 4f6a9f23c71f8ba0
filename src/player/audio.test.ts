import { beforeEach, expect, test, vi } from 'vitest';

/** The level at which each sound starts. */
const levels: number[] = [];

/** A node of any kind, whose settings are all alike. */
class Node {
  gain = { value: 0, setValueAtTime: (v: number) => levels.push(v), exponentialRampToValueAtTime() {} };
  frequency = { setValueAtTime() {}, linearRampToValueAtTime() {}, exponentialRampToValueAtTime() {} };
  Q = {};
  connect = (next: Node) => next;
  start() {}
  stop() {}
}

const resume = vi.fn(async () => {});
class Context {
  /**
   * Static, so that a test can put a context to sleep which `unlock` has already made.
   */
  static state = 'running';
  sampleRate = 8000;
  currentTime = 0;
  destination = new Node();
  resume = resume;
  get state() {
    return Context.state;
  }
  createBuffer = (_: number, length: number) => ({ getChannelData: () => new Float32Array(length) });
  createBufferSource = () => new Node();
  createBiquadFilter = () => new Node();
  createOscillator = () => new Node();
  createGain = () => new Node();
}

beforeEach(() => {
  vi.resetModules();
  vi.stubGlobal('AudioContext', Context);
  Context.state = 'running';
  levels.length = 0;
});

test('nothing sounds before the first gesture; then loudness follows speed and distance', async () => {
  const { fall, sfx, unlock } = await import('./audio');
  for (const play of Object.values(sfx)) play();
  expect(levels).toEqual([]);
  unlock();
  // 0.79 is under the threshold of 0.8 and adds no level. Then 0.8 / 7 = 0.11, 7 / 7 is capped at
  // 0.6, and 5 m away that becomes 0.6 × 1.4 / 2.75 = 0.31.
  for (const [v, dist] of [[0.79], [0.8], [7], [7, 5]]) sfx.thud(v, false, dist);
  expect(levels.map((l) => Number(l.toFixed(2)))).toEqual([0.11, 0.6, 0.31]);
  expect([fall(), fall(1), fall(100)]).toEqual([1, 1, 0.08]);
  levels.length = 0;
  sfx.glass(1);
  expect(levels[0]).toBeCloseTo(0.55 * 0.35);
  expect(levels).toHaveLength(10);
});

test.each([
  ['running', 0],
  ['suspended', 1],
  ['interrupted', 1],
])('a gesture finds the sound %s', async (state, times) => {
  const { unlock } = await import('./audio');
  resume.mockClear();
  Context.state = state;
  unlock();
  expect(resume).toHaveBeenCalledTimes(times);
});

test('what a sleeping page plays is not kept for the gesture that wakes it, but what that gesture plays is', async () => {
  vi.useFakeTimers();
  const { sfx, unlock } = await import('./audio');
  unlock();
  Context.state = 'interrupted';
  // Longer than the 500 ms for which a gesture counts as waking the sound.
  vi.advanceTimersByTime(2000);
  sfx.click();
  expect(levels).toHaveLength(0);
  unlock();
  sfx.click();
  expect(levels).toHaveLength(1);
  vi.useRealTimers();
});

test('a page without sound stays silent', async () => {
  vi.stubGlobal('AudioContext', undefined);
  const { sfx, unlock } = await import('./audio');
  unlock();
  expect(() => sfx.cash()).not.toThrow();
});
