// Where litter lies in the streets: on pavements, in gutters, and leaves under trees. A search gives up after some tries.
import type { Vector3Like } from 'three';
import { type Random, TAU } from '../../core/rng';
import { CURB, inR } from '../frame';
import { groundL } from '../ground';
import { METRO, ROADS, WALKS } from '../layout';
import type { TreeSlot } from '../types';
import { LAWNS, within } from './lawns';

/** Nothing, when no place was found. */
export type Pick = Vector3Like | null;

const TRIES = 40;
const LEAF_TRIES = 20;

/** Litter that lies on the metro's stairs, or so close to them, would float. */
const [mx0, mx1, mz0, mz1] = METRO;
const BRINK = 0.3;
const STAIRS = [mx0 - BRINK, mx1 + BRINK, mz0 - BRINK, mz1 + BRINK] as const;

export function streetPlaces(r: Random, trees: readonly TreeSlot[]) {
  /** A point on a pavement; `edgeBias` is the chance that it lies along a wall or kerb. */
  function walkPt(edgeBias: number): Pick {
    for (let i = 0; i < TRIES; i++) {
      const [x0, x1, z0, z1] = WALKS[Math.floor(WALKS.length * r())];
      const [w, d] = [x1 - x0, z1 - z0];
      if (900 * r() > w * d + 40) continue;
      let x = x0 + w * r();
      let z = z0 + d * r();
      if (r() < edgeBias) {
        if (d > w) x = besides(x0, x1);
        else z = besides(z0, z1);
      }
      if (onWalk(x, z)) return { x, y: CURB, z };
    }
    return null;
  }
  const besides = (from: number, to: number) =>
    r() < 0.5 ? from + 0.08 + 0.35 * r() : to - 0.08 - 0.35 * r();

  function gutterPt(): Pick {
    for (let i = 0; i < TRIES; i++) {
      const { x0, x1, z0, z1 } = ROADS[Math.floor(ROADS.length * r())];
      const alongX = x1 - x0 > z1 - z0;
      const along = r();
      const off = 0.06 + 0.3 * r();
      const near = r() < 0.5;
      const across = (from: number, to: number) => (near ? from + off : to - off);
      const x = alongX ? x0 + (x1 - x0) * along : across(x0, x1);
      const z = alongX ? across(z0, z1) : z0 + (z1 - z0) * along;
      if (groundL(x, z) === 0) return { x, y: 0.002, z };
    }
    return null;
  }

  function underTree(): Pick {
    for (let i = 0; i < LEAF_TRIES && trees.length; i++) {
      const tree = trees[Math.floor(trees.length * r())];
      const a = TAU * r();
      const d = 0.3 + 3.2 * Math.sqrt(r());
      const x = tree.x + d * Math.cos(a);
      const z = tree.z + d * Math.sin(a);
      const lawn = LAWNS.find((l) => within(l, x, z) && !l.out(x, z));
      if (lawn) return { x, y: lawn.y + 0.004, z };
      if (tree.y > 0 && onWalk(x, z)) return { x, y: CURB + 0.003, z };
    }
    return null;
  }

  return { walkPt, gutterPt, underTree };
}

const onWalk = (x: number, z: number) =>
  WALKS.some((rect) => inR(rect, x, z)) && !inR(STAIRS, x, z) && groundL(x, z) === CURB;
