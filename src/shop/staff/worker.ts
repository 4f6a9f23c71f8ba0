// A worker who is in the world, and the plans that workers carry out.
import type { Group, Object3D, Sprite, Vector3 } from 'three';
import type { WorkerRecord } from '../../core/sections';
import type { JarRecord } from '../../core/types';
import type { Anim } from '../../district/figures/npcanim';
import type { PedRecord } from '../../district/types';
import type { Furniture } from '../../player/types';

/** A point on the floor, in the game's world. */
export interface FloorPoint {
  x: number;
  z: number;
}

/** Where to stand, and the heading there: 0 looks along +z. */
export interface Stand {
  go: FloorPoint;
  face: number;
}

/** Answers false when the rest of the plan makes no sense any more. */
type StepWork = () => unknown;

/** A walk with the heading or the point to turn to there, something that takes time, or something done at once. */
export type TaskStep =
  | { go: FloorPoint; face?: number; look?: FloorPoint }
  /** Seconds at speed 1, the clip meanwhile, and what has happened then. */
  | { act: number; clip?: string; fn?: StepWork }
  | { act?: undefined; fn: StepWork };

export type Plan = TaskStep[];

/** A free place for a jar in a display case. */
export interface CaseSlot {
  p: Vector3;
  /** The case's turn, and the case. */
  ry: number;
  m: Furniture;
  /** The same place in the case's own frame. */
  inCase: Vector3;
  /** The case stands on the counter. */
  lada: boolean;
}

/** Never saved: after a load everybody is at their post again. */
export interface WorkerBody {
  rec: WorkerRecord;
  /** The figure is made by the district, but driven here. */
  o: Object3D;
  anim?: Anim;
  figure: PedRecord;
  /** The city's number for it. */
  looks: number;
  /** Name or speech over the head, and what is written there. */
  lab: Sprite;
  labTxt: string;
  /** Seconds for which a saying still stays there. */
  sayT: number;
  /** Points still to walk to. */
  path: FloorPoint[];
  /** The rest of the plan, and the step under way. */
  steps: Plan;
  cur: TaskStep | null;
  /** Seconds until a timed step is done. */
  t: number;
  /** The heading to turn to. */
  face: number;
  /** Speed of this frame. */
  mv: number;
  /** The player is too close, or on the way somebody else. */
  crowded: boolean;
  /** Seconds for which that has gone on while walking. */
  heldUp: number;
  /** Seconds for which the cashier has let a customer wait. */
  wait: number;
  /** On the way home. */
  leaving: boolean;
  /** In conversation with the player. */
  talk: boolean;
  /** When the player first pressed the key for the sack: ms of the page's clock, 0 for not at all. */
  fireArm: number;
  /** The stock-keeper's load, and the place kept for it. */
  jar?: JarRecord;
  jarSeen?: Group;
  slot?: CaseSlot;
  /** Far figures are animated less often. */
  acc: number;
  skip: number;
}
