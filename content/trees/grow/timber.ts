import { distance, subtract, unit } from '../../kit/vector';
import { simplified } from '../shape/simplify';
import { type Branch, rooted } from './branches';
import type { Bud } from './sprays';

export interface Detail {
  /** The most triangles that branches may take. */
  triangles: number;
  /** Metres that a branch may stray from its path. */
  stray: number;
  /** Roundness of the branches: half as much has half as many sides. */
  round: number;
}

export interface Bough {
  branch: Branch;
  /** The branch with no more points than needed. */
  shape: Branch;
  sides: number;
}

/** The thickest and longest branches, as many as the number of triangles allows. */
export function timber(branches: readonly Branch[], { triangles, stray, round }: Detail): Bough[] {
  let left = triangles;
  return branches
    .toSorted((a, b) => weight(b) - weight(a))
    .map((branch) => {
      const shape = simplified(branch, stray);
      const sides = Math.max(3, Math.round(round * (2 + branch.radii[1] * 45)));
      return { branch, shape: branch.bearer ? shape : rooted(shape), sides };
    })
    .filter(({ shape, sides }) => {
      left -= sides * (shape.path.length - 1) * 2;
      return left >= 0;
    });
}

const weight = ({ path, radii }: Branch) =>
  radii[1] * path.reduce((length, at, i) => length + (i && distance(at, path[i - 1])), 0);

/**
 * Where painted twigs begin: at the ends of all boughs, and in place of the branches that are left out. They reach so
 * many metres beyond.
 */
export function twigs(branches: readonly Branch[], boughs: readonly Bough[], beyond: number): Bud[] {
  const drawn = new Set(boughs.map(({ branch }) => branch));
  return branches.flatMap((branch) => {
    const { path, bearer } = branch;
    const [first, tip] = [path[0], path[path.length - 1]];
    if (drawn.has(branch))
      return [{ at: tip, way: unit(subtract(tip, path[path.length - 2])), reach: beyond }];
    if (!bearer || !drawn.has(bearer)) return [];
    return [{ at: first, way: unit(subtract(tip, first)), reach: distance(first, tip) + beyond }];
  });
}

/** Metres of radius up to which a branch bears leaves. */
const GREEN = 0.02;

export const leaves = (branches: readonly Branch[]): Bud[] =>
  branches.flatMap(({ path, radii }) =>
    path
      .slice(1)
      .flatMap((at, i) => (radii[i + 1] < GREEN ? [{ at, way: unit(subtract(at, path[i])) }] : [])),
  );
