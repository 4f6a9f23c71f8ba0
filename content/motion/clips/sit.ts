// On a chair with its seat 46 cm high, above the place where the clip is played.
import { hold } from '../hands';
import { act, footAt, type Pose } from '../pose';
import { ease } from './idle';

export const sitting: Pose = {
  ...ease,
  weight: 0,
  seat: [0, 0.6, -0.04],
  pelvis: [-15, 2, 0],
  chest: [-1, 0, 0],
  head: [4, 0, 0],
  leftFoot: footAt('Left', 0.19, 0.42, 18),
  rightFoot: footAt('Right', 0.16, 0.25, 14),
  knees: [7, 7],
  // One hand on the thigh, the other in the lap.
  left: hold({ in: 'UpLeg', at: [-0.005, -0.26, 0.085], wrist: [62, -12, 0], elbow: 16 }),
  right: hold({ in: 'UpLeg', at: [-0.07, -0.15, 0.1], wrist: [38, 14, 0], elbow: 14 }),
};
export const Sitting_Idle_Loop = act({
  seconds: 5,
  breaths: 2,
  keys: [
    [0, sitting],
    [1.2, { ...sitting, head: [2, 26, 3], chest: [-1, 6, 0] }],
    [2.4, { ...sitting, head: [5, 22, 2], chest: [1, 6, 2] }],
    [3.6, { ...sitting, head: [16, -8, -2], chest: [4, -3, 0] }],
  ],
});
