import type { Material } from 'three';

/** A copy of the material with the changes to its shader, which `clone` leaves behind. */
export function lookalike<M extends Material>(original: M): M {
  const copy = original.clone();
  copy.onBeforeCompile = original.onBeforeCompile;
  copy.customProgramCacheKey = original.customProgramCacheKey;
  return copy;
}
