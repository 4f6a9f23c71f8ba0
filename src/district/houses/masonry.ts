// Brick and stone laid as on the houses, for what is built beside them.
import { Batch } from '../facade/batch';
import { amsMaterials, type FacadeMaterials } from '../facade/materials';
import type { Kit } from '../kit';

export interface Masonry {
  B: Batch;
  M: FacadeMaterials;
}

/** An empty batch and the materials that it knows. */
export function masonry({ MAT }: Pick<Kit, 'MAT'>): Masonry {
  const M = amsMaterials({
    brick: MAT.brick.map ?? undefined,
    brickN: MAT.brick.normalMap ?? undefined,
    plaster: MAT.plaster.map ?? undefined,
    plasterN: MAT.plaster.normalMap ?? undefined,
    concrete: MAT.concrete.map ?? undefined,
  });
  return { B: new Batch(M), M };
}
