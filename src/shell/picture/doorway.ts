// What shows through the grow room's two doors.
import { Box3, Frustum, Matrix4, type Sphere, Vector3 } from 'three';
import { BACK_X, DOOR_W, DOOR_X, ROOM, WALL } from '../../core/layout';
import { OPENING } from '../../room/walls';

/** What can be looked through: the leaf stands at one side, and the frame's rebate at the other. */
const doorway = (x: number, z: number) =>
  new Box3().setFromCenterAndSize(new Vector3(x, 1.1, z), new Vector3(DOOR_W - 0.08, 2.2, 0.12));
export const TO_HALL = doorway(DOOR_X, 4.08);
export const TO_YARD = doorway(BACK_X, -4.1);

/** Here what belongs to the room is seen before its wall: it lies on the sill, or somebody carries it through the door. */
const SILL = new Box3(
  new Vector3(DOOR_X - OPENING.half, 0, ROOM.d / 2),
  new Vector3(DOOR_X + OPENING.half, OPENING.h, ROOM.d / 2 + 1),
);

class Sight extends Frustum {
  override intersectsSphere(ball: Sphere) {
    // Hardly anything reaches that far, and every frame asks for each thing in the room.
    const reaches = ball.center.z + ball.radius > SILL.min.z;
    return (reaches && SILL.intersectsSphere(ball)) || super.intersectsSphere(ball);
  }
}

const sight = new Sight();
const screen = new Matrix4();
const away = new Matrix4();

/**
 * What somebody at `p` in the hall or before it can see of the grow room, wherever he looks: the opening in its wall is
 * the screen. Null while he stands in the doorway.
 */
export function growSight({ x, y, z }: Vector3): Frustum | null {
  const near = z - ROOM.d / 2;
  if (near < 2 * WALL) return null;
  const { half, h } = OPENING;
  screen.makePerspective(DOOR_X - half - x, DOOR_X + half - x, h - y, -y, near, near + 2 * ROOM.d);
  return sight.setFromProjectionMatrix(screen.multiply(away.makeTranslation(-x, -y, -z)));
}
