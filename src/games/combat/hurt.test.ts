/*
 * Drives people through being struck, stunned, knocked out and frightened, and checks the modes
 * they pass through and where their bones end up. A test sets up one or more passers, builds a
 * street around them and strikes with `hurtPed`; the district's clock then runs in steps of a
 * sixtieth of a second. Modes are read through `hurtOf`, poses from the bones in world space.
 * Where an outcome hangs on chance, `Math.random` is pinned before the blow, because the blow
 * itself draws the knock-out threshold and the choice between running and cowering.
 */
import { type Object3D, type Quaternion, Vector3 } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { mulberry } from '../../core/rng';
import type { PedRecord } from '../../district/types';
import { passer, street } from './people.fixture';
import { hurtOf } from './state';

// A pinned `Math.random` would otherwise leak into the tests that rely on real chance.
afterEach(() => vi.restoreAllMocks());

/** All chances fall on this number: low ones let things happen. */
const chance = (value: number) => vi.spyOn(Math, 'random').mockReturnValue(value);

type Street = ReturnType<typeof street>;

/** Seconds of the district's clock; gives the modes gone through. */
function live({ tick }: Street, p: PedRecord, seconds: number) {
  const modes: (string | undefined)[] = [];
  for (let t = 0; t < seconds; t += 1 / 60) {
    tick(p, 1 / 60);
    const mode = hurtOf(p)?.mode;
    // Only changes are kept. `at(-1)` of an empty list is undefined, so somebody unhurt from the
    // start adds nothing, while an undefined after a mode means recovery.
    if (mode !== modes.at(-1)) modes.push(mode);
  }
  return modes;
}

test('two blows on the head knock out whoever bears three, a blow on the body and one on the head do not', () => {
  // 0.1 is below 0.5, so the threshold is 3. Two blows on the head give 1.5 + 1.5 = 3 and reach
  // it; body and head give 2.5, and 0.1 < 0.6 then means running.
  chance(0.1);
  for (const [first, mode] of [
    [true, 'ko'],
    [false, 'flee'],
  ] as const) {
    const p = passer(0, 2);
    const s = street([p]);
    s.hurtPed(p, { head: first });
    s.hurtPed(p, { head: true });
    expect(hurtOf(p)?.mode).toBe(mode);
    expect(s.D.pedRelease).toHaveBeenCalledOnce();
    expect(s.D.pedRelease).toHaveBeenCalledWith(p, 'pobicie');
  }
});

test('knocked out, somebody lies, gets up where they lie and staggers off at their own speed', () => {
  const p = passer(0, 2);
  const s = street([p]);
  // Three blows on the head make 4.5, enough for either threshold, 3 or 4, so chance need not be
  // pinned.
  for (let i = 0; i < 3; i++) s.hurtPed(p, { head: true });
  // 50 seconds cover the longest course: 32 lying, 6 more waiting for the ragdoll to rest, 1.9
  // getting up and 8 running make 47.9.
  expect(live(s, p, 50)).toEqual(['ko', 'getup', 'flee', undefined]);
  expect(p.speed).toBe(1.2);
  expect(s.hurtList.size).toBe(0);
  expect(p.body.rotation.x).toBe(0);
  expect(p.o.position.y).toBe(0);

  for (let i = 0; i < 3; i++) s.hurtPed(p, { head: true });
  live(s, p, 30);
  // Stops in the first frame of the flight, while the dazed speed can still be read: the greater
  // of 1.6 and 1.1 * 1.2 = 1.32. Were they already recovered, this loop would not end.
  while (hurtOf(p)?.mode !== 'flee') s.tick(p, 1 / 60);
  expect(p.speed).toBe(1.6);
});

test('stunned people fall once, get up and run', () => {
  const p = passer(0, 2);
  const s = street([p]);
  s.hurtPed(p, { kind: 'stun', from: { x: 0, z: 0 }, dur: 4.5 });
  expect(s.D.pedRelease).toHaveBeenCalledWith(p, 'paralizator');
  live(s, p, 4);
  // Away from the attacker, who stands towards -z.
  p.o.updateMatrixWorld(true);
  // A point 1.7 up the body would be at z = 2 if they stood; beyond 3.4 the body must have tipped
  // well over towards +z.
  expect(p.body.localToWorld(p.o.position.clone().set(0, 1.7, 0)).z).toBeGreaterThan(3.4);
  expect(live(s, p, 15)).toEqual(['stun', 'getup', 'flee', undefined]);
});

test('those who see a blow run, but for whoever sits, is far away or is hurt already', () => {
  chance(0.1);
  const [victim, near, far, seated, hidden] = [0, 5, 8, 3, 4].map((x) => passer(x, 0));
  seated.seat = 'park1';
  hidden.o.visible = false;
  const s = street([victim, near, far, seated, hidden]);
  s.hurtPed(victim);
  // The second blow must add no release: the victim and the near witness both have a hurt state by
  // now.
  s.hurtPed(victim);
  expect([near, far, seated, hidden].map((p) => hurtOf(p)?.mode)).toEqual([
    'flee',
    undefined,
    undefined,
    undefined,
  ]);
  expect(s.D.pedRelease.mock.calls).toEqual([
    [victim, 'pobicie'],
    [near, 'bójka'],
  ]);
  expect(hurtOf(near)?.koAt).toBe(3);
});

test('with nowhere to run people cower for three seconds, at their own speed', () => {
  chance(0.1);
  const p = passer(0, 9);
  const s = street([p], { run: false });
  s.hurtPed(p);
  // Exactly 3 comes from the fallback in `flee`, when the district finds no way; cowering straight
  // after a blow draws its length by chance.
  expect(hurtOf(p)).toMatchObject({ mode: 'cower', dur: 3 });
  expect(p.speed).toBe(1.2);
  expect(live(s, p, 3.1)).toEqual(['cower', undefined]);
});

test('a flight is over when its way has been walked, though the district knows another at once', () => {
  chance(0.1);
  const p = passer(0, 2);
  const s = street([p]);
  s.hurtPed(p);
  // 2.6 * 1.2 = 3.12 is below the floor of 3.2, so the floor counts.
  expect(p.speed).toBe(3.2);
  live(s, p, 1);
  p.path = passer(1, 1).path;
  // A changed last point of the path ends a flight only after 1.5 seconds. At about 1.4 they still
  // run, at about 1.7 they have stopped.
  expect(live(s, p, 0.4)).toEqual(['flee']);
  expect(live(s, p, 0.3)).toEqual(['flee', undefined]);
  expect(p.speed).toBe(1.2);
});

test('during a pause nothing goes on, and trembling leads nowhere', () => {
  chance(0.9);
  const p = passer(0, 2);
  const s = street([p]);
  s.hurtPed(p);
  live(s, p, 1);
  vi.restoreAllMocks();
  const spine = p.body.getObjectByName('Spine')?.quaternion as Quaternion;
  const before = spine.clone();
  // With a step of 0 the mode's clock stands still, so 2000 ticks may neither end the cowering nor
  // let small turns of the spine add up.
  for (let i = 0; i < 2000; i++) s.tick(p, 0);
  expect(hurtOf(p)).toMatchObject({ mode: 'cower' });
  expect(hurtOf(p)?.t).toBeCloseTo(1, 1);
  expect(spine.angleTo(before)).toBeLessThan(0.15);
});

test.each([
  ['is struck again and goes on cowering', 0.9, true, undefined],
  ['is struck again and runs off', 0.1, true, 'flee'],
  ['runs off in the end', 0.1, false, 'flee'],
])('hands stay on the head when somebody who cowers %s', (_, then, again, mode) => {
  const p = passer(0, 2);
  const s = street([p]);
  const hand = p.body.getObjectByName('LeftHand') as Object3D;
  const height = () => hand.getWorldPosition(new Vector3()).y;
  chance(0.9);
  s.hurtPed(p);
  live(s, p, 1);
  chance(then);
  if (again) s.hurtPed(p);
  // Measured before any tick: entering a mode sets the body upright, and the hands must be back on
  // the head in that same call, as a frame may be drawn in between.
  const seen = [height()];
  for (let i = 0; i < 240 && p.hurt; i++) {
    s.tick(p, 1 / 60);
    s.post(p);
    // After recovery the arms may come down, so those heights don't count.
    if (p.hurt) seen.push(height());
  }
  expect(hurtOf(p)?.mode).toBe(mode);
  expect(Math.min(...seen)).toBeGreaterThan(1.4);
});

test('arms come down from the head when the flight ends', () => {
  chance(0.1);
  const p = passer(0, 2);
  const s = street([p]);
  const arm = p.body.getObjectByName('LeftArm')?.quaternion as Quaternion;
  const before = arm.clone();
  s.hurtPed(p);
  // The clip holds the arms still: the clip player then writes nothing.
  for (let i = 0; i < 60; i++) {
    s.tick(p, 1 / 60);
    s.post(p);
  }
  expect(arm.angleTo(before)).toBeGreaterThan(1);
  // `live` calls no `post`, so nothing raises the arms anew, and 12 seconds outlast the longest
  // flight of 11.
  live(s, p, 12);
  expect(p.hurt).toBeUndefined();
  expect(arm.angleTo(before)).toBeLessThan(1e-3);
});

test('a figure that cannot be posed tips over stiffly and stands up again, and is never knocked out', () => {
  const p = passer(0, 2, false);
  const s = street([p]);
  s.hurtPed(p, { kind: 'stun', dur: 3 });
  live(s, p, 2.5);
  // w is the cosine of half the angle, so below 0.8 means tipped by more than about 74 degrees.
  expect(p.body.quaternion.w).toBeLessThan(0.8);
  // Without a rig there is no getting up: the stun leads straight to recovery.
  expect(live(s, p, 1)).toEqual(['stun', undefined]);
  expect(p.body.rotation.z + p.body.rotation.x).toBe(0);
  for (let i = 0; i < 5; i++) s.hurtPed(p, { head: true });
  expect(hurtOf(p)?.mode).not.toBe('ko');
});

test('a stunned body lies on the ground, and not in a wall as long as there is room beside it', () => {
  for (const walls of [[], [{ x0: -3, x1: 3, z0: 2.7, z1: 3 }]]) {
    const p = passer(0, 2);
    // In mid-stride, as the clip has left it.
    p.body.getObjectByName('LeftUpLeg')?.rotateX(-0.6);
    const s = street([p], { walls });
    s.hurtPed(p, { kind: 'stun', from: { x: 0, z: 0 }, dur: 4 });
    live(s, p, 3);
    const at = new Vector3();
    p.o.updateMatrixWorld(true);
    p.body.traverse((bone) => {
      const { y, z } = bone.getWorldPosition(at);
      expect(y, bone.name).toBeGreaterThan(-0.05);
      if (walls.length) expect(z, bone.name).toBeLessThan(2.7);
    });
  }
});

test.each([0, 1, 2, 3, 4, 5, 6, 7])(
  'whoever is stunned lies on the trunk, and not on elbows, fists or toes (from %i eighths round)',
  (eighths) => {
    // Seeded instead of pinned: the numbers vary within a fall but are the same in each run.
    vi.spyOn(Math, 'random').mockImplementation(mulberry(1));
    const p = passer(0, 0);
    const s = street([p]);
    const a = (eighths * Math.PI) / 4;
    s.hurtPed(p, { kind: 'stun', from: { x: Math.sin(a), z: Math.cos(a) }, dur: 4 });
    live(s, p, 3);
    p.o.updateMatrixWorld(true);
    const at = new Vector3();
    const trunk = ['Hips', 'Spine2', 'LeftArm', 'RightArm', 'LeftUpLeg', 'RightUpLeg'];
    // A bone that is not found counts as 9 metres high, so it cannot pass for the lowest.
    const heights = trunk.map((name) => p.body.getObjectByName(name)?.getWorldPosition(at).y ?? 9);
    expect(Math.min(...heights)).toBeLessThan(0.13);
  },
);

test.each([
  ['bat', ['getup', 'flee']],
  ['stun', ['stun', 'getup', 'flee']],
] as const)('a blow (%s) while somebody gets up does not put them on their feet at once', (kind, then) => {
  const p = passer(0, 2);
  const s = street([p]);
  s.hurtPed(p, { kind: 'stun', dur: 3 });
  while (hurtOf(p)?.mode !== 'getup') s.tick(p, 1 / 60);
  live(s, p, 0.5);
  const head = p.body.getObjectByName('Head') as Object3D;
  const [before, after] = [head.getWorldPosition(new Vector3()), new Vector3()];
  s.hurtPed(p, { kind, dur: 3 });
  s.tick(p, 1 / 60);
  expect(head.getWorldPosition(after).distanceTo(before)).toBeLessThan(0.4);
  // The bat leaves the getting up running, with about 1.4 seconds to go; the stun starts over with
  // 3 seconds and 1.9 for rising. Both are still running away when 7 seconds are up.
  expect(live(s, p, 7)).toEqual(then);
});

test('whoever is knocked out before their bench falls to the ground, also when struck from the front', () => {
  const p = passer(0, 2);
  Object.assign(p, { phase: 'pleave', sitW: 1, seatAt: { k: 'p', x: 0, z: 2, ry: 0 } });
  const [x0, x1] = [-0.85, 0.85];
  const walls = [
    { x0, x1, z0: 1.65, z1: 2.35, y1: 0.47 },
    { x0, x1, z0: 1.65, z1: 1.79, y1: 0.88 },
  ];
  const s = street([p], { walls });
  const blow = { from: { x: 0, z: 4 }, dir: new Vector3(0, 0, -1), head: true };
  // 0.9 sets the threshold at 4 and makes them cower, which gives them time to leave the seat. The
  // blows add up to 1.5, 3 and 4.5, so the last one knocks them out.
  chance(0.9);
  s.hurtPed(p, blow);
  live(s, p, 0.9);
  for (let i = 0; i < 2; i++) s.hurtPed(p, blow);
  vi.restoreAllMocks();
  expect(live(s, p, 4)).toEqual(['ko']);
  const chest = p.body.getObjectByName('Spine2')?.getWorldPosition(new Vector3());
  // The seat is 0.47 high, so a chest below 0.3 is not lying on it.
  expect(chest?.y).toBeLessThan(0.3);
});

test.each(['bat', 'stun'] as const)(
  'whoever is struck (%s) on a bar stool is on the ground beside it soon',
  (kind) => {
    // With 0.9 the bat makes them cower. Somebody who runs is left to the district, and
    // `leaveSeat` would not be called for them here.
    chance(0.9);
    const p = passer(0, 2);
    Object.assign(p, { phase: 'leave', sitW: 1, seatAt: { k: 's', x: 0, z: 2, ry: 0, up: 0.3 } });
    p.o.position.y = 0.3;
    const s = street([p]);
    s.hurtPed(p, { kind, from: { x: 0, z: 3 } });
    live(s, p, 0.4);
    expect(p.o.position.y).toBeLessThan(0.02);
    expect(Math.hypot(p.body.position.x, p.body.position.z)).toBeGreaterThan(0.3);
  },
);
