// What hands do: hang, hold something, touch something. Every errand is a function of the body as it stands.
import {
  type Body,
  comfortable,
  elbowOf,
  forearmTo,
  type Hand,
  outward,
  type Wrist,
  wristTurn,
} from './body';
import {
  across,
  add,
  align,
  cross,
  DOWN,
  deg,
  dot,
  mul,
  rotate,
  STILL,
  scale,
  spin,
  sub,
  UP,
  unit,
  type Vec,
  ZERO,
} from './math';
import { type Bone, mirror, OFFSET, type Side } from './skeleton';

const RELAXED: Wrist = [12, 12, 0];

/** The arm hangs from the shoulder, swung forward, held out and bent at the elbow, in degrees. */
export const hang =
  (forward: number, out: number, bent: number, wrist: Wrist = RELAXED, inward = 14): Hand =>
  (body, side) => {
    const o = outward(side);
    const upper = mul(
      heading(body),
      mul(spin([0, 0, 1], out * o), mul(spin([-1, 0, 0], forward), spin([0, 1, 0], -inward * o))),
    );
    const hinge = rotate(upper, [-1, 0, 0]),
      down = rotate(upper, DOWN);
    const reach = add(
      scale(down, length(side, 'ForeArm')),
      scale(rotate(spin(hinge, bent), down), length(side, 'Hand')),
    );
    const way = unit(reach),
      free = elbowOf(body, side, way),
      points = cross(way, hinge);
    const raised = deg(Math.atan2(dot(cross(free, points), way), dot(free, points)));
    return { wrist: add(body.at[`${side}Arm`], reach), elbow: raised * o, hand: wrist };
  };
const length = (side: Side, bone: 'ForeArm' | 'Hand') => Math.abs(OFFSET[`${side}${bone}`][0]);
const heading = (body: Body) => {
  const front = rotate(body.turn.Spine2, [0, 0, 1]);
  return spin(UP, deg(Math.atan2(front[0], front[2])));
};

/** What a hand may hold on to: the room itself, or a bone it moves with (a leg without a side is the near one). */
export type Place = 'Room' | Bone | 'UpLeg' | 'Leg';

/** Written for the left arm and mirrored for the right: +X is outwards for either. */
export interface Hold {
  in?: Place;
  /** Where the middle of the palm goes, or the fingertips if `tips` is set. In a bone's frame, from its joint. */
  at: Vec;
  tips?: boolean;
  /** Which way the fingers and the palm point. Without them the hand follows the forearm, held as `wrist` says. */
  fingers?: Vec;
  palm?: Vec;
  wrist?: Wrist;
  /** Degrees by which the elbow would like to be raised outwards; the wrist has a say too. */
  elbow?: number;
}
const PALM: Vec = [0.085, -0.03, 0.005],
  TIPS: Vec = [0.175, -0.012, 0.005];

export const hold =
  (it: Hold): Hand =>
  (body, side) => {
    const own = side === 'Left' ? (v: Vec) => v : mirror;
    const { in: place = 'Room', elbow = 0 } = it;
    const bone = place === 'UpLeg' || place === 'Leg' ? (`${side}${place}` as const) : place;
    const turn = bone === 'Room' ? STILL : body.turn[bone],
      from = bone === 'Room' ? ZERO : body.at[bone];
    const point = add(from, rotate(turn, own(it.at)));
    const grip = own(it.tips ? TIPS : PALM);
    if (!it.fingers) {
      const loose = it.wrist ?? RELAXED;
      let wrist = point;
      for (let round = 0; round < 5; round++) {
        const hand = mul(forearmTo(body, side, wrist, elbow), wristTurn(side, loose));
        wrist = sub(point, rotate(hand, grip));
      }
      return { wrist, elbow, hand: loose };
    }
    const fingers = unit(rotate(turn, own(it.fingers)));
    const hand = align(own([1, 0, 0]), DOWN, fingers, across(rotate(turn, own(it.palm ?? DOWN)), fingers));
    const wrist = sub(point, rotate(hand, grip));
    return { wrist, elbow: comfortable(body, side, wrist, hand, elbow), hand };
  };
