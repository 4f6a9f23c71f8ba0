// How the player's hands hold the weapons and what they do with them: rows for the hands' tables. In the camera's
// frame, metres.
import { Vector3 } from 'three';
import type { HandAction, HandPose, HandTarget, KeyFrame, XYZ } from '../../player/hands/poses';

/** The weapon along `axis`, the palm as close to `palm` as that allows. */
function turned(axis: XYZ, palm: XYZ): { f: XYZ; n: XYZ } {
  const x = new Vector3(...axis).normalize();
  const n = new Vector3(...palm);
  n.addScaledVector(x, -n.dot(x)).normalize();
  return { f: new Vector3().crossVectors(n, x).toArray(), n: n.toArray() };
}

/** Out of the picture. */
const L: HandTarget = { p: [-0.25, -0.75, -0.3], f: [0.15, 0.25, -1], n: [0.8, -0.1, 0.1], g: 0.35 };

const holding = (p: XYZ, axis: XYZ, palm: XYZ): HandPose => ({ R: { p, ...turned(axis, palm), g: 1 }, L });

/** By weapon. */
export const GRIPS: Record<string, HandPose> = {
  kij: holding([0.27, -0.34, -0.4], [0.35, 0.9, 0.5], [-0.9, 0, 0.3]),
  paralizator: holding([0.2, -0.21, -0.44], [0.35, 1, -0.12], [-1, 0.2, -0.3]),
  taser: holding([0.13, -0.17, -0.42], [0, 1, -0.2], [-1, 0, 0]),
};

function key(t: number, p: XYZ | null, axis: XYZ, palm: XYZ): KeyFrame {
  const { f, n } = turned(axis, palm);
  return [t, p, 1, f, n];
}

export const MOVES: Record<string, HandAction> = {
  batSwing: {
    d: 0.78,
    k: [
      [0, null],
      // Over the right shoulder, level across the middle, and through to the left.
      key(0.16, [0.36, -0.02, -0.22], [0.25, 0.75, 0.6], [-0.85, 0, 0.5]),
      key(0.27, [0.08, -0.12, -0.52], [-0.55, 0.12, -0.8], [0, -1, 0]),
      key(0.38, [-0.3, -0.26, -0.4], [-0.75, -0.35, 0.35], [0.1, -1, 0.2]),
      key(0.78, null, [0.35, 0.9, 0.5], [-0.9, 0, 0.3]),
    ],
    ev: [[0.25, 'hit']],
  },
  zap: {
    d: 0.62,
    k: [
      [0, null],
      key(0.1, [0.17, -0.19, -0.66], [0.2, 1, -0.15], [-1, 0, 0]),
      key(0.48, [0.17, -0.19, -0.64], [0.2, 1, -0.15], [-1, 0, 0]),
      [0.62, null],
    ],
    ev: [[0.1, 'hit']],
  },
  shoot: {
    d: 0.34,
    k: [[0, null], key(0.05, [0.13, -0.15, -0.37], [0, 1, 0.25], [-1, 0, 0]), [0.34, null]],
  },
  reload: {
    d: 1,
    k: [
      [0, null],
      key(0.3, [0.1, -0.32, -0.38], [0.6, 0.6, 0.2], [-0.6, -0.6, 0]),
      key(0.7, [0.1, -0.32, -0.38], [0.6, 0.6, 0.2], [-0.6, -0.6, 0]),
      [1, null],
    ],
    ev: [[0.5, 'load']],
  },
};
