import { CylinderGeometry, Matrix4, Quaternion, Vector3 } from 'three';
import type { Finish } from '../room/solid';
import type { Works } from './building/works';
import { within } from './placed';

export type Point3 = readonly [x: number, y: number, z: number];

const UP = new Vector3(0, 1, 0);
const way = new Vector3();
const middle = new Vector3();
const turn = new Quaternion();
const ONE = new Vector3(1, 1, 1);

/** A round bar from one point to another. */
export function pipe(works: Works, a: Point3, b: Point3, r: number, finish: Finish, sides = 10) {
  way.set(b[0] - a[0], b[1] - a[1], b[2] - a[2]);
  const long = way.length();
  middle.set(a[0] + b[0], a[1] + b[1], a[2] + b[2]).divideScalar(2);
  turn.setFromUnitVectors(UP, way.divideScalar(long));
  within(works, new Matrix4().compose(middle, turn, ONE), () =>
    works.add(new CylinderGeometry(r, r, long, sides), finish),
  );
}
