import type { MeshStandardMaterial } from 'three';
import { type Batch, ON_WALL, SIDE } from '../facade/batch';
import type { FacadeMaterials } from '../facade/materials';

/** Thickness of the front wall. */
const WALL = 0.3;

/**
 * The front wall, and behind it one block for the rest; `from` is the height at which both begin. Between two houses
 * the block's sides are plain and stay behind the neighbour's; at a corner they are a facade.
 */
export function buildBody(
  B: Batch,
  M: FacadeMaterials,
  wall: MeshStandardMaterial,
  W: number,
  top: number,
  D: number,
  from = 0,
  corner = false,
) {
  B.box(wall, W, top - from, WALL, 0, from, -WALL / 2, 0, ON_WALL);
  B.box(
    corner ? wall : M.side,
    corner ? W : W - 0.02,
    top - from,
    D - WALL,
    0,
    from,
    -(D + WALL) / 2,
    0,
    SIDE.left | SIDE.right | SIDE.back,
  );
}
