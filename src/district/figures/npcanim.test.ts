/*
 * Checks the bone names, the loading of the clip library and the clip player. The library tests
 * answer `fetch` themselves, with the real file or with broken answers, and then ask `bakeFor`
 * what is left. The player tests use clips that move one object at half a metre a second, so its x
 * tells the clip's time and its y how much of each clip is in the pose.
 */
import { readFileSync } from 'node:fs';
import { AnimationClip, Bone, Group, Object3D, VectorKeyframeTrack } from 'three';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Anim, bakeFor, canonBone, loadUAL } from './npcanim';

// Names without a counterpart come back unchanged. The last one is also a property that plain
// objects inherit, which a lookup by name must not find.
test.each([
  ['mixamorig:LeftForeArm', 'LeftForeArm'],
  ['mixamorig_Hips', 'Hips'],
  ['mixamorigRightToeBase', 'RightToeBase'],
  ['LowerLeg.R', 'RightLeg'],
  ['LowerLegR', 'RightLeg'],
  ['UpperArm_L', 'LeftArm'],
  ['WristL', 'LeftHand'],
  ['Abdomen', 'Spine'],
  ['Torso', 'Spine1'],
  ['Chest', 'Spine2'],
  ['Head', 'Head'],
  ['Tail', 'Tail'],
  ['constructor', 'constructor'],
])('the bone %s is %s', (name, canonical) => {
  expect(canonBone(name)).toBe(canonical);
});

describe('the library', () => {
  const text = readFileSync('public/models/anim-ual.json', 'utf8');
  const serve = (answer: () => Promise<Response>) => vi.stubGlobal('fetch', vi.fn(answer));
  const warn = vi.spyOn(console, 'warn');
  beforeEach(() => void warn.mockReset().mockImplementation(() => {}));
  afterEach(() => void vi.unstubAllGlobals());

  const person = () => {
    const root = new Group();
    for (const name of ['Hips', 'LeftArm', 'RightArm']) {
      const bone = new Bone();
      bone.name = name;
      bone.position.set(name === 'Hips' ? 0 : name === 'LeftArm' ? 0.2 : -0.2, 1, 0);
      root.add(bone);
    }
    return root;
  };

  test('is loaded from its place, and then fits people', async () => {
    serve(async () => new Response(text));
    expect(await loadUAL()).toBe(true);
    expect(fetch).toHaveBeenCalledWith('models/anim-ual.json');
    const root = person();
    expect(Object.keys(bakeFor(root, root) ?? {})).toHaveLength(20);
    expect(warn).not.toHaveBeenCalled();
  });

  const broken = JSON.parse(text);
  // Only this one list is altered, so the fault has to be found inside a clip.
  broken.clips.Yes.q.Head.length = 7;
  test.each<[string, () => Promise<Response>]>([
    ['cannot be reached', () => Promise.reject(new TypeError('offline'))],
    ['is missing', async () => new Response('', { status: 404 })],
    ['is a web page', async () => new Response('<!doctype html>')],
    ['is something else', async () => new Response('null')],
    ['has lost a part of a clip', async () => new Response(JSON.stringify(broken))],
  ])('that %s is done without', async (_, answer) => {
    // A good library is loaded first, because a failed load must also clear the one kept from
    // before.
    serve(async () => new Response(text));
    await loadUAL();
    serve(answer);
    expect(await loadUAL()).toBe(false);
    expect(warn.mock.calls).toEqual([['animacje UAL', expect.anything()]]);
    const root = person();
    expect(bakeFor(root, root)).toBeNull();
  });
});

describe('the clip player', () => {
  /** Each clip is 2 s long and moves the figure from its own place by 1 m to the side. */
  const clip = (name: string, y: number) =>
    new AnimationClip(name, 2, [new VectorKeyframeTrack('.position', [0, 2], [0, y, 0, 1, y, 0])]);
  const clips = { Low: clip('Low', 0), High: clip('High', 1), Top: clip('Top', 1) };
  const enter = () => {
    const root = new Object3D();
    return { root, anim: new Anim(root, clips) };
  };

  test('has nothing left before it plays, and refuses what it lacks', () => {
    const { anim, root } = enter();
    expect(anim.left()).toBe(0);
    expect(anim.play('Low')).toBe(true);
    anim.update(0.5);
    expect(anim.play('Sleep')).toBe(false);
    // Plain objects inherit this name, so only the set's own keys may count as clips.
    expect(anim.play('toString')).toBe(false);
    expect(anim.name).toBe('Low');
    expect(root.position.x).toBeCloseTo(0.25);
    expect(anim.left()).toBeCloseTo(1.5);
  });

  test('plays on when asked for the same clip, only at the new speed', () => {
    const { anim, root } = enter();
    anim.play('Low', { offset: 0.25 });
    anim.update(0.5);
    anim.play('Low', { speed: 0.5, offset: 0 });
    anim.update(0.5);
    // It starts at 0.25 · 2 s = 0.5 s; half a second at full speed and half a second at half speed
    // lead to 1.25 s, which is 0.625 m. The second offset is ignored.
    expect(root.position.x).toBeCloseTo(0.625);
    anim.speed(2);
    anim.update(0.25);
    // At double speed 0.25 s adds 0.5 s: 1.75 s, and then 2.25 s, which wraps to 0.25 s.
    expect(root.position.x).toBeCloseTo(0.875);
    anim.update(0.25);
    expect(root.position.x).toBeCloseTo(0.125);
  });

  test('holds the last frame of a clip played once, and starts it anew when asked again', () => {
    const { anim, root } = enter();
    anim.play('Low', { once: true });
    anim.update(5);
    expect(root.position.x).toBe(1);
    expect(anim.left()).toBe(0);
    anim.play('Low', { once: true });
    anim.update(0.5);
    expect(root.position.x).toBeCloseTo(0.25);
  });

  test('loops a clip that was played once, from where it is', () => {
    const { anim, root } = enter();
    anim.play('Low', { once: true });
    anim.update(1.5);
    anim.play('Low');
    anim.update(0.25);
    expect(root.position.x).toBeCloseTo(0.875);
    anim.play('Low', { once: true });
    anim.update(5);
    // The held clip stands at its end, so looping carries it over to the beginning: 2.5 s wraps to
    // 0.5 s.
    anim.play('Low');
    anim.update(0.5);
    expect(root.position.x).toBeCloseTo(0.25);
  });

  test('fades from clip to clip without a jump, also when it changes its mind', () => {
    const { anim, root } = enter();
    anim.play('Low');
    anim.update(0.1);
    anim.play('High', { fade: 1 });
    anim.update(0.3);
    expect(root.position.y).toBeCloseTo(0.3);
    anim.play('Top', { fade: 1 });
    anim.update(0.001);
    // Top starts from the mixture as it stands, 0.7 Low and 0.3 High; a thousandth of the fade
    // later y is 0.3007.
    expect(root.position.y).toBeCloseTo(0.3, 2);
    anim.update(1);
    expect(root.position.y).toBe(1);
    anim.play('Low', { fade: 0 });
    anim.update(0);
    expect(root.position.y).toBe(0);
  });

  test('never falls back to the pose before all clips, however often it changes its mind', () => {
    const { anim, root } = enter();
    // The mixer fills missing weight with this pose: a missing share of 1 % would already pull y
    // down to 0.49.
    root.position.y = -50;
    for (const name of ['High', 'Top', 'High', 'Top', 'High']) {
      anim.play(name, { fade: 0.3 });
      // Five steps make 0.15 s, so the next change comes halfway through a fade.
      for (let i = 0; i < 5; i++) {
        anim.update(0.03);
        expect(root.position.y).toBeCloseTo(1);
      }
    }
  });

  test('goes on with a walk that has not quite ended', () => {
    const { anim, root } = enter();
    anim.play('Low');
    anim.update(1);
    anim.play('High', { fade: 1 });
    anim.update(0.1);
    anim.play('Low', { fade: 1 });
    anim.update(0.001);
    // Low still has a share of 0.9 and goes on from 1.1 s, at 0.55 m; begun anew, it would pull x
    // to nearly 0.
    expect(root.position.x).toBeGreaterThan(0.4);
  });
});
