// The soft dark patch under everybody's feet: by it one sees that people stand on the ground, also where no light casts
// shadows.
import { shades } from '../../room/shade';
import { OFF } from '../frame';
import { groundL } from '../ground';
import type { PedRecord } from '../types';

const MOST = 64;
const RADIUS = 0.3;

/**
 * One mesh for all of `people`, in the world's frame. It follows them whoever moves them, and as soon as somebody is
 * hidden or gone, so is the patch.
 */
export function createFootShades(people: Iterable<Pick<PedRecord, 'o' | 'body' | 'hurt'>>) {
  const { mesh, set } = shades(MOST);
  mesh.userData.bothSides = true;
  const update = mesh.updateMatrixWorld;
  mesh.updateMatrixWorld = (force) => {
    mesh.count = 0;
    for (const { o, body, hurt } of people) {
      const { parent, position } = o;
      if (!parent?.visible || !o.visible || !body.visible || mesh.count === MOST) continue;
      // Who lies on the ground is not where the feet were.
      if (hurt) continue;
      const x = position.x + parent.position.x;
      const z = position.z + parent.position.z;
      set(mesh.count++, x, z, RADIUS, groundL(x - OFF.x, z - OFF.z));
    }
    update.call(mesh, force);
  };
  return mesh;
}
