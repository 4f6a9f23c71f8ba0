// Walking and running on the spot, the floor passing below. Joint angles follow the curves
// known from gait laboratories; the solver then pins each foot to the floor while it carries,
// and spreads what had to be corrected over the swing that follows.
import { type Foot, type Hand, LEG, type Moment, outward, type Sole, stand } from './body';
import type { Clip } from './clip';
import type { Wave } from './curves';
import {
  add,
  inverse,
  length,
  mix,
  mul,
  rad,
  rotate,
  scale,
  smooth,
  sub,
  type Turn,
  turned,
  type Vec,
} from './math';
import { OFFSET, type Side, SOLE } from './skeleton';

export interface Gait {
  seconds: number;
  speed: number;
  /** Share of the stride a foot spends on the floor. */
  stance: number;
  /** Thigh forward of the vertical, knee bent, ankle pulled up: degrees over a stride that begins as the heel lands. */
  thigh: Wave;
  knee: Wave;
  ankle: Wave;
  /** Metres by which the feet land further ahead than the curves say. */
  far?: number;
  /** Distance of each foot from the middle line, and how far the toes point out. */
  track: number;
  toesOut: number;
  /** All below over the stride of the left foot. */
  sway: Wave;
  /** Rise and fall of the hips, twice a stride. */
  bob: Wave;
  pelvis: (phase: number) => Turn;
  chest: (phase: number) => Turn;
  head: (phase: number) => Turn;
  /** Over the stride of the foot on the same side. */
  hand: (phase: number, side: Side) => Hand;
}

/** A leg that carries is never stretched quite straight. */
const STRAIGHT = 0.9985;
/** Share of the swing in which a foot takes over its speed from the floor, or to it. */
const BRIEF = 0.25;
const SIDES = ['Left', 'Right'] as const;
const cycle = (phase: number) => phase - Math.floor(phase);
/** Zero for what is below it, x above, and a soft bend between. */
const softly = (x: number, soft: number) => soft * Math.log1p(Math.exp(x / soft));
const own = (phase: number, side: Side) => cycle(side === 'Left' ? phase : phase + 0.5);

export function walk(gait: Gait): Clip {
  const { seconds, speed, stance } = gait;
  const thighLength = -OFFSET.LeftLeg[1],
    shinLength = -OFFSET.LeftFoot[1];

  /** How far the heel is rolled up, with the foot quite flat while it is nearly so. */
  const roll = (phase: number) => {
    const angle = -(gait.thigh(phase) - gait.knee(phase) + gait.ankle(phase));
    return angle * (1 - Math.exp(-((angle / 6) ** 2)));
  };
  /** From the hip joint to the ankle, were the joints to follow their curves. */
  const leg = (phase: number): Vec => {
    const thigh = rad(gait.thigh(phase)),
      shin = rad(gait.thigh(phase) - gait.knee(phase));
    return [
      0,
      -thighLength * Math.cos(thigh) - shinLength * Math.cos(shin),
      thighLength * Math.sin(thigh) + shinLength * Math.sin(shin),
    ];
  };
  const joint = (phase: number, side: Side): Vec =>
    rotate(turned(gait.pelvis(phase)), OFFSET[`${side}UpLeg`]);

  const foot = (step: number, side: Side, ahead: number): Foot => ({
    at: [gait.track * outward(side), 0, ahead - speed * seconds * step],
    yaw: gait.toesOut * outward(side),
    roll: roll(step),
  });

  // Where the foot lands, so that over its time on the floor the leg is neither ahead nor behind its curves.
  const standing = Array.from({ length: 61 }, (_, i) => (i / 60) * stance);
  const ahead =
    standing.reduce(
      (sum, step) => sum + joint(step, 'Left')[2] + leg(step)[2] - stand(foot(step, 'Left', 0)).ankle[2],
      0,
    ) /
      standing.length +
    (gait.far ?? 0);

  // How high the pelvis rides: as the standing leg's curves ask, on average, but never out of reach of the floor.
  let height =
    standing.reduce((sum, step) => {
      const ankle = stand(foot(step, 'Left', ahead)).ankle,
        hip = joint(step, 'Left');
      const gap = ankle[2] - hip[2],
        reach = length(leg(step));
      return sum + ankle[1] + Math.sqrt(reach * reach - gap * gap) - hip[1] - gait.bob(step);
    }, 0) / standing.length;
  for (const side of SIDES)
    for (const step of standing) {
      const phase = side === 'Left' ? step : step + 0.5;
      const ankle = stand(foot(step, side, ahead)).ankle,
        hip = add(joint(phase, side), [gait.sway(phase), gait.bob(phase), 0]);
      const flat = Math.hypot(ankle[0] - hip[0], ankle[2] - hip[2]);
      height = Math.min(height, ankle[1] + Math.sqrt((LEG * STRAIGHT) ** 2 - flat * flat) - hip[1]);
    }
  const hips = (phase: number): Vec => [gait.sway(phase), height + gait.bob(phase), 0];

  const free = (phase: number, side: Side) =>
    add(add(hips(phase), joint(phase, side)), leg(own(phase, side)));
  /** What pinning the foot to the floor adds to the curves, and how fast that changes. */
  const pinning = (step: number, side: Side, towards: number) => {
    const added = (at: number) =>
      sub(stand(foot(at, side, ahead)).ankle, free(side === 'Left' ? at : at + 0.5, side));
    return { by: added(step), speed: scale(sub(added(step + towards), added(step)), 1 / towards) };
  };
  const change = (side: Side) => ({ lift: pinning(stance, side, -0.004), land: pinning(0, side, 0.004) });
  const changes = { Left: change('Left'), Right: change('Right') };

  /** In the air: the curves, with the correction at lift-off eased into the one at landing. */
  const fly = (phase: number, side: Side): Sole => {
    const { lift, land } = changes[side],
      step = own(phase, side),
      air = 1 - stance,
      t = (step - stance) / air;
    const early = Math.max(0, 1 - t / BRIEF) ** 2 * t * air,
      late = Math.max(0, 1 - (1 - t) / BRIEF) ** 2 * (t - 1) * air;
    const added = add(
      mix(lift.by, land.by, smooth(t)),
      add(scale(lift.speed, early), scale(land.speed, late)),
    );
    // Nearly straight legs straighten slowly.
    const way = add(leg(step), added),
      far = length(way) / LEG,
      near = STRAIGHT - softly(STRAIGHT - far, 0.005);
    const ankle = add(add(hips(phase), joint(phase, side)), scale(way, near / far));
    // Toes bent at lift-off straighten on their way, and the foot clears the floor by 14 mm.
    const yaw = gait.toesOut * outward(side),
      turn = turned([roll(step), yaw, 0]);
    const toes = mul(turn, turned([-Math.min(roll(stance), 42) * (1 - smooth(t, 0, 0.7)), 0, 0]));
    const heel = rotate(turn, SOLE.heel),
      tip = add(rotate(turn, OFFSET.LeftToeBase), rotate(toes, sub(SOLE.tip, OFFSET.LeftToeBase)));
    const raise =
      softly(0.014 - ankle[1] - Math.min(heel[1], tip[1]), 0.006) * smooth(t, 0, 0.3) * smooth(1 - t, 0, 0.2);
    return { ankle: add(ankle, [0, raise, 0]), foot: turn, toes, yaw };
  };
  const sole = (phase: number, side: Side) => {
    const step = own(phase, side);
    return step <= stance ? stand(foot(step, side, ahead)) : fly(phase, side);
  };

  const moment = (time: number): Moment => {
    const phase = cycle(time / seconds);
    const pelvis = turned(gait.pelvis(phase)),
      chest = turned(gait.chest(phase));
    return {
      hips: hips(phase),
      pelvis,
      spine: mul(inverse(pelvis), chest),
      head: turned(gait.head(phase)),
      feet: { Left: sole(phase, 'Left'), Right: sole(phase, 'Right') },
      knees: { Left: 0, Right: 0 },
      shrug: { Left: [0, 0], Right: [0, 0] },
      hands: {
        Left: [[gait.hand(own(phase, 'Left'), 'Left'), 1]],
        Right: [[gait.hand(own(phase, 'Right'), 'Right'), 1]],
      },
    };
  };

  return { seconds, loop: true, speed, moment };
}
