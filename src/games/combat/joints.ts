// The ragdoll's joints, by the canonical names of their bones, and what holds them together.

/** In the order in which they are moved. */
export const JN = [
  'Hips',
  'Chest',
  'Head',
  'LeftArm',
  'LeftForeArm',
  'LeftHand',
  'RightArm',
  'RightForeArm',
  'RightHand',
  'LeftUpLeg',
  'LeftLeg',
  'LeftFoot',
  'RightUpLeg',
  'RightLeg',
  'RightFoot',
] as const;
export type Joint = (typeof JN)[number];

/** Keep their distance; stiffness 1 when not given. */
export const LINKS: readonly (readonly [Joint, Joint, number?])[] = [
  ['LeftArm', 'LeftForeArm'],
  ['LeftForeArm', 'LeftHand'],
  ['RightArm', 'RightForeArm'],
  ['RightForeArm', 'RightHand'],
  ['LeftUpLeg', 'LeftLeg'],
  ['LeftLeg', 'LeftFoot'],
  ['RightUpLeg', 'RightLeg'],
  ['RightLeg', 'RightFoot'],
  ['Chest', 'Head', 0.9],
  ['LeftArm', 'Head', 0.5],
  ['RightArm', 'Head', 0.5],
];

/** Stiff among themselves. */
export const TORSO: readonly Joint[] = ['Hips', 'Chest', 'LeftArm', 'RightArm', 'LeftUpLeg', 'RightUpLeg'];

/** Never come closer than this share of their distance at rest. */
export const MINL: readonly (readonly [Joint, Joint, number])[] = [
  ['LeftUpLeg', 'LeftFoot', 0.55],
  ['RightUpLeg', 'RightFoot', 0.55],
  ['LeftArm', 'LeftHand', 0.35],
  ['RightArm', 'RightHand', 0.35],
  ['Head', 'Hips', 0.85],
  ['LeftHand', 'Head', 0.12],
  ['RightHand', 'Head', 0.12],
  ['LeftFoot', 'RightFoot', 0.12],
  ['LeftLeg', 'RightLeg', 0.12],
];

/** Metres; 0.05 for all others. */
export const RAD: Partial<Record<Joint, number>> = {
  Head: 0.11,
  Chest: 0.12,
  Hips: 0.1,
  LeftArm: 0.06,
  RightArm: 0.06,
  LeftUpLeg: 0.08,
  RightUpLeg: 0.08,
};

/** Bones that turn with the line between two joints. */
export const SEG: Partial<Record<string, readonly [Joint, Joint]>> = {
  LeftArm: ['LeftArm', 'LeftForeArm'],
  LeftForeArm: ['LeftForeArm', 'LeftHand'],
  LeftHand: ['LeftForeArm', 'LeftHand'],
  RightArm: ['RightArm', 'RightForeArm'],
  RightForeArm: ['RightForeArm', 'RightHand'],
  RightHand: ['RightForeArm', 'RightHand'],
  LeftUpLeg: ['LeftUpLeg', 'LeftLeg'],
  LeftLeg: ['LeftLeg', 'LeftFoot'],
  LeftFoot: ['LeftLeg', 'LeftFoot'],
  LeftToeBase: ['LeftLeg', 'LeftFoot'],
  RightUpLeg: ['RightUpLeg', 'RightLeg'],
  RightLeg: ['RightLeg', 'RightFoot'],
  RightFoot: ['RightLeg', 'RightFoot'],
  RightToeBase: ['RightLeg', 'RightFoot'],
  Neck: ['Chest', 'Head'],
  Head: ['Chest', 'Head'],
};

/** Bones that turn with the torso. */
export const TORSO_B: ReadonlySet<string> = new Set([
  'Hips',
  'Spine',
  'Spine1',
  'Spine2',
  'LeftShoulder',
  'RightShoulder',
]);
