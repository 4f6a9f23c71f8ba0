import type { Vec2 } from '../../kit/vector';
import { cut } from './cut';
import { type Mesh, painted } from './mesh';
import { relief, type Step } from './relief';
import type { View } from './view';

export interface Inlay {
  /** Materials of the skin that it is let into: all when left out. */
  into?: readonly string[];
  /** Runs around the panel, from the seam inwards; the panel lies at its last step. */
  moulding?: readonly Step[];
  /** Material of the panel itself: the skin's own when left out, a hole when null. */
  fill?: string | null;
}

/** Lets a panel into a skin, along an outline drawn in a view. */
export function inlay(
  skin: Mesh,
  view: View,
  outline: readonly Vec2[],
  { into, moulding = [], fill }: Inlay,
): Mesh {
  const open = (material: string) => !into || into.includes(material);
  const parts = cut(
    skin.filter((face) => open(face.material)),
    view,
    outline,
  );
  const { rim, panel } = relief(parts, moulding);
  return [
    ...skin.filter((face) => !open(face.material)),
    ...parts.rest,
    ...rim,
    ...(fill === null ? [] : fill ? painted(panel, fill) : panel),
  ];
}
