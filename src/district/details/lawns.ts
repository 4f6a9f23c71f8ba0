// The two lawns on which grass, flowers and stones are strewn: in the park and behind the shop.
import { CURB } from '../frame';
import { PARK } from '../layout';
import type { TreeSlot } from '../types';

export interface Lawn {
  x0: number;
  x1: number;
  z0: number;
  z1: number;
  /** Height of the ground. */
  y: number;
  /** Paved, or part of the playground. */
  out(x: number, z: number): boolean;
  /** Along the edge of what is not lawn: grass stands taller there, and pebbles gather. */
  edge(x: number, z: number): boolean;
}

const { gx, cz } = PARK;
const GATE_PATH = 1.2;
const CROSS_PATH = { z: cz + 4.6, half: 1.08 };
const SQUARE = 4.3;
const EDGE = 0.35;

const DOOR_PATH = { x: 2.45, half: 1.08 };
const PLAYGROUND = { x0: -9.7, x1: -2.7, z0: -21.1, z1: -12.5 };

export const LAWNS: readonly Lawn[] = [
  {
    x0: PARK.x0 + 0.05,
    x1: PARK.x1 - 0.05,
    z0: PARK.z0 + 0.25,
    z1: PARK.z1 - 0.05,
    y: CURB + 0.005,
    out: (x, z) =>
      (Math.abs(x - gx) < GATE_PATH && z < cz) ||
      Math.abs(z - CROSS_PATH.z) < CROSS_PATH.half ||
      Math.hypot(x - gx, z - cz) < SQUARE,
    edge: (x, z) =>
      (Math.abs(Math.abs(x - gx) - GATE_PATH) < EDGE && z < cz) ||
      Math.abs(Math.abs(z - CROSS_PATH.z) - CROSS_PATH.half) < EDGE ||
      Math.abs(Math.hypot(x - gx, z - cz) - SQUARE) < EDGE,
  },
  {
    x0: -7.95,
    x1: 7.95,
    z0: -22.9,
    z1: -11.5,
    y: 0.025,
    out: (x, z) => within(PLAYGROUND, x, z) || (Math.abs(x - DOOR_PATH.x) < DOOR_PATH.half && z > -14.6),
    edge: (x, z) =>
      (Math.abs(x - DOOR_PATH.x) < 1.4 && z > -14.9) ||
      (Math.abs(x - PLAYGROUND.x1) < EDGE && z > PLAYGROUND.z0 && z < PLAYGROUND.z1),
  },
];

export const within = (r: Pick<Lawn, 'x0' | 'x1' | 'z0' | 'z1'>, x: number, z: number) =>
  x > r.x0 && x < r.x1 && z > r.z0 && z < r.z1;

/** Square of the distance from a trunk within which nothing grows. */
const TRUNK = 0.13;

/** The trees whose trunks may be in the way on this lawn: most of the city's are far away. */
export const treesOn = ({ x0, x1, z0, z1 }: Lawn, trees: readonly TreeSlot[]) =>
  trees.filter(({ x, z }) => x > x0 - 1 && x < x1 + 1 && z > z0 - 1 && z < z1 + 1);

export const treeHit = (trees: readonly TreeSlot[], x: number, z: number) =>
  trees.some((tree) => (tree.x - x) ** 2 + (tree.z - z) ** 2 < TRUNK);
