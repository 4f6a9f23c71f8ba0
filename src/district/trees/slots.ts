// Where the trees of the streets and the canal's banks stand. They are planted once park and yard have added theirs.
import { CURB } from '../frame';
import type { Site } from '../site';
import type { TreeSlot } from '../types';

type Line = Pick<TreeSlot, 's' | 'mr'> & ({ x: number } | { z: number });

/** Runs of trees that stand in one line and are of one size. */
const LINES = {
  shopSide: { z: 10.5, s: 0.85, mr: 2.3 },
  farSide: { z: 17.5, s: 0.8, mr: 2.3 },
  westBank: { x: 38.6, s: 1, mr: 3.2 },
  eastBank: { x: 48.9, s: 0.95, mr: 3.2 },
  eastBankNorth: { x: 48.8, s: 0.9, mr: 3.2 },
} satisfies Record<string, Line>;

/** Line, place along it, design. Whatever is strewn under the trees is drawn by chance in this order. */
const TREES: readonly [keyof typeof LINES, at: number, k: number][] = [
  ['shopSide', -38, 0],
  ['farSide', -32, 1],
  ['shopSide', -26, 2],
  ['farSide', -20, 1],
  ['shopSide', -14, 0],
  ['farSide', -8, 1],
  ['farSide', 4, 1],
  ['shopSide', 10, 2],
  ['farSide', 28, 1],
  ['shopSide', 34, 2],
  ['farSide', 40, 1],

  ['westBank', -42, 1],
  ['eastBank', -47, 0],
  ['westBank', -32, 1],
  ['eastBank', -37, 0],
  ['eastBank', -27, 0],
  ['westBank', -12, 1],
  ['eastBank', -17, 0],
  ['westBank', -2, 1],
  ['eastBank', -7, 0],
  ['westBank', 8, 1],
  ['eastBank', 3, 0],

  ['westBank', 25, 2],
  ['eastBankNorth', 30, 1],
  ['westBank', 35, 2],
  ['eastBankNorth', 40, 1],
  ['westBank', 45, 2],
  ['eastBankNorth', 50, 1],
  ['westBank', 55, 2],
  ['eastBankNorth', 60, 1],
];

export function placeTrees(site: Site) {
  for (const [line, at, k] of TREES) {
    const { s, mr, ...on } = LINES[line];
    placeTree(site, { x: at, z: at, ...on, k, s, y: CURB, mr });
  }
}

/** `trunk` is half the width of what it blocks. */
export function placeTree({ TREES: slots, colliders }: Site, slot: TreeSlot, trunk = 0.22) {
  const { x, z } = slot;
  slots.push(slot);
  colliders.push({ x0: x - trunk, x1: x + trunk, z0: z - trunk, z1: z + trunk });
}
