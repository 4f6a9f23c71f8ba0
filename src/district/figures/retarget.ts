// Carries the library's clips over to a model whose skeleton has other names, axes, proportions and parents.
// Every place and rotation is worked out in the space of `frame`, the group in which the character faces +Z;
// only what goes into the tracks is local to a bone's parent.
import {
  AnimationClip,
  type Bone,
  Matrix4,
  type Object3D,
  Quaternion,
  QuaternionKeyframeTrack,
  type SkinnedMesh,
  Vector3,
  VectorKeyframeTrack,
} from 'three';
import { once } from '../../room/lazy';
import { type AnimLibraryFile, FPS, type LibraryClip } from './animlibrary';
import { canonBone, PARENT } from './skeleton';

/** Clips by name, with tracks for the bones of one model. */
export type ClipSet = Record<string, AnimationClip>;

/** Lower hips than this belong to no standing character, in metres. */
const LOWEST_HIPS = 0.3;

interface Joint {
  bone: Bone;
  name: string;
  /** Rotation in the model's T-pose. */
  rest: Quaternion;
  /** Inverse rotation in the library's T-pose. */
  sourceInverse: Quaternion;
  /** Index of the nearest joint above, or -1; and the rotation between it and the bone's own parent. */
  above: number;
  between: Quaternion;
  /** In rigs whose hips carry nothing: the joint's canonical parent and the way from there, as that one is turned. */
  from: number;
  way: Vector3 | null;
  /** Set when the bone must be moved too: into its parent's space. */
  toParent: Matrix4 | null;
  /** Its parent already moves with the hips. */
  carried: boolean;
}

interface Rig {
  joints: Joint[];
  /** Moves the whole character; the hips themselves, unless their parent holds the legs too. */
  carrier: Bone;
  isCarried: boolean;
  carrierAt: Vector3;
  carrierToParent: Matrix4;
  hipsAt: Vector3;
  /** Turns the library's directions into the model's. */
  turn: Quaternion;
  sourceHips: Vector3;
  size: number;
}

/** Null when the model has no hips or lacks an upper arm. */
export function retarget(library: AnimLibraryFile, root: Object3D, frame: Object3D): ClipSet | null {
  const rig = rigOf(library, root, frame);
  if (!rig) return null;
  // Each clip is worked out when it is first played: a street full of characters would take long all at once.
  const clips: ClipSet = {};
  for (const [name, clip] of Object.entries(library.clips)) {
    Object.defineProperty(clips, name, { enumerable: true, get: once(() => bakeClip(rig, name, clip)) });
  }
  return clips;
}

function rigOf(library: AnimLibraryFile, root: Object3D, frame: Object3D): Rig | null {
  root.updateWorldMatrix(true, true);
  frame.updateWorldMatrix(true, false);
  const bones = new Map<string, Bone>();
  root.traverse((object) => {
    if ((object as Bone).isBone) bones.set(canonBone(object.name), object as Bone);
  });
  const hips = bones.get('Hips');
  const leftArm = bones.get('LeftArm');
  const rightArm = bones.get('RightArm');
  if (!hips || !leftArm || !rightArm) return null;

  const toFrame = frame.matrixWorld.clone().invert();
  const poseNow = (object: Object3D) => new Pose(toFrame, object.matrixWorld);
  const leg = bones.get('LeftUpLeg');
  const isCarried = (hips.parent as Bone | null)?.isBone === true && leg !== undefined && leg.parent !== hips;
  const bound = isCarried ? bindMatrices(root) : new Map<Bone, Matrix4>();
  const poseAtRest = (bone: Bone) => new Pose(toFrame, bound.get(bone) ?? bone.matrixWorld);

  const names = library.bones.filter((name) => bones.has(name));
  const matched = names.map((name) => bones.get(name) as Bone);
  const rests = matched.map(poseAtRest);
  const intoParent = (bone: Bone) =>
    new Matrix4().multiplyMatrices(
      bone.parent ? bone.parent.matrixWorld.clone().invert() : new Matrix4(),
      frame.matrixWorld,
    );

  /** Whether a joint's place follows from the hips', over a whole chain of bones. */
  const known: boolean[] = [];
  const joints = matched.map((bone, i): Joint => {
    const name = names[i];
    const parentName: string | undefined = PARENT[name as keyof typeof PARENT];
    const from = parentName ? names.indexOf(parentName) : -1;
    const above = nearest(bone, matched);
    const parent = bone.parent ? poseNow(bone.parent).turn : new Quaternion();
    const between = above < 0 ? parent : poseNow(matched[above]).turn.invert().multiply(parent);
    known.push(bone === hips || (isCarried && from >= 0 && known[from]));
    const moves = known[i] && (bone === hips || bone.parent !== matched[from]);
    let way: Vector3 | null = null;
    if (known[i] && from >= 0) {
      const long = poseNow(bone).at.distanceTo(poseNow(matched[from]).at);
      way = rests[i].at.clone().sub(rests[from].at).setLength(long);
      way.applyQuaternion(rests[from].turn.clone().invert());
    }
    return {
      bone,
      name,
      rest: rests[i].turn,
      sourceInverse: new Quaternion().fromArray(library.rest[name]).normalize().invert(),
      above,
      between,
      from,
      way,
      toParent: moves ? intoParent(bone) : null,
      carried: isCarried && bone.parent === hips.parent,
    };
  });

  const sourcePlace = (name: string) => new Vector3().fromArray(library.rest[name], 4);
  const sourceHips = sourcePlace('Hips');
  const hipsAt = poseNow(hips).at;
  const carrier = isCarried ? (hips.parent as Bone) : hips;
  const ahead = facing(sourcePlace('LeftArm').sub(sourcePlace('RightArm')));
  const left = poseAtRest(leftArm).at.sub(poseAtRest(rightArm).at);
  return {
    joints,
    carrier,
    isCarried,
    carrierAt: poseNow(carrier).at,
    carrierToParent: intoParent(carrier),
    hipsAt,
    turn: facing(left).multiply(ahead.invert()),
    sourceHips,
    size: hipsAt.y / Math.max(LOWEST_HIPS, sourceHips.y),
  };
}

/** Place and rotation in the frame's space. */
class Pose {
  readonly at = new Vector3();
  readonly turn = new Quaternion();
  constructor(toFrame: Matrix4, world: Matrix4) {
    new Matrix4().multiplyMatrices(toFrame, world).decompose(this.at, this.turn, new Vector3());
  }
}

/** Where bones were in the world when the skin was bound to them: a T-pose, whatever the file poses them in. */
export function bindMatrices(root: Object3D) {
  const found = new Map<Bone, Matrix4>();
  root.traverse((object) => {
    const mesh = object as SkinnedMesh;
    if (!mesh.isSkinnedMesh) return;
    const toWorld = mesh.matrixWorld.clone().multiply(mesh.bindMatrix.clone().invert());
    mesh.skeleton.bones.forEach((bone, i) => {
      if (!found.has(bone))
        found.set(bone, toWorld.clone().multiply(mesh.skeleton.boneInverses[i].clone().invert()));
    });
  });
  return found;
}

function nearest(bone: Bone, among: Bone[]) {
  let parent = bone.parent;
  while (parent && !among.includes(parent as Bone)) parent = parent.parent;
  return parent ? among.indexOf(parent as Bone) : -1;
}

/** The rotation whose X axis is the level part of `left`, with Y up. */
function facing(left: Vector3) {
  const x = left.clone().setY(0).normalize();
  const up = new Vector3(0, 1, 0);
  return new Quaternion().setFromRotationMatrix(new Matrix4().makeBasis(x, up, x.clone().cross(up)));
}

function bakeClip(rig: Rig, name: string, { dur, n, q, hips }: LibraryClip): AnimationClip {
  const { joints, carrier, isCarried, carrierAt, carrierToParent, hipsAt, turn, sourceHips, size } = rig;
  const times = Float32Array.from({ length: n }, (_, f) => Math.min(f / FPS, dur));
  const turns = joints.map(() => new Float32Array(n * 4));
  const places = joints.map(({ toParent }) => (toParent ? new Float32Array(n * 3) : null));
  const carried = isCarried ? new Float32Array(n * 3) : null;
  const back = turn.clone().invert();
  const world = joints.map(() => new Quaternion());
  const at = joints.map(() => new Vector3());
  const last = joints.map(() => new Quaternion());
  const local = new Quaternion();
  const moved = new Vector3();
  const place = new Vector3();

  for (let f = 0; f < n; f++) {
    // How far each bone is turned out of the T-pose is the same for both skeletons, seen from the character.
    joints.forEach(({ name: bone, sourceInverse, rest }, i) => {
      world[i]
        .fromArray(q[bone], f * 4)
        .normalize()
        .multiply(sourceInverse);
      world[i].premultiply(turn).multiply(back).multiply(rest);
    });
    joints.forEach(({ above, between }, i) => {
      local.copy(between);
      if (above >= 0) local.premultiply(world[above]);
      local.invert().multiply(world[i]);
      // q and -q are one rotation, but the way from one to the other is a full turn.
      if (f > 0 && local.dot(last[i]) < 0) local.set(-local.x, -local.y, -local.z, -local.w);
      last[i].copy(local);
      local.toArray(turns[i], f * 4);
    });

    moved
      .fromArray(hips, f * 3)
      .sub(sourceHips)
      .applyQuaternion(turn)
      .multiplyScalar(size);
    joints.forEach(({ name: bone, from, way }, i) => {
      if (bone === 'Hips') at[i].addVectors(hipsAt, moved);
      else if (way) at[i].copy(way).applyQuaternion(world[from]).add(at[from]);
    });
    joints.forEach(({ toParent, carried: rides }, i) => {
      const track = places[i];
      if (!toParent || !track) return;
      place.copy(at[i]);
      if (rides) place.sub(moved);
      place.applyMatrix4(toParent).toArray(track, f * 3);
    });
    if (carried)
      place
        .addVectors(carrierAt, moved)
        .applyMatrix4(carrierToParent)
        .toArray(carried, f * 3);
  }

  const tracks = joints.flatMap(({ bone }, i) => {
    const track = places[i];
    const turning = new QuaternionKeyframeTrack(`${bone.name}.quaternion`, times, turns[i]);
    return track ? [turning, new VectorKeyframeTrack(`${bone.name}.position`, times, track)] : [turning];
  });
  if (carried) tracks.push(new VectorKeyframeTrack(`${carrier.name}.position`, times, carried));
  return new AnimationClip(name, dur, tracks);
}
