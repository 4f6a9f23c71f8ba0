// Looking for one kind of thing under the crosshair.
import { type Camera, type Intersection, type Object3D, Raycaster, Vector2 } from 'three';
import { sight } from './sight';
import type { Stuff } from './stuff-record';
import { movableOf } from './things';
import type { Movable } from './types';

export const REACH = 2.6;

const ray = new Raycaster();
const middle = new Vector2();
const near: Object3D[] = [];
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

/** The same among the things that pass a test: not in the hands, not in the air. */
export function thingsAhead(s: Stuff, test: (m: Movable) => boolean): Intersection[] {
  near.length = 0;
  for (const m of s.objs.values()) {
    if (m !== s.carry.held && !m.flying && m.obj.parent && test(m)) near.push(m.obj);
  }
  return ahead(s.ctx.camera, near);
}

export const aimedThing = (s: Stuff, test: (m: Movable) => boolean): Movable | null =>
  movableOf(thingsAhead(s, test)[0]?.object ?? null);
