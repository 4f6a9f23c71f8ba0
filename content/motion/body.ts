// The solver. A Moment says where hips, head, feet and hands want to be;
// solve() turns every bone so that they get there.
import {
  AHEAD,
  across,
  add,
  align,
  blendQuats,
  clamp,
  cross,
  deg,
  distance,
  dot,
  inverse,
  length,
  mul,
  type Quat,
  rotate,
  STILL,
  scale,
  slerp,
  smooth,
  spin,
  sub,
  turned,
  UP,
  unit,
  type Vec,
} from './math';
import { BONES, type Bone, CHILDREN, MASS, OFFSET, REST, type Side, SOLE } from './skeleton';

/** A few things at once, each with its weight; the weights add up to 1. */
export type Blend<T> = readonly (readonly [thing: T, weight: number])[];

/** Palm turned down, hand bent towards the palm, hand leaned towards the thumb; degrees from a straight, thumb-up hand. */
export type Wrist = readonly [pronate: number, flex: number, thumbwards: number];

export interface Grip {
  /** Where the wrist goes. */
  wrist: Vec;
  /** Degrees by which the elbow is raised outwards from where it hangs by itself. */
  elbow: number;
  /** The hand's rotation in model space, or how it hangs from the forearm. */
  hand: Quat | Wrist;
}
/** A hand's errand: looks at the body as it stands, and says where the hand goes. */
export type Hand = (body: Body, side: Side) => Grip;

/** A foot: its flat place on the floor (y lifts it), which way it points, how far it rolls onto the toes (+) or heel (-). */
export interface Foot {
  at: Vec;
  yaw: number;
  roll: number;
}
export interface Sole {
  ankle: Vec;
  foot: Quat;
  toes: Quat;
  yaw: number;
}

export interface Moment {
  hips: Vec;
  pelvis: Quat;
  /** From pelvis to chest, shared by the three joints of the spine. */
  spine: Quat;
  /** Where the face points, in model space. */
  head: Quat;
  /** Shoulders raised and brought forward, in degrees. */
  shrug: Record<Side, readonly [up: number, forward: number]>;
  feet: Record<Side, Sole>;
  /** Degrees by which a knee opens outwards from the line of its foot. */
  knees: Record<Side, number>;
  hands: Record<Side, Blend<Hand>>;
  /** Turns of the hands, which may trail behind their places. */
  wrists?: Record<Side, Blend<Hand>>;
}

export const outward = (side: Side) => (side === 'Left' ? 1 : -1);

export class Body {
  readonly at = { ...REST } as Record<Bone, Vec>;
  readonly turn = Object.fromEntries(BONES.map((bone) => [bone, STILL])) as Record<Bone, Quat>;

  set(bone: Bone, turn: Quat) {
    this.turn[bone] = turn;
    for (const child of CHILDREN[bone]) this.at[child] = add(this.at[bone], rotate(turn, OFFSET[child]));
  }
  /** A point or direction given in a bone's own frame. */
  point(bone: Bone, local: Vec) {
    return add(this.at[bone], rotate(this.turn[bone], local));
  }

  centreOfMass(): Vec {
    let sum: Vec = [0, 0, 0],
      total = 0;
    for (const [bone, [share, local]] of Object.entries(MASS) as [Bone, [number, Vec]][]) {
      sum = add(sum, scale(this.point(bone, local), share));
      total += share;
    }
    return scale(sum, 1 / total);
  }
}

export function solve(body: Body, now: Moment): Body {
  body.at.Hips = now.hips;
  body.set('Hips', now.pelvis);
  body.set('Spine', mul(now.pelvis, slerp(STILL, now.spine, 0.3)));
  body.set('Spine1', mul(now.pelvis, slerp(STILL, now.spine, 0.65)));
  body.set('Spine2', mul(now.pelvis, now.spine));
  body.set('Neck', slerp(body.turn.Spine2, now.head, 0.45));
  body.set('Head', now.head);
  // Hands may rest on the legs, and the left hand may hold on to the right one.
  for (const side of ['Right', 'Left'] as const) solveLeg(body, side, now.feet[side], now.knees[side]);
  for (const side of ['Right', 'Left'] as const)
    solveArm(body, side, now.hands[side], (now.wrists ?? now.hands)[side], now.shrug[side]);
  return body;
}

function solveLeg(body: Body, side: Side, sole: Sole, open: number) {
  // Knees follow the toes, held back a little by the pelvis.
  const toes = rotate(spin(UP, sole.yaw + open * outward(side)), AHEAD);
  const knee = add(scale(toes, 0.65), scale(rotate(body.turn.Hips, AHEAD), 0.35));
  const [thigh, shin] = bend(
    body.at[`${side}UpLeg`],
    `${side}UpLeg`,
    `${side}Leg`,
    `${side}Foot`,
    sole.ankle,
    knee,
  );
  body.set(`${side}UpLeg`, thigh);
  body.set(`${side}Leg`, shin);
  body.set(`${side}Foot`, sole.foot);
  body.set(`${side}ToeBase`, sole.toes);
}

/** Degrees by which shoulders hang lower than in a T-pose while the arms hang down. */
const SAG = 9;

function solveArm(
  body: Body,
  side: Side,
  hands: Blend<Hand>,
  wrists: Blend<Hand>,
  [up, forward]: readonly [number, number],
) {
  const out = outward(side),
    chest = body.turn.Spine2;
  const girdle = (raise: number, bring: number) =>
    mul(chest, mul(spin([0, 1, 0], -bring * out), spin([0, 0, 1], raise * out)));

  body.set(`${side}Shoulder`, girdle(up - SAG, forward));
  let grip = meet(body, side, hands);
  // The shoulder blade helps an arm that reaches up or far.
  const reach = rotate(inverse(chest), sub(grip.wrist, body.at[`${side}Arm`]));
  const stretch = smooth(length(reach), 0.3, 0.54),
    way = unit(reach);
  const raise = SAG * smooth(way[1], -0.9, 0.2) + 22 * smooth(way[1], -0.35, 1) * (0.4 + 0.6 * stretch);
  body.set(`${side}Shoulder`, girdle(up - SAG + raise, forward + 14 * stretch * clamp(way[2])));
  grip = meet(body, side, hands);

  const [upper, forearm] = bend(
    body.at[`${side}Arm`],
    `${side}Arm`,
    `${side}ForeArm`,
    `${side}Hand`,
    grip.wrist,
    grip.elbow,
  );
  body.set(`${side}Arm`, upper);
  const wrist = blendQuats(
    wrists.map(([hand, weight]) => {
      const { hand: held } = hand(body, side);
      const bent = held.length === 3 ? wristTurn(side, held) : mul(inverse(forearm), held);
      return [bent[3] < 0 ? [-bent[0], -bent[1], -bent[2], -bent[3]] : bent, weight] as const;
    }),
  );
  // Half of the hand's twist happens in the forearm.
  const twist = deg(2 * Math.atan2(wrist[0], wrist[3]));
  body.set(`${side}ForeArm`, mul(forearm, spin([1, 0, 0], twist / 2)));
  body.set(`${side}Hand`, mul(forearm, wrist));
}

/** Between two errands the wrist travels on an arc around the shoulder. */
function meet(body: Body, side: Side, hands: Blend<Hand>) {
  const shoulder = body.at[`${side}Arm`];
  let sum: Vec = [0, 0, 0],
    reach = 0,
    raised = 0;
  for (const [hand, weight] of hands) {
    const grip = hand(body, side),
      from = sub(grip.wrist, shoulder);
    sum = add(sum, scale(unit(from), weight));
    reach += length(from) * weight;
    raised += grip.elbow * weight;
  }
  const way = unit(sum);
  return {
    wrist: add(shoulder, scale(way, reach)),
    elbow: rotate(spin(way, raised * outward(side)), elbowOf(body, side, way)),
  };
}

/**
 * Where an elbow points by itself: known for a hand held low in front of the body, and carried on
 * from there as the arm swings. The one place where that fails is behind the head.
 */
export function elbowOf(body: Body, side: Side, way: Vec): Vec {
  const o = outward(side),
    chest = body.turn.Spine2,
    own = rotate(inverse(chest), way);
  const low = unit([0.25 * o, -0.7, 0.65]),
    elbow = unit(across([0.4 * o, -0.35, -0.9], low));
  const axis = cross(low, own),
    sin = length(axis);
  const swing = sin < 1e-6 ? STILL : spin(scale(axis, 1 / sin), deg(Math.atan2(sin, dot(low, own))));
  // Held in, unless the hand reaches across the body.
  const inward = -own[0] * o,
    held = -18 + 27 * (inward + Math.hypot(inward, 0.1));
  return rotate(chest, rotate(spin(own, held * o), rotate(swing, elbow)));
}

/** The hand's turn from the forearm. */
export function wristTurn(side: Side, [pronate, flex, thumbwards]: Wrist): Quat {
  const q = mul(spin([1, 0, 0], pronate), mul(spin([0, 0, -1], flex), spin([0, -1, 0], thumbwards)));
  return side === 'Left' ? q : [q[0], -q[1], -q[2], q[3]];
}
/** Degrees by which a wrist turns, bends and leans when a hand is held so. */
function strain(side: Side, forearm: Quat, hand: Quat): Wrist {
  const q = mul(inverse(forearm), hand),
    [x, y, z, w] = side === 'Left' ? q : [q[0], -q[1], -q[2], q[3]];
  const pronate = deg(2 * Math.atan2(x, w)),
    turn = pronate > 180 ? pronate - 360 : pronate < -180 ? pronate + 360 : pronate;
  const fingers = rotate(mul(spin([1, 0, 0], -turn), [x, y, z, w]), [1, 0, 0]);
  return [turn, -deg(Math.atan2(fingers[1], fingers[0])), deg(Math.asin(clamp(fingers[2], -1, 1)))];
}

/** An elbow goes where the wrist is at ease: hands bend easily, lean little, and twist only so far. */
export function comfortable(body: Body, side: Side, wrist: Vec, hand: Quat, raised: number): number {
  let sum = 0,
    total = 0;
  for (let tried = raised - 60; tried <= raised + 90; tried += 10) {
    const [twist, flex, lean] = strain(side, forearmTo(body, side, wrist, tried), hand);
    const cost =
      ((twist - 10) / 70) ** 2 + (flex / 45) ** 2 + (lean / 20) ** 2 + ((tried - raised) / 45) ** 2;
    const weight = Math.exp(-2 * cost);
    sum += tried * weight;
    total += weight;
  }
  return total > 1e-12 ? sum / total : raised;
}

/** How the forearm lies when the wrist is somewhere and the elbow raised so far. */
export function forearmTo(body: Body, side: Side, wrist: Vec, raised: number): Quat {
  const start = body.at[`${side}Arm`],
    way = unit(sub(wrist, start));
  const elbow = rotate(spin(way, raised * outward(side)), elbowOf(body, side, way));
  return bend(start, `${side}Arm`, `${side}ForeArm`, `${side}Hand`, wrist, elbow)[1];
}

/** Two bones and a hinge: their turns when the end reaches the target and the joint between points along `joint`. */
function bend(
  start: Vec,
  upper: Bone,
  lower: Bone,
  end: Bone,
  target: Vec,
  joint: Vec,
): [upper: Quat, lower: Quat] {
  const hinge: Vec = upper.endsWith('UpLeg') ? [1, 0, 0] : [0, upper === 'LeftArm' ? -1 : 1, 0];
  const a = length(OFFSET[lower]),
    b = length(OFFSET[end]);
  const way = unit(sub(target, start));
  const reach = clamp(distance(target, start), Math.abs(a - b) + 0.05, (a + b) * 0.9995);
  const side = unit(across(joint, way));
  const cos = clamp((a * a + reach * reach - b * b) / (2 * a * reach), -1, 1);
  const middle = add(scale(way, a * cos), scale(side, a * Math.sqrt(1 - cos * cos)));
  const axis = cross(side, way);
  return [
    align(OFFSET[lower], hinge, middle, axis),
    align(OFFSET[end], hinge, sub(scale(way, reach), middle), axis),
  ];
}

/** A foot on the floor rolls over its heel, then the ball, then the tip of its toes. */
export function stand({ at, yaw, roll }: Foot): Sole {
  const heading = turned([0, yaw, 0]);
  const foot = mul(heading, turned([roll, 0, 0]));
  const ground: Vec = [at[0], at[1] - SOLE.heel[1], at[2]];
  if (roll <= 0) {
    const heel = add(ground, rotate(heading, SOLE.heel));
    return { ankle: sub(heel, rotate(foot, SOLE.heel)), foot, toes: foot, yaw };
  }
  // Toes stay flat until they are bent as far as they go, then the tip carries the foot.
  const tipping = TOES * Math.log1p(Math.exp((roll - 42) / TOES));
  const toes = mul(heading, turned([tipping, 0, 0]));
  const joint = OFFSET.LeftToeBase;
  const tip = add(ground, rotate(heading, SOLE.tip));
  const ball = add(tip, rotate(toes, sub(joint, SOLE.tip)));
  return { ankle: sub(ball, rotate(foot, joint)), foot, toes, yaw };
}
const TOES = 5;

/** From hip to ankle, when straight. */
export const LEG = length(OFFSET.LeftLeg) + length(OFFSET.LeftFoot);
