// The skeleton that every character is seen as, whatever its bones are called: 22 bones with canonical names.

/** Canonical parent of every bone but the hips; parents come before their children. */
export const PARENT = {
  Spine: 'Hips',
  Spine1: 'Spine',
  Spine2: 'Spine1',
  Neck: 'Spine2',
  Head: 'Neck',
  LeftShoulder: 'Spine2',
  LeftArm: 'LeftShoulder',
  LeftForeArm: 'LeftArm',
  LeftHand: 'LeftForeArm',
  RightShoulder: 'Spine2',
  RightArm: 'RightShoulder',
  RightForeArm: 'RightArm',
  RightHand: 'RightForeArm',
  LeftUpLeg: 'Hips',
  LeftLeg: 'LeftUpLeg',
  LeftFoot: 'LeftLeg',
  LeftToeBase: 'LeftFoot',
  RightUpLeg: 'Hips',
  RightLeg: 'RightUpLeg',
  RightFoot: 'RightLeg',
  RightToeBase: 'RightFoot',
} as const;
export type BoneName = 'Hips' | keyof typeof PARENT;

const TRUNK: Record<string, string> = { Abdomen: 'Spine', Torso: 'Spine1', Chest: 'Spine2' };
const LIMBS: Record<string, string> = {
  Shoulder: 'Shoulder',
  UpperArm: 'Arm',
  LowerArm: 'ForeArm',
  Wrist: 'Hand',
  UpperLeg: 'UpLeg',
  LowerLeg: 'Leg',
  Foot: 'Foot',
};
const SIDED = new RegExp(`^(${Object.keys(LIMBS).join('|')})[._]?([LR])$`);

/** The canonical name of a bone; names that nobody knows stay as they are. */
export function canonBone(name: string): string {
  const bare = name.replace(/^mixamorig[:_]?/, '');
  const sided = SIDED.exec(bare);
  if (sided) return (sided[2] === 'L' ? 'Left' : 'Right') + LIMBS[sided[1]];
  return Object.hasOwn(TRUNK, bare) ? TRUNK[bare] : bare;
}
