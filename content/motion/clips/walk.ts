// Walking, three ways, and a jog. Names of the curves: see gait.ts.
import { swing, wave } from '../curves';
import { type Gait, walk } from '../gait';
import { hang, hold } from '../hands';

// One value for every 5 % of the stride, from one landing of the heel to the next.
const stride = {
  thigh: wave(
    [23, 22, 18.5, 14, 8.5, 3, -2.5, -8, -13, -17.5, -20.5, -20, -14, -3, 9, 18, 23.5, 26, 25.5, 24],
    7,
  ),
  knee: wave([5, 11, 16, 17, 15, 12, 9, 6, 5, 6, 9, 17, 31, 48, 59, 60, 51, 36, 18, 6], 7),
  ankle: wave([0, -5, -3, 2, 6, 8, 10, 11.5, 13, 14, 11, 0, -14, -18, -11, -4, 0, 2, 2, 1], 7),
};

/**
 * The game plays these clips as if everybody passed 1.25 m of floor in a second, and 3.2 m at a jog. Most people
 * are shorter than the skeleton they are made on, so here the floor passes faster by as much.
 */
const SHORTER = 0.97;

const natural: Gait = {
  seconds: 26 / 24,
  speed: 1.25 / SHORTER,
  stance: 16 / 26,
  ...stride,
  track: 0.05,
  toesOut: 7,
  sway: swing(0.018, 0.3),
  bob: swing(0.015, 0.26, 2),
  pelvis: (p) => [4 + swing(1, 0.1, 2)(p), swing(-4.5, 0.02)(p), swing(-4, 0.15)(p)],
  chest: (p) => [2.5 + swing(1, 0.05, 2)(p), swing(4.5, 0.05)(p), swing(1.2, 0.25)(p)],
  head: (p) => [2 + swing(0.8, 0.3, 2)(p), swing(0.8, 0.05)(p), 0],
  // Furthest back just after the heel of the same side lands; the forearm trails behind.
  hand: (p) => hang(-4 + swing(19, 0.54)(p), 12, 24 + swing(11, 0.6)(p), [24, 8 + swing(7, 0.78)(p), 0], 8),
};
export const Walk_Loop = walk(natural);

/**
 * Someone with an appointment: chest out, chin up. The left forearm lies at the waist
 * as if it held papers, the right arm swings straight.
 */
export const Walk_Formal_Loop = walk({
  ...natural,
  track: 0.035,
  toesOut: 10,
  thigh: (p) => 1.05 * stride.thigh(p),
  sway: swing(0.01, 0.3),
  bob: swing(0.019, 0.26, 2),
  pelvis: (p) => [0, swing(-6, 0.02)(p), swing(-2.5, 0.15)(p)],
  chest: (p) => [-5, swing(3, 0.05)(p), 0],
  head: (p) => [-3, swing(0.5, 0.05)(p), 0],
  hand: (p, side) =>
    side === 'Left'
      ? hold({
          in: 'Spine2',
          at: [0.07, -0.2 + swing(0.006, 0.4, 2)(p), 0.2],
          fingers: [-0.85, 0.1, 0.5],
          palm: [-0.5, 0, -1],
        })
      : hang(-3 + swing(20, 0.54)(p), 11, 8 + swing(5, 0.6)(p), [8, 4, 0], 4),
});

/**
 * A parcel in front of the belly: leaning back a little, on softer knees. The game puts it amid the wrists,
 * 42 cm wide and 32 cm deep, so the hands lie on its sides and the wrists stay well ahead of the body.
 */
export const Walk_Carry_Loop = walk({
  ...natural,
  track: 0.065,
  chest: (p) => [-5 + swing(1, 0.05, 2)(p), swing(2, 0.05)(p), swing(1, 0.25)(p)],
  head: (p) => [4 + swing(0.8, 0.3, 2)(p), 0, 0],
  hand: (p) =>
    hold({
      in: 'Spine2',
      at: [0.222, -0.13 + swing(0.004, 0.4, 2)(p), 0.4],
      fingers: [-0.05, 0, 1],
      palm: [-1, 0, 0],
    }),
});

const run = {
  thigh: wave([26, 25, 21, 13, 3, -8, -17, -24, -25, -19, -8, 5, 18, 30, 38, 43, 43, 39, 32, 27], 7),
  knee: wave([18, 31, 40, 43, 40, 32, 22, 16, 21, 37, 57, 76, 90, 96, 94, 85, 69, 51, 33, 19], 7),
  ankle: wave([2, 4, 13, 23, 26, 22, 8, -12, -23, -20, -12, -6, -2, 1, 3, 4, 5, 5, 4, 3], 7),
};
export const Jog_Fwd_Loop = walk({
  seconds: 16 / 24,
  speed: 3.2 / SHORTER,
  stance: 5 / 16,
  far: 0.02,
  ...run,
  track: 0.035,
  toesOut: 5,
  sway: swing(0.01, 0.18),
  bob: swing(0.024, 0.42, 2),
  pelvis: (p) => [10, swing(-6, 0.0)(p), swing(-4, 0.15)(p)],
  chest: (p) => [9 + swing(1.5, 0.15, 2)(p), swing(10, 0.03)(p), swing(1.5, 0.18)(p)],
  head: (p) => [5 + swing(1, 0.2, 2)(p), swing(1, 0.03)(p), 0],
  hand: (p) => hang(-12 + swing(28, 0.53)(p), 21, 88 + swing(12, 0.56)(p), [10, 5, 5], 20),
});
