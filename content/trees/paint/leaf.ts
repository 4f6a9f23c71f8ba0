import type { Vec2 } from '../../kit/vector';
import { along, type Curve } from '../shape/curve';

/** A leaf one unit long, its stalk at the origin and its tip at [0, 1]. */
export interface Leaf {
  outline: readonly Vec2[];
  ribs: readonly (readonly Vec2[])[];
}

const STEPS = 22;

/** A leaf with one main rib; the curve tells its half width on the way from stalk to tip. */
export function simple(half: Curve, { teeth = 0, ribs = 5 } = {}): Leaf {
  const side = Array.from({ length: STEPS + 1 }, (_, i): Vec2 => {
    const t = i / STEPS;
    return [along(half, t) * (1 + (i % 2 ? teeth : -teeth)), t];
  });
  const branches = Array.from({ length: ribs }, (_, i) => {
    const t = 0.12 + (0.66 * i) / ribs;
    const reach = along(half, t + 0.12) * 0.85;
    return [
      [-reach, t + 0.16],
      [0, t],
      [reach, t + 0.16],
    ] as const;
  });
  return {
    outline: [...side, ...mirrored(side)],
    ribs: [
      [
        [0, -0.14],
        [0, 0.94],
      ],
      ...branches,
    ],
  };
}

/** A hand-shaped leaf; each finger is its angle from the tip in degrees and its length. */
export function palmate(
  fingers: readonly (readonly [angle: number, length: number])[],
  valley: number,
): Leaf {
  const at = (angle: number, length: number): Vec2 => {
    const turn = (angle * Math.PI) / 180;
    return [Math.sin(turn) * length, 0.28 + Math.cos(turn) * length * 0.72];
  };
  const side = fingers.flatMap(([angle, length], i) => {
    const next = fingers[i + 1];
    const shoulder = [at(angle - 14, length * 0.74), at(angle - 8, length * 0.77)];
    const far = [at(angle + 8, length * 0.77), at(angle + 14, length * 0.74)];
    const dip = next ? [at((angle + next[0]) / 2, valley)] : [at(angle + 22, valley * 0.9)];
    return [...(angle ? shoulder : []), at(angle, length), ...far, ...dip];
  });
  const ribs = fingers.flatMap(([angle, length]) =>
    [angle, -angle].map((turn): Vec2[] => [[0, 0.24], at(turn, length * 0.86)]),
  );
  const up = side.toReversed();
  return {
    outline: [[0, 0.2], ...up, ...mirrored(up)],
    ribs: [
      [
        [0, -0.16],
        [0, 0.28],
      ],
      ...ribs,
    ],
  };
}

const mirrored = (side: readonly Vec2[]) => side.map(([x, y]): Vec2 => [-x, y]).toReversed();
