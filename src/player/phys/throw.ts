// The hand that throws: where it holds a thing, and how the thing leaves it.
import { type Camera, type Object3D, Quaternion, Vector3 } from 'three';
import { yawOf } from '../carry/placing';
import type { Hull } from './shapes';
import type { Launch } from './world';

/** Seconds until a throw has its full strength. */
const FULL = 0.9;
/** m/s of a toss and of the strongest throw, for a thing that weighs nothing; twice as heavy as `HEAVY` kg: a third. */
const SLOWEST = 3;
const FASTEST = 10;
const HEAVY = 5;
/** A throw rises above the crosshair by this much of its speed, so that it falls onto what is aimed at. */
const LOFT = 0.2;
/** The throw meets the line of sight here, in metres. */
const AIM = 4;
/** Metres from the eyes. */
const HAND = { ahead: 0.42, right: 0.2, down: 0.2 };
/** Metres by which the arm draws back. */
const BACK = 0.16;
/** Dropped things leave the lowered hands, no higher than this above the feet: a jar outlives it. */
const LOWERED = 0.7;

/** 0 to 1. */
export const strength = (seconds: number) => Math.min(1, seconds / FULL);

/** True when something else is there already; `r` is half the width of the thing, whose bottom is at the place. */
type Taken = (place: Vector3, r: number) => boolean;

/** Holds a thing as the throwing hand does; it comes closer where something stands before the player. */
export function raise(obj: Object3D, { box }: Hull, camera: Camera, pull: number, taken: Taken) {
  const half = Math.hypot(box.max.x - box.min.x, box.max.z - box.min.z) / 2;
  const height = box.max.y - box.min.y;
  view(camera);
  const side = Math.max(0, HAND.right - 0.4 * half) + 0.04 * pull;
  const down = HAND.down + height / 2 + 0.3 * half;
  // A carton is in both hands, and there is less room to draw it back.
  const swing = pull / (1 + 4 * half);
  for (let away = HAND.ahead + 1.1 * half - BACK * swing; ; away -= 0.05) {
    obj.position.copy(camera.position).addScaledVector(ahead, away).addScaledVector(right, side);
    obj.position.y -= down;
    if (away <= 0.05 || !taken(obj.position, half)) break;
  }
  obj.rotation.set(0, yawOf(obj), 0);
  obj.quaternion.premultiply(tilt.setFromAxisAngle(right, 0.5 * swing));
}

export function throwFrom(at: Vector3, camera: Camera, power: number, kg: number): Launch {
  view(camera);
  const speed = (SLOWEST + (FASTEST - SLOWEST) * power) / (1 + kg / HEAVY);
  const v = new Vector3().copy(camera.position).addScaledVector(ahead, AIM).sub(at).normalize();
  v.y += LOFT;
  const spin = new Vector3().copy(right).multiplyScalar(-(1 + 5 * power) / (1 + kg / 2));
  return { v: v.multiplyScalar(speed), spin };
}

/** Lets the arms sink; the thing leaves them with a little swing. `feet` is the height of the ground. */
export function dropFrom(at: Vector3, camera: Camera, feet: number): Launch {
  view(camera);
  at.y = Math.min(at.y, feet + LOWERED);
  return {
    v: new Vector3(0.4 * ahead.x, 0, 0.4 * ahead.z),
    spin: new Vector3().copy(right).multiplyScalar(-0.6),
  };
}

const ahead = new Vector3();
const right = new Vector3();
const tilt = new Quaternion();

function view(camera: Camera) {
  camera.updateWorldMatrix(true, false);
  ahead.set(0, 0, -1).applyQuaternion(camera.quaternion);
  right.set(1, 0, 0).applyQuaternion(camera.quaternion);
}
