// Eight beats, 120 to the minute: a step out, the other foot follows, and back; first low, then with the arms up.
import { hold } from '../hands';
import { act, footAt, type Pose } from '../pose';
import { ease } from './idle';

const BEAT = 0.5;
const arms = {
  apart: hold({ in: 'Spine2', at: [0.35, -0.12, 0.17], wrist: [-10, -10, 0], elbow: 8 }),
  together: hold({ in: 'Spine2', at: [0.1, 0.02, 0.27], wrist: [10, 15, 8], elbow: 14 }),
  up: hold({ in: 'Spine2', at: [0.26, 0.52, 0.1], wrist: [20, -10, 0], elbow: 5 }),
  half: hold({ in: 'Spine2', at: [0.2, 0.2, 0.2], wrist: [10, 0, 0], elbow: 4 }),
};

/** side: 1 the body is over the left foot; the other foot is out (step) or has come along on its toes (touch). */
const down = (side: number, touch: boolean, hands: [keyof typeof arms, keyof typeof arms]): Pose => {
  const near = 0.2 * side,
    far = touch ? near - 0.2 * side : near - 0.46 * side;
  const foot = (name: 'Left' | 'Right') => {
    const own = name === 'Left' ? 1 : -1,
      carries = own === side;
    return footAt(
      name,
      (carries ? near : far) * own,
      carries ? 0 : touch ? 0.06 : 0,
      14,
      carries ? 0 : touch ? 36 : 16,
    );
  };
  return {
    ...ease,
    weight: side * 0.85,
    crouch: 0.045,
    pelvis: [6, side * (touch ? 10 : -6), side * -3],
    chest: [5, side * (touch ? -10 : 8), side * (touch ? 3 : -5)],
    head: [11, side * 8, side * 3],
    shrug: [side * 4, side * -4, 0, 0],
    leftFoot: foot('Left'),
    rightFoot: foot('Right'),
    knees: [10, 10],
    left: arms[hands[0]],
    right: arms[hands[1]],
  };
};
/** Between two beats the body rises, still on its old feet. */
const up = (from: Pose, to: Pose): Pose => ({
  ...from,
  crouch: 0.01,
  weight: from.weight * 0.75 + to.weight * 0.25,
  head: [0, (from.head[1] + to.head[1]) / 2, 0],
  chest: [1, (from.chest[1] + to.chest[1]) / 2, 0],
});

const beats = [
  down(-1, false, ['apart', 'apart']),
  down(-1, true, ['together', 'together']),
  down(1, false, ['apart', 'apart']),
  down(1, true, ['together', 'together']),
  down(-1, false, ['half', 'up']),
  down(-1, true, ['half', 'half']),
  down(1, false, ['up', 'half']),
  down(1, true, ['half', 'half']),
];
export const Dance_Loop = act({
  seconds: beats.length * BEAT,
  restless: 0,
  keys: beats.flatMap((beat, i): [number, Pose, number][] => [
    [i * BEAT, beat, 0],
    [(i + 0.38) * BEAT, up(beat, beats[(i + 1) % beats.length]), 0.8],
  ]),
});
