// Talking with the hands, standing and on a chair.
import type { Wrist } from '../body';
import { hold } from '../hands';
import { act, footAt, type Pose } from '../pose';
import { ease } from './idle';
import { sitting } from './sit';

/** Gestures, measured from the chest: how far out, up and ahead. */
const gesture =
  (wrist: Wrist, elbow = 0) =>
  (out: number, up: number, ahead: number) =>
    hold({ in: 'Spine2', at: [out, up, ahead], wrist, elbow });
const open = gesture([-70, -14, 0]),
  chop = gesture([0, -5, 8]),
  idle = gesture([35, 14, 0]),
  point = gesture([55, -20, 0], 15);
const clasped: Partial<Pose> = { left: idle(0.03, -0.2, 0.21), right: idle(0.035, -0.215, 0.235) };

/** Offers it, weighs it, makes two points, and waits for the answer. */
const speech = (calm: Pose): [number, Pose, number?][] => {
  const say = (weight: number, head: Pose['head'], chest: Pose['chest'], hands: Partial<Pose>): Pose => ({
    ...calm,
    ...hands,
    weight: calm.weight + weight,
    head,
    chest: [calm.chest[0] + chest[0], chest[1], chest[2]],
  });
  // Whoever stands makes the points with one foot ahead.
  const stepped: Partial<Pose> = calm.seat ? {} : { rightFoot: footAt('Right', 0.16, 0.13, 20) };
  return [
    [0, calm],
    [0.5, say(0.1, [-5, 6, 4], [-2, 4, 0], { right: open(0.2, 0.04, 0.31) }), 0.3],
    [0.9, say(0.25, [10, 8, 5], [5, 7, 1], { right: open(0.28, -0.11, 0.35) })],
    [
      1.45,
      say(0.45, [-6, -2, 0], [-2, -3, 0], { right: open(0.23, 0.08, 0.26), left: open(0.21, 0.06, 0.26) }),
      0.3,
    ],
    [
      1.9,
      say(0.55, [8, -8, -6], [6, -6, -1], { right: open(0.38, -0.06, 0.3), left: open(0.37, -0.08, 0.3) }),
    ],
    [
      2.4,
      say(0.7, [4, -9, -7], [4, -6, -1], { right: open(0.37, -0.04, 0.29), left: open(0.36, -0.06, 0.29) }),
    ],
    [2.95, say(0.8, [-3, -4, -2], [0, -5, 0], { ...stepped, left: point(0.13, 0.1, 0.31) }), 0.3],
    [3.25, say(0.8, [11, -4, -2], [6, -3, 0], { ...stepped, left: chop(0.13, -0.09, 0.37) }), 0.2],
    [3.6, say(0.8, [-1, 3, 1], [1, 1, 0], { ...stepped, left: point(0.2, 0.09, 0.31) }), 0.3],
    [3.9, say(0.75, [11, 5, 2], [6, 3, 0], { ...stepped, left: chop(0.22, -0.1, 0.36) })],
    [4.7, { ...calm, weight: calm.weight + 0.7, head: [0, 5, 8] }],
    [5.2, { ...calm, weight: calm.weight + 0.3, head: [8, 4, 7] }],
    [5.5, { ...calm, weight: calm.weight, head: [2, 3, 5] }],
  ];
};

export const Idle_Talking_Loop = act({ seconds: 6, breaths: 2, keys: speech({ ...ease, ...clasped }) });
export const Sitting_Talking_Loop = act({
  seconds: 6,
  breaths: 2,
  keys: speech({ ...sitting, pelvis: [-8, 2, 0], chest: [6, 0, 0] }),
});
