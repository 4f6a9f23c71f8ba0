// Looking for one kind of thing under the crosshair.
import { type Camera, type Intersection, type Object3D, Raycaster, Vector2 } from 'three';
import { movableOf } from '../carry/things';
import { sight } from '../sight';
import type { Movable } from '../types';
import type { Stuff } from './record';

export const REACH = 2.6;

const ray = new Raycaster();
const middle = new Vector2();
const hits: Intersection[] = [];

/** What a ray through the middle of the view meets, nearest first; good until the next call. */
export function ahead(camera: Camera, objects: Object3D[], reach = REACH): Intersection[] {
  hits.length = 0;
  if (!objects.length) return hits;
  camera.updateWorldMatrix(true, false);
  ray.setFromCamera(middle, camera);
  ray.far = sight(ray.ray, reach);
  return ray.intersectObjects(objects, true, hits);
}

/** The thing under the crosshair, whatever the hands hold, when it passes a test. */
export function aimedThing<T extends Movable>(s: Stuff, test: (m: Movable) => m is T): T | null {
  const m = movableOf(s.carry.lookPart());
  return m && test(m) ? m : null;
}
