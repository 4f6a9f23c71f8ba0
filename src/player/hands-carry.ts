// Where the hands take hold of a thing that is carried before the eyes.
import { Box3, type Camera, type Object3D, Vector3 } from 'three';
import { bodyBounds } from './bounds';
import type { HandState } from './hands-action';
import { yawOf } from './placing';

/** Metres ahead between which a thing can be held. */
const NEAR = 0.2;
const FAR = 1.4;
/** A thing whose half width is larger takes both hands. */
const BROAD = 0.14;

const box = new Box3();
const size = new Vector3();
const middle = new Vector3();
const UP = new Vector3(0, 1, 0);

/** Moves the goals to the thing's sides, or the right one under it. False when it is too near or too far. */
export function holdGoals(obj: Object3D, camera: Camera, right: HandState, left: HandState): boolean {
  measure(obj, yawOf(camera));
  camera.worldToLocal(middle);
  if (middle.z <= -FAR || middle.z >= -NEAR) return false;
  if (Math.max(size.x, size.z) / 2 > BROAD) {
    beside(right, 1);
    beside(left, -1);
  } else below(right);
  return true;
}

/** The box is as wide as the player sees it, so the hands stay at the sides while player and thing turn. */
function measure(obj: Object3D, heading: number) {
  const { rotation } = obj;
  const turn = rotation.y;
  rotation.y = turn - heading;
  bodyBounds(obj, box).getSize(size);
  rotation.y = turn;
  obj.updateWorldMatrix(false, true);
  box.getCenter(middle).sub(obj.position).applyAxisAngle(UP, heading).add(obj.position);
}

function beside({ p, f, n }: HandState, side: number) {
  p.set(middle.x + side * (0.46 * size.x + 0.015), middle.y - 0.32 * size.y, middle.z + 0.08);
  f.set(-0.3 * side, 0.05, -1).normalize();
  n.set(-side, 0, 0);
}

function below({ p, f, n }: HandState) {
  p.set(middle.x + 0.02, middle.y - 0.5 * size.y - 0.02, middle.z + 0.06);
  f.set(-0.3, 0.1, -1).normalize();
  n.set(-0.2, 1, 0).normalize();
}
