// Close to the floor: crouching, and mending something on one knee.
import { hold } from '../hands';
import { act, footAt, type Pose } from '../pose';
import { ease } from './idle';

const crouching: Pose = {
  ...ease,
  weight: 0.1,
  crouch: 0.4,
  pelvis: [20, 0, 0],
  chest: [36, 0, 0],
  head: [10, 0, 0],
  leftFoot: footAt('Left', 0.14, 0.16, 14),
  rightFoot: footAt('Right', 0.13, -0.16, 12, 38),
  knees: [10, 14],
  // One forearm lies across the knee, the other hand rests on its thigh.
  left: hold({ in: 'LeftLeg', at: [-0.06, 0.1, 0.12], wrist: [45, 30, 0], elbow: 15 }),
  right: hold({ in: 'UpLeg', at: [0, -0.3, 0.085], wrist: [55, -5, 0], elbow: 10 }),
};
export const Crouch_Idle_Loop = act({
  seconds: 4,
  breaths: 2,
  keys: [
    [0, crouching],
    [1.2, { ...crouching, head: [6, 24, 0], chest: [35, 5, 0] }],
    [2.2, { ...crouching, weight: 0.2, head: [7, 20, 0], chest: [35, 5, 0] }],
    [3.1, { ...crouching, head: [10, -14, 0], chest: [36, -3, 0] }],
  ],
});

/** The right knee is on the floor, the toes behind it tucked under; one hand holds, the other turns. */
const fix = (turn: number): Pose => ({
  ...ease,
  weight: 0,
  seat: [0, 0.52, turn * 0.006],
  pelvis: [14, 0, 0],
  chest: [30 + turn * 2, 6 - turn * 7, turn * -2],
  head: [40, 2, 0],
  leftFoot: footAt('Left', 0.15, 0.38, 12),
  rightFoot: footAt('Right', 0.11, -0.5, 0, 78),
  knees: [4, 4],
  left: hold({ at: [0.1, 0.49, 0.48], wrist: [20, 20, 0] }),
  right: hold({
    at: [0.04 + turn * 0.09, 0.52 - turn * 0.07, 0.46],
    wrist: [30 - turn * 10, 10, -10 * turn],
    elbow: 20,
  }),
});
export const Fixing_Kneeling = act({
  seconds: 4,
  breaths: 1,
  keys: [
    [0, fix(-0.6)],
    [0.42, fix(1)],
    [0.95, fix(-0.6)],
    [1.37, fix(1)],
    [1.9, fix(-0.6)],
    [2.32, fix(1)],
    [2.9, { ...fix(0.3), head: [32, 14, 10], chest: [27, 6, 3] }],
    [3.4, { ...fix(0.3), head: [34, 10, 12], chest: [28, 6, 3] }],
  ],
});
