// Short errands of the right hand: drink, pick up, press. They begin and end at ease.
import { hang, hold } from '../hands';
import { act, footAt, type Pose } from '../pose';
import { ease } from './idle';

const cup: Pose = {
  ...ease,
  head: [12, -3, 0],
  right: hold({ in: 'Spine2', at: [0.11, -0.11, 0.28], wrist: [0, 8, 0] }),
};
/** Only the fingertips reach the corner of the mouth, from below, so that the face stays free. */
const sip = (tip: number): Pose => ({
  ...ease,
  head: [4 - 15 * tip, 0, 0],
  chest: [1 - 4 * tip, 0, 0],
  right: hold({
    in: 'Head',
    tips: true,
    at: [0.034, -0.012, 0.138],
    fingers: [-0.45, 0.8, -0.3],
    palm: [-0.5, -0.1, -1],
    elbow: 4,
  }),
});
export const Consume = act({
  seconds: 3,
  loop: false,
  breaths: 1,
  keys: [
    [0, ease],
    [0.55, cup, 0.3],
    [1.05, sip(0), 0.2],
    [1.45, sip(1)],
    [1.9, sip(1.05)],
    [2.25, { ...cup, head: [4, 0, 0] }, 0.4],
    [2.85, ease],
  ],
});

/** The left foot steps up to what the right hand reaches for. */
const stepped: Partial<Pose> = {
  leftFoot: footAt('Left', 0.12, 0.2, 12),
  rightFoot: footAt('Right', 0.1, -0.02, 9, 16),
};

/** A cup on a table 79 cm high, an arm's length ahead. */
const bent: Pose = {
  ...ease,
  ...stepped,
  weight: 0.2,
  pelvis: [14, 5, 0],
  chest: [25, 10, 0],
  head: [36, -4, 0],
  // Stays behind the table's edge.
  left: hang(-22, 12, 26),
};
const over: Pose = {
  ...bent,
  chest: [17, 8, 0],
  right: hold({ at: [0.18, 0.93, 0.31], wrist: [20, -14, 0] }),
};
const grasp: Pose = { ...bent, right: hold({ at: [0.13, 0.86, 0.46], wrist: [0, 10, -10] }) };
export const PickUp_Table = act({
  seconds: 2.5,
  loop: false,
  keys: [
    [0, ease],
    [0.45, over, 1],
    [0.88, grasp],
    [1.05, grasp],
    [1.6, { ...cup, head: [15, -5, 0] }, 0.3],
    [2.35, ease],
  ],
});

/** A button 1.2 m high, half a metre ahead. */
const press = (deep: number): Pose => ({
  ...ease,
  ...stepped,
  weight: 0.1,
  lean: [0, 0.025],
  pelvis: [4, 6, 0],
  chest: [7 + deep * 60, 14 + deep * 60, 0],
  head: [12, -8, 0],
  right: hold({ tips: true, at: [0.12, 1.2, 0.55 + deep], wrist: [65, -6, 0], elbow: 10 }),
});
export const Interact = act({
  seconds: 1.75,
  loop: false,
  keys: [
    [0, ease],
    [0.48, press(-0.06), 1],
    [0.72, press(0.035)],
    [0.9, press(0.035)],
    [1.12, press(-0.07), 1],
    [1.6, ease],
  ],
});
