import { Vector3 } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { mulberry } from '../../core/rng';
import type { Collider } from '../../player/types';
import { JN } from './joints';
import { passer } from './people.fixture';
import { makeRagdoll, pushRagdoll, type Ragdoll, stepRagdoll } from './ragdoll';
import { applyRagdoll } from './ragdoll-bones';
import { type BoneRig, bw, refresh, rigOf } from './rig';

// The same falls every time: now and then a body takes long to come to rest.
beforeEach(() => void vi.spyOn(Math, 'random').mockImplementation(mulberry(1)));
afterEach(() => vi.restoreAllMocks());

const UP = new Vector3(0, 1, 0);
const OFF = { x: 0, z: 0 };
const flat = { ground: () => 0 };

function falling(vel = new Vector3(0, 0.9, -3.4), walls: Collider[] = []) {
  const p = passer(0, 0);
  const rig = rigOf(p) as BoneRig;
  const rd = makeRagdoll(p, rig, vel, { colliders: () => walls, OFF }) as Ragdoll;
  const run = (seconds: number, dt = 1 / 60) => {
    for (let t = 0; t < seconds - 1e-6; t += dt) stepRagdoll(rd, dt, flat);
  };
  return { p, rig, rd, run };
}

test('somebody knocked over comes to lie on the ground and sleeps there', () => {
  const { rd, run } = falling();
  run(1.2);
  expect(rd.sleep).toBe(false);
  run(10);
  expect(rd.sleep).toBe(true);
  for (const name of JN) {
    expect(rd.P[name].x.y, name).toBeGreaterThan(0.04);
    expect(rd.P[name].x.y, name).toBeLessThan(0.6);
  }
  expect(rd.P.Head.x.z).toBeLessThan(-0.5);
});

const SCREENS: [string, number[]][] = [
  ['20 frames a second', [50]],
  ['60', [16.6, 16.7, 16.7]],
  ['75', [13.3]],
  ['120', [8.3, 8.4]],
  ['144', [6.9, 7]],
  ['240', [4.2]],
  ['short and long ones in turn', [4, 28]],
];

test.each(SCREENS)('with %s everybody comes to rest, also across a kerb', (_, frames) => {
  for (let i = 0; i < 20; i++) {
    const { rd } = falling(new Vector3(0, 0.9, 3.4).applyAxisAngle(UP, i / 3));
    const ground = (x: number) => (i % 2 && x > 0.08 ? 0 : 0.12);
    // They lie for 22 seconds at least.
    for (let k = 0, t = 0; t < 22; k++) {
      const dt = frames[k % frames.length] / 1000;
      stepRagdoll(rd, dt, { ground });
      t += dt;
    }
    expect(rd.sleep, `body ${i}`).toBe(true);
  }
});

test.each(SCREENS.slice(1))('with %s the fall is seen without a stutter', (_, frames) => {
  const { rd } = falling();
  const { x } = rd.shown.Chest;
  const speeds: number[] = [];
  for (let k = 0, t = 0; t < 0.25; k++) {
    const dt = frames[k % frames.length] / 1000;
    const before = x.clone();
    stepRagdoll(rd, dt, flat);
    t += dt;
    // It is seen a step late.
    if (t - dt > 0.03) speeds.push(x.distanceTo(before) / dt);
  }
  const jumps = speeds.slice(1).map((v, i) => Math.abs(v / speeds[i] - 1));
  expect(Math.max(...jumps)).toBeLessThan(0.15);
});

test('a body flies as far on a slow screen as on a fast one, and nowhere during a pause', () => {
  const reach = [1 / 30, 1 / 60, 1 / 144].map((dt) => {
    const { rd, run } = falling(new Vector3(0, 0.9, -3.4));
    run(0.3, dt);
    return rd.P.Chest.x.z;
  });
  for (const z of reach) expect(Math.abs(z - reach[1])).toBeLessThan(0.08);

  const { rd, run } = falling();
  run(0.2);
  const before = rd.P.Head.x.clone();
  for (let i = 0; i < 100; i++) stepRagdoll(rd, 0, flat);
  expect(rd.P.Head.x).toEqual(before);
});

test('walls hold a body back, and those far away are none of its business', () => {
  const far = { x0: 20, x1: 21, z0: 0, z1: 1 };
  const { rd, run } = falling(new Vector3(0, 0.9, -6), [{ x0: -3, x1: 3, z0: -0.9, z1: -0.6 }, far]);
  expect(rd.near).toHaveLength(1);
  run(3);
  for (const name of JN) expect(rd.P[name].x.z, name).toBeGreaterThan(-0.6);
});

test.each([
  ['with a shoulder in a wall', { x0: -3, x1: -0.1, z0: -3, z1: 3 }],
  ['in the middle of a post', { x0: -0.1, x1: 0.1, z0: -0.1, z1: 0.1 }],
  ['on the steps of a house', { x0: -3, x1: 3, z0: -8, z1: 1.2 }],
  ['half in a planter', { x0: -0.8, x1: -0.05, z0: -0.8, z1: 0.8, y1: 0.62 }],
])('nobody who begins to fall %s is flung away', (_, wall) => {
  for (const x of [-3, 0, 3]) {
    const { rd, run } = falling(new Vector3(x, 0.9, -1), [wall]);
    run(3);
    expect(Math.hypot(rd.P.Hips.x.x, rd.P.Hips.x.z)).toBeLessThan(2);
  }
});

test('whoever falls onto a low thing lies on it', () => {
  const table = { x0: -2, x1: 2, z0: -2.6, z1: -0.25, y1: 0.4 };
  const { rd, run } = falling(new Vector3(0, 0.9, -3.4), [table]);
  run(6);
  for (const name of ['Head', 'Chest'] as const) {
    expect(rd.P[name].x.y, name).toBeGreaterThan(0.45);
    expect(rd.P[name].x.z, name).toBeLessThan(-0.25);
  }
});

test('whoever lies across a kerb lies still', () => {
  for (let i = 0; i < 24; i++) {
    // The pavement ends beside where they stood.
    const ground = (x: number) => (x > 0.08 ? 0 : 0.12);
    const { rd } = falling(new Vector3(0, 0.9, 3.4).applyAxisAngle(UP, i / 4));
    const live = (seconds: number, seen?: () => void) => {
      for (let t = 0; t < seconds; t += 1 / 60) {
        stepRagdoll(rd, 1 / 60, { ground });
        seen?.();
      }
    };
    live(10);
    const at = JN.map((name) => rd.P[name].x.clone());
    live(2, () => {
      JN.forEach((name, k) => {
        expect(rd.P[name].x.distanceTo(at[k]), `${name} of body ${i}`).toBeLessThan(0.02);
        at[k].copy(rd.P[name].x);
      });
    });
  }
});

test('a push wakes a sleeper', () => {
  const { rd, run } = falling();
  run(12);
  expect(rd.sleep).toBe(true);
  const { x } = rd.P.Hips.x;
  pushRagdoll(rd, new Vector3(2.2, 0.6, 0));
  run(0.5);
  expect(rd.P.Hips.x.x).toBeGreaterThan(x + 0.03);
});

test('bones go with the joints, and limbs keep their length', () => {
  const { rd, rig, run } = falling();
  refresh(rig);
  const shin = bw(rig.bones.LeftFoot).distanceTo(bw(rig.bones.LeftLeg as never));
  run(2);
  applyRagdoll(rd, rig);
  refresh(rig);
  for (const name of ['Hips', 'Chest', 'Head', 'LeftHand', 'RightFoot']) {
    const at = bw(rig.bones[name] as never);
    expect(at.distanceTo(rd.shown[name as 'Hips'].x), name).toBeLessThan(1e-4);
  }
  expect(bw(rig.bones.LeftFoot).distanceTo(bw(rig.bones.LeftLeg as never))).toBeCloseTo(shin, 1);
});

test('a skeleton without an elbow cannot fall by itself', () => {
  const p = passer(0, 0);
  const rig = rigOf(p) as BoneRig;
  rig.bones.LeftForeArm = undefined;
  expect(makeRagdoll(p, rig, new Vector3(), { colliders: () => [], OFF })).toBeNull();
});
