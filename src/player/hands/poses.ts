// How the player's hands are held, and what the right one does by itself. Others add rows of their own. In the camera's
// frame: metres, x to the right, y up, -z ahead.
import type { Side } from './arms';

export type XYZ = readonly [x: number, y: number, z: number];

export interface HandTarget {
  /** The wrist. */
  p: XYZ;
  /** Where the fingers point. */
  f: XYZ;
  /** Where the palm looks. */
  n: XYZ;
  /** 0 is an open hand, 1 a fist. */
  g: number;
}

export type HandPose = Record<Side, HandTarget>;

/** Whatever a key frame leaves out is where the hand would be without the action. */
export type KeyFrame = readonly [t: number, p: XYZ | null, g?: number, f?: XYZ, n?: XYZ];

export interface HandAction {
  /** Seconds. */
  d: number;
  k: readonly KeyFrame[];
  /** What happens on the way; each fires once. */
  ev?: readonly (readonly [t: number, name: string])[];
  /** The palm looks down all the while. */
  tilt?: boolean;
}

/** Lowered out of view. */
const AWAY: HandTarget = { p: [-0.25, -0.75, -0.3], f: [0.15, 0.25, -1], n: [0.8, -0.1, 0.1], g: 0.35 };

export const POSES: Record<string, HandPose> = {
  idle: {
    R: { p: [0.23, -0.255, -0.45], f: [-0.15, 0.25, -1], n: [-0.8, -0.1, 0.1], g: 0.35 },
    L: { p: [-0.24, -0.265, -0.45], f: [0.15, 0.25, -1], n: [0.8, -0.1, 0.1], g: 0.35 },
  },
  bag: {
    R: { p: [0.31, -0.21, -0.43], f: [-0.2, 0.15, -1], n: [-0.9, 0, -0.1], g: 1 },
    L: AWAY,
  },
};

export const ACTIONS: Record<string, HandAction> = {
  grab: {
    d: 0.75,
    k: [
      [0, null],
      [0.3, [0.12, -0.62, -0.5], 1],
      [0.42, [0.14, -0.6, -0.48], 1],
      [0.75, null],
    ],
    ev: [[0.36, 'bag']],
  },
  throw: {
    d: 0.7,
    k: [
      [0, null],
      [0.22, [0.36, -0.12, -0.12], 1],
      [0.36, [0.06, -0.02, -0.66], 0.2],
      [0.7, null],
    ],
    ev: [[0.33, 'release']],
  },
  reach: {
    d: 0.4,
    k: [
      [0, null],
      [0.18, [0.12, -0.2, -0.62], 0.7],
      [0.4, null],
    ],
  },
  pour: {
    d: 1.1,
    k: [
      [0, null],
      [0.25, [0.14, -0.21, -0.6], 0.9],
      [0.85, [0.12, -0.23, -0.62], 0.9],
      [1.1, null],
    ],
    tilt: true,
  },
};
