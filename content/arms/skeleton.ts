// The right arm in millimetres, in the frame of its hand: x towards the thumb, y towards the
// fingers, z out of the palm, the wrist at the origin. The left arm is its mirror image.
import { add, along, between, type Frame, frame, scale, toWorld, unit, type Vec } from './vec';

const UPPER_ARM = 288;
const FOREARM = 289;
const ELBOW_BEND = 50;

interface Finger {
  knuckle: Vec;
  /** degrees that it leans to the thumb's side */
  lean: number;
  /** degrees at its three joints when the hand rests, which the game calls grip 0.3 */
  bend: Vec;
  bones: Vec;
}

const FINGERS: Finger[] = [
  { knuckle: [26, 87, 2], lean: 4, bend: [24, 34, 18], bones: [41, 24, 20] },
  { knuckle: [4.5, 89, 0], lean: 0, bend: [27, 37, 19], bones: [45, 28, 21] },
  { knuckle: [-15, 84, 1.5], lean: -5, bend: [30, 39, 20], bones: [42, 27, 21] },
  { knuckle: [-32, 76, 4], lean: -11, bend: [32, 37, 19], bones: [33, 20, 18] },
];

// The thumb's joints share no plane: here stand the direction of each bone and where its pad looks.
const THUMB_ROOT: Vec = [21, 14, 9];
const THUMB_BONES: Vec = [45, 32, 23];
const THUMB_DIRECTIONS: Vec[] = [
  [0.65, 0.64, 0.41],
  [0.24, 0.86, 0.45],
  [-0.24, 0.88, 0.4],
];
const THUMB_PAD: Vec = [-0.96, -0.26, 0.01];

// The game bends a digit towards the palm, across the line from the head to the tail of its first
// bone. Along the thumb's own bone that would bend it sideways; with the tail turned out like this
// it sweeps over the palm and closes on the fingers.
const THUMB_TAIL: Vec = [0.84, 0.35, 0.42];

/** Thumb first, little finger last: the frames of three bones each, y along the bone, z out of its pad. */
export const digits: Frame[][] = [thumb(), ...FINGERS.map(finger)];
export const boneLengths: Vec[] = [THUMB_BONES, ...FINGERS.map(({ bones }) => bones)];

export interface Bone {
  name: string;
  head: Vec;
  tail: Vec;
  parent: string | null;
}
export const bones: Bone[] = [...armBones(), ...digits.flatMap(digitBones)];

export function boneIndex(name: string) {
  const index = bones.findIndex((bone) => bone.name === name);
  if (index < 0) throw new Error(`The arm has no bone called ${name}`);
  return index;
}
export const headOf = (name: string) => bones[boneIndex(name)].head;

function radians(degrees: number) {
  return (degrees * Math.PI) / 180;
}

function thumb(): Frame[] {
  let at = THUMB_ROOT;
  return THUMB_DIRECTIONS.map((forward, i) => {
    const bone = frame(at, forward, THUMB_PAD);
    at = along(at, bone.y, THUMB_BONES[i]);
    return bone;
  });
}

function finger({ knuckle, lean, bend, bones }: Finger): Frame[] {
  const out: Vec = [Math.sin(radians(lean)), Math.cos(radians(lean)), 0];
  let at = knuckle;
  let angle = 0;
  return bones.map((size, i) => {
    angle += radians(bend[i]);
    const forward = add(scale(out, Math.cos(angle)), [0, 0, Math.sin(angle)]);
    const inside = add(scale(out, -Math.sin(angle)), [0, 0, Math.cos(angle)]);
    const bone = frame(at, forward, inside);
    at = along(at, forward, size);
    return bone;
  });
}

function armBones(): Bone[] {
  const wrist: Vec = [0, 0, 0];
  const elbow: Vec = [0, -FOREARM, 0];
  const bent = radians(ELBOW_BEND);
  const shoulder = along(elbow, [Math.sin(bent), -Math.cos(bent), 0], UPPER_ARM);
  const upperHalf = between(shoulder, elbow, 0.5);
  const lowerHalf = between(elbow, wrist, 0.5);
  return [
    { name: 'upperarm01', head: shoulder, tail: upperHalf, parent: null },
    { name: 'upperarm02', head: upperHalf, tail: elbow, parent: 'upperarm01' },
    { name: 'lowerarm01', head: elbow, tail: lowerHalf, parent: 'upperarm02' },
    { name: 'lowerarm02', head: lowerHalf, tail: wrist, parent: 'lowerarm01' },
    { name: 'wrist', head: wrist, tail: [2, 22, 0], parent: 'lowerarm02' },
    ...FINGERS.map(({ knuckle }, i) => ({
      name: `metacarpal${i + 1}`,
      head: scale(knuckle, 0.25),
      tail: knuckle,
      parent: 'wrist',
    })),
  ];
}

function digitBones(joints: Frame[], digit: number): Bone[] {
  const name = `finger${digit + 1}`;
  const root = digit ? `metacarpal${digit}` : 'wrist';
  return joints.map((joint, i) => {
    const end = toWorld(joint, [0, boneLengths[digit][i], 0]);
    const turnedOut = along(joint.at, unit(THUMB_TAIL), THUMB_BONES[0]);
    return {
      name: `${name}-${i + 1}`,
      head: joint.at,
      tail: digit + i ? end : turnedOut,
      parent: i ? `${name}-${i}` : root,
    };
  });
}
