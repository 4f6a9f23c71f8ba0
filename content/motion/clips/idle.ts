// Standing about: at ease, arms folded, on the phone, shaking the head, nodding.
import { hang, hold } from '../hands';
import { act, footAt, type Pose } from '../pose';

/** At ease, most of the weight on the right leg. Clips that are played once begin and end here. */
export const ease: Pose = {
  weight: -0.42,
  lean: [0, 0],
  crouch: 0,
  pelvis: [3, 3, 0],
  chest: [1, 0, 0],
  head: [3, 0, 0],
  shrug: [0, 0, 0, 0],
  leftFoot: footAt('Left', 0.12, 0.05, 16),
  rightFoot: footAt('Right', 0.1, -0.02, 9),
  knees: [4, 0],
  left: hang(4, 8, 18),
  right: hang(1, 7, 13),
};
/** The same with the weight on the other leg. */
const shifted: Pose = { ...ease, weight: 0.4, pelvis: [3, -4, 0], chest: [1, -1, 0] };

export const Idle_Loop = act({ seconds: 2.5, breaths: 1, keys: [[0, ease]] });

// The right hand is tucked under the left arm, the left one lies on the right arm.
const arms: Partial<Pose> = {
  shrug: [2, 2, 5, 5],
  right: hold({ in: 'Spine2', at: [-0.13, -0.095, 0.155], wrist: [0, 30, 0], elbow: 22 }),
  left: hold({ in: 'Spine2', at: [-0.14, -0.02, 0.2], wrist: [20, 32, 0], elbow: 24 }),
};
const folded = { ...ease, ...arms };
/** The free foot steps out to the side, and comes back. */
const foldedShifted = { ...shifted, ...arms, rightFoot: footAt('Right', 0.17, 0.1, 24) };
export const Idle_FoldArms_Loop = act({
  seconds: 5,
  breaths: 2,
  keys: [
    [0, folded],
    [1.3, { ...folded, head: [2, 20, 3] }],
    [2.6, { ...foldedShifted, head: [2, 17, 2] }],
    [3.5, { ...foldedShifted, head: [6, -8, -2] }],
  ],
});

const calling: Partial<Pose> = {
  shrug: [0, 5, 0, 0],
  // Wrist at the jaw, fingers up behind the phone.
  right: hold({
    in: 'Head',
    at: [0.125, 0.045, 0.022],
    fingers: [0.12, 0.8, -0.6],
    palm: [-1, 0.1, 0],
    elbow: 34,
  }),
  left: hold({ in: 'Spine2', at: [-0.09, -0.13, 0.2], wrist: [30, 18, 0], elbow: 22 }),
};
const listen = { ...ease, ...calling, head: [7, 8, -7] } as Pose,
  speak = { ...shifted, ...calling, head: [4, 6, -6] } as Pose;
/** Callers pace: the right foot steps ahead while the left one carries, then the heel of the left one lifts. */
const ahead = footAt('Right', 0.13, 0.16, 14),
  lifted = footAt('Left', 0.12, 0.05, 16, 24);
const explain = (out: number, up: number) => hold({ in: 'Spine2', at: [out, up, 0.3], wrist: [-65, -12, 0] });
export const Idle_TalkingPhone_Loop = act({
  seconds: 6,
  breaths: 2,
  keys: [
    [0, listen],
    [1.1, { ...speak, weight: 0, head: [0, 10, -5], left: explain(0.2, -0.02) }, 0.4],
    [1.5, { ...speak, weight: 0.3, head: [9, 12, -7], left: explain(0.27, -0.13) }, 0.3],
    [1.95, { ...speak, head: [1, 12, -5], left: explain(0.24, -0.02) }, 0.4],
    [2.4, { ...speak, head: [10, 8, -8], left: explain(0.3, -0.12), rightFoot: ahead }],
    [3.4, { ...speak, weight: -0.6, head: [14, 3, -6], rightFoot: ahead, leftFoot: lifted }],
    [4.6, { ...speak, weight: 0.3, head: [0, 26, -4], pelvis: [3, 0, 0], rightFoot: ahead }],
  ],
});

/** The head shakes, and a raised hand wipes the offer away against it. */
const no = (turn: number): Pose => ({
  ...ease,
  weight: -0.3,
  head: [5, turn, -turn / 10],
  chest: [-1, turn / 9, 0],
  shrug: [2, 2, 0, 0],
  right: hold({ in: 'Spine2', at: [0.17 + turn * 0.0035, -0.03, 0.32], wrist: [62, -38, turn * 0.5] }),
});
export const Idle_No_Loop = act({
  seconds: 2.5,
  breaths: 1,
  lead: { head: 0.02 },
  keys: [
    [0, ease],
    [0.4, no(28), 0.2],
    [0.72, no(-30), 0.2],
    [1.04, no(27), 0.2],
    [1.36, no(-22), 0.2],
    [1.7, { ...ease, head: [6, 8, 0] }, 0.1],
    [2.2, ease],
  ],
});

/** The whole upper body agrees, and an open hand goes along, so that it shows across a street. */
const nod = (down: number): Pose => ({
  ...ease,
  crouch: 0.0006 * Math.max(0, down),
  head: [3 + down, 0, 0],
  chest: [1 + down / 3, 0, 0],
  pelvis: [3 + down / 6, 3, 0],
  right: hold({ in: 'Spine2', at: [0.2, -0.06 - down * 0.003, 0.3], wrist: [-66, -10, 0] }),
});
export const Yes = act({
  seconds: 1.5,
  loop: false,
  lead: { head: 0.02 },
  keys: [
    [0, ease],
    [0.24, nod(-8), 0.3],
    [0.5, nod(31)],
    [0.78, nod(-4)],
    [1, nod(20)],
    [1.36, ease],
  ],
});
