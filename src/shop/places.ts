// Where things stand, as customers see it.
import { type Object3D, Vector3 } from 'three';
import type { Movable } from '../player/types';

/** The hall as the sales know it; what is missing doesn't restrict them. Points are in the game's frame. */
export interface Hall {
  /** Size of the hall, 1 to 5. */
  readonly level?: number;
  /** What the counter in use adds to the atmosphere. */
  readonly ladaVibe?: number;
  inSala?(p: Vector3): boolean;
  /** On the top of the counter. */
  onLada?(p: Vector3): boolean;
}

export type Places = ReturnType<typeof createPlaces>;

export function createPlaces(scene: Object3D, hall: Hall) {
  const at = new Vector3();

  /** Good until the next call. */
  function where({ obj }: Movable): Vector3 {
    obj.updateWorldMatrix(true, false);
    return at.setFromMatrixPosition(obj.matrixWorld);
  }

  const inHall = (p: Vector3) => hall.inSala?.(p) ?? true;

  return {
    where,

    inWorld({ obj }: Movable): boolean {
      for (let up: Object3D | null = obj; up; up = up.parent) if (up === scene) return true;
      return false;
    },

    inHall: (m: Movable) => inHall(where(m)),

    /** In the hall or on the counter. */
    onShow(p: Vector3): boolean {
      return inHall(p) || Boolean(hall.onLada?.(p));
    },
  };
}
