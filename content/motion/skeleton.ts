// The skeleton that clips are made on: the mean of all people, so that hands meet heads and knees.
import { BONES, type BoneName as Bone, jointsOf, PARENT, placesOf, type Side } from '../kit/skeleton';
import { sub, type Vec } from './math';

export { BONES, type Bone, type Side };

export const mirror = ([x, y, z]: Vec): Vec => [-x, y, z];

export const REST: Record<Bone, Vec> = placesOf(jointsOf(0.5));

/** From a bone's parent to the bone, in the T-pose. */
export const OFFSET = Object.fromEntries(
  BONES.map((bone) => {
    const parent = PARENT[bone];
    return [bone, parent ? sub(REST[bone], REST[parent]) : REST[bone]];
  }),
) as Record<Bone, Vec>;

export const CHILDREN = Object.fromEntries(
  BONES.map((bone) => [bone, BONES.filter((other) => PARENT[other] === bone)]),
) as Record<Bone, Bone[]>;

/** The shoe's sole, seen from the ankle: where the heel, the ball and the tip of the toes meet the floor. */
export const SOLE = {
  heel: [0, -0.08, -0.06],
  ball: [0, -0.08, 0.127],
  tip: [0, -0.08, 0.205],
} satisfies Record<string, Vec>;

/** Share of the body's mass, and where it sits from the bone's joint in the T-pose (Dempster's cadaver tables). */
export const MASS: Partial<Record<Bone, readonly [share: number, at: Vec]>> = {
  Head: [0.081, [0, 0.07, 0.01]],
  Spine2: [0.216, [0, 0.08, 0]],
  Spine: [0.139, [0, 0.07, 0]],
  Hips: [0.142, [0, 0, 0]],
  ...Object.fromEntries(
    (['Left', 'Right'] as const).flatMap((side) => {
      const out = side === 'Left' ? 1 : -1;
      return [
        [`${side}Arm`, [0.028, [0.12 * out, 0, 0]]],
        [`${side}ForeArm`, [0.016, [0.11 * out, 0, 0]]],
        [`${side}Hand`, [0.006, [0.08 * out, 0, 0]]],
        [`${side}UpLeg`, [0.1, [0, -0.175, 0]]],
        [`${side}Leg`, [0.0465, [0, -0.17, 0]]],
        [`${side}Foot`, [0.0145, [0, -0.04, 0.06]]],
      ];
    }),
  ),
};
