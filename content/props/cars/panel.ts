import type { Vec2 } from '../../kit/vector';
import { type Inlay, inlay } from '../shape/inlay';
import type { Mesh } from '../shape/mesh';
import { flipped } from '../shape/outline';
import { above, front, left, rear, right, type View, wrapped } from '../shape/view';

/**
 * Where a panel is drawn, and what its outline's numbers mean:
 * sides: z and y, on the left and mirrored on the right.
 * front, rear: x and y.
 * front corners, rear corners: metres along the skin from the car's middle, and y; mirrored too.
 * top: x and z.
 */
export type Place = 'sides' | 'front' | 'rear' | 'front corners' | 'rear corners' | 'top';

/** Something let into the skin of a car: a lamp, a window, a door, a wheel arch. */
export interface Panel extends Inlay {
  on: Place;
  outline: readonly Vec2[];
}

/** The z of a car's nose and tail. */
interface Ends {
  nose: number;
  tail: number;
}

const views: Record<Place, (ends: Ends) => View[]> = {
  sides: () => [left, right],
  front: () => [front],
  rear: () => [rear],
  'front corners': ({ nose }) => [wrapped(nose)],
  'rear corners': ({ tail }) => [wrapped(tail)],
  top: () => [above],
};

export function fitted(skin: Mesh, panels: readonly Panel[], ends: Ends): Mesh {
  let mesh = skin;
  for (const panel of panels) {
    const outlines = panel.on.endsWith('corners') ? [panel.outline, flipped(panel.outline)] : [panel.outline];
    for (const view of views[panel.on](ends)) {
      for (const outline of outlines) mesh = inlay(mesh, view, outline, { into: ['Paint'], ...panel });
    }
  }
  return mesh;
}
