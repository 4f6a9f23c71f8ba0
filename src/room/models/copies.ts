import { type Group, Mesh } from 'three';

const originals = new Map<string, Group>();

/**
 * A copy of a model that is built when its key first comes up: a carton of bottles costs little more than one. The
 * copy's geometry is its own, so its owner may dispose it; the materials are shared.
 */
export function copyOf(key: string, build: () => Group): Group {
  let original = originals.get(key);
  if (!original) {
    original = build();
    originals.set(key, original);
  }
  const copy = original.clone();
  copy.traverse((part) => {
    if (part instanceof Mesh) part.geometry = part.geometry.clone();
  });
  return copy;
}
