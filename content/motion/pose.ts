// Acting: a table of key poses becomes a moving body. The poses say little; the rest follows.
// The hips go where the body is in balance, the loaded hip rises, the head leads, the arms trail and the hands trail them.
import {
  type Blend,
  Body,
  type Foot,
  type Hand,
  LEG,
  type Moment,
  outward,
  type Sole,
  solve,
  stand,
} from './body';
import type { Clip } from './clip';
import { between, drift, flowing, type Key } from './curves';
import { add, distance, inverse, mix, mul, rotate, type Turn, turned, type Vec } from './math';
import { OFFSET, type Side } from './skeleton';

export interface Pose {
  /** -1 all weight on the right foot, 1 all on the left. */
  weight: number;
  /** Metres by which the balance moves to the left and ahead of that. */
  lean: readonly [left: number, ahead: number];
  /** Metres below standing tall. */
  crouch: number;
  /** Where the hips are, if something else than the legs carries them. */
  seat?: Vec;
  /** Which way these face, in the room. */
  pelvis: Turn;
  chest: Turn;
  head: Turn;
  shrug: readonly [leftUp: number, rightUp: number, leftForward: number, rightForward: number];
  leftFoot: Foot;
  rightFoot: Foot;
  knees: readonly [left: number, right: number];
  left: Hand;
  right: Hand;
}

export interface Act {
  seconds: number;
  loop?: boolean;
  /** When, which pose, and whether the body rests there (0) or passes through (1). */
  keys: readonly (readonly [at: number, pose: Pose, flow?: number])[];
  /** Breaths in the whole clip, and how deep. */
  breaths?: number;
  depth?: number;
  /** How much the body wanders while it does nothing. */
  restless?: number;
  /** Seconds by which parts run ahead of the table, or behind it. */
  lead?: Partial<typeof LEAD>;
}
const LEAD = { head: 0.08, pelvis: 0.03, chest: 0, left: -0.05, right: -0.03, wrist: -0.04 };
const SIDES = ['Left', 'Right'] as const;

export function act({ seconds, loop = true, keys, breaths = 0, depth = 1, restless = 1, lead }: Act): Clip {
  const early = { ...LEAD, ...lead };
  const table: Key<Pose>[] = keys.map(([at, pose, flow = 0]) => ({ at, pose, flow }));
  const planted = table.map((key) => ({ ...key, flow: 0 }));
  const at = (time: number) => flowing(table, time, loop ? seconds : null);

  const moment = (time: number): Moment => {
    const phase = time / seconds,
      alive = loop ? 1 : Math.sin(Math.PI * Math.min(1, phase)) ** 0.5;
    const breath = depth * alive * Math.sin(2 * Math.PI * phase * breaths);
    const wander = (seed: number, size: number) => alive * size * restless * drift(seed)(phase);
    const part = (name: keyof typeof LEAD) => at(time + early[name]);

    const low = part('pelvis'),
      now = part('chest'),
      feet = between(planted, time, loop ? seconds : null);
    const weight = total(low, (pose) => pose.weight) + wander(1, 0.06);
    const seat = table[0].pose.seat;
    const tilt = (seat ? -2 : -5) * weight;
    const pelvis = turned(
      add(
        sum(low, (pose) => pose.pelvis),
        [0, wander(2, 0.8), tilt],
      ),
    );
    const chest = turned(
      add(
        sum(now, (pose) => pose.chest),
        [-0.9 * breath, wander(3, 0.8), -0.35 * tilt],
      ),
    );
    const head = turned(
      add(
        sum(part('head'), (pose) => pose.head),
        [0.5 * breath + wander(4, 0.9), wander(5, 1.6), wander(6, 0.8)],
      ),
    );
    const shrug = sum(now, (pose) => pose.shrug),
      knees = sum(low, (pose) => pose.knees);
    const hands = (late: number): Moment['hands'] => ({
      Left: at(time + early.left + late).map(([pose, share]) => [pose.left, share]),
      Right: at(time + early.right + late).map(([pose, share]) => [pose.right, share]),
    });

    const still: Moment = {
      hips: [0, 0.9, 0],
      pelvis,
      spine: mul(inverse(pelvis), chest),
      head,
      shrug: { Left: [shrug[0] + 1.2 * breath, shrug[2]], Right: [shrug[1] + 1.2 * breath, shrug[3]] },
      feet: { Left: step(feet, (pose) => pose.leftFoot), Right: step(feet, (pose) => pose.rightFoot) },
      knees: { Left: knees[0], Right: knees[1] },
      hands: hands(0),
      wrists: hands(early.wrist),
    };
    return seat
      ? {
          ...still,
          hips: add(
            sum(low, (pose) => pose.seat ?? seat),
            [0.012 * weight, 0, 0],
          ),
        }
      : balance(
          still,
          sum(low, (pose) => pose.lean),
          weight,
          total(low, (pose) => pose.crouch),
        );
  };
  return { seconds, loop, moment };
}

/** Moves the hips until the centre of mass is above the feet, as tall as the legs allow. */
function balance(
  now: Moment,
  [left, ahead]: readonly [number, number],
  weight: number,
  crouch: number,
): Moment {
  const middle = (side: Side) =>
    add(now.feet[side].ankle, rotate(turned([0, now.feet[side].yaw, 0]), [0, 0, 0.038]));
  const over = add(mix(middle('Right'), middle('Left'), (1 + weight) / 2), [left, 0, ahead]);
  let hips: Vec = [over[0], 0.9, over[2]];
  const body = new Body();
  for (let round = 0; round < 6; round++) {
    hips = [hips[0], tall(now, hips) - crouch, hips[2]];
    const mass = solve(body, { ...now, hips }).centreOfMass();
    hips = [hips[0] + over[0] - mass[0], hips[1], hips[2] + over[2] - mass[2]];
  }
  return { ...now, hips: [hips[0], tall(now, hips) - crouch, hips[2]] };
}
function tall(now: Moment, hips: Vec): number {
  const heights = SIDES.map((side) => {
    const hip = rotate(now.pelvis, OFFSET[`${side}UpLeg`]),
      ankle = now.feet[side].ankle;
    const flat = Math.hypot(ankle[0] - hips[0] - hip[0], ankle[2] - hips[2] - hip[2]);
    return ankle[1] + Math.sqrt(Math.max(0.01, (LEG * 0.9992) ** 2 - flat * flat)) - hip[1];
  });
  // The lower of the two, without a corner where they meet.
  const soft = 0.002,
    low = Math.min(...heights);
  return low - soft * Math.log(heights.reduce((all, height) => all + Math.exp((low - height) / soft), 0));
}

/** A foot that has to move is lifted on its way. */
function step(feet: Blend<Pose>, pick: (pose: Pose) => Foot): Sole {
  const at = sum(feet, (pose) => pick(pose).at),
    yaw = total(feet, (pose) => pick(pose).yaw),
    roll = total(feet, (pose) => pick(pose).roll);
  const far = Math.max(...feet.map(([a]) => distance(pick(a).at, pick(feet[0][0]).at)));
  const share = feet.length > 1 ? feet[0][1] * feet[1][1] * 4 : 0;
  return stand({ at: [at[0], at[1] + share * Math.min(0.07, far * 0.35), at[2]], yaw, roll });
}

const total = (blend: Blend<Pose>, pick: (pose: Pose) => number) =>
  blend.reduce((all, [pose, weight]) => all + pick(pose) * weight, 0);
const sum = <T extends readonly number[]>(blend: Blend<Pose>, pick: (pose: Pose) => T) =>
  pick(blend[0][0]).map((_, i) => total(blend, (pose) => pick(pose)[i])) as unknown as T;

export const footAt = (side: Side, out: number, ahead: number, toesOut = 10, roll = 0): Foot => ({
  at: [out * outward(side), 0, ahead],
  yaw: toesOut * outward(side),
  roll,
});
