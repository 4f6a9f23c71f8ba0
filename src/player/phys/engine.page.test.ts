import { afterEach, expect, test, vi } from 'vitest';
import { loadEngine } from './engine';

afterEach(() => vi.unstubAllGlobals());

test.each([
  ['with a worker', null],
  [
    'where no worker can be had',
    class {
      constructor() {
        throw new Error('no workers here');
      }
    },
  ],
])('things fall %s', async (_, worker) => {
  if (worker) vi.stubGlobal('Worker', worker);
  const R = await loadEngine();
  const world = new R.World({ x: 0, y: -9.81, z: 0 });
  const body = world.createRigidBody(R.RigidBodyDesc.dynamic());
  world.createCollider(R.ColliderDesc.ball(0.1), body);
  world.step();
  expect(body.translation().y).toBeLessThan(0);
  world.free();
});
