// In the grow room: watering and harvesting.
import { hang, hold } from '../hands';
import { act, footAt, type Pose } from '../pose';
import { ease } from './idle';

const feet = { leftFoot: footAt('Left', 0.13, 0.1, 12), rightFoot: footAt('Right', 0.13, -0.06, 14) };

/** The can is held by its back handle and pours as the hand tips down; side -1 is right, 1 is left. */
const pour = (side: number, tip: number): Pose => ({
  ...ease,
  // The heel of the free foot comes up as the body leans over the other one.
  leftFoot: footAt('Left', 0.15, 0.1, 12, 26 * Math.max(0, -side)),
  rightFoot: footAt('Right', 0.15, -0.06, 14, 26 * Math.max(0, side)),
  weight: side * 0.75,
  crouch: 0.015,
  knees: [6, 6],
  pelvis: [8, side * 7, 0],
  chest: [16, 4 + side * 14, 0],
  head: [30, side * 15, 0],
  right: hold({ at: [0.2 - side * 0.12, 1.0, 0.37], wrist: [0, -12 - side * 8, -12 - tip * 16], elbow: 4 }),
  left: hang(-6, 16, 30),
});
export const Farm_Watering = act({
  seconds: 4,
  breaths: 1,
  keys: [
    [0, pour(-1, 1)],
    [1.0, pour(0.1, 0.8), 1],
    [2, pour(1, 1)],
    [3.0, pour(-0.1, 0.8), 1],
  ],
});

/** The left hand holds the branch, the right one picks, pulls, and drops the harvest in the crate on the right. */
const pick = (pull: number): Pose => ({
  ...ease,
  ...feet,
  weight: 0.1,
  pelvis: [8, 0, 0],
  chest: [15 - pull * 3, 3 - pull * 6, 0],
  head: [26, 2, 0],
  left: hold({ at: [0.09, 0.93, 0.46], wrist: [10, 25, 0], elbow: 10 }),
  right: hold({
    at: [0.03 + pull * 0.06, 1.0 + pull * 0.03, 0.46 - pull * 0.12],
    wrist: [25 - pull * 40, 20, 0],
    elbow: 18,
  }),
});
const drop: Pose = {
  ...pick(0),
  leftFoot: footAt('Left', 0.13, 0.1, 12, 32),
  weight: -0.75,
  pelvis: [10, -14, 0],
  chest: [23, -30, -6],
  head: [36, -42, 0],
  right: hold({ at: [0.38, 0.82, 0.24], wrist: [40, 10, 0] }),
  left: hold({ at: [0.09, 0.97, 0.38], wrist: [10, 20, 0], elbow: 10 }),
};
export const Farm_Harvest = act({
  seconds: 4,
  breaths: 1,
  keys: [
    [0, pick(0)],
    [0.35, pick(0.15)],
    [0.6, pick(0)],
    [0.95, pick(1), 0.5],
    [1.8, drop],
    [2.15, drop],
    [3.3, pick(0.3), 0.3],
  ],
});
