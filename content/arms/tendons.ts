// The tendons that lift the skin on the back of the hand, from the wrist to each knuckle.
import { digits } from './skeleton';
import { clamp, lerp, smooth, type Vec } from './vec';

const HEIGHT = 0.8;
const WIDTH = 3;
const START = 8; // beyond the wrist
const knuckles = digits.slice(1).map(([{ at }]) => at);

/** How far the skin is lifted at a point. */
export function tendons([x, y, z]: Vec) {
  if (z > 0) return 0;
  let lift = 0;
  for (const [side, ahead] of knuckles) {
    const middle = lerp(side / 4 - 2, side, clamp((y - START) / (ahead - START)));
    lift += Math.exp(-(((x - middle) / WIDTH) ** 2));
  }
  return HEIGHT * lift * smooth(0, -8, z) * smooth(5, 40, y) * smooth(105, 85, y);
}
