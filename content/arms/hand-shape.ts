// The whole hand with the end of the forearm as a distance field.
import { digitFields, GIRTH } from './digit-shape';
import { cord, curve, cut, egg, type Field, join, limb, type Slice } from './field';
import { digits } from './skeleton';
import { tendons } from './tendons';
import { add, frame, scale, toWorld } from './vec';

const knuckles = digits.map(([first]) => first.at);
const onFinger = (i: number, y: number, z = 0) => toWorld(digits[i][0], [0, y, z]);

const bonesOfPalm = [
  cord([13, 8, 1], knuckles[1], 13, 9.6),
  cord([5, 8, 0], knuckles[2], 14, 9.6),
  cord([-6, 8, 1], knuckles[3], 14, 9.2),
  cord([-15, 8, 3], knuckles[4], 13, 8.6),
];
const knuckleSkin = digits
  .slice(1)
  .map(([{ at, y, z }], i) => egg(frame(at, add(y, [0, 1, 0]), z), scale([8.6, 21, 10.4], GIRTH[i + 1])));
const webs = [1, 2, 3].map((i) => cord(onFinger(i, 11, 1), onFinger(i + 1, 11, 1), 7.5));
const thumbWeb = cord(onFinger(0, 30), [24, 62, 4], 9, 8);
const thumbBall = egg(frame([24, 36, 15], [0.45, 0.8, 0.3], [0, 0, 1]), [15, 31, 15]);
const littleBall = egg(frame([-23, 34, 9], [-0.18, 1, 0], [0, 0, 1]), [13, 34, 13]);
const pads = cord([24, 90, 6], [-28, 80, 7], 9, 8.5);
const hollow = egg(frame([0, 52, 29], [0, 1, 0], [0, 0, 1]), [17, 34, 13]);

// Way from the hand, half the width, to the back, to the front.
const FOREARM_SLICES = [
  [0, 25, 15, 16],
  [18, 27.5, 16.5, 17.5],
  [45, 27, 18, 19],
  [90, 31, 23, 24],
  [150, 40, 32, 33],
];
const forearm = limb(frame([0, 8, 0], [0, -1, 0], [0, 0, 1]), [0, 150], curve<Slice>(FOREARM_SLICES));
const wristBone = cord([-17, -20, -9], [-15, -40, -7], 9, 8);

const palm: Field = (p) => {
  let d = bonesOfPalm.map((bone) => bone(p)).reduce((a, b) => join(a, b, 9));
  for (const skin of knuckleSkin) d = join(d, skin(p), 5);
  d = join(d, pads(p), 14);
  d = join(d, littleBall(p), 12);
  d = join(d, thumbBall(p), 12);
  d = cut(d, hollow(p), 12);
  for (const web of webs) d = join(d, web(p), 6);
  d = join(d, thumbWeb(p), 14);
  d = join(d, join(forearm(p), wristBone(p), 9), 16);
  return d - tendons(p);
};

export const hand: Field = (p) => {
  const fingers = Math.min(...digitFields.slice(1).map((finger) => finger(p)));
  return join(join(palm(p), fingers, 6), digitFields[0](p), 9);
};

/** One digit with the palm, as if the others weren't there. */
export function skinOf(digit: number): Field {
  return (p) => join(palm(p), digitFields[digit](p), digit ? 6 : 9);
}
