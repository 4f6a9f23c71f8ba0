import { Path2D } from '@napi-rs/canvas';
import type { Point } from './curve';

export interface LeafShape {
  /** Length of the middle finger. */
  size: number;
  /** Half the widest part of a finger, in parts of its length. */
  girth?: number;
  /** Saw teeth on each side of a finger; 0 gives smooth fingers. */
  teeth?: number;
  fingers?: 5 | 7;
  stalk?: number;
}

const SPREAD = [0, 0.62, 1.2, 1.92];
const LENGTH = [1, 0.88, 0.66, 0.38];

/** A hemp leaf; its fingers meet at (0, 0) and the middle one points up. */
export function leaf({ size, girth = 0.13, teeth = 9, fingers = 7, stalk = 0.42 }: LeafShape): Path2D {
  const path = new Path2D();
  for (let side = -(fingers >> 1); side <= fingers >> 1; side++) {
    const i = Math.abs(side);
    path.addPath(
      finger(
        size * LENGTH[i],
        girth,
        teeth ? Math.max(4, Math.round(teeth * LENGTH[i])) : 0,
        SPREAD[i] * Math.sign(side),
      ),
    );
  }
  if (stalk) {
    const w = size * 0.022;
    path.addPath(
      new Path2D(
        `M${-w} 0 Q${-w * 0.6} ${size * stalk * 0.5} ${w * 1.5} ${size * stalk} L${w * 4} ${size * stalk * 0.98} Q${w * 1.4} ${size * stalk * 0.5} ${w} 0 Z`,
      ),
    );
  }
  return path;
}

/** The middle ribs and side veins of the same leaf, to be stroked; they begin `from` up each finger. */
export function veins({ size, fingers = 7, girth = 0.13 }: LeafShape, sideVeins = 5, from = 0): Path2D {
  const path = new Path2D();
  for (let side = -(fingers >> 1); side <= fingers >> 1; side++) {
    const i = Math.abs(side);
    const length = size * LENGTH[i];
    const turn = rotation(SPREAD[i] * Math.sign(side));
    const line = (from: Point, to: Point) => {
      path.moveTo(...turn(from));
      path.lineTo(...turn(to));
    };
    line([0, -length * from], [0, -length * 0.93]);
    for (let v = 1; v <= sideVeins; v++) {
      const at = length * (from + (0.14 + (0.66 * v) / sideVeins) * (1 - from));
      const reach = halfWidth(at / length) * girth * length * 0.72;
      for (const way of [-1, 1]) line([0, -at], [way * reach, -at - reach * 0.95]);
    }
  }
  return path;
}

/** 0 at the foot and the tip, 1 at the widest part. */
const halfWidth = (t: number) => Math.sin(Math.PI * t ** 0.72) ** 1.15;

const rotation =
  (angle: number) =>
  ([x, y]: Point): Point => [
    x * Math.cos(angle) - y * Math.sin(angle),
    x * Math.sin(angle) + y * Math.cos(angle),
  ];

/** One finger alone: from (0, 0) along `angle`, which is 0 straight up. */
export function finger(length: number, girth: number, teeth: number, angle: number): Path2D {
  const right: Point[] = [];
  const steps = teeth || 14;
  for (let i = 0; i < steps; i++) {
    const t = (i + 0.5) / steps;
    const width = halfWidth(t) * girth * length + length * 0.012;
    right.push([width, -t * length]);
    // The notch lies a little higher than the tip of its tooth and further in.
    if (teeth) right.push([width * 0.74, -(t + 0.1 / steps) * length]);
  }
  const outline: Point[] = [
    [0, length * 0.03],
    ...right,
    [0, -length],
    ...right
      .slice()
      .reverse()
      .map(([x, y]): Point => [-x, y]),
  ];
  const path = new Path2D();
  for (const [x, y] of outline.map(rotation(angle))) path.lineTo(x, y);
  path.closePath();
  return path;
}
