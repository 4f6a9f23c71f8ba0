// Where hair begins. In the head's own frame and metres (see face/head.ts).
import { clamp, lerp, smooth } from '../../kit/numbers';
import { profile } from '../shape/curve';
import type { Field } from '../shape/field';

type Line = readonly (readonly [y: number, z: number])[];

/**
 * Distance to the line where hair begins, seen from the side; negative where it grows, behind the line.
 * `arch` is how much lower it begins at the temples than in the middle of the forehead.
 */
export function hairline(line: Line, arch = 0.012): Field {
  const front = profile(line);
  const low = line[0][0];
  const high = line[line.length - 1][0];
  const points = Array.from({ length: 33 }, (_, i) => {
    const y = lerp(low, high, i / 32);
    return [y, front(y)];
  });
  points.unshift([-0.4, line[0][1]]);
  return (x, Y, z) => {
    const y = Y + arch * smooth(0, 0.055, x) * smooth(0.02, 0.06, z);
    let nearest = 1;
    for (let i = 0; i + 1 < points.length; i++) {
      const [ay, az] = points[i];
      const ey = points[i + 1][0] - ay;
      const ez = points[i + 1][1] - az;
      const t = clamp(((y - ay) * ey + (z - az) * ez) / (ey * ey + ez * ez));
      nearest = Math.min(nearest, Math.hypot(y - ay - ey * t, z - az - ez * t));
    }
    return y < high && z > front(Math.max(y, low)) ? nearest : -nearest;
  };
}

/** Keeps the ears free. */
export const besideEars =
  (line: Field): Field =>
  (x, y, z) => {
    const ear = x > 0.045 ? (1 - Math.hypot((y + 0.008) / 0.034, (z + 0.011) / 0.0205)) * 0.022 : -1;
    return Math.max(line(x, y, z), ear);
  };
