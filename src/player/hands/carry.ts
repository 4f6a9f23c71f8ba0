// Where the hands take hold of a thing that is carried before the eyes.
import { Box3, type Camera, type Mesh, type Object3D, Raycaster, Vector3 } from 'three';
import { bodyBounds } from '../carry/bounds';
import { yawOf } from '../carry/placing';
import type { HandState } from './action';
import { hides } from './cover';

/** Metres ahead between which a thing can be held. */
const NEAR = 0.2;
const FAR = 1.4;
/** A thing whose half width is larger takes both hands. */
const BROAD = 0.14;
/** From the middle of a hand to what its palm lies on. */
const PALM = 0.024;
/** Tall things are held this high above their bottom, others in the middle. */
const HOLD = 0.3;
/** Things with nothing to hold in the middle, as over a laptop's keys, are held this high. */
const LOW = 0.015;
/** Half the width of what fingers close around. */
const THIN = 0.05;
/** Fingers don't reach around what is wider. */
const WIDE = 0.13;
/** Fingers that close would come out of the top of what is lower. */
const THICK = 0.08;
/** So far beyond a thing's middle its pole may be. */
const ASKEW = 0.1;

/** 1 is the right one. */
type Sideways = -1 | 1;
const SIDES: Sideways[] = [1, -1];

const UP = new Vector3(0, 1, 0);
const box = new Box3();
const middle = new Vector3();
const before = new Vector3();

/** Everything about the thing counts from its middle, turned the way the player faces. */
export function createHold(camera: Camera) {
  /** The middle in the camera's frame, and how far it has moved there since the last frame. */
  const ahead = new Vector3();
  const moved = new Vector3();
  const ray = new Raycaster();
  // A sign on the thing is a sprite, which is nowhere without a viewer.
  ray.camera = camera;
  const size = new Vector3();
  const former = new Vector3();
  let thing: Object3D | null = null;
  let heading = 0;
  /** What `feel` found, for which thing: how high, how far out and how far in front of the middle either hand lies. */
  let felt: Object3D | null = null;
  let height = 0;
  const grips = { [-1]: { x: 0, z: 0 }, 1: { x: 0, z: 0 } };

  /**
   * Moves the goals to the thing's sides, or the right one under it. Gives the number of hands that it takes, none when
   * it is too near or too far.
   */
  function take(obj: Object3D, right: HandState, left: HandState): 0 | 1 | 2 {
    heading = yawOf(camera);
    measure(obj);
    before.copy(ahead);
    camera.worldToLocal(ahead.copy(middle));
    moved.subVectors(ahead, before);
    if (obj !== thing) moved.set(0, 0, 0);
    thing = obj;
    if (ahead.z <= -FAR || ahead.z >= -NEAR) return 0;
    if (Math.max(size.x, size.z) / 2 <= BROAD) {
      below(right);
      return 1;
    }
    if (obj !== felt || former.distanceTo(size) > 0.001) feel(obj);
    beside(right, 1);
    beside(left, -1);
    return 2;
  }

  /** The box is as wide as the player sees it: hands stay at the sides while player and thing turn. */
  function measure(obj: Object3D) {
    const { rotation } = obj;
    const turn = rotation.y;
    rotation.y = turn - heading;
    bodyBounds(obj, box).getSize(size);
    rotation.y = turn;
    obj.updateWorldMatrix(false, true);
    box.getCenter(middle).sub(obj.position).applyAxisAngle(UP, heading).add(obj.position);
  }

  /** Finds the leg of a table or the pole of a lamp between the hands; without one they hold the thing's outline. */
  function feel(obj: Object3D) {
    felt = obj;
    former.copy(size);
    height = Math.min(0, HOLD - size.y / 2);
    const flat = height === 0 && SIDES.every((side) => solid(obj, side, 0, 0) === null);
    if (flat) height = LOW - size.y / 2;
    for (const side of SIDES) {
      const grip = grips[side];
      grip.x = solid(obj, side, 0, 0) ?? size.x / 2;
      // A turned thing is nearer to one hand, and what counts is where the palm lies, a little behind the front.
      grip.z = solid(obj, 0, 1, side * Math.max(0, grip.x - 0.03)) ?? size.z / 2;
      grip.x = solid(obj, side, 0, grip.z - 0.07) ?? grip.x;
    }
  }

  /** How far from the middle something is, to the side or to the front; `aside` moves the ray across its way. */
  function solid(obj: Object3D, x: number, z: number, aside: number): number | null {
    const far = (x ? size.x : size.z) / 2 + 0.01;
    const { origin, direction } = ray.ray;
    direction.set(-x, 0, -z).applyAxisAngle(UP, heading);
    origin.set(x * far || aside, height, z * far || aside);
    origin.applyAxisAngle(UP, heading).add(middle);
    ray.far = far + (x ? ASKEW : 0);
    // Boxes for aiming are larger than what is seen.
    const hit = ray.intersectObject(obj).find(({ object }) => hides((object as Mesh).material));
    return hit ? far - hit.distance : null;
  }

  /** The hand lies along the thing's side. */
  function beside(hand: HandState, side: Sideways) {
    const { x, z } = grips[side];
    hand.p.set(side * (x + PALM), height, z + 0.02);
    hand.f.set(0, 0.05, -1);
    hand.n.set(-side, 0, 0);
    hand.g = x < THIN ? 0.7 : 0.05;
    upright(hand);
  }

  function below(hand: HandState) {
    const flat = size.y < THICK && Math.min(size.x, size.z) > WIDE;
    hand.p.set(0.02, -0.5 * size.y - (flat ? 0.055 : 0.02), 0.06);
    hand.f.set(-0.3, flat ? 0 : 0.1, -1);
    hand.n.set(-0.2, 1, 0);
    hand.g = flat ? 0 : 0.6;
    upright(hand);
  }

  /** Things stay upright when the player looks up or down, and so does their hold. */
  function upright({ p, f, n }: HandState) {
    camera.worldToLocal(p.applyAxisAngle(UP, heading).add(middle));
    f.applyAxisAngle(UP, heading).transformDirection(camera.matrixWorldInverse);
    n.applyAxisAngle(UP, heading).transformDirection(camera.matrixWorldInverse);
  }

  return { take, moved };
}
