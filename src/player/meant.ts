// Which of the click targets on a ray the player means.
import type { Intersection, Object3D, Ray } from 'three';
import { TARGET_MARGIN } from '../room/targets';
import type { ClickTarget } from '../room/types';

/** The largest pot's radius, about: the target stands out beyond it. */
const RIM = 0.2;

/**
 * The first of what the ray has hit. A pot that it only passes over yields to what shows behind it: the back plants of a
 * tent are seen over the front ones.
 */
export function meant(ray: Ray, found: Intersection[]): ClickTarget['userData'] | null {
  for (const { object } of found) if (!passesOver(ray, object)) return (object as ClickTarget).userData;
  return found.length ? (found[0].object as ClickTarget).userData : null;
}

function passesOver({ origin, direction }: Ray, { userData, matrixWorld }: Object3D): boolean {
  if (userData.kind !== 'spot') return false;
  // The target stands upright, one metre tall before it is stretched.
  const { 5: height, 12: x, 14: z } = matrixWorld.elements;
  const flat = Math.hypot(direction.x, direction.z);
  const middle = ((x - origin.x) * direction.x + (z - origin.z) * direction.z) / flat;
  const lowest = middle + (direction.y < 0 ? RIM : -RIM);
  return origin.y + (direction.y * lowest) / flat > height - TARGET_MARGIN;
}
