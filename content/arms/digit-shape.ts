// The fingers and the thumb as distance fields.
import { curve, type Field, limb, type Slice } from './field';
import { boneLengths, digits } from './skeleton';
import { lerp, scale, smooth, toLocal, type Vec } from './vec';

// Slices along a digit: place (0 is its first joint, 1 and 2 the next ones, 3 the tip of the last
// bone), half the width, and how far the flesh reaches to the back and to the pad.
const FINGER_SLICES = [
  [0.0, 10.0, 7.6, 11.2],
  [0.45, 9.8, 8.2, 11.0],
  [0.75, 9.1, 8.1, 10.0],
  [1.0, 9.1, 8.6, 8.9],
  [1.25, 8.8, 7.6, 9.3],
  [1.5, 8.5, 7.1, 9.3],
  [1.8, 8.2, 6.9, 8.6],
  [2.0, 8.2, 7.1, 7.6],
  [2.3, 8.2, 6.2, 8.2],
  [2.6, 8.0, 5.6, 8.2],
  [2.85, 7.3, 4.9, 7.0],
  [3.0, 6.2, 4.0, 5.4],
];
const THUMB_SLICES = [
  [0.0, 14.0, 11.0, 13.0],
  [0.5, 13.0, 10.6, 14.5],
  [1.0, 11.8, 10.8, 11.4],
  [1.3, 10.8, 9.4, 11.2],
  [1.7, 10.3, 8.6, 10.6],
  [2.0, 10.5, 8.8, 9.6],
  [2.3, 10.7, 7.8, 10.2],
  [2.6, 10.6, 6.9, 10.3],
  [2.85, 9.4, 6.0, 8.5],
  [3.0, 8.0, 5.0, 6.6],
];
/** How stout each digit is, thumb first. */
export const GIRTH = [1, 1, 1.03, 0.97, 0.85];

export const digitFields = digits.map((_, i) => digit(i));

/** The flesh of each bone runs on over the joint, where it passes into that of the next. */
function digit(i: number): Field {
  const slices = curve<Slice>(i ? FINGER_SLICES : THUMB_SLICES);
  const sizes = boneLengths[i];
  const bones = digits[i].map((bone, j) =>
    limb(bone, [j ? -10 : 0, sizes[j] + (j < 2 ? 10 : 0)], (y) => scale(slices(j + y / sizes[j]), GIRTH[i])),
  );
  const pastJoint = (p: Vec, j: number) =>
    (toLocal(digits[i][j], p)[1] + toLocal(digits[i][j - 1], p)[1] - sizes[j - 1]) / 2;
  const crease = (p: Vec, j: number, past: number) => {
    const inside = toLocal(digits[i][j], p)[2];
    const depth = inside > 0 ? 0.7 * smooth(1, 7, inside) : 0.25 * smooth(-3, -7, inside);
    return depth * Math.exp(-((past / 1.5) ** 2));
  };
  return (p) => {
    const [first, second] = [pastJoint(p, 1), pastJoint(p, 2)];
    const flesh = lerp(
      lerp(bones[0](p), bones[1](p), smooth(-6, 6, first)),
      bones[2](p),
      smooth(-5, 5, second),
    );
    return flesh + crease(p, 1, first) + crease(p, 2, second);
  };
}
