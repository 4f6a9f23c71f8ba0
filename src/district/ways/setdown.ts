// What the player and the courier have set down in people's way: furniture, cartons.
import type { Collider } from '../../player/types';
import { OFF } from '../frame';
import type { Site } from '../site';

/** Its footprints, in the district's frame. */
export function setDown({ ctx }: Pick<Site, 'ctx'>): Collider[] {
  const list: Collider[] = [];
  for (const { col } of ctx.carry.movables.values())
    if (col) list.push({ x0: col.x0 - OFF.x, x1: col.x1 - OFF.x, z0: col.z0 - OFF.z, z1: col.z1 - OFF.z });
  return list;
}
