/*
 * Runs `gazeTick` for seconds on end in steps of a thirtieth and checks how far heads turn, and
 * towards whom.
 */
import { expect, test } from 'vitest';
import { somebody } from '../people.fixture';
import type { PedRecord } from '../types';
import { gazeTick, newGaze } from './gaze';

/**
 * Keeps the farthest turn to each side, since a glance may be over by the end, and adds the gaze
 * as it finally stands.
 */
const look = (p: PedRecord, peds: PedRecord[], seconds: number, rests = false) => {
  p.gaze ??= newGaze();
  const seen = { west: 0, east: 0 };
  for (let t = 0; t < seconds; t += 1 / 30) {
    gazeTick(p, p.gaze, peds, 1 / 30, rests);
    seen.west = Math.max(seen.west, p.gaze.yaw);
    seen.east = Math.max(seen.east, -p.gaze.yaw);
  }
  return { ...seen, ...p.gaze };
};

test('whoever waits looks about, and never behind', () => {
  const { west, east } = look(somebody(0, 0), [], 120);
  for (const far of [west, east]) {
    expect(far).toBeGreaterThan(0.25);
    expect(far).toBeLessThan(0.8);
  }
});

test('people look at whom they talk to, also down at them', () => {
  const p = somebody(0, 0, { stop: 9 });
  const partner = somebody(1, 1);
  partner.o.position.y = -0.3;
  p.convo = { with: partner };
  const { yaw, pitch } = look(p, [], 3);
  // The partner stands at 0.785 radians, just beyond what a head can turn, so the yaw stops at
  // 0.75.
  expect(yaw).toBeCloseTo(0.75);
  expect(pitch).toBeCloseTo(Math.atan2(0.3, Math.SQRT2), 2);
});

test('somebody who passes is looked at, but not while the player is', () => {
  const passer = somebody(2, 2);
  const seen = look(somebody(0, 0), [passer], 60);
  expect(seen.west).toBeGreaterThan(0.7);
  // The target is straight ahead from the first step on, so the head does not stir at all.
  const p = somebody(0, 0, { mv: 1.2 });
  expect(look(p, [passer], 60, true)).toMatchObject({ west: 0, east: 0 });
});
