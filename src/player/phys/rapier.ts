// The physics engine's module. Its first step compiles a function so large that the game would stand still for a third of
// a second. A worker takes that step before the page does: the browser compiles the same binary only once.
import * as R from '@dimforge/rapier3d-compat';

export { R };
export const address = import.meta.url;

/** Everything that a throw needs, once. */
export function rehearse() {
  const world = new R.World({ x: 0, y: -9.81, z: 0 });
  const corners = new Float32Array([-1, 0, -1, 1, 0, -1, 0, 0, 1, 0, -1, 0]);
  const faces = new Uint32Array([0, 2, 1, 0, 1, 3, 1, 2, 3, 2, 0, 3]);
  const floor = R.ColliderDesc.trimesh(corners, faces, R.TriMeshFlags.FIX_INTERNAL_EDGES);
  world.createCollider(floor);
  world.createCollider(R.ColliderDesc.cuboid(1, 1, 1).setTranslation(0.5, -1, 0));
  for (const x of [-0.3, 0, 0.3]) {
    const body = world.createRigidBody(
      R.RigidBodyDesc.dynamic().setTranslation(x, 0.15, 0).setCcdEnabled(true),
    );
    const hull = x ? R.ColliderDesc.convexHull(corners.map((v) => 0.2 * v)) : null;
    world.createCollider(hull ?? R.ColliderDesc.cuboid(0.1, 0.1, 0.1), body);
  }
  for (let i = 0; i < 30; i++) world.step();
  world.castRay(new R.Ray({ x: 0, y: 1, z: 0 }, { x: 0, y: -1, z: 0 }), 2, true);
  world.free();
}

// In the worker
if ('importScripts' in globalThis) {
  await R.init();
  rehearse();
  postMessage('done');
}
