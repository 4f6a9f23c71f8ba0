/*
 * Bakes the library's clips onto skeletons built here, and checks that bones come to the same
 * places as in the library's own character. One helper works out those places from the raw clip
 * data, another builds a scaled model from a table of parents, and the main test plays the baked
 * clips and compares the two in the frame's space. The remaining tests hand retarget an altered
 * library or model and look at the tracks, or at the null it returns. The library is read once for
 * all of them, so they alter copies.
 */
import { readFileSync } from 'node:fs';
import {
  Bone,
  BufferGeometry,
  Group,
  type Object3D,
  Quaternion,
  Skeleton,
  SkinnedMesh,
  Vector3,
} from 'three';
import { describe, expect, test } from 'vitest';
import type { AnimLibraryFile } from './animlibrary';
import { Anim } from './npcanim';
import { retarget } from './retarget';
import { canonBone, PARENT } from './skeleton';

/**
 * The path is relative to the working directory, so the tests must be run from the folder that
 * holds public.
 */
const library: AnimLibraryFile = JSON.parse(readFileSync('public/models/anim-ual.json', 'utf8'));
const SIZE = 0.8;

/** Where the library's own character has a bone in a frame. */
function sourcePlace(name: string, clip: string, f: number): Vector3 {
  // Per frame, hips holds three numbers and each list in q four; a rest entry is a rotation
  // followed by a place, hence the offset 4 below. The rotations in q are not relative to the
  // parent, so one of them turns the whole way to a child. Using it as it is needs rest rotations
  // that turn nothing; bakeClip takes them out with sourceInverse.
  const { q, hips } = library.clips[clip];
  const parent: string | undefined = PARENT[name as keyof typeof PARENT];
  if (!parent) return new Vector3().fromArray(hips, f * 3);
  const rest = (bone: string) => new Vector3().fromArray(library.rest[bone], 4);
  const way = rest(name).sub(rest(parent));
  return sourcePlace(parent, clip, f).add(way.applyQuaternion(new Quaternion().fromArray(q[parent], f * 4)));
}

const SIDES = ['L', 'R'];
const CANONICAL = { Hips: '', ...PARENT };
/** Legs hang from a body bone beside the hips, feet from the root; there are no toes. */
const MODULAR: Record<string, string> = {
  Root: '',
  Body: 'Root',
  Hips: 'Body',
  Abdomen: 'Hips',
  Torso: 'Abdomen',
  Chest: 'Torso',
  Neck: 'Chest',
  Head: 'Neck',
  ...Object.fromEntries(
    SIDES.flatMap((side) => [
      [`Shoulder${side}`, 'Chest'],
      [`UpperArm${side}`, `Shoulder${side}`],
      [`LowerArm${side}`, `UpperArm${side}`],
      [`Wrist${side}`, `LowerArm${side}`],
      [`UpperLeg${side}`, 'Body'],
      [`LowerLeg${side}`, `UpperLeg${side}`],
      [`Foot${side}`, 'Root'],
    ]),
  ),
};
/**
 * Parents need the prefix as well, since build looks them up by the same names.
 */
const prefixed = Object.fromEntries(
  Object.entries(CANONICAL).map(([name, parent]) => [`mixamorig_${name}`, parent && `mixamorig_${parent}`]),
);

interface Made {
  parents: Record<string, string>;
  /** Gives every bone axes of its own. */
  twisted?: boolean;
  /** Turns these in the file's pose, which is then not the one that the skin was bound in. */
  posed?: RegExp;
}
/**
 * Each model needs another part of retarget. Bones in between are skipped by nearest and made up
 * for by the rotation in between. Legs beside the hips make isCarried true, so the hips' parent
 * gets a track of its own. Only then are rests read from the bind matrices, so the posed model has
 * to have such legs too.
 */
const MODELS: Record<string, Made> = {
  'the same skeleton': { parents: CANONICAL },
  'other names and axes': { parents: prefixed, twisted: true },
  'bones of its own between the known ones': {
    parents: { ...CANONICAL, Neck: 'Collar', Collar: 'Spine2', LeftLeg: 'Thigh', Thigh: 'LeftUpLeg' },
    twisted: true,
  },
  'legs that hang beside the hips': { parents: MODULAR, twisted: true },
  'a pose that is no T-pose': { parents: MODULAR, twisted: true, posed: /Abdomen|Chest|Head|Arm/ },
};

/** A scaled copy of the library's character, standing somewhere in the world. */
function build({ parents, twisted, posed }: Made) {
  const frame = new Group();
  // Away from the origin and turned, so that mixing up world space and the frame's space shows as
  // a wrong place.
  frame.position.set(3, 0.5, -2);
  frame.rotation.y = 0.7;
  const root = new Group();
  root.scale.setScalar(SIZE);
  frame.add(root);
  const bones = new Map<string, Bone>();
  // Makes the parents first, so the table may list a bone before its parent, as it does with Neck
  // and Collar. A bone that exists already is returned, not made twice.
  const add = (name: string): Object3D => {
    const known = bones.get(name);
    if (known || !name) return known ?? root;
    const parent = add(parents[name]);
    const bone = new Bone();
    bone.name = name;
    bones.set(name, bone);
    parent.add(bone);
    frame.updateMatrixWorld(true);
    // Rest places are in root's space before scaling. Bones that the library doesn't know all get
    // the same made-up spot; they still have to pass on the movement.
    const rest = library.rest[canonBone(name)];
    const at = rest ? new Vector3().fromArray(rest, 4) : new Vector3(0.02, 0.9, 0.01);
    bone.position.copy(parent.worldToLocal(root.localToWorld(at)));
    // The bone is already in the map, so this starts at 1 and gives each bone another rotation.
    // With w at 1 the length can't be zero. Children are placed after their parent has been
    // twisted, so only axes change, not places.
    const i = bones.size;
    if (twisted) bone.quaternion.set(Math.sin(i), Math.cos(3 * i), Math.sin(5 * i), 1).normalize();
    return bone;
  };
  for (const name of Object.keys(parents)) add(name);
  const skin = new SkinnedMesh(new BufferGeometry());
  root.add(skin);
  // A new Skeleton takes its inverses from the bones' world matrices, so these must be current
  // here, and the posing must wait until after the bind.
  frame.updateMatrixWorld(true);
  skin.bind(new Skeleton([...bones.values()]));
  for (const [name, bone] of bones) if (posed?.test(name)) bone.rotateX(0.4).rotateZ(-0.6);
  return { frame, root, bones };
}

describe.each(Object.entries(MODELS))('a model with %s', (_, made) => {
  test.each(['Walk_Loop', 'Crouch_Idle_Loop', 'Dance_Loop'])('does what the library does: %s', (clip) => {
    const { frame, root, bones } = build(made);
    const set = retarget(library, root, frame);
    if (!set) throw new Error('Nothing was baked.');
    const anim = new Anim(root, set);
    anim.play(clip);
    for (const f of [0, 5, 11]) {
      // Seconds since the last update, not since the start: 0, then 5 frames, then 6 more make
      // frame 11 at 24 frames a second.
      anim.update(f === 0 ? 0 : f === 5 ? 5 / 24 : 6 / 24);
      frame.updateMatrixWorld(true);
      for (const [name, bone] of bones) {
        const canonical = canonBone(name);
        if (!library.rest[canonical]) continue;
        // Retargeting scales the way of the hips by the ratio of hip heights, here 0.8, so the
        // whole wanted place scales with SIZE.
        const wanted = sourcePlace(canonical, clip, f).multiplyScalar(SIZE);
        const found = frame.worldToLocal(bone.getWorldPosition(new Vector3()));
        expect(found.distanceTo(wanted), `${name} in frame ${f}`).toBeLessThan(0.002);
      }
    }
  });
});

test('a library that faces another way moves people just the same', () => {
  const turn = new Quaternion().setFromAxisAngle(new Vector3(0, 1, 0), Math.PI / 2);
  // Any rotation will do: it stands for bones whose own axes differ from those of the character.
  const axes = new Quaternion(0.1, 0.5, -0.3, 0.8).normalize();
  const turned = (numbers: number[], at: number) =>
    new Vector3().fromArray(numbers, at).applyQuaternion(turn).toArray();
  const { q, hips, ...clip } = library.clips.Dance_Loop;
  const back = turn.clone().invert();
  // Places are turned by a quarter. A rotation q becomes turn * q * back * axes, and a rest
  // becomes axes, so q times the inverse rest leaves turn * q * back: the old movement seen from
  // the new side. The facing that retarget takes from the arms must undo the rest.
  const other: AnimLibraryFile = {
    ...library,
    rest: Object.fromEntries(
      Object.entries(library.rest).map(([name, rest]) => [name, [...axes.toArray(), ...turned(rest, 4)]]),
    ),
    clips: {
      Dance_Loop: {
        ...clip,
        hips: Array.from({ length: clip.n }, (_, f) => turned(hips, f * 3)).flat(),
        q: Object.fromEntries(
          Object.entries(q).map(([name, list]) => [
            name,
            Array.from({ length: clip.n }, (_, f) =>
              new Quaternion()
                .fromArray(list, f * 4)
                .premultiply(turn)
                .multiply(back)
                .multiply(axes)
                .toArray(),
            ).flat(),
          ]),
        ),
      },
    },
  };
  const { frame, root } = build(MODELS['other names and axes']);
  const usual = retarget(library, root, frame)?.Dance_Loop.tracks ?? [];
  const result = retarget(other, root, frame)?.Dance_Loop.tracks ?? [];
  expect(result.length).toBe(usual.length);
  result.forEach((track, i) => {
    // Steps of 7 share no factor with 3 or 4, so every component of places and rotations gets its
    // turn.
    for (let k = 0; k < track.values.length; k += 7)
      expect(track.values[k], track.name).toBeCloseTo(usual[i].values[k], 3);
  });
});

test('keys lie a frame apart up to the very end, and rotations never change their sign', () => {
  const { frame, root } = build(MODELS['a pose that is no T-pose']);
  // The same rotations, written with the other sign in every second frame.
  const flickering = structuredClone(library);
  // Four numbers make one rotation, so floor(k / 4) is the frame.
  for (const list of Object.values(flickering.clips.Idle_Loop.q))
    for (let k = 0; k < list.length; k++) if (Math.floor(k / 4) % 2) list[k] = -list[k];
  const idle = retarget(flickering, root, frame)?.Idle_Loop;
  if (!idle) throw new Error('Nothing was baked.');
  expect(idle.duration).toBe(2.5);
  for (const { name, times, values } of idle.tracks) {
    // 2.5 s at 24 frames a second are 60 steps and so 61 keys. The last one must lie exactly on
    // the duration.
    expect(times.length).toBe(61);
    expect(times[1]).toBeCloseTo(1 / 24, 6);
    expect(times[60]).toBe(2.5);
    for (let k = 4; name.endsWith('quaternion') && k < values.length; k += 4)
      expect(
        new Quaternion().fromArray(values, k).dot(new Quaternion().fromArray(values, k - 4)),
      ).toBeGreaterThan(0);
  }
});

test.each(['Hips', 'LeftArm', 'RightArm'])('a model without %s is not animated', (missing) => {
  const { frame, root, bones } = build(MODELS['the same skeleton']);
  const bone = bones.get(missing);
  // Bones are found by name, so a new name hides this one while its children keep their places.
  if (bone) bone.name = 'Tail';
  expect(retarget(library, root, frame)).toBeNull();
});

test('a source that lies on the floor does not make giants', () => {
  const { frame, root } = build(MODELS['the same skeleton']);
  const low = structuredClone(library);
  // Brings the old rest height down to 0.1; the further 0.3 in each frame's height then is a rise
  // above the new rest.
  const lift = 0.1 - library.rest.Hips[5];
  low.rest.Hips[5] = 0.1;
  const clip = low.clips.Idle_Loop;
  low.clips = { Idle_Loop: { ...clip, hips: clip.hips.map((v, i) => (i % 3 === 1 ? v + lift + 0.3 : v)) } };
  const track = retarget(low, root, frame)?.Idle_Loop.tracks.find(({ name }) => name === 'Hips.position');
  // A rise of 0.3 m counts as the whole height of the hips, not as three times that.
  const height = library.rest.Hips[5];
  // With h for height, the scale is 0.8h / 0.3, as hips at 0.1 count as 0.3. The rise of 0.3
  // becomes 0.8h on top of hips at 0.8h, and root's scale of 0.8 cancels: 2h. What the clip itself
  // moves in its first frame grows by h / 0.3.
  const still = (clip.hips[1] - height) * (height / 0.3);
  expect(track?.values[1]).toBeCloseTo(height * 2 + still, 2);
});
