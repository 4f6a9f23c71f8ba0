/*
 * Steps real characters through poseFigure and leaveOut in an empty site, and checks which clip
 * plays, where heads, hands and parcels end up, and who is drawn. A helper sets up people and
 * camera; the tests then write straight into a person's record and hand over each frame's dt
 * themselves. Turns in a talk depend on the clock instead, so that test replaces performance.now.
 * Loaded models and talk mocks are shared, so a test that needs other models has to change copies.
 */
import { type Object3D, Vector3 } from 'three';
import { beforeAll, expect, test, vi } from 'vitest';
import { createFigures } from '../figures';
import { emptySite, withCharacters } from '../people.fixture';
import type { CharacterModel, PedRecord } from '../types';
import { newGaze } from './gaze';
import { createPoses } from './poses';

let models: CharacterModel[];
beforeAll(async () => {
  models = (await withCharacters()).MODELS;
});

/**
 * Nothing here clears these between tests: the check for exactly one convoTick call needs the
 * tests before it to cause none.
 */
const talk = { meet: vi.fn(), convoTick: vi.fn() };
/**
 * Numbers for makePed. The cases rest on 8 giving somebody whose pers.n is 'biznes', since clipFor
 * lets only those phone in a queue, and on 10 giving somebody with a parcel.
 */
const SUIT = 8;
const WORKER = 10;

function street(...who: number[]) {
  const { site, camera } = emptySite();
  site.MODELS.push(...models);
  const { makePed } = createFigures(site, () => {});
  site.peds.push(...who.map(makePed));
  // For somebody at the origin this is 100 m²: under 150, so the head is alive, over 64, so the
  // face is not, and near enough for the bones to move in every frame.
  site.camL.set(0, 1.7, 10);
  return { site, camera, p: site.peds[0], ...createPoses(site, talk) };
}

const boneOf = (p: PedRecord, name: string): Object3D | undefined => p.o.getObjectByName(name);
/**
 * getWorldPosition brings the matrices above the bone up to date, so this can be read right after
 * posing. A missing bone counts as height 0.
 */
const heightOf = (p: PedRecord, name: string) => boneOf(p, name)?.getWorldPosition(new Vector3()).y ?? 0;

// The speeds lie on both sides of clipFor's limits: 1.4 walks, 2.8 is above 2.3 and jogs, 0.01 is
// below 0.05 and stands although moving is true. An idle clip counts only while stop is above 0.
test.each<[string, number, boolean, Partial<PedRecord>]>([
  ['Walk_Formal_Loop', SUIT, true, { mv: 1.4 }],
  ['Walk_Carry_Loop', WORKER, true, { mv: 1.4 }],
  ['Jog_Fwd_Loop', SUIT, true, { mv: 2.8 }],
  ['Idle_Loop', SUIT, true, { mv: 0.01 }],
  ['Idle_FoldArms_Loop', SUIT, false, { phase: 'menu' }],
  ['Idle_TalkingPhone_Loop', SUIT, false, { phase: 'queue' }],
  ['Idle_Loop', WORKER, false, { phase: 'order' }],
  ['Dance_Loop', SUIT, false, { stop: 3, idle: 'Dance_Loop' }],
  ['Idle_Loop', SUIT, false, { stop: 0, idle: 'Dance_Loop' }],
  ['Sitting_Idle_Loop', SUIT, false, { phase: 'chill', seat: 'a', sitW: 0.6 }],
])('plays %s', (clip, who, moving, state) => {
  const { p, poseFigure } = street(who);
  Object.assign(p, state);
  poseFigure(p, 0.02, 0, moving);
  expect(p.anim?.name).toBe(clip);
});

test('two who sit together talk by turns', () => {
  const { site, poseFigure } = street(0, SUIT);
  const now = vi.spyOn(performance, 'now');
  site.peds.forEach((p, i) => {
    // With walkW 0 the gait stays put, and it decides whose turn it is: floor(3 * 0.1) is 0 and
    // floor(3 * 0.433) is 1. At 0 ms the first is even and silent, the second odd and talking;
    // every 6000 ms they swap.
    Object.assign(p, { phase: 'chill', seat: `s${i}`, sitW: 1, walkW: 0, gait: i / 3 + 0.1 });
  });
  const clips = [0, 6000, 12000].map((ms) => {
    now.mockReturnValue(ms);
    for (const p of site.peds) poseFigure(p, 0.02, 0, false);
    return site.peds.map((p) => p.anim?.name.split('_')[1]);
  });
  // Restored before the check, so that a failure doesn't leave the clock standing for later tests.
  now.mockRestore();
  expect(clips).toEqual([
    ['Idle', 'Talking'],
    ['Talking', 'Idle'],
    ['Idle', 'Talking'],
  ]);
});

test('a nod ends in standing still', () => {
  const { p, poseFigure } = street(SUIT);
  // poseFigure doesn't count stop down, so clipFor goes on answering p.idle. The nod ends only
  // because animPed changes p.idle when less than 0.15 s of the clip is left.
  Object.assign(p, { stop: 9, idle: 'Yes' });
  const names = new Set<string | undefined>();
  for (let i = 0; i < 150; i++) {
    poseFigure(p, 1 / 30, 0, false);
    names.add(p.anim?.name);
  }
  expect([...names]).toEqual(['Yes', 'Idle_Loop']);
  expect(p.idle).toBe('Idle_Loop');
});

test('far people move their bones in every third frame, no slower than others', () => {
  const { p, site, poseFigure } = street(SUIT);
  const update = vi.spyOn(p.anim ?? expect.fail(), 'update');
  site.camL.set(0, 1.7, 26);
  // Two frames only add to p.acc, the third passes on all of it: nine frames make three updates of
  // 3 * 0.02 s.
  for (let i = 0; i < 9; i++) poseFigure(p, 0.02, 0, true);
  expect(update).toHaveBeenCalledTimes(3);
  for (const [dt] of update.mock.calls) expect(dt).toBeCloseTo(0.06);
});

/** How far the head looks to the left, from where the body does. */
const looks = (p: PedRecord) => {
  // The bone's own Z axis need not be where the face points, so only differences between two
  // results mean anything. The world matrices must be up to date.
  const ahead = new Vector3(0, 0, 1).transformDirection(boneOf(p, 'Head')?.matrixWorld ?? expect.fail());
  return Math.atan2(ahead.x, ahead.z);
};

test('a head turns to a player close by, and stays so while the game is paused', () => {
  const { p, site, poseFigure } = street(0);
  p.walkW = 0;
  p.gaze = { ...newGaze(), left: Number.POSITIVE_INFINITY };
  const turned = (dt: number, frames: number) => {
    for (let i = 0; i < frames; i++) poseFigure(p, dt, 0, false);
    p.o.updateWorldMatrix(true, true);
    return looks(p);
  };
  const straight = turned(1 / 30, 60);
  site.camL.set(1.5, 1.7, 1.5);
  // Two seconds let the turn settle. The camera now stands at atan2(1.5, 1.5), about 0.79 rad to
  // the left, which the two limits enclose.
  const there = turned(1 / 30, 60);
  expect(there - straight).toBeGreaterThan(0.6);
  expect(there - straight).toBeLessThan(0.95);
  // With dt 0, a turn added on top of the last frame's would pile up over these 50 frames; advance
  // therefore straightens the head before each new turn.
  expect(turned(0, 50)).toBeCloseTo(there);
  // Not behind their back.
  site.camL.set(0.3, 1.7, -1.5);
  expect(Math.abs(turned(1 / 30, 60) - straight)).toBeLessThan(0.15);
});

test('people talk when they have stopped for it', () => {
  const { p, poseFigure } = street(0);
  // Being one's own partner is enough, as the hooks are mocks and animPed only asks whether there
  // is a convo.
  p.convo = { with: p };
  poseFigure(p, 0.02, 0, true);
  expect([talk.meet.mock.calls.length > 0, talk.convoTick.mock.calls.length]).toEqual([true, 0]);
  p.stop = 5;
  poseFigure(p, 0.02, 0, false);
  expect(talk.convoTick).toHaveBeenCalledExactlyOnceWith(p, 0.02);
});

test('a parcel is carried between the hands, and set down when they are needed', () => {
  const { p, site, poseFigure } = street(WORKER);
  p.o.position.set(4, 0.12, 9);
  Object.assign(p, { mv: 1.4 });
  for (let i = 0; i < 30; i++) poseFigure(p, 1 / 30, 0, true);
  const { x, y, z } = p.box?.position ?? new Vector3();
  expect(x).toBeCloseTo(4, 0);
  expect(z - 9).toBeGreaterThan(0.2);
  expect(y - 0.12).toBeGreaterThan(0.8);
  expect(p.box?.parent).toBe(site.world);
  p.mv = 0;
  // Each frame closes 6 / 30 of the gap to boxDown 1, so nothing measurable is left after 60. The
  // parcel then lies 0.48 to the side and 0.12 ahead, 0.49 m from the feet.
  for (let i = 0; i < 60; i++) poseFigure(p, 1 / 30, 0, false);
  expect(p.box?.position.y).toBeCloseTo(0.12 + 0.15);
  expect(Math.hypot((p.box?.position.x ?? 0) - 4, (p.box?.position.z ?? 0) - 9)).toBeGreaterThan(0.4);
  // The parcel hangs from the world, not from its carrier, so poseFigure has to hide it before it
  // returns early.
  p.o.visible = false;
  poseFigure(p, 1 / 30, 0, true);
  expect(p.box?.visible).toBe(false);
});

test('a parcel that fell is taken up from where it lies, though its carrier got up elsewhere', () => {
  const { p, poseFigure } = street(WORKER);
  Object.assign(p, { mv: 3, boxDown: 1, boxAt: new Vector3(0.6, 0.15, 1.5) });
  // This is the live position that poseFigure moves, hence the clone before each frame.
  const box = p.box?.position ?? expect.fail();
  box.copy(p.boxAt as Vector3);
  // A place beside the feet would turn with the carrier; boxAt must not. boxDown shrinks by a
  // tenth per frame and falls below 0.01 in the 44th, where boxAt is dropped.
  p.o.rotation.y = 2;
  let most = 0;
  for (let i = 0; i < 90; i++) {
    const before = box.clone();
    poseFigure(p, 1 / 60, 0, true);
    most = Math.max(most, box.distanceTo(before));
  }
  expect(most).toBeLessThan(0.25);
  expect([box.y > 0.8, p.boxAt]).toEqual([true, undefined]);
});

test('whoever is out of sight is left out, unless close', () => {
  const { site, camera, leaveOut } = street(0, 1, 2, 3, SUIT);
  // Cameras look along their negative Z axis, so half a turn makes this one look towards +Z.
  camera.rotation.y = Math.PI;
  camera.updateMatrixWorld();
  site.camL.set(0, 1.7, 0);
  [
    [0, 30],
    [0, -30],
    [3, -8],
    [16, 30],
    [20, 30],
  ].forEach(([x, z], i) => void site.peds[i].o.position.set(x, 0, z));
  leaveOut();
  // The third is behind the camera, but 9 + 64 = 73 m² is within 144. The last two are far off at
  // 28 and 34 degrees from the middle, on either side of the picture's edge.
  expect(site.peds.map((p) => p.body.visible)).toEqual([true, false, true, true, false]);
});

test.each([
  ['a character without clips', true],
  ['a plain figure', false],
])('%s walks with its arms down, and sits', (_, skinned) => {
  const { site, poseFigure } = street();
  site.MODELS.length = 0;
  // Copies, because the other tests need the clips of the shared models. Without clips poseFigure
  // goes on to poseTripo, and without any model to posePlain.
  if (skinned) site.MODELS.push(...models.map((model) => ({ ...model, clips: null })));
  const p = createFigures(site, () => {}).makePed(0);
  const height = (part: Object3D | undefined) => part?.getWorldPosition(new Vector3()).y ?? 0;
  // Hand, knee and hip, in this order. A plain figure is measured at the elbow, and its hand taken
  // to be 0.3 m below.
  const parts = () =>
    skinned
      ? [heightOf(p, 'LeftHand'), heightOf(p, 'LeftLeg'), heightOf(p, 'LeftUpLeg')]
      : [height(p.AL?.el) - 0.3, height(p.L?.knee), height(p.L?.hip)];
  poseFigure(p, 1 / 30, 0, true);
  const [hand, , hip] = parts();
  expect(hand).toBeLessThan(hip + 0.15);
  Object.assign(p, { sitW: 1, walkW: 0 });
  poseFigure(p, 1 / 30, 0, false);
  const [, knee, seat] = parts();
  // Sitting lowers the body by 0.43, and the walk had raised it by up to 0.03. The thigh swings
  // forward by 1.5 rad, nearly level, which brings the knee to the height of the hip.
  expect(hip - seat).toBeCloseTo(0.45, 1);
  expect(Math.abs(knee - seat)).toBeLessThan(0.1);
});
