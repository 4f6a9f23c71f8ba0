import type { Autumn } from '../../src/district/trees/seasons';
import type { Vec3 } from '../kit/vector';
import type { Crown } from './grow/crown';
import type { Habit } from './grow/grow';
import type { Bark } from './paint/bark';
import type { Spray } from './paint/spray';

/** A kind of tree, measured in metres. */
export interface Design {
  seed: number;
  /** Points of the trunk from the foot up, before it forks. */
  trunk: readonly Vec3[];
  /** Radius of the trunk above its foot. */
  girth: number;
  crown: Crown;
  habit: Habit;
  /** Height up to which all twigs are cut back, for those who walk below. */
  clear: number;
  foliage: Foliage;
  bark: Bark;
  /** Colour of the twigs, as it multiplies the light grey that they are painted in. */
  twigs: Vec3;
  /** What its leaves turn to. */
  autumn: readonly Autumn[];
}

export interface Foliage {
  spray: Spray;
  /** Length of one spray, which is as wide as it is long. */
  length: number;
  /** How much sprays hang down: at 1 they hang straight. */
  droop: number;
}
