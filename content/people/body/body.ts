// A bare body as volumes that clothes are cut after. All in pattern metres: as if it were 1.75 m tall.
import { lerp, type Vec } from '../../kit/numbers';
import { type BoneName, type Joints, jointsOf, PATTERN_HEIGHT, placesOf } from '../../kit/skeleton';
import type { Face } from '../face/face';
import { type Head, head } from '../face/head';
import { type HeadPlace, onHead } from '../face/on-head';
import { common, ellipsoid, type Field, remembered, rod, tube, union } from '../shape/field';
import { hand } from './hand';
import { type Adjust, arm, leg, torso } from './limbs';
import { AVERAGE, type Build, type Measures } from './measures';

export interface Body extends HeadPlace {
  measures: Measures;
  joints: Joints;
  bones: Record<BoneName, Vec>;
  /** Metres of the finished person for one metre of the pattern. */
  scale: number;
  head: Head;
  skin: Field;
  /** Without head, hands and feet. */
  trunk: Field;
  neck: Field;
  /** The same sections as in the trunk, for clothes that follow them at a distance. */
  torso: (adjust: Adjust, below?: readonly (readonly number[])[]) => Field;
  leg: (adjust: Adjust) => Field;
  arm: (adjust: Adjust) => Field;
}

const HEAD_HEIGHT = 0.229;
const HEADS_TALL = { man: 6.75, woman: 6.5 };

export function makeBody(build: Build, face: Face): Body {
  const measures = fill(build);
  const man = measures.sex === 'man' ? 1 : 0;
  const joints = jointsOf(man, measures.shoulders * 0.01);
  const headScale = PATTERN_HEIGHT / HEADS_TALL[measures.sex] / HEAD_HEIGHT;
  const headAt: Vec = [0, PATTERN_HEIGHT - 0.113 * headScale, 0.004];
  const skull = head(face);

  const trunkOnly = torso(measures);
  const oneLeg = leg(measures, joints);
  const oneArm = arm(measures, joints);
  const chest = measures.sex === 'man' ? chestOf(measures) : bustOf(measures);
  const seat = ellipsoid(
    [0.074, 0.88, -0.062 - measures.hips * 0.006],
    [0.074, 0.078, 0.062 + measures.hips * 0.004],
  );
  const thick = lerp(0.0415, 0.0565, man) + measures.neck * 0.009;
  const neck = rod([0, 1.415, -0.032], [0, 1.575, -0.006], thick + 0.006, thick - 0.001);
  const nape = rod(
    [0.026, 1.49, -0.036],
    [joints.shoulder[0] - 0.02, joints.shoulder[1] + 0.012, -0.022],
    0.026 + 0.008 * man,
    0.034 + 0.004 * man,
  );
  const trunk = remembered((X, y, z) => {
    const x = Math.abs(X);
    let distance = union(trunkOnly(x, y, z), chest(x, y, z), 0.03);
    if (y < 1.12) {
      distance = union(distance, seat(x, y, z), 0.04);
      distance = union(distance, oneLeg(x, y, z), 0.045);
    }
    if (y > 1.1) {
      distance = union(distance, oneArm(x, y, z), 0.048);
      distance = union(distance, union(neck(x, y, z), nape(x, y, z), 0.05), 0.04);
    }
    // Two legs, never one.
    return y < 0.86 ? common(distance, -Math.max(x - 0.011, y - 0.81), 0.012) : distance;
  });

  const handSize = lerp(0.97, 1.07, man);
  const restingHand = hand(lerp(0.94, 1.06, man) + measures.heavy * 0.06);
  const { wrist } = joints;
  const foot = footOf(joints);
  const ownHead = onHead({ headAt, headScale }, skull.skin);
  const skin: Field = (X, y, z) => {
    const x = Math.abs(X);
    let distance = trunk(x, y, z);
    if (y > 1.42 && x < 0.14) distance = union(distance, ownHead(x, y, z), 0.016);
    if (x > wrist[0] - 0.08) {
      const fingers = restingHand(
        (x - wrist[0]) / handSize,
        (y - wrist[1]) / handSize,
        (z - wrist[2]) / handSize,
      );
      distance = union(distance, fingers * handSize, 0.014);
    }
    return y < 0.2 ? union(distance, foot(x, y, z), 0.03) : distance;
  };

  return {
    measures,
    joints,
    bones: placesOf(joints),
    scale: measures.height / PATTERN_HEIGHT,
    head: skull,
    headAt,
    headScale,
    skin,
    trunk,
    neck,
    torso: (adjust, below) => torso(measures, adjust, below),
    leg: (adjust) => leg(measures, joints, adjust),
    arm: (adjust) => arm(measures, joints, adjust),
  };
}

/** Weight and strength show all over the body; the single measures come on top. */
function fill(build: Build): Measures {
  const m = { ...AVERAGE, ...build };
  const { heavy, strong } = m;
  return {
    ...m,
    shoulders: m.shoulders + strong * 0.7 + heavy * 0.3,
    chest: m.chest + strong * 0.5 + heavy * 0.7,
    waist: m.waist + heavy,
    belly: m.belly + Math.max(0, heavy),
    hips: m.hips + heavy * 0.7,
    arms: m.arms + heavy * 0.6 + strong * 0.5,
    legs: m.legs + heavy * 0.7 + strong * 0.2,
    neck: m.neck + heavy * 0.5 + strong * 0.4,
  };
}

function bustOf({ bust }: Measures) {
  return ellipsoid(
    [0.066, 1.262, 0.07 + bust * 0.012],
    [0.053 + bust * 0.006, 0.052 + bust * 0.005, 0.045 + bust * 0.01],
    [12, 12, 0],
  );
}
function chestOf({ strong }: Measures): Field {
  const muscle = ellipsoid([0.074, 1.305, 0.06], [0.078, 0.052, 0.044], [0, 14, 0]);
  return (x, y, z) => muscle(x, y, z) + 0.006 - strong * 0.004;
}

function footOf({ ankle }: Joints): Field {
  const instep = tube(
    [
      [0, 0.07, -0.022, 0.031],
      [0.002, 0.042, 0.035, 0.028],
      [0.006, 0.026, 0.1, 0.02],
      [0.006, 0.017, 0.15, 0.015],
    ],
    0.02,
  );
  const sole = rod([0, 0.03, -0.045], [0.002, 0.026, 0.05], 0.027);
  return (x, y, z) => Math.max(union(instep(x - ankle[0], y, z), sole(x - ankle[0], y, z), 0.02), 0.002 - y);
}
