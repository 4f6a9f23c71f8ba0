// The skeleton that all people share: 22 bones, and where their joints sit in a T-pose, in metres. It stands
// on y 0, faces +Z with its left side at +X, and belongs to a body 1.75 m tall.
import { PARENT as ABOVE, type BoneName } from '../../src/district/figures/skeleton';
import { lerp, type Vec } from './numbers';

export const PATTERN_HEIGHT = 1.75;

export type { BoneName };
export type Side = 'Left' | 'Right';

export const PARENT: Record<BoneName, BoneName | null> = { Hips: null, ...ABOVE };
/** Every bone after its parent. */
export const BONES = Object.keys(PARENT) as BoneName[];

/** Of the left side; the right one is its mirror image. */
export interface Joints {
  shoulder: Vec;
  elbow: Vec;
  wrist: Vec;
  hip: Vec;
  knee: Vec;
  ankle: Vec;
  toes: Vec;
}

/** `man` runs from 0, a woman, to 1; shoulders may be `wider` by metres. */
export function jointsOf(man: number, wider = 0): Joints {
  const shoulder: Vec = [lerp(0.147, 0.172, man) + wider, lerp(1.398, 1.408, man), -0.018];
  const arm = lerp(0.97, 1, man);
  const stance = lerp(0.076, 0.086, man);
  return {
    shoulder,
    elbow: [shoulder[0] + 0.275 * arm, shoulder[1], shoulder[2]],
    wrist: [shoulder[0] + 0.52 * arm, shoulder[1], shoulder[2]],
    hip: [0.09, 0.905, -0.004],
    knee: [lerp(0.08, 0.087, man), 0.49, 0.001],
    ankle: [stance, 0.08, -0.022],
    toes: [stance + 0.004, 0.028, 0.105],
  };
}

/** Where every bone begins. */
export function placesOf(joints: Joints): Record<BoneName, Vec> {
  const limbs: Record<string, Vec> = {
    Shoulder: [0.03, 1.42, -0.016],
    Arm: joints.shoulder,
    ForeArm: joints.elbow,
    Hand: joints.wrist,
    UpLeg: joints.hip,
    Leg: joints.knee,
    Foot: joints.ankle,
    ToeBase: joints.toes,
  };
  const places: Record<string, Vec> = {
    Hips: [0, 0.955, -0.004],
    Spine: [0, 1.04, -0.01],
    Spine1: [0, 1.14, -0.014],
    Spine2: [0, 1.26, -0.02],
    Neck: [0, 1.455, -0.028],
    Head: [0, 1.545, -0.012],
  };
  for (const [name, [x, y, z]] of Object.entries(limbs)) {
    places[`Left${name}`] = [x, y, z];
    places[`Right${name}`] = [-x, y, z];
  }
  return places as Record<BoneName, Vec>;
}
